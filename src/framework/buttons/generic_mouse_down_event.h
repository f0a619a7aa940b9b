#pragma once
#include "engine/interface/press.h"
#include "engine/sound/sound.h"

/// A place to tap, with a sound for those who wait for it. Its object needs a `PressArea`.
class GenericMouseDownEvent : public Component, public PressHandler {
public:
    Event<> MouseDown;  // at the release, wherever the finger is by then

    bool useOnMouseDownInsteadOfUp = false;  // at the press

private:
    void Pressed(const Press&) override {
        if (useOnMouseDownInsteadOfUp) Tell();
    }
    void Released(const Press&) override {
        if (!useOnMouseDownInsteadOfUp) Tell();
    }
    void Tell();

    std::shared_ptr<const SoundClip> cSound;

    SCENE_VALUES(GenericMouseDownEvent, Component, useOnMouseDownInsteadOfUp, cSound)
};
