/*
 * Applies the two volumes to their sound groups and stores them in the preferences, from where the
 * next start takes them.
 */
#include "app/sound/audio_mixer.h"
#include "engine/storage/preferences.h"

COMPONENT(TxAudiomixerManager)

static constexpr const char *musicKey = "TxAudiomixerManager_Volume", *soundsKey = "TxAudiomixerManager_Sounds";

void TxAudiomixerManager::Began() {
    // A volume that was not stored leaves its group alone. `SetVolume` is used because the static
    // setters would write the value back.
    if (Preferences().Has(soundsKey)) SetVolume(Preferences().Float(soundsKey), soundsVol);
    if (Preferences().Has(musicKey)) SetVolume(Preferences().Float(musicKey), musicVol);
}

void TxAudiomixerManager::SetVolumeMusic(float volume) {
    instance().SetVolume(volume, musicVol);
    Preferences().Set(musicKey, volume);
}
void TxAudiomixerManager::SetVolumeSounds(float volume) {
    instance().SetVolume(volume, soundsVol);
    Preferences().Set(soundsKey, volume);
}

void TxAudiomixerManager::SetVolume(float volume, AudioMixerGroupNames target) {
    if (target == musicVol) currentVolume = volume;
    // The scale is linear: 100 gives 0, 50 gives -30 and 0 gives -60.
    Sound::GroupVolume(target == musicVol ? mixerGroupMusic : mixerGroupSounds, (100 - volume) / 100 * -60);
}
