/*
 * Runs the sum game round by round: a sum from the block is presented, the typed answer is
 * gathered and judged, the round is saved, and the door and at times the chest answer it. The
 * front of m_rounds is the sum in play until Reward pops it, so whatever reads it has to run
 * before that. Key clicks only queue digits in m_input, and TakeAnswer feeds them to answer once a
 * frame. The tutorials skip that queue and write the example into answer themselves.
 */
#include "games/math_training/fact_memory/fact_memory.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(Game_11_FME)
COMPONENT(Game_18_FME2)

using math_training::fact_memory::Answer;
using math_training::fact_memory::Sum;
using Verdict = FactMemoryView::Verdict;

namespace {

// Seconds.
constexpr float beforeSum = 1.5f, beforeClock = 0.5f;
constexpr float betweenSpoken = 0.63f;  // numbers, when Tobix says the example
constexpr float beforeDoorOpens = 1.95f, beforeDoorSticks = 1.5f, doorMoves = 1.2f, withoutChest = 0.5f;
constexpr float betweenRounds = 3, afterLastRound = 8;

// With a block size of 16 the bar is 13.6, so 14 coins reach it and 13 do not.
constexpr float rubyShare = 0.85f;  // of the level controller's block

}  // namespace

FactMemory::FactMemory(const Settings& settings)
    : TrainingGame({.nextRoundAfter = betweenRounds, .completesTweens = false, .waitsForCoaching = !settings.speaks}),
      settings(settings), generator(settings.speaks) {}

void FactMemory::Begin() {
    pTobixButton->Button_Click.Add(this, [this] { answer.Confirm(); });
    p_script_keyboard->UserClicked.Add(this, [this](StoneKeyboard&, const MyEventArgs& key) {
        // A click outside the answering time is dropped here, so it can't turn up in a later
        // answer.
        if (IsWaitingForAnswer()) m_input.push_back(key.Number);
    });
    p_script_keyboard->Open(false);
    pTobixButton->Enabled(false);
    GenerateBlock();
}

// ---- the tutorials

Task Game_11_FME::TutorialSteps() {
    co_await Mark();
    ShowExample();
    co_await Mark();
    AskForExample();
    co_await Mark();
    view->TweenLens(0);
    view->SpawnBoxes(example);
    // The 4 is the example's left number written out, so it has to change along with the example.
    TutorialHandCursor::instance->MoveToTransform(p_script_keyboard->KeyOf(4).object(), 1, 34, 16);
    co_await Mark();
    TypeExample(0);
    co_await Mark();
    for (int field : {1, 2}) {
        view->TweenLens(field);
        Object& key = p_script_keyboard->KeyOf(example.Numbers()[field]).object();
        TutorialHandCursor::instance->MoveToTransform(key, 0.8f, 34, 16);
        co_await Seconds(1);
        TypeExample(field);
        co_await Seconds(1);
    }
    view->TweenLens(Answer::noLens);
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    pTobixButton->Enabled(true);
    Tween(ScaleTo(pTobixButton->object(), pTobixButton->object().Scale() * 2), {.time = 1, .loops = 2});
    co_await Mark();
    co_await RewardExample();
    co_await Mark();
}

Task Game_18_FME2::TutorialSteps() {
    co_await Mark();
    ShowExample();
    // Say returns at once, so the voice runs on beside the steps that follow.
    Say(example);
    co_await Mark();
    AskForExample();
    co_await Mark();
    view->TweenLens(0);
    co_await Seconds(9);
    view->TweenLens(Answer::noLens);
    co_await Mark();
    view->SpawnBoxes(example);
    for (int field : {0, 1, 2}) {
        TypeExample(field);
        co_await Seconds(betweenSpoken);
    }
    co_await Mark();
    co_await RewardExample();
    co_await Mark();
}

void FactMemory::ShowExample() { view->calculation->ShowSum(example); }

void FactMemory::AskForExample() {
    view->BlowSumAway();
    view->answer->ShowSigns(example);
    answer = {example};
    p_script_keyboard->Open(true);
}

// Writes the digit straight into the answer's string, without Answer::Type. One key is pushed for
// a field, so the example's numbers have to be single digits.
void FactMemory::TypeExample(int field) {
    int digit = example.Numbers()[field];
    p_script_keyboard->KeyOf(digit).PushForShow();
    answer.m_cleanNumberStrings[field] = std::to_string(digit);
    view->ShowTyped(answer);
}

