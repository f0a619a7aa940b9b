/*
 * Ties the letter keyboard to a text, logs that text at Enter, and writes the keyboard's share of
 * the height in every frame, 0.4 as "40 %".
 */
#include "devtools/keyboard_trial.h"
#include "engine/log.h"

COMPONENT(KeyboardTrial)

void KeyboardTrial::Started() {
    keyboard->OnAttachInputField(*typed);
    keyboard->OnInputEnabled(true);
    keyboard->onEnterKeyPressed.Add(this, [this] { Log("Typed: {}", keyboard->currentText); });
    cross->UserClicked.Add(this, [](StoneKey& key, const MyEventArgs&) { key.ChangeToCrossStone(); });
}

void KeyboardTrial::EveryFrame() {
    height->Words(fmt::format("The keyboard takes {:.0f} % of the height", 100 * keyboard->GetRelativeHeight()));
}
