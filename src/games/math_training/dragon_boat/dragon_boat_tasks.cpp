/*
 * Holds the table of levels and draws tasks from it. Generator::Next picks an operation from a
 * bag, then two numbers within the level's limits, and adds two wrong answers, one near the result
 * and one further off. The bag and the last result carry over from call to call, so the order of
 * tasks depends on the generator's past and not just on the level.
 */
#include "games/math_training/dragon_boat/dragon_boat_tasks.h"
#include "engine/log.h"
#include "engine/random.h"
#include "framework/levels/level_row.h"
#include <algorithm>

namespace math_training::dragon_boat {

namespace {

using enum CardType;

// The row's index is the level. Next relies on maxFirst being below maxSum, or an addition could
// leave no room for a second number of at least 1. In the first row the first number goes up to 3
// and the sum up to 5, all ten tasks are additions, and the wrong answers lie 1 and 2 to 3 away.
constexpr Level levels[] = {
    // greatest first number, greatest sum; cards of first, second, answers; additions, subtractions; near, far; seconds
    {3, 5, Menge20, Menge20, Menge20, 10, 0, {1, 1}, {2, 3}, 10},
    {5, 10, Menge20, Menge20, Menge20, 9, 1, {1, 2}, {3, 8}, 10},
    {5, 10, Menge20, Menge20, Menge20, 8, 2, {1, 2}, {3, 8}, 10},
    {5, 10, Menge20, Menge20, Zahl, 8, 2, {1, 2}, {3, 8}, 10},
    {5, 10, Menge20, Menge20, Zahl, 8, 2, {1, 2}, {3, 8}, 7},
    {5, 10, Menge20, Menge20, Zahl, 8, 2, {1, 2}, {3, 8}, 5},
    {5, 10, Menge20, Zahl, Zahl, 7, 3, {1, 2}, {3, 8}, 10},
    {5, 10, Menge20, Zahl, Zahl, 7, 3, {1, 2}, {3, 8}, 7},
    {5, 10, Menge20, Zahl, Zahl, 7, 3, {1, 2}, {3, 8}, 5},
    {5, 10, Zahl, Zahl, Zahl, 7, 3, {1, 2}, {3, 8}, 10},
    {5, 10, Zahl, Zahl, Zahl, 7, 3, {1, 2}, {3, 8}, 7},
    {5, 10, Zahl, Zahl, Zahl, 7, 3, {1, 2}, {3, 8}, 5},
    {9, 10, Zahl, Zahl, Zahl, 7, 3, {1, 2}, {3, 8}, 10},
    {9, 10, Zahl, Zahl, Zahl, 7, 3, {1, 2}, {3, 8}, 10},
    {9, 10, Zahl, Zahl, Zahl, 7, 3, {1, 2}, {3, 8}, 10},
    {9, 10, Zahl, Zahl, Zahl, 7, 3, {1, 2}, {3, 8}, 7},
    {9, 10, Zahl, Zahl, Zahl, 7, 3, {1, 2}, {3, 8}, 5},
    {19, 20, Menge20, Menge20, Menge20, 6, 4, {1, 2}, {3, 18}, 10},
    {19, 20, Menge20, Menge20, Menge20, 6, 4, {1, 2}, {3, 18}, 10},
    {19, 20, Menge20, Menge20, Menge20, 6, 4, {1, 2}, {3, 18}, 10},
    {19, 20, Menge20, Menge20, Zahl, 5, 5, {1, 2}, {3, 18}, 10},
    {19, 20, Menge20, Menge20, Zahl, 5, 5, {1, 2}, {3, 18}, 10},
    {19, 20, Menge20, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 10},
    {19, 20, Menge20, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 10},
    {19, 20, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 7},
    {19, 20, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 5},
    {19, 20, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 10},
    {19, 20, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 7},
    {19, 20, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 5},
    {49, 100, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 7},
    {49, 100, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 5},
    {49, 100, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 10},
    {49, 100, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 7},
    {49, 100, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 5},
    {499, 998, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 7},
    {499, 998, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 5},
    {499, 998, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 10},
    {499, 998, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 7},
    {499, 998, Zahl, Zahl, Zahl, 5, 5, {1, 2}, {3, 18}, 5},
};

/// Adds a wrong answer. Where the band has none, the number closest to the result that is still free serves, and the
/// line for the log is given back.
std::string AddWrongAnswer(Cargo& task, Level::Band band, int maxSum) {
    constexpr int draws = 201;
    int result = task.Result(), drawn = result;
    auto isFree = [&](int number) { return number > 0 && std::ranges::count(task.answers, number) == 0; };
    for (int i = 0; i < draws; i++) {
        // The range is cut at 1 and maxSum. For a result of 7, a band of 3 to 8 and a maxSum of
        // 10, a drawn 5 is refused as just 2 away, while a 4 is kept unless it is already listed.
        drawn = Random().Exclusive(std::max(1, result - band.max), std::min(result + band.max, maxSum));
        if (std::abs(drawn - result) < band.min || !isFree(drawn)) continue;
        task.answers.push_back(drawn);
        return {};
    }
    // Searches outwards, and the lower number wins a tie. With 3 as the result and 2 already
    // listed, 2 is taken but 4 is free, so 4 serves. The search ends because numbers above the
    // result are not limited here, not even by maxSum.
    int distance = 1;
    while (!isFree(result - distance) && !isFree(result + distance)) distance++;
    task.answers.push_back(isFree(result - distance) ? result - distance : result + distance);
    return fmt::format("ERROR: {}/{} -> {} / {}", result, drawn, result - band.min, result + band.min);
}

}  // namespace

const Level& LevelAt(int level) { return RowOf(levels, level); }

const char* TemplateOf(CardType type) {
    switch (type) {
    case Zahl: return "boxText";
    case Menge100: return "box100";
    // Menge10 shares the template of Menge20.
    default: return "box20";
    }
}

std::string Cargo::Text() const { return fmt::format("{} {} {}", first, Sign(), second); }

Cargo Generator::Next(const Level& level) {
    // Refilled only when empty, so a bag of 8 and 2 yields exactly two subtractions in ten tasks,
    // in random order.
    if (m_AddOrSub.empty()) {
        m_AddOrSub.assign(level.additions, Operation::Plus);
        m_AddOrSub.insert(m_AddOrSub.end(), level.subtractions, Operation::Minus);
    }
    Cargo task{.isAddition = Random().Take(m_AddOrSub) == Operation::Plus};
    // A subtraction needs at least 2, so that a second number from 1 to first - 1 exists and the
    // result stays at 1 or more.
    task.first = std::max(Random().Inclusive(1, level.maxFirst), task.isAddition ? 1 : 2);
    // Limited because some first numbers allow a single result: 2 minus something is always 1, and
    // 9 plus something up to 10 is always 10. After the last attempt the repeated result is
    // accepted.
    constexpr int attempts = 51;
    for (int i = 0; i < attempts; i++) {
        task.second = Random().Inclusive(1, task.isAddition ? level.maxSum - task.first : task.first - 1);
        if (task.Result() != lastAnswer) break;
    }
    lastAnswer = task.Result();

    // The result goes in first, so that AddWrongAnswer finds it taken and cannot add it again.
    task.answers = {task.Result()};
    // A line comes back only when the band gave nothing. The answer has been added even then, so a
    // task has three answers in either case, as the game's report expects.
    if (std::string line = AddWrongAnswer(task, level.near, level.maxSum); !line.empty()) LogError("{}", line);
    if (std::string line = AddWrongAnswer(task, level.far, level.maxSum); !line.empty()) Log("{}", line);
    Random().Shuffle(task.answers);
    return task;
}

}  // namespace math_training::dragon_boat
