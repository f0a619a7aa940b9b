/*
 * Runs a training game as one long coroutine: Play goes round between coaching, a repeated
 * tutorial and the game's own Round, while EveryFrame takes the game time down beside it. The two
 * share m_time_GameOver and holds, and Play looks at the time only between rounds, so a round
 * under way is played to its end. An answer comes from Choice, whose taps arrive through Choose,
 * or from a condition handed to AnswerOrTimeUp. The round must set m_player_correct before it
 * calls ShowVerdict or Report, since both read it.
 */
#include "framework/loops/training_game.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include <algorithm>
#include <iterator>

void TrainingGame::Prepare() {
    m_block = &Need<Blockcontroller>();
    completesTweens = frame.completesTweens;
    repeatsByReloading = frame.repeatsByReloading;
    repeatsAfter = 1.5f;
    TxGameManager::PlayMusic(p_audio_ambient, true, frame.music);
    // Comes after the values above, so a game may still change them in its Begin, and before the
    // level is read for the comfort levelling.
    Begin();
    if (!frame.comfortLevelling) return;
    useComfortLevelling = m_block->m_level() == 0;
    Log("COMFORT LEVELLING ({}): {}", m_block->m_level(), useComfortLevelling ? "ON" : "OFF");
}

std::string TrainingGame::TutorialVoice() const {
    return frame.voice ? frame.voice : "txr/games/" + LowerCase(Scenes::ActiveName());
}

void TrainingGame::EveryFrame() {
    // Play clears TutorialActive just before a round, so the waits of a tutorial cost no game
    // time.
    if (!gameUi->TutorialActive && !holds) m_time_GameOver -= FrameTime();
    OnFrame();
}

Task TrainingGame::Play() {
    co_await Seconds(frame.firstRoundAfter);
    for (;; co_await Seconds(frame.nextRoundAfter)) {
        while ((holds = frame.waitsForCoaching && TxCoachingManager::CheckForActiveCoaching())) co_await NextFrame();
        if (TxCoachingManager::TakeWishForTutorial()) {
            co_await TutorialAgain();
            co_await Seconds(frame.firstRoundAfter);
        }
        // Time may have run out during the wait. With 1 second left after a round and 2.5 seconds
        // of nextRoundAfter, the check behind the round lets it pass and the time then falls to
        // -1.5; without either of these flags one more round is still played.
        if ((frame.endsBetweenRounds || frame.helpsBeforeEnd) && m_time_GameOver <= 0) co_return;
        gameUi->SetHourglassPercent(m_time_GameOver / gameTime * 100);
        gameUi->TutorialActive = false;
        co_await Round();
        // With helpsBeforeEnd the loop goes on to its start instead, so a coaching that is due
        // gets its turn before the check above ends the game.
        if (m_time_GameOver <= 0 && !frame.helpsBeforeEnd) co_return;
        gameUi->p_text_message("");
    }
}

// ---- the tutorial

Ref<boxClass> TrainingGame::Example(const std::string& kind, Vec2 middle, int value, const std::string& text) {
    examples.push_back(Cards::Take(kind, middle, value, text));
    Cards::Grow(*examples.back());
    return examples.back();
}

void TrainingGame::ResetTutorialView() {
    if (TutorialHandCursor::instance) TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    Cards::ReturnAll(examples);
}

// ---- the task and its answer

bool TrainingGame::ComfortLevelling() {
    if (!useComfortLevelling) return false;
    // The tendency is 0 when a right and a wrong answer cancel out. The level then stays, but the
    // caller is still told to make new tasks.
    m_block->m_level(m_block->m_level() + lastAnswerTendency);
    Log("COMFORT LEVELLING -> mod:{}   lvl:{}", lastAnswerTendency, m_block->m_level());
    return true;
}

void TrainingGame::StartClock(float seconds) {
    gameUi->Clock_SetTimer(seconds);
    gameUi->Clock_StartTimer();
}

