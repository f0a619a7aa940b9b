#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

/// For this device, from now on. What is on the screen stays as it is.
void ChooseLanguage(int textIndex, const std::string& voice);

/// What the box "LanguageSelector" holds. The menu then begins anew in the chosen language.
class VelmorMessageBoxLanguageSelector : public Component {
public:
    void OnSave();
    void OnExit();

private:
    void Started() override;

    Ref<ToggleGroup> languages;            // German, English, Finnish, Ukrainian
    Ref<VelmorMessageboxPanel> infoPanel;  // for languages that the voices don't speak
    Ref<Text> infoText;

    SCENE_VALUES(VelmorMessageBoxLanguageSelector, Component, languages, infoPanel, infoText, OnSave, OnExit)
};

/// What the box "VolumeControl" holds: how loud the music is. One hears it at once.
class VelmorMessageBoxVolumeControl : public Component {
public:
    void OnSliderChanged(float volume);

private:
    void Started() override;

    Ref<Slider> slider;

    SCENE_VALUES(VelmorMessageBoxVolumeControl, Component, slider, OnSliderChanged)
};
