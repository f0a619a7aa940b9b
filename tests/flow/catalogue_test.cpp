#include "../engine/scene_test.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "flow/game_catalogue.h"

TEST_CASE("games are found by their scene, in the edition that runs") {
    SceneTest scene;
    TarnukAPI::Instance().Product = TarnukAPI::TxProduct::Ravolin;
    CHECK_FALSE(TxGames::GetTxGameDefinitionFromSceneName("m4g05"));
    CHECK(TxGames::GetTxGameDefinitionFromSceneName("Game_7_MVE")->maxLevel == 39);
    TarnukAPI::Instance().Product = TarnukAPI::TxProduct::Sipuna;
    CHECK(TxGames::GetTxGameDefinitionFromSceneName("m4g05")->screenshotPathForStreamingAssets ==
          "txs/gfx/screenshots/M4G05.jpg");
    CHECK(TxGames::GetTranslatedGameNameFromSceneName("m4g05") == "m4g05");
}

TEST_CASE("the training orders name rows of the catalogue") {
    CHECK(TxGames::txrGames.at(25 - 1).sceneName == "Game_26");
    CHECK(TxGames::txrGames.at(26 - 1).sceneName == "Game_28");
    struct {
        int profile;
        const char* name;
    } cases[] = {{0, "Ausgeglichen"}, {5, "Basisnumerisch"}, {12, "Ausgeglichen_QuendaStudie2020"}};
    for (auto& c : cases) CHECK(TxGames::GetProfileName(c.profile) == c.name);
}

TEST_CASE("a child's levels are kept in its settings of the edition") {
    SceneTest scene;
    auto level = [](const char* game) -> const TxGamesDefinition& {
        return *TxGames::GetTxGameDefinitionFromSceneName(game);
    };
    TarnukAPI& client = TarnukAPI::Instance();
    CHECK(level("Game_20").GetLevelForUser() == 1);
    CHECK(scene.log == "");

    client.Subusers = &MakeObject("account").Add<Subusers>();
    client.Subusers->SelectFakeSubuser();
    level("Game_20").SetLevelForUser(3);
    CHECK(level("Game_20").GetLevelForUser() == 3);
    CHECK(client.Subusers->Active()->Settings.Ravolin().game20Level == 3);

    client.Product = TarnukAPI::TxProduct::Sipuna;
    level("m4g05").SetLevelForUser(-4);
    CHECK(client.Subusers->Active()->Settings.Sipuna().m4g05Level == -4);
    CHECK(TxGames::txrGames[0].GetLevelForUser() == 1);
    CHECK(scene.log.find("Could not load game level for game game1") != std::string::npos);
}
