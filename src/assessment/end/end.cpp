/*
 * Closes an assessment: Run hands over the results, has the thanks spoken meanwhile, and swaps the
 * waiting picture for the message box once both are over. Click then tears down the helpers that
 * outlived the single tests and leaves the scene.
 */
#include "assessment/end/end.h"
#include "app/sound/voice.h"
#include "assessment/shared/alternate_input.h"
#include "assessment/shared/debug_control.h"
#include "assessment/shared/result_manager.h"
#include "assessment/shared/test_voice.h"
#include "backend/children/subusers.h"
#include "engine/log.h"
#include "flow/game_manager.h"

COMPONENT(End)

Task End::Run() {
    Ref<ResultManager> results = &ResultManager::Instance();
    if (!results->HasRun()) Log("No assessment was started: there is nothing to send");
    results->EvaluateDataAndTransfer();
    DebugControl::Remove();

    orvela->StartTalking();
    assessment::voice::Play("End");
    co_await Until([] { return !LocalizationManager::IsPlaying(); });
    orvela->StopTalking();
    // The speech may end before the transfer does. The box with the way out appears only after
    // both, since Click destroys the result manager.
    co_await Until([&] { return !results->Publishing; });

    if (results->HasRun()) Sound::PlayOnce("tx/sfx/coins");
    coins->Show(results->HasRun());
    msgBox->Show();
    clock->Hide();
    orvela->object().Hide();
    text->Hide();
}

void End::Click() {
    // Input and results may be absent, so both are looked up without being created, and they go
    // before the scene ends.
    DebugControl::Remove();
    if (auto* input = AlternateInput::IfThere()) DestroyNow(&input->object());
    if (auto* results = ResultManager::IfThere()) DestroyNow(&results->object());
    TxGameManager::EndScene();
}
