/*
 * Tries when a tap is taken for the repeat of an earlier one and so goes unheard. Controls lie
 * over others and are hidden once tapped, so that a second tap on the same pixels meets something
 * else. Time decides, so it is counted to the frame: a press and a release each run one of 1/64 s,
 * and Run lets more pass. Clicks are gathered in order of their coming; what is no Button answers
 * through Touched::Said() instead.
 */
#include "../interface/touch_test.h"
#include "engine/interface/widgets.h"
#include <SDL.h>

namespace {

/// A box over a card and over a place of a game. Its buttons are 47 pixels high, a fingertip is 50.
struct BoxTest : TouchTest {
    BoxTest()
        : TouchTest(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "card", "Rectangle": { "size": [800, 500] }, "Button": {} },
        { "name": "place", "at": [700, 0], "Rectangle": { "size": [200, 500] }, "Touched": {} },
        { "name": "box", "Rectangle": {}, "children": [
            { "name": "beside", "Rectangle": { "size": [2000, 1000] }, "Button": {} },
            { "name": "yes", "Rectangle": { "size": [200, 100] }, "Button": {} },
            { "name": "no", "at": [200, 0], "Rectangle": { "size": [200, 100] }, "Button": {} },
            { "name": "pale", "at": [-200, 0], "Rectangle": { "size": [200, 100] }, "Button": { "interactable": false } } ] } ] } ] })") {
        for (Button* button : Scenes::All<Button>())
            button->clicked.Add(button, [this, button] { heard += button->object().name + " "; });
    }
    void TapAt(Vec2 pixels) { Press(pixels), LetGo(pixels); }

    std::string heard;
};

}  // namespace

TEST_CASE("who taps twice means what the first tap met, not a control that has come there since") {
    struct {
        const char *what, *place, *goes;  // where the first tap is, and what it hides
        // A unit is 0.47 pixels here, so yes is 94 wide and 47 high. 40 above its middle is 16.5
        // beyond its edge, within a fingertip; 80 is 56.5 beyond it and counts as another place.
        // 49 to the right is 2 into no, which was there at the first tap and so is heard even when
        // yes has gone.
        float after;
        Vec2 beside;  // of the second tap, in pixels
        const char* heard;
    } cases[] = {
        {"the card was covered", "yes", "box", 0.2f, {}, "yes "},
        {"the finger trembles beyond the button", "yes", "box", 0.2f, {0, 40}, "yes "},
        {"it can have seen what came", "yes", "box", 0.45f, {}, "yes card "},
        {"another place", "yes", "box", 0.1f, {0, 80}, "yes card "},
        {"the same button", "yes", "", 0.05f, {}, "yes yes "},
        {"the key beside it", "yes", "", 0.05f, {49, 0}, "yes no "},
        {"the key beside one that has gone", "yes", "yes", 0.05f, {49, 0}, "yes no "},
        {"nothing had answered", "pale", "box", 0.1f, {}, "card "},
        {"the place of a game", "place", "box", 0.1f, {}, "beside place "},
    };
    for (auto& each : cases) {
        CAPTURE(each.what);
        BoxTest scene;
        Vec2 place = scene.Middle(each.place);
        scene.TapAt(place);
        if (*each.goes) scene.Find(each.goes).Hide();
        scene.Run(each.after);
        scene.TapAt(place + each.beside);
        // The place is no Button, so its answer is added by hand; asking also empties the record
        // before the next case.
        if (Touched::Said().starts_with("place press")) scene.heard += "place ";
        CHECK(scene.heard == each.heard);
    }
}

TEST_CASE("a third tap still means the first one, and so do taps that come in while a slow frame lasts") {
    BoxTest scene;
    Vec2 place = scene.Middle("yes");
    scene.Find<Button>("yes").clicked.Add(&scene.Find<Button>("yes"), [&] { scene.Find("box").Hide(); });
    scene.TapAt(place);
    // Each tap renews the wait: the last comes almost a second after the first, but only 0.3 s
    // after the one before it.
    for (int i = 0; i < 3; i++) scene.Run(0.3f), scene.TapAt(place);
    CHECK(scene.heard == "yes ");
    scene.Run(0.45f);
    scene.TapAt(place);
    CHECK(scene.heard == "yes card ");

    scene.Run(1);
    scene.Find("box").Show();
    scene.heard.clear();
    // All are in line before a frame has run; six frames are enough even if each press and each
    // release takes its own.
    for (int tap = 0; tap < 3; tap++) Input::PointerDown(0, place), Input::PointerUp(0, place);
    scene.Frame(6);
    CHECK(scene.heard == "yes ");
}

TEST_CASE("a press that was fetched after a slow frame was made before that frame could be seen") {
    BoxTest scene;
    Vec2 place = scene.Middle("yes");
    scene.Find<Button>("yes").clicked.Add(&scene.Find<Button>("yes"), [&] { scene.Find("box").Hide(); });
    scene.TapAt(place);
    // After 0.6 s a tap would count if a frame had shown the card meanwhile, but none has run
    // since the box went.
    Clock::PassInBackground(0.6);
    for (uint32_t kind : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
        SDL_Event event{};
        event.type = kind;
        event.common.timestamp = SDL_GetTicks();
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = int(place.x);
        // SDL counts y from the top, the engine from the bottom: 100 up in a window 720 high
        // becomes 620.
        event.button.y = int(Screen::Size().y - place.y);
        Input::Take(event);
        scene.Frame();
    }
    CHECK(scene.heard == "yes ");
}

