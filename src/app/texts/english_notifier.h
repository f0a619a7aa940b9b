#pragma once
#include "engine/scene/component.h"

/// Shows its `CanvasGroup` unless the app runs in German: a notice that the coaching's voice is English.
class TxCoachingEnglishNotifier : public Component {
private:
    void Started() override;

    SCENE_VALUES(TxCoachingEnglishNotifier, Component)
};
