#pragma once
#include <deque>
#include <vector>

namespace math_training::number_pairs {

struct zfr_levelling {
    int p_Level;                 // from 1
    char p_Mod;                  // 'A' or 'B'
    std::vector<int> p_Targets;  // what a task may hold
    float p_Time;                // seconds for the answer
};

/// The blocks of one game: ten numbers each, which are to be filled up to one target.
class Blocks {
public:
    static constexpr int size = 10;

    /// Three blocks of every six have variant A; `counter` + 1 is the first block's place among the six.
    explicit Blocks(int counter);

    /// The target is 10, and in the last four minutes one of 5 to 9. Numbers that don't fit below it leave the level's
    /// row for the rest of the game. Tells whether the last block was used up.
    bool GenerateBlockIfNeccessary(int level, float gameTimeLeft);
    int TakeNumber();

    bool IsUsedUp() const { return m_numbersForThisBlock.empty(); }
    int Target() const { return m_TargetNumber; }
    zfr_levelling& GetCurrentLevelling(int level);  // from 0

private:
    std::vector<zfr_levelling> m_levelling;
    std::deque<int> m_numbersForThisBlock;
    int m_ABcounter;
    int m_TargetNumber = 10;
};

}  // namespace math_training::number_pairs
