#pragma once
#include "engine/interface/press.h"
#include "engine/sound/sound.h"
#include "engine/tweens/tween.h"

/// Wobbles when it is touched, and does nothing else. It stands beside a `PressArea`; on a canvas it needs none.
///
///     "PressArea": { "size": [300, 480], "centre": [0, 240] }, "Ticklish": { "sound": "tx/sfx/giggle" }
class Ticklish : public Component, public PressHandler {
private:
    bool FillsRectangle() const override { return true; }
    void Pressed(const Press&) override;

    float angle = 7;  // to each side
    std::shared_ptr<const SoundClip> sound;
    TweenHandle wobble;

    SCENE_VALUES(Ticklish, Component, angle, sound)
};

/// Wherever a finger comes down, sparks fly: somebody has noticed.
class TouchSparks : public Component {
    void EveryFrame() override;

    SCENE_VALUES(TouchSparks, Component)
};
