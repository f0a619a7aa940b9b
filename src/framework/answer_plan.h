#pragma once
#include <optional>
#include <string>
#include <vector>

/// Which answers a player gives right in a run of the autopilot, and whether its game has judged them so.
class AnswerPlan {
public:
    explicit AnswerPlan(int correctPercentage);

    /// The right answers of a block, then the wrong ones.
    static std::vector<bool> GenerateAnswers(int blockSize, int correctPercentage);

    bool Draw();                      // whether the next answer is to be right
    void Forget() { drawn.reset(); }  // the next verdict is as it may be
    void Judged(bool accurate);       // logs an error when that is not what was drawn last
    std::string ResultData() const;

private:
    int Level() const;

    int correctPercentage, blockSize = 10;
    std::vector<bool> plan;  // what is left of the block
    std::optional<bool> drawn;
    const struct TxGamesDefinition* game;
    int taskCount = 0, correctCount = 0, wantedCorrectCount = 0, failedCorrectCount = 0;
    int levelStart;
};
