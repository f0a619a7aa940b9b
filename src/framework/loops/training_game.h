#pragma once
#include "engine/scene/pool.h"
#include "framework/boxes/cards.h"
#include "framework/coaching/coaching_manager.h"
#include "framework/levels/math_level_controller.h"
#include "framework/loops/game.h"

/// The frame of the math training games: ten minutes of tasks, one after the other.
///
///     Tutorial ─► coaching, if one is due ─► Round ─► … ─► End
///
/// A game tells what a round is, from the task to the feedback:
///
///     Game_3_MVA::Game_3_MVA() : TrainingGame({.music = 1, .nextRoundAfter = 2.5f}) {}
///
///     Task Game_3_MVA::Round() {
///         if (m_rounds.empty()) GenerateRandomBlock();               // sets `taskLevel`
///         co_await ShowCards();
///         StartClock(levels[taskLevel].seconds);
///         co_await AnswerOrTimeUp([this] { return chosen != nullptr; });
///         m_player_correct = …;
///         ShowVerdict();
///         co_await Seconds(showsResult);
///         Report({{"stimulus_left", …}, {"response", …}});
///         …
///     }
///
/// Its `Blockcontroller` stands on the same object.
class TrainingGame : public Game {
public:
    static constexpr float gameTime = 600;
    /// Seconds; below 0 during the last task. They stand in the tutorial and while a coaching is shown.
    float GameTimeLeft() const { return m_time_GameOver; }
    void GameTimeLeft(float seconds) { m_time_GameOver = seconds; }

protected:
    /// How the games differ in their frame.
    struct Frame {
        float music = 0.2f;               // volume
        const char* voice = nullptr;      // of the tutorial, unless it is named after the scene
        float beginsAfter = 0;            // seconds until the tutorial
        float firstRoundAfter = 1;        // seconds from its end or its skip to the first round
        float nextRoundAfter = 0;         // seconds from a round's end to the next one
        bool completesTweens = true;      // when the tutorial is skipped
        bool repeatsByReloading = false;  // to hear it again, the whole scene begins anew
        bool endsBetweenRounds = false;   // also when the time runs out just before a round
        bool helpsBeforeEnd = false;      // a coaching that falls due with the last round is still shown
        bool waitsForCoaching = true;
        bool comfortLevelling = false;  // who begins on the first level goes up or down with each answer
        bool firstTapCounts = true;  // of several in a frame, and it stops the clock at once; else the last one counts
    };
    explicit TrainingGame(const Frame& frame) : frame(frame) {}

    virtual void Begin() {}  // before the tutorial
    virtual Task Round() = 0;
    virtual void OnFrame() {}  // in place of `EveryFrame`, which counts the game time

    // ---- the tutorial
    /// A card that grows, and goes with the tutorial.
    Ref<boxClass> Example(const std::string& kind, Vec2 middle, int value, const std::string& text = {});
    void ResetTutorialView() override;  // takes those away, and the hand

    // ---- the task and its answer
    /// To be asked before each round of a game that has it: true when the round needs tasks of a new level.
    bool ComfortLevelling();
    void StartClock(float seconds);
    Task AnswerOrTimeUp(std::function<bool()> answered);             // then the clock stands
    Task AnswerOrTimeUpClockGoesOn(std::function<bool()> answered);  // until the game stops it
    /// The card that the child taps from now on, or none in that time. With 0 seconds there is no clock.
    TaskOf<Ref<boxClass>> Choice(std::vector<Ref<boxClass>> cards, float seconds);

    // ---- what comes of `m_player_correct`. A game with an order of its own calls the pieces.
    void ShowVerdict();  // `AddCoin` for a right answer, `ShowFaces`
    void ShowFaces(bool happy) { gameUi->SetFaces(happy, 3); }
    void Report(Cells columns, Cells behindTime = {});  // `CheckForCoachingTrigger`, `DataSave`, `AddRound`
    /// Writes the result row. The game's own columns stand between those that all games have, some behind the response
    /// time. That is the clock's whole milliseconds unless it is given.
    void DataSave(Cells columns, Cells behindTime = {}, MixedValue responseTime = {});
    void AddRound();  // tells the level controller

    /// What the coaching hears of an answer. With triggers of its own, a game has this:
    ///
    ///     if (SendCommonTriggers()) TxCoachingManager::SendTrigger(Trigger::ga01_close);
    virtual void CheckForCoachingTrigger() { SendCommonTriggers(); }
    using Trigger = TxCoachingManager::Trigger;
    /// Opens the coaching's round; of a wrong answer it tells the first levels, then a time-out or haste. True when
    /// there are reasons left to look for: the answer came in time and was wrong.
    bool SendCommonTriggers(float tooFast = 1.1f);
    bool IsOnFirstLevels() const { return m_block->m_level() <= 2; }
    bool WasFasterThan(float seconds) const { return gameUi->Clock_GetTimeTakenInMs() < seconds * 1000; }

    Frame frame;
    Ref<Blockcontroller> m_block;
    int taskLevel = 0;  // at which the present tasks were made, from 0
    bool m_player_correct = false;

private:
    void Prepare() final;
    Task Introduce() final { co_await Seconds(frame.beginsAfter); }
    std::string TutorialVoice() const final;
    Task Play() final;
    void EveryFrame() final;
    void Choose(boxClass& card, const MyEventArgs&);

    std::vector<Ref<boxClass>> examples;
    Ref<boxClass> chosen;
    bool useComfortLevelling = false;
    int lastAnswerTendency = 0;  // -1, 0, 1
    float m_time_GameOver = gameTime;
    bool holds = false;  // a coaching is shown
    std::shared_ptr<const SoundClip> p_audio_ambient;

    SCENE_VALUES(TrainingGame, Game, p_audio_ambient)
};
