/*
 * Tests the drawing of dot quantities, the time they are seen and the judging of the number keys
 * in the scene "Game_8_BLI". Drawing and the layout of the keys are called directly, while the
 * other cases open the scene and step it until a state is reached, such as visible dots or a
 * certain number of keys. What is measured is then compared with the result rows, the coins and
 * the coaching counts.
 */
#include "games/math_training/quick_dots/quick_dots.h"
#include "training_test.h"
#include <set>

using namespace math_training::quick_dots;

namespace {

struct DotsTest : TrainingTest {
    Game_8_BLI& Game() { return Find<Game_8_BLI>("Script"); }
    // All three must hold: the box is active, it has its full width, and the mist in front of it
    // is not opaque. A box that still grows therefore does not count as seen.
    bool SeesDots() {
        Object& box = Game().ActiveBox().object();
        return box.IsActive() && box.Scale().x == 1 && Find<Sprite>("mist").Alpha() < 1;
    }
    // The middles are copied, so they can be compared with those of a later showing.
    std::vector<Vec2> Dots() {
        std::vector<Vec2> dots;
        for (auto& point : Game().ActiveBox().Need<DotBox>().Points()) dots.push_back(point.middle);
        return dots;
    }
    // Counts from 0: when the keys begin at 1, a quantity of 7 is key 6. An index without a key
    // throws.
    void PressKey(int index) { Game().Keyboard().Keys().at(index)->Need<PressArea>().OnMouseDown(); }
};

}  // namespace

TEST_CASE("quick dots: quantities fill their level's range, and none comes twice in a row") {
    struct {
        int level;
        Box box;
        // The highest quantity that has to turn up; the lowest is 1 in every case.
        int most;
    } cases[] = {{1, twentyField, 3}, {2, freeField, 4},     {13, symmetricField, 5}, {13, freeField, 5},
                 {8, tenField, 8},    {11, twentyField, 15}, {13, tenField, 10},      {12, twentyField, 20}};
    for (auto& each : cases) {
        CAPTURE(each.level);
        std::set<int> seen;
        for (int draws = 0, last = 0; draws < 500; draws++) {
            // Levels count from 1 in the table and from 0 in `LevelAt`, so level 13 is looked up
            // as 12.
            int drawn = DrawQuantity(LevelAt(each.level - 1), each.box, last);
            // Compares with the previous quantity and stores the new one in a single step. The 0
            // at the start is no quantity, so the first draw passes.
            CHECK(drawn != std::exchange(last, drawn));
            seen.insert(drawn);
        }
        // A set is sorted, so its ends are the smallest and the largest quantity seen. If 20
        // quantities are equally likely, 500 draws practically never miss one of them.
        CHECK(*seen.begin() == 1);
        CHECK(*seen.rbegin() == each.most);
    }
}

TEST_CASE("a child tells the dots of four kinds of boxes for ten minutes") {
    GameTest child;
    for (auto [level, percent] : {std::pair{1, 20}, {10, 80}}) {
        CAPTURE(level);
        // The child keeps its gold from one level to the next, so the coins of a game are counted
        // from here.
        int coins = child.Child().gold, right = 0, wrongOnTwenty = 0;
        child.Child().Settings.Ravolin().game8Level = level;
        child.Open("Game_8_BLI");
        auto rows = child.Play(percent);
        REQUIRE(rows.size() > 40);
        CHECK(rows[1][3].As<int>() == level);
        std::vector<std::string> kinds;
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];  // … 6 modus, 7 stimulus, 8 number, 9 response
            bool accurate = row.back().As<bool>();
            // Adds a kind only when it changes. A kind that came back later would be listed twice,
            // so the comparison below also proves that each forms one unbroken run.
            if (kinds.empty() || kinds.back() != row[6].Text()) kinds.push_back(row[6].Text());
            CHECK(row[7].Text() == row[8].Text());
            CHECK((row[9].As<int>() == row[8].As<int>()) == accurate);
            right += accurate;
            // The last kind in the list is this row's own, as it was added just above if it was
            // new.
            wrongOnTwenty += !accurate && kinds.back() == "20er";
        }
        CHECK(Join(kinds, " ") == "field 10er 20er");
        // With 50 tasks at 20 percent, 9 to 11 right ones pass.
        CHECK(right == doctest::Approx((rows.size() - 1) * percent / 100.0).epsilon(0.12));
        CHECK(child.Child().gold == coins + right);
        CHECK(child.Mistakes("ga01_close") == rows.size() - 1 - right);
        CHECK(child.Mistakes("i1a_Game_8_20erFalsch") == wrongOnTwenty);
    }
    // One summary for each of the two games played.
    CHECK(child.Stored().at("summaries").as_array().size() == 2);
}

