/*
 * Checks the tables of games against each other, a child's settings and the content on disk.
 * Lookups by scene name go by the Product set on the shared client, so a case sets the edition
 * before it asks; the training orders refer to rows by numbers from 1. The last case goes the
 * other way, from the scene files to the rows, texts and pictures they need.
 */
#include "../engine/scene_test.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/storage/files.h"
#include "flow/game_catalogue.h"
#include <algorithm>
#include <filesystem>

TEST_CASE("games are found by their scene, in the edition that runs") {
    SceneTest scene;
    CHECK_FALSE(TarnukAPI::IsMathEdition());  // unless a build's settings say so
    TarnukAPI::Instance().Product = TarnukAPI::TxProduct::Ravolin;
    CHECK_FALSE(TxGames::GetTxGameDefinitionFromSceneName("m4g05"));
    CHECK(TxGames::GetTxGameDefinitionFromSceneName("Game_7_MVE")->maxLevel == 39);
    TarnukAPI::Instance().Product = TarnukAPI::TxProduct::Sipuna;
    CHECK(TxGames::GetTxGameDefinitionFromSceneName("m4g05")->screenshotPathForStreamingAssets ==
          "txs/gfx/screenshots/M4G05.jpg");
    CHECK(TxGames::GetTranslatedGameNameFromSceneName("m4g05") == "m4g05");
}

TEST_CASE("the training orders name rows of the catalogue") {
    // Orders count rows from 1, hence the - 1. Row 25 holds Game_26: a row's number needn't match
    // the number in its scene's name.
    CHECK(TxGames::txrGames.at(25 - 1).sceneName == "Game_26");
    CHECK(TxGames::txrGames.at(26 - 1).sceneName == "Game_28");
    for (auto* order : {&TxGames::txr_4_ausgeglichen, &TxGames::txr_5_basisnumerisch, &TxGames::txr_6_rechnen,
                        &TxGames::txr_7_arbeitsgedaechtnis, &TxGames::txr_8_ausgeglichen_quendastudie2020})
        for (int row : *order) CHECK((row >= 1 && row <= std::ssize(TxGames::txrGames)));
    struct {
        int profile;
        const char* name;
    } cases[] = {{0, "Ausgeglichen"}, {5, "Basisnumerisch"}, {12, "Ausgeglichen_QuendaStudie2020"}};
    for (auto& c : cases) CHECK(TxGames::GetProfileName(c.profile) == c.name);
}

TEST_CASE("every math game is offered, but for the two that only a therapist picks") {
    for (int row = 1; row <= int(TxGames::txrGames.size()); row++) {
        const std::string& scene = TxGames::txrGames[row - 1].sceneName;
        CAPTURE(scene);
        bool isPicked = scene == "Game_18_FME2" || scene == "Game_19";
        bool isOffered = std::ranges::count(TxGames::txr_4_ausgeglichen, row) > 0;
        // Exactly one of the two has to hold, so a new row that is missing from the order fails
        // here.
        CHECK(isOffered != isPicked);
    }
}

TEST_CASE("a child's levels are kept in its settings of the edition") {
    SceneTest scene;
    auto level = [](const char* game) -> const TxGamesDefinition& {
        return *TxGames::GetTxGameDefinitionFromSceneName(game);
    };
    TarnukAPI& client = TarnukAPI::Instance();
    client.Product = TarnukAPI::TxProduct::Ravolin;
    // Without a child the level is 1, and nothing is logged.
    CHECK(level("Game_20").GetLevelForUser() == 1);
    CHECK(scene.log == "");

    client.Subusers = &MakeObject("account").Add<Subusers>();
    client.Subusers->SelectFakeSubuser();
    level("Game_20").SetLevelForUser(3);
    CHECK(level("Game_20").GetLevelForUser() == 3);
    CHECK(client.Subusers->Active()->Settings.Ravolin().game20Level == 3);

    for (auto product : {TarnukAPI::TxProduct::Ravolin, TarnukAPI::TxProduct::Sipuna}) {
        client.Product = product;
        for (auto& game : TxGames::GamesOfEdition()) {
            CAPTURE(game.sceneName);
            // Writes 2, as a failed lookup answers 1 and would pass for a stored 1.
            game.SetLevelForUser(2);
            CHECK(game.GetLevelForUser() == 2);
        }
    }
    CHECK(scene.log == "");

    // The loop has left Sipuna as the edition. A negative level is stored as it is, while a math
    // row finds no level there, falls back to 1 and logs it.
    level("m4g05").SetLevelForUser(-4);
    CHECK(client.Subusers->Active()->Settings.Sipuna().m4g05Level == -4);
    CHECK(TxGames::txrGames[0].GetLevelForUser() == 1);
    CHECK(scene.log.find("Could not load game level for game game1") != std::string::npos);
}

TEST_CASE("what is there of a game is entered everywhere: catalogue, names, picture") {
    namespace fs = std::filesystem;
    std::string content = ProgramFolder() + "content/", texts = ReadFile(content + "texts/localization.csv").value();
    struct {
        const char* bundle;
        const TxGames::Rows& games;
    } editions[] = {{"ravolin", TxGames::txrGames}, {"sipuna", TxGames::txsGames}};
    for (auto& edition : editions)
        for (auto& file : fs::directory_iterator(content + edition.bundle + "/scenes")) {
            std::string scene = file.path().stem();
            if (scene == "Treasure" || scene == "lega_treasure" || scene == TxGames::txrProgressTest[0].sceneName)
                continue;
            if (TxGames::IsTest(scene)) continue;
            CAPTURE(scene);
            auto* game = TxGames::GetTxGameDefinitionFromSceneName(scene, edition.games);
            // Stops the case here, since the checks below read through the pointer.
            REQUIRE(game);
            // The line break before and the semicolon after make the id match the whole first
            // field, not the start or tail of a longer one.
            CHECK(texts.find("\n" + game->fullNameTranslationId + ";") != std::string::npos);
            CHECK(texts.find("\n" + game->fullDescriptionId + ";") != std::string::npos);
            CHECK(fs::exists(content + "files/" + game->screenshotPathForStreamingAssets));
        }
}
