/*
 * Fills the steps of the math loop with small examples: a tutorial that waits for input, one blank
 * task, feedback with faces, two sample columns and a pause as reward.
 */
#include "games/math_edition/game_template/game_template.h"

COMPONENT(TxrGameTemplate)
COMPONENT(TxGameTemplateUiExample)

Task TxrGameTemplate::TutorialSteps() {
    co_await Mark();
    co_await WaitForUserInput(false);
}

void TxrGameTemplate::GenerateTaskBlock() {
    // Adds a task just when none is left, so repeated calls don't pile them up.
    if (currentBlockItems.empty()) currentBlockItems.emplace_back();
}

Task TxrGameTemplate::ShowFeedback() {
    constexpr float showsFaces = 3;
    AddCoin();  // only to show how: the loop itself pays for right answers
    gameUi->SetFaces(lastPlayerAnswerCorrect, showsFaces, false);
    co_await Seconds(showsFaces);
}

Cells TxrGameTemplate::AddCustomDataForDataSave() {
    return {
        {"column1", 1},
        {"column2", "bleh"},
    };
}

Task TxrGameTemplate::ShowRewardSequence() { co_await Seconds(10); }

void TxGameTemplateUiExample::Created() {
    // The first one keeps the place; a later one destroys its own object.
    if (instance) Destroy(&object());
    else instance = this;
}
