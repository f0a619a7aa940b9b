/*
 * Tests the game in which a sum or difference is solved in two typed steps, over the tens or over
 * the units first. The answer logic and the shipped levels are checked without playing. The scene
 * Game_23 is then played by the automatic player and by hand, where the order of swap, mistake,
 * retry and time-out matters, since each part builds on the state left by the one before.
 */
#include "edition_test.h"
#include "games/math_edition/two_steps/two_steps.h"

using namespace math_edition;
using namespace math_edition::two_steps;
using Answer = TxrGame23Answer;

TEST_CASE("typing two steps") {
    using enum Answer::Progress;
    struct {
        TxrGame23TaskItem task;
        const char* keys;  // "s" swaps, "r" tries again
        Answer::Progress last;
        // The tens box comes first in the response, whichever was typed first. For 29+17 the steps
        // are 39 and 46 over the tens, or 36 and 46 over the units, which reads 46;36.
        const char* response;
    } cases[] = {
        {{TaskType::Addition, 29, 17}, "3946", Done, "39;46"},
        {{TaskType::Addition, 29, 17}, "s3646", Done, "46;36"},
        {{TaskType::Addition, 29, 17}, "38", Failed, "38;"},
        {{TaskType::Addition, 29, 17}, "4", Failed, "4;"},
        {{TaskType::Addition, 38, 27}, "5s5", Failed, ";5"},
        {{TaskType::Addition, 29, 17}, "3947r", Failed, "39;"},
        {{TaskType::Addition, 29, 17}, "3947r46", Done, "39;46"},
        {{TaskType::Addition, 29, 17}, "38rs36", FirstStepDone, ";36"},
        {{TaskType::Subtraction, 246, 123}, "126123", Done, "126;123"},
    };
    for (auto& c : cases) {
        CAPTURE(c.keys);
        Answer answer(c.task);
        Answer::Progress progress = GoesOn;
        for (char key : std::string(c.keys)) {
            // Swapping and retrying leave progress as it was, so a case that ends in r still
            // reports Failed. Input doesn't move to the other box itself, hence SwitchInputs.
            if (key == 's') answer.BeginWith(Answer::Other(answer.Current()));
            else if (key == 'r') answer.Retry();
            else if ((progress = answer.Input(key - '0')) == FirstStepDone) answer.SwitchInputs();
        }
        CHECK(progress == c.last);
        CHECK(answer.Text() == c.response);
        CHECK(answer.IsRight() == (c.last == Done));
    }
    TxrGame23TaskItem difference{TaskType::Subtraction, 46, 17};
    // Both ways are listed: 46−10=36 and then 29, or 46−7=39 and then 29.
    CHECK(difference.EquationText() + " " + difference.SolutionText() == "46−17=29 36,29,39,29");
}

TEST_CASE("every level of the brook makes a hundred blocks that keep its ranges and crossings") {
    auto levels = ShippedLevels<TxrGame23Levelling>("txr/two_steps/levels");
    REQUIRE(levels.Count() == 17);
    TobixMath math;
    for (int i = 0; i < 17 * 100; i++) {
        TxrGame23Levelling level = levels.At(i / 100);
        int additions = 0, overTen = 0, overHundred = 0;
        for (auto& task : level.Block(10, math)) {
            // A difference is looked at as the sum that undoes it, so 46−17=29 is judged as 29+17:
            // 9+7 crosses ten.
            int small = std::min(task.first, task.Result()), large = std::max(task.first, task.Result());
            REQUIRE((small >= 1 && large <= level.maxSumMinuent && task.first >= level.zahlenraumAMin));
            REQUIRE((task.second >= 11 && task.second <= level.zahlenraumBMax));
            additions += task.Result() > task.first;
            // A task that crosses a hundred is not counted as crossing ten as well, even if its
            // units do, as in 85+27.
            if (small % 100 + task.second % 100 >= 100) overHundred++;
            else overTen += small % 10 + task.Units() >= 10;
        }
        REQUIRE(std::tuple(additions, overTen, overHundred) ==
                std::tuple(level.rules.additions, level.zehnerUebergaenge, level.hundertUebergaenge));
    }
    CHECK_THROWS(TxrGame23Levelling{.hundertUebergaenge = 1}.Try(10));
    CHECK_THROWS(TxrGame23Levelling{.zahlenraumAMin = 50}.Try(10));
}

TEST_CASE("a child brings the rabbit over the brook") {
    EditionTest<TxrGame23> child("Game_23");
    child.PlayThrough(17, "taskType;equoation;solutions;response");
}

TEST_CASE(
    "by hand: a swap, a wrong second step and its retry, a time-out; the next block begins with the retried task") {
    EditionTest<TxrGame23> child("Game_23");
    child.GoToMark(6, 3);  // the tutorial has swapped the stones
    child.SkipToTask();
    auto& view = child.game().View();
    auto expected = [&](Answer::Box box) { return std::to_string(view.GetInputs().Expected(box)); };
    auto isLeftOf = [&](const char* a, const char* b) {
        return child.Find(a).Position().x < child.Find(b).Position().x;
    };
    CHECK(isLeftOf("tens", "units"));

    // Only the start of the first step, which the swap has to clear.
    child.Type(expected(Answer::Ten).substr(0, 1));
    child.Do("tap rabbit\nsleep 1");
    CHECK(isLeftOf("units box", "tens box"));
    CHECK(child.Find("tens box").GetBelow<Text>()->Words() == "");
    // Read after the swap, because what a box expects depends on the order: the units box now
    // takes the first step and the tens box the final result.
    std::string between = expected(Answer::One), result = expected(Answer::Ten);
    child.Type(between);
    float left = child.hud().Clock_GetTimer();
    child.Do("tap tens\nsleep 3");
    // The clock stands still between the two steps.
    CHECK(child.hud().Clock_GetTimer() == left);
    child.Until([&] { return view.TakesDigits(); });
    // No result begins with 0, so this one digit fails the second step.
    child.Type("0");
    child.NextRow();
    CHECK(child.Cell("response") == "0;" + between);
    std::string retried = child.Cell("equoation");

    child.NextTask();
    // The retry keeps the right first step and asks for the second alone.
    CHECK(view.GetInputs().Text() == ";" + between);
    child.Type(result);
    child.NextRow();
    CHECK(child.Cell("accurate") == "True");
    CHECK(child.Cell("equoation") == retried);
    // A task solved on the retry earns no coin.
    CHECK(child.hud().p_coins() == 0);

    int rings = 0;
    child.hud().p_script_clock->TimesUp.Add(&child.hud(), [&] { rings++; });
    child.NextTask();
    child.Run(55);
    child.NextRow();
    CHECK(child.Cell("response_time") == "60000");
    CHECK(child.Cell("response") == ";");

    // Setting the level starts a new block, which must open with the task that needed a retry.
    // Solved at once this time, it earns the first coin.
    child.Find<Blockcontroller>("Script").m_level(3);
    child.Find<Player>("Script").Begin(100);
    child.NextRow();
    CHECK(child.Cell("equoation") == retried);
    CHECK(child.hud().p_coins() == 1);
    // The clock rang for the time-out alone, not for the tasks that were answered.
    CHECK(rings == 1);
}
