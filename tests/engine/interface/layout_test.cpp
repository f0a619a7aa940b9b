/*
 * Checks where layouts put their children, when they do so again, and how rectangles grow with
 * their content. A box of fixed size is built from strings, its layout runs, and the places of the
 * visible children are written as one line of text to compare. Later tests change a running scene
 * and let a frame pass, because a change is normally answered in the next frame and not at once.
 */
#include "engine/interface/layout.h"
#include "touch_test.h"

namespace {

/// A box of 600 × 400 with that layout and children of those sizes.
std::string Box(const std::string& layout, std::vector<std::string> children) {
    std::string list;
    // A child is the inside of a JSON object, so a caller can append further components to it. Its
    // index becomes its name, by which tests find it as "0" or "1".
    for (size_t i = 0; i < children.size(); i++)
        list += fmt::format(R"({}{{ "name": "{}", {} }})", i ? ", " : "", i, children[i]);
    return fmt::format(R"({{ "objects": [ {{ "name": "sheet", "Canvas": {{}}, "children": [
        {{ "name": "box", "Rectangle": {{ "size": [600, 400] }}, "Layout": {{ {} }}, "children": [ {} ] }} ] }} ] }})",
                       layout, list);
}

std::string Sized(int width, int height) {
    return fmt::format(R"("Rectangle": {{ "size": [{}, {}] }})", width, height);
}

/// Where the children lie: "left,bottom width×height", counted from the lower left corner of the box.
std::string Places(TouchTest& scene) {
    std::string told;
    for (Object* child : scene.Find("box").Children()) {
        if (!child->IsShown()) continue;
        // Bounds count from the middle of the box, so half of 600 and half of 400 are added to
        // count from its corner. Rounding keeps thirds out of the expected text.
        Rect at = child->Need<Rectangle>().Bounds();
        told += fmt::format("{}{:g},{:g} {:g}×{:g}", told.empty() ? "" : " | ", std::round(at.left + 300),
                            std::round(at.bottom + 200), std::round(at.width), std::round(at.height));
    }
    return told;
}

}  // namespace

TEST_CASE("layouts place their children") {
    std::string small = Sized(100, 50), wide = Sized(300, 100);
    // The part is the share of spare width; the share of height is 1 throughout.
    auto flexible = [](int part) { return fmt::format(R"("LayoutElement": {{ "flexible": [{}, 1] }})", part); };
    // Without "align" children sit in the middle: 100 + 20 + 300 = 420 leaves 180, so the first
    // row starts at 90. A negative padding pushes outward, so the top edge lies at 405 and a child
    // of 50 at 355. Where both prefer 500 but only 600 are there, the least widths 0 and 400 are
    // given first. The remaining 200 are a third of the 600 still wished for, which gives 500 / 3
    // = 167 and 400 + 100 / 3 = 433.
    struct {
        std::string layout;
        std::vector<std::string> children;
        // A grid gives its cell size to the children whatever their own is, and without "columns"
        // takes as many as fit: two of 250 in 600. A last row that is not full starts at the left
        // like the others. A flow breaks before the third child, since 400 + 300 exceeds 600, and
        // its row is as high as the highest child. Radial starts at the top and goes clockwise.
        // Ignored children keep their own place, and inactive ones take no room.
        const char* places;
    } cases[] = {
        {R"("kind": "Row", "spacing": [20, 0])", {small, wide}, "90,175 100×50 | 210,150 300×100"},
        {R"("kind": "Row", "align": [0, 1], "padLeft": 10, "padTop": -5)",
         {small, small},
         "10,355 100×50 | 110,355 100×50"},
        {R"("kind": "Row", "fillWidth": true, "fillHeight": true)",
         {flexible(1), flexible(2), flexible(3)},
         "0,0 100×400 | 100,0 200×400 | 300,0 300×400"},
        {R"("kind": "Row", "fillWidth": true)",
         {small + R"(, "LayoutElement": { "preferred": [500, -1] })",
          small + R"(, "LayoutElement": { "preferred": [500, -1], "least": [400, -1] })"},
         "0,175 167×50 | 167,175 433×50"},
        {R"("kind": "Column", "spacing": [0, 10], "align": [0.5, 1], "fillWidth": true)",
         {small, small},
         "0,350 600×50 | 0,290 600×50"},
        {R"("kind": "Grid", "cell": [100, 80], "columns": 2, "spacing": [10, 20], "align": [0, 1])",
         {small, small, small},
         "0,320 100×80 | 110,320 100×80 | 0,220 100×80"},
        {R"("kind": "Grid", "cell": [250, 100], "align": [0.5, 0.5])",
         {small, small, small},
         "50,200 250×100 | 300,200 250×100 | 50,100 250×100"},
        {R"("kind": "Flow", "align": [0, 1])",
         {wide, small, wide, small},
         "0,300 300×100 | 300,350 100×50 | 0,200 300×100 | 300,250 100×50"},
        {R"("kind": "Radial", "radius": 100)",
         {small, small, small, small},
         "250,275 100×50 | 350,175 100×50 | 250,75 100×50 | 150,175 100×50"},
        {R"("kind": "Row", "align": [0, 0])",
         {small, small + R"(, "LayoutElement": { "ignored": true }, "at": [0, 0])", small + R"(, "active": false)",
          small},
         "0,0 100×50 | 250,175 100×50 | 100,0 100×50"},
        {R"("kind": "Row")",
         {R"("Layout": {}, "children": [ { "name": "in a row without a size", )" + small + " } ]"},
         "250,175 100×50"},
    };
    for (auto& c : cases) {
        CAPTURE(c.layout);
        TouchTest scene(Box(c.layout, c.children));
        CHECK(Places(scene) == c.places);
    }
}

