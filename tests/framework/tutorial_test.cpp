/*
 * Checks the tutorial pieces within a scene that has the hud: the box that offers to play or
 * repeat, the guide who speaks, and the hand that points and taps. Each case puts in the templates
 * it needs, lets time run until a move or a speech should be over, and looks at the outcome. The
 * hand is reached through a shared instance and takes one order after another, so each of its
 * checks builds on where the last order left it.
 */
#include "engine/drawing/screen.h"
#include "framework/tutorial/tutorial_box.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include "framework/tutorial/tutorial_instruction.h"
#include "hud_test.h"

TEST_CASE("the box after a tutorial takes the skip button away and tells what the child wants") {
    struct {
        const char* button;
        int status;
    } cases[] = {{"play", 1}, {"repeat", 0}};
    for (auto& each : cases) {
        HudTest test(R"({ "template": "TutorialBox", "active": false },)");
        auto& box = test.Find<TutorialBox>("TutorialBox");
        // Shown first, since otherwise finding it hidden later would prove nothing.
        test.Hud().skipBTN->Show();
        box.object().Show();
        test.Run(1);
        CHECK_FALSE(test.IsShown("skipBTN"));
        // Stays at -1 until a button is tapped; then "play" makes it 1 and "repeat" 0.
        CHECK(box.p_tutorialstatus == -1);
        CHECK(test.Find<SoundSource>("voice").IsPlaying());
        test.Tap(each.button);
        CHECK(box.p_tutorialstatus == each.status);
    }
}

TEST_CASE("a button that is hidden in the middle of its hop comes back in its place") {
    HudTest test(R"({ "template": "TutorialBox", "active": false },)");
    Object &box = test.Find("TutorialBox"), &play = test.Find("play");
    Vec3 place = play.LocalPosition();
    box.Show();
    // Waits until the button is more than 20 units off its place, so that hiding the box surely
    // breaks into a hop.
    test.Until([&] { return (play.LocalPosition() - place).Length() > 20; });
    box.Hide();
    test.Run(1);
    box.Show();
    // No time runs between showing and this check, so the place must be right at once and not only
    // after the next hop.
    CHECK((play.LocalPosition() - place).Length() < 1);
    CHECK(play.Scale().x == doctest::Approx(1).epsilon(0.01));
}

TEST_CASE("the guide speaks with moving lips, then his check button waits") {
    HudTest test(R"({ "template": "tobix_Tut", "active": false },)");
    auto& guide = test.Find<TutorialInstruction>("tobix_Tut");
    int checked = 0;
    guide.Checked.Add(nullptr, [&] { checked++; });
    test.Hud().Start(guide.StartInstruction());
    auto& face = test.Find<Character>("guide");
    test.Until([&] { return face.IsPlaying("talk"); });
    CHECK_FALSE(test.IsShown("check"));
    test.Until([&] { return test.IsShown("check"); });
    CHECK_FALSE(test.Find<SoundSource>("tobix_Tut").IsPlaying());
    // The speech is over as soon as the check button shows; the face gets a little time to go from
    // talking to idle.
    test.Run(0.6f);
    CHECK(face.IsPlaying("idle"));
    test.Tap("check");
    CHECK(checked == 1);
}

TEST_CASE("the hand's fingertip goes to things of the scene and of a canvas; it taps, and leaves") {
    HudTest test(R"({ "template": "TutorialHandCursor" }, { "name": "card", "at": [300, 600] },
                    { "name": "sheet", "Canvas": {}, "children": [ { "name": "key", "at": [500, 200] } ] },
                    { "template": "tx/ui/Keyboard", "QaKeyboard": { "showOnStart": true } },)");
    TutorialHandCursor& hand = *TutorialHandCursor::instance;
    // Compares in pixels, because the card stands in the scene and the key on a canvas. A y below
    // 0 means that the hand is under the lower edge.
    auto at = [&] { return Input::PixelsOf(hand.object(), hand.object().Position().XY()); };
    auto near = [&](Vec2 pixels) { return (at() - pixels).Length() < 1; };
    CHECK(at().y < 0);
    // The last two numbers shift the target: the card at 300, 600 with 100 and -50 gives the point
    // 400, 550 that is checked below.
    hand.MoveToTransform(test.Find("card"), 0.5f, 100, -50);
    test.Run(0.6f);
    // The hand has arrived by now, and no new order is given. It has to keep to the card by itself
    // when the same point falls on other pixels.
    for (int width : {1280, 960, 1280}) {  // also when the window changes its shape
        Screen::Resize(width, 720);
        test.Frame(3);
        CHECK(near(Input::PixelsOf(test.Find("card"), {400, 550})));
    }
    // This move would take two seconds but is replaced after 0.1. If it went on beside the new
    // one, the hand would miss the key.
    hand.MoveToTransform(test.Find("sheet"), 2);  // thinks better of it
    test.Run(0.1f);
    hand.MoveToTransformAndStartClickLoop(test.Find("key"), 0.5f, 0, 0, false);
    test.Run(0.6f);
    CHECK(near(test.Middle("key")));
    // Counted once the hand is at the key: half a second later there is no new sound yet, and
    // after another half second exactly one.
    size_t sounds = Sound::All().size();
    test.Run(0.5f);
    CHECK(Sound::All().size() == sounds);
    test.Run(0.5f);
    CHECK(Sound::All().size() == sounds + 1);
    hand.MoveToKeyboardletter("h");
    test.Run(1.1f);
    CHECK(near(Input::PixelsOf(test.Find("h"), test.Find("h").Position().XY() + Vec2{0, -50})));
    hand.MoveToCenterAndStartClickLoop();
    test.Run(1.1f);
    CHECK(near({640, 360}));
    test.Run(0.3f);
    Object& picture = test.Find("picture");
    // A turned picture means that a tap is under way. Hiding must set it straight at once, as the
    // next check runs no time in between.
    CHECK(picture.LocalAngles() != Vec3());  // taps on
    hand.HideCursorToBottomOfScreen();
    CHECK(picture.LocalAngles() == Vec3());
    test.Run(1.1f);
    CHECK(at().y < 0);
    hand.MoveToCenterAndStartClickLoop();
    test.Run(0.5f);
    // The order to tap is still on its way to the centre. Hiding must drop its click loop as well,
    // or the hand would go on tapping below the screen.
    hand.HideCursorToBottomOfScreen();  // before it comes there
    test.Run(1.1f);
    CHECK(picture.LocalAngles() == Vec3());
}
