/*
 * Connects a child to the account by a school's code. A click starts Submit, which waits for the
 * answer and then either closes the box and loads the main menu, or shows the error panel.
 */
#include "parents/school/connect_box.h"
#include "app/scenes/scene_loader.h"
#include "app/texts/texts.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "parents/account/account_steps.h"

COMPONENT(VelmorMessageBoxSchoolCatchNewUsers)

void VelmorMessageBoxSchoolCatchNewUsers::EveryFrame() {
    // Takes 8 characters or more, counted before Submit trims them.
    buttonSubmitCode->interactable = Characters(inputCode->Words()).size() > 7;
}

void VelmorMessageBoxSchoolCatchNewUsers::OnClickSubmitCode() { account::ShowWhileRunning(*this, Start(Submit())); }

Task VelmorMessageBoxSchoolCatchNewUsers::Submit() {
    auto& box = Need<VelmorMessageboxCanvas>();
    // Locked before the wait, so that no second click sends the code again.
    panelSubmitCode->Group().interactable = false;
    if (co_await TarnukAPI::Instance().Subusers->ConnectSubuser(Trim(inputCode->Words()))) {
        box.OnResponseOkYes();
        box.OnEndMessageBox();
        co_return TxSceneLoader::LoadMainMenu();
    }
    bool isWrong = !account::HadNoAnswer();
    // Without an answer the code may be right, so it stays for another try.
    if (isWrong) inputCode->Words("");
    errorText->Words(TextOf(isWrong ? "school_code_wrong" : "account_no_answer"));
    box.ShowPanel(panelError.Get());
}