TEST_CASE("a layout is done again after a change, and leaves its children to tweens in between") {
    // Both children start at the lower left, so the first has its middle at -300 + 50 = -250 and
    // -200 + 25 = -175.
    TouchTest scene(Box(R"("kind": "Row", "align": [0, 0])", {Sized(100, 50), Sized(100, 50)}));
    Object& first = scene.Find("0");
    auto& layout = scene.Find<Layout>("box");
    struct {
        const char* what;
        std::function<void()> act;
    } changes[] = {
        {"resized",
         [&] {
             first.Need<Rectangle>().Width(200);
             // The width is back at its old value before a frame runs.
             first.Need<Rectangle>().Width(100);
             scene.Find("1").Need<Rectangle>().Height(60);
         }},
        {"hidden and shown",
         [&] {
             first.Hide();
             first.Show();
         }},
        {"switched off and on",
         [&] {
             layout.SwitchOn(false);
             layout.SwitchOn(true);
         }},
        {"its own object hidden and shown",
         [&] {
             layout.object().Hide();
             layout.object().Show();
         }},
        {"on request",
         [&] {
             layout.LayOutNow();
             // Checked before the next frame, since a layout on request must not wait for it.
             CHECK(first.LocalPosition().x == -250);
         }},
    };
    for (auto& change : changes) {
        CAPTURE(change.what);
        first.Place({0, 1200, 0});
        scene.Frame();
        // A frame without a change leaves the child where it was put, as a tween would need it.
        CHECK(first.Place().y == 1200);
        change.act();
        scene.Frame();
        CHECK(first.LocalPosition() == Vec3(-250, -175, 0));
    }
    // what happened while it was hidden counts when it is shown
    layout.object().Hide();
    MakeObject("2", &layout.object()).Need<Rectangle>().Size({100, 50});
    // Children are placed in their order, so the first one now comes last, behind "1" and the new
    // "2". The height of 60 is left from the first change above.
    first.ToFront();
    layout.object().Show();
    scene.Frame();
    CHECK(Places(scene) == "0,0 100×60 | 100,0 100×50 | 200,0 100×50");

    // what goes in this frame leaves no gap
    Destroy(&scene.Find("1"));
    // One frame is enough both for the object to go and for the rest to close up.
    scene.Frame();
    CHECK(Places(scene) == "0,0 100×50 | 100,0 100×50");
}

TEST_CASE("a rectangle fits its content, also through several levels") {
    TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "list", "Rectangle": { "size": [500, 0] }, "FitToContent": {}, "Layout": { "kind": "Column", "fillWidth": true, "padTop": 10 }, "children": [
            { "name": "words", "Rectangle": { "size": [500, 10] }, "FitToContent": {}, "Text": { "text": "one two three four five six seven eight nine", "size": 60 } },
            { "name": "row", "Rectangle": { "size": [500, 0] }, "FitToContent": {}, "Layout": { "kind": "Row" }, "children": [
                { "name": "box", "Rectangle": { "size": [100, 70] } } ] } ] } ] } ] })");
    float words = scene.Find<Rectangle>("words").Size().y;
    CHECK(words > 140);  // wrapped
    CHECK(scene.Find<Rectangle>("row").Size().y == 70);
    // The column adds up its padding of 10, the height of the wrapped words and the row's 70,
    // which the row itself takes from its box. The heights in the scene are replaced.
    CHECK(scene.Find<Rectangle>("list").Size().y == doctest::Approx(words + 80));
}
