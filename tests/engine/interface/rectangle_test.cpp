/*
 * Checks how rectangles derive size and place from their parent's, how a canvas takes its size
 * from window or camera, and that a copied sprite has a size of its own. Anchors are parts of the
 * parent from 0 to 1, and a rectangle's own size is added to the span between them. Changes to
 * rectangles are read back in the same frame, while a new window size is given a frame first.
 */
#include "engine/drawing/sprite.h"
#include "touch_test.h"

static bool Near(Vec2 a, Vec2 b) { return (a - b).Length() < 0.01f; }

TEST_CASE("sizes and places follow from anchors whenever they are read") {
    TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": { "reference": [1600, 900] }, "children": [
        { "name": "panel", "Rectangle": { "size": [400, 200] }, "children": [
            { "name": "corner", "at": [-10, -20], "Rectangle": { "anchorLow": [1, 1], "anchorHigh": [1, 1], "pivot": [1, 1], "size": [50, 40] } },
            { "name": "strip", "Rectangle": { "anchorLow": [0, 0], "anchorHigh": [1, 0.5], "size": [-20, 0] },
              "children": [ { "name": "inner", "Rectangle": { "anchorLow": [0, 0], "anchorHigh": [0, 0] } } ] } ] } ] } ] })");
    auto& panel = scene.Find<Rectangle>("panel");
    auto& corner = scene.Find<Rectangle>("corner");
    auto& strip = scene.Find<Rectangle>("strip");
    Object& inner = scene.Find("inner");
    // The panel's upper right corner is at (200, 100) from its middle, and (-10, -20) from there
    // is (190, 80). This is the place of the pivot, here the corner's own upper right.
    CHECK(Near(corner.object().LocalPosition().XY(), {190, 80}));
    // The anchors span the full width and the lower half: 400 - 20 = 380 and 200 * 0.5 = 100.
    CHECK(Near(strip.Size(), {380, 100}));
    CHECK(Near(inner.Position().XY(), {-190, -100}));

    panel.Size({600, 300});  // in the same frame
    CHECK(Near(corner.object().Position().XY(), {290, 130}));
    CHECK(Near(strip.Size(), {580, 150}));
    CHECK(Near(inner.Position().XY(), {-290, -150}));

    // Setting the place directly changes the offset from the anchor, which is now at (300, 150).
    corner.object().LocalPosition({0, 0, 0});
    CHECK(Near(corner.Anchored(), {-300, -150}));
    corner.Anchored({-5, -5});
    CHECK(Near(corner.object().LocalPosition().XY(), {295, 145}));
    // The width is kept as a difference from the span, 100 - 600 = -500, so a panel of 700 makes
    // it 200.
    strip.Width(100);  // keeps the anchors
    panel.Width(700);
    CHECK(strip.Size().x == 200);
    strip.Stretch();
    CHECK(Near(strip.Size(), panel.Size()));

    Object& made = MakeObject("made", &panel.object());  // what is put below a rectangle is one
    CHECK(made.Get<Rectangle>());
    Object& moved = MakeObject("moved");
    moved.Position({100, 50, 0});
    // The object gets its rectangle on moving below one, and keeps its place in the world.
    moved.Parent(&panel.object());
    CHECK(moved.Get<Rectangle>());
    CHECK(Near(moved.Position().XY(), {100, 50}));
}

TEST_CASE("a canvas follows the shape of the window and of its camera's view") {
    TouchTest scene(R"({
        "cameras": [ { "name": "camera", "at": [600, 450, -1000] } ],
        "objects": [ { "name": "over", "Canvas": {}, "children": [
                         { "name": "edge", "Rectangle": { "anchorLow": [1, 0], "anchorHigh": [1, 0] } } ] },
                     { "name": "inside", "Canvas": { "camera": "camera" }, "children": [ { "name": "half", "at": [0, 768] } ] } ] })");
    // A canvas without values of its own shows at least 2731 × 1536 units, to within a unit. The
    // narrow 4:3 window keeps the width and gets 2731 * 3 / 4 = 2048.25 in height; the wide 2:1
    // window keeps the height and gets 3072 in width.
    struct {
        int width, height;
        Vec2 size;
    } shapes[] = {
        {1280, 720, {2730.67f, 1536}},
        {1024, 768, {2731, 2048.25f}},
        {1600, 800, {3072, 1536}},
    };
    auto& over = scene.Find<Canvas>("over");
    for (auto& shape : shapes) {
        CAPTURE(shape.width);
        Screen::Resize(shape.width, shape.height);
        scene.Frame();
        CHECK((over.Size() - shape.size).Length() < 1);
        CHECK(Near(scene.Find("edge").Position().XY(), over.Size() * 0.5f + Vec2{0, -over.Size().y}));
        // Pixels count from the lower left, so the lower right corner is at the full width and 0.
        CHECK(Near(Input::PixelsOf(scene.Find("edge"), scene.Find("edge").Position().XY()), {float(shape.width), 0}));
        // the middle of the view, and as many units as it is high
        auto& inside = scene.Find<Canvas>("inside");
        CHECK(Near(inside.object().Position().XY(), {600, 450}));
        // The view is 900 world units high whatever the canvas measures. With 1536 canvas units,
        // 768 of them are 450 in the world; with 2048.25 they are about 337.
        CHECK(Near(scene.Find("half").Position().XY(), {600, 450 + 768 * 900 / inside.Size().y}));
    }
    // Width alone now decides, without a frame in between: 2731 wide, and half of that high in a
    // 2:1 window.
    over.MatchHeight(0);
    CHECK(over.Size().x == doctest::Approx(2731));
    CHECK(over.Size().y == doctest::Approx(1365.5));
}

TEST_CASE("a copied picture fills its own rectangle") {
    SceneTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "row", "Rectangle": { "size": [100, 20] }, "Sprite": {} } ] } ] })");
    Sprite& source = scene.Find<Sprite>("row");
    CHECK(source.Size() == Vec2{100, 20});
    Sprite& copy = Copy(source.object(), source.object().Parent()).Need<Sprite>();
    copy.Size({300, 20});
    CHECK(copy.Size() == Vec2{300, 20});
    CHECK(source.Size() == Vec2{100, 20});
}
