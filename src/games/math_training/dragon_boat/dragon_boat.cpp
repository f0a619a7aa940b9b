/*
 * Runs the rounds of a game in which a boat brings a sum and the child picks its result from three
 * cards. Round draws a task, loads the boat, lays the answers, waits for a click or the clock,
 * then marks, reports and shows the calculation before the boat leaves. The tutorial sends a fixed
 * task through the same LoadBoat and LayAnswers. Both read the member task, so it must be set
 * before they are called.
 */
#include "games/math_training/dragon_boat/dragon_boat.h"
#include "engine/data/text.h"
#include "engine/tweens/tween.h"
#include "framework/exercises/answers.h"
#include "framework/numbers/place_values.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(Game_7_MVE)

using namespace math_training::dragon_boat;

namespace {

// Seconds.
constexpr float betweenBoats = 1.5f, boatArrives = 2, showsBorders = 1, m_time_showResult = 2, showsCalculation = 2;

constexpr float scrollHeight = 140, answerPitch = 320, answerScale = 1.25f;
constexpr Vec2 outOfView{-3000, 600};

}  // namespace

// ---- the tutorial

Task Game_7_MVE::TutorialSteps() {
    MoveScroll(scrollStartPos.y, {.time = 1});  // the tasks leave it open
    co_await Mark();
    // isAddition keeps its default of true, so the result is 12. That is the middle answer, the
    // card at index 1 which the hand points to below.
    task = {.first = 4, .second = 8, .answers = {9, 12, 18}};
    LoadBoat(LevelAt(0));
    LayAnswers("box20");
    p_boatController->ResetPosition();
    p_boatController->MoveIn();
    co_await Seconds(4);
    MoveScroll(scrollHeight, {.time = 3, .ease = Ease::CubicOut});
    Sound::PlayOnce(p_audio_paper);
    ForgetMark();
    co_await Mark();
    m_boxes_answer[1]->ShowGoodBorder();
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(*m_boxes_answer[1]->object().Child("card"), 1, 90,
                                                                   -20);
    co_await Mark();
    p_boatController->MoveOut();
    MoveScroll(scrollStartPos.y, {.time = 1});
}

void Game_7_MVE::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    // This also leaves the list empty, by which Round knows that the scroll has yet to be raised.
    Cards::ReturnAll(m_boxes_calc);
    ReturnAnswers();
    // TutorialSteps ends with MoveOut and the lowering of the scroll, so after a full run both are
    // already on their way. Otherwise they are put in place at once.
    if (p_boatController->IsLeaving()) return;  // it was not skipped
    p_boatController->Park();
    Tweens::Stop(*p_sprite_scroll);
    p_sprite_scroll->Position(scrollStartPos);
}

// ---- the tasks

Task Game_7_MVE::Round() {
    if (m_boxes_calc.empty()) MoveScroll(scrollHeight, {.time = 3, .delay = boatArrives, .ease = Ease::CubicOut});
    else co_await Seconds(betweenBoats);

    // Kept for the whole round, so that ReportTask names the level the task was drawn from even if
    // the block's level has moved on.
    taskLevel = m_block->m_level();
    const Level& level = LevelAt(taskLevel);
    task = generator.Next(level);
    // 0 can stand for no choice because the generator gives only answers above 0. A round that
    // times out therefore compares as wrong below.
    m_playerChosenNumber = 0;
    Sound::PlayOnce(p_audio_paper);
    LoadBoat(level);
    LayAnswers(TemplateOf(level.answers));
    for (auto& card : m_boxes_answer) {
        Cards::Grow(*card);
        card->p_clickable = true;
        card->UserClicked.Add(this, &Game_7_MVE::BC_UserClicked);
    }
    p_boatController->ResetPosition();
    p_boatController->MoveIn();
    co_await Seconds(boatArrives);

    StartClock(level.seconds);
    alreadyClicked = false;
    co_await AnswerOrTimeUp([this] { return m_playerChosenNumber > 0; });
    MarkAnswers();
    co_await Seconds(showsBorders);

    m_player_correct = m_playerChosenNumber == task.Result();
    ShowFaces(m_player_correct && !gameUi->p_clock_timeisup());
    // Must come before ReturnAnswers, since the report reads the name of the first answer card.
    ReportTask();
    co_await Seconds(m_time_showResult);

    ReturnAnswers();
    std::string calculation = fmt::format("{} = {}", task.Text(), task.Result());
    // The hyphen is exchanged for a real minus sign in the displayed text only. Cargo::Sign() has
    // to stay "-", which SetSign compares with.
    p_txt_calculation->Words(Replace(TextToInlineTobixGradient(calculation), "-", "−"));
    co_await Seconds(showsCalculation);

    // When the game time is used up, the round ends with the boat still in place and the
    // calculation still showing.
    if (GameTimeLeft() <= 0) co_return;
    SendBoatOff();
}

