/*
 * Exercises the overlay, the start menu and the debug panel that developers get, along with
 * swipes, a script's night and the autopilot's answer plan. ToolsTest opens the app with an
 * account, either the developer's or the family's, plays scripts with Do and waits for the loader
 * with AwaitScene. What the overlay's buttons have done is read from its log, or from the child
 * after a restart. Stroke works one level lower: it feeds pointer events to the input, and so
 * serves a plain SceneTest as well.
 */
#include "../engine/data/time_zone.h"
#include "../parents/menu_test.h"
#include "app/scenes/scene_loader.h"
#include "backend/tracking/log_handler.h"
#include "devtools/overlay.h"
#include "devtools/start_menu.h"
#include "engine/input/events.h"
#include "engine/input/script.h"
#include "flow/game_catalogue.h"
#include "framework/answer_plan.h"
#include "framework/debug_control.h"

namespace {

constexpr const char* developer = R"({"settings": {"developer": true}, "children": [{"name": "Dev", "developer": 1}]})";
constexpr const char* family = R"({"children": [{"name": "Mia"}]})";

// Press, move and release each get two frames, so that listeners see them as separate steps.
// Places are in pixels with y pointing up, which is why a way of (0, 15) counts as Up.
void Stroke(SceneTest& app, Vec2 from, Vec2 way) {
    Input::PointerMoved(0, from);
    Input::PointerDown(0, from);
    app.Frame(2);
    Input::PointerMoved(0, from + way);
    app.Frame(2);
    Input::PointerUp(0, from + way);
    app.Frame(2);
}

struct ToolsTest : MenuTest {
    using MenuTest::MenuTest;
    // Plays the script one simulated second at a time. The bound of 900 makes a script that waits
    // for ever fail instead of hang.
    void Do(const std::string& script) {
        Scripts::Begin(script);
        for (int seconds = 0; Scripts::IsRunning(); seconds++) {
            REQUIRE(seconds < 900);
            Run(1);
        }
    }
    void AwaitScene(const std::string& scene) {
        Until([&] { return Scenes::ActiveName() == scene && !TxSceneLoader::instance().IsInTransition(); });
        Run(0.5f);
    }
    bool IsOverlayOpen() { return Find("overlay sheet").IsActive(); }
    std::string OverlayLog() { return Find("overlay log").GetBelow<::Text>()->PlainWords(); }
};

}  // namespace

TEST_CASE("a swipe is long enough in centimetres, and has one of four or eight directions") {
    // The first two rows lie on either side of the shortest length. Of four directions, (-90, -20)
    // goes to Left, along its longer axis, and the even (80, 80) goes to Up; with eight the same
    // stroke is UpRight. A press without any movement must give no direction either.
    struct {
        Vec2 way;
        bool eight;
        Swipe told;
    } cases[] = {
        // at 72 dots an inch, half a centimetre is 14.2 pixels
        {{0, 14}, false, Swipe::None}, {{0, 15}, false, Swipe::Up},      {{-90, -20}, false, Swipe::Left},
        {{80, 80}, false, Swipe::Up},  {{80, 80}, true, Swipe::UpRight}, {{0, 0}, true, Swipe::None},
    };
    SceneTest app(R"({ "objects": [ { "name": "swipes", "SwipeManager": {} } ] })");
    auto& swipes = app.Find<SwipeManager>("swipes");
    Swipe told;
    SwipeManager::autoDetectSwipes = true;
    SwipeManager::OnSwipeDetected.Add(&swipes, [&](Swipe direction, Vec2) { told = direction; });
    for (auto& each : cases) {
        // A stroke that is too short raises nothing, and would otherwise leave the direction of
        // the case before it standing.
        told = Swipe::None;
        swipes.useEightDirections = each.eight;
        Stroke(app, {300, 300}, each.way);
        CHECK(told == each.told);
    }
}