Task FactMemory::RewardExample() {
    ShowExample();
    React(true);
    door->DoorOpen();
    p_audio_source->Play();
    co_await Seconds(3);
    door->DoorClose();
}

void FactMemory::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    p_audio_source->Stop();
    if (calcSpeeker) {
        calcSpeeker->Stop();
        // A stopped Talk never reaches its last lines, so the notes are turned off here, and the
        // fade to "idle" is left to the watchers' loop below.
        StopTask<&FactMemory::Talk>();
        notes->emits = false;
    }
    for (auto& watcher : watchers) watcher->Fade("idle");
    door->Reset();
    view->Clear();
    HideLenses();
    p_script_keyboard->Open(false);
    pTobixButton->Enabled(false);
}

// ---- a round

void FactMemory::GenerateBlock() {
    // The level is read once for each block, so a change of level shows from the next block on.
    taskLevel = m_block->m_level();
    m_rounds = generator.GenerateBlock(taskLevel);
}

Task FactMemory::Round() {
    if (m_rounds.empty()) GenerateBlock();
    gameUi->Clock_SetTimer(m_rounds.front().p_editingTime);
    co_await Present();
    co_await TakeAnswer();
    Judge();
    co_await Seconds(settings.showsResult);

    // Judge looked at the digits alone. Once the time has run out the answer counts as wrong for
    // the reward, whatever the fields hold.
    if (gameUi->p_clock_timeisup()) m_player_correct = false;
    if (!settings.speaks) CheckForCoachingTrigger();
    SaveRound();
    co_await Reward();
    if (GameTimeLeft() <= 0) co_await Seconds(afterLastRound);
}

Task FactMemory::Present() {
    const auto round = m_rounds.front();
    if (!settings.speaks) view->calculation->ShowSigns(round);
    co_await Seconds(beforeSum);
    if (round.p_visual) {
        view->calculation->ShowSum(round);
        view->calculation->Highlight();
        Sound::PlayOnce(p_audio_showCalc[Random().Index(int(p_audio_showCalc.size()))], round.p_audio ? 0.25f : 0.8f);
    }
    if (settings.speaks) Log("Audio? {}", round.p_audio ? "True" : "False");
    // Working out this time also starts the speech. The longer of the two counts: 4 seconds to
    // look and 5 of speech make 5.
    co_await Seconds(std::max(round.p_displayTime, round.p_audio ? Say(round) : 0));
    if (round.p_visual) view->BlowSumAway();
}

float FactMemory::Say(const Sum& sum) {
    float seconds = calcSpeeker->PlayCalculationAsAudio(sum.Text());
    Start(Talk(seconds));
    return seconds;
}

Task FactMemory::Talk(float seconds) {
    keeper->Fade("talk");
    notes->emits = true;
    co_await Seconds(seconds);
    notes->emits = false;
    keeper->Fade("idle");
}

Task FactMemory::TakeAnswer() {
    // The new answer is not clicked yet, which makes IsWaitingForAnswer true. This has to come
    // before ActivateLens, which does nothing while no answer is awaited.
    answer = {.sum = m_rounds.front(), .keepsZero = !settings.speaks, .m_playerClicked = false};
    m_input.clear();
    view->answer->ShowSigns(answer.sum);
    view->SpawnBoxes(answer.sum);
    ActivateLens(0);
    p_script_keyboard->Open(true);
    // Keys already count during this pause: their digits queue up and are taken in the first frame
    // of the loop.
    co_await Seconds(beforeClock);

    gameUi->Clock_StartTimer();
    // Input is handled before the clock is looked at, so digits clicked just before the time runs
    // out still get into the fields.
    do {
        co_await NextFrame();
        ManageInput();
    } while (IsWaitingForAnswer() && !gameUi->p_clock_timeisup());
    gameUi->Clock_StopTimer();

    // Also needed when the clock ended the loop: from here on keys and lens calls are ignored.
    answer.m_playerClicked = true;
    HideLenses();
    p_script_keyboard->Open(false);
    pTobixButton->Enabled(false);
}