void Game_7_MVE::BC_UserClicked(boxClass& card, const MyEventArgs& args) {
    // The first click sets the flag, and further ones are ignored until Round clears it after
    // starting the clock.
    if (std::exchange(alreadyClicked, true)) return;
    m_playerChosenNumber = args.Number;
    Sound::PlayOnce(p_audio_carddlick);
}

void Game_7_MVE::ReportTask() {
    const boxClass &first = *m_boxes_calc[0], &second = *m_boxes_calc[1];
    Report({
        {"maxsum", LevelAt(taskLevel).maxSum},
        {"modus_left", first.p_boxName()},
        {"modus_right", second.p_boxName()},
        {"modus_responses", m_boxes_answer[0]->p_boxName()},
        {"stimulus_left", first.p_boxText()},
        {"stimulus_right", second.p_boxText()},
        {"number_left", task.first},
        {"number_right", task.second},
        {"number1", task.answers[0]},
        {"number2", task.answers[1]},
        {"number3", task.answers[2]},
        {"response", m_playerChosenNumber},
    });
}

void Game_7_MVE::CheckForCoachingTrigger() {
    if (SendCommonTriggers() && m_playerChosenNumber == NearestWrong(task.answers, task.Result()))
        TxCoachingManager::SendTrigger(Trigger::ga01_close);
}

void Game_7_MVE::SendBoatOff() {
    p_txt_calculation->Words("");
    if (m_player_correct) {
        AddCoin();
        captain->Play("happy");
    }
    p_boatController->FireBreath(m_player_correct);
    p_boatController->MoveOut();
}

// ---- the cards

void Game_7_MVE::LoadBoat(const Level& level) {
    Cards::ReturnAll(m_boxes_calc);
    // Exchanging for null keeps the card from being returned a second time when the next task is
    // an addition.
    if (subtraction_box) Cards::Return(*std::exchange(subtraction_box, nullptr));
    // Both are taken for a subtraction too, because ReportTask reads their names and texts.
    m_boxes_calc = {Cards::Take(TemplateOf(level.first), outOfView, task.first),
                    Cards::Take(TemplateOf(level.second), outOfView, task.second)};
    p_boatController->SetSign(task.Sign());
    if (task.isAddition) return p_boatController->AttachBoxes(*m_boxes_calc[0], m_boxes_calc[1].Get());

    // For 7 - 3 this one card has the value 7, the text "7 - 3" and 3 transparent points.
    subtraction_box = Cards::Take(TemplateOf(level.first), outOfView, task.first, task.Text());
    subtraction_box->p_transparentPoints = task.second;
    p_boatController->AttachBoxes(*subtraction_box, nullptr);
}

void Game_7_MVE::LayAnswers(const char* kind) {
    for (int answer : task.answers) {
        // The list must be empty at the start, as its size gives the place: 320, 0, then -320,
        // from right to left. Without the cast, 1 - 2 would wrap around in the unsigned type.
        float x = answerPitch * (1 - int(m_boxes_answer.size()));
        boxClass& card = *m_boxes_answer.emplace_back(Cards::Take(kind, {}, answer));
        card.object().Parent(p_sprite_scroll.Get(), Keep::Local);
        card.object().Scale(answerScale);
        card.object().Place({x - card.p_width() / 2.f, card.p_height() / 2.f - 10, -2});
    }
}

void Game_7_MVE::MarkAnswers() {
    for (auto& card : m_boxes_calc) card->ShowNotificationCounter(true);
    for (auto& card : m_boxes_answer) {
        // Locked before Round compares the choice a second later, so a late click cannot alter
        // what was marked.
        card->p_clickable = false;
        card->ShowNotificationCounter(true);
        if (IsRight(*card)) card->ShowGoodBorder();
        else card->ShowBadBorder();
        if (IsRight(*card) && task.isAddition) card->p_TrennStrich = task.first - 1;
    }
}

void Game_7_MVE::ReturnAnswers() {
    // Cards are reused, and one given back with its handler would still report its clicks here.
    for (auto& card : m_boxes_answer) card->UserClicked.RemoveAll(this);
    Cards::ReturnAll(m_boxes_answer);
}

void Game_7_MVE::MoveScroll(float height, const TweenOptions& how) {
    // Finishing the earlier move, rather than stopping it midway, lets the new one start from a
    // definite height.
    Tweens::Complete(*p_sprite_scroll);
    Tween(MoveYTo(*p_sprite_scroll, height), how);
}
