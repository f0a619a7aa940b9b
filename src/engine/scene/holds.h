#pragma once
#include "engine/scene/component.h"
#include <algorithm>

/// Something stands still as long as anybody holds it. A hold ends with the component that set it, at the latest.
class Holds {
public:
    void Hold(Component& by) {
        if (std::find(those.begin(), those.end(), &by) == those.end()) those.push_back(&by);
    }
    void LetGo(Component& by) { std::erase(those, &by); }
    void LetGoAll() { those.clear(); }
    bool IsHeld() {
        std::erase_if(those, [](const Ref<Component>& by) { return !by; });
        return !those.empty();
    }

private:
    std::vector<Ref<Component>> those;
};
