/*
 * Builds a small scene around one number card and checks how the card answers when it is set,
 * shown, hidden, pressed and dragged. SceneWith writes the scene as JSON with the component under
 * test on "box"; TextBoxTest loads one with a TextBox and collects its clicks, while the tests of
 * points and circles hand their own component to TouchTest. A test then sets properties or sends
 * pointer events, lets frames pass, and reads back positions, child objects, points or the log.
 * Many tests are one run of steps on the same box, so a check often rests on the state left by the
 * steps before it. The last test takes finished cards from the pool instead.
 */
#include "../../engine/interface/touch_test.h"
#include "engine/assets/assets.h"
#include "engine/storage/files.h"
#include "framework/boxes/circle_field.h"
#include "framework/boxes/text_box.h"

/// A card of 100 × 60 units, "box", at (600, 450) in the middle of a view 1200 units wide.
static std::string SceneWith(const std::string& component, const std::string& shows) {
    // The tests look up "tick", "badge", "number", "left" and "right" by name, so renaming an
    // object here breaks them. With the camera at x 600 the view runs from x 0 to 1200, which the
    // dragging test counts on.
    return R"({ "cameras": [ { "name": "Main Camera", "at": [600, 450, -1000], "height": 675 } ], "objects": [
        { "name": "box", "at": [600, 450], "PressArea": {}, "SoundSource": {}, )" +
           component + R"(, "children": [
            { "name": "card", "children": [
                { "name": "border", "Sprite": {}, "children": [ { "name": "tick" } ] },
                { "name": "background", "Sprite": { "size": [100, 60] }, "children": [ )" +
           shows + R"( ] },
                { "name": "badge", "children": [ { "name": "number", "Text": {} } ] } ] } ] },
        { "name": "arrows", "MovingArrows": {}, "children": [
            { "name": "left", "PressArea": {}, "boxClick": {}, "children": [ { "name": "arrow" } ] },
            { "name": "right", "PressArea": {}, "boxClick": {}, "children": [ { "name": "arrow" } ] } ] } ] })";
}

struct TextBoxTest : TouchTest {
    // Bound after the base class has loaded the scene, so the box already exists when it is looked
    // up.
    TextBox& box = Find<TextBox>("box");
    std::vector<int> clicks;

    // The doubled braces are literal braces to fmt; the single pair takes hdMode as true or false,
    // which is valid JSON as it stands.
    explicit TextBoxTest(bool hdMode = false)
        : TouchTest(SceneWith(fmt::format(R"("TextBox": {{ "m_boxName": "text", "hdMode": {} }})", hdMode),
                              R"({ "name": "text", "Text": {} })")) {
        box.object().Show();
        // Each click leaves the box's value in the list, so the tests can check both how often and
        // with what number the event came.
        box.UserClicked.Add(nullptr, [this](boxClass& sender, const MyEventArgs& args) {
            CHECK(&sender == &box);
            clicks.push_back(args.Number);
        });
        Frame();
    }
    // Turns scene units into the pixels that pointer events use. The resting card spans x 550 to
    // 650 and y 420 to 480, so (650, 420) is its very corner.
    Vec2 Pixels(float x, float y) { return Input::PixelsOf(box.object(), {x, y}); }
};

TEST_CASE("a box rests until it is shown, and forgets everything when it is hidden") {
    TextBoxTest test;
    TextBox& box = test.box;
    CHECK(box.p_width() == 100);
    box.p_value(5);
    // The hyphen comes out as a true minus sign, and each part gets a mark in front: ^2 for the
    // numbers and ^0 for the sign, so 7 is written ^27.
    box.p_boxText("7 - 2");
    box.p_clickable = true;
    box.ShowBadBorder();
    box.ShowNotificationCounter(true);
    CHECK(box.p_textMesh->Words() == "^27 ^0− ^22");  // as children write it
    CHECK(test.Find("badge").IsShown());
    CHECK(test.Find<Text>("number").Words() == "^25");

    // Hiding alone must wipe value, text, clickability, border and badge; nothing else is called
    // between here and the checks.
    box.object().Hide();
    CHECK(box.p_value() == 0);
    CHECK(box.p_textMesh->Words() == "");
    CHECK_FALSE(box.p_clickable);
    CHECK_FALSE(box.p_showBorder());
    CHECK_FALSE(test.Find("badge").IsShown());

    // Digits need no badge.
    box.object().Show();
    box.p_boxText("12");
    box.ShowNotificationCounter(true);
    CHECK_FALSE(test.Find("badge").IsShown());
    CHECK(test.log == "");
}

