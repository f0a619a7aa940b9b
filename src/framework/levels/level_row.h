#pragma once
#include <fmt/core.h>
#include <stdexcept>

/// The row of a level, from 0. The catalogue says how many levels a game has, and its table must hold as many.
template <class Level, size_t count> const Level& RowOf(const Level (&levels)[count], int level) {
    if (level >= 0 && level < int(count)) return levels[level];
    throw std::out_of_range(fmt::format("level {} of {}: the catalogue has more than the game", level + 1, count));
}
