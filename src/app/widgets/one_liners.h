#pragma once
#include "engine/drawing/watched.h"
#include "engine/interface/actions.h"
#include "engine/sound/sound.h"

// Behaviours that are told in a sentence.

/// For what only makes sense at a desk: the app is one for phones and tablets.
class HideOnMobile : public Component {
    void Started() override { object().Hide(); }

    SCENE_VALUES(HideOnMobile, Component)
};

/// Is seen once on a device, and never again.
class TxOnlyShowOnce : public Component {
    void Created() override;

    std::string preferenceKeyName;

    SCENE_VALUES(TxOnlyShowOnce, Component, preferenceKeyName)
};

/// Goes for good as soon as another object is shown.
class toggleOK : public Component {
    void EveryFrame() override { object().Show(!skippedTest->IsShown()); }

    Ref<Object> skippedTest;

    SCENE_VALUES(toggleOK, Component, skippedTest)
};

/// Is destroyed once it has left the view.
class TxDestroyIfNotVisible : public Component, public Watched {
    void OutOfView() override { Destroy(&object()); }

    SCENE_VALUES(TxDestroyIfNotVisible, Component)
};

/// Does something once, a while after its start.
class TxDelayedAction : public Component {
    void Started() override { Start(Wait()); }
    Task Wait();

    float delay = 0;
    Actions action;

    SCENE_VALUES(TxDelayedAction, Component, delay, action)
};

/// While it is shown only one finger counts. Not for games: a resting hand would block the child.
class TxDisableMultitouch : public Component {
    void Enabled() override;
    void Disabled() override;

    SCENE_VALUES(TxDisableMultitouch, Component)
};

/// Gives the `Character` beside it its turn among things of equal depth.
class TxSortOrderForBoneAnimations : public Component {
    void Started() override;

    std::string sortingLayerName;  // there is only one
    int sortingOrder = 0;

    SCENE_VALUES(TxSortOrderForBoneAnimations, Component, sortingLayerName, sortingOrder)
};

/// The `Button` beside it makes that sound.
class TxSoundbutton : public Component {
    void Started() override;

    std::shared_ptr<const SoundClip> clip;

    SCENE_VALUES(TxSoundbutton, Component, clip)
};
