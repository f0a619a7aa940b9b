/*
 * Plays the credits and the mini game behind them through scripted taps and keys, and checks
 * positions, scores, the active scene and global state such as clock and gravity. The fixture
 * loads a scene by name and lets it settle for half a second. After that the cases move time on
 * with Frame, Run, Until and the sleeps in their scripts, so the order of steps decides what a
 * check sees.
 */
#include "../parents/menu_test.h"
#include "app/resources/asset_bundle.h"
#include "engine/physics/body.h"
#include "engine/random.h"
#include "framework/player.h"
#include "rewards/mini_game/effects.h"
#include "rewards/mini_game/fader.h"
#include "rewards/mini_game/spark.h"

namespace {

struct TowerTest : MenuTest {
    // The seed is set before the scene loads, so that random choices made during loading repeat
    // from run to run too.
    explicit TowerTest(const std::string& scene) : MenuTest(R"({"children": [{"name": "Mia"}]})") {
        Random().Seed(3);
        TxAssetBundle::LoadScene(scene);
        Run(0.5f);
    }
    // Hides the inherited Do and adds three frames, so that what the script set off has passed
    // through some updates before the next check.
    void Do(const std::string& script) {
        SceneTest::Do(script);
        Frame(3);
    }
    PlayerController& Spark() { return Find<PlayerController>("spark"); }
};

}  // namespace

TEST_CASE("the credits roll faster under a finger, and end 5 s after their last line") {
    TowerTest app("CS_Credits");
    Object& roll = app.Find("roll");
    // Measuring moves the scene on by one frame. The step is scaled by 64 frames a second: 0.78125
    // units in a frame make a speed of 50.
    auto speed = [&] {
        float before = roll.Position().y;
        app.Frame();
        return (roll.Position().y - before) * 64;
    };
    CHECK(speed() == 0);
    app.Run(3);
    CHECK(speed() == doctest::Approx(50));
    app.Do("hold Script");
    CHECK(speed() == doctest::Approx(270).epsilon(0.1));
    app.Run(0.5f);
    CHECK(speed() == doctest::Approx(50));
    // Placing the roll by hand spares the wait for the whole text. The two checks then bracket the
    // 5 s: still there after 4.9 s, gone after 6.4 s in all.
    roll.Position({600, 7000});
    app.Run(4.9f);
    CHECK(Scenes::ActiveName() == "CS_Credits");
    app.Run(1.5f);
    CHECK(Scenes::ActiveName() == "TxMainMenu");
}

TEST_CASE("the duck opens the mini game at the 21st tap; left from its pause, nothing of it stays") {
    TowerTest app("CS_Credits");
    Vec2 gravity = Physics::Gravity();
    for (int taps = 0; taps < 21; taps++) {
        // Checked before each tap, so the last pass proves that 20 taps were not yet enough.
        REQUIRE(Scenes::ActiveName() == "CS_Credits");
        app.Do("tap duck");
    }
    REQUIRE(Scenes::ActiveName() == "CS_Credits_En");

    // The second tap lands while the clock stands still, and must not start the player.
    app.Do("tap top/pause\ntap 0 0");
    CHECK(Clock::Scale() == 0);
    CHECK_FALSE(app.Spark().playerActivated);
    app.Do("tap mini game pause/back\nsleep 1.5");
    CHECK(Scenes::ActiveName() == "CS_Credits");
    CHECK(Clock::Scale() == 1);
    CHECK(Physics::Gravity() == gravity);
    CHECK_FALSE(ShakeIt::IfThere());
}

TEST_CASE("the back key leads from the mini game to credits that roll") {
    TowerTest app("CS_Credits_En");
    app.Do("key Escape\nsleep 1.5");
    REQUIRE(Scenes::ActiveName() == "CS_Credits");
    float start = app.Find("roll").Position().y;
    app.Run(4);
    CHECK(app.Find("roll").Position().y > start);
}

TEST_CASE(
    "taps alone lead through all obstacles into the second round; a crash ends the run and keeps the best score") {
    TowerTest app("CS_Credits_En");
    auto& player = *Scenes::First<Player>();
    player.Begin(100);
    for (int stars = 1; stars <= 25; stars++) {
        CAPTURE(stars);
        // Stops at a crash as well, so that a failed run is reported at once with the number of
        // stars reached.
        app.Until([&] { return TemporaryGameVars::playerScore >= stars || app.Spark().isPlayerDead; });
        REQUIRE_FALSE(app.Spark().isPlayerDead);
    }
    player.Rest();
    // With the player at rest, this upward push is what brings about the crash.
    app.Spark().Need<Body>().Velocity({0, 40});
    app.Until([&] { return app.Spark().isPlayerDead; });
    app.Run(0.1f);
    CHECK(app.Find<ChromaticAberration>("Main Camera").ChromaticAbberation > 0);
    app.Run(1.8f);
    CHECK(app.Find("end screen").IsActive());
    // Kept before the restart, because the next round ends with a score of 0 and must still show
    // this one as the highest.
    int best = TemporaryGameVars::playerScore;

    app.Do("tap end screen/again\nsleep 1.5\ntap 0 0\nwait end screen");  // it falls on the floor
    CHECK(app.Find<::Text>("CurrentScoreField").Words() == "0");
    CHECK(app.Find<::Text>("HighestScoreField").Words() == std::to_string(best));
}
