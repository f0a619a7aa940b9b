/*
 * Holds the fixed tables of games and scenes from which chains are built, and looks rows up by
 * scene name. Small builders expand short entries into full rows, so text ids and screenshot paths
 * follow one pattern per edition. The training orders refer to `txrGames` by position, which ties
 * them to the sequence of its rows. A row also leads to a child's level: it forms a setting's name
 * from its own and looks that up in the settings of the running edition, for reading as for
 * writing.
 */
#include "flow/game_catalogue.h"
#include "app/texts/texts.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/data/names.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"

namespace {

/// The number is that of the game's texts and of its screenshot.
TxGamesDefinition Math(const std::string& name, const std::string& scene, int maxLevel, int number) {
    // Number 113 gives the ids "ravolin_113_title" and "ravolin_113_description" and the picture
    // "txr/gfx/screenshots/ravolin_113.jpg". It is independent of the game's own number: "game1"
    // has 113.
    std::string texts = fmt::format("ravolin_{}", number);
    // The values are positional and must follow the order of the struct's fields; the 0 is the
    // group, which only reading games have.
    return {name, texts + "_title", texts + "_description", "txr/gfx/screenshots/" + texts + ".jpg", scene,
            0,    maxLevel};
}

// A reading game's scene bears the same name as the game, so "m1g01" serves for the level setting,
// the text ids and the scene alike. Only the screenshot's file name is in upper case.
TxGamesDefinition Reading(const std::string& name, int group, int maxLevel) {
    std::string screenshot = "txs/gfx/screenshots/" + UpperCase(name) + ".jpg";
    return {name, "sipuna_" + name + "_title", "sipuna_" + name + "_description", screenshot, name, group, maxLevel};
}

// For scenes without a level or texts: all other fields keep their empty or zero defaults.
TxGamesDefinition Scene(const std::string& scene) { return {.sceneName = scene}; }

// The title is a text id such as "2501", and two rows may share one. Description, screenshot and
// levels stay unset.
TxGamesDefinition Screener(const std::string& name, const std::string& title, const std::string& scene) {
    return {.nameForQuenmarkDatabase = name, .fullNameTranslationId = title, .sceneName = scene};
}

}  // namespace

// name, scene, levels, number of its texts
const TxGames::Rows TxGames::txrGames{
    Math("game1", "Game_1_ZS1", 18, 113),   Math("game2", "Game_2_ZS3", 16, 114),
    Math("game3", "Game_3_MVA", 25, 115),   Math("game4", "Game_4_COR", 14, 110),
    Math("game5", "Game_5_NB1", 19, 111),   Math("game6", "Game_6_NB2", 14, 112),
    Math("game7", "Game_7_MVE", 39, 117),   Math("game8", "Game_8_BLI", 13, 118),
    Math("game9", "Game_9_ZFR", 7, 119),    Math("game10", "Game_10_TGE", 25, 116),
    Math("game11", "Game_11_FME", 20, 107), Math("game12", "Game_12", 9, 101),
    Math("game13", "Game_13", 10, 102),     Math("game14", "Game_14", 12, 103),
    Math("game15", "Game_15", 13, 104),     Math("game16", "Game_16", 10, 105),
    Math("game17", "Game_17", 11, 106),     Math("game18", "Game_18_FME2", 20, 108),
    Math("game19", "Game_19", 12, 109),     Math("game20", "Game_20", 16, 120),
    Math("game21", "Game_21", 14, 121),     Math("game22", "Game_22", 14, 122),
    Math("game23", "Game_23", 17, 123),     Math("game24", "Game_24", 14, 124),
    Math("game26", "Game_26", 14, 126),     Math("game28", "Game_28", 14, 128),
};

