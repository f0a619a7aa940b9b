#pragma once
#include <string>
#include <string_view>
#include <vector>

class Subuser;

/// One row of the catalogue: a scene that a chain can hold, and for a game also where a child's level is kept.
struct TxGamesDefinition {
    std::string nameForQuenmarkDatabase;  // names its result table and, with "Level" behind it, a child's setting
    std::string fullNameTranslationId, fullDescriptionId;
    std::string screenshotPathForStreamingAssets;
    std::string sceneName;
    int txsGameGroup = 0;  // of a reading game, 1 to 8
    int maxLevel = 0;      // levels count from 1

    std::string fullNameTranslationText() const;
    std::string descriptionText() const;

    /// The level as it is stored for the child, by default the selected one: from 1, below 0 once a reading game is
    /// retired. 1 without a child.
    int GetLevelForUser(Subuser* subuser = nullptr) const;
    void SetLevelForUser(int level, Subuser* subuser = nullptr) const;

private:
    int* LevelOf(Subuser& child) const;  // in its settings of the edition that runs; none when they don't know the game
};

/// Everything that a chain of scenes can hold, in an order that never changes.
struct TxGames {
    using Rows = std::vector<TxGamesDefinition>;

    static const Rows txrGames, txsGames;  // the games of the math and the reading edition
    static const Rows txrTobixTest, txrProgressTest, txrCoingame, txsScreenerTests;

    /// The games of the edition that runs.
    static const Rows& GamesOfEdition();
    static Rows txGamesDebugAllGamesRavolinAndSipuna();  // those of both

    // The first row with that scene, or none.
    static const TxGamesDefinition* GetTxGameDefinitionFromSceneName(std::string_view scene,
                                                                     const Rows& from = GamesOfEdition());
    static const TxGamesDefinition* GetCurrentSceneGameDefinition(const Rows& from = GamesOfEdition());
    static std::string GetTranslatedGameNameFromSceneName(const std::string& sceneName);  // of a math game
    static bool IsGame(std::string_view scene) { return GetTxGameDefinitionFromSceneName(scene, txrGames); }
    static bool IsTest(std::string_view scene) { return GetTxGameDefinitionFromSceneName(scene, txrTobixTest); }

    // ---- in which order the math edition offers its games: row numbers of `txrGames`, counted from 1
    static const std::vector<int> txr_4_ausgeglichen, txr_5_basisnumerisch, txr_6_rechnen, txr_7_arbeitsgedaechtnis,
        txr_8_ausgeglichen_quendastudie2020;
    static std::string GetProfileName(int profileNum);  // of such an order, 4 to 8

    // ---- chains of scenes for `TxGameManager::StartGame`: see training_day.cpp

    enum SceneChain {
        TxrTraining,
        TxrEvaluation,
        TxrProgressTest,
        TxCoinGame,
        TxsTraining,
        TxsScreener,
        TxKidCreate,
        TxrProgressTestStartedBySchoolBackend
    };
    /// Holds only what the app has. A training is the selected child's day, which begins with that; without a child it
    /// throws.
    static std::vector<std::string> GetScenesForSceneChain(SceneChain requestedChain, bool skipStory);

    static std::vector<std::string> GetBothCutsceneSceneNameFromDay();  // today's story without any game
    /// All games that the selected child's school has chosen, each with its treasure, in an order of that day's own.
    static std::vector<std::string> GetCompleteFocusTrainingScenes(int day);

    static bool UserStillHasGamesToPlayToday(Subuser& sub);
    /// What a new day would bring.
    static std::vector<std::string> TodaysProductSpecificGames(Subuser& sub);
    static bool ShowStory();
};
