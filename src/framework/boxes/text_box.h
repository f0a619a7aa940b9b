#pragma once
#include "framework/boxes/number_box.h"

/// A card with its text on it, each digit in the colour of its place.
class TextBox : public boxClass {
public:
    Ref<Text> p_textMesh;
    void Transparent(bool transparent) { p_textMesh->Alpha(transparent ? 0.5f : 1); }

private:
    void Created() override;
    void p_value_Update() override;

    SCENE_VALUES(TextBox, boxClass, m_boxName)
};