TEST_CASE("a card of points pales when it was wrong, and has a tick when it was right; what is set for it alone stays "
          "when it is hidden") {
    TouchTest test(SceneWith(R"("DotBox": { "kind": "box20" })", ""));
    auto& box = test.Find<DotBox>("box");
    box.object().Show();
    // The width counts the object's scale: 100 × 0.5 = 50.
    box.object().Scale(0.5f);
    CHECK(box.p_width() == 50);
    // The half transparency set here must survive both judgements: they replace red, green and
    // blue but keep the alpha of 0.5.
    box.p_borderColor({1, 1, 1, 0.5f});
    box.p_transparentPoints = 3;
    box.p_TrennStrich = 4;
    box.ShowBadBorder();
    CHECK(box.p_borderColor() == Colour(0.972f, 0.352f, 0.352f, 0.5f));
    CHECK(box.p_sprite_background->Alpha() == 0.33f);
    CHECK_FALSE(test.Find("tick").IsShown());
    // Judged good after bad without hiding in between: the tick and the colour change, but the
    // background stays at 0.33 until the card is hidden.
    box.ShowGoodBorder();
    CHECK(test.Find("tick").IsShown());
    CHECK(box.p_borderColor() == Colour(0.24f, 0.874f, 0.36f, 0.5f));
    CHECK(box.p_sprite_background->Alpha() == 0.33f);
    box.object().Hide();
    CHECK_FALSE(test.Find("tick").IsShown());
    CHECK(box.p_sprite_background->Alpha() == 1);
    // -1 is the resting value that hiding restores, whereas p_transparentPoints keeps its 3.
    CHECK(box.p_TrennStrich == -1);
    CHECK(box.p_transparentPoints == 3);
}

TEST_CASE("a press tells the value when the box is clickable") {
    TextBoxTest test;
    // Not clickable yet, so the same press that counts further down must leave the list empty
    // here.
    test.box.p_value(7);
    test.Press(test.Pixels(650, 420));
    test.LetGo(test.Pixels(650, 420));
    CHECK(test.clicks.empty());
    test.box.p_clickable = true;
    test.Press(test.Pixels(650, 420));
    test.LetGo(test.Pixels(650, 420));
    CHECK(test.clicks == std::vector{7});
    // 105 right of and 70 above the middle, well off the card. It counts only once
    // AdditionalTarnukCollider has widened the area that takes presses.
    test.Press(test.Pixels(705, 520));
    test.LetGo(test.Pixels(705, 520));
    CHECK(test.clicks.size() == 1);
    test.box.AdditionalTarnukCollider();
    test.Press(test.Pixels(705, 520));
    test.LetGo(test.Pixels(705, 520));
    CHECK(test.clicks.size() == 2);
    CHECK(test.log == "");

    // With no handler left, a press writes to the log instead. It is not released here, so the
    // click comes with the press.
    test.box.UserClicked.Clear();
    test.Press(test.Pixels(650, 420));
    CHECK(test.log == "NO EVENTHANDLER ATTACHED!\n");
}

TEST_CASE("a dragged box stays within its limits with its middle") {
    for (bool hdMode : {false, true}) {
        CAPTURE(hdMode);
        TextBoxTest test(hdMode);
        TextBox& box = test.box;
        // Without hdMode the middle that the limits measure lies 50 units, half the card's width,
        // to the right of the object's position; with hdMode it is the position itself. Adding
        // half lets both modes share the same expected numbers.
        float half = hdMode ? 0 : 50;
        auto middle = [&] { return box.object().Position().x + half; };
        auto dragTo = [&](float x) { test.Move(test.Pixels(x, 430)); };
        box.p_draggable = box.p_clickable = true;
        box.p_dragLeftLimit = 200;
        box.p_dragRightLimit = 800;
        // Puts the middle at 20 in both modes, left of the limit of 200.
        box.object().Position({20 - half, 450});
        box.p_prefab_movingarrows(test.Find<MovingArrows>("arrows"));
        CHECK_FALSE(test.Find("left").IsShown());

        test.Press(test.Pixels(20, 430));
        CHECK(test.clicks.size() == 1);
        CHECK(test.Find("left").IsShown());
        dragTo(100);
        CHECK(middle() == 100);  // it came from outside
        // Still outside the limits, the middle is held at 10, just inside the view's left edge at
        // 0.
        dragTo(-50);
        CHECK(middle() == 10);
        dragTo(500);
        CHECK(middle() == 500);
        // Having been between the limits at 500, the box is now held by them, 10 units inside
        // each: 200 + 10 = 210 here and 800 - 10 = 790 below.
        dragTo(100);
        CHECK(middle() == 210);
        dragTo(850);
        CHECK(middle() == 790);
        // Switched off in mid-drag: the box stays put at once, yet the release must still hide the
        // arrows.
        box.p_draggable = false;
        dragTo(500);
        CHECK(middle() == 790);
        test.LetGo(test.Pixels(500, 430));
        CHECK_FALSE(test.Find("left").IsShown());
        // The pointer was at 430 all along, so the box neither jumped to its height nor moved up
        // or down.
        CHECK(box.object().Position().y == 450);
    }
}

