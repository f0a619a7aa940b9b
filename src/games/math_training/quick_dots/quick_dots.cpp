/*
 * Flashes a quantity of dots, hides it under the mist and asks for the number. Round waits for
 * Flash, which draws and shows the quantity, then for Ask, which ends with a key or with the
 * clock, and afterwards shows, judges and reports the answer. The key handler runs beside these
 * tasks: it hands the answer over in m_chosenNumber, while takesKeys and userCanClick, set by Ask,
 * tell it whether a press counts and whether it sounds.
 */
#include "games/math_training/quick_dots/quick_dots.h"
#include "engine/clock.h"
#include "engine/data/numbers.h"
#include "engine/tweens/tween.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(Game_8_BLI)

using namespace math_training::quick_dots;

namespace {

// Seconds.
constexpr float showsCross = 2, mistAlone = 0.75f, keysGrow = 1.25f, forAnswer = 10;
constexpr float showsAnswer = 2, showsVerdict = 4;

constexpr Colour rightBorder{0.24f, 0.87f, 0.36f}, wrongBorder{0.97f, 0.35f, 0.35f};
constexpr float answerScale = 2;

}  // namespace

void Game_8_BLI::Begin() {
    p_script_boxCircleFieldAsym->p_symmetricPoints = false;
    // The values of Box index this list, so its order must be that of the enum: twentyField, which
    // is 3, finds p_script_box20.
    m_boxes = {p_script_boxCircleField.Get(), p_script_boxCircleFieldAsym.Get(), p_script_box10, p_script_box20};
    p_script_keyboard->UserClicked.Add(this, &Game_8_BLI::HandleP_script_keyboardUserClicked);
}

// ---- the tutorial

Task Game_8_BLI::TutorialSteps() {
    p_script_particleCloudEffect->Cover();
    fenja->Play("spell");
    co_await Mark();
    p_script_particleCloudEffect->Lift();
    ShowBox(tenField, 3);
    co_await Mark();
    HideBoxes();
    ShowBox(twentyField, 5);
    co_await Mark();
    HideBoxes();
    ShowBox(freeField, 4);
    co_await Mark();
    HideBoxes();
    p_sprite_cross->Show();
    co_await Mark();
    p_sprite_cross->Hide();
    ShowBox(freeField, 4);
    ShowKeys(10);
    // The keys begin with 1, so index 3 is the key "4", the quantity just shown. ShowKeys has to
    // come first, since it makes the keys anew.
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(p_script_keyboard->Keys()[3]->object(), 2, 0, -30);
    co_await Mark();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    p_script_keyboard->ShowCustom({"4"});
    FrameAnswer(true);
    Tween(ScaleTo(p_script_keyboard->object(), answerScale), {.time = 1.5f});
    co_await Mark();
}

void Game_8_BLI::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    p_script_keyboard->p_showborder(false);
    p_script_keyboard->Hide();
    p_sprite_cross->Hide();
    HideBoxes();
    p_script_particleCloudEffect->Lift();
}

// ---- the tasks

Task Game_8_BLI::Round() {
    co_await Flash();
    co_await Ask();
    ShowAnswer();
    co_await Seconds(showsAnswer);

    // Without an answer m_chosenNumber is still -1, which equals no quantity, as these begin at 1.
    // A matching number does not count either if the time is up.
    m_player_correct = !gameUi->p_clock_timeisup() && m_chosenNumber == m_generatedNumber;
    FrameAnswer(m_player_correct);
    ShowVerdict();
    if (m_player_correct) fenja->Play("happy");
    Report({
        {"modus", ActiveBox().p_boxName()},
        {"stimulus", ActiveBox().p_boxText()},
        {"number", ActiveBox().p_value()},
        {"response", m_chosenNumber},
    });
    co_await Seconds(showsVerdict);
    ClearAway();
    gameUi->Clock_SetTimer(forAnswer);
}

void Game_8_BLI::GenerateRandomNumberAndControl() {
    taskLevel = m_block->m_level();
    // The box comes first, because the range of the quantity depends on it. The old
    // m_generatedNumber goes in as the number to avoid; before the first round it is 0, which is
    // never drawn.
    m_activeBox = BoxAfter(gameTime - GameTimeLeft(), gameTime);
    m_generatedNumber = DrawQuantity(LevelAt(taskLevel), m_activeBox, m_generatedNumber);
}

