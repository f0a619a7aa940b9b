#pragma once
#include "engine/tweens/tween.h"

/// How one property of a target is read and written. Properties of one group write the same numbers: a place is one
/// thing, whether it is told in the world, under its parent or from its anchors.
struct Change::Property {
    enum Group : unsigned char { Place, Angles, Scale, Size, Paint, Opacity, Own } group;
    Values (*read)(Referable& target);
    void (*write)(Referable& target, const Values& values, unsigned char axes);
};
