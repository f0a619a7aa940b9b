/*
 * Runs an N-back game in which clouds flash and the player says whether the newest equals the one
 * N flashes before. Round brings the clouds, flashes until enough have been seen, asks, and judges
 * the answer; its result decides how the next round begins. The flashes come from two blocks of
 * equal length, the current one and the one before, through an index that may be negative.
 * m_cloudsPlayed holds what has been seen, and a question needs more than N entries in it.
 */
#include "games/math_training/clouds/clouds.h"
#include "app/sound/voice.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(Game_5_NB1)

using namespace math_training::clouds;

namespace {

// Seconds.
constexpr float cloudsArrive = 2, cloudsAreBlownAway = 8.5f, beforeFlash = 0.5f, showsNewNumber = 2;
constexpr float flashToFlash = 4, flashToQuestion = 1, forAnswer = 15, showsResult = 1;

// The values are used as indices into the view's clouds, so their order must match the order
// there.
enum CloudName { sheep, heart, rabbit, snail, whale };  // as the voice calls them

}  // namespace

void Game_5_NB1::Begin() {
    pScriptTobixButtonYes->Button_Click.Add(this, [this] { saidYes = true; });
    pScriptTobixButtonNo->Button_Click.Add(this, [this] { saidYes = false; });
    EnableButtons(false);
    m_currentClouds = DrawAnyBlock(m_block->m_blockSize, view->CloudCount());  // for the first one to look back to
    GenerateBlock();
}

// ---- the tutorial

Task Game_5_NB1::TutorialSteps() {
    view->ShowLongRainbow();
    co_await Mark();
    view->TweenCloudsIn();
    PauseVoice(2);
    co_await Mark();
    view->Flash(rabbit);
    PauseVoice(2);
    co_await Mark();
    p_script_sun->NumberChange(1);
    co_await Mark();
    Tween({ScaleTo(ButtonFor(true), 2), ScaleTo(ButtonFor(false), 2)}, {.time = 0.66f, .loops = 2});
    co_await Mark();
    // With N = 1, the sheep has nothing to be compared with, the first whale differs from it, and
    // the second whale matches the first.
    co_await Demonstrate(sheep, 1, 1.5f);
    co_await Demonstrate(whale, 1, 1.5f, false);
    co_await Demonstrate(whale, 1, 1.5f, true);
    co_await Mark();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    // The trail starts again from its first picture, since the next examples compare over two
    // flashes instead of one.
    view->ClearTrail();
    view->TweenCloudsOut();
    co_await Mark();
    p_script_sun->NumberChange(2);
    co_await Mark();
    view->TweenCloudsIn();
    co_await Demonstrate(sheep, 2, 2);
    co_await Demonstrate(heart, 2, 2);
    co_await Demonstrate(sheep, 2, 2, true);
    co_await Demonstrate(whale, 2, 2, false);
    co_await Mark();
    view->TweenCloudsOut();
}

/// A flash at the next mark, for which the voice waits. Then the hand shows the answer, if there is one.
Task Game_5_NB1::Demonstrate(int cloud, int n, float seconds, std::optional<bool> answer) {
    co_await Mark();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    view->Flash(cloud);
    view->AddToTrail(cloud, n);
    PauseVoice(seconds);
    if (!answer) co_return;
    // The voice goes on after the given seconds, and the hand follows one second later.
    co_await Seconds(seconds + 1);
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(ButtonFor(*answer), 1, 25, -25);
}

void Game_5_NB1::PauseVoice(float seconds) {
    LocalizationManager::Pause();
    LocalizationManager::ResumeDelayed(seconds);
}

void Game_5_NB1::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    view->EndTutorial();
    p_script_sun->NumberChange(0);
    p_script_sun->SunFace(Sun::SunStatus::None);
    // Whatever was played before, the clouds come as for the first round.
    m_targetNum = 0;
    m_cloudsPlayed.clear();
    m_roundStatus = RoundStatus::First;
}

// ---- the flashes

/// A new level counts only from here on.
void Game_5_NB1::GenerateBlock() {
    taskLevel = m_block->m_level();
    Log("GenerateBlock LEVEL: {}", taskLevel);
    // Kept because the first N flashes of the new block are compared with the end of this one.
    m_lastClouds = m_currentClouds;
    m_currentClouds = DrawBlock(m_lastClouds, taskLevel + 1, view->CloudCount());
}

// Position -1 is the last flash of the block before. The index grows by one per flash, so the end
// is met exactly at the block's size; then a new block is drawn and the index restarts at 0, which
// the caller moves on to 1.
int Game_5_NB1::GetBlockData(int position) {
    Log("GetBlockData");
    int size = int(m_currentClouds.size());
    if (position < 0) return m_lastClouds[size + position];
    if (position < size) return m_currentClouds[position];
    GenerateBlock();
    m_cloudsIndex = 0;
    return m_currentClouds[0];
}