// name, group, levels
const TxGames::Rows TxGames::txsGames{
    Reading("m1g01", 1, 3),  Reading("m1g02", 1, 3),  Reading("m1g03", 2, 3),  Reading("m1g04", 2, 3),
    Reading("m1g05", 3, 3),  Reading("m1g07", 3, 2),  Reading("m1g09", 3, 2),  Reading("m1g11", 4, 2),
    Reading("m1g12", 4, 2),  Reading("m2g01", 5, 8),  Reading("m2g02", 5, 24), Reading("m2g03", 5, 8),
    Reading("m2g04", 5, 24), Reading("m2g05", 5, 3),  Reading("m2g06", 5, 4),  Reading("m3g01", 6, 8),
    Reading("m3g02", 6, 16), Reading("m3g03", 6, 13), Reading("m3g04", 6, 14), Reading("m3g05", 7, 8),
    Reading("m3g06", 7, 9),  Reading("m3g07", 7, 7),  Reading("m4g01", 8, 6),  Reading("m4g02", 8, 7),
    Reading("m4g03", 8, 2),  Reading("m4g04", 8, 6),  Reading("m4g05", 8, 12), Reading("m4g06", 8, 6),
    Reading("m4g07", 8, 6),  Reading("m4g08", 8, 12), Reading("m4g12", 8, 3),  Reading("m4g13", 8, 2),
    Reading("m4g15", 8, 14), Reading("m4g18", 8, 4),  Reading("m4g19", 8, 7),
};

// `IsTest` searches this table, so "Instructions" and "End" count as tests too. The rows stand in
// the order in which they are played.
const TxGames::Rows TxGames::txrTobixTest{
    Scene("Instructions"), Scene("Test_RZ"), Scene("Test_ZA"), Scene("Test_MV"), Scene("Test_ZV"), Scene("Test_RE"),
    Scene("Test_ZT"),      Scene("Test_ZS"), Scene("Test_MS"), Scene("Test_FZ"), Scene("End"),
};
// Must keep at least one row, because the progress test chain takes the first one by index.
const TxGames::Rows TxGames::txrProgressTest{Scene("Lerntest2")};
const TxGames::Rows TxGames::txrCoingame{Scene("CoinGame")};

// Played from top to bottom, since the chain takes over the order of the rows.
const TxGames::Rows TxGames::txsScreenerTests{
    Screener("scn00", "2501", "Test 00 Instruktionen"),
    Screener("scn01", "2501", "Test 01 Reaktionskontrolle"),
    Screener("scn02", "2502", "Test 02 Silbenzaehlen"),
    Screener("scn03", "2503", "Test 03 Lautidentifikation"),
    Screener("scn04", "2504", "Test 04 Vokallaengen"),
    Screener("scn05", "2505", "Test 05 PGK"),
    Screener("scn06", "2506", "Test 06 Wortlesen"),
    Screener("scn08", "2508", "Test 08 Rechtschreiben"),
    Scene("TXS_Testend"),
};

