#pragma once
#include "engine/interface/press.h"

/// A picture of the scene that shows another one for half a second when it is pressed. Its object needs a `PressArea`,
/// whose message "OnMouseDown" presses it by code.
class tobixButton : public Component, public PressHandler {
public:
    Event<> Button_Click;  // at the press

    /// Switched off, it pales and takes no press.
    void Enabled(bool buttonEnabled);

private:
    using Component::Enabled;
    void Pressed(const Press&) override;
    void ShowPressed(bool pressed);

    bool m_canBeClicked = true, m_clicked = false;
    Ref<Object> p_sprite_MouseDown;  // the other picture

    SCENE_VALUES(tobixButton, Component, m_canBeClicked, m_clicked, p_sprite_MouseDown)
};
