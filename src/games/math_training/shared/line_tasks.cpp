/*
 * Makes the texts of calculations for a given result, and tells the coaching what was hard about a
 * misplaced card.
 */
#include "games/math_training/shared/line_tasks.h"
#include "engine/random.h"
#include "framework/coaching/coaching_manager.h"
#include <fmt/format.h>

namespace math_training::shared {

std::string Calculation(int first, char sign, int second) { return fmt::format("{} {} {}", first, sign, second); }

std::string AdditionWithinTen(int result) {
    // For 14 the first number is 10 to 13, as in "12 + 2". The maximum keeps results below ten
    // from beginning with 0.
    int first = std::max(Random().Exclusive(result / 10 * 10, result), 1);
    return Calculation(first, '+', result - first);
}

std::string SubtractionWithinTen(int result) {
    // For 14 it is 15 to 20, so at most "20 - 6".
    int first = Random().Exclusive(result + 1, result / 10 * 10 + 11);
    return Calculation(first, '-', first - result);
}

void TellCoaching(const Misplaced& card) {
    using enum CoachingTrigger;
    auto send = TxCoachingManager::SendTrigger;
    if (card.text.find_first_of("+-") != card.text.npos) send(ga05_CalculationWrong);
    if (card.line == 20 && card.boxName.ends_with("0er")) send(i1a_Game_1_MengenAuf20erFalsch);
    // A tenth of the line: 2 numbers up to 20, 10 up to 100.
    if (card.beside <= card.line / 10) send(ga01_close);
    if (card.line == 20) send(i1b_Game_1_20erFalsch);
    if (card.line == 100) send(i1c_Game_1_100erFalsch);
}

}  // namespace math_training::shared
