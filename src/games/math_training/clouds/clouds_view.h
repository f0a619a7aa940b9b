#pragma once
#include "engine/scene/pool.h"
#include "games/math_training/clouds/cloud.h"
#include "games/math_training/clouds/sun.h"

/// The weather over the windmill hill: clouds that come, flash and are blown away, and a rainbow.
class CloudsView : public Component {
public:
    int CloudCount() const { return int(p_script_clouds.size()); }
    void Flash(int cloud);

    void MoveCloudsIn(float seconds);
    void TweenCloudsIn();  // and the sun greets them
    void TweenCloudsOut();
    void BlowCloudsAway();  // after a mistake; they are back in four and a half seconds

    // ---- for the tutorial
    void ShowLongRainbow();
    /// Lays a small picture of the cloud behind those that flashed before, with a bow to the one `n` places back.
    void AddToTrail(int cloud, int n);
    void ClearTrail();
    void EndTutorial();

private:
    void Started() override;
    void MoveClouds(std::vector<Leg> legs);
    Leg Glide(float x, float seconds) const;
    Leg Park() const;
    Task TweenCloudsOutAndBackIn();
    Task PlayRainbow(bool longRainbow);

    TweenHandle cloudsMove;
    Loan m_prefab_tutRainbow;
    int trailLength = 0;

    std::vector<Ref<Cloud>> p_script_clouds;
    Ref<Object> p_cloudGroup;
    Ref<Sun> p_script_sun;
    Ref<Object> sails;  // of the windmill
    std::vector<Ref<Sprite>> trail;
    Ref<Sprite> bow;
    Ref<SoundSource> p_audio_source;  // thunders
    std::vector<std::shared_ptr<const SoundClip>> p_audio_thundersounds;
    std::shared_ptr<const SoundClip> p_audio_swoosh_show_keys, p_audio_rainbow, p_audio_blow;

    SCENE_VALUES(CloudsView, Component, p_script_clouds, p_cloudGroup, p_script_sun, sails, trail, bow, p_audio_source,
                 p_audio_thundersounds, p_audio_swoosh_show_keys, p_audio_rainbow, p_audio_blow)
};
