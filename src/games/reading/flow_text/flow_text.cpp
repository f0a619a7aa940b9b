/*
 * Leads the child through texts whose words have to be tapped, from the tutorial to the reward.
 * GenerateTaskBlock fills the block, ShowTask hands the current item to the panel, and
 * AnalyzePlayerResponse locks the panel and turns its counts into right or wrong. ShowFeedback and
 * ResetTaskView then go by that verdict in playerResponse. Taps and counts live in the panel's
 * FlowTextManagerM4G15 and are lost with the next text, so they have to be read before it is set.
 */
#include "games/reading/flow_text/flow_text.h"
#include "app/sound/voice.h"
#include "engine/data/text.h"
#include <fmt/ranges.h>

COMPONENT(m4g15)

using namespace reading;
using PanelMode = m4g15_ui::PanelMode;
using ScreenMode = m4g15_ui::ScreenMode;
using PlayerMode = m4g15_ui::PlayerMode;
using CursorMode = m4g15_ui::CursorMode;

/// The rule that a text needs, by its "taskGroup": things; feelings and ideas; verbs and adjectives as nouns.
static const std::map<std::string, TxCoachingManager::Trigger> rules = {
    {"1", TxCoachingManager::Trigger::i_txs_grossschreibung1},
    {"2", TxCoachingManager::Trigger::i_txs_grossschreibung2},
    {"3", TxCoachingManager::Trigger::i_txs_grossschreibung3},
};

void m4g15::Created() {
    taskTime = 60;
    usePostTutorial = true;
}

std::string m4g15::FaultOf(const TaskItem& item) const {
    std::vector<std::string> words = Split(Trim(item.itemVariantA), ' ');
    // Some word must carry a brace, but not the first: "Der {hase} frisst" passes, "{der} Hase"
    // doesn't. The search for a brace comes first, so words[0] is read only where the text isn't
    // empty.
    if (item.itemVariantA.find('{') == std::string::npos || words[0].find('{') != std::string::npos)
        return "it can't be put right";
    // SetText pairs the words of both texts by position, and its at would throw where the second
    // is shorter.
    if (words.size() != Split(Trim(item.itemVariantB), ' ').size()) return "its texts differ in length";
    // CheckForCoachingTrigger looks the group up with at and relies on this check.
    if (!rules.contains(item.taskGroup)) return fmt::format("there is no task group '{}'", item.taskGroup);
    return {};
}

// ---- the tutorial

Task m4g15::TutorialSteps() {
    FlowTextManagerM4G15& text = UIScript->PanelText();
    UIScript->ControlScreen(ScreenMode::Reset);
    co_await Mark();
    co_await WaitForTapOnSledge();

    UIScript->SetPanelText("Der {hase} frisst eine {möhre}.", "[Der Hase] frisst [eine Möhre.]",
                           "<color=#398190>Der Hase</color> frisst <color=#398190>eine Möhre</color>.");
    // Has to follow the new text, since SetText ends by enabling input.
    text.InputEnabled(false);
    UIScript->ControlPanel(PanelMode::OnScreen);
    // Words are found by their visible text, so the full stop belongs to "möhre." and the wrongly
    // tapped "frisst" is looked for as "Frisst" when the second tap takes it back.
    for (const char* word : {"hase", "möhre.", "frisst", "Frisst"}) {
        co_await NextMarkThenPause();
        co_await HandTapsWord(word);
    }

    co_await NextMarkThenPause();
    UIScript->ControlCursor(CursorMode::MoveToOkButton);
    co_await Seconds(1);
    UIScript->ControlCursor(CursorMode::ClickOnce);
    co_await Seconds(1);
    UIScript->ControlCursor(CursorMode::Hide);
    text.ValidateText();
    UIScript->ControlPlayer(PlayerMode::Positive, true);
    co_await Seconds(1.5f);
    UIScript->ShowTextWithMarkup(true);
    co_await NextMark();
}

Task m4g15::HandTapsWord(std::string word) {
    UIScript->ControlCursor(CursorMode::MoveToWord, word);
    co_await Seconds(1);
    UIScript->ControlCursor(CursorMode::ClickOnce);
    co_await Seconds(0.5f);
    // The word has to be on the panel exactly as given, because the search returns null otherwise.
    // It yields a child of the word, from which GetAbove climbs to the item.
    UIScript->PanelText().GetWordTransformn(word)->GetAbove<FlowTextItemM4G15>()->OnClickText();
    UIScript->ControlPanel(PanelMode::InputFakeActive);
    co_await Seconds(1);
}

Task m4g15::WaitForTapOnSledge() {
    LocalizationManager::Pause();
    UIScript->ControlCursor(CursorMode::PointAtPlayer);
    // Shown for the length of this wait; ResetTutorialView hides it too, in case the tutorial is
    // broken off here.
    screenButton->Show();
    co_await WaitForUserInput(false);
    screenButton->Hide();
    UIScript->ControlCursor(CursorMode::Hide);
    UIScript->ControlPlayer(PlayerMode::Smile);
}

void m4g15::ResetTutorialView() {
    UIScript->ControlCursor(CursorMode::Hide);
    UIScript->ControlPanel(PanelMode::InitialPosition);
    UIScript->ShowTextWithMarkup(false);
    screenButton->Hide();
}

