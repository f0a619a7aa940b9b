#pragma once
#include "engine/tweens/tween.h"

/// How one value of a target is read and written. Properties of one group write the same numbers: a place is one thing,
/// whether it is told in the world, under its parent or from its anchors.
struct Change::Property {
    enum Group : uint8_t { Place, Angles, Scale, Size, Paint, Opacity, Own } group;
    std::function<Values(Referable& target)> read;
    std::function<void(Referable& target, const Values& values, uint8_t axes)> write;
};