Task Game_8_BLI::Flash() {
    HideBoxes();
    p_sprite_cross->Show();
    Sound::PlayOnce(p_audio_alert);
    co_await Seconds(showsCross);
    p_sprite_cross->Hide();
    GenerateRandomNumberAndControl();
    ShowBox(m_activeBox, m_generatedNumber);
    co_await Seen(LevelAt(taskLevel).milliseconds / 1000.f);
    p_script_particleCloudEffect->Cover();
    Sound::PlayOnce(p_audio_chime);
    fenja->Play("spell");
    co_await Seconds(mistAlone);
}

/// Until what was shown just now has been on the screen for so long: from when it is drawn, which may take a while,
/// until the present frame is drawn without it.
Task Game_8_BLI::Seen(float seconds) {
    co_await NextFrame();
    double drawn = Clock::Seconds();
    // The present frame still has to pass before the mist replaces the dots, so its length is
    // added. For 0.5 seconds at 60 frames a second the wait ends about 0.483 seconds after
    // `drawn`, and not one frame too late.
    co_await Until([=, this] { return Clock::Seconds() + FrameTime() - drawn > seconds - Clock::tolerance; });
}

/// A key that is pressed before the clock runs becomes the answer as soon as it does.
Task Game_8_BLI::Ask() {
    // The number from the last round would otherwise end the wait below at once.
    m_chosenNumber = -1;
    takesKeys = true;
    ShowKeys(ActiveBox().p_maxValue());
    co_await Seconds(keysGrow);
    userCanClick = true;
    gameUi->Clock_StartTimer();
    co_await NextFrame();
    co_await AnswerOrTimeUp([this] { return m_chosenNumber > 0; });
    takesKeys = userCanClick = false;
}

void Game_8_BLI::HandleP_script_keyboardUserClicked(const MyEventArgs& key) {
    // A later key replaces an earlier one while the keys grow. Text that is no number, such as
    // "-", becomes 0, and Ask goes on waiting, since it wants more than 0.
    if (takesKeys) m_chosenNumber = ReadInt(key.Text).value_or(0);
    if (userCanClick) Sound::PlayOnce(p_audio_pop);
}

void Game_8_BLI::ShowAnswer() {
    ActiveBox().ShowNotificationCounter(true);
    p_script_particleCloudEffect->Lift();
    p_script_keyboard->ShowCustom({gameUi->p_clock_timeisup() ? "-" : std::to_string(m_chosenNumber)});
    p_script_keyboard->object().Scale(answerScale);
    p_script_keyboardResult->ShowCustom({std::to_string(m_generatedNumber)});
}

void Game_8_BLI::CheckForCoachingTrigger() {
    if (!SendCommonTriggers()) return;
    // The -1 of a missing answer is at least 2 away from each quantity, so it does not pass as
    // close.
    if (std::abs(m_chosenNumber - m_generatedNumber) == 1) TxCoachingManager::SendTrigger(Trigger::ga01_close);
    if (m_activeBox == twentyField) TxCoachingManager::SendTrigger(Trigger::i1a_Game_8_20erFalsch);
}

void Game_8_BLI::ClearAway() {
    Tween(ScaleTo(ActiveBox().object(), {0, 0, 1}), {.time = 0.5f, .ease = Ease::SineIn});
    p_script_keyboard->p_showborder(false);
    p_script_keyboard->Hide();
    p_script_keyboardResult->Hide();
}

// ---- boxes and keys

void Game_8_BLI::ShowBox(Box box, int quantity) {
    boxClass& shown = *m_boxes[box];
    shown.object().Show();
    // ClearAway leaves the box active but shrunk to nothing, so it needs its size back.
    shown.object().Scale(1);
    shown.p_boxText(std::to_string(quantity));
    shown.p_value(quantity);
}

void Game_8_BLI::HideBoxes() {
    for (auto& box : m_boxes) box->object().Hide();
}

void Game_8_BLI::ShowKeys(int last) {
    // Set each time, because the same keyboard also shows the single answer. The numbers up to 20
    // then fill two rows.
    p_script_keyboard->p_keysPerRow = 10;
    p_script_keyboard->ShowNumbers(1, last);
}

void Game_8_BLI::FrameAnswer(bool right) {
    p_script_keyboard->p_color_border = right ? rightBorder : wrongBorder;
    p_script_keyboard->p_showborder(true);
}
