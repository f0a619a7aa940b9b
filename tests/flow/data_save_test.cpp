/*
 * Plays short games as a signed-in child and checks what SaveData makes of them: coins, played
 * games and scores in the child's settings, summaries in the test backend. GameEnd signs in and
 * selects the child, Play loads a scene and adds tasks, SaveData ends the game, and Stored waits
 * for the sending before it reads the backend's copy.
 */
#include "../backend/backend_test.h"
#include "backend/children/child_rules.h"
#include "flow/game_manager.h"
#include <sys/inotify.h>

namespace {

/// A child in the scene of a game, with the results of some tasks.
struct GameEnd : BackendTest {
    explicit GameEnd(TarnukAPI::TxProduct edition = TarnukAPI::TxProduct::Ravolin) {
        client().Product = edition;
        account = SignIn(R"({ "children": [ { "name": "Mia", "gold": 100 } ] })");
        REQUIRE(Wait(TarnukApiExtensions::LoadSubusersAndAllData()));
        client().Subusers->SelectActive(0);
    }
    Subuser& Child() { return *Subusers::ActiveChild(); }
    void Play(const std::string& scene, std::vector<bool> answers) {
        Load(scene, R"({ "objects": [] })");
        for (bool right : answers) {
            // Time passes before the task: the clock starts at 12:26:40, so three tasks run from
            // 12:26:50 to 12:27:10, the dates of the summary.
            Run(10);
            TxGameManager::instance().txDataSave.AddTask({{"level", 3}, {"stimulus", "3 + 4"}, {"accurate", right}});
        }
    }
    boost::json::value Stored() {
        // Results go out through a queue; read earlier, the backend could still lack them.
        Until([&] { return !client().Subusers->HasQueue(); });
        Run(1);
        return BackendTest::Stored(account, 0);
    }

    boost::json::value account;
};

}  // namespace

TEST_CASE("at the end of a game the child gets its coins once, the backend a summary with the rows") {
    GameEnd device;
    device.Child().GamesToPlay() = {"Game_1_ZS1", "Game_2_ZS3"};
    device.Child().StatisticsStartedTrainingDays() = 4;
    device.Play("Game_1_ZS1", {true, false, true});
    // The tasks say level 3, so the 4 in endLevel can only come from this setting, which is read
    // when saving.
    device.Child().Settings.Ravolin().game1Level = 4;
    TxGameManager::SaveData(7);
    auto stored = device.Stored();
    CHECK(stored.at("gold") == 107);
    CHECK(stored.at("playedGamesCount") == 1);
    CHECK(device.Child().Settings.Sipuna().playedGames == "");
    CHECK(device.Child().GamesToPlay() == std::vector<std::string>{"Game_2_ZS3"});
    auto& saved = stored.at("summaries").at(0);
    CHECK(saved.at("kind") == "ravolin");
    auto& summary = saved.at("summary");
    CHECK(summary.at("game") == "Game_1_ZS1");
    CHECK(summary.at("gameNumber") == 1);
    CHECK(summary.at("gamesPerDay") == 2);
    CHECK(summary.at("startedTrainingDays") == 5);
    CHECK(summary.at("completedGamesCount") == 1);
    CHECK(summary.at("count") == 3);
    CHECK(summary.at("accurate") == 2);
    CHECK(summary.at("startLevel") == 3);
    CHECK(summary.at("endLevel") == 4);
    CHECK(summary.at("startDate") == "2020-09-13 12:26:50");
    CHECK(summary.at("endDate") == "2020-09-13 12:27:10");
    CHECK(std::string(saved.at("data").as_string())
              .starts_with("\"subuser_id\";\"platform\";\"datetime\";\"day\";\"level\";\"stimulus\";\"accurate\"\n"
                           "\"1\";\"Android\";\"2020-09-13 12:26:50Z\";\"4\";\"3\";\"3 + 4\";\"True\"\n"));

    // The coins are paid once per scene, so gold stays at 107, while the backend has two summaries
    // afterwards.
    TxGameManager::SaveData(7);  // in the same scene
    stored = device.Stored();
    CHECK(stored.at("gold") == 107);
    CHECK(stored.at("summaries").as_array().size() == 2);

    device.Play("Game_2_ZS3", {true});  // too little for a summary
    // With a school's focus training a math game enters playedGames, too, which stayed empty after
    // the first game.
    device.Child().schoolSettings.doFocusTraining = true;
    TxGameManager::SaveData(3);
    CHECK(device.Child().Settings.Sipuna().playedGames == ",Game_2_ZS3");
    stored = device.Stored();
    CHECK(stored.at("gold") == 110);
    CHECK(stored.at("summaries").as_array().size() == 2);
    CHECK(device.log == "");
}

