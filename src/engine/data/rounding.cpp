#include "engine/data/rounding.h"
#include <algorithm>
#include <cmath>
#include <limits>

namespace {
int Fitting(double whole) {
    if (std::isnan(whole)) return 0;
    using Limits = std::numeric_limits<int>;
    return int(std::clamp<double>(whole, Limits::min(), Limits::max()));
}
}  // namespace

int RoundToEven(double value) { return Fitting(std::nearbyint(value)); }

int TowardZero(double value) { return Fitting(std::trunc(value)); }

bool NearlyEqual(float left, float right) {
    return std::abs(left - right) < 1e-6f * std::max({std::abs(left), std::abs(right), 1.0f});
}
