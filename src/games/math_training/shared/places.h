#pragma once
#include "engine/drawing/drawable.h"

/// What the games in which a number is typed show for each of its places. They count from 0, the units.
namespace math_training::shared {

constexpr int mostPlaces = 4;
constexpr Colour neutralFrame{0.8784314f, 0.61960787f, 0.28627452f};  // until the answer is judged

}  // namespace math_training::shared
