/*
 * Lets the child sort spoken words onto two shelves by their spelling; the mode decides which
 * spellings. GenerateTaskBlock mixes words for both shelves, ShowTask presents one and makes item
 * and shelves touchable, and OnClickShelf stores the choice in lastClickedShelf.
 * AnalyzePlayerResponse compares that with RightShelf, and ShowFeedback moves the word to where it
 * belongs. The tutorial uses the same shelves and item, so ResetTutorialView has to clear up after
 * it wherever it stopped.
 */
#include "games/reading/shelves/shelves.h"
#include "app/sound/voice.h"
#include "app/utility.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/debug_control.h"
#include "framework/levels/level_row.h"
#include "framework/reading/draws.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g01g02)

using namespace reading;

namespace {

constexpr int perShelf = 6;    // words in a block
// Four in a row pass, a fifth makes the block be shuffled again.
constexpr int longestRow = 4;  // that belong on the same shelf

constexpr float dingAfter = 1;       // seconds between the word and the input
constexpr float repeatsWord = 1.2f;  // seconds after the child has asked for it
constexpr float friendsAnswer = 3;   // seconds after the child's answer

/// Which levels of the word list a level of M4G01 takes.
struct WordLevels {
    int leftFirst, leftLast, rightFirst, rightLast;
};
constexpr WordLevels levels[] = {
    // "ie" from, to; "i" from, to
    {1, 1, 1, 1}, {1, 2, 2, 3}, {2, 2, 4, 4}, {3, 4, 5, 6}, {5, 5, 7, 7}, {6, 6, 8, 8},
};

int LongestSimilarItemRow(const std::deque<TaskItem>& items) {
    int longest = LongestRun(items, &TaskItem::itemCategory);
    std::string categories;
    for (const TaskItem& item : items) categories += "  " + item.itemCategory;
    Log("LongestSimilarItemRow: {}   {}", longest, categories);
    return longest;
}

/// The answer to a touch that changes nothing.
void Rattle(Object& touched) {
    // A touch during the movement is ignored, so that turns don't pile up.
    if (!Tweens::IsTweened(touched)) Tween(PunchTurn(touched, {0, 0, 4}, 5), {.time = 0.6f});
}

}  // namespace

void m4g01g02::Created() {
    taskStart = AdditionalClip("_start");
    // In the other mode the clip stays unset, and ShowTask tests for that.
    if (mode == M4G01G02Mode::M4G02) taskLevel5Start = AdditionalClip("_tasklevel5start");
}

// Compared directly with the item's category, so these texts must be spelled as in the word list.
std::string m4g01g02::Target(Shelf shelf) const {
    if (mode == M4G01G02Mode::M4G01) return shelf == Shelf::Left ? "ie" : "i";
    return shelf == Shelf::Left ? "stsp" : "sch";
}

// Here "right" means correct, not the side. If the word belongs on the left, true gives the left
// shelf and false the right one.
Object& m4g01g02::ShelfFor(bool right) const {
    return On((RightShelf() == Shelf::Left) == right ? Shelf::Left : Shelf::Right).object();
}

// The glow stays on until someone turns it off; ResetTaskView does so for both shelves.
void m4g01g02::Glow(Shelf shelf) {
    PlaySharedAudioClip(Clips::shared_sfx_magic_select);
    On(shelf).ShowHideLabelGlow(true);
}

/// What can be touched breathes.
void m4g01g02::Beckon(bool on) {
    ui->currentItem->ShowHideEar(on);
    for (Shelf shelf : {Shelf::Left, Shelf::Right}) On(shelf).Beckon(on);
}

// ---- the tutorial

