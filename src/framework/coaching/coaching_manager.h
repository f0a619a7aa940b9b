#pragma once
#include "app/services.h"
#include "engine/drawing/text.h"
#include <boost/describe.hpp>
#include <string>
#include <vector>

class TxCoachingFrame;

/// What can be wrong with an answer.
BOOST_DEFINE_ENUM_CLASS(CoachingTrigger, tutorial_All_Wrong, ga01_close, ga02_3xNoAnswer, ga03_TooFast,
                        ga04_EnterBothNumbersFor10OrHigher, ga05_CalculationWrong, i3_DotVialWrong,
                        i4a_SwitchedNumbers2, i4b_SwitchedNumbers3, i1a_Game_1_MengenAuf20erFalsch,
                        i1b_Game_1_20erFalsch, i1c_Game_1_100erFalsch, i1a_Game_8_20erFalsch, i5_Game_16_WrongAnswer,
                        i6d_Game_17_Type5Error, i6c_Game_17_Type3Error, i6b_Game_17_Type2Error, i6a_Game_17_Type1Error,
                        spa01_Game_10_WrongAnswer, spa02_Game_11_wrongOrder, spa031_inversion_zehner,
                        spa032_inversion_hunderter, spa04_Game_17_CalculationCorrectButNotTheCorrectOne,
                        All_AnswerCorrectNoTrigger, i_txs_ie_i, i_txs_stsp01, i_txs_stsp01_8, i_txs_stsp02,
                        i_txs_doppelkonsonant01, i_txs_doppelkonsonant02, i_txs_ende_e, i_txs_ende_er, i_txs_r_still,
                        i_txs_doppelkonsonant03, i_txs_doppelkonsonant04, i_txs_wortstamm, i_txs_auslautverhaertung,
                        i_txs_doppelvokale, i_txs_grossschreibung1, i_txs_grossschreibung2, i_txs_grossschreibung3,
                        i_txs_h_still, i_txs_ss, i_txs_vokalischeableitung)

/// Notices what a child gets wrong again and again, and lets Tobix help. There is one for the whole run, from the start
/// scene; without it nobody helps, and nothing else changes.
///
/// After each answer a game opens a round and tells what was wrong. Its next task waits as long as there is help:
///
///     TxCoachingManager::NextRound();
///     if (tooFast) TxCoachingManager::SendTrigger(TxCoachingManager::Trigger::ga03_TooFast);
///     co_await Until([] { return !TxCoachingManager::CheckForActiveCoaching(); });
class TxCoachingManager : public TxSingleton<TxCoachingManager> {
public:
    static constexpr ServicePolicy policy{.survives = false};  // what it stands on does
    using Trigger = CoachingTrigger;

    static void NextRound();
    static void SendTrigger(Trigger trigger);
    /// True while there is help. The first call shows it.
    static bool CheckForActiveCoaching();
    /// Once after a coaching in which the child has asked for the game's tutorial. The game goes on behind it.
    static bool TakeWishForTutorial();

    /// A coaching is due when its trigger came exactly `count` times in the latest `rounds`. Of several the last one
    /// counts.
    struct Rule {
        Trigger trigger;
        int rounds, count;
        const char* coaching;
    };

    // ---- for developers
    static std::vector<Rule> Rules();
    void DeleteCoachingTriggers();  // forgets what went wrong and what was shown
    void ShowCoachingForTestingOnlyDontUseOtherwise(const std::string& name);
    void TryTrigger(const std::string& name);  // as an answer with that mistake

private:
    void Began() override;
    void SceneLoaded(const std::string& scene);
    void BeginGame();
    void EvaluateTriggers();
    int CountTriggerInLastXRounds(Trigger trigger, int rounds) const;
    void ShowCoaching(const std::string& name);
    void CoachingFinished();
    void ShowTriggerOrCoachingHappened(const std::string& line);

    Ref<TxCoachingFrame> coachingFrame;
    Ref<Text> triggerHappenedText;  // for developers only
    bool coachingActive = false;    // one is on the screen
    bool tutorialWanted = false;
    std::string needToShowCoachingName;                  // the one that is due
    std::vector<std::vector<Trigger>> receivedTriggers;  // by round, the oldest first
    std::vector<std::string> alreadyShownCoachings;      // since the main menu
    int countInstructionsForThisGame = 0, countAdvicesForThisGame = 0;

    SCENE_VALUES(TxCoachingManager, Component, coachingFrame, triggerHappenedText, DeleteCoachingTriggers,
                 ShowCoachingForTestingOnlyDontUseOtherwise, TryTrigger)
};
