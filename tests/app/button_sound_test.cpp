#include "app_test.h"
#include "engine/drawing/screen.h"
#include "engine/input/events.h"
#include "engine/interface/widgets.h"
#include "engine/sound/sound.h"

TEST_CASE("a button clicks when it is let go, if it works and the finger is still there") {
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
        test.Run(1);
    }
}