Task m4g01g02::TutorialSteps() {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    bool isFirst = mode == M4G01G02Mode::M4G01;
    Shelf firstShown = isFirst ? Shelf::Left : Shelf::Right, secondShown = isFirst ? Shelf::Right : Shelf::Left;
    ui->ShowHideStorm(false);
    co_await Seconds(2);
    // Makes the next ShowTask say the task's instruction once.
    playInstruction = true;
    ui->ResetUi();
    ui->SpawnNewShelfItem(isFirst ? "Riese" : "Spiel");

    co_await NextMarkThenPause();
    hand->MoveToTransformAndStartClickLoop(ui->currentItem->object(), 1);
    ui->currentItem->ShowHideEar(true);
    ui->invitation->Show();
    // Set just around this wait: meanwhile a touch on the item ends the wait instead of replaying
    // the word.
    inTutorial = true;
    co_await WaitForUserInput(false);
    inTutorial = false;
    ui->invitation->Hide();
    ui->currentItem->ShowHideEar(false);

    hand->HideCursorToBottomOfScreen();
    ui->ShowHideLabels(false);
    ui->ShowHideShelfes(true);
    co_await NextMarkThenPause();
    On(firstShown).ShowHideLabel(true);
    Glow(firstShown);
    co_await Seconds(1);
    On(firstShown).ShowHideLabelGlow(false);
    co_await NextMark();
    On(secondShown).ShowHideLabel(true);
    Glow(secondShown);
    co_await Seconds(1);
    On(secondShown).ShowHideLabelGlow(false);

    co_await NextMarkThenPause();
    // The left shelf in both modes, though the labels come up in a different order: "Riese" has
    // "ie", and "Spiel" has "sp".
    hand->MoveToTransform(*On(Shelf::Left).label, 1);
    co_await Seconds(1.5f);
    hand->ClickAnimation(true);
    ui->currentItem->ShowText(true);
    // Started without waiting, so that the text can change while the item moves. ResetTutorialView
    // therefore has to stop this move separately.
    Start(On(Shelf::Left).MoveItem(ui->currentItem));
    co_await Seconds(1.5f);
    ui->currentItem->ShowText(true, true);
    hand->HideCursorToBottomOfScreen();

    co_await NextMark();
    // Both of these belong on the right shelf, but the hand only shows that the item can be
    // touched.
    ui->SpawnNewShelfItem(isFirst ? "Riss" : "Schaf");
    ui->currentItem->ShowHideEar(true);
    hand->MoveToTransform(ui->currentItem->object(), 1);
    co_await Seconds(1);
    hand->ClickAnimation(true);
    co_await Seconds(1);
    hand->HideCursorToBottomOfScreen();
    co_await Mark();
    ui->ShowHideShelfes(false);
    Destroy(&ui->currentItem->object());
    co_await Seconds(1.5f);
}

void m4g01g02::ResetTutorialView() {
    StopTask<&m4g01g02_shelfcontroller::MoveItem>();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    ui->ResetUi();
    ui->ShowHideLabels(true);
    ui->ShowHideStorm(false);
    ui->invitation->Hide();
    // Left on, it would turn a touch on the item during a task into a finished answer.
    inTutorial = false;
}

// ---- the tasks

void m4g01g02::GenerateTaskBlock() {
    if (!currentBlockItems.empty()) return;
    int level = TxsBlockController::instance->CurrentLevel();
    // By default both shelves use the one word level that matches: index 1 takes level 2. M4G01
    // looks its ranges up instead, where index 1 gives "ie" from levels 1 to 2 and "i" from levels
    // 2 to 3.
    WordLevels range{level + 1, level + 1, level + 1, level + 1};
    if (mode == M4G01G02Mode::M4G01) range = RowOf(levels, level);
    auto add = [&](Shelf shelf, int first, int last) {
        std::vector<TaskItem> pool;
        for (const TaskItem& item : allItems)
            if (item.itemCategory == Target(shelf) && item.itemLevel >= first && item.itemLevel <= last)
                pool.push_back(item);
        // Too small a pool is logged, and the block just gets shorter: with four words for one
        // shelf and enough for the other, it has ten instead of twelve.
        if (pool.size() < perShelf)
            LogError("Level {} has only {} words with '{}'", level + 1, pool.size(), Target(shelf));
        for (int i = 0; i < perShelf && !pool.empty(); i++) currentBlockItems.push_back(Random().Take(pool));
    };
    add(Shelf::Left, range.leftFirst, range.leftLast);
    add(Shelf::Right, range.rightFirst, range.rightLast);
    // The check below looks at the front item, so an empty block has to leave here.
    if (currentBlockItems.empty()) return;

    // currentItem is still the last word of the block before, which must not come twice in
    // succession. If no order fits, an error is logged and the block is used all the same.
    auto fits = [this] {
        bool repeatsLastWord = currentBlockItems.front().word == currentItem.word;
        return !repeatsLastWord && LongestSimilarItemRow(currentBlockItems) <= longestRow;
    };
    if (!ShuffleUntil(currentBlockItems, fits)) LogError("Impossible!");
}

Task m4g01g02::ShowTask() {
    TxDebugControl::UpdateTxDebugControl({
        {"Item:", currentItem.word},
        {"Itemlevel:", currentItem.itemLevel},
        {"Category:", currentItem.itemCategory},
    });
    if (ui->shelfesHidden) {
        ui->ShowHideShelfes(true);
        co_await Seconds(2);
    }
    // The exchange stands last, so the flag is used up only when there is a clip and the level has
    // been reached.
    if (taskLevel5Start && ShownLevel() >= 5 && std::exchange(playLevel5Instruction, false)) {
        co_await Seconds(2);
        co_await Say(taskLevel5Start, 1);
    }
    if (std::exchange(playInstruction, false)) co_await Say(taskStart);
    ui->SpawnNewShelfItem(currentItem.word);
    co_await Say(WordClip(currentItem.itemAudio), dingAfter);
    ui->currentItem->SetGlow(true);
    TxUtility::PlayClipSafe(ding);
    Beckon(true);
}

