#include "framework/tutorial/tutorial_box.h"
#include "engine/scene/scenes.h"
#include "engine/tweens/tween.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(TutorialBox)

/// The hand has left by then: it would lie below the box.
void TutorialBox::Enabled() {
    if (!TutorialHandCursor::instance) return;
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    Tweens::CompleteBelow(TutorialHandCursor::instance->object());
}

void TutorialBox::Started() {
    if (Object* skip = Scenes::Find("skipBTN")) skip->Hide();  // there is nothing left to skip
}
