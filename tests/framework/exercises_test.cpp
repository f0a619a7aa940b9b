/*
 * Checks the generators of arithmetic tasks, the shuffles, the choice of a wrong answer and the
 * dragging of pieces between slots. The parts that draw by chance are called many times and each
 * result is held against the rules, so a single bad draw fails the test. The drag tests build a
 * small canvas, move fingers over it by the names of its objects, let time run until pieces have
 * settled, and then read from a piece's parent where it has landed.
 */
#include "../engine/interface/touch_test.h"
#include "engine/assets/assets.h"
#include "engine/random.h"
#include "engine/storage/files.h"
#include "framework/exercises/additions.h"
#include "framework/exercises/answers.h"
#include "framework/exercises/drag_and_drop.h"
#include "framework/exercises/limited_shuffle.h"
#include <fmt/format.h>
#include <set>

TEST_CASE("additions keep to their ranges and carries, and none of the last tasks comes again") {
    Random().Seed(1);
    // The sum may go from min up to min + max, so max is a width and not a limit: the last case,
    // with 5 and 4, allows sums from 5 to 9. Without zero both numbers must be at least 1.
    struct {
        int maxFirst, maxSecond, min, max;
        std::optional<int> carry;
        bool zero;
    } cases[] = {
        {9, 36, 0, 36, 10, false}, {50, 50, 0, 99, {}, true}, {99, 99, 20, 179, 100, false}, {9, 9, 5, 4, {}, false}};
    for (auto& c : cases) {
        CAPTURE(c.maxFirst);
        TobixMath math;
        std::vector<std::pair<int, int>> last;
        // Collects over all draws whether the units ever carried. For a carry over hundred the
        // single draw leaves that open, so only the whole run can show that such tasks do turn up.
        bool overTenToo = false;
        for (int i = 0; i < 2000; i++) {
            auto [a, b, sum] =
                math.GetProperCalculationAddition(c.maxFirst, c.maxSecond, c.min, c.max, c.carry, 3, c.zero);
            bool fits = a + b == sum && a <= c.maxFirst && b <= c.maxSecond && sum >= c.min && sum <= c.min + c.max &&
                        std::min(a, b) >= (c.zero ? 0 : 1);
            bool overTen = a % 10 + b % 10 >= 10, overHundred = a % 100 + b % 100 >= 100;
            // A carry over hundred is demanded exactly when 100 was asked for. The units are
            // judged only in the other cases: 99 + 20 and 95 + 15 both cross the hundred, but only
            // the second carries over ten as well.
            fits &= overHundred == (c.carry == 100) && (c.carry == 100 || overTen == (c.carry == 10));
            // The greater number and the sum identify a task whatever its order: 3 + 5 and 5 + 3
            // both give {5, 8}, so a swapped task counts as a repetition.
            std::pair key{std::max(a, b), sum};
            fits &= std::ranges::count(last, key) == 0;
            if (!fits) FAIL(fmt::format("{} + {} = {}", a, b, sum));
            last.push_back(key);
            // The window holds three tasks, as many as the generator is told to avoid. A longer
            // one would reject repetitions that are allowed.
            if (last.size() > 3) last.erase(last.begin());
            overTenToo |= overTen;
        }
        CHECK(overTenToo == c.carry.has_value());
    }
}

TEST_CASE("greater sums come more often") {
    Random().Seed(1);
    TobixMath math;
    double sums = 0;
    constexpr int anyCarry = 1;
    for (int i = 0; i < 5000; i++)
        sums += math.GetProperCalculationAddition(1000, 1000, 0, 1000, anyCarry, 0, true).sum;
    // Sums drawn evenly from 0 to 1000 would average 500. The tolerance of two percent lets
    // through roughly 612 to 638, well above that, and the fixed seed makes the result repeatable.
    CHECK(sums / 5000 == doctest::Approx(625).epsilon(0.02));
}

