#include "framework/loops/training_game.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include <algorithm>
#include <iterator>

void TrainingGame::Prepare() {
    m_block = &Need<Blockcontroller>();
    completesTweens = frame.completesTweens;
    repeatsAfter = 1.5f;
    TxGameManager::PlayMusic(p_audio_ambient, true, frame.music);
    Begin();
}

std::string TrainingGame::TutorialVoice() const { return "txr/games/" + LowerCase(Scenes::ActiveName()); }

void TrainingGame::EveryFrame() {
    if (!gameUi->TutorialActive && !holds) m_time_GameOver -= FrameTime();
}

Task TrainingGame::Play() {
    co_await Seconds(1);
    for (;; co_await Seconds(frame.nextRoundAfter)) {
        while ((holds = frame.waitsForCoaching && TxCoachingManager::CheckForActiveCoaching())) co_await NextFrame();
        if (frame.endsBetweenRounds && m_time_GameOver <= 0) co_return;
        gameUi->SetHourglassPercent(m_time_GameOver / gameTime * 100);
        gameUi->TutorialActive = false;
        co_await Round();
        if (m_time_GameOver <= 0) co_return;
        gameUi->p_text_message("");
    }
}

// ---- cards

Ref<boxClass> TrainingGame::TakeCard(const std::string& kind, Vec2 middle, int value, const std::string& text) {
    Loan loan = Pool::Take(kind);
    if (!loan) throw std::runtime_error("there is no card '" + kind + "'");
    boxClass& card = loan->Need<boxClass>();
    loan->Scale(1);
    card.p_boxText(text.empty() ? std::to_string(value) : text);
    card.p_value(value);
    card.Middle(middle);
    return &card;
}

void TrainingGame::Return(boxClass& card) { Pool::Return(Pool::LoanOf(card.object())); }

void TrainingGame::Grow(boxClass& card, float seconds) {
    Object& object = card.object();
    Vec3 place = object.Position(), middle(card.Middle(), place.z);
    Tween({MoveTo(object, place).From(middle), ScaleTo(object, object.Scale()).From(0.f)},
          {.time = seconds, .ease = Ease::BackOut});
}

void TrainingGame::Shrink(boxClass& card, float seconds) {
    Object& object = card.object();
    Tween({MoveTo(object, Vec3(card.Middle(), object.Position().z)), ScaleTo(object, 0)},
          {.time = seconds, .ease = Ease::BackIn});
}

Ref<boxClass> TrainingGame::Example(const std::string& kind, Vec2 middle, int value, const std::string& text) {
    examples.push_back(TakeCard(kind, middle, value, text));
    Grow(*examples.back());
    return examples.back();
}

void TrainingGame::ResetTutorialView() {
    if (TutorialHandCursor::instance) TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    for (auto& card : examples)
        if (card) Return(*card);
    examples.clear();
}

// ---- rounds

bool TrainingGame::ComfortLevelling() {
    int level = m_block->m_level();
    if (!useComfortLevelling) {
        useComfortLevelling = level == 0;
        Log("COMFORT LEVELLING ({}): {}", level, *useComfortLevelling ? "ON" : "OFF");
    }
    if (!*useComfortLevelling) return false;
    m_block->m_level(level + lastAnswerTendency);
    Log("COMFORT LEVELLING -> mod:{}   lvl:{}", lastAnswerTendency, m_block->m_level());
    return true;
}

void TrainingGame::StartClock(float seconds) {
    gameUi->Clock_SetTimer(seconds);
    gameUi->Clock_StartTimer();
}

Task TrainingGame::AnswerOrTimeUp(std::function<bool()> answered) {
    co_await Until([&] { return answered() || gameUi->p_clock_timeisup(); });
    gameUi->Clock_StopTimer();
}

TaskOf<Ref<boxClass>> TrainingGame::Choice(std::vector<Ref<boxClass>> cards, float seconds, float arrival) {
    chosen = nullptr;
    for (auto& card : cards) {
        card->p_clickable = true;
        card->UserClicked.Add(this, &TrainingGame::Choose);
    }
    if (arrival > 0) co_await Seconds(arrival);
    if (seconds > 0) StartClock(seconds);
    co_await AnswerOrTimeUp([this] { return bool(chosen); });
    for (auto& card : cards) {
        card->p_clickable = false;
        card->UserClicked.RemoveAll(this);
    }
    co_return chosen;
}

void TrainingGame::ShowVerdict() {
    if (m_player_correct) AddCoin();
    gameUi->SetFaces(m_player_correct, 3);
}

void TrainingGame::Report(Cells columns, Cells behindTime) {
    CheckForCoachingTrigger();
    DataSave(std::move(columns), std::move(behindTime));
    m_block->AddRound(m_player_correct);
    lastAnswerTendency = std::clamp(lastAnswerTendency + (m_player_correct ? 1 : -1), -1, 1);
}

void TrainingGame::DataSave(Cells columns, Cells behindTime) {
    Cells row{{"level", taskLevel + 1}, {"block", m_block->m_blockCounter}, {"trial", m_block->m_blockPosition}};
    std::ranges::move(columns, std::back_inserter(row));
    row.push_back({"response_time", gameUi->Clock_GetTimeTakenInMs()});
    std::ranges::move(behindTime, std::back_inserter(row));
    row.push_back({"accurate", m_player_correct});
    TxGameManager::instance().txDataSave.AddTask(row);
}

bool TrainingGame::SendCommonTriggers(float tooFast) {
    constexpr int firstLevels = 2;
    TxCoachingManager::NextRound();
    if (m_player_correct) return false;
    if (m_block->m_level() <= firstLevels) TxCoachingManager::SendTrigger(Trigger::tutorial_All_Wrong);
    if (gameUi->p_clock_timeisup()) {
        TxCoachingManager::SendTrigger(Trigger::ga02_3xNoAnswer);
        return false;
    }
    if (gameUi->Clock_GetTimeTakenInMs() < tooFast * 1000) TxCoachingManager::SendTrigger(Trigger::ga03_TooFast);
    return true;
}
