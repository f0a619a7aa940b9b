/*
 * Small behaviours that act at a lifecycle call and hand the work to an engine service:
 * preferences, input, sound, or a component beside them.
 */
#include "app/widgets/one_liners.h"
#include "engine/animation/character.h"
#include "engine/input/input.h"
#include "engine/interface/widgets.h"
#include "engine/storage/preferences.h"

COMPONENT(HideOnMobile)
COMPONENT(TxOnlyShowOnce)
COMPONENT(toggleOK)
COMPONENT(TxDestroyIfNotVisible)
COMPONENT(TxDelayedAction)
COMPONENT(TxDisableMultitouch)
COMPONENT(TxSortOrderForBoneAnimations)
COMPONENT(TxSoundbutton)

void TxOnlyShowOnce::Created() {
    // The key's presence counts, not its value. It is written and saved at the first creation, so
    // the next one finds it and hides.
    if (Preferences().Has(preferenceKeyName)) return object().Hide();
    Preferences().Set(preferenceKeyName, 1);
    Preferences().Save();
}

Task TxDelayedAction::Wait() {
    co_await Seconds(delay);
    Run(action);
}

void TxDisableMultitouch::Enabled() { Input::SeveralPointers(false); }
void TxDisableMultitouch::Disabled() { Input::SeveralPointers(true); }

void TxSortOrderForBoneAnimations::Started() { Need<Character>().order = sortingOrder; }

void TxSoundbutton::Started() {
    Need<Button>().clicked.Add(this, [this] { Sound::PlayOnce(clip, 1); });
}
