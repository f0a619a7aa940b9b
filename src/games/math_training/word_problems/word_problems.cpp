/*
 * Runs a game of word problems: a sledge brings the picture, the text appears, and the child
 * writes the calculation. Round leads each problem through Present, Answer and Judge, then reports
 * it and clears the stage. The keys and fields change the shared Calculation, and the view is
 * drawn from it again. They work only while userMayClick is set: Answer opens this gate, and
 * Confirm or the end of the time shuts it.
 */
#include "games/math_training/word_problems/word_problems.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "engine/data/text.h"
#include "engine/input/input.h"
#include "engine/random.h"

COMPONENT(Game_17)

using namespace math_training::word_problems;

// Seconds.
constexpr float beforeText = 2.2f, beforeAnswer = 1, showsSolution = 2.2f, childrenSetOff = 0.5f, sledgeLeaves = 3;
constexpr float beforeEnd = 0.3f;
// The sledge's ways.
constexpr Vec3 comesIn{1000, 0, 0}, drivesOff{1700, 0, 0}, backsAway{-1000, 0, 0};

Game_17::Game_17()
    : TrainingGame({
          .music = 0.2f,
          .firstRoundAfter = 2,
          .nextRoundAfter = 0.2f,
          .completesTweens = false,
          .repeatsByReloading = true,
          .endsBetweenRounds = true,
      }) {
    isSkippable = false;
}

void Game_17::Begin() {
    p_script_keyboard->UserClicked.Add(
        this, [this](StoneKeyboard&, const MyEventArgs& key) { Write([&] { written.Type(key.Number); }); });
    plusBTN->UserClicked.Add(this, [this](StoneKey&, const MyEventArgs&) { ChooseSign('+'); });
    minusBTN->UserClicked.Add(this, [this](StoneKey&, const MyEventArgs&) { ChooseSign('-'); });
    view->FieldTapped.Add(this, [this](int field) { Write([&] { written.Focus(field); }); });
    noBTN->MouseDown.Add(this, [this] {
        if (!userMayClick) return;
        written.Clear();
        ShowWritten();
    });
    yesBTN->MouseDown.Add(this, &Game_17::Confirm);
    // Speech and sounds of the tutorial would otherwise run on after the skip.
    gameUi->SkipTutorial.Add(this, [this] {
        p_audio_source->Stop();
        LocalizationManager::StopAll();
    });
    ClearStage();
}

/// For the tutorial, which brings one thing after the other.
void Game_17::ClearStage() {
    CleanUp();
    view->inputStuff->Hide();
    for (StoneKey* key : keys->AllBelow<StoneKey>()) key->Open(true);  // a hidden one isn't found
    keys->Hide();
    butterflys->Show();
    icesparkle->Show();
    scriptScroll->ShowPaper(false);
    written = {};
}

Task Game_17::TutorialSteps() {
    auto picture = [this](BoxType box, int onIce) { schlitten->Set(box, 5, onIce, 8, +1, ResultType::InSledge); };
    // Writes straight into the fields, past Type, so changeBox doesn't move and the focus has to
    // be given here.
    auto fill = [this](int field, std::optional<int> number) {
        written.fields[field] = number;
        view->Show(written);
        view->ShowFocus(field);
    };
    ClearStage();
    co_await Mark();
    schlitten->Slide(comesIn);
    p_audio_source->Play(schlitten01, 1);
    co_await Mark();
    scriptScroll->FadeIn(2);
    co_await Mark();
    p_audio_source->Play(paper);
    scriptScroll->SetText(TextOf("417"));
    co_await Mark();
    picture(BoxType::Box10, 0);
    co_await Mark();
    picture(BoxType::Box10, 3);

    co_await Mark();
    view->inputStuff->Show();
    co_await Mark();
    fill(0, 5);
    co_await Mark();
    // Comes before fill, which draws the sign together with the number.
    written.sign = '+';
    fill(1, 3);
    co_await Mark();
    schlitten->MoveChildren();
    fill(2, 8);
    co_await Mark();
    schlitten->Slide(drivesOff);
    p_audio_source->Play(schlitten02, 0.5f);

    co_await Mark();
    // The boxes go back to 5 and 3 before the sledge returns, as MoveChildren left them at 8 and
    // 0.
    picture(BoxType::Box10, 3);
    schlitten->ComeAgain({-1400, 0, 0});
    co_await Mark();
    picture(BoxType::BoxText, 3);
    co_await Mark();
    picture(BoxType::None, 3);

    co_await Mark();
    keys->Show();
    co_await Mark();
    CheckButton().Show();
    co_await Mark();
    view->Field(0).SimulateMouseDown();
    fill(0, {});
    co_await Mark();
}