TEST_CASE("a thumb that goes from a box leaves it in the other hand") {
    TextBoxTest test;
    test.box.p_draggable = true;
    // The second argument tells the pointers apart. The later one takes hold at 690, 90 right of
    // the box, and that distance is kept: 790 - 90 = 700, and after the first has let go 390 - 90
    // = 300.
    test.Press(test.Pixels(610, 430), 1);
    test.Press(test.Pixels(690, 430));
    test.Move(test.Pixels(790, 430));
    test.LetGo(test.Pixels(610, 430), 1);
    CHECK(test.box.object().Position().x == 700);
    test.Move(test.Pixels(390, 430));
    CHECK(test.box.object().Position().x == 300);
}

TEST_CASE("an arrow moves nothing by itself, but its box can be dragged by it") {
    TextBoxTest test(true);
    TextBox& box = test.box;
    box.p_draggable = true;
    box.p_dragRightLimit = 1000;
    box.p_prefab_movingarrows(test.Find<MovingArrows>("arrows"));
    box.ShowArrows();
    // The arrow is pressed at its own place, not at the box's, and held for half a second without
    // moving the pointer.
    Vec2 arrow = Input::PixelsOf(test.Find("right"), test.Find("right").Position().XY());
    test.Press(arrow);
    test.Run(0.5f);
    // The tolerance is relative: 0.002 of 600 allows a little more than one unit.
    CHECK(box.object().Position().x == doctest::Approx(600).epsilon(0.002));
    Input::PointerMoved(0, Input::PixelsOf(test.Find("right"), test.Find("right").Position().XY() + Vec2(100, 0)));
    test.Frame(2);
    CHECK(box.object().Position().x == doctest::Approx(700).epsilon(0.002));
}

TEST_CASE("a dragged box ticks every 66 units, its arrows go when it is hidden") {
    TextBoxTest test;
    Assets::UseFolder(ProgramFolder() + "content");
    // The SoundSource from SceneWith has no clip of its own, so one is given here for the tick to
    // play.
    auto& tick = test.Find<SoundSource>("box");
    tick.clip = Assets::Find<SoundClip>("tx/sfx/shared_click");
    test.box.p_draggable = true;
    test.box.p_prefab_movingarrows(test.Find<MovingArrows>("arrows"));
    test.box.ShowArrows();
    test.Frame();
    // A move of exactly 66 is silent. The second place, 533, is more than 66 away from the start
    // at 600 as well as from 666, so it ticks.
    for (auto [way, ticks] : {std::pair{66, false}, {-67, true}}) {
        test.box.object().Position({600.f + way, 450});
        test.Frame();
        CHECK(tick.IsPlaying() == ticks);
    }
    test.box.object().Hide();
    CHECK_FALSE(test.Find("left").IsShown());
}

TEST_CASE("points show the value, whole tens in their own colour") {
    struct {
        const char* kind;
        // The value is held between 0 and the most the kind can show: 25 gives 20 on box20, and -3
        // gives 0. The points in tens are the shown number rounded down to a whole ten, so 13 has
        // 10 and 99 has 90.
        int value, shown, inTens;
    } cases[] = {
        {"box10", 7, 7, 0},         {"box20", 10, 10, 10}, {"box20", 13, 13, 10},
        {"box20", 25, 20, 20},      {"box20", -3, 0, 0},   {"box100", 99, 99, 90},
        {"children10", 12, 10, 10}, {"einer", 11, 10, 10}, {"box20_02bigger", 3, 3, 0},
    };
    for (auto& c : cases) {
        CAPTURE(c.kind);
        TouchTest test(SceneWith(fmt::format(R"("DotBox": {{ "kind": "{}" }})", c.kind), ""));
        auto& box = test.Find<DotBox>("box");
        box.p_value(c.value);
        auto points = box.Points();
        CHECK(box.p_value() == c.shown);
        CHECK(int(points.size()) == c.shown);
        CHECK(std::ranges::count(points, true, &DotBox::Point::inTen) == c.inTens);
        // Two points are needed to compare. On box20_02bigger the first two stand one above the
        // other, on the other kinds they differ in x.
        if (points.size() > 1)
            CHECK((points[0].middle.x == points[1].middle.x) == (c.kind == std::string("box20_02bigger")));
    }
}

