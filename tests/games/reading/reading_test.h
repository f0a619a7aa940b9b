#pragma once
#include "../../framework/game_test.h"
#include "app/sound/voice.h"
#include "flow/game_catalogue.h"
#include "framework/loops/reading_game.h"
#include "framework/player.h"

/// A child of the reading edition.
struct ReadingTest : GameTest {
    ReadingTest() : GameTest(TarnukAPI::TxProduct::Sipuna) {}

    template <class Game> Game& OpenAt(const std::string& scene, int level) {
        TxGames::GetTxGameDefinitionFromSceneName(scene)->SetLevelForUser(level);
        Open(scene);
        return Find<Game>("Script");
    }
    /// Skips story and tutorial, and taps what leads to the first task.
    void SkipToTask(TxGameBase& game) {
        game.gameUi->HideHelp();
        Find<Player>("Script").Begin(100);
        Until([&] { return game.IsAwaitingAnswer(); });
        Find<Player>("Script").Rest();
    }
    void Tap(const std::string& name) {
        Scripts::Begin("tap " + name);
        Until([] { return !Scripts::IsRunning(); });
    }
    /// The row of the answer that has just been given.
    MixedRow NextRow() {
        size_t before = std::max<size_t>(Rows().size(), 1);
        Until([&] { return Rows().size() > before; });
        return Rows().back();
    }
    int Count(const std::string& logged) const {
        int count = 0;
        for (size_t at = 0; (at = log.find(logged, at)) != log.npos; at++) count++;
        return count;
    }
    static size_t MarksOf(const std::string& clip) {
        return LocalizationManager::ParseTiming(TxResource::Load<TextAsset>(clip)->text).size();
    }
};

/// The columns that the rows of all reading games begin with; the game's own follow from `Own` on.
namespace column {
enum { Level = 3, ResponseTime, Accurate, Elapsed, Own };
}
