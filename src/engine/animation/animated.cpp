#include "engine/animation/animated.h"
#include "engine/scene/component.h"
#include "engine/scene/guard.h"
#include <vector>

struct AnimatedList {
    static inline std::vector<Animated*> all;
    static void Step(Animated& one) { one.Step(); }
};

Animated::Animated() { AnimatedList::all.push_back(this); }
Animated::~Animated() { std::erase(AnimatedList::all, this); }

// A step may make new ones, which begin with the next frame; memory is freed only between frames.
void Animation::Step() {
    auto& all = AnimatedList::all;
    for (size_t i = 0, count = all.size(); i < count; i++) {
        auto* component = dynamic_cast<Component*>(all[i]);
        if (component->IsActive()) Guarded(component, [&] { AnimatedList::Step(*all[i]); });
    }
}