// Entries are positions in `txrGames` counted from 1, not the numbers in the games' names. The
// table has no game25 or game27, so 25 means "game26" and 26 means "game28". A row inserted or
// removed before the end shifts the meaning of all later positions in every order. A position
// outside the table makes the choice of the day's games throw.
const std::vector<int> TxGames::txr_4_ausgeglichen{
    3,  1,  4,  12, 24, 8,  13, 11, 9,  3,  1,  24, 1,  10, 24, 9,  11, 2,  10, 13, 24, 1,  23, 7,  9,  20, 15, 4,  20,
    25, 5,  22, 4,  13, 9,  21, 16, 25, 24, 17, 5,  9,  2,  10, 13, 11, 2,  16, 23, 20, 16, 7,  26, 6,  10, 17, 26, 23,
    13, 26, 9,  17, 15, 3,  25, 17, 16, 8,  12, 15, 14, 11, 3,  23, 22, 20, 15, 6,  21, 22, 25, 20, 12, 26, 15, 11, 22,
    10, 1,  16, 12, 17, 14, 26, 3,  13, 25, 8,  11, 3,  8,  2,  14, 21, 8,  5,  14, 21, 23, 7,  21, 6,  8,  12, 22, 14,
};
const std::vector<int> TxGames::txr_5_basisnumerisch{
    3,  1,  8,  24, 1,  3, 12, 6,  24, 1,  8,  9,  12, 3,  7,  2,  24, 1,  8,  5,  9,  4,  12, 10, 24, 9,  3,  2,  8,
    13, 14, 11, 2,  12, 9, 4,  24, 1,  4,  7,  6,  16, 10, 11, 13, 9,  12, 5,  15, 16, 1,  8,  15, 14, 2,  16, 13, 6,
    7,  5,  11, 10, 24, 2, 15, 9,  12, 14, 1,  13, 3,  16, 7,  10, 11, 15, 14, 3,  7,  11, 9,  24, 10, 11, 14, 13, 2,
    16, 15, 10, 8,  7,  3, 13, 20, 17, 22, 21, 1,  24, 9,  17, 16, 12, 11, 23, 26, 25, 8,  14, 15, 17, 8,  1,  7,  13,
};
const std::vector<int> TxGames::txr_6_rechnen{
    3,  1,  24, 8,  25, 3, 12, 6,  20, 1,  21, 8,  25, 26, 17, 21, 24, 1,  8,  5,  17, 4,  12, 23, 20, 9,  23, 26, 22,
    13, 14, 22, 20, 26, 9, 4,  24, 20, 4,  7,  6,  16, 10, 11, 13, 21, 12, 5,  15, 16, 1,  26, 15, 14, 2,  16, 23, 6,
    7,  5,  22, 17, 22, 2, 15, 22, 12, 14, 25, 13, 3,  16, 7,  10, 11, 15, 14, 3,  23, 11, 9,  21, 10, 11, 14, 13, 2,
    16, 15, 10, 26, 7,  3, 13, 20, 17, 22, 21, 25, 24, 9,  17, 16, 20, 11, 23, 26, 25, 8,  14, 15, 17, 21, 1,  23, 13,
};
const std::vector<int> TxGames::txr_7_arbeitsgedaechtnis{
    3,  1,  12, 24, 25, 3, 12, 6,  24, 1,  9,  8,  25, 3,  7,  2,  24, 1,  8,  5,  17, 4,  12, 10, 20, 9,  23, 26, 8,
    13, 14, 22, 20, 26, 9, 4,  24, 20, 4,  7,  6,  16, 10, 11, 13, 21, 12, 5,  15, 16, 1,  26, 15, 14, 2,  16, 23, 6,
    7,  5,  22, 17, 22, 2, 15, 22, 12, 14, 25, 13, 3,  16, 7,  10, 11, 15, 14, 3,  23, 11, 9,  21, 10, 11, 14, 13, 2,
    16, 15, 10, 26, 7,  3, 13, 20, 17, 22, 21, 25, 24, 9,  17, 16, 20, 11, 23, 26, 25, 8,  14, 15, 17, 8,  1,  23, 13,
};
// Stays within positions 1 to 17, so the later games don't come up in this order. The orders may
// differ in length, as the reader wraps around at the size of the one it uses.
const std::vector<int> TxGames::txr_8_ausgeglichen_quendastudie2020{
    3,  1,  7,  9,  12, 10, 8,  2,  3,  12, 1,  9,  10, 8,  2,  1,  9,  12, 3,  10, 2,  6,  8,  15, 14, 3,  16, 9,  4,
    1,  3,  12, 8,  16, 15, 3,  14, 16, 4,  8,  1,  9,  12, 10, 1,  15, 14, 3,  15, 6,  14, 5,  9,  16, 1,  11, 12, 13,
    8,  16, 14, 2,  13, 16, 15, 7,  11, 14, 13, 10, 2,  15, 7,  11, 14, 5,  15, 16, 13, 7,  11, 17, 14, 10, 17, 9,  7,
    15, 11, 16, 13, 17, 2,  12, 17, 7,  10, 2,  7,  11, 13, 17, 7,  4,  13, 17, 11, 6,  17, 5,  7,  11, 17, 13,
};

