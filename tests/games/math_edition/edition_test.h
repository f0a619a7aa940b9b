#pragma once
#include "../../framework/game_test.h"
#include "app/sound/voice.h"
#include "framework/hud/ui_control.h"
#include "framework/levels/math_level_controller.h"
#include "framework/player.h"
#include "games/math_edition/shared/level_table.h"

/// A child in one of the games on the `MathLoop`.
template <class TheGame> struct EditionTest : GameTest {
    explicit EditionTest(std::string scene) : scene(std::move(scene)) {}

    /// The scene begins, on a level from 1.
    void Begin(int level = 1) {
        Open(scene);
        Find<Blockcontroller>("Script").m_level(level - 1);
    }
    TheGame& game() { return Find<TheGame>("Script"); }
    UIControl& hud() { return Find<UIControl>("UI_CONTROL"); }

    /// Skips whatever is being explained.
    void SkipToTask() {
        hud().HideHelp();
        NextTask();
    }
    void NextTask() {
        Until([&] { return game().IsWaitingForInput(); });
        Frame(2);
    }
    void NextRow() {
        Until([&, before = Rows().size()] { return Rows().size() > before; });
    }
    /// Of the latest row.
    std::string Cell(const std::string& column) {
        auto& names = Rows().at(0);
        auto found = std::ranges::find(names, column, [](const MixedValue& name) { return name.Text(); });
        return Rows().back().at(found - names.begin()).Text();
    }
    /// Steps of a script.
    void Type(const std::string& digits) {
        for (char digit : digits) Do(fmt::format("tap StoneKeyboard/{}", digit));
    }

    /// Begins anew, and is in the tutorial so long after one of its marks.
    void GoToMark(int mark, float seconds) {
        Begin();
        Until([] { return LocalizationManager::IsPlaying(); });
        LocalizationManager::Stop();  // the story
        Frame(2);
        int marks = 0;
        LocalizationManager::OnTrigger.Add(&hud(), [&] { marks++; });
        Until([&] { return marks == mark; });
        LocalizationManager::OnTrigger.RemoveAll(&hud());
        Run(seconds);
    }

    /// Its player plays the whole game, from the first and from the top level. The service gets each row, with those
    /// columns of the game's own.
    void PlayThrough(int topLevel, const std::string& columns) {
        for (auto [level, percent] : {std::pair(1, 100), std::pair(topLevel, 60)}) {
            CAPTURE(level);
            Begin(level);
            int coins = Child().gold;
            double begun = Clock::Seconds();
            std::vector<MixedRow> rows = Play(percent);
            CHECK(Clock::Seconds() - begun > 600);
            CHECK(Clock::Seconds() - begun < 760);
            REQUIRE(rows.size() > 20);
            CHECK(rows[1][3].As<int>() == level);
            int right = 0;
            for (size_t i = 1; i < rows.size(); i++) right += rows[i][5].As<bool>();
            CHECK(std::abs(right - int(rows.size() - 1) * percent / 100) <= 1);
            if (percent == 100) CHECK(Child().gold == coins + right);

            auto lines = Lines(Stored().at("summaries").as_array().back().at("data").as_string());
            CHECK(lines.size() == rows.size());
            CHECK(Replace(lines[0], "\"", "").ends_with("elapsed_training_time;" + columns));
        }
    }

    std::string scene;
};

/// The table that a game is given to children with; a level that can't be played fails the test.
template <class Level> math_edition::LevelTable<Level> ShippedLevels(const std::string& file) {
    SceneTest scene;
    Assets::UseFolder(ProgramFolder() + "content");
    math_edition::LevelTable<Level> levels;
    levels.Load({file}, 10);
    CHECK(scene.log.find(file) == scene.log.npos);
    return levels;
}
