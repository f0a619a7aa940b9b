#pragma once
#include "engine/scene/component.h"

/// Something that a control does, bound in scene data: "Script/Game_1_ZS1.OnConfirm", "Menu/Panel.Open(3)". Names an
/// object by name or path (none = the control's own), a component on it and one of its operations, with a fixed
/// argument or none; an operation that takes an argument which the scene leaves out gets the control's new value.
struct Action {
    Ref<Component> target;
    std::string operation;
    Argument argument;

    /// Throws when the target is gone, or when the operation needs a value and there is none.
    void Run(const Argument& newValue = {}) const;
};

/// Several run in order; one that fails is logged and does not stop the others. In scene data one alone needs no
/// brackets.
using Actions = std::vector<Action>;
void Run(const Actions& actions, const Argument& newValue = {});

void Read(const SceneValue& value, Action& to);
