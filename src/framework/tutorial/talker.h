#pragma once
#include "engine/animation/character.h"
#include "engine/sound/sound.h"

/// Stands beside the sounds of a speaking voice, and tells whether it is to be heard now.
class TxTalkerSound : public Component {
public:
    /// Louder than so many hundredths.
    bool IsTalking(int threshold = 2) const;
    static bool AnybodyTalks(int threshold = 2, const class Canvas* on = nullptr);  // only voices of that canvas

private:
    float Loudness() const;  // root mean square of the latest samples, 0 to 1
    void Created() override;

    SCENE_VALUES(TxTalkerSound, Component)
};

/// Moves the lips of the character on its object while a voice is to be heard. In a box over a scene that may speak,
/// too, it heeds the voices of its own canvas alone.
class TxTalkerAnimation : public Component {
private:
    void Enabled() override { talks = false; }
    void EveryFrame() override;

    std::string talkAnimation = "talk", idleAnimation = "idle";
    float cooldownBetweenSwitchingStates = 0.5f;  // a short pause between words does not close the mouth
    bool onlyOwnCanvas = false;
    bool talks = false;
    float cooldown = 0;

    SCENE_VALUES(TxTalkerAnimation, Component, talkAnimation, idleAnimation, cooldownBetweenSwitchingStates,
                 onlyOwnCanvas)
};
