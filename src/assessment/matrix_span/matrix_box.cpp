/*
 * Marks a cell, and wipes its dot, colour and listeners when it is disabled, so that its next user
 * gets it blank.
 */
#include "assessment/matrix_span/matrix_box.h"
#include "engine/drawing/sprite.h"

COMPONENT(MatrixBox)

void MatrixBox::Mark() { Need<Sprite>().ColourOf(Colour::Bytes(255, 235, 4)); }

void MatrixBox::Disabled() {
    HideDot();
    Need<Sprite>().ColourOf(Colour::white);
    Click.Clear();
}