// A touch ends the tutorial's wait, replays the word, or, if no replay is possible, only rattles
// the book. The last case returns before the click sound.
void m4g01g02::OnClickItem() {
    if (!ui->currentItem) return;
    if (inTutorial) OnUserInputFinished();
    else if (Replay(DelayedSayItem())) ui->currentItem->ShowHideEar(false);
    else return Rattle(Book());
    PlaySharedAudioClip(Clips::shared_sfx_magic_select);
}

Task m4g01g02::DelayedSayItem() {
    co_await Seconds(repeatsWord);
    TxUtility::PlayClipSafe(WordClip(currentItem.word));
}

/// A touch while nobody asks changes nothing about an answer that was already judged.
void m4g01g02::OnClickShelf(Shelf shelf) {
    if (!IsAwaitingAnswer()) return Rattle(*On(shelf).label);
    PlaySharedAudioClip(Clips::shared_sfx_magic_select);
    // Stored first, because AnalyzePlayerResponse reads it once the input is finished.
    lastClickedShelf = shelf;
    OnUserInputFinished();
}

TxGameBase::AnalyzedResponse m4g01g02::AnalyzePlayerResponse() {
    // When time is up, lastClickedShelf may still hold the choice of an earlier task, so the clock
    // has a say as well.
    return {.playerAnswerCorrect = !gameUi->p_clock_timeisup() && lastClickedShelf == RightShelf()};
}

// All cases end with the word on its correct shelf. After a wrong answer it first goes to the
// shelf that was touched, and only then does the correct one glow.
Task m4g01g02::ShowFeedback() {
    Shelf right = RightShelf();
    Beckon(false);
    ui->currentItem->ShowText(true);
    if (gameUi->p_clock_timeisup()) {
        gameUi->SetFaces(false, 3);
        ui->currentItem->ShowText(true, true);
        Glow(right);
        co_await Seconds(1);
    } else {
        Glow(lastClickedShelf);
        // Runs beside the moves below, so the faces react three seconds after the answer, wherever
        // the item is by then.
        Start(DelayedKidResponse(playerResponse.playerAnswerCorrect));
        if (playerResponse.playerAnswerCorrect) AddCoin();
        else {
            co_await On(lastClickedShelf).MoveItem(ui->currentItem, true);
            co_await Seconds(1);
            On(lastClickedShelf).ShowHideLabelGlow(false);
            Glow(right);
            co_await Seconds(1);
        }
    }
    co_await On(right).MoveItem(ui->currentItem);
    ui->currentItem->ShowText(true, true);
    if (ShownLevel() <= 2) {
        // Gives the text shown just above one frame before it is aligned.
        co_await NextFrame();
        ui->currentItem->AlignTextToWordPart();
    }
}

Task m4g01g02::DelayedKidResponse(bool happy) {
    co_await Seconds(friendsAnswer);
    ui->currentItem->ShowText(true, true);
    gameUi->SetFaces(happy, 3);
}

Cells m4g01g02::AddCustomDataForDataSave() {
    return {
        {"task_item", currentItem.word},
        {"task_itemLevel", std::to_string(currentItem.itemLevel)},
        {"task_type", currentItem.itemCategory},
        {"correct_response", currentItem.itemCategory},
        {"response", gameUi->p_clock_timeisup() ? "" : Target(lastClickedShelf)},
    };
}

void m4g01g02::CheckForCoachingTrigger() {
    TxCoachingManager::NextRound();
    if (mode == M4G01G02Mode::M4G01) Coach(Trigger::i_txs_ie_i);
    else Coach(ShownLevel() <= 3 ? Trigger::i_txs_stsp01 : Trigger::i_txs_stsp02);
}

Task m4g01g02::ResetTaskView() {
    // ShowFeedback leaves the correct shelf glowing, so it is cleared here before the next word.
    for (Shelf shelf : {Shelf::Left, Shelf::Right}) On(shelf).ShowHideLabelGlow(false);
    co_await Seconds(1);
}

Task m4g01g02::ShowRewardSequence() {
    ui->ShowHideShelfes(false);
    gameUi->SetFaces(true, 8, true);
    co_await Heard(PlaySharedAudioClip(Clips::shared_winninggame));
    TxUtility::PlayClipSafe(sfxRewardMagic);
    // The count goes up first, so the first reward passes 1.
    ui->ShowHideDestroyedBackground(++rewardCount, 3);
    co_await Seconds(5);
    co_await Heard(PlaySharedAudioClip(Clips::shared_sfx_rewardapplause));
    // The shelves are emptied only after the applause, long after they were told to hide.
    ui->ResetShelfsToEmtpy();
}
