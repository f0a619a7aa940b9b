#pragma once

/// How a tween gets from 0 to 1.
struct Ease {
    enum Kind {
        Linear,
        SineIn,
        SineOut,
        SineInOut,
        QuadIn,
        QuadOut,
        QuadInOut,
        CubicIn,
        CubicOut,
        CubicInOut,
        QuartInOut,
        QuintOut,
        ExpoIn,
        ExpoOut,
        CircIn,
        CircOut,
        CircInOut,
        BackIn,
        BackOut,
        BackInOut,
        BounceIn,
        BounceOut,
        BounceInOut,
        ElasticOut,
        ElasticInOut,
        Smooth
    };
    Kind kind = QuadOut;
    float first = -1;  // back: overshoot; elastic: amplitude. Below 0: the usual one
    float period = 0;  // elastic: seconds; 0: the usual one

    constexpr Ease() = default;
    constexpr Ease(Kind kind, float first = -1, float period = 0) : kind(kind), first(first), period(period) {}
    /// How far the way is done when `progress` (0 to 1) of `time` seconds has passed.
    float At(float progress, float time = 1) const;
};
