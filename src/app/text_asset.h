#pragma once
#include "engine/scene/component.h"
#include "app/build_settings.h"

class Text;

/// Shows the text of an id: beside a `Text`, an `InputField` (its placeholder) or a `DropDown` (its options) whose words in
/// the scene are "#" and the id.
///
///     "Text": { "text": "#412" }, "LocManTextAsset": {}
class LocManTextAsset : public Component {
public:
    std::string optionalTextId;         // shown instead of what stands there

    /// Fills in at once; it also happens by itself whenever the object is shown and after a scene was loaded.
    void Refresh();

private:
    void Created() override;
    void Enabled() override;

    Task RefreshLater();
    void Fill(Text& text);

    std::string shownId, shown;         // what it filled in last: a text that nobody changed follows the language

    SCENE_VALUES(LocManTextAsset, Component, optionalTextId, Refresh)
};

/// Another text in one edition: beside a `LocManTextAsset`.
class LocManTextAssetIdReplacer : public Component {
    void Created() override;

    VelmorSettings::GameModule replacementFor = VelmorSettings::GameModule::None;
    std::string replacementId;

    SCENE_VALUES(LocManTextAssetIdReplacer, Component, replacementFor, replacementId)
};

/// A notice that the voices are not in the child's language: seen unless the app speaks German.
class TxCoachingEnglishNotifier : public Component {
    void Started() override;

    SCENE_VALUES(TxCoachingEnglishNotifier, Component)
};
