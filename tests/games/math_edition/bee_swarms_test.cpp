/*
 * Checks the game of estimating bees, from its numbers up to the played scene. The first cases ask
 * the level's rules and the draw of cells directly, without a scene, and go through the shipped
 * levels, so a change to that list is tested here too. The later ones act as a child in the scene
 * and compare the recorded row, or what is left on the screen after the tutorial is skipped.
 */
#include "edition_test.h"
#include "games/math_edition/bee_swarms/bee_swarms.h"

using namespace math_edition;
using namespace math_edition::bee_swarms;

TEST_CASE("the wrong option is the nearest number that is far enough") {
    // The wrong option is at least 2 to the power of `log2dif` times larger or smaller, rounded
    // away from the result. For 0.5 the factor is about 1.41: 22 gives 31.1 and so 32, or 15.6 and
    // so 15. With 0 it is still one apart.
    struct {
        float log2dif;
        int result, larger, smaller;
    } cases[] = {{0.5f, 22, 32, 15}, {0.5f, 8, 12, 5}, {0, 20, 21, 19}, {0.3f, 1, 2, 0}};
    for (auto& c : cases) {
        CAPTURE(c.result);
        TxrGame24Levelling level{.log2dif = c.log2dif};
        CHECK(level.GetWrongOption(c.result, true) == c.larger);
        CHECK(level.GetWrongOption(c.result, false) == c.smaller);
    }
    TobixMath math;
    // A factor of 2 to the 40 leaves no larger option within `mostBees`; such a block has to throw
    // instead of coming out wrong.
    CHECK_THROWS(TxrGame24Levelling{.log2dif = 40}.Block(10, math));
    CHECK_THROWS(TxrGame24Levelling{.rules = {2, 1}}.Block(10, math));
}

TEST_CASE("every level of the bees makes a hundred sound blocks") {
    auto levels = ShippedLevels<TxrGame24Levelling>("txr/bee_swarms/levels");
    REQUIRE(levels.Count() == 14);
    TobixMath math;
    // A hundred blocks for each level: `i` = 250 belongs to level 2.
    for (int i = 0; i < 14 * 100; i++) {
        TxrGame24Levelling level = levels.At(i / 100);
        int larger = 0, additions = 0;
        for (auto& task : level.Block(10, math)) {
            bool adds = task.taskType == TaskType::Addition;
            additions += adds;
            larger += task.wrongOption > task.solution;
            REQUIRE(task.firstSwarm + (adds ? task.secondSwarm : -task.secondSwarm) == task.solution);
            REQUIRE(std::max({task.firstSwarm, task.secondSwarm, task.leftOption, task.rightOption}) <= mostBees);
            // Ordered by size on both sides, so the solution may stand left or right.
            REQUIRE(std::minmax(task.leftOption, task.rightOption) == std::minmax(task.solution, task.wrongOption));
        }
        // Half of the wrong options are larger, so a child gains nothing by always taking the
        // larger or the smaller number.
        REQUIRE(larger == 5);
        REQUIRE(additions == level.rules.additions);
    }
}

TEST_CASE("bees take the corners first, and each a cell of its own") {
    auto five = DrawBeeCells(5);
    // Cells run from -3 to 2 both ways. Opposite corners come first, and the fifth bee goes to the
    // quarter of the first corner.
    CHECK(std::vector(five.begin(), five.begin() + 4) == std::vector<BeeCell>{{-3, -3}, {2, 2}, {2, -3}, {-3, 2}});
    CHECK((five[4].x < 0 && five[4].y < 0));
    auto all = DrawBeeCells(36);
    // Visits the 36 cells row by row: `i` = 8 is the cell -1, -2. A count of 1 rules out both gaps
    // and doubles.
    for (int i = 0; i < 36; i++) CHECK(std::ranges::count(all, BeeCell{i % 6 - 3, i / 6 - 3}) == 1);
}

TEST_CASE("a child estimates bees") {
    EditionTest<TxrGame24> child("Game_24");
    child.PlayThrough(14, "type;firstSwarm;secondSwarm;leftOption;rightOption;solution;response");
}

TEST_CASE("only the first tap on a honeycomb counts, and none after the time is up") {
    EditionTest<TxrGame24> child("Game_24");
    child.Begin();
    child.SkipToTask();
    // Counted before the taps: the bees drawn on the left honeycomb must be the very number that
    // is recorded as the left option and as the response.
    size_t bees = child.Find("left").Child("bees")->Children().size();
    child.Do("tap options/left\ntap options/right");
    child.NextRow();
    CHECK(child.Cell("response") == std::to_string(bees));
    CHECK(child.Cell("leftOption") == std::to_string(bees));

    child.NextTask();
    // Past the limit of 10 seconds, so this tap comes too late and the row keeps -1.
    child.Run(10.5f);
    child.Do("tap options/left");
    child.NextRow();
    CHECK(child.Cell("response") == "-1");
    CHECK(child.Cell("response_time") == "10000");
    CHECK(child.Cell("accurate") == "False");
}

TEST_CASE("wherever the bees' tutorial is skipped, the first swarm comes in whole") {
    EditionTest<TxrGame24> child("Game_24");
    for (int mark = 1; mark <= 5; mark++) {
        CAPTURE(mark);
        // Goes 2.8 seconds beyond the mark, so that skipping can catch the bees in the middle of a
        // movement.
        child.GoToMark(mark, 2.8f);
        child.hud().HideHelp();
        child.Run(1);
        CHECK(child.Find("first swarm").Scale().x == 1);
        CHECK(child.Find("first swarm").Children().size() <= 9);
        CHECK(child.Find("first swarm").LocalPosition().x < -500);
        CHECK_FALSE(child.Find("options").IsShown());
    }
}
