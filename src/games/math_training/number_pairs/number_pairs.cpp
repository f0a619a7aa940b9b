/*
 * Runs the tutorial and the answering of a task for both builds of the game, which supply the
 * tubes and the pouring. TakeAnswer opens the input and waits; Choose, called by the build when a
 * tube is picked, closes it again and so ends the wait. The target set here is read when tubes are
 * made, so it has to be set before them.
 */
#include "games/math_training/number_pairs/number_pairs.h"
#include "engine/drawing/camera.h"
#include "engine/tweens/tween.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

// ---- the tutorial

Task NumberPairs::TutorialSteps() {
    constexpr float slidesIn = 2;  // seconds
    SetTargetNumber(10);
    PrepareExample(Lesson::First);
    co_await Mark();
    ShowNextBox(5, slidesIn);
    co_await Mark();
    kitchen->PulseTarget();
    co_await Mark();
    ChoiceOf(5).Glow();
    PointAtChoice(5);
    co_await Mark();
    // Pours directly, without Choose, so the tutorial records no answer.
    Pour(5);
    co_await Mark();
    PrepareExample(Lesson::Again);
    ShowNextBox(5, slidesIn);
    PointAtChoice(5);
    co_await Seconds(slidesIn);
    Pour(5);
    co_await Mark();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    SetTargetNumber(6);
    PrepareExample(Lesson::Smaller);
    ShowNextBox(5, slidesIn);
    co_await Mark();
    kitchen->PulseTarget();
    co_await Mark();
}

void NumberPairs::PointAtChoice(int choice) {
    constexpr int atItsLabel = 490;
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(ChoiceOf(choice).object(), 1, atItsLabel, 10, false);
}

// ---- a task

void NumberPairs::SetTargetNumber(int sum) { kitchen->ShowTarget(target = sum); }

// The tube must already stand at its final place, for its present x is taken as the end of the
// slide.
void NumberPairs::SlideIn(Tube& tube, float width, float seconds) {
    float outOfView = Camera::Main()->View().left - width - Tube::cellWidth;
    Tween(MoveXTo(tube.object(), tube.object().Position().x).From(outOfView), {.time = seconds});
    Sound::PlayOnce(p_audio_slide, 0.5f);
}

Task NumberPairs::TakeAnswer() {
    StartClock(blocks.GetCurrentLevelling(taskLevel).p_Time);
    m_chosenNumber = -1;
    m_userCanClick = true;
    // The flag is both the gate for input and the signal that an answer came. After a timeout it
    // is still set and has to be cleared below.
    co_await AnswerOrTimeUp([this] { return !m_userCanClick; });
    m_userCanClick = false;
    m_player_correct = m_chosenNumber == Missing();
}

bool NumberPairs::Choose(int choice) {
    // Tests and clears in one step, so a second tap in the same task is refused.
    if (!std::exchange(m_userCanClick, false)) return false;
    Sound::PlayOnce(p_audio_ClickSound);
    m_chosenNumber = choice;
    return true;
}

void NumberPairs::SaveTask(bool inDigits) {
    Cells columns{
        {"targetsum", target},
        {"modus", inDigits ? "zahl" : "punkte"},
        {"number", number},
        {"response", m_chosenNumber},
    };
    DataSave(std::move(columns), {}, float(gameUi->Clock_GetTimeTakenInMs()));
}
