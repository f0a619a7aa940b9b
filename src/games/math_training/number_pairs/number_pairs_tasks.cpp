/*
 * Deals the numbers of a game in blocks of ten. When the last block is used up,
 * GenerateBlockIfNeccessary moves on the variant, picks the target and fills the queue from the
 * level's row; TakeNumber then empties it one by one, so it may only be called while numbers are
 * left.
 */
#include "games/math_training/number_pairs/number_pairs_tasks.h"
#include "engine/random.h"
#include <algorithm>

namespace math_training::number_pairs {

constexpr float m_time_Game59 = 240;  // seconds before the end, from which the targets are small

static std::vector<zfr_levelling> Levels() {
    std::vector even{2, 4, 6, 8}, odd{1, 3, 5, 7, 9}, all{1, 2, 3, 4, 5, 6, 7, 8, 9};
    return {
        // level, variant, numbers, seconds
        {1, 'A', even, 15}, {1, 'B', odd, 15},  {2, 'A', even, 10}, {2, 'B', odd, 10}, {3, 'A', all, 8},
        {3, 'B', all, 8},   {4, 'A', even, 10}, {4, 'B', odd, 10},  {5, 'A', even, 8}, {5, 'B', odd, 8},
        {6, 'A', all, 5},   {6, 'B', all, 5},   {7, 'A', all, 5},   {7, 'B', all, 5},
    };
}

Blocks::Blocks(int counter) : m_levelling(Levels()), m_ABcounter(counter) {}

zfr_levelling& Blocks::GetCurrentLevelling(int level) {
    // Counter values 0 to 2 mean A and 3 to 5 mean B. The level has to be 0 to 6, matching rows 1
    // to 7.
    char variant = m_ABcounter > 2 ? 'B' : 'A';
    return *std::ranges::find_if(m_levelling,
                                 [&](auto& row) { return row.p_Level == level + 1 && row.p_Mod == variant; });
}

bool Blocks::GenerateBlockIfNeccessary(int level, float gameTimeLeft) {
    if (!IsUsedUp()) return false;
    m_ABcounter = (m_ABcounter + 1) % 6;
    auto isTheLast = [this](int target) { return target == m_TargetNumber; };
    auto small = [] { return Random().Inclusive(5, 9); };
    m_TargetNumber = gameTimeLeft > m_time_Game59 ? 10 : DrawAgainWhile(isTheLast, small);

    std::vector<int>& numbers = GetCurrentLevelling(level).p_Targets;
    // Works on the row itself, not on a copy. Even the smallest target, 5, leaves two numbers (2
    // and 4, or 1 and 3), so a draw without repeats can always succeed.
    std::erase_if(numbers, [this](int number) { return number >= m_TargetNumber; });
    auto repeats = [this](int number) { return !IsUsedUp() && number == m_numbersForThisBlock.back(); };
    auto any = [&] { return numbers[Random().Index(int(numbers.size()))]; };
    while (m_numbersForThisBlock.size() < size) m_numbersForThisBlock.push_back(DrawAgainWhile(repeats, any));
    return true;
}

int Blocks::TakeNumber() {
    int number = m_numbersForThisBlock.front();
    m_numbersForThisBlock.pop_front();
    return number;
}

}  // namespace math_training::number_pairs
