#include "games/math_training/number_pairs/number_pairs.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

void NumberPairs::SetTargetNumber(int sum) { kitchen->ShowTarget(target = sum); }

void NumberPairs::PointAtChoice(int choice) {
    constexpr int atItsLabel = 490;
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(ChoiceOf(choice).object(), 1, atItsLabel, 10, false);
}

Task NumberPairs::TakeAnswer() {
    StartClock(blocks.GetCurrentLevelling(taskLevel).p_Time);
    m_chosenNumber = -1;
    m_userCanClick = true;
    co_await AnswerOrTimeUp([this] { return !m_userCanClick; });
    m_userCanClick = false;
    m_player_correct = m_chosenNumber == Missing();
}

bool NumberPairs::Choose(int choice) {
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
