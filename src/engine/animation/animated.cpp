#include "engine/animation/animated.h"
#include "engine/scene/component.h"
#include "engine/scene/guard.h"

// A step may make new ones, which begin with the next frame; memory is freed only between frames.
void Animation::Step() {
    auto& all = Animated::all;
    for (size_t i = 0, count = all.size(); i < count; i++) {
        auto* component = dynamic_cast<Component*>(all[i]);
        if (component->IsActive()) Guarded(component, [&] { all[i]->Step(); });
    }
}