// ---- a round

Task Game_5_NB1::Round() {
    co_await BringClouds();
    // Only a changed N is announced and waited for. A block that is drawn in the middle of a round
    // changes taskLevel at once, but m_targetNum keeps its value until the next round, so the open
    // question is judged by the N on the sun.
    if (m_targetNum != taskLevel + 1) {
        m_targetNum = taskLevel + 1;
        p_script_sun->NumberChange(m_targetNum);
        co_await Seconds(showsNewNumber);
    }
    co_await Seconds(beforeFlash);
    co_await FlashUntilQuestion();
    co_await Ask();

    bool inTime = !gameUi->p_clock_timeisup();
    // An empty saidYes equals neither true nor false, so no answer is never right.
    m_player_correct = inTime && saidYes == IsTarget();
    m_roundStatus = m_player_correct ? RoundStatus::AfterRight : RoundStatus::AfterWrong;
    // The happy face gives way to the number by itself. The sad one stays until the sun blows at
    // the start of the next round. When time runs out, no face is shown.
    if (m_player_correct) p_script_sun->SunFace(Sun::SunStatus::Happy, 1.5f);
    else if (inTime) p_script_sun->SunFace(Sun::SunStatus::Sad);
    ShowVerdict();
    CheckForCoachingTrigger();
    SaveRow();
    AddRound();
    co_await Seconds(showsResult);
}

/// At first and after a mistake, the flashes begin N before the next one that is asked about.
Task Game_5_NB1::BringClouds() {
    if (m_roundStatus == RoundStatus::First) {
        view->MoveCloudsIn(cloudsArrive);
        // With N = 2 the flashes begin at -2 and -1, and the first question is about position 0.
        m_cloudsIndex = -(taskLevel + 1);
        co_await Seconds(cloudsArrive);
    } else if (m_roundStatus == RoundStatus::AfterWrong) {
        view->BlowCloudsAway();
        m_cloudsPlayed.clear();
        // The index already points past the flash that was asked about. With N = 2 and a mistake
        // at position 5 it is 6 and goes back to 4: 4 and 5 flash again, and 6 is the next
        // question.
        m_cloudsIndex -= m_targetNum;
        co_await Seconds(cloudsAreBlownAway);
    }
}

Task Game_5_NB1::FlashUntilQuestion() {
    // The wait stands in the loop's step, so it falls between flashes and not after the one that
    // is asked about.
    for (;; co_await Seconds(flashToFlash)) {
        m_cloudsPlayed.push_back(GetBlockData(m_cloudsIndex));
        m_cloudsIndex++;
        view->Flash(m_cloudsPlayed.back());
        // Keeps at most one block's length of flashes. The block must therefore be longer than N,
        // or the loop would not reach a question.
        if (m_cloudsPlayed.size() > m_currentClouds.size()) m_cloudsPlayed.erase(m_cloudsPlayed.begin());
        if (int(m_cloudsPlayed.size()) > m_targetNum) co_return;
    }
}

/// A key that is held at the flash answers, too.
Task Game_5_NB1::Ask() {
    // Must come before the first reading of the keys, or the answer of the last round would count
    // again.
    saidYes.reset();
    ReadKeys();
    co_await Seconds(flashToQuestion);
    Sound::PlayOnce(p_audio_dubistdran);
    StartClock(forAnswer);
    EnableButtons(true);
    ReadKeys();
    co_await NextFrame();
    co_await AnswerOrTimeUp([this] {
        ReadKeys();
        return saidYes.has_value();
    });
    EnableButtons(false);
}

void Game_5_NB1::ReadKeys() {
    // With both keys held, J wins, as it is read last.
    if (Input::IsDown(Key::F)) saidYes = true;
    if (Input::IsDown(Key::J)) saidYes = false;
}

void Game_5_NB1::EnableButtons(bool enabled) {
    pScriptTobixButtonYes->Enabled(enabled);
    pScriptTobixButtonNo->Enabled(enabled);
}

void Game_5_NB1::SaveRow() {
    auto newest = m_cloudsPlayed.rbegin();
    Cells columns{
        {"nback", NBack()},
        {"target", *newest},
        {"stimulus", fmt::to_string(fmt::join(newest, newest + m_targetNum + 1, ","))},
        {"response", saidYes.value_or(false)},
    };
    DataSave(columns, {}, float(gameUi->Clock_GetTimeTakenInMs()));
}
