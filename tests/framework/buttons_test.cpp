/*
 * Presses, releases and waits on one button in a small scene and counts what its event tells. Each
 * test passes the JSON of one button component to ButtonTest, which loads the scene around it, and
 * attaches a handler that raises the shared count of clicks. Simulated touches and elapsed time
 * then drive the button, while scale, pictures and sounds are read back from the scene. Waits
 * matter as much as touches, since some buttons refuse a press that follows too soon.
 */
#include "../engine/interface/touch_test.h"
#include "engine/assets/assets.h"
#include "engine/drawing/sprite.h"
#include "engine/storage/files.h"
#include "framework/buttons/generic_button.h"
#include "framework/buttons/generic_mouse_down_event.h"
#include "framework/buttons/tobix_button.h"

namespace {

struct ButtonTest : TouchTest {
    // The base class gets an empty scene, so the content folder can be set before the real scene,
    // whose components may name sounds, is loaded.
    explicit ButtonTest(const std::string& components) : TouchTest(R"({ "objects": [] })") {
        Assets::UseFolder(ProgramFolder() + "content");
        // The button starts at scale 0.5, not 1, so a button that sprang back to full size instead
        // of its own would be noticed. "elsewhere" lies far off, for releases away from the
        // button.
        Load("button", R"({ "cameras": [ { "name": "Main Camera", "at": [600, 450, -1000], "height": 900 } ],
            "objects": [ { "name": "button", "at": [600, 450], "scale": 0.5, "PressArea": {}, "Sprite": {}, )" +
                           components + R"( },
                         { "name": "pressed", "active": false }, { "name": "elsewhere", "at": [100, 100] } ] })");
        Frame();
    }
    // Counts the sound sources that exist, whether they are playing or not.
    size_t Sounds() { return Sound::All().size(); }
    float Scale() { return Find("button").Scale().x; }
    int clicks = 0;
};

}  // namespace

TEST_CASE("a button tells of each release once, shrinks under the finger and springs back") {
    ButtonTest test(R"("GenericButton": { "cSound": "tx/sfx/shared_click" })");
    test.Find<GenericButton>("button").MouseDown.Add(nullptr, [&] { test.clicks++; });
    test.Press("button");
    CHECK(test.Sounds() == 1);
    test.Run(0.3f);
    // 0.5 × 0.67 = 0.335, so the shrinking goes by the button's own scale.
    CHECK(test.Scale() == doctest::Approx(0.335));
    // A release away from the button still counts, as long as the press began on it.
    test.LetGo("elsewhere");
    CHECK(test.clicks == 1);
    test.Tap("button");  // too soon
    test.Run(0.3f);
    CHECK(test.clicks == 1);
    CHECK(test.Scale() == doctest::Approx(0.5));
    test.Find("button").Hide();
    test.Find("button").Show();  // forgets that it was just pressed
    test.Press("button");
    test.Frame(5);
    // Hidden a few frames into the shrinking: the scale must be back at once, with no time to
    // spring.
    test.Find("button").Hide();
    CHECK(test.Scale() == doctest::Approx(0.5));
    test.Find("button").Show();
    test.LetGo("button");

    // The simulated press needs no release: the button shrinks and returns by itself.
    test.Find<GenericButton>("button").SimulateMouseDown();
    test.Run(0.2f);
    CHECK(test.Scale() < 0.4f);
    test.Run(0.5f);
    CHECK(test.Scale() == doctest::Approx(0.5));
    // Still the click from the beginning: neither the release after hiding nor the simulated press
    // told anybody.
    CHECK(test.clicks == 1);
}

TEST_CASE("a picture button shows another picture for half a second, and takes no press meanwhile or while it is off") {
    ButtonTest test(R"("tobixButton": { "p_sprite_MouseDown": "pressed" })");
    auto& button = test.Find<tobixButton>("button");
    button.Button_Click.Add(nullptr, [&] { test.clicks++; });
    test.Press("button");
    CHECK(test.clicks == 1);
    CHECK(test.Find("pressed").IsShown());
    // The button's own picture makes way for the object named in p_sprite_MouseDown.
    CHECK_FALSE(test.Find<Sprite>("button").drawn);
    test.LetGo("button");
    test.Tap("button");
    test.Run(0.5f);
    CHECK(test.clicks == 1);
    CHECK_FALSE(test.Find("pressed").IsShown());

    // The message acts like a real press, and its click shows that the half second is over.
    test.Find("button").Send("OnMouseDown");
    CHECK(test.clicks == 2);
    // Waits out the half second, so that the next tap is refused because the button is off and for
    // no other reason.
    test.Run(0.6f);
    button.Enabled(false);
    test.Tap("button");
    test.Run(0.6f);
    CHECK(test.clicks == 2);
    CHECK(test.Find<Sprite>("button").Alpha() == doctest::Approx(0.5));
}

TEST_CASE("a place to tap tells of the press or of the release") {
    for (bool atPress : {true, false}) {
        ButtonTest test(fmt::format(
            R"("GenericMouseDownEvent": {{ "cSound": "tx/sfx/shared_click", "useOnMouseDownInsteadOfUp": {} }})",
            atPress));
        test.Tap("button");
        CHECK(test.Sounds() == 0);  // nobody waits for it
        test.Find<GenericMouseDownEvent>("button").MouseDown.Add(nullptr, [&] { test.clicks++; });
        test.Press("button");
        // The flag compares as a number: one click already at the press if true, none before the
        // release if false.
        CHECK(test.clicks == atPress);
        test.LetGo("elsewhere");
        CHECK(test.clicks == 1);
        // Press and release together make one sound, in either setting.
        CHECK(test.Sounds() == 1);
    }
}
