#include "games/reading/shelves/shelves.h"
#include "app/sound/voice.h"
#include "app/utility.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/player.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g01g02)
COMPONENT(m4g01g02_place)

namespace {

constexpr int perShelf = 6;    // words in a block
constexpr int longestRow = 4;  // that belong on the same shelf

/// Which levels of the word list a level of M4G01 takes, from the first to the last.
struct WordLevels {
    int ieFirst, ieLast, iFirst, iLast;
};
constexpr WordLevels levels[] = {
    {1, 1, 1, 1}, {1, 2, 2, 3}, {2, 2, 4, 4}, {3, 4, 5, 6}, {5, 5, 7, 7}, {6, 6, 8, 8},
};

int LongestSimilarItemRow(const std::deque<TaskItem>& items) {
    int longest = 0, row = 0;
    std::string categories;
    for (size_t i = 0; i < items.size(); i++) {
        row = i > 0 && items[i].itemCategory == items[i - 1].itemCategory ? row + 1 : 1;
        longest = std::max(longest, row);
        categories += "  " + items[i].itemCategory;
    }
    Log("LongestSimilarItemRow: {}   {}", longest, categories);
    return longest;
}

std::string ClipOfScene(const std::string& ending) {
    return "txs/sfx/games/additional/" + Scenes::ActiveName() + ending;
}

}  // namespace

void m4g01g02::Created() {
    taskStart = LocalizationManager::GetClip(ClipOfScene("_start"));
    if (mode == M4G01G02Mode::M4G02) taskLevel5Start = LocalizationManager::GetClip(ClipOfScene("_tasklevel5start"));
}

std::string m4g01g02::Target(Shelf shelf) const {
    bool isLeft = shelf == Shelf::Left;
    return mode == M4G01G02Mode::M4G01 ? isLeft ? "ie" : "i" : isLeft ? "stsp" : "sch";
}

Task m4g01g02::Heard(std::shared_ptr<const SoundClip> clip, float pause) {
    co_await Seconds((clip ? clip->length : 0) + pause);
}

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
    playInstruction = true;
    ui->ResetUi();
    ui->SpawnNewShelfItem(isFirst ? "Riese" : "Spiel");

    co_await Mark();
    LocalizationManager::Pause();
    hand->MoveToTransformAndStartClickLoop(ui->currentItem->object(), 1);
    ui->currentItem->ShowHideEar(true);
    ui->invitation->Show();
    inTutorial = true;
    co_await WaitForUserInput(false);
    inTutorial = false;
    ui->invitation->Hide();
    ui->currentItem->ShowHideEar(false);

    LocalizationManager::Resume();
    hand->HideCursorToBottomOfScreen();
    ui->ShowHideLabels(false);
    ui->ShowHideShelfes(true);
    co_await Mark();
    LocalizationManager::Pause();
    On(firstShown).ShowHideLabel(true);
    Glow(firstShown);
    co_await Seconds(1);
    LocalizationManager::Resume();
    On(firstShown).ShowHideLabelGlow(false);
    co_await Mark();
    On(secondShown).ShowHideLabel(true);
    Glow(secondShown);
    co_await Seconds(1);
    On(secondShown).ShowHideLabelGlow(false);

    co_await Mark();
    LocalizationManager::Pause();
    hand->MoveToTransform(*On(Shelf::Left).label, 1);
    co_await Seconds(1.5f);
    hand->ClickAnimation(true);
    ui->currentItem->ShowText(true);
    Start(On(Shelf::Left).MoveItem(ui->currentItem));
    co_await Seconds(1.5f);
    ui->currentItem->ShowText(true, true);
    LocalizationManager::Resume();
    hand->HideCursorToBottomOfScreen();

    co_await Mark();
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
    StopTask("MoveItem");
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    ui->ResetUi();
    ui->ShowHideLabels(true);
    ui->ShowHideStorm(false);
    ui->invitation->Hide();
    inTutorial = false;
}

// ---- the tasks

void m4g01g02::GenerateTaskBlock() {
    if (!currentBlockItems.empty()) return;
    int level = TxsBlockController::instance->CurrentLevel();
    WordLevels range{level + 1, level + 1, level + 1, level + 1};
    if (mode == M4G01G02Mode::M4G01) range = levels[level];
    auto add = [&](Shelf shelf, int first, int last) {
        std::vector<TaskItem> pool;
        for (const TaskItem& item : allItems)
            if (item.itemCategory == Target(shelf) && item.itemLevel >= first && item.itemLevel <= last)
                pool.push_back(item);
        if (pool.size() < perShelf)
            LogError("Level {} has only {} words with '{}'", level + 1, pool.size(), Target(shelf));
        for (int i = 0; i < perShelf && !pool.empty(); i++) currentBlockItems.push_back(Random().Take(pool));
    };
    add(Shelf::Left, range.ieFirst, range.ieLast);
    add(Shelf::Right, range.iFirst, range.iLast);

    for (int tries = 0; tries < 1000; tries++) {
        Random().Shuffle(currentBlockItems);
        if (currentBlockItems.front().word == currentItem.word) continue;  // it was the last one before
        if (LongestSimilarItemRow(currentBlockItems) <= longestRow) return;
    }
    LogError("Impossible!");
}

