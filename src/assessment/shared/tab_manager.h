#pragma once
#include "engine/scene/component.h"

/// Keeps the focus on the control that was pressed last. By its tag, a "HoverButton" or "CheckBox" stays highlighted
/// while it has it, and a "DropDown" or "DropUp" closes its list when it loses it, or at a press beside all controls.
class UITabManager : public Component {
private:
    void EveryFrame() override;
    int IndexOf(Object& pressed) const;

    std::vector<Ref<Object>> taborder;
    int tab = -1;  // which of them has the focus

    SCENE_VALUES(UITabManager, Component, taborder, tab)
};

/// Takes the switch for the full screen out of its scene: the app always fills the screen.
class ToogleFullscreen : public Component {
    void Created() override { DestroyNow(&object()); }

    SCENE_VALUES(ToogleFullscreen, Component)
};
