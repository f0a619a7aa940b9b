/*
 * Collects the mistakes of a game by round and decides when a coaching is due. Each trigger is
 * stored and then checked against the rules, but a match only leaves a name behind; the coaching
 * opens when the game next asks whether there is help. From then on the active flag holds the game
 * back until the frame reports its end. A new scene clears rounds, limits and wishes, while the
 * list of shown coachings lasts until the main menu.
 */
#include "framework/coaching/coaching_manager.h"
#include "app/settings/build_settings.h"
#include "backend/children/subusers.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "engine/scene/scene_file.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"
#include "framework/coaching/coaching_frame.h"

COMPONENT(TxCoachingManager)

namespace {

using Rule = TxCoachingManager::Rule;
using enum CoachingTrigger;

// Order matters, since a later row that is due replaces an earlier one. The first row needs its
// trigger exactly 7 times in the latest 10 rounds. Two triggers may lead to the same coaching, but
// they are counted separately.
constexpr Rule rules[]{
    // trigger, rounds, count, coaching
    {tutorial_All_Wrong, 10, 7, "tutorial"},
    {ga01_close, 10, 3, "ga01"},
    {ga02_3xNoAnswer, 3, 3, "ga02"},
    {ga03_TooFast, 10, 3, "ga03"},
    {ga04_EnterBothNumbersFor10OrHigher, 10, 5, "ga04"},
    {ga05_CalculationWrong, 99, 5, "ga05"},
    {spa01_Game_10_WrongAnswer, 10, 3, "spa01"},
    {spa02_Game_11_wrongOrder, 1, 1, "spa02"},
    {spa031_inversion_zehner, 99, 3, "spa03_1"},
    {spa032_inversion_hunderter, 99, 3, "spa03_2"},
    {spa04_Game_17_CalculationCorrectButNotTheCorrectOne, 99, 3, "spa04"},
    {i_txs_ie_i, 10, 3, "i_txs_ie_i"},
    {i_txs_stsp01_8, 8, 3, "i_txs_stsp01"},
    {i_txs_stsp01, 8, 3, "i_txs_stsp01"},
    {i_txs_stsp02, 10, 3, "i_txs_stsp02"},
    {i_txs_doppelkonsonant01, 10, 3, "i_txs_doppelkonsonant01"},
    {i_txs_doppelkonsonant02, 10, 3, "i_txs_doppelkonsonant02"},
    {i_txs_doppelkonsonant03, 10, 3, "i_txs_doppelkonsonant03"},
    {i_txs_doppelkonsonant04, 10, 3, "i_txs_doppelkonsonant04"},
    {i_txs_ende_e, 8, 3, "i_txs_ende_e"},
    {i_txs_ende_er, 8, 3, "i_txs_ende_er"},
    {i_txs_wortstamm, 10, 3, "i_txs_wortstamm"},
    {i_txs_h_still, 8, 3, "i_txs_h_still"},
    {i_txs_doppelvokale, 8, 3, "i_txs_doppelvokale"},
    {i_txs_ss, 8, 3, "i_txs_ss"},
    {i_txs_r_still, 8, 3, "i_txs_r_still"},
    {i_txs_vokalischeableitung, 8, 3, "i_txs_vokalischeableitung"},
    {i_txs_auslautverhaertung, 8, 3, "i_txs_auslautverhaertung"},
    {i_txs_grossschreibung1, 8, 3, "i_txs_grossschreibung1"},
    {i_txs_grossschreibung2, 8, 3, "i_txs_grossschreibung2"},
    {i_txs_grossschreibung3, 8, 3, "i_txs_grossschreibung3"},
};

// Looked at only when none of the above is due.
constexpr Rule rulesForNumbers[]{
    // trigger, rounds, count, coaching
    {i1a_Game_1_MengenAuf20erFalsch, 99, 3, "i1a"},
    {i1a_Game_8_20erFalsch, 99, 5, "i1a"},
    {i1b_Game_1_20erFalsch, 10, 3, "i1b"},
    {i1c_Game_1_100erFalsch, 10, 3, "i1c"},
    {i3_DotVialWrong, 10, 5, "i3"},
    {i4a_SwitchedNumbers2, 10, 3, "i4a"},
    {i4b_SwitchedNumbers3, 10, 3, "i4b"},
    {i5_Game_16_WrongAnswer, 10, 3, "i5"},
    {i6a_Game_17_Type1Error, 99, 5, "i6a"},
    {i6b_Game_17_Type2Error, 99, 5, "i6b"},
    {i6c_Game_17_Type3Error, 99, 5, "i6c"},
    {i6d_Game_17_Type5Error, 99, 5, "i6d"},
};

constexpr int mostForAGame = 2;  // instructions, and as many advices

// These don't use up the limit of advices, though they are held back once other advices have
// reached it.
bool IsShared(const std::string& name) { return name == "ga02" || name == "ga03"; }  // by both editions
// The first letter alone decides, so "tutorial" is an advice; a new coaching has to be named
// accordingly.
bool IsInstruction(const std::string& name) { return name.starts_with('i'); }        // the others are advices

}  // namespace

