/*
 * Plays fingers and keys against small canvases and compares what the touched objects say, in
 * order. Press, Move and LetGo lead a finger by name or by pixel, and Said gives the words since
 * it was last asked. The tests cover dragging into a slot, hovering, drags that are cut short,
 * swipes and keys. Some hand their input to Input directly, so that several events fall into the
 * same frame.
 */
#include "../interface/touch_test.h"

namespace {

// The piece can be dragged and the slot takes drops but no presses. The number lies on the piece
// and takes presses itself, so it matters where the piece is touched.
constexpr const char* board = R"({
    "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "panel", "CanvasGroup": {}, "children": [
            { "name": "slot", "at": [400, 0], "Rectangle": { "size": [200, 200] }, "Touched": { "drop": true, "press": false } },
            { "name": "piece", "at": [-400, 0], "Rectangle": { "size": [200, 200] }, "Touched": { "drag": true }, "CanvasGroup": {},
              "children": [ { "name": "number", "Rectangle": { "size": [100, 100] }, "Touched": {} } ] } ] } ] } ] })";

}  // namespace

TEST_CASE("a piece is dragged into a slot: begin, move, drop, end") {
    TouchTest scene(board);
    auto& piece = scene.Find("piece");
    // Far enough from the middle to meet the piece and not the number on it.
    Vec2 corner = scene.Middle("piece") + Vec2{-30, 0};
    scene.Press(corner);
    // Four pixels are too short to begin a drag, so nothing but the press has been told so far.
    scene.Move(corner + Vec2{4, 0});  // a finger trembles
    CHECK(Touched::Said() == "piece press");
    // The dragged piece could otherwise be what the finger meets, and not the slot.
    piece.Need<CanvasGroup>().takesPresses = false;  // lets the drop through and does not end the drag
    scene.Move("slot");
    CHECK(Input::Dragged() == &piece);
    scene.LetGo("slot");
    // The slot hears of the piece between its release and the end of the drag.
    CHECK(Touched::Said() == "piece begin, piece drag, piece release outside, slot gets piece, piece end");

    // pressed on its number, which is told that the drag is another's
    piece.Need<CanvasGroup>().takesPresses = true;
    // The way from the number to the corner is long enough for a drag. The number can't be
    // dragged, so it is cancelled and the piece takes over. The finger is let go away from the
    // slot, so no drop is told.
    scene.Press("number");
    scene.Move(corner);
    scene.LetGo(corner);
    CHECK(Touched::Said() == "number press, number cancel, piece begin, piece drag, piece end");
}

TEST_CASE("a finger meets all that it crosses, also where several of its moves share a frame") {
    TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "a", "at": [-400, 0], "Rectangle": { "size": [200, 200] }, "Touched": {} },
        { "name": "b", "Rectangle": { "size": [200, 200] }, "Touched": { "tellsHover": true } },
        { "name": "c", "at": [400, 0], "Rectangle": { "size": [200, 200] }, "Touched": { "tellsHover": true } } ] } ] })");
    scene.Press("a");
    // Given to Input without a frame of its own, so this move and the next are handled together.
    // The finger is at c by then, and b has still to hear that it was entered and left.
    Input::PointerMoved(0, scene.Middle("b"));
    scene.Move("c");
    CHECK(Touched::Said() == "a press, b enter, b leave, c enter");
}

TEST_CASE("what ends a drag before its release drops nothing") {
    // Each case breaks off a drag that hovers over the slot. The piece hears a cancel and then the
    // end, even if it is destroyed, and the slot gets nothing.
    struct {
        const char* how;
        std::function<void(TouchTest&)> act;
        const char* said;
    } cases[] = {
        {"hidden", [](auto& scene) { scene.Find("piece").Hide(); }, "piece cancel, piece end"},
        {"destroyed", [](auto& scene) { Destroy(&scene.Find("piece")); }, "piece cancel, piece end"},
        {"time is over", [](auto& scene) { scene.Find("panel").template Need<CanvasGroup>().takesPresses = false; },
         "piece cancel, piece end"},
        {"the window lost the focus", [](auto&) { Input::CancelAll(); }, "piece cancel, piece end"},
    };
    for (auto& c : cases) {
        CAPTURE(c.how);
        TouchTest scene(board);
        Vec2 corner = scene.Middle("piece") + Vec2{-30, 0};
        scene.Press(corner);
        scene.Move("slot");
        // Drops the words of the press and the beginning, which are the same for all cases.
        Touched::Said();
        c.act(scene);
        scene.Frame();
        CHECK(Touched::Said() == c.said);
        // The finger is still down after the drag has ended. Its release must neither drop the
        // piece nor end the drag a second time.
        scene.LetGo("slot");
        CHECK(Touched::Said() == "");
    }
}

TEST_CASE("a swipe is told at the release, with its length in scene units") {
    TouchTest scene(
        R"({ "cameras": [ { "name": "camera", "at": [600, 450, -1000] } ], "objects": [ { "name": "a", "Touched": {} } ] })");
    std::string told;
    Input::Swiped.Add(&scene.Find<Touched>("a"), [&](Input::Direction direction, float length, Object*) {
        // The letter is picked by the number of the direction, so the string has to follow the
        // order of the values: left, right, up, down.
        told += fmt::format("{}{:.0f} ", "LRUD"[int(direction)], length);
    });
    // 0.8 pixels are a unit
    for (Vec2 way : {Vec2{-160, 80}, {200, -20}, {8, 120}, {0, -24}, {0, -22}}) {
        // The ways are in pixels, and just the longer axis counts: 160 to the left and 80 up is
        // told as 160 / 0.8 = 200 to the left. With 24 pixels the fourth comes to 30 units. The
        // last would be 27.5, too short for a swipe, and tells nothing.
        scene.Press(Vec2{600, 300});
        scene.LetGo(Vec2{600, 300} + way);
    }
    CHECK(told == "L200 R250 U150 D30 ");
}

TEST_CASE("keys and characters of a frame") {
    TouchTest scene(R"({ "objects": [] })");
    // The key goes down and up before a frame has run. The first frame shows it as down and the
    // release waits for the second, so a quick tap isn't lost.
    Input::KeyDown(Key::F);
    Input::TextTyped("f");
    Input::KeyUp(Key::F);
    scene.Frame();
    CHECK((Input::WentDown(Key::F) && Input::IsDown(Key::F) && !Input::WentUp(Key::F)));
    CHECK(Input::Typed() == "f");
    CHECK(Input::AnythingWentDown());
    scene.Frame();
    CHECK((!Input::WentDown(Key::F) && !Input::IsDown(Key::F) && Input::WentUp(Key::F)));
    CHECK((Input::Typed().empty() && !Input::AnythingWentDown()));
    // A finger counts as something that went down as well, and for one frame, just like a key.
    scene.Press(Vec2{10, 10});
    CHECK(Input::AnythingWentDown());
    scene.Frame();
    CHECK(!Input::AnythingWentDown());
}
