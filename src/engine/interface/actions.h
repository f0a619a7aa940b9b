#pragma once
#include "engine/scene/component.h"

/// Something that a control does, bound in scene data: "Script/Game_1_ZS1.OnConfirm", "Menu/Panel.Open(3)". Names an
/// object by name or path, a component on it and one of its operations, with a fixed argument or none; an operation that
/// takes an argument which the scene leaves out gets the control's new value.
struct Action {
    Ref<Component> target;
    std::string operation, argument;
    bool hasArgument = false;
};

/// Several run in order.
using Actions = std::vector<Action>;