// The row keeps only the id; the text is looked up anew with each call.
std::string TxGamesDefinition::fullNameTranslationText() const { return TextOf(fullNameTranslationId); }

std::string TxGamesDefinition::descriptionText() const { return TextOf(fullDescriptionId); }

// Returns one of the static tables by reference, so pointers to its rows stay valid while the
// program runs.
const TxGames::Rows& TxGames::GamesOfEdition() { return TarnukAPI::IsMathEdition() ? txrGames : txsGames; }

// The result points into `from`, which must therefore outlive it: keep the joined list of both
// editions in a variable before searching it. The name must match exactly.
const TxGamesDefinition* TxGames::GetTxGameDefinitionFromSceneName(std::string_view scene, const Rows& from) {
    auto row = std::ranges::find(from, scene, &TxGamesDefinition::sceneName);
    return row == from.end() ? nullptr : &*row;
}

// Gives null while a scene outside the table runs, such as "Treasure", so callers have to check.
const TxGamesDefinition* TxGames::GetCurrentSceneGameDefinition(const Rows& from) {
    return GetTxGameDefinitionFromSceneName(Scenes::ActiveName(), from);
}

// Searches the math games whichever edition runs. A scene that is not among them comes back under
// its own name, so the result can be shown either way.
std::string TxGames::GetTranslatedGameNameFromSceneName(const std::string& sceneName) {
    const TxGamesDefinition* game = GetTxGameDefinitionFromSceneName(sceneName, txrGames);
    return game ? game->fullNameTranslationText() : sceneName;
}

std::string TxGames::GetProfileName(int profileNum) {
    constexpr const char* names[]{"Ausgeglichen", "Basisnumerisch", "Rechnen", "Arbeitsgedächtnis",
                                  "Ausgeglichen_QuendaStudie2020"};
    // Profile 4 is the first name and 8 the last. Numbers outside are drawn to the nearer end: 3
    // gives "Ausgeglichen", 9 the same as 8.
    return names[std::clamp(profileNum, 4, 8) - 4];
}

// For "game1" this looks for a member called "game1Level". The names in the tables must therefore
// agree with those of the settings; a renamed row no longer finds its level. The caller writes
// through the pointer to change the child's own value.
int* TxGamesDefinition::LevelOf(Subuser& child) const {
    std::string name = nameForQuenmarkDatabase + "Level";
    if (TarnukAPI::IsMathEdition()) return FindMember<int>(child.Settings.Ravolin(), name);
    return FindMember<int>(child.Settings.Sipuna(), name);
}

int TxGamesDefinition::GetLevelForUser(Subuser* subuser) const {
    if (!subuser) subuser = Subusers::ActiveChild();
    if (!subuser) return 1;
    // The smallest int has no positive counterpart, so negating it would overflow. It is raised by
    // one, from -2147483648 to -2147483647; all other values, negative ones included, pass
    // unchanged.
    if (int* level = LevelOf(*subuser)) return std::max(*level, -std::numeric_limits<int>::max());  // may be negated
    LogWarning("Could not load game level for game {0} - defaulting to level 1\nThe settings have no {0}Level",
               nameForQuenmarkDatabase);
    return 1;
}

// Stores the level as given, without comparing it with `maxLevel`, so the caller is answerable for
// the range. Without any child nothing happens.
void TxGamesDefinition::SetLevelForUser(int level, Subuser* subuser) const {
    if (!subuser) subuser = Subusers::ActiveChild();
    if (!subuser) return;
    if (int* stored = LevelOf(*subuser)) {
        *stored = level;
        // Saved at once, and only if the setting was found.
        subuser->Save();
    } else {
        LogWarning("Could not set game level for game {0}\nThe settings have no {0}Level", nameForQuenmarkDatabase);
    }
}

// Works on a copy, with the math games in front, and leaves both tables untouched.
TxGames::Rows TxGames::txGamesDebugAllGamesRavolinAndSipuna() {
    Rows all = txrGames;
    all.insert(all.end(), txsGames.begin(), txsGames.end());
    return all;
}