TEST_CASE("only developers get overlay, label and panel") {
    for (bool isDeveloper : {false, true}) {
        CAPTURE(isDeveloper);
        ToolsTest app(isDeveloper ? developer : family);
        app.Do("go Game_1_ZS1\nplay 80 120");
        CHECK_FALSE(app.IsOverlayOpen());  // cards were dragged meanwhile
        CHECK(app.Find("scene name").IsActive() == isDeveloper);
        CHECK(app.Find("TxDebugControl").IsActive() == isDeveloper);
        // An upward stroke at the far right opens the overlay and the downward one after it closes
        // it; for a family the first must do nothing.
        Stroke(app, {1270, 20}, {0, 300});
        CHECK(app.IsOverlayOpen() == isDeveloper);
        Stroke(app, {1270, 600}, {0, -150});
        CHECK_FALSE(app.IsOverlayOpen());
        // An exception opens the overlay without any stroke, but a family must not get to see it.
        VelmorLogHandler::OnException.Raise("out of cards");
        CHECK(app.IsOverlayOpen() == isDeveloper);
    }
}

TEST_CASE("in the main menu a swipe upward may begin on a card") {
    ToolsTest app(developer);
    // ToScreen turns the card's own origin into a place on the screen, so the stroke begins on the
    // card wherever the menu has put it.
    Stroke(app, app.Find("Dev").Need<Rectangle>().ToScreen({}), {0, 200});
    CHECK(app.IsOverlayOpen());
}

TEST_CASE("the self-test sends again what was lost") {
    ToolsTest app(developer);
    // The server leaves two POSTs to this path without an answer and then behaves as usual. The
    // single record at the end shows that the repeats neither lost the result nor doubled it.
    app.Ask("PUT", "/test/behaviour", {{"path", "*/tobixmath"}, {"method", "POST"}, {"answer", "none"}, {"times", 2}});
    TxDeveloperMode::instance().ShowDebugControl(true);
    app.Click("self test");
    app.Until([&] { return app.OverlayLog().find("DONE") != std::string::npos; });
    CHECK(app.OverlayLog().find("NO ERROR") != std::string::npos);
    CHECK(app.Child().Data.Tobix.data.size() == 1);
}

TEST_CASE("what the overlay's buttons save is there after a restart") {
    ToolsTest app(developer);
    TxDeveloperMode::instance().ShowDebugControl(true);
    app.Click("more coins");
    // No child is selected yet, so the button has to refuse and say why; the same button is
    // pressed again after the selection.
    CHECK(app.OverlayLog().find("You need to select a kid first.") != std::string::npos);
    app.client().Subusers->SelectActive(0);
    for (const char* button : {"more coins", "all badges", "top levels", "developer kid", "account type", "self test"})
        app.Click(button);
    app.Until([&] { return app.OverlayLog().find("Result: Success") != std::string::npos; });
    app.Run(3);

    app.OpenAgain();
    CHECK(app.Child().gold == 100);
    CHECK(app.Child().badgeList.size() == 60);
    CHECK(TxGames::txrGames[0].GetLevelForUser(&app.Child()) == TxGames::txrGames[0].maxLevel);
    // The child began as a developer, so the button has turned the flag off.
    CHECK_FALSE(app.Child().developer);
    CHECK(app.Child().Data.Tobix.data.size() == 1);
    CHECK(app.client().User->accountSettings.UserAccountType == AccountSettings::UserAccountTypes::SipunaEvaluation);
}

