#pragma once
#include "engine/scene/component.h"

/// Says what the buttons beside it do: when it appears, as soon as nobody else speaks, and again while the child hesitates.
/// At each mark of the clip the next button hops.
///
///     "SpokenHint": { "clip": "tx/hud/play_or_repeat", "buttons": ["play", "repeat"] }
class SpokenHint : public Component {
public:
    std::string clip;                     // a resource, without its language ending

private:
    void Enabled() override { Start(Speak()); }
    Task Speak();
    Task PointOut();

    std::vector<Ref<Object>> buttons;
    float pause = 12;                     // seconds until it is said again

    SCENE_VALUES(SpokenHint, Component, clip, buttons, pause)
};