TEST_CASE("a game's coins lie in a file before its result does") {
    GameEnd device;
    device.Play("Game_1_ZS1", {true, true});
    // The watch can only be added to a folder that exists.
    std::filesystem::create_directories(PersistentFolder() / "waiting");
    // Doesn't block, so that read fails at once rather than hanging when no file was moved in.
    int watch = inotify_init1(IN_NONBLOCK);
    inotify_add_watch(watch, (PersistentFolder() / "waiting").c_str(), IN_MOVED_TO);
    TxGameManager::SaveData(7);
    alignas(inotify_event) char events[1024];
    REQUIRE(read(watch, events, sizeof events) > 0);
    close(watch);
    // The buffer starts with the earliest event, so this name is the file that came first.
    CHECK(std::string_view(reinterpret_cast<inotify_event*>(events)->name).ends_with("_0"));  // the child's own
}

TEST_CASE("a reading game moves the child's plan by how well it went") {
    // The score moves by the percentage right minus 50: three of four give 75 - 50 = 25, none
    // gives -50. It stays within 0 and 3600, also from INT_MAX without overflow, and 870 stops at
    // 851 instead of falling to 820, while 850 may go down to 800.
    struct {
        int before;
        std::vector<bool> answers;
        int after;
    } cases[] = {
        {100, {true, true, true, false}, 125},
        {100, {false, false}, 50},
        {20, {false, false}, 0},
        {850, {false, false}, 800},
        {870, {false, false}, 851},  // six games are there to choose from
        {3590, {true, true}, 3600},
        {INT_MAX, {true, true}, 3600},
    };
    GameEnd device(TarnukAPI::TxProduct::Sipuna);
    SipunaSettings& settings = device.Child().Settings.Sipuna();
    settings.playedGames = "m4g01";
    for (auto& each : cases) {
        CAPTURE(each.before);
        settings.dynamicTrainingScore = each.before;
        device.Play("m4g02", each.answers);
        TxGameManager::SaveData(0);
        CHECK(settings.dynamicTrainingScore == each.after);
    }
    // Seven games in a row leave one entry for m4g02, as the last entry isn't repeated.
    CHECK(settings.playedGames == "m4g01,m4g02");
    CHECK_FALSE(settings.hasPlayedm4g19);
    device.Play("m4g19", {true, true});
    TxGameManager::SaveData(0);
    CHECK(settings.hasPlayedm4g19);
}

TEST_CASE("rows that don't count, and rows that don't fit") {
    GameEnd device;
    device.Load("Game_1_ZS1", R"({ "objects": [] })");
    TxDataSave& save = TxGameManager::instance().txDataSave;
    for (bool counts : {false, true, true, false})
        save.AddTask({{"level", 1}, {"accurate", true}, {"evaluated", counts}});
    auto summary = save.ParseGameRounds(device.Child());
    REQUIRE(summary);
    CHECK(summary->count == 2);
    CHECK(device.log == "");

    // Has two values where the tasks have more columns, so it is refused with an error.
    save.AddGameData({"one", "value"});
    CHECK(save.currentGameDataBuffer.size() == 5);
    CHECK(device.log == "ERROR! Datasave Columns<->Data do not match. Aborting datasave.\n");
}

TEST_CASE("in the demo only the demo child earns something") {
    GameEnd device;
    // Takes Mia's place as the active child; nothing it earns is sent to the backend.
    device.client().Subusers->SelectFakeSubuser();
    int before = device.Child().gold;
    device.Play("Game_1_ZS1", {true, true});
    TxGameManager::SaveData(7);
    CHECK(device.Child().gold == before + 7);
    CHECK(TxGameManager::coinsEarnedLastGame == 7);
    CHECK(device.Requests("/data/0/ravolin").empty());
}
