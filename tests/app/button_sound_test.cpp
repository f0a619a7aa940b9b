/*
 * Presses a button in the middle of the screen and counts the sounds that are running. The first
 * part varies whether the button works and where the finger lets go; the second checks that a
 * click outlives both a hold on the sounds and a change of scene.
 */
#include "app_test.h"
#include "engine/drawing/screen.h"
#include "engine/input/events.h"
#include "engine/interface/widgets.h"
#include "engine/sound/sound.h"

TEST_CASE("a button clicks at once when it is let go, if it works and the finger is still there") {
    AppTest test;
    test.Clip("resourcestx", "tx/sfx/shared_click", 0.2);
    test.Open();
    Screen::Resize(1280, 720);
    test.Load("menu", R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "ok", "Rectangle": { "size": [400, 200] }, "Button": {}, "TxUniversalButtonSound": {} } ] } ] })");
    test.Frame(2);
    struct {
        bool works;
        Vec2 letGo;
        size_t clicks;
    } cases[] = {
        {true, {640, 360}, 1},
        {true, {10, 10}, 0},
        {false, {640, 360}, 0},
    };
    for (auto& each : cases) {
        CAPTURE(each.works);
        CAPTURE(each.letGo.x);
        test.Find<Button>("ok").interactable = each.works;
        Input::PointerDown(0, {640, 360});
        test.Frame();
        Input::PointerMoved(0, each.letGo);
        Input::PointerUp(0, each.letGo);
        test.Frame(2);
        CHECK(Sound::All().size() == each.clicks);
        // Lets the clip of 0.2 seconds run out, so that the next case counts from none.
        test.Run(1);
    }

    // Presses may stop the game, or leave the scene.
    test.Find<Button>("ok").interactable = true;
    Input::PointerDown(0, {640, 360});
    test.Frame();
    // The button holds the sounds before it is released. Its click must play all the same, which a
    // place beyond 0 proves.
    Sound::Hold(test.Find<Button>("ok"));
    Input::PointerUp(0, {640, 360});
    test.Frame(3);
    REQUIRE(Sound::All().size() == 1);
    CHECK(Sound::All()[0]->Place() > 0);
    test.Load("next", R"({ "objects": [] })");
    CHECK(Sound::All().size() == 1);
    test.Run(1);
    CHECK(Sound::All().empty());
}
