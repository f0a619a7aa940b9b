#include "engine/animation/animated.h"
#include "engine/scene/component.h"
#include "engine/scene/guard.h"

// A step may make new ones, which begin with the next frame; memory is freed only between frames.
void Animation::Step() {
    for (size_t i = 0, count = Animated::Count(); i < count; i++) {
        Animated& each = Animated::At(i);
        auto* component = dynamic_cast<Component*>(&each);
        if (component->IsActive()) Guarded(component, [&] { each.Step(); });
    }
}