TEST_CASE("the start menu opens a game, whose panel changes level and speed, and skips it with its rows") {
    for (std::string edition : {"math", "reading"}) {
        CAPTURE(edition);
        ToolsTest app(developer, edition);
        const auto& game = *TxGames::GetTxGameDefinitionFromSceneName(edition == "math" ? "Game_12" : "m4g01");
        app.Do("tap Dev");
        app.AwaitScene("TxDevMenu");
        CHECK_FALSE(app.Find<Toggle>("Toggle Screener Single").interactable);
        auto& games = app.Find<TxDevValueSelector>("Game Selector");
        // The bound of 30 taps ends the loop even if the selector never comes to the game.
        for (int i = 0; i < 30 && games.Scene() != game.sceneName; i++) app.Do("tap Game Selector/plus");
        app.Do("tap ways/start");
        app.AwaitScene(game.sceneName);
        app.Do("tap debug level up\nsleep 1\ntap debug level up\nsleep 1\ntap debug level down\nsleep 1");
        // Two steps up and one down lead from level 1 over 2 and 3 back to 2, and the panel must
        // show the same number before the highest level.
        CHECK(game.GetLevelForUser() == 2);
        const std::string& panel = app.Find("debug lines").Child("right")->Need<Text>().Words();
        CHECK(panel.find(fmt::format("2 / {}\n", game.maxLevel)) != panel.npos);
        app.Do("play 100 150\ntap debug speed\ntap debug speed");
        // Two presses make the clock four times as fast. Skipping the game must set it back to 1,
        // or the scenes after it would run too fast.
        CHECK(Clock::Scale() == 4);
        app.Do("tap debug skip");
        app.AwaitScene(edition == "math" ? "Treasure" : "lega_treasure");
        CHECK(Clock::Scale() == 1);
        CHECK(app.Child().gold > 0);
        // The sum lets one check serve both editions, whichever of the two lists the game is
        // recorded in.
        CHECK(app.Child().Data.Ravolin.data.size() + app.Child().Data.Sipuna.data.size() == 1);
    }
}

TEST_CASE("each toggle of the start menu starts what it says") {
    const std::pair<const char*, const char*> cases[] = {
        // toggle, first scene
        {"Toggle Game", "Game_1_ZS1"},
        {"Toggle Cutscene Day", "CS_01_In"},
        {"Toggle Story Day", "TxPanelCutscenes"},
        {"Toggle Develop", "Behaviours"},
        {"Toggle Continue Trainingday", "CS_01_In"},
        {"Toggle Test", "Instructions"},
        {"Toggle Lerntest", "Lerntest2"},
        {"Toggle Coingame", "CoinGame"},
        {"Toggle Coaching Testscene", "Coaching Testscene"},
        {"Toggle Autopilot", "CS_KidCreate"},
    };
    ToolsTest app(developer);
    for (auto [toggle, scene] : cases) {
        CAPTURE(std::string(toggle));
        app.Do("tap Dev");
        app.AwaitScene("TxDevMenu");
        app.Do(fmt::format("tap {}\ntap ways/start", toggle));
        app.AwaitScene(scene);
        // Back to the main menu, since each round begins there with a tap on the child.
        TxSceneLoader::instance().CancelScenesAndGoBackToMainMenu();
        app.AwaitScene("TxMainMenu");
    }
}

TEST_CASE("a script's night ends at half past seven, also when the clocks change in it") {
    TimeZone here(berlin);
    SceneTest app;
    // Both times are eight in the evening in Berlin. Until half past seven the clock face shows
    // 11.5 hours, but 10.5 pass in spring and 12.5 in autumn, so a night of fixed length would end
    // an hour off.
    for (double evening : {1774724400, 1792864800}) {  // before the last Sundays of March and October
        Clock::Simulate(evening);
        app.Do("night");
        CHECK(DateTime::Now().Text("HH:mm") == "07:30");
    }
}

TEST_CASE("the autopilot's plan has the share of right answers, halves going to the even number") {
    // Of ten answers, 45 percent are 4.5 and 55 percent are 5.5, which go to 4 and 6. The outer
    // rows make sure that 0 and 100 allow no exception.
    for (auto [percent, right] : {std::pair(0, 0), {45, 4}, {55, 6}, {100, 10}})
        CHECK(std::ranges::count(AnswerPlan::GenerateAnswers(10, percent), true) == right);
}

TEST_CASE("a game that judges otherwise than planned is an error") {
    SceneTest app;
    // At 100 percent a right answer is planned at each draw. Judging as drawn logs nothing, and
    // judging the opposite logs that a right answer was taken for a wrong one.
    AnswerPlan plan(100);
    plan.Judged(plan.Draw());
    CHECK(app.log == "");
    plan.Judged(!plan.Draw());
    CHECK(app.log == "Tried to answer correct but evaluated as wrong\n");
}
