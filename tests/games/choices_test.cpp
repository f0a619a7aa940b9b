/*
 * Counts how well a child would do who taps the same place in every task, for three math games
 * with three answers each. The draws of a game are turned into `Choice` values, and `Guesses` adds
 * them up by place, level by level. Blind guessing gets a third right, so the limits at the end
 * leave room for chance and, for the second way of counting, for what the numbers themselves give
 * away.
 */
#include "../engine/scene_test.h"
#include "games/math_training/bamboo/bamboo_tasks.h"
#include "games/math_training/double_and_half/double_and_half_tasks.h"
#include "games/math_training/dragon_boat/dragon_boat_tasks.h"
#include <algorithm>
#include <functional>

using namespace math_training;

namespace {

struct Choice {
    std::vector<int> answers;
    // The right value, not its place among the answers.
    int right;
};

/// How many of a hundred a child gets right that always takes the same place, counted from `Origin`.
struct Guesses {
    enum Origin { FirstAnswer, OddOneOut };
    int right[2][3] = {}, tasks = 0;

    // The odd one is the end of the sorted three that lies farther from the middle. For 12, 10, 30
    // the gaps are 2 and 18, so 30 is odd, and the places count on from it in a circle: 30, 12,
    // 10. Equal gaps make the largest the odd one.
    void Add(const Choice& task) {
        std::vector<int> sorted = task.answers;
        std::ranges::sort(sorted);
        int odd = sorted[1] - sorted[0] > sorted[2] - sorted[1] ? sorted[0] : sorted[2];
        int oddPlace = std::ranges::find(task.answers, odd) - task.answers.begin();
        for (int place = 0; place < 3; place++) {
            right[FirstAnswer][place] += task.answers[place] == task.right;
            right[OddOneOut][place] += task.answers[(oddPlace + place) % 3] == task.right;
        }
        tasks++;
    }
    // Whole percent, rounded down: 799 of 2000 count as 39. Needs at least one task, or it divides
    // by zero.
    int Best(Origin origin) const { return 100 * *std::ranges::max_element(right[origin]) / tasks; }
};

}  // namespace

TEST_CASE("the places of three answers don't tell the right one") {
    SceneTest logs;
    // One generator serves all levels of the boats. The function in the table holds it by
    // reference, so it has to live as long as the table.
    dragon_boat::Generator boats;
    struct {
        std::string game;
        int levels;
        std::function<std::vector<Choice>(int)> draw;
    } cases[] = {
        {"dragon boat", 39,
         [&](int level) {
             dragon_boat::Cargo task = boats.Next(dragon_boat::LevelAt(level));
             return std::vector<Choice>{{task.answers, task.Result()}};
         }},
        {"bamboo", 9,
         [](int level) {
             std::vector<Choice> tasks;
             for (auto& task : bamboo::DrawBlock(bamboo::LevelAt(level), 10)) tasks.push_back({task.bottom, task.top});
             return tasks;
         }},
        {"double and half", 10,
         [](int level) {
             std::vector<Choice> tasks;
             for (auto& task : double_and_half::DrawBlock(double_and_half::LevelAt(level), 10))
                 tasks.push_back({task.answers, task.Right()});
             return tasks;
         }},
    };
    for (auto& each : cases)
        for (int level = 0; level < each.levels; level++) {
            CAPTURE(each.game);
            CAPTURE(level);
            Guesses guesses;
            // A draw gives one task for the boats and a block for the others, so the count may end
            // above 2000. A draw without tasks would loop for ever.
            while (guesses.tasks < 2000)
                for (const Choice& task : each.draw(level)) guesses.Add(task);
            CHECK(guesses.Best(Guesses::FirstAnswer) < 40);
            CHECK(guesses.Best(Guesses::OddOneOut) < 60);  // one of the wrong answers is always far from the other two
        }
}