Task m4g01g02::ShowTask() {
    if (ui->shelfesHidden) {
        ui->ShowHideShelfes(true);
        co_await Seconds(2);
    }
    if (taskLevel5Start && ShownLevel() >= 5 && std::exchange(playLevel5Instruction, false)) {
        co_await Seconds(2);
        co_await Heard(TxUtility::PlayClipSafe(taskLevel5Start), 1);
    }
    if (std::exchange(playInstruction, false)) co_await Heard(TxUtility::PlayClipSafe(taskStart));
    co_await CallOut();
    ui->currentItem->SetGlow(true);
    if (isSortedEarly) co_return;
    TxUtility::PlayClipSafe(ding);
    Beckon(true);
    Start(AskAgain());
}

/// For who has forgotten what the shelves are for, or can't read their labels yet.
Task m4g01g02::AskAgain() {
    co_await Seconds(8);
    LocalizationManager::Play(ClipOfScene("_start"));
    co_await Until([] { return !LocalizationManager::IsPlayingOrPaused(); });
    co_await Seconds(0.3f);
    SayItem();
}

/// The child has made up its mind, or asks for the word itself.
void m4g01g02::StopAsking() {
    StopTask("AskAgain");
    LocalizationManager::Stop();
}

/// For who was wrong or knew no answer: the word once more, and why it belongs where the book now goes.
Task m4g01g02::Explain() {
    co_await Seconds(1.6f);  // the friends are still comforting
    co_await Heard(SayItem(), 0.3f);
    std::string reason = RightShelf() == Shelf::Left ? "_left" : "_right";
    if (currentItem.itemCategory == "stsp")
        reason += LowerCase(currentItem.word).find("sp") == reason.npos ? "_t" : "_p";
    co_await Heard(TxUtility::PlayClipSafe(LocalizationManager::GetClip(ClipOfScene(reason))));
}

/// Who sorts the book meanwhile has its answer judged as soon as the word was heard.
Task m4g01g02::CallOut() {
    isCalledOut = true;
    isSortedEarly = false;
    ui->SpawnNewShelfItem(currentItem.word);
    co_await Heard(TxUtility::PlayClipSafe(TaskItem::GetClip(TxResource::items, currentItem.itemAudio)));
    for (float pause = 1; pause > 0 && !isSortedEarly; pause -= FrameTime()) co_await NextFrame();
    isCalledOut = false;
    if (isSortedEarly) After(0.1f, [this] { OnUserInputFinished(); });
}

void m4g01g02::OnClickItem() {
    if (!IsWaitingForInput() || repeatItemCount > 0) {
        if (ui->currentItem) Rattle(ui->currentItem->object());
        return;
    }
    PlaySharedAudioClip(Clips::shared_sfx_magic_select);
    if (inTutorial) return OnUserInputFinished();
    repeatItemCount = 1;
    StopAsking();
    ui->currentItem->ShowHideEar(false);
    Start(DelayedSayItem());
}

Task m4g01g02::DelayedSayItem() {
    co_await Seconds(1.2f);
    SayItem();
}

std::shared_ptr<const SoundClip> m4g01g02::SayItem() {
    return TxUtility::PlayClipSafe(TaskItem::GetClip(TxResource::items, currentItem.word));
}

/// The answer to a touch that changes nothing.
void m4g01g02::Rattle(Object& touched) {
    if (!Tweens::IsTweened(touched)) Tween(PunchTurn(touched, {0, 0, 4}, 5), {.time = 0.6f});
}

/// A touch while nobody asks changes nothing about an answer that was already judged.
void m4g01g02::Sort(Shelf shelf) {
    if (!CanBeSorted()) return Rattle(*On(shelf).label);
    lastClickedShelf = shelf;
    isSortedEarly = isCalledOut;
    if (!isCalledOut) {
        PlaySharedAudioClip(Clips::shared_sfx_magic_select);
        return OnUserInputFinished();
    }
    On(shelf == Shelf::Left ? Shelf::Right : Shelf::Left).ShowHideLabelGlow(false);
    Glow(shelf);
}

