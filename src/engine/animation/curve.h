#pragma once
#include "engine/scene/scene_value.h"
#include <vector>

/// A line through keys, with a slope on each side of a key.
///
///     "wobble": { "keys": [[0, 0], [0.5, 1, 0, 0], [1, 0]], "outside": "Repeat" }     time, value, slope before, slope
///     after
struct Curve {
    struct Key {
        float time = 0, value = 0, before = 0, after = 0;
    };
    enum class Outside { Stay, Repeat, ThereAndBack };

    std::vector<Key> keys;            // in the order of their times
    Outside outside = Outside::Stay;  // what it does before the first and behind the last key

    float At(float time) const;
    /// From 0 to 1 without a jerk at either end.
    static Curve Soft() { return {{{0, 0, 0, 0}, {1, 1, 0, 0}}, Outside::Stay}; }
};
BOOST_DESCRIBE_ENUM(Curve::Outside, Stay, Repeat, ThereAndBack)

void Read(const SceneValue& value, Curve::Key& to);
void Read(const SceneValue& value, Curve& to);  // the keys alone, or with `outside`
