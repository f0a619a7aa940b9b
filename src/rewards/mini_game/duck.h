#pragma once
#include "engine/interface/press.h"
#include "engine/sound/sound.h"

/// The rubber duck of the credits. It quacks; whoever taps it more than twenty times finds the mini game.
class RubberDuckGo : public Component, public PressHandler {
    void Pressed(const Press&) override;

    std::shared_ptr<const SoundClip> duckSound;
    int clickAmount = 0;

    SCENE_VALUES(RubberDuckGo, Component, duckSound)
};
