/*
 * Shows the voice child in late frames while the canvas group takes presses.
 */
#include "parents/spoken_page.h"
#include "engine/interface/canvas.h"

COMPONENT(SpokenPage)

void SpokenPage::LateFrame() { object().Child("voice")->Show(Need<CanvasGroup>().takesPresses); }
