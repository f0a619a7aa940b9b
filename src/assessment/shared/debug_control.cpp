/*
 * Keeps the developers' overlay alive while it is wanted and lets other code write to its labels
 * through static calls. It removes itself at the start if IsWanted() says no, and later when a
 * scene outside the assessment's list is loaded.
 */
#include "assessment/shared/debug_control.h"
#include "backend/account/user.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/log.h"
#include "engine/storage/preferences.h"
#include "flow/game_catalogue.h"
#include <algorithm>

COMPONENT(DebugControl)

static bool IsWanted() {
    if (Preferences().Int("StandaloneTest") == 1) return false;
    Subuser* child = Subusers::ActiveChild();
    // Without an active child the overlay stays. Otherwise either the child or the account must be
    // marked as developer.
    return !child || child->developer || TarnukAPI::Instance().User->accountSettings.developer;
}

void DebugControl::Began() {
    Scenes::Loaded.Add(this, &DebugControl::SceneLoaded);
    if (IsWanted()) return;
    Log("DESTROY!");
    Destroy(&object());
}

void DebugControl::SceneLoaded(const std::string& scene) {
    if (std::ranges::count(TxGames::txrTobixTest, scene, &TxGamesDefinition::sceneName) == 0) Destroy(&object());
}

void DebugControl::Remove() {
    if (DebugControl* overlay = IfThere()) DestroyNow(&overlay->object());
}

void DebugControl::Set(Label label, const std::string& words) {
    DebugControl* overlay = IfThere();
    // Both the overlay and the label itself may be absent.
    if (overlay && overlay->*label) (overlay->*label)->Words(words);
}

std::string DebugControl::WordsOf(Label label, const std::string& otherwise) {
    DebugControl* overlay = IfThere();
    // An empty label also yields the fallback, so GetGrade() then returns "2-1".
    bool hasWords = overlay && overlay->*label && !(overlay->*label)->Words().empty();
    return hasWords ? (overlay->*label)->Words() : otherwise;
}
