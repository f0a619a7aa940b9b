#include "engine/animation/animated.h"
#include "engine/scene/component.h"
#include "engine/scene/guard.h"
#include <vector>

static std::vector<Animated*>& All() {
    static std::vector<Animated*> all;
    return all;
}

Animated::Animated() { All().push_back(this); }
Animated::~Animated() { std::erase(All(), this); }

// A step may make new ones, which begin with the next frame; memory is freed only between frames.
void Animated::StepAll() {
    for (size_t i = 0, count = All().size(); i < count; i++) {
        auto* component = dynamic_cast<Component*>(All()[i]);
        if (component->IsActive()) Guarded(component, [&] { All()[i]->Step(); });
    }
}
