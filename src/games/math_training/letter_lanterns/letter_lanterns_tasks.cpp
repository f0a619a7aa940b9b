/*
 * Holds the table of levels, draws a task for one of them and judges its answers. All letters are
 * shuffled and the row is cut to the number of lanterns, which is why no letter comes twice.
 */
#include "games/math_training/letter_lanterns/letter_lanterns_tasks.h"
#include "engine/random.h"
#include "framework/levels/level_row.h"

namespace math_training::letter_lanterns {

constexpr Level levels[] = {
    // lanterns, questions
    {3, 1}, {3, 2}, {4, 1}, {4, 2}, {5, 1}, {5, 2}, {6, 1}, {6, 2}, {7, 1}, {7, 2}, {7, 3}, {8, 1}, {8, 2}, {8, 3},
};

const Level& LevelAt(int level) { return RowOf(levels, level); }

bool Quiz::IsRight(int question) const {
    return question < int(answers.size()) && answers[question] == Solution(question);
}

bool Quiz::IsAllRight() const {
    for (int question = 0; question < int(asked.size()); question++)
        if (!IsRight(question)) return false;
    return true;
}

int Quiz::Request(int question) const { return question < int(asked.size()) ? asked[question] : -1; }

int Quiz::Response(int question) const {
    // Too late and not yet answered both give -1; an answer of L gives 2.
    if (question >= int(answers.size()) || answers[question] == noAnswer) return -1;
    return int(letters.find(answers[question]));
}

Quiz DrawQuiz(const Level& level) {
    Quiz quiz{.sequence = std::string(letters)};
    Random().Shuffle(quiz.sequence);
    quiz.sequence.resize(level.lanterns);
    // Starting from -1, the first draw is free; later ones must differ from the one before. So 2,
    // 0, 2 can come, but not 2, 2. A second question therefore needs at least two lanterns.
    for (int lantern = -1; int(quiz.asked.size()) < level.questions; quiz.asked.push_back(lantern))
        lantern =
            DrawAgainWhile([&](int drawn) { return drawn == lantern; }, [&] { return Random().Index(level.lanterns); });
    return quiz;
}

}  // namespace math_training::letter_lanterns
