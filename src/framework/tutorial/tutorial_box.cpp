#include "framework/tutorial/tutorial_box.h"
#include "engine/scene/scenes.h"

COMPONENT(TutorialBox)

void TutorialBox::Started() {
    if (Object* skip = Scenes::Find("skipBTN")) skip->Hide();  // there is nothing left to skip
}
