/*
 * Drags a row of five pages sideways and checks where it comes to rest: by page index, by scroll
 * place and by the name told to listeners of the panel switch. The scene is built from JSON,
 * without the app's menu.
 */
#include "../engine/scene_test.h"
#include "app/message_boxes/message_box.h"
#include "engine/app.h"
#include "parents/page_view.h"

namespace {

/// Five pages, each 1000 wide.
struct PagesTest : SceneTest {
    PagesTest()
        : SceneTest(R"({ "objects": [ { "name": "canvas", "Canvas": {}, "children": [
        { "name": "pages", "Rectangle": { "size": [1000, 600] }, "ScrollView": { "sideways": true, "upward": false }, "SwipePageSnap": {},
          "SwipeHorizontalLayoutController": { "contentContainer": "content", "viewportContainer": "." },
          "children": [ { "name": "content", "Rectangle": { "anchorLow": [0, 0], "anchorHigh": [0, 1], "pivot": [0, 0.5] }, "Layout": {},
                          "children": [ { "name": "page 0" }, { "name": "page 1" }, { "name": "page 2" }, { "name": "page 3" }, { "name": "page 4" } ] } ] } ] } ] })") {
        VelmorMessageboxCanvas::OnSwitchPanel.Add(nullptr, [this](auto& name) { told = name; });
        Frame(2);
    }
    // The listener holds this object and the event is shared, so the listener must go when the
    // test does.
    ~PagesTest() override { VelmorMessageboxCanvas::OnSwitchPanel.Clear(); }

    SwipePageSnap& Pages() { return Find<SwipePageSnap>("pages"); }
    float Place() { return Find<ScrollView>("pages").Place().x; }
    void Drag(float way) {
        Do(fmt::format("drag pages {} 0", way));
        Run(0.5f);
    }

    std::string told;
};

}  // namespace

TEST_CASE("a drag over a fifth of a page turns it, a shorter one springs back") {
    // A page is 1000 wide, so the limit is 200: -100 springs back, -250 turns from page 1 to 2. At
    // the first and last page a drag outwards changes nothing.
    struct {
        int from;
        float way;
        int to;
    } cases[] = {
        {1, -100, 1}, {1, -250, 2}, {1, 100, 1}, {1, 250, 0}, {0, 400, 0}, {4, -400, 4},
    };
    PagesTest test;
    for (auto& each : cases) {
        CAPTURE(each.from);
        CAPTURE(each.way);
        test.Pages().SnapToPage(each.from);
        test.Run(0.5f);
        test.Drag(each.way);
        CHECK(test.Pages().currentPage() == each.to);
        // The place runs from 0 to 1 over four steps, so page 2 is at 0.5.
        CHECK(test.Place() == doctest::Approx(each.to / 4.0f));
        CHECK(test.told == fmt::format("Slide Nr {} of 5", each.to + 1));
    }
}
