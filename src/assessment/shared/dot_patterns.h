#pragma once
#include "engine/math.h"
#include <vector>

/// Where dots lie, around the middle of their card. The same for every child and run.
namespace assessment::dots {

constexpr int most = 9;

/// Dots that have to be counted: well apart, and no three of them in a row. Their middles stay within `area`.
std::vector<Vec2> Scattered(int count, int seed, Vec2 area, float diameter);
/// As on a domino stone, `pitch` apart.
std::vector<Vec2> OfDomino(int count, float pitch);

}  // namespace assessment::dots