Task m4g15::PostTutorialSteps() {
    UIScript->ControlScreen(ScreenMode::Reset);
    co_await WaitForTapOnSledge();
    // Undoes the pause made in WaitForTapOnSledge before the base class goes on.
    LocalizationManager::Resume();
    co_await TxGameBase::PostTutorialSteps();
}

// ---- a task

void m4g15::GenerateTaskBlock() {
    // Words left in the block are played first; a new draw is made once it is empty.
    if (!currentBlockItems.empty()) return;
    std::vector<TaskItem> drawn = texts.Draw(allItems, {{TxsBlockController::instance->tasksPerBlock, {ShownLevel()}}});
    currentBlockItems.assign(drawn.begin(), drawn.end());
}

Task m4g15::ShowTask() {
    UpdateDebugControl();
    UIScript->SetPanelText(currentItem.itemVariantA, currentItem.itemVariantB, currentItem.wordMarkup);
    UIScript->ControlPanel(PanelMode::OnScreen);
    OpenInput();
    co_await Seconds(0.5f);
    PlaySharedAudioClip(Clips::shared_sfx_ding);
}

TxGameBase::AnalyzedResponse m4g15::AnalyzePlayerResponse() {
    FlowTextManagerM4G15& text = UIScript->PanelText();
    // Locked before counting, so that a late tap can't change the result.
    text.InputEnabled(false);
    UIScript->ControlPanel(PanelMode::Lock);
    // Both kinds add up: with two error words, one of them tapped and one other word tapped too,
    // there are 1 + 1 = 2 mistakes. A text without mistakes still counts as wrong once the time is
    // up.
    int mistakes = text.currentCountMissedErrorWords() + text.currentCountFalseClickedWords();
    return {.playerAnswerCorrect = mistakes == 0 && !gameUi->p_clock_timeisup()};
}

/// After a mistake there is more time to compare.
Task m4g15::ShowFeedback() {
    bool right = playerResponse.playerAnswerCorrect;
    gameUi->SetFaces(right, 2);
    UIScript->PanelText().ValidateText();
    UIScript->ControlPlayer(right ? PlayerMode::Positive : PlayerMode::Negative);
    if (right) AddCoin();
    // The child's own choices stand alone first, then the marked solution joins them: 1.5 and 2
    // seconds if right, 3 and 4 if not.
    co_await Seconds(right ? 1.5f : 3);
    UIScript->ShowTextWithMarkup(true);
    co_await Seconds(right ? 2 : 4);
}

Cells m4g15::AddCustomDataForDataSave() {
    const FlowTextManagerM4G15& text = UIScript->PanelText();
    return {
        {"task_text", currentItem.itemVariantA},
        {"task_itemLevel", currentItem.itemLevel},
        {"clicks", Join(text.allClickedWords, ",")},
        {"clickTimes", fmt::format("{}", fmt::join(text.allClickedWordsTimingInMs, ","))},
        {"errorWords", text.currentCountAvailableErrorWords()},
        {"hits", text.currentCountCorrectClickedWords()},
        {"falseClicks", text.currentCountFalseClickedWords()},
        {"misses", text.currentCountMissedErrorWords()},
    };
}

void m4g15::CheckForCoachingTrigger() {
    TxCoachingManager::NextRound();
    Coach(rules.at(currentItem.taskGroup));
}

void m4g15::UpdateDebugControl() {
    TxDebugControl::UpdateTxDebugControl({
        {"text", currentItem.itemVariantB},
        {"itemLevel", currentItem.itemLevel},
        {"taskGroup", currentItem.taskGroup},
    });
}

Task m4g15::ResetTaskView() {
    UIScript->ShowTextWithMarkup(false);
    UIScript->ControlPanel(PanelMode::OffScreen);
    co_await Seconds(0.6f);
    // After a mistake the sledge stays where it is, and the screen doesn't move on.
    if (!playerResponse.playerAnswerCorrect) co_return;
    UIScript->ControlScreen(ScreenMode::Next);
    UIScript->PlaySfx(m4g15_ui::SleighBells);
    co_await Seconds(1.2f);
}

/// The sledge leaves at the right, and comes to the party from the left. Then a new ride begins.
Task m4g15::ShowRewardSequence() {
    UIScript->PlaySfx(m4g15_ui::RewardJingle);
    UIScript->ControlPlayer(PlayerMode::ToParty);
    // The fade in ChangeScreen takes the rest, so it is dark about two seconds after the sledge
    // sets off.
    co_await Seconds(2 - m4g15_ui::fadeTime);
    co_await ChangeScreen(ScreenMode::Reward);
    co_await Seconds(1.3f);
    UIScript->ControlPlayer(PlayerMode::Positive, true);
    PlaySharedAudioClip(Clips::shared_sfx_rewardapplause);
    co_await Seconds(5);
    co_await ChangeScreen(ScreenMode::Reset);
}

Task m4g15::ChangeScreen(ScreenMode mode) {
    UIScript->Fade(false);
    // The extra 0.1 makes sure that the fade is over before the picture changes.
    co_await Seconds(m4g15_ui::fadeTime + 0.1f);
    UIScript->ControlScreen(mode);
    UIScript->Fade(true);
    co_await Seconds(m4g15_ui::fadeTime);
}
