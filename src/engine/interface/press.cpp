/*
 * Keeps one shared list of the areas that are switched on, and presses an object by code: the
 * first area builds a press at the object's place and hands it to every handler that is on, itself
 * included.
 */
#include "engine/interface/press.h"

COMPONENT(PressArea)

static std::vector<PressArea*> active;

const std::vector<PressArea*>& PressArea::All() { return active; }
void PressArea::Enabled() { active.push_back(this); }
void PressArea::Disabled() { std::erase(active, this); }

void PressArea::OnMouseDown() {
    if (Get<PressArea>() != this) return;  // several areas are one press
    Vec2 at = object().Position().XY();
    Press press{.place = at, .begin = at};
    for (Component* component : object().Components())
        if (auto* handler = dynamic_cast<PressHandler*>(component); handler && component->IsOn())
            handler->Pressed(press);
}
