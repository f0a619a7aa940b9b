#pragma once
#include <string>

/// What the games on the number line have in common.
namespace math_training::shared {

std::string Calculation(int first, char sign, int second);  // "3 + 2"

// Calculations with that result which go over no ten.
std::string AdditionWithinTen(int result);
std::string SubtractionWithinTen(int result);

/// A card that was laid wrongly, though in time.
struct Misplaced {
    std::string text, boxName;
    float beside;  // in numbers, beyond the tolerance
    int line;      // where that ends
};
void TellCoaching(const Misplaced& card);

}  // namespace math_training::shared