TEST_CASE("quick dots: they are seen for their time and not a frame longer, and come back as they lay") {
    struct {
        int level;
        float timeLeft, seconds;
    } cases[] = {{11, 600, 0.5f}, {12, 400, 0.4f}, {13, 100, 0.3f}};
    DotsTest child;
    for (auto& each : cases) {
        CAPTURE(each.level);
        child.Child().Settings.Ravolin().game8Level = each.level;
        child.OpenAndSkip("Game_8_BLI");
        child.Game().GameTimeLeft(each.timeLeft);
        child.Until([&] { return child.SeesDots(); });
        // Taken while the dots are visible, before the loop below steps on to the frame in which
        // they are gone.
        auto flashed = child.Dots();
        int frames = 0;
        for (; child.SeesDots(); child.Frame()) frames++;
        // A second has 64 frames and a part of one is rounded up: 0.5 seconds are 32 frames, 0.4
        // are 25.6 and so 26, 0.3 are 19.2 and so 20.
        CHECK(frames == std::ceil(each.seconds * 64));
        // The loop has ended on a frame without dots, so this waits for their second showing and
        // cannot meet the first again.
        child.Until([&] { return child.SeesDots(); });
        CHECK(flashed.size() == child.Game().Quantity());
        CHECK(child.Dots() == flashed);
    }
}

TEST_CASE("quick dots: a key that still grows counts, the dash of a time-out does not") {
    DotsTest child;
    child.OpenAndSkip("Game_8_BLI");
    const OSKeyboard& keys = child.Game().Keyboard();
    // A single key means that the time has run out: the numbers have given way to the dash.
    child.Until([&] { return keys.Keys().size() == 1; });
    CHECK(keys.Keys()[0]->p_text() == "-");
    child.PressKey(0);
    child.UntilRow();
    CHECK(child.OwnColumns() == "modus stimulus number response response_time accurate");
    // Pressing the dash has not become a response: it stays -1, with the full ten seconds.
    CHECK(child.Row(1).ends_with(" -1 10000 False"));
    CHECK(child.Mistakes("ga02_3xNoAnswer") == 1);
    CHECK(child.Mistakes("ga01_close") == 0);

    child.Until([&] { return keys.Keys().size() == 9; });
    child.Run(0.4f);
    child.PressKey(child.Game().Quantity() - 1);
    child.UntilRow();
    CHECK(child.Latest("accurate").As<bool>());
    // Under 50 milliseconds although 400 have passed since the keys appeared, so the time in which
    // they grow is not charged to the child.
    CHECK(child.Latest("response_time").As<int>() < 50);
}

TEST_CASE("a grid of keys lays its rows from its place") {
    struct {
        // With 0 a row is centred on the grid's place, with 1 it ends half a step to the left of
        // it, with 2 it starts half a step to the right. A step is 76 wide and a row 80 high: nine
        // keys have eight steps, 608 in all, and reach from -304 to 304.
        int keys, align;
        Vec2 first, last;
    } cases[] = {{20, 0, {-342, 0}, {342, -80}},
                 {9, 0, {-304, 0}, {304, 0}},
                 {1, 0, {0, 0}, {0, 0}},
                 {3, 1, {-190, 0}, {-38, 0}},
                 {12, 2, {38, 0}, {114, -80}}};
    DotsTest child;
    child.Open("Game_8_BLI");
    auto& grid = child.Find<OSKeyboard>("keys");
    for (auto& each : cases) {
        CAPTURE(each.keys);
        grid.p_keysPerRow = 10;
        grid.p_align = each.align;
        grid.ShowNumbers(1, each.keys);
        CHECK(grid.Keys().front()->object().LocalPosition().XY() == each.first);
        CHECK(grid.Keys().back()->object().LocalPosition().XY() == each.last);
    }
}

TEST_CASE("quick dots: wherever the tutorial is skipped, the first task has one box and plain keys") {
    DotsTest child;
    child.SkipAtEachMark("Game_8_BLI", 6, [&] {
        CHECK(Scenes::Find("circles")->AllBelow<boxClass>().size() == 1);
        CHECK(Scenes::Find("rows")->AllBelow<boxClass>().empty());
        CHECK(child.Game().Keyboard().Keys().size() == 9);
        CHECK_FALSE(child.Game().Keyboard().p_showborder());
        CHECK(child.Game().Keyboard().object().Scale().x == 1.5f);
    });
}
