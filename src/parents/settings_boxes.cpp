/*
 * Lets one choose the language and the music's volume. ChooseLanguage stores the text index and
 * switches texts and voice in the running app. OnSave derives both from the position of the active
 * toggle, then the main menu is loaded so that its words appear in the new language.
 */
#include "parents/settings_boxes.h"
#include "app/scenes/scene_loader.h"
#include "app/sound/audio_mixer.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "engine/storage/preferences.h"
#include <algorithm>

COMPONENT(VelmorMessageBoxLanguageSelector)
COMPONENT(VelmorMessageBoxVolumeControl)

void ChooseLanguage(int textIndex, const std::string& voice) {
    Preferences().Set("lang", textIndex);
    Preferences().Save();
    LocManTextManager::instance().currentLanguageIndex = textIndex;
    LocalizationManager::SetLanguage(voice);
}

void VelmorMessageBoxLanguageSelector::Started() {
    // Text indices count from 1, toggles from 0: index 1 is the first toggle.
    languages->Toggles().at(LocManTextManager::instance().currentLanguageIndex - 1)->Set(true);
}

void VelmorMessageBoxLanguageSelector::OnSave() {
    constexpr const char* voices[] = {"DE", "EN", "FI", "UA"};
    constexpr int ukrainian = 3;
    auto toggles = languages->Toggles();
    // The toggles must stand in the order of voices: the third gives 2, so index 3 and "FI".
    int language = int(std::ranges::find(toggles, languages->Active()) - toggles.begin());
    ChooseLanguage(language + 1, voices[language]);
    // Looked up after the change, so that it comes in the new language.
    infoText->Words(TextOf("language_info"));
    Need<VelmorMessageboxCanvas>().ShowPanel(language == ukrainian ? infoPanel.Get() : nullptr);
    // The others leave by themselves after a short delay; with the info panel open, OnExit has to
    // be called from outside.
    if (language != ukrainian) After(1, [this] { OnExit(); });
}

void VelmorMessageBoxLanguageSelector::OnExit() { TxSceneLoader::LoadMainMenu(); }

void VelmorMessageBoxVolumeControl::Started() { slider->Value(TxAudiomixerManager::instance().currentVolume); }
void VelmorMessageBoxVolumeControl::OnSliderChanged(float volume) { TxAudiomixerManager::SetVolumeMusic(volume); }