TEST_CASE("two fingertips that come to one control together are one tap") {
    struct {
        const char *first, *second;
        float apart;
        const char* heard;
    } cases[] = {
        {"yes", "yes", 0.05f, "yes "},
        {"yes", "yes", 0.15f, "yes yes "},  // two thumbs in turn
        {"yes", "no", 0.05f, "yes no "},
    };
    for (auto& each : cases) {
        CAPTURE(each.apart);
        BoxTest scene;
        scene.Press(each.first);
        // The second Press runs a frame itself, which is taken off here so that the two presses
        // come as far apart as the case says.
        scene.Run(each.apart - 1 / 64.0f);
        scene.Press(each.second, 1);
        scene.LetGo(each.first);
        scene.LetGo(each.second, 1);
        CHECK(scene.heard == each.heard);
    }

    BoxTest scene;
    scene.Find<Button>("beside").clicked.Add(&scene.Find<Button>("beside"), [&] { scene.Find("box").Hide(); });
    // 80 above the middle of yes is over beside, and over the card once the box has gone, so the
    // second pair would click the card if it counted.
    Vec2 above = scene.Middle("yes") + Vec2{0, 80}, apart{60, 0};
    for (int tap = 0; tap < 2; tap++) {
        scene.Press(above - apart), scene.Press(above + apart, 1);
        scene.LetGo(above - apart), scene.LetGo(above + apart, 1);
        scene.Run(0.1f);
    }
    CHECK(scene.heard == "beside ");
}

TEST_CASE("whoever goes on tapping one place is heard again a second after the control that answered") {
    for (int tapsInSecond : {2, 3, 4, 5, 7}) {
        CAPTURE(tapsInSecond);
        BoxTest scene;
        Vec2 place = scene.Middle("yes");
        scene.Find<Button>("yes").clicked.Add(&scene.Find<Button>("yes"), [&] { scene.Find("box").Hide(); });
        scene.TapAt(place);
        double answered = Clock::RealSeconds();
        // The limit of 5 s ends the loop should the card never answer.
        while (scene.heard == "yes " && Clock::RealSeconds() < answered + 5) {
            // TapAt takes two frames, taken off here so that the taps keep their rate.
            scene.Run(1.0f / tapsInSecond - 2 / 64.0f);
            scene.TapAt(place);
        }
        CHECK(scene.heard == "yes card ");
        // A second, and the gap until the next tap with a tenth to spare: 1.55 s at 2 taps a
        // second. At that rate the 0.5 s between taps can be enough by itself, so the lower bound
        // is far below a second.
        CHECK(Clock::RealSeconds() - answered < 1 + 1.1 / tapsInSecond);
        CHECK(Clock::RealSeconds() - answered > 0.4);
    }
}

TEST_CASE("a swipe is no tap: what comes where it began can be tapped at once") {
    struct {
        bool afterTap;  // on what covered the shelf
        float way;      // in pixels; a flower is 141 wide
        const char* heard;
    } cases[] = {
        {false, 141, "tulip "},
        {true, 141, "lid tulip "},
        {true, 8, "lid "},  // whoever taps again and again may tremble
    };
    for (auto& each : cases) {
        CAPTURE(each.afterTap);
        CAPTURE(each.way);
        TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
            { "name": "shelf", "Rectangle": { "size": [600, 200] }, "ScrollView": { "sideways": true, "upward": false }, "children": [
                { "name": "content", "Rectangle": { "size": [1800, 200] }, "children": [
                    { "name": "rose", "Rectangle": { "size": [300, 200] }, "Button": {} },
                    { "name": "tulip", "at": [300, 0], "Rectangle": { "size": [300, 200] }, "Button": {} } ] } ] },
            { "name": "lid", "Rectangle": { "size": [600, 200] }, "Button": {} } ] } ] })");
        std::string heard;
        for (Button* button : Scenes::All<Button>())
            button->clicked.Add(button, [&, button] { heard += button->object().name + " "; });
        Vec2 place = scene.Middle("rose"), begin = place - Vec2{6, 0};
        if (each.afterTap) scene.Tap("lid");
        scene.Find("lid").Hide();
        scene.Run(0.1f);
        scene.Press(place);
        scene.Run(0.2f);
        scene.Move(begin);
        // Counted from begin, 141 to the left brings the tulip, 300 units further right, to where
        // the rose was. With 8 the finger has gone 14 in all, which is still a tremble.
        scene.LetGo(begin - Vec2{each.way, 0});
        // Stops what the swipe set going, so that the shelf rests until the tap.
        scene.Find<ScrollView>("shelf").velocity = {};
        scene.Run(0.15f);
        scene.Press(place), scene.LetGo(place);
        CHECK(heard == each.heard);
    }
}

TEST_CASE("whoever taps a menu over a game twice gives no answer in the game") {
    BoxTest scene;
    Vec2 place = scene.Middle("place");
    scene.Find("box").RunWithoutTimeScale();
    // This makes the box a pause. In the table above, the place answered 0.1 s after the box had
    // gone; after a hold it is still silent at 0.2 s, and answers only when another 0.45 s have
    // passed since the last tap.
    Input::Hold(scene.Find<Button>("beside"));
    scene.TapAt(place);
    CHECK(scene.heard == "beside ");
    Input::LetGo(scene.Find<Button>("beside"));
    scene.Find("box").Hide();
    scene.Run(0.2f);
    scene.TapAt(place);
    CHECK(Touched::Said() == "");
    scene.Run(0.45f);
    scene.TapAt(place);
    CHECK(Touched::Said() == "place press, place release, place click");
}
