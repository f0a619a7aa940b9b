/*
 * Runs the ship game on top of GapGame: it draws a block of words, picks one of the two gaps for
 * each and turns the course of a task into orders for the view. GenerateTaskBlock() stores the
 * chosen gap in `itemType`, which ShowTask() hands over once a ship is selected. ShowOutcome()
 * acts on that same ship, so it relies on ShowTask() having run before.
 */
#include "games/reading/ships/ships.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "framework/debug_control.h"
#include "framework/levels/level_row.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g05)

using namespace reading;
using ShipMode = m4g05_ui::ShipMode;

namespace {

constexpr int drawnPerBlock = 14;
// The other six get the second variant.
constexpr int withFirstVariant = 8;  // of those
constexpr int longestRun = 3;        // of one variant
constexpr float secondsPerTask = 14;

const std::vector<int> itemLevels[] = {
    // for each level, one of these
    {1},       // vowels
    {2},       // first consonants
    {3},       // b/p, d/t, g/k
    {4},       // ei, au, eu
    {5},       // sch, ch
    {6},       // clusters
    {7},       // e, el, en
    {8},       // er
    {9, 10},   // sp, st; ng, nk, pf, qu
    {11},      // ie, i
    {12, 13},  // r after a vowel
    {14},      // long words
};
// Counted from zero, this is the row {12, 13}.
constexpr int levelOfR = 10;

std::optional<TxCoachingManager::Trigger> RuleFor(const std::string& solution, int level) {
    using Trigger = TxCoachingManager::Trigger;
    if (solution == "e" || solution == "el" || solution == "en") return Trigger::i_txs_ende_e;
    if (solution == "er") return Trigger::i_txs_ende_er;
    // A gap with "r" can turn up on other levels too, where this rule wouldn't fit; they get none.
    if (solution == "r" && level == levelOfR) return Trigger::i_txs_r_still;
    if (solution == "sp" || solution == "st") return Trigger::i_txs_stsp01_8;
    return {};
}

}  // namespace

void m4g05::Created() {
    GapGame::Created();
    taskTime = secondsPerTask;
    // ShowExampleTyped() points at the key "a", so the gap has to hold that letter.
    tutorialWord = "H[a]se";
}

std::string m4g05::FaultOf(const TaskItem& item) const {
    std::string fault = FaultOfGaps(item.itemVariantA, 1);
    // An empty text means no fault; the second variant is looked at only if the first has none.
    return fault.empty() ? FaultOfGaps(item.itemVariantB, 1) : fault;
}

Task m4g05::ShowExampleTyped() {
    TutorialHandCursor::instance->MoveToKeyboardletter("a");
    co_await Seconds(0.7f);
    UIScript->ControlKeyboard(KeyboardMode::HighlightLetter, "a");
    co_await Seconds(1.5f);
}

void m4g05::GenerateTaskBlock() {
    // Tasks left in the block are kept, and nothing new is drawn.
    if (!currentBlockItems.empty()) return;
    const TxsBlockController& levels = *TxsBlockController::instance;
    std::vector<TaskItem> drawn = words.Draw(allItems, {{drawnPerBlock, RowOf(itemLevels, levels.CurrentLevel())}});
    for (int i = 0; i < drawnPerBlock; i++) {
        TaskItem& item = drawn[i];
        item.itemType = i < withFirstVariant ? item.itemVariantA : item.itemVariantB;
        // Marks the variant for the shuffle below, which counts runs by this field.
        item.wordStem = i < withFirstVariant ? "A" : "B";
    }
    currentBlockItems = Interleave(drawn, levels.tasksPerBlock);
    // Shuffles again until at most three tasks in a row share a variant: A A A B passes, A A A A
    // doesn't.
    ShuffleUntil(currentBlockItems,
                 [this] { return LongestRun(currentBlockItems, &TaskItem::wordStem) <= longestRun; });
    Log("Your Taskblock ------>");
}

Task m4g05::ShowTask() {
    UpdateDebugControl();
    co_await ShowKeyboard();
    UIScript->ControlShips(ShipMode::SelectNext);
    // The first word of a block waits until the ships have come up. Later ones appear while the
    // crosshair is still growing.
    co_await Seconds(BeginsBlock() ? 3.5f : 0.6f);
    UIScript->SetTask(currentItem.itemType);
    co_await Seconds(0.2f);
    co_await AskForWord();
}

Task m4g05::ShowOutcome(bool right) {
    if (right) co_await Seconds(0.8f);
    UIScript->ControlShips(right ? ShipMode::KillCurrent : ShipMode::DisableCurrent);
}

void m4g05::UpdateDebugControl() {
    TxDebugControl::UpdateTxDebugControl({
        {"itemAudio", currentItem.itemAudio},
        {"itemLevel", currentItem.itemLevel},
        {"variantA", currentItem.itemVariantA},
        {"variantB", currentItem.itemVariantB},
        {"selected", currentItem.wordStem},
    });
}

void m4g05::CheckForCoachingTrigger() {
    TxCoachingManager::NextRound();
    // Lower case lets a gap at the start of a word, such as "St", find the rule for "st". Only the
    // first gap counts, and there has to be one, or at() throws.
    Coach(RuleFor(LowerCase(UIScript->GetCorrectResponses().at(0)), TxsBlockController::instance->CurrentLevel()));
}

Task m4g05::ShowRewardSequence() {
    UIScript->ControlKeyboard(KeyboardMode::Hide);
    UIScript->ControlShips(ShipMode::KillAll);
    PlaySharedAudioClip(Clips::shared_winninggame);
    co_await Seconds(1);
    UIScript->ControlMedal(m4g05_ui::MedalMode::Show, Rank());
    PlaySharedAudioClip(Clips::shared_sfx_rewardapplause);
    co_await Seconds(4);
    UIScript->ControlMedal(m4g05_ui::MedalMode::Hide);
    // Longer than the 0.7 seconds in which the medals shrink, so they are gone before the sequence
    // ends.
    co_await Seconds(2);
    co_await NextFrame();
}