void TxCoachingManager::Began() {
    Scenes::Loaded.Add(this, &TxCoachingManager::SceneLoaded);
    coachingFrame->Finished.Add(this, &TxCoachingManager::CoachingFinished);
    coachingFrame->TutorialWanted.Add(this, [this] { tutorialWanted = true; });
}

void TxCoachingManager::SceneLoaded(const std::string& scene) {
    // The scene changed before the frame could report its end, so the flag and the music are put
    // right here.
    if (coachingActive) CoachingFinished();
    if (scene == "TxMainMenu") alreadyShownCoachings.clear();
    BeginGame();
}

void TxCoachingManager::BeginGame() {
    tutorialWanted = false;
    needToShowCoachingName.clear();
    receivedTriggers.clear();
    countInstructionsForThisGame = countAdvicesForThisGame = 0;
}

void TxCoachingManager::NextRound() {
    // The empty round counts too: answers without a mistake push older mistakes out of the window.
    if (TxCoachingManager* self = IfThere()) self->receivedTriggers.emplace_back();
}

void TxCoachingManager::SendTrigger(Trigger trigger) {
    TxCoachingManager* self = IfThere();
    // In game time that runs more than a tenth faster than normal, mistakes aren't recorded at
    // all.
    if (!self || Clock::Scale() > 1.1f) return;
    Log("Got trigger: {}", EnumName(trigger));
    self->ShowTriggerOrCoachingHappened(EnumName(trigger));
    // The list is empty at the start of a game and after a coaching was due, and the next line
    // needs a last round.
    if (self->receivedTriggers.empty()) NextRound();
    self->receivedTriggers.back().push_back(trigger);
    self->EvaluateTriggers();
}

int TxCoachingManager::CountTriggerInLastXRounds(Trigger trigger, int rounds) const {
    // With 12 rounds stored and a window of 10 it starts at index 2; with 4 stored the difference
    // is -6 and it starts at 0.
    int count = 0, first = std::max(0, int(receivedTriggers.size()) - rounds);
    for (size_t i = first; i < receivedTriggers.size(); i++)
        count += int(std::ranges::count(receivedTriggers[i], trigger));
    return count;
}

void TxCoachingManager::EvaluateTriggers() {
    // Triggers are still collected meanwhile, but a coaching that waits is not replaced by
    // another.
    if (coachingActive || !needToShowCoachingName.empty()) return;
    std::string due;
    auto look = [&](auto& table) {
        // Runs through the whole table without stopping at a match, which is why the last one
        // wins.
        for (const Rule& rule : table)
            if (CountTriggerInLastXRounds(rule.trigger, rule.rounds) == rule.count) due = rule.coaching;
    };
    look(rules);
    if (due.empty()) look(rulesForNumbers);
    bool wasShown = std::ranges::count(alreadyShownCoachings, due) > 0;
    // Leaving here keeps the rounds, so mistakes go on counting towards other rules. Only "ga02"
    // may come more than once before the main menu.
    if (due.empty() || (wasShown && due != "ga02")) return;

    // Cleared even when the limit then drops the coaching, so the same mistakes don't make it due
    // again at the next trigger.
    receivedTriggers.clear();
    int count = IsInstruction(due) ? countInstructionsForThisGame : countAdvicesForThisGame;
    if (count < mostForAGame) needToShowCoachingName = due;
}

