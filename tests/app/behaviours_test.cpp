/*
 * Runs small widgets in scenes written as JSON and checks where they stand after their movements
 * were interrupted, hidden or resized. The cases let scene time pass in steps, so that a change
 * can fall into the middle of an animation, and then compare the end state.
 */
#include "../engine/scene_test.h"
#include "app/widgets/fades.h"
#include "app/widgets/warped_text.h"
#include "engine/drawing/screen.h"
#include "engine/input/events.h"
#include "engine/input/hand.h"
#include "engine/input/input.h"
#include "engine/interface/widgets.h"

static std::string OnCanvas(const std::string& objects) {
    return R"({ "cameras": [ {} ], "objects": [ { "name": "canvas", "Canvas": {}, "children": [ )" + objects +
           " ] } ] }";
}

TEST_CASE("a page rises by 200 over the keyboard and comes back exactly, however often that comes and goes") {
    SceneTest scene(OnCanvas(R"({ "name": "page", "at": [0, 30], "MoveUpOnKeyboard": {}, "children": [
        { "name": "field", "InputField": {}, "children": [ { "name": "text", "Text": {} } ] } ] })"));
    auto& field = scene.Find<InputField>("field");
    Input::SimulateKeyboard(true);
    // The first round ends with the field active and the page at 30 + 200 = 230, the second lets
    // go and expects 30. The comparison is exact, so an offset left over from an interrupted move
    // would show.
    for (bool staysUp : {true, false}) {
        for (int i = 0; i < 3; i++) {
            field.Deactivate();
            scene.Run(0.15f);
            field.Activate();
            scene.Run(0.15f);
        }
        if (!staysUp) field.Deactivate();
        scene.Run(1);
        CHECK(scene.Find("page").Place().y == (staysUp ? 230 : 30));
    }
    Input::SimulateKeyboard(false);
}

TEST_CASE("the page over the keyboard stands still while a finger taps a button on it") {
    SceneTest scene(OnCanvas(R"({ "name": "page", "MoveUpOnKeyboard": {}, "children": [
        { "name": "field", "Rectangle": { "size": [400, 100] }, "InputField": {} },
        { "name": "next", "at": [0, -200], "Rectangle": { "size": [200, 80] }, "Button": {} } ] })"));
    Input::SimulateKeyboard(true);
    scene.Find<InputField>("field").Activate();
    scene.Run(1);
    int clicks = 0;
    scene.Find<Button>("next").clicked.Add(&scene.Find<Button>("next"), [&] { clicks++; });
    // Measured after the page has risen, so this is the button's raised place.
    Vec2 place = Hand::MiddleOf(scene.Find("next"));
    Input::PointerDown(0, place);
    // Long enough for the keyboard to go while the finger is down. The release below hits the
    // button only if the page has waited for it; afterwards the page returns to 0.
    scene.Run(0.6f);
    CHECK_FALSE(Input::KeyboardIsShown());
    Input::PointerUp(0, place);
    scene.Run(1);
    CHECK(clicks == 1);
    CHECK(scene.Find("page").Place().y == 0);
    Input::SimulateKeyboard(false);
}

TEST_CASE("what is hidden while it shakes stands where it began when it is shown again") {
    SceneTest scene(
        R"({ "objects": [ { "name": "it", "at": [5, 7], "TxShakeAnimation": { "shakePosition": 50 } } ] })");
    Object& it = scene.Find("it");
    // Waits for a real displacement, so that hiding falls into the middle of a shake.
    scene.Until([&] { return it.Place() != Vec3{5, 7}; });
    it.Hide();
    scene.Run(0.2f);
    it.Show();
    CHECK(it.Place() == Vec3{5, 7});
    CHECK(it.Scale() == Vec3{1, 1, 1});
}

TEST_CASE("a fade in takes back the end of a fade out") {
    SceneTest scene(OnCanvas(R"({ "name": "it", "CanvasGroup": {}, "TxFadeCanvasGroup": { "duration": 1 } })"));
    auto& fader = scene.Find<TxFadeCanvasGroup>("it");
    fader.FadeOutAndKill();
    // Half of the one second fade has passed. `FadeIn` must also call off the removal that was to
    // follow, or the object would be gone two seconds later.
    scene.Run(0.5f);
    fader.FadeIn();
    scene.Run(2);
    CHECK(scene.Find<CanvasGroup>("it").Opacity() == 1);
    fader.FadeOutAndDisable();
    scene.Run(2);
    CHECK_FALSE(scene.Find("it").IsShown());
}

TEST_CASE("canvases follow the shape and the size of the screen") {
    // The inches are the diagonal: 1280 by 720 pixels have about 1469 along it, which is 6 inches
    // at 245 dots and 11 at 133. The small screen gets 0.85 of the reference height. The wider
    // screen stretches the width instead: 2731 * 1440 / 1280 = 3072.4.
    struct {
        const char* scaler;
        int width;
        float dots;
        Vec2 reference;
    } cases[] = {
        // the screen is 720 pixels high
        {"TxOver16to9Scaler", 1280, 0, {2731, 1536}},
        {"TxOver16to9Scaler", 1440, 0, {3072.4f, 1536}},
        {"TxScaleWithScreenInches", 1280, 245, {2731, 1536 * 0.85f}},  // 6 inches
        {"TxScaleWithScreenInches", 1280, 133, {2731, 1536}},          // 11
        {"TxScaleWithScreenInches", 1280, 0, {2731, 1536}},
    };
    for (auto& each : cases) {
        CAPTURE(each.scaler);
        Screen::Resize(each.width, 720);
        Screen::Pretend(0, each.dots);
        SceneTest scene(
            fmt::format(R"({{ "objects": [ {{ "name": "canvas", "Canvas": {{}}, "{}": {{}} }} ] }})", each.scaler));
        scene.Frame();
        CHECK((scene.Find<Canvas>("canvas").Reference() - each.reference).Length() < 0.1f);
    }
}

TEST_CASE("a bent title turns its letters with the curve, and follows new words") {
    SceneTest scene(OnCanvas(R"({ "name": "title", "Text": { "text": "ooooo" },
        "VertexWarpText": { "MeshAnimationMode": "Warp", "VertexCurve": [[0, 0], [0.5, 2], [1, 0]] } })"));
    // Of five letters, number 2 sits at the top of the curve, numbers 1 and 3 on its rising and
    // falling sides, hence the opposite angles.
    auto& letters = scene.Find<VertexWarpText>("title").Letters();
    CHECK(letters.at(2).shift.y == doctest::Approx(20).epsilon(0.01));
    CHECK(letters.at(1).angles.z > 5);
    CHECK(letters.at(3).angles.z < -5);
    // The reference from above is kept, so the list must change in place. An empty text leaves no
    // letters, and the space in "a b" counts as one.
    for (std::string words : {"", "a b"}) {
        scene.Find<Text>("title").Words(words);
        scene.Run(0.1f);
        CHECK(letters.size() == words.size());
    }
}
