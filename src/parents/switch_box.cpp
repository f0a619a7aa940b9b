/*
 * On a click, closes the box around its button if closeSelf is set, then opens the chosen one.
 */
#include "parents/switch_box.h"
#include "engine/interface/widgets.h"

COMPONENT(VelmorMessageboxButtonSwitchToBox)

void VelmorMessageboxButtonSwitchToBox::Started() {
    Need<Button>().clicked.Add(this, &VelmorMessageboxButtonSwitchToBox::OnClickOpenMessagebox);
}

void VelmorMessageboxButtonSwitchToBox::OnClickOpenMessagebox() {
    if (closeSelf) object().GetAbove<VelmorMessageboxCanvas>()->OnEndMessageBox();
    VelmorMsgBox::Show(boxToOpenOnClick);
}