TEST_CASE("ranges with few additions repeat one, and those without any say so") {
    TobixMath math;
    // Without zeros, 1 + 1 is the only task here. From the second call on it is among the last
    // three, and yet it must be given again instead of failing or searching forever.
    for (int i = 0; i < 5; i++) CHECK(math.GetCalculationAddition(1, 1, 2, 0, false, 3, false).sum == 2);
    // 2 + 2 = 4 is the greatest sum these numbers reach, below the least allowed sum of 5.
    CHECK_THROWS_WITH(math.GetCalculationAddition(2, 2, 5, 9, false, 0, false),
                      "error maxSumRange too small to get result");
    // A carry over ten needs a sum of at least 10, but the sums end at 9.
    CHECK_THROWS_WITH(math.GetCalculationAddition(9, 9, 0, 9, true, 0, false),
                      "error max result too small to get zehneruebergang");
    // The sums may go up to 18 here, so the limits look possible; it is the numbers that fail,
    // since 3 + 3 = 6 can't carry.
    CHECK_THROWS_WITH(math.GetCalculationAddition(3, 3, 0, 18, true, 0, false), "no addition fits these ranges");
}

TEST_CASE("a dragged piece goes into a free slot, changes places where it may, and goes back otherwise") {
    TouchTest scene(R"({ "objects": [] })");
    Assets::UseFolder(ProgramFolder() + "content");
    scene.Load("order", R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "start", "at": [-900, 0], "Rectangle": { "size": [200, 200] }, "UiDragSlot": { "swappable": true }, "children": [
            { "name": "piece", "Rectangle": { "size": [150, 150] }, "UiDragObject": { "temporaryDragParent": "above" } } ] },
        { "name": "free", "at": [-300, 0], "Rectangle": { "size": [200, 200] }, "UiDragSlot": { "pop": "tx/sfx/success_big" } },
        { "name": "closed", "at": [-300, 400], "Rectangle": { "size": [200, 200] }, "UiDragSlot": { "ignoreDrop": true } },
        { "name": "full", "at": [300, 0], "Rectangle": { "size": [200, 200] }, "UiDragSlot": {}, "children": [
            { "name": "other", "Rectangle": { "size": [150, 150] }, "UiDragObject": { "temporaryDragParent": "above" } } ] },
        { "name": "above" } ] } ] })");
    // Makes one whole drag and names the parent that the piece ends in. The 0.3 seconds let it
    // glide home; its local position must then be exactly zero, whether the slot took it or not.
    auto drag = [&](const char* piece, const char* slot) {
        scene.Press(piece);
        scene.Move(slot);
        scene.LetGo(slot);
        scene.Run(0.3f);
        CHECK(scene.Find(piece).LocalPosition() == Vec3{});
        return scene.Find(piece).Parent()->name;
    };
    scene.Press("piece");
    scene.Move("free");
    Vec2 held = scene.Middle("piece");
    // A call to glide home has no effect while the finger holds the piece: it must stay where it
    // was held.
    scene.Find<UiDragObject>("piece").TweenToParent();
    scene.Run(0.3f);
    CHECK(scene.Middle("piece") == held);
    scene.LetGo("above");
    scene.Run(0.3f);

    scene.Press("piece");
    scene.Move("free");
    // The drag is ended by code while the finger is still down over a free slot. The later lift
    // must not drop the piece there, so it returns to its start.
    scene.Find<UiDragObject>("piece").EndDrag();
    scene.LetGo("free");
    scene.Run(0.3f);
    CHECK(scene.Find("piece").Parent()->name == "start");

    // Only the slot "free" has a sound, so silence after the two refused drops and a sound after
    // the accepted one show that the sound belongs to success.
    auto isHeard = [] { return std::ranges::any_of(Sound::All(), [](auto* source) { return source->IsPlaying(); }); };
    CHECK(drag("piece", "full") == "start");
    CHECK(drag("piece", "closed") == "start");
    CHECK_FALSE(isHeard());
    CHECK(drag("piece", "free") == "free");
    CHECK(isHeard());
    CHECK(drag("piece", "start") == "start");
    // The slot that is dropped on decides about changing places: "start" is swappable, so "piece"
    // moves over to "full", although "full" itself refused such a change above.
    CHECK(drag("other", "start") == "start");
    CHECK(scene.Find("piece").Parent()->name == "full");
}

