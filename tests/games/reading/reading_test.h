#pragma once
#include "../../framework/game_test.h"
#include "app/sound/voice.h"
#include "flow/game_catalogue.h"
#include "framework/loops/reading_game.h"
#include "framework/player.h"

/// The columns that the rows of all reading games begin with; the game's own follow from `Own` on.
namespace column {
enum { Level = 3, ResponseTime, Accurate, Elapsed, Own };
}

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
    void Tap(const std::string& name) { Do("tap " + name); }
    /// The row of the answer that has just been given.
    MixedRow NextRow() {
        size_t before = std::max<size_t>(Rows().size(), 1);
        Until([&] { return Rows().size() > before; });
        return Rows().back();
    }
    /// Plays the open game to its end, and holds verdicts, coins and levels against what the child meant to do.
    std::vector<MixedRow> PlayThrough(int level, int percent) {
        int coins = Child().gold;
        std::vector<MixedRow> rows = Play(percent);
        REQUIRE(rows.size() > 20);
        int right = std::ranges::count_if(rows.begin() + 1, rows.end(),
                                          [](MixedRow& row) { return row[column::Accurate].As<bool>(); });
        CHECK(right >= int(rows.size() - 1) * percent / 100);
        CHECK(Child().gold == coins + right);
        int last = rows.back()[column::Level].As<int>();
        if (percent >= 90) CHECK(last > level);
        if (percent <= 30) CHECK(last < std::max(level, 2));
        CHECK(Count("platzhalter") + Count("CRASH") + Count("line ") + Count("Exception") == 0);
        return rows;
    }
    /// The names of the game's own columns, as the service has them of the last game.
    std::string StoredColumns() {
        std::string names = Lines(Stored().at("summaries").as_array().back().at("data").as_string())[0];
        return Replace(names.substr(names.find(';', names.find("elapsed_training_time")) + 1), "\"", "");
    }
    /// Skips the tutorial that many seconds after it has begun, and plays the first task.
    template <class Game> bool CanPlayAfterSkipAt(const std::string& scene, int second) {
        Game& game = OpenAt<Game>(scene, 1);
        game.GameTimeLeft(50);
        Until([] { return LocalizationManager::IsPlaying(); });
        LocalizationManager::Stop();  // the story
        Find<Player>("Script").Begin(100);
        Run(second);
        if (!game.IsAwaitingAnswer() && Rows().size() < 2) game.gameUi->HideHelp();
        return NextRow()[column::Accurate].template As<bool>();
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