bool TxCoachingManager::CheckForActiveCoaching() {
    TxCoachingManager* self = IfThere();
    if (!self) return false;
    // The name is taken out before showing. If its template is missing, the game gets false and
    // goes on, instead of trying again with each call.
    if (!self->needToShowCoachingName.empty()) self->ShowCoaching(std::exchange(self->needToShowCoachingName, {}));
    return self->coachingActive;
}

bool TxCoachingManager::TakeWishForTutorial() {
    TxCoachingManager* self = IfThere();
    // Reading the wish also clears it, so one wish brings one tutorial.
    return self && std::exchange(self->tutorialWanted, false);
}

static bool InTestscene() { return Scenes::ActiveName() == "Coaching Testscene"; }  // it shows those of both editions

static std::string TemplateOf(const std::string& name) {
    // With the prefix "txr", "i3" becomes "txr/coachings/coaching_i3", while the shared "ga02"
    // becomes "tx/coachings/coaching_ga02".
    std::string file = "/coachings/coaching_" + name, edition = TxGameModuleManager::gameModulePrefix();
    if (IsShared(name)) return "tx" + file;
    // Only the test scene falls back to the other edition; elsewhere a missing template is logged
    // and nothing is shown.
    if (InTestscene() && !SceneFile::HasTemplate(edition + file)) edition = edition == "txr" ? "txs" : "txr";
    return edition + file;
}

void TxCoachingManager::ShowCoaching(const std::string& name) {
    std::string path = TemplateOf(name);
    // Checked before anything is counted or paused, so a failure leaves no trace in the limits or
    // the music.
    if (!SceneFile::HasTemplate(path)) return LogError("COACHING COULD NOT BE LOADED: coaching_{}", name);
    alreadyShownCoachings.push_back(name);
    if (IsInstruction(name)) countInstructionsForThisGame++;
    else if (!IsShared(name)) countAdvicesForThisGame++;
    ShowTriggerOrCoachingHappened("COACHING: " + name);
    coachingActive = true;
    TxGameManager::PauseMusic(true);
    coachingFrame->object().Show();
    coachingFrame->Show(path, IsInstruction(name));
}

void TxCoachingManager::CoachingFinished() {
    // Hiding the frame also makes it stop its tweens and destroy the slides.
    coachingFrame->object().Hide();
    coachingActive = false;
    TxGameManager::PauseMusic(false);
}

// ---- for developers

std::vector<Rule> TxCoachingManager::Rules() {
    std::vector<Rule> all(std::begin(rules), std::end(rules));
    all.insert(all.end(), std::begin(rulesForNumbers), std::end(rulesForNumbers));
    return all;
}

void TxCoachingManager::DeleteCoachingTriggers() {
    alreadyShownCoachings.clear();
    BeginGame();
    ShowTriggerOrCoachingHappened("COACHING: All triggers cleared");
}

void TxCoachingManager::ShowCoachingForTestingOnlyDontUseOtherwise(const std::string& name) {
    // Goes past rules and limits, yet it is counted and remembered like a regular one.
    if (!coachingActive) ShowCoaching(name);
}

void TxCoachingManager::TryTrigger(const std::string& name) {
    // Each call gets its own round, as successive answers would: three calls with the trigger of
    // "ga02" make it due, and the third one shows it.
    NextRound();
    SendTrigger(EnumFromName<Trigger>(name).value());
    CheckForActiveCoaching();
}

void TxCoachingManager::ShowTriggerOrCoachingHappened(const std::string& line) {
    Subuser* child = Subusers::ActiveChild();
    // The lines appear in the test scene or for a child marked as developer, not for others.
    if (!InTestscene() && !(child && child->developer)) return;
    Text& text = *triggerHappenedText;
    text.object().Parent()->Show();
    text.Words(text.Words().empty() ? line : text.Words() + "\n" + line);
    // A new line interrupts the fading of the earlier ones, so they collect and vanish together
    // five seconds after the last: three of delay and two of fading.
    Tweens::Stop(text);
    Tween(FadeTo(text, 1), {.time = 0.5f});
    Tween(FadeTo(text, 0), {.time = 2, .delay = 3, .owner = this, .onEnd = [&text] {
                                text.Words("");
                                text.object().Parent()->Hide();
                            }});
}
