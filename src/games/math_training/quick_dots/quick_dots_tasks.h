#pragma once

namespace math_training::quick_dots {

/// Where the dots lie. Each has a quarter of the game time, in this order.
enum Box { symmetricField, freeField, tenField, twentyField, boxCount };
Box BoxAfter(float secondsPlayed, float gameTime);

struct Level {
    int field, ten, twenty;  // the greatest quantity in each kind of box
    int milliseconds;        // for which the dots are seen
};
const Level& LevelAt(int level);  // from 0

/// From 1 on, and never the one before.
int DrawQuantity(const Level& level, Box box, int lastNumber);

}  // namespace math_training::quick_dots
