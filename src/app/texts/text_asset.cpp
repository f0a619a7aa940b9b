/*
 * Puts texts in place of ids in labels and lists. Text::hasId adds the component where it is
 * missing; Refresh then does the work, at once when the object is enabled and again two frames
 * later through RefreshSoon.
 */
#include "app/texts/text_asset.h"
#include "app/texts/texts.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

COMPONENT(LocManTextAsset)
COMPONENT(LocManTextAssetIdReplacer)

static const bool everyTextWithAnIdHasOne = [] {
    Text::hasId = [](Text& text) {
        if (!text.Get<LocManTextAsset>()) text.object().Add<LocManTextAsset>();
    };
    return true;
}();

void LocManTextAsset::Created() {
    Scenes::Loaded.Add(this, [this](const std::string&) { RefreshSoon(); });
}

void LocManTextAsset::Enabled() {
    Refresh();
    RefreshSoon();
}

/// Once more when all others have started: one of them may have written an id.
void LocManTextAsset::RefreshSoon() {
    // The task runs on the manager, so it holds a Ref and checks that the asset still exists after
    // the wait. While one is waiting, further calls add none.
    if (!soon.IsRunning()) soon = LocManTextManager::instance().Start(RefreshLater(this));
}
Task LocManTextAsset::RefreshLater(Ref<LocManTextAsset> asset) {
    co_await NextFrame();
    co_await NextFrame();
    if (asset) asset->Refresh();
}

void LocManTextAsset::Refresh() {
    if (!IsActive()) return;
    auto& texts = LocManTextManager::instance();
    if (auto* text = Get<Text>()) {
        std::string id = !optionalTextId.empty() ? optionalTextId : text->Words().starts_with('#') ? text->Words() : "";
        // Say "#412" became "Play": if the label still reads "Play", 412 is looked up again,
        // perhaps in a new language. If other code has written "Stop" since, the label is left
        // alone.
        if (id.empty() && text->Words() == shown) id = shownId;
        if (!id.empty()) {
            shownId = id;
            shown = texts.GetStringForId(id);
            text->Words(shown);
        }
    }
    if (auto* list = Get<DropDown>())
        for (std::string& option : list->options)
            if (option.starts_with('#')) option = texts.GetStringForId(option);
}

void LocManTextAssetIdReplacer::Created() {
    if (TxGameModuleManager::gameModule() == replacementFor) Need<LocManTextAsset>().optionalTextId = replacementId;
}
