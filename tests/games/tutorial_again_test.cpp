/*
 * Plays games until the child is offered the tutorial again, accepts it, and checks that the game
 * goes on as if nothing had been lost. HelpedChild drives the scene's Player and provokes the
 * offer, either by reporting wrong answers or by starting the short tutorial directly. The first
 * case compares time, coins, rows and the stored summary around the tutorial; the second only the
 * sand clock, but in both editions.
 */
#include "flow/game_catalogue.h"
#include "framework/coaching/coaching_manager.h"
#include "framework/levels/reading_level_controller.h"
#include "framework/loops/math_game.h"
#include "framework/loops/training_game.h"
#include "framework/player.h"
#include "math_training/training_test.h"
#include <set>

namespace {

struct HelpedChild : TrainingTest {
    using TrainingTest::TrainingTest;

    TrainingGame& Game() { return *Scenes::First<TrainingGame>(); }
    // The player works only until a new row is there and then rests, so that the checks that
    // follow meet a game in which nobody answers.
    void PlayUntilRow(int percent) {
        Ref<Player> player = Scenes::First<Player>();
        player->Begin(percent);
        UntilRow();
        player->Rest();
    }
    /// Some let the child try.
    void GoThroughTutorial() {
        // The player answers whatever the tutorial asks until its box is shown. After 11520 frames
        // without the box the test case is aborted instead of running forever.
        Ref<Player> player = Scenes::First<Player>();
        player->Begin(100);
        for (int frames = 0; !Find("TutorialBox").IsShown(); frames++, Frame()) REQUIRE(frames < 64 * 180);
        player->Rest();
    }
    /// Tobix asks whether to explain the game once more.
    bool IsAsked() {
        // Seven rounds in a row are reported as all wrong; the offer then has up to 60 seconds to
        // appear.
        for (int i = 0; i < 7; i++) {
            TxCoachingManager::NextRound();
            TxCoachingManager::SendTrigger(TxCoachingManager::Trigger::tutorial_All_Wrong);
        }
        for (int second = 0; second < 60 && !Scenes::Find("tutorial"); second++) Run(1);
        return Scenes::Find("tutorial");
    }
    /// In the games on the loop he comes by himself.
    void UntilAsked() {
        // A MathLoop is called directly; other games on the loop hear of it through the block
        // controller's event.
        if (auto* game = Scenes::First<MathLoop>()) game->OnStartShortTutorial();
        else TxsBlockController::instance->OnStartShortTutorial.Raise();
        Until([] { return Scenes::Find("tobix_Tut"); });
    }
    // Fresh means a full 10 of 10, not running and not run out.
    bool HasFreshClock() {
        Sandclock& clock = *Hud().p_script_clock;
        return clock.m_time == 10 && clock.m_timeTotal == 10 && !clock.m_active && !clock.m_timeIsOver;
    }
};

}  // namespace

TEST_CASE("who accepts help hears the tutorial, and goes on with coins, rows and time") {
    const std::set<std::string> withoutHelp{"Game_9_ZFR", "Game_18_FME2"};
    HelpedChild child;
    for (auto& game : TxGames::txrGames) {
        CAPTURE(game.sceneName);
        if (!SceneFile::HasScene(game.sceneName)) continue;
        child.Open(game.sceneName);
        if (!Scenes::First<TrainingGame>()) continue;
        child.Hud().HideHelp();
        child.PlayUntilRow(100);
        // The two sides must differ: a game outside the set has to ask, one inside it must not.
        REQUIRE(child.IsAsked() != withoutHelp.contains(game.sceneName));
        if (withoutHelp.contains(game.sceneName)) continue;
        // Time and coins are noted before the offer is accepted. The time must be exactly the same
        // afterwards, so it may not run at all during the tutorial.
        float left = child.Game().GameTimeLeft();
        int coins = child.Hud().p_coins();
        child.Press("tutorial");
        child.GoThroughTutorial();
        CHECK(child.Game().GameTimeLeft() == left);
        CHECK(child.HasFreshClock());

        child.Press("repeat");
        child.Run(3);
        child.Hud().ShowHelp();  // and once more from the pause
        child.Press("repeat");
        child.GoThroughTutorial();
        child.Press("play");
        CHECK(child.Game().GameTimeLeft() == left);
        CHECK(child.Hud().p_coins() == coins);
        child.PlayUntilRow(100);
        CHECK(child.Hud().p_coins() >= coins);
        CHECK(child.Latest("accurate").As<bool>());

        // With so little time left the game comes to its end, and its summary is stored.
        child.Game().GameTimeLeft(1);
        size_t rows = child.Play(100).size();
        auto summaries = child.Stored().at("summaries").as_array();
        auto& last = summaries.back().at("summary");
        CHECK(last.at("game").as_string() == game.sceneName);
        CHECK(last.at("count") == rows - 1);
        CHECK(rows >= 3);
    }
}

TEST_CASE("on the loop, too, a game is explained once more with its clock as when the scene began") {
    for (auto edition : {TarnukAPI::TxProduct::Ravolin, TarnukAPI::TxProduct::Sipuna}) {
        HelpedChild child(edition);
        for (auto& game : TxGames::GamesOfEdition()) {
            CAPTURE(game.sceneName);
            if (!SceneFile::HasScene(game.sceneName)) continue;
            child.Open(game.sceneName);
            if (!Scenes::First<GameLoop>()) continue;
            // The clock is checked before play too, so that the check at the end compares with a
            // known start.
            CHECK(child.HasFreshClock());
            child.Hud().HideHelp();
            child.PlayUntilRow(100);
            child.UntilAsked();
            child.Do("tap tobix_Tut/panel/answers/check");
            // The clock is looked at only when the box has gone.
            child.Until([] { return !Scenes::Find("tobix_Tut"); });
            CHECK(child.HasFreshClock());
        }
    }
}
