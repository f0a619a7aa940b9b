#pragma once

/// What goes on by itself in the animation step of a frame, while its object is active: characters, particles.
/// A component that derives from this beside `Component` gets a `Step` each frame.
class Animated {
protected:
    Animated();
    Animated(const Animated&) : Animated() {}
    Animated& operator=(const Animated&) { return *this; }
    virtual ~Animated();

    virtual void Step() = 0;

private:
    friend struct AnimatedList;
};

namespace Animation {
void Step();        // for the frame loop
}
