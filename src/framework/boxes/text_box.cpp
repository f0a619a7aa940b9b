/*
 * Puts the box's text into a mesh looked up at creation, with place colours and real minus signs.
 */
#include "framework/boxes/text_box.h"
#include "engine/data/text.h"
#include "framework/numbers/place_values.h"

COMPONENT(TextBox)

void TextBox::Created() {
    p_textMesh = object().Child("card/background/text")->Get<Text>();
    boxClass::Created();
}

void TextBox::p_value_Update() { p_textMesh->Words(Replace(TextToInlineTobixGradient(m_boxText), "-", "−")); }
