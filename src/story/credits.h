#pragma once
#include "engine/interface/press.h"
#include "engine/sound/sound.h"

/// The credits roll upward and then end their scene; faster while a finger rests on them. The cast greets on
/// its way.
class CS_Credits : public Component, public PressHandler {
public:
    void OnCloseCreditsButton();

private:
    void Started() override;
    void EveryFrame() override;
    void Pressed(const Press&) override { ChangeSpeed(750, 3); }
    void Released(const Press&) override { Cancelled(); }
    void Cancelled() override { ChangeSpeed(usualSpeed, 0.5f); }
    void Roll(float way);
    void ChangeSpeed(float to, float seconds);

    static constexpr float usualSpeed = 50;
    std::vector<Ref<Object>> gameobjects;                      // the roll
    std::vector<std::shared_ptr<const SoundClip>> audioClips;  // the music
    float speed = usualSpeed, delay = 3;
    bool endScene = false;

    SCENE_VALUES(CS_Credits, Component, gameobjects, audioClips, speed, delay, OnCloseCreditsButton)
};
