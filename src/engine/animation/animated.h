#pragma once
#include "engine/scene/listed.h"

/// What goes on by itself in the animation step of a frame, while its object is active: characters, particles.
/// A component that derives from this beside `Component` gets a `Step` each frame.
class Animated : public Listed<Animated> {
protected:
    virtual ~Animated() = default;
    virtual void Step() = 0;

    friend struct Animation;
};

struct Animation {
    static void Step();  // for the frame loop
};
