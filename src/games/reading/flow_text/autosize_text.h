#pragma once
#include "engine/drawing/text.h"

/// Keeps the rectangle of its text as wide as the words, and that of its parent if need be.
class AutosizeText : public Component {
    void Started() override;
    void EveryFrame() override;
    float Width() const;
    void UpdateSize();

    int widthOffset = 0, minimumWidth = 150;
    bool alsoSetParent = false;
    Ref<Text> text;
    float lastWidth = 0;

    SCENE_VALUES(AutosizeText, Component, widthOffset, minimumWidth, alsoSetParent)
};
