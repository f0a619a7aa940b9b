#pragma once
#include "engine/scene/component.h"

/// While its object is shown, game time and sound stand still: for menus and boxes over a running game. Of several, the
/// last one to go lets the game go on. The object itself should run without the time scale.
class FreezesGame : public Component {
private:
    void Enabled() override;
    void Disabled() override;

    SCENE_VALUES(FreezesGame, Component)
};
