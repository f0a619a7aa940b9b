/*
 * Drags scroll views with one finger and with two, and checks how far the content moves, what the
 * objects inside hear and how the motion dies out. Place runs from 1 at the top to 0 at the
 * bottom, so a finger moving up lowers it. Fingers move in pixels and the content in canvas units,
 * with 1536 units to 720 pixels. Distances are measured after the first move of a drag, since that
 * move only begins it.
 */
#include "engine/interface/scroll_view.h"
#include "touch_test.h"

TEST_CASE("a scroll view takes the drag from its buttons, glides on and comes back to its ends") {
    // The content is 1400 high in a view of 400, which leaves 1000 units to scroll. "first" covers
    // the top 200 of the content, while "below" starts at 400, just past the lower edge of the
    // view.
    TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "view", "Rectangle": { "size": [400, 400] }, "ScrollView": {}, "Clip": {}, "children": [
            { "name": "content", "Rectangle": { "anchorLow": [0, 1], "anchorHigh": [1, 1], "pivot": [0.5, 1], "size": [0, 1400] }, "children": [
                { "name": "first", "at": [0, 600], "Rectangle": { "size": [400, 200] }, "Touched": {} },
                { "name": "below", "at": [0, 200], "Rectangle": { "size": [400, 200] }, "Touched": {} } ] } ] } ] } ] })");
    auto& view = scene.Find<ScrollView>("view");
    Vec2 dragged, whole;
    view.dragged.Add(&view, [&](Vec2 way) { dragged = dragged + way; });
    view.dragEnded.Add(&view, [&](Vec2 way) { whole = way; });
    CHECK(view.Place().y == 1);

    scene.Tap("first");
    CHECK(Touched::Said() == "first press, first release, first click");
    scene.Tap("below");  // cut off there
    CHECK(Touched::Said() == "");

    float unit = 720 / 1536.0f;
    Vec2 at = scene.Middle("first");
    scene.Press(at);
    for (int i = 1; i <= 10; i++) scene.Move(at + Vec2{0, i * 30 * unit});
    // Once the view takes the drag, the object under the finger hears a cancel in place of release
    // and click.
    CHECK(Touched::Said() == "first press, first cancel");
    float held = view.Place().y;
    CHECK(held == doctest::Approx(0.73).epsilon(0.01));  // 270 of 1000: the drag begins with the first move
    scene.LetGo(at + Vec2{0, 300 * unit});
    CHECK(dragged.y == doctest::Approx(270).epsilon(0.01));
    CHECK(whole.y == doctest::Approx(270).epsilon(0.01));
    scene.Run(0.2f);
    // The content goes on by more than 100 units after the finger is gone.
    CHECK(view.Place().y < held - 0.1f);
    scene.Run(5);
    CHECK(view.Place().y == doctest::Approx(0));  // beyond the end and back
    CHECK(view.velocity == Vec2{});

    auto swipe = [&] {  // whose last move shares the frame of the release
        view.Place({0, 0.5f});
        scene.Press(at);
        scene.Move(at + Vec2{0, 20});
        scene.Move(at + Vec2{0, 30});
        scene.LetGo(at + Vec2{0, 60});
        // Taking the velocity out stops the glide, so the second swipe starts from rest like the
        // first and must give the same speed.
        return std::exchange(view.velocity, {}).y;
    };
    float first = swipe();
    CHECK(swipe() == doctest::Approx(first));

    view.Place({0, 0.5f});
    CHECK(view.Place().y == doctest::Approx(0.5));
    // The pointer is put over the view first, because the wheel has to reach it there.
    scene.Move("view");
    Input::WheelTurned({0, 1});
    scene.Frame();
    CHECK(view.Place().y > 0.55f);
}

TEST_CASE("a scroll view follows the finger that began, and not a palm that lies on it") {
    TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "view", "Rectangle": { "size": [1400, 1400] }, "ScrollView": {}, "children": [
            { "name": "content", "Rectangle": { "anchorLow": [0, 1], "anchorHigh": [1, 1], "pivot": [0.5, 1], "size": [0, 4200] } } ] } ] } ] })");
    auto& content = scene.Find("content");
    enum { Finger, Palm };
    Vec2 place = scene.Middle("view");
    for (bool palmIsFirst : {false, true}) {
        CAPTURE(palmIsFirst);
        scene.Press(place - Vec2{200, 200}, Palm);
        // The palm is down first in both cases; here it also twitches by 8 pixels before the
        // finger comes.
        if (palmIsFirst) scene.Move(place - Vec2{200, 192}, Palm);
        scene.Press(place, Finger);
        scene.Move(place + Vec2{0, 20}, Finger);
        float before = content.LocalPosition().y;
        for (int way = 40; way <= 200; way += 20) {
            scene.Move(place + Vec2{0, float(way)}, Finger);
            // The palm jumps 10 pixels to and fro between the finger's moves. If the view followed
            // it as well, the sum below would be off.
            scene.Move(place - Vec2{200, way % 40 ? 200.f : 190.f}, Palm);
        }
        // From 20 to 200 the finger goes 180 pixels, which are 384 units.
        CHECK(content.LocalPosition().y - before == doctest::Approx(180 * 1536 / 720.f).epsilon(0.01));
        scene.LetGo(place + Vec2{0, 200}, Finger);
        scene.LetGo(place - Vec2{200, 200}, Palm);
        // Both cases share the scene, so the content goes back to the top and gets time to rest.
        scene.Find<ScrollView>("view").Place({0, 1});
        scene.Run(1);
    }
}

TEST_CASE("a scroll view follows the other hand once the first one rests or is lifted") {
    for (bool isLifted : {false, true}) {
        CAPTURE(isLifted);
        TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
            { "name": "view", "Rectangle": { "size": [1400, 1400] }, "ScrollView": {}, "children": [
                { "name": "content", "Rectangle": { "anchorLow": [0, 1], "anchorHigh": [1, 1], "pivot": [0.5, 1], "size": [0, 9000] } } ] } ] } ] })");
        auto& content = scene.Find("content");
        enum { First, Second };
        Vec2 place = scene.Middle("view"), beside = place + Vec2{200, 0};
        scene.Press(place, First);
        for (int way = 20; way <= 200; way += 20) scene.Move(place + Vec2{0, float(way)}, First);
        // The first finger stays down but lies still for a second. In the other case it is lifted
        // only after the second one has begun to move.
        if (!isLifted) scene.Run(1);
        scene.Press(beside, Second);
        scene.Move(beside + Vec2{0, 20}, Second);
        if (isLifted) scene.LetGo(place + Vec2{0, 200}, First);
        // Without this a glide left from the first finger could pass for the second one's work.
        scene.Find<ScrollView>("view").velocity = {};

        float before = content.LocalPosition().y;
        for (int way = 40; way <= 200; way += 20) scene.Move(beside + Vec2{0, float(way)}, Second);
        // The second finger goes 180 pixels and 120 are asked for, so up to 60 may be lost before
        // the view changes over to it.
        CHECK(content.LocalPosition().y - before > 120 * 1536 / 720.f);
    }
}