// A skipped tutorial may end before it has shown the fields, the keys or the paper, and Round
// doesn't show them itself.
void Game_17::ResetTutorialView() {
    CleanUp();
    view->inputStuff->Show();
    keys->Show();
    OpenKeys(false);
    scriptScroll->ShowPaper(true);
}

// ---- the problems

Task Game_17::Round() {
    butterflys->Hide();
    icesparkle->Hide();
    co_await NextFrame();
    chooseQuestion();
    co_await Present();
    co_await Answer();
    Judge();
    co_await Seconds(showsSolution);
    // Slide waits a second of its own, so the sledge leaves 1.5 seconds after the children set
    // off; their walk takes 1.
    if (m_player_correct) {
        schlitten->MoveChildren();
        co_await Seconds(childrenSetOff);
    }
    schlitten->Slide(m_player_correct ? drivesOff : backsAway);
    // Present picks the sounds the other way round, so a sledge leaves with the one it didn't come
    // with.
    p_audio_source->Play(_currentTask.zahl1 > 10 ? schlitten01 : schlitten02);
    ReportAnswer();
    // A slide takes 4.2 seconds with its delay; after 3 of them CleanUp stops it and puts the
    // sledge back.
    co_await Seconds(sledgeLeaves);
    CleanUp();
    if (GameTimeLeft() <= 0) co_await Seconds(beforeEnd);
}

void Game_17::chooseQuestion() {
    // What is left of an old block is dropped, since the new one may have another level.
    if (tasks.empty() || m_block->m_blockCounter != _currentBlock) GenerateBlock();
    _currentTask = Random().Take(tasks);
    // The digit limits and the check depend on the problem, so each one needs a new Calculation.
    written = Calculation(_currentTask);
}

void Game_17::GenerateBlock() {
    taskLevel = m_block->m_level();
    _currentBlock = m_block->m_blockCounter;
    tasks = DrawBlock(taskLevel);
}

Task Game_17::Present() {
    const Problem& problem = _currentTask;
    schlitten->Set(problem.box, problem.zahl1, problem.zahl2, problem.zielzahl, problem.sign, problem.resultType);
    schlitten->Slide(comesIn);
    p_audio_source->Play(problem.zahl1 > 10 ? schlitten02 : schlitten01, 1);
    userInput->Show();
    // The text comes after 2.2 seconds and the keys open after 3.2, just when Unhide, which waits
    // a second, starts to remove the cover.
    co_await Seconds(beforeText);
    scriptScroll->SetText(problem.text);
    schlitten->Unhide();
    p_audio_source->Play(paper);
    co_await Seconds(beforeAnswer);
}

/// When the time is up, what stands in the fields counts as if it was confirmed.
Task Game_17::Answer() {
    userMayClick = true;
    OpenKeys(true);
    ShowWritten();
    StartClock(_currentTask.time);
    co_await AnswerOrTimeUp([this] { return !userMayClick; });
    // Confirm has already done this; if the time ran out instead, it keeps late taps from changing
    // what Judge reads.
    userMayClick = false;
    OpenKeys(false);
    CheckButton().Hide();
}

void Game_17::Judge() {
    m_player_correct = written.IsRight();
    view->ShowSolution(_currentTask, m_player_correct);
    ShowVerdict();
    if (!m_player_correct) return;
    p_audio_source->Play(childrenHappy);
    for (auto& onlooker : onlookers) onlooker->Play("happy");
}

