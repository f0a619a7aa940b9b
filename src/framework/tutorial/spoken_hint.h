#pragma once
#include "engine/scene/component.h"

/// Says what the buttons beside it do: when it appears, as soon as nobody else speaks, and again while the child hesitates.
///
///     "SpokenHint": { "clip": "tx/hud/play_or_repeat" }
class SpokenHint : public Component {
private:
    void Enabled() override { Start(Speak()); }
    Task Speak();

    std::string clip;                     // a resource, without its language ending
    float pause = 12;                     // seconds until it is said again

    SCENE_VALUES(SpokenHint, Component, clip, pause)
};