Task TrainingGame::AnswerOrTimeUp(std::function<bool()> answered) {
    co_await AnswerOrTimeUpClockGoesOn(std::move(answered));
    gameUi->Clock_StopTimer();
}

Task TrainingGame::AnswerOrTimeUpClockGoesOn(std::function<bool()> answered) {
    // Capturing by reference holds here, because `answered` lives in this coroutine until the wait
    // is over.
    co_await Until([&] { return answered() || gameUi->p_clock_timeisup(); });
}

TaskOf<Ref<boxClass>> TrainingGame::Choice(std::vector<Ref<boxClass>> cards, float seconds) {
    struct OnOffer {  // also when the choice is cut off, the cards forget it
        TrainingGame& game;
        std::vector<Ref<boxClass>>& cards;

        OnOffer(TrainingGame& game, std::vector<Ref<boxClass>>& cards) : game(game), cards(cards) {
            for (auto& card : cards) {
                card->p_clickable = true;
                card->UserClicked.Add(&game, &TrainingGame::Choose);
            }
        }
        ~OnOffer() {
            for (auto& card : cards) {
                // A card may have gone while it was on offer.
                if (!card) continue;
                card->p_clickable = false;
                card->UserClicked.RemoveAll(&game);
            }
        }
    };
    // Has to be emptied before the wait, or the card of the last choice would end this one at
    // once.
    chosen = nullptr;
    OnOffer offer(*this, cards);
    if (seconds > 0) StartClock(seconds);
    co_await AnswerOrTimeUp([this] { return bool(chosen); });
    co_return chosen;
}

/// With two fingers a child may tap two cards in one frame.
void TrainingGame::Choose(boxClass& card, const MyEventArgs&) {
    if (chosen && frame.firstTapCounts) return;
    chosen = &card;
    // AnswerOrTimeUp stops the clock too, but only when its condition is looked at again.
    if (frame.firstTapCounts) gameUi->Clock_StopTimer();
}

// ---- what comes of it

void TrainingGame::ShowVerdict() {
    if (m_player_correct) AddCoin();
    ShowFaces(m_player_correct);
}

void TrainingGame::Report(Cells columns, Cells behindTime) {
    // The order matters: the triggers and the row still need the level, block and trial of this
    // round, and AddRound may move them on.
    CheckForCoachingTrigger();
    DataSave(std::move(columns), std::move(behindTime));
    AddRound();
}

void TrainingGame::AddRound() {
    m_block->AddRound(m_player_correct);
    // Right, wrong, wrong, right gives 1, 0, -1, 0: after a run of equal answers it takes two of
    // the other kind to turn the direction.
    lastAnswerTendency = std::clamp(lastAnswerTendency + (m_player_correct ? 1 : -1), -1, 1);
}

void TrainingGame::DataSave(Cells columns, Cells behindTime, MixedValue responseTime) {
    if (responseTime.IsNothing()) responseTime = gameUi->Clock_GetTimeTakenInMs();
    Cells row{{"level", taskLevel + 1}, {"block", m_block->m_blockCounter}, {"trial", m_block->m_blockPosition}};
    std::ranges::move(columns, std::back_inserter(row));
    row.push_back({"response_time", responseTime});
    std::ranges::move(behindTime, std::back_inserter(row));
    row.push_back({"accurate", m_player_correct});
    TxGameManager::instance().txDataSave.AddTask(row);
}

bool TrainingGame::SendCommonTriggers(float tooFast) {
    TxCoachingManager::NextRound();
    if (m_player_correct) return false;
    // Goes out besides the reasons below. A wrong answer on level 2 after 0.9 seconds sends this
    // one and the one for haste, and still returns true.
    if (IsOnFirstLevels()) TxCoachingManager::SendTrigger(Trigger::tutorial_All_Wrong);
    if (gameUi->p_clock_timeisup()) {
        TxCoachingManager::SendTrigger(Trigger::ga02_3xNoAnswer);
        return false;
    }
    if (WasFasterThan(tooFast)) TxCoachingManager::SendTrigger(Trigger::ga03_TooFast);
    return true;
}
