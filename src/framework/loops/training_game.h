#pragma once
#include "engine/scene/pool.h"
#include "framework/boxes/number_box.h"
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
///         co_await Seconds(3.5f);
///         Report({{"stimulus_left", …}, {"response", …}});
///         …
///     }
///
/// Its `Blockcontroller` stands on the same object.
class TrainingGame : public Game {
protected:
    /// How the games differ in their frame.
    struct Frame {
        float music = 0.2f;              // volume
        float beginsAfter = 0;           // seconds until the tutorial
        float nextRoundAfter = 0;        // seconds from a round's end to the next one
        bool completesTweens = true;     // when the tutorial is skipped
        bool endsBetweenRounds = false;  // also when the time runs out just before a round
        bool waitsForCoaching = true;
    };
    explicit TrainingGame(const Frame& frame) : frame(frame) {}

    virtual void Begin() {}  // before the tutorial
    virtual Task Round() = 0;

    // ---- number cards, from the pool by their template; a place is that of the card's middle
    static Ref<boxClass> TakeCard(const std::string& kind, Vec2 middle, int value, const std::string& text = {});
    static void Return(boxClass& card);
    static void Grow(boxClass& card, float seconds = 1);  // from nothing, around its middle
    static void Shrink(boxClass& card, float seconds = 0.5f);
    /// One that grows in the tutorial, and goes with it.
    Ref<boxClass> Example(const std::string& kind, Vec2 middle, int value, const std::string& text = {});
    void ResetTutorialView() override;

    // ---- what rounds are made of
    /// Children who begin on the first level go up or down with each answer. To be asked before each round: true when
    /// it needs tasks of a new level.
    bool ComfortLevelling();
    void StartClock(float seconds);
    Task AnswerOrTimeUp(std::function<bool()> answered);  // then the clock stands
    /// The card that the child taps, or none in that time. With 0 seconds there is no clock. While the cards still
    /// arrive, a tap counts already, but the clock stands.
    TaskOf<Ref<boxClass>> Choice(std::vector<Ref<boxClass>> cards, float seconds, float arrival = 0);
    /// A coin for a right answer, and the faces.
    void ShowVerdict();
    /// Tells the coaching, writes the result row and tells the level controller, in this order.
    void Report(Cells columns, Cells behindTime = {});
    /// The game's own columns stand between those that all games have, some behind the response time.
    void DataSave(Cells columns, Cells behindTime = {});

    /// What the coaching hears of an answer. With triggers of its own, a game has this:
    ///
    ///     if (SendCommonTriggers()) TxCoachingManager::SendTrigger(Trigger::ga01_close);
    virtual void CheckForCoachingTrigger() { SendCommonTriggers(); }
    using Trigger = TxCoachingManager::Trigger;
    /// Tells whether there are reasons left to look for: the answer came in time and was wrong.
    bool SendCommonTriggers(float tooFast = 1.1f);

    Frame frame;
    Ref<Blockcontroller> m_block;
    int taskLevel = 0;  // at which the present tasks were made, from 0
    bool m_player_correct = false;

private:
    void Prepare() override;
    Task Introduce() override { co_await Seconds(frame.beginsAfter); }
    std::string TutorialVoice() const override;
    Task Play() override;
    void EveryFrame() override;
    void Choose(boxClass& card, const MyEventArgs&) { chosen = &card; }

    std::vector<Ref<boxClass>> examples;
    Ref<boxClass> chosen;
    std::optional<bool> useComfortLevelling;
    int lastAnswerTendency = 0;  // -1, 0, 1
    static constexpr float gameTime = 600;
    float m_time_GameOver = gameTime;  // left; stands in the tutorial and while a coaching is shown
    bool holds = false;
    std::shared_ptr<const SoundClip> p_audio_ambient;

    SCENE_VALUES(TrainingGame, Game, p_audio_ambient)
};
