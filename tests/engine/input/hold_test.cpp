/*
 * Tries who hears a finger or a key while a pause holds the input: the game, the pause or nobody.
 * The fixture builds both sides, begins and ends the pause in the button's name, and keeps what
 * the game's own listeners heard; Touched::Said() gives what objects were told since it was last
 * called, so the order of its calls matters.
 */
#include "../interface/touch_test.h"

namespace {

/// A card of the game, and a button of a pause beside it.
struct HoldTest : TouchTest {
    HoldTest()
        : TouchTest(R"({ "objects": [
            { "name": "game", "Canvas": {}, "children": [
                { "name": "card", "at": [-400, 0], "Rectangle": { "size": [200, 200] }, "Touched": { "drag": true } } ] },
            { "name": "pause", "withoutTimeScale": true, "Canvas": { "order": 1 }, "children": [
                { "name": "button", "at": [400, 0], "Rectangle": { "size": [200, 200] }, "Touched": {} } ] } ] })") {
        Input::Released.Add(&Card(), [this](const struct Press&) { heard += "release "; });
        Input::Swiped.Add(&Card(), [this](Input::Direction, float, Object*) { heard += "swipe "; });
    }
    Touched& Card() { return Find<Touched>("card"); }
    Touched& Button() { return Find<Touched>("button"); }
    void Hold() { Input::Hold(Button()); }
    void LetPauseGo() { Input::LetGo(Button()); }

    std::string heard;  // by the game, wherever a finger was
};

}  // namespace

TEST_CASE("what lies in the game's hand when a pause begins is cancelled, and its finger stays the pause's") {
    for (bool endsFirst : {false, true}) {
        CAPTURE(endsFirst);
        HoldTest scene;
        scene.Press("card");
        // The move begins a drag, which is why an end has to follow the cancel below.
        scene.Move(scene.Middle("card") + Vec2{50, 0});
        Touched::Said();
        scene.Hold();
        CHECK(Touched::Said() == "card cancel, card end");
        // The old finger must stay silent for the game whether the pause is still there at its
        // release or has gone before it.
        if (endsFirst) scene.LetPauseGo();
        scene.Frame();
        CHECK(std::ranges::none_of(Input::Pointers(), &Input::Pointer::down));
        CHECK(std::ranges::any_of(Input::Pointers(&scene.Button()), &Input::Pointer::down));
        scene.LetGo("card");
        CHECK(Touched::Said() == "");
        CHECK(scene.heard == "");
    }
}

TEST_CASE("a pause's own things are pressed as ever, and the press that ends it is not the game's") {
    HoldTest scene;
    scene.Hold();
    scene.Tap("card");
    scene.Tap("button");
    CHECK(Touched::Said() == "button press, button release, button click");
    scene.Press("button");
    scene.LetPauseGo();
    // Lifted over the card when the pause is over: the press was the button's, so the button is
    // told and the game is not.
    scene.LetGo("card");
    CHECK(Touched::Said() == "button press, button release outside");
    CHECK(scene.heard == "");
    scene.Tap("card");
    CHECK(Touched::Said() == "card press, card release, card click");
    CHECK(scene.heard == "release ");
}

TEST_CASE("keys of a pause are told to none but those who lie over the game, also when it ends before they go up") {
    HoldTest scene;
    auto& over = scene.Button();
    Input::KeyDown(Key::J), scene.Frame();
    scene.Hold();
    CHECK_FALSE(Input::IsDown(Key::J));
    Input::KeyDown(Key::F), Input::TextTyped("f"), scene.Frame();
    // Two strokes: the key going down and the text it typed.
    CHECK((Input::WentDown(Key::F, &over) && Input::AnythingWentDown(&over) && Input::Strokes(&over).size() == 2));
    CHECK((!Input::WentDown(Key::F) && !Input::AnythingWentDown() && Input::Typed().empty()));
    CHECK_FALSE(Input::WentDown(Key::F, &scene.Card()));  // whoever names itself has to lie there
    scene.LetPauseGo();
    scene.Frame();
    // F went down in the pause and stays the pause's until it goes up; the KeyUp below ends that,
    // and the next KeyDown is the game's again.
    CHECK((Input::IsDown(Key::F, &over) && !Input::IsDown(Key::F)));
    Input::KeyUp(Key::F), scene.Frame();
    CHECK_FALSE(Input::WentUp(Key::F));
    Input::KeyDown(Key::F), scene.Frame();
    CHECK(Input::WentDown(Key::F));
}
