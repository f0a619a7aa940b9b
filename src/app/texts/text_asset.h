#pragma once
#include "app/settings/build_settings.h"
#include "engine/scene/component.h"

/// Shows the text of an id. Every `Text` whose words in the scene are "#" and the id gets one by itself:
///
///     "Text": { "text": "#412" }
///
/// Beside a `DropDown` it does so for the options. Told an `optionalTextId`, it shows that one whatever stands there.
class LocManTextAsset : public Component {
public:
    std::string optionalTextId;

    /// Fills in at once. It also happens whenever the object is shown and after a scene was loaded.
    void Refresh();

private:
    void Created() override;
    void Enabled() override;
    void RefreshSoon();
    static Task RefreshLater(Ref<LocManTextAsset> asset);

    std::string shownId, shown;  // what it filled in: words that nobody changed since follow the language
    TaskHandle soon;

    SCENE_VALUES(LocManTextAsset, Component, optionalTextId, Refresh)
};

/// Another text in one edition: beside a `LocManTextAsset`.
class LocManTextAssetIdReplacer : public Component {
    void Created() override;

    VelmorSettings::GameModule replacementFor = VelmorSettings::GameModule::None;
    std::string replacementId;

    SCENE_VALUES(LocManTextAssetIdReplacer, Component, replacementFor, replacementId)
};