void FactMemory::ManageInput() {
    if (m_input.empty()) return;
    int lens = answer.activeLens;
    for (int digit : std::exchange(m_input, {})) answer.Type(digit);
    if (answer.activeLens != lens) view->TweenLens(answer.activeLens);
    view->ShowTyped(answer);
    // A right answer confirms itself; a wrong one waits for the button or the clock.
    if (answer.IsRight()) answer.Confirm();
    pTobixButton->Enabled(answer.IsFilled());
}

void FactMemory::ActivateLens(int field) {
    if (!IsWaitingForAnswer() || field == answer.activeLens || field < 0 || field > 2) return;
    view->TweenLens(answer.activeLens = field);
}

// Does not ask whether an answer is awaited, because TakeAnswer calls it after the answer is
// closed.
void FactMemory::HideLenses() { view->TweenLens(answer.activeLens = Answer::noLens); }

// ---- what comes of it

void FactMemory::Judge() {
    m_player_correct = answer.IsRight();
    view->ShowSolution(answer.sum);
    view->ColorizeResultLine(m_player_correct ? Verdict::Right : Verdict::Wrong);
    ShowFaces(m_player_correct);
    React(m_player_correct);
}

void FactMemory::React(bool right) {
    door->Stir(right);
    for (auto& watcher : watchers) watcher->Play(right ? "happy" : "sad");
}

void FactMemory::CheckForCoachingTrigger() {
    if (!SendCommonTriggers()) return;
    // Asked before the fill, which changes what the fields hold; the two checks after it see
    // zeroes in the empty fields.
    if (answer.LacksADigit()) TxCoachingManager::SendTrigger(Trigger::ga04_EnterBothNumbersFor10OrHigher);
    answer.FillEmtpyFieldsWithZeroes();
    if (answer.WrongFields() == 1) TxCoachingManager::SendTrigger(Trigger::ga01_close);
    if (answer.HasTheRightNumbers()) TxCoachingManager::SendTrigger(Trigger::spa02_Game_11_wrongOrder);
}

void FactMemory::SaveRound() {
    const auto& round = m_rounds.front();
    if (settings.speaks) answer.FillEmtpyFieldsWithZeroes();
    int left = answer.Number(0, -1), center = answer.Number(1, -1), right = answer.Number(2, -1);
    Cells columns{
        {"number_left", round.p_valueL},
        {"number_center", round.p_valueM},
        {"number_right", round.p_valueR},
        {"response_left", left},
        {"response_center", center},
        {"response_right", right},
        {"accurate_left", left == round.p_valueL},
        {"accurate_center", center == round.p_valueM},
        {"accurate_right", right == round.p_valueR},
    };
    if (settings.speaks) columns.insert(columns.begin(), {{"audio", round.p_audio}, {"visual", round.p_visual}});
    DataSave(std::move(columns));
}

Task FactMemory::Reward() {
    co_await Seconds(m_player_correct ? beforeDoorOpens : beforeDoorSticks);
    if (m_player_correct) {
        door->DoorOpen();
        keeper->Play("happy");
    } else {
        door->DoorStuck();
    }
    co_await Seconds(doorMoves);

    if (m_player_correct) {
        m_roundCoins++;
        AddCoin();
    }
    view->Clear();
    // From here on the round is gone. An empty deque means that the block is done, and the next
    // Round fills it again.
    m_rounds.pop_front();
    bool endsBlock = m_rounds.empty();
    if (endsBlock) chest->ChestSpawn(m_roundCoins);
    co_await Seconds(endsBlock ? settings.chestComes : withoutChest);

    // Read before AddRound, so that the chest compares with the last block whatever AddRound
    // changes.
    int winsLastBlock = m_block->m_playerWinsLastBlock;
    AddRound();
    if (endsBlock) OpenChest(winsLastBlock);
    co_await Seconds(endsBlock ? settings.chestOpens : withoutChest);

    if (door->IsOpen()) door->DoorClose();
    view->ColorizeResultLine(Verdict::None);
    if (chest->IsOut()) chest->Start(chest->ChestKill());
}

// A ruby needs the share in this block and in the last one; a single strong block is not enough.
// The count of coins goes back to 0 here for the next block.
void FactMemory::OpenChest(int winsLastBlock) {
    int coins = std::exchange(m_roundCoins, 0);
    float forRuby = rubyShare * m_block->m_blockSize;
    chest->ChestOpen(coins, winsLastBlock >= forRuby && coins >= forRuby);
}
