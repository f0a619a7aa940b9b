/*
 * Runs the rounds of the gem game on top of GapGame: it draws the words of a block, shows each one
 * with its gaps, and answers the result with a gem or a hole. The row of levelling for the current
 * level decides both the mix of words and the rule used for coaching. What is seen and heard of
 * the mine goes through UIScript, which also picks the places in the rock. The waits in the tasks
 * are matched to the view's animations, so the two have to be changed together.
 */
#include "games/reading/gems/gems.h"
#include "engine/log.h"
#include "framework/debug_control.h"
#include "framework/levels/level_row.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g08)

using namespace reading;
using GemMode = m4g08_ui::GemMode;
using RewardMode = m4g08_ui::RewardMode;

namespace {

constexpr float secondsPerGap = 15;
constexpr float explainsGaps = 6;  // seconds

using Trigger = TxCoachingManager::Trigger;
struct M4G08Levelling {
    Trigger coaching;
    ItemSpread itemSpread;
};
// The second row, for instance, draws seven words of item level 2 and three of level 1. The counts
// in each row add up to ten.
const M4G08Levelling levelling[] = {
    // the rule that helps; so many words of these item levels
    {Trigger::i_txs_doppelkonsonant01, {{10, {1}}}},
    {Trigger::i_txs_doppelkonsonant01, {{7, {2}}, {3, {1}}}},
    {Trigger::i_txs_doppelkonsonant03, {{5, {3}}, {3, {2}}, {2, {1}}}},
    {Trigger::i_txs_doppelkonsonant03, {{5, {4}}, {3, {1, 3}}, {2, {2}}}},
    {Trigger::i_txs_doppelkonsonant03, {{3, {5}}, {3, {6}}, {4, {1, 2, 3, 4}}}},
    {Trigger::i_txs_doppelkonsonant03, {{10, {7}}}},
    {Trigger::i_txs_doppelkonsonant03, {{7, {8}}, {3, {7}}}},
    {Trigger::i_txs_doppelkonsonant04, {{10, {9}}}},
    {Trigger::i_txs_doppelkonsonant04, {{7, {10}}, {3, {9}}}},
    {Trigger::i_txs_doppelkonsonant03, {{10, {11}}}},
    {Trigger::i_txs_doppelkonsonant03, {{7, {12}}, {3, {11}}}},
    {Trigger::i_txs_doppelkonsonant03, {{5, {13}}, {3, {12}}, {2, {11}}}},
};

const M4G08Levelling& CurrentLevelling() { return RowOf(levelling, TxsBlockController::instance->CurrentLevel()); }

}  // namespace

void m4g08::Created() {
    GapGame::Created();
    // The gap holds two n, which is why ShowExampleTyped highlights that key twice.
    tutorialWord = "So[nn]e";
}

std::string m4g08::FaultOf(const TaskItem& item) const { return FaultOfGaps(item.itemVariantA, SIZE_MAX); }

Task m4g08::ShowExampleTyped() {
    TutorialHandCursor::instance->MoveToKeyboardletter("n");
    co_await Seconds(0.7f);
    UIScript->ControlKeyboard(KeyboardMode::HighlightLetter, "n");
    co_await Seconds(1.2f);
    UIScript->ControlKeyboard(KeyboardMode::HighlightLetter, "n");
}

void m4g08::GenerateTaskBlock() {
    // Words are drawn only once the last block is used up; a call in the middle of a block changes
    // nothing.
    if (!currentBlockItems.empty()) return;
    std::vector<TaskItem> drawn = words.Draw(allItems, CurrentLevelling().itemSpread);
    Log("TL: {} Rearranged -------------->>>", ShownLevel());
    currentBlockItems = Interleave(drawn, TxsBlockController::instance->tasksPerBlock);
    Log("Your Taskblock ------>");
}

Task m4g08::ShowTask() {
    UpdateDebugControl();
    co_await ShowKeyboard();
    UIScript->SetTask(currentItem.itemVariantA);
    UIScript->ControlGems(GemMode::SelectNext);
    // The gaps are counted by the view, so SetTask has to come first. Two gaps give 30 seconds.
    size_t gaps = UIScript->GetCorrectResponses().size();
    taskTime = secondsPerGap * gaps;
    // The instruction is spoken when the number of gaps changes to two or more. The exchange
    // stands before the other test so that words with one gap are remembered too: after gaps of 1,
    // 2, 2, 1, 2 it is heard at the second and the fifth word.
    bool needsInstruction = std::exchange(lastTaskSolutionsLength, gaps) != gaps && gaps >= 2;
    if (needsInstruction) UIScript->PlaySfx(m4g08_ui::Instruction);
    co_await Seconds(needsInstruction ? explainsGaps : 0.2f);
    co_await AskForWord();
    co_await NextFrame();
}

Task m4g08::ShowOutcome(bool right) {
    if (right) co_await Seconds(1.5f);
    UIScript->ControlGems(right ? GemMode::GetCurrent : GemMode::DisableCurrent);
}

void m4g08::UpdateDebugControl() {
    TxDebugControl::UpdateTxDebugControl({
        {"itemAudio", currentItem.itemAudio},
        {"itemLevel", currentItem.itemLevel},
        {"task", currentItem.itemVariantA},
    });
}

void m4g08::CheckForCoachingTrigger() {
    TxCoachingManager::NextRound();
    Coach(CurrentLevelling().coaching);
}

Task m4g08::ShowRewardSequence() {
    Log("bcCorrectChoicesInLastBlock: {} tpB: {} rank: {}", bcCorrectChoicesInLastBlock,
        TxsBlockController::instance->tasksPerBlock, Rank());
    UIScript->ControlKeyboard(KeyboardMode::Hide);
    // This also empties the list of places, so the next block begins with newly chosen ones.
    UIScript->ControlGems(GemMode::KillAll);
    PlaySharedAudioClip(Clips::shared_winninggame);
    co_await Seconds(1);
    UIScript->ControlReward(RewardMode::Show, Rank());
    PlaySharedAudioClip(Clips::shared_sfx_rewardapplause);
    // The chests need up to 2.5 seconds to land, a delay of up to 1 and a fall of up to 1.5, so
    // none is opened in the air.
    co_await Seconds(3);
    PlaySharedAudioClip(Clips::shared_sfx_open_squeak);
    // All three ids are gone through at every rank, which keeps the length at four seconds: 0.5,
    // 0.5 and 3.
    for (int chest : {0, 1, 2}) {
        UIScript->ControlReward(RewardMode::Open, Rank(), chest);
        co_await Seconds(chest < 2 ? 0.5f : 3);
    }
    UIScript->ControlReward(RewardMode::Hide);
    // The panel takes one second to slide out and is then put away; the wait covers both.
    co_await Seconds(2);
    co_await NextFrame();
}