void Game_17::ReportAnswer() {
    // An empty field is reported as -1, which can't be typed, and a missing sign as 0.
    auto entered = [this](int field) { return std::to_string(written.fields[field].value_or(-1)); };
    Report({
        {"number_1", _currentTask.zahl1},
        {"sign", std::string(1, _currentTask.Sign())},
        {"number_2", _currentTask.zahl2},
        {"number_3", _currentTask.zielzahl},
        {"scaffolding", _currentTask.scaffolding},
        {"boxtype", std::string(EnumName(_currentTask.box))},
        {"text", Replace(_currentTask.text, "\n", " ")},  // a row is one line
        {"response_1", entered(0)},
        {"response_sign", std::string(1, written.sign.value_or('0'))},
        {"response_2", entered(1)},
        {"response_3", entered(2)},
    });
}

void Game_17::CheckForCoachingTrigger() {
    if (!SendCommonTriggers()) return;
    auto send = TxCoachingManager::SendTrigger;
    // Both hints on the input can go out together with the one for the type; a type without a case
    // sends none.
    if (written.LacksSecondDigit()) send(Trigger::ga04_EnterBothNumbersFor10OrHigher);
    if (written.AddsUp()) send(Trigger::spa04_Game_17_CalculationCorrectButNotTheCorrectOne);
    switch (_currentTask.type) {
    case AufgabenTyp::Typ1: return send(Trigger::i6a_Game_17_Type1Error);
    case AufgabenTyp::Typ2: return send(Trigger::i6b_Game_17_Type2Error);
    case AufgabenTyp::Typ3: return send(Trigger::i6c_Game_17_Type3Error);
    case AufgabenTyp::Typ5: return send(Trigger::i6d_Game_17_Type5Error);
    }
}

// Leaves written and _currentTask as they are, since CheckForCoachingTrigger reads both.
void Game_17::CleanUp() {
    scriptScroll->SetText("");
    schlitten->Reset();
    view->Clear();
    CheckButton().Hide();
    userInput->Hide();
}

// ---- writing

Object& Game_17::KeyOf(char key) const {
    if (key == '+') return plusBTN->object();
    if (key == '-') return minusBTN->object();
    // '7' - '0' is 7, so the key has to be a digit if it is no sign.
    return p_script_keyboard->KeyOf(key - '0').object();
}

void Game_17::OpenKeys(bool open) {
    for (StoneKey* key : keys->AllBelow<StoneKey>()) key->Open(open);
    if (!open) return;
    p_script_keyboard->p_hoverEnabled(true);
    plusBTN->p_hoverEnabled = minusBTN->p_hoverEnabled = true;
}

// Keys and fields change the calculation through here. The click is played even if Type refuses
// the digit.
void Game_17::Write(const std::function<void()>& change) {
    if (!userMayClick) return;
    change();
    p_audio_source->Play(click);
    ShowWritten();
}

void Game_17::ChooseSign(char sign) {
    Write([&] { written.Choose(sign); });
}

void Game_17::OnFrame() {
    auto isAsked = [](char sign, Key key, Key onKeypad) {
        // The typed text finds the sign on keyboards where it lies on another key.
        return Input::IsDown(key) || Input::IsDown(onKeypad) || Input::Typed().find(sign) != std::string::npos;
    };
    if (isAsked('+', Key::Plus, Key::KeypadPlus)) ChooseSign('+');
    else if (isAsked('-', Key::Minus, Key::KeypadMinus)) ChooseSign('-');
}

void Game_17::Confirm() {
    // The exchange lets only the first tap through, and the cleared flag ends the wait in Answer.
    if (std::exchange(userMayClick, false)) gameUi->Clock_StopTimer();
}

void Game_17::ShowWritten() {
    view->Show(written);
    view->ShowFocus(written.changeBox);
    // A tap on a field empties it, so the button can disappear again.
    CheckButton().Show(written.IsComplete());
}
