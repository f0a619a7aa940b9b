#pragma once
#include "engine/scene/component.h"

/// A school's main menu has no cards. It lies behind the PIN box, and holds only the way back to that.
class TxSchoolModeHandler : public Component {
public:
    void OnButtonToTrainingMode();

private:
    void Created() override;

    std::vector<Ref<Object>> kidPages;  // the cards, and who stands beside them
    Ref<Object> logoCanvas, backToTrainingModeCanvas;

    SCENE_VALUES(TxSchoolModeHandler, Component, kidPages, logoCanvas, backToTrainingModeCanvas, OnButtonToTrainingMode)
};