TEST_CASE("two fingers that go down together move one piece") {
    // The second finger lands once on the same piece and once on another. In both cases it must
    // neither take over the drag nor begin one of its own.
    for (const char* second : {"piece", "other"}) {
        CAPTURE(second);
        TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
            { "name": "left", "at": [-900, 0], "Rectangle": { "size": [200, 200] }, "UiDragSlot": { "swappable": true }, "children": [
                { "name": "piece", "Rectangle": { "size": [150, 150] }, "UiDragObject": { "temporaryDragParent": "above" } } ] },
            { "name": "right", "at": [300, 0], "Rectangle": { "size": [200, 200] }, "UiDragSlot": { "swappable": true }, "children": [
                { "name": "other", "Rectangle": { "size": [150, 150] }, "UiDragObject": { "temporaryDragParent": "above" } } ] },
            { "name": "free", "at": [-300, 0], "Rectangle": { "size": [200, 200] }, "UiDragSlot": {} },
            { "name": "far", "at": [-300, 400], "Rectangle": { "size": [200, 200] }, "UiDragSlot": {} },
            { "name": "above" } ] } ] })");
        scene.Press("piece", 0);
        scene.Press(second, 1);
        scene.Move("free", 0);
        scene.Move("far", 1);
        // The second finger lifts first, over a free slot. If its lift ended the drag, the piece
        // would land in "far" or lose its temporary parent.
        scene.LetGo("far", 1);
        scene.Run(0.3f);
        CHECK(scene.Find("piece").Parent()->name == "above");  // still in the first hand
        scene.LetGo("free", 0);
        scene.Run(0.3f);
        CHECK(scene.Find("piece").Parent()->name == "free");
        CHECK(scene.Find("other").Parent()->name == "right");
        // This is shared by all pieces, so a leftover here would reach into later drags.
        CHECK_FALSE(UiDragObject::objectBeingDragged);
    }
}

TEST_CASE("the nearest wrong answer is the first of those that are closest") {
    CHECK(NearestWrong({9, 7, 5}, 7) == 9);
    CHECK(NearestWrong({200, 7, 120}, 7) == 120);
    CHECK(NearestWrong({7}, 7) == std::nullopt);
}

TEST_CASE("a shuffle by insertion keeps the first item last") {
    std::set<std::vector<int>> orders;
    for (int i = 0; i < 200; i++) orders.insert(ShuffledByInsertion<int>({1, 2, 3}));
    // Comparing whole sets demands two things: both orders turn up within 200 calls, and no order
    // appears in which 1 isn't last.
    CHECK(orders == std::set<std::vector<int>>{{2, 3, 1}, {3, 2, 1}});
}

TEST_CASE("carries over ten and over hundred are asked for one by one") {
    TobixMath math;
    for (int i = 0; i < 200; i++) {
        // The two lowest bits of i go through all four combinations, 50 times each: 0 asks for no
        // carry, 1 for ten only, 2 for hundred only, 3 for both.
        bool overTen = i % 2, overHundred = i / 2 % 2;
        auto [a, b, sum] = math.GetCalculationAddition2(200, 200, 0, 300, overTen, 0, false, overHundred);
        CHECK((a % 10 + b % 10 >= 10) == overTen);
        CHECK((a % 100 + b % 100 >= 100) == overHundred);
    }
    // A carry over hundred needs a sum of at least 100, but 99 is the limit. Any exception will
    // do, as its words aren't compared.
    CHECK_THROWS(math.GetCalculationAddition2(99, 99, 0, 99, false, 0, false, true));
}

TEST_CASE("a shuffle keeps runs short, and loses nothing where it can't") {
    struct {
        std::string items, distractors;
        bool itemsFirst;
        std::string shuffled;
    } cases[] = {
        {"xxxx", "oo", true, "xxoxxo"},  // the other list breaks a run
        {"xxx", "oo", false, "xoxxo"},   // the last one changes places with an early one
        {"xxx", "", true, "xxx"},
    };
    for (auto& each : cases) {
        std::vector<char> items(each.items.begin(), each.items.end());
        std::vector<char> distractors(each.distractors.begin(), each.distractors.end());
        // The last argument replaces chance with a fixed answer, so each case has one result. With
        // the items preferred, two x are followed by an o that breaks the run, then two x and the
        // last o. With "xxx" alone nothing can break the run, and all three must still come out.
        auto shuffled = TxGameHelper::ShuffleWithLimitedRepititions(items, distractors, 2, 3, std::equal_to<char>(),
                                                                    [&] { return each.itemsFirst; });
        CHECK(std::string(shuffled.begin(), shuffled.end()) == each.shuffled);
    }
}
