#pragma once
#include "engine/animation/character.h"

/// The guide's moods. Each plays one of the figure's clips whose name holds "idle", "happy", "sad" or "talk"; a mood
/// without a clip changes nothing.
class AnimFader : public Component {
public:
    void ToHappy() { PlayOneOf(_happyAnims); }
    void ToSad() { PlayOneOf(_sadAnims); }
    void ToNormal();

    /// Who was forced to talk stops only by force.
    void StartTalking(bool force = false);
    void StopTalking(bool force = false);
    void Talk(float seconds);

private:
    void Created() override;
    void PlayOneOf(const std::vector<std::string>& clips);

    Ref<Character> _anim;
    std::vector<std::string> _idleAnims, _happyAnims, _sadAnims, _talkAnims;
    bool _forced = false;

    SCENE_VALUES(AnimFader, Component, _anim, ToHappy, ToSad, ToNormal, Talk)
};
