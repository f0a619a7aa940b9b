/*
 * Compares the width its text needs with the last one set on every frame, and resizes the
 * rectangle when they differ by more than 1.
 */
#include "games/reading/flow_text/autosize_text.h"
#include "engine/interface/rectangle.h"
#include "engine/log.h"

COMPONENT(AutosizeText)

void AutosizeText::Started() {
    text = Get<Text>();
    if (text) return UpdateSize();
    LogError("AutosizeText: no text element was found on {}", object().name);
    Destroy(this);
}

void AutosizeText::EveryFrame() {
    if (text && std::abs(Width() - lastWidth) > 1) UpdateSize();
}

// With an offset of 20, a text 100 wide gives 120 and so gets the default minimum of 150; one 200
// wide gets 220.
float AutosizeText::Width() const { return std::max<float>(text->Natural().x + widthOffset, minimumWidth); }

void AutosizeText::UpdateSize() {
    lastWidth = Width();
    if (alsoSetParent) object().Parent()->Need<Rectangle>().Width(lastWidth);
    Need<Rectangle>().Width(lastWidth);
}