TxGameBase::AnalyzedResponse m4g01g02::AnalyzePlayerResponse() {
    return {.playerAnswerCorrect = !gameUi->p_clock_timeisup() && lastClickedShelf == RightShelf()};
}

Task m4g01g02::ShowFeedback() {
    Shelf right = RightShelf();
    StopAsking();
    Beckon(false);
    ui->currentItem->ShowText(true);
    if (gameUi->p_clock_timeisup()) {
        gameUi->SetFaces(false, 3);
        ui->currentItem->ShowText(true, true);
        Glow(right);
        co_await Seconds(1);
    } else {
        Glow(lastClickedShelf);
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
    TaskHandle reason;
    if (!playerResponse.playerAnswerCorrect) reason = Start(Explain());
    co_await On(right).MoveItem(ui->currentItem);
    ui->currentItem->ShowText(true, true);
    if (ShownLevel() <= 2) {
        co_await NextFrame();
        ui->currentItem->AlignTextToWordPart();
    }
    co_await Until([reason] { return !reason.IsRunning(); });
}

Task m4g01g02::DelayedKidResponse(bool happy) {
    co_await Seconds(3);
    ui->currentItem->ShowText(true, true);
    gameUi->SetFaces(happy, 3);
}

Cells m4g01g02::AddCustomDataForDataSave() {
    return {{"task_item", currentItem.word},
            {"task_itemLevel", std::to_string(currentItem.itemLevel)},
            {"task_type", currentItem.itemCategory},
            {"correct_response", currentItem.itemCategory},
            {"response", gameUi->p_clock_timeisup() ? "" : Target(lastClickedShelf)}};
}

void m4g01g02::CheckForCoachingTrigger() {
    TxCoachingManager::NextRound();
    TxGameBase::CheckForCoachingTrigger();  // no answer, or one without listening
    if (playerResponse.playerAnswerCorrect || gameUi->p_clock_timeisup() || gameUi->Clock_GetTimeTakenInMs() < 1000)
        return;
    TxCoachingManager::SendTrigger(mode == M4G01G02Mode::M4G01 ? Trigger::i_txs_ie_i
                                   : ShownLevel() <= 3         ? Trigger::i_txs_stsp01
                                                               : Trigger::i_txs_stsp02);
}

Task m4g01g02::ResetTaskView() {
    for (Shelf shelf : {Shelf::Left, Shelf::Right}) On(shelf).ShowHideLabelGlow(false);
    repeatItemCount = 0;
    co_await Seconds(1);
}

Task m4g01g02::ShowRewardSequence() {
    ui->ShowHideShelfes(false);
    gameUi->SetFaces(true, 8, true);
    co_await Heard(PlaySharedAudioClip(Clips::shared_winninggame));
    TxUtility::PlayClipSafe(sfxRewardMagic);
    ui->ShowHideDestroyedBackground(++rewardCount, 3);
    co_await Seconds(5);
    co_await Heard(PlaySharedAudioClip(Clips::shared_sfx_rewardapplause));
    ui->ResetShelfsToEmtpy();
}

// ---- pulling a book to a shelf

void m4g01g02_place::DragBegan(const Press&) {
    book = &game->ui->currentItem->object();
    start = book->Position();
}

void m4g01g02_place::Dragged(const Press& press) {
    if (book && game->CanBeSorted()) book->Position(start + Vec3(press.place - press.begin));
}

void m4g01g02_place::DragEnded(const Press& press) {
    if (!book || !game->CanBeSorted()) return;
    using Shelf = m4g01g02::Shelf;
    for (auto [shelf, rack] : {std::pair{Shelf::Left, game->ui->shelfLeft}, {Shelf::Right, game->ui->shelfRight}})
        if (rack->Need<Rectangle>().Contains(press.pixels)) return game->Sort(shelf);
    Tween(MoveTo(*book, start), {.time = 0.3f});
}

// ---- who plays it in trial runs

Object* m4g01g02::Answer(bool right) const {
    if (inTutorial) return &ui->currentItem->object();
    return &On((RightShelf() == Shelf::Left) == right ? Shelf::Left : Shelf::Right).object();
}

class m4g01g02_Player : public Player {
    Task Play() override {
        auto& game = Need<m4g01g02>();
        if (!game.IsWaitingForInput()) co_return;
        co_await Seconds(1.5f);
        co_await Tap(game.Answer(AnswersRight()));
    }
    SCENE_VALUES(m4g01g02_Player, Player)
};
COMPONENT(m4g01g02_Player)
