#pragma once
#include "engine/interface/press.h"
#include "engine/sound/sound.h"
#include "engine/tweens/tween.h"

/// Something in the scene that is pressed like a button: it shrinks under the finger and springs back. Its object needs
/// a `PressArea`; on a canvas the engine's `Button` does the same.
class GenericButton : public Component, public PressHandler {
public:
    Event<> MouseDown;  // at the release, wherever the finger is by then

    /// Moves as if it was pressed, and nothing else happens: for tutorials.
    void SimulateMouseDown();

    float cooldowntime = 0.75f;  // seconds after a release in which another one does nothing

private:
    void Pressed(const Press&) override;
    void Released(const Press&) override;
    void Cancelled() override { SpringBack(); }
    void Enabled() override { coolsUntil = 0; }
    void Disabled() override;

    bool IsBusy() const { return held || animation.IsRunning() || IsCooling(); }
    bool IsCooling() const;
    Change Shrunk();
    void SpringBack();

    float AnimationStrength = 0.33f;  // the part of its size by which it shrinks
    std::shared_ptr<const SoundClip> cSound;
    Vec3 origScale;
    TweenHandle animation;
    bool held = false;
    double coolsUntil = 0;  // game time

    SCENE_VALUES(GenericButton, Component, cSound, cooldowntime, AnimationStrength)
};
