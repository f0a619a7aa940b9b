#include "framework/debug_control.h"

COMPONENT(TxDebugControl)

void TxDebugControl::Created() {
    if (!instance) instance = this;
}

void TxDebugControl::UpdateTxDebugControl(Lines content) {
    if (!instance || !instance->object().IsShown()) return;
    instance->lastContent = std::move(content);
    instance->Updated.Raise();
}
