#pragma once
#include "engine/interface/press.h"
#include "engine/sound/sound.h"

/// Clicks when its object is let go, each time a little higher or lower. Beside a control only while that works. The
/// click is heard to its end, also when the press stops the game or leaves the scene.
class TxUniversalButtonSound : public Component, public PressHandler {
public:
    void OnPointerUp();

private:
    void Released(const Press& press) override {
        if (press.over) OnPointerUp();
    }

    std::shared_ptr<const SoundClip> customClickSound;  // none: the one that all share

    SCENE_VALUES(TxUniversalButtonSound, Component, customClickSound, OnPointerUp)
};
