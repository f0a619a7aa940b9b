#pragma once
#include "engine/interface/press.h"

/// A picture of the scene that shows another one for half a second when it is pressed. Its object needs a `PressArea`,
/// whose message "OnMouseDown" presses it by code.
///
///     { "template": "txr/ui/tobixButton", "name": "no", "at": [800, 100],
///       "Sprite": { "picture": "tx/gfx/ui/button_no" }, "set": { "down/Sprite.picture": "tx/gfx/ui/button_no" } }
class tobixButton : public Component, public PressHandler {
public:
    Event<> Button_Click;  // at the press

    /// Switched off, it pales with all that is on it, and takes no press.
    void Enabled(bool buttonEnabled);
    bool TakesClick() const { return m_canBeClicked && !m_clicked; }

private:
    using Component::Enabled;
    void Pressed(const Press&) override;
    void ShowPressed(bool pressed);

    bool m_canBeClicked = true, m_clicked = false;
    Ref<Object> p_sprite_MouseDown;  // the other picture

    SCENE_VALUES(tobixButton, Component, m_canBeClicked, m_clicked, p_sprite_MouseDown)
};
