/*
 * Shows either the cards and logo or, for a school account, the way back to the PIN box; this is
 * decided once in Created, so a change of account shows only when the component is created again.
 */
#include "parents/school/school_mode.h"
#include "app/message_boxes/message_box.h"
#include "backend/children/child_rules.h"

COMPONENT(TxSchoolModeHandler)

void TxSchoolModeHandler::Created() {
    bool isSchool = TxSchool::userIsSchoolAccount();
    for (auto& each : kidPages) each->Show(!isSchool);
    logoCanvas->Show(!isSchool);
    backToTrainingModeCanvas->Show(isSchool);
}

void TxSchoolModeHandler::OnButtonToTrainingMode() { VelmorMsgBox::Show(VelmorMsgBox::SchoolMainMenuPin); }
