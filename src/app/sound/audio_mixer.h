#pragma once
#include "app/services.h"
#include "engine/sound/sound.h"

/// How loud music and sounds are, as the parents have set it.
class TxAudiomixerManager : public TxSingleton<TxAudiomixerManager> {
public:
    static constexpr ServicePolicy policy{};

    enum AudioMixerGroupNames { musicVol, soundsVol };
    static constexpr SoundSource::Group mixerGroupMusic = SoundSource::Group::Music;
    static constexpr SoundSource::Group mixerGroupSounds = SoundSource::Group::Sounds;

    /// 0 to 100; kept for the next start.
    static void SetVolumeMusic(float volume);
    static void SetVolumeSounds(float volume);
    /// For this run only.
    void SetVolume(float volume, AudioMixerGroupNames target);

    float currentVolume = 100;  // of the music

private:
    void Began() override;

    SCENE_VALUES(TxAudiomixerManager, Component)
};
BOOST_DESCRIBE_ENUM(TxAudiomixerManager::AudioMixerGroupNames, musicVol, soundsVol)