TEST_CASE("points that are taken away or not known yet are pale") {
    TouchTest test(SceneWith(R"("DotBox": { "kind": "box10" })", ""));
    auto& box = test.Find<DotBox>("box");
    // One character for each point in order, x for a pale one, so a failed check shows which
    // points were wrong.
    auto pale = [&] {
        std::string pale;
        for (auto& point : box.Points()) pale += point.alpha < 1 ? 'x' : '.';
        return pale;
    };
    box.p_value(7);
    CHECK(pale() == ".......");
    // Pales the last three of seven, counted from the end.
    box.p_transparentPoints = 3;
    CHECK(pale() == "....xxx");
    box.p_transparentPoints = 0;
    box.transparentPos = -1;
    CHECK(pale() == "xxxxxxx");
}

TEST_CASE("circles are scattered anew with each new number, on the card and apart from each other") {
    for (bool inRows : {true, false}) {
        TouchTest test(
            SceneWith(fmt::format(R"("boxCircleField": {{ "kind": "field", "p_symmetricPoints": {} }})", inRows), ""));
        auto& box = test.Find<boxCircleField>("box");
        // Enlarged from 100 × 60, so that nine circles fit at the distances checked below.
        box.p_sprite_background->Size({420, 300});
        std::vector<Vec2> before;
        // 9 twice must keep the places, 4 must change them, and 12 is cut to nine circles.
        for (int value : {9, 9, 4, 12}) {
            box.p_value(value);
            std::vector<Vec2> places;
            for (auto& point : box.Points()) places.push_back(point.middle);
            REQUIRE(int(places.size()) == std::min(value, 9));
            for (size_t i = 0; i < places.size(); i++) {
                // Half the card is 210 × 150, and middles keep 22 units from its edges. The
                // distance of 45 between middles is just over twice that.
                CHECK(std::abs(places[i].x) <= 210 - 22);
                CHECK(std::abs(places[i].y) <= 150 - 22);
                for (size_t k = 0; k < i; k++) CHECK((places[i] - places[k]).Length() >= 45);
            }
            // Compares with the number of circles drawn last time: the second 9 meets nine old
            // places and must find them unchanged; 12 meets four and must not.
            CHECK((places == before) == (value == int(before.size())));
            before = places;
        }
    }
}

TEST_CASE("the pool's cards show their greatest value, are judged and forget it") {
    // The pool's cards come from the program's own content, not from a scene written here.
    Assets::UseFolder(ProgramFolder() + "content");
    SceneTest test;
    struct {
        const char *card, *name;
        int greatest;
        bool hdMode;
    } cases[] = {
        {"boxText", "text", 100, false},      {"boxTriangle", "triangle", 100, false},
        {"boxCircle", "circle", 100, false},  {"box20", "20er", 20, false},
        {"box100", "100er", 100, false},      {"box20HD", "20er", 20, true},
        {"box100HD", "100er", 100, true},     {"box20bigger", "20er Bigger", 20, true},
        {"boxCircleField", "field", 9, true},
    };
    for (auto& c : cases) {
        CAPTURE(c.card);
        Loan loan = Pool::Take(c.card);
        auto& box = loan->Need<boxClass>();
        CHECK(loan->IsActive());
        CHECK(box.p_boxName() == c.name);
        CHECK(box.p_maxValue() == c.greatest);
        CHECK(box.hdMode == c.hdMode);
        box.p_value(c.greatest);
        box.ShowBadBorder();
        test.Frame();
        Pool::Return(loan);
        // Read through the reference taken before the return: this relies on the pool keeping the
        // card alive and resetting it, not destroying it.
        CHECK(box.p_value() == 0);
        CHECK_FALSE(box.p_showBorder());
    }
    CHECK(test.log == "");
}
