/*
 * Decides block by block which answers shall be right, and keeps count of how the game judged
 * them. Draw fixes the wish for the next answer, Judged compares the verdict with it, and
 * ResultData sums up the run.
 */
#include "framework/answer_plan.h"
#include "engine/data/numbers.h"
#include "engine/data/rounding.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/scene/scenes.h"
#include "flow/game_catalogue.h"
#include "framework/levels/math_level_controller.h"

// levelStart calls Level(), which reads game, so game has to stay declared before levelStart in
// the class.
AnswerPlan::AnswerPlan(int correctPercentage)
    : correctPercentage(correctPercentage), game(TxGames::GetCurrentSceneGameDefinition()), levelStart(Level()) {
    if (auto* block = Scenes::First<Blockcontroller>(); block && block->m_blockSize > 1) blockSize = block->m_blockSize;
}

int AnswerPlan::Level() const { return game ? std::abs(game->GetLevelForUser()) : -1; }

std::vector<bool> AnswerPlan::GenerateAnswers(int blockSize, int correctPercentage) {
    // 10 answers at 80 percent give 8 right ones, and resize fills up with 2 wrong ones.
    std::vector<bool> answers(RoundToEven(blockSize * correctPercentage / 100.f), true);
    answers.resize(blockSize, false);
    return answers;
}

bool AnswerPlan::Draw() {
    if (plan.empty()) plan = GenerateAnswers(blockSize, correctPercentage);
    drawn = Random().Take(plan);
    return *drawn;
}

void AnswerPlan::Judged(bool accurate) {
    // After Forget there is no wish, so the verdict itself stands in for it and can't count as
    // failed.
    bool right = drawn.value_or(accurate);
    taskCount++;
    wantedCorrectCount += right;
    // Counts answers that were both wanted and judged right; a wrong one judged right only raises
    // failedCorrectCount.
    correctCount += right && accurate;
    if (accurate == right) return;
    failedCorrectCount++;
    LogError("Tried to answer {} but evaluated as {}", right ? "correct" : "wrong", right ? "wrong" : "correct");
}

std::string AnswerPlan::ResultData() const {
    if (!game) return {};
    float percent = taskCount > 0 ? float(correctCount * 100) / float(taskCount) : 0;
    return fmt::format("Tasks: {}\nCorrect: {} ({}%)\nWantedCorrect: {}\nFailedCorrect: {}\nLevel: {} -> {}", taskCount,
                       correctCount, NumberText(percent), wantedCorrectCount, failedCorrectCount, levelStart, Level());
}
