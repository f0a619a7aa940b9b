/*
 * Goes through the catalogue of games and checks that a child who keeps failing is offered the
 * tutorial again, and that taking it costs nothing. For each training game it plays one row,
 * provokes the offer, repeats the tutorial several times and then plays on to the end. Time and
 * coins are noted before the tutorial and compared afterwards, and the stored summary must count
 * the rows from both sides of it.
 */
#include "flow/game_catalogue.h"
#include "framework/coaching/coaching_manager.h"
#include "framework/loops/training_game.h"
#include "framework/player.h"
#include "training_test.h"
#include <set>

namespace {

struct HelpedChild : TrainingTest {
    TrainingGame& Game() { return *Scenes::First<TrainingGame>(); }
    // The player rests again after one row, so that it does not go on answering while the test
    // does something else.
    void PlayUntilRow(int percent) {
        Ref<Player> player = Scenes::First<Player>();
        player->Begin(percent);
        UntilRow();
        player->Rest();
    }
    /// Some let the child try.
    void GoThroughTutorial() {
        Ref<Player> player = Scenes::First<Player>();
        // Tries within the tutorial are answered by a player that makes no mistakes; the limit is
        // three minutes of 64 frames a second.
        player->Begin(100);
        for (int frames = 0; !Find("TutorialBox").IsShown(); frames++, Frame()) REQUIRE(frames < 64 * 180);
        player->Rest();
    }
    /// Tobix asks whether to explain the game once more.
    bool IsAsked() {
        // Reports seven failures, each in a round of its own, and then gives the offer up to a
        // minute to appear.
        for (int i = 0; i < 7; i++) {
            TxCoachingManager::NextRound();
            TxCoachingManager::SendTrigger(TxCoachingManager::Trigger::tutorial_All_Wrong);
        }
        for (int second = 0; second < 60 && !Scenes::Find("tutorial"); second++) Run(1);
        return Scenes::Find("tutorial");
    }
};

}  // namespace

TEST_CASE("who accepts help hears the tutorial, and goes on with coins, rows and time") {
    // In these two games the offer must not come.
    const std::set<std::string> withoutHelp{"Game_9_ZFR", "Game_18_FME2"};
    HelpedChild child;
    for (auto& game : TxGames::txrGames) {
        CAPTURE(game.sceneName);
        if (!SceneFile::HasScene(game.sceneName)) continue;
        child.Open(game.sceneName);
        if (!Scenes::First<TrainingGame>()) continue;
        child.Hud().HideHelp();
        child.PlayUntilRow(100);
        // Works as an either-or: being asked and being on the list must not both be true, nor both
        // false.
        REQUIRE(child.IsAsked() != withoutHelp.contains(game.sceneName));
        if (withoutHelp.contains(game.sceneName)) continue;
        float left = child.Game().GameTimeLeft();
        int coins = child.Hud().p_coins();
        child.Press("tutorial");
        child.GoThroughTutorial();
        // Exactly equal, so the game's time stands still during the whole tutorial.
        CHECK(child.Game().GameTimeLeft() == left);

        // Three seconds into this repetition the pause interrupts it, and the tutorial is started
        // afresh from there.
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

        // Leaves a second of the game, so that the next call soon reaches its end and the summary
        // is stored.
        child.Game().GameTimeLeft(1);
        size_t rows = child.Play(100).size();
        auto summaries = child.Stored().at("summaries").as_array();
        auto& last = summaries.back().at("summary");
        CHECK(last.at("game").as_string() == game.sceneName);
        CHECK(last.at("count") == rows - 1);
        // The column names and at least the two rows played before and after the tutorial.
        CHECK(rows >= 3);
    }
}
