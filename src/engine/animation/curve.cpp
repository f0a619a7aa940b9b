/*
 * Evaluates a curve through keys and reads curves from scene values. `At` first folds a time
 * beyond the keys back among them as `outside` asks, then blends the two neighbouring keys by
 * their values and slopes.
 */
#include "engine/animation/curve.h"
#include <algorithm>
#include <cmath>

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    float first = keys.front().time, length = keys.back().time - first;
    if (outside != Outside::Stay && length > 0) {
        float turns = (time - first) / length, whole = std::floor(turns);
        time = turns - whole;
        // Odd rounds run backwards: with keys from 0 to 2, time 2.5 is a quarter into round 1 and
        // is read at 1.5.
        if (outside == Outside::ThereAndBack && std::fmod(whole, 2.0f) != 0) time = 1 - time;
        time = first + time * length;
    }
    if (time <= first) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    // The two returns above leave `time` strictly inside, so both neighbours exist and `span` is
    // above 0.
    auto b = std::ranges::upper_bound(keys, time, {}, &Key::time), a = b - 1;
    float span = b->time - a->time, t = (time - a->time) / span, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a->value + (t3 - 2 * t2 + t) * span * a->after + (3 * t2 - 2 * t3) * b->value +
           (t3 - t2) * span * b->before;
}

void Read(const SceneValue& value, Curve::Key& to) {
    std::vector<float> numbers;
    Read(value, numbers);
    if (numbers.size() < 2 || numbers.size() > 4) value.Fail("a key is a time, a value and up to two slopes");
    // Three numbers give one slope to both sides.
    to = {numbers[0], numbers[1], numbers.size() > 2 ? numbers[2] : 0, numbers.size() > 2 ? numbers.back() : 0};
}

void Read(const SceneValue& value, Curve& to) {
    if (value.IsList()) return Read(value, to.keys);
    for (auto& [name, member] : value.Members()) {
        if (name == "keys") Read(member, to.keys);
        else if (name == "outside") Read(member, to.outside);
        else member.Fail("there is no such value");
    }
}
