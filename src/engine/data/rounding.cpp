/*
 * Rounds to int without overflow and compares floats with a tolerance that grows with their size.
 */
#include "engine/data/rounding.h"
#include <algorithm>
#include <cmath>
#include <limits>

int RoundToEven(double value) {
    if (std::isnan(value)) return 0;
    using Limits = std::numeric_limits<int>;
    // Clamping comes before the cast, since converting a double outside int's range is undefined.
    return int(std::clamp<double>(std::nearbyint(value), Limits::min(), Limits::max()));
}

bool NearlyEqual(float left, float right) {
    return std::abs(left - right) < 1e-6f * std::max({std::abs(left), std::abs(right), 1.0f});
}
