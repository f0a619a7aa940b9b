#pragma once
#include "engine/scene/component.h"

/// Says what the buttons beside it do: when it appears, as soon as nobody else speaks, and again while the child
/// hesitates. At each mark of the clip the next button hops. With a `wait` it leaves the child alone until it hesitates
/// for so long.
/// Of several boxes over a scene only the topmost speaks, and nothing of the scene itself.
///
///     "SpokenHint": { "clip": "tx/hud/play_or_repeat", "buttons": ["play", "repeat"] }
class SpokenHint : public Component {
public:
    std::string clip;  // a resource, without its language ending

private:
    void Enabled() override { Start(Speak()); }
    void EveryFrame() override;
    bool IsBelowBox() const;
    bool IsBelowAnother() const;
    Task Speak();
    Task PointOut();
    Task Hesitation(float seconds);

    std::vector<Ref<Object>> buttons;
    float wait = 0, pause = 12;  // seconds without a touch: until it is said first, and again
    bool isSilenced = false;

    SCENE_VALUES(SpokenHint, Component, clip, buttons, wait, pause)
};
