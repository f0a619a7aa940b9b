#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/sound/sound.h"

/// Rises when the scene begins, and shows either a face or a number: how many flashes the child has to think back.
class Sun : public Component {
public:
    enum class SunStatus { Happy, Sad, Blow, None };
    void SunFace(SunStatus status);
    void SunFace(SunStatus status, float time) { Start(SunFaceTimed(status, time)); }  // then its number again
    void NumberChange(int number);                                                     // none for 0
    void SunBlow() { Start(SunBlower()); }
    void SunReady();

private:
    void Started() override;
    Task SunUp();
    Task SunFaceTimed(SunStatus status, float time);
    Task SunBlower();
    void Shimmer();

    Ref<Object> p_sprite_sunBody;
    Ref<Sprite> p_sprite_sunRays, p_sprite_sunFace;
    Ref<Text> p_textmesh_number;
    std::shared_ptr<const SoundClip> p_audio_number_change;

    SCENE_VALUES(Sun, Component, p_sprite_sunBody, p_sprite_sunRays, p_sprite_sunFace, p_textmesh_number,
                 p_audio_number_change)
};
