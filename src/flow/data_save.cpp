/*
 * Gathers a game's tasks as rows under one row of column names, and at the end turns them into a
 * summary, a credit for the child and an upload. AddTask builds the rows and passes them through
 * AddGameData, which checks them. SaveData has ParseGameRounds sum them up first, then credits the
 * child, saves it and sends summary and rows to the store of the edition. All of them share
 * currentGameDataBuffer, whose first row is always the names.
 */
#include "flow/data_save.h"
#include "app/settings/build_settings.h"
#include "app/settings/device.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include "flow/game_catalogue.h"
#include "flow/training_plan.h"
#include <algorithm>

// Results may carry a yes as a boolean or as the number 1; other values count as no.
static bool IsTrue(const MixedValue& value) { return value == MixedValue(true) || value == MixedValue(1); }

void TxDataSave::AddTask(const Cells& cells) {
    Subuser* child = Subusers::ActiveChild();
    if (!child) return;
    // These three names and the three values below must stay in the same order, because cells are
    // matched to columns by position alone.
    MixedRow names{"platform", "datetime", "day"};
    MixedRow row{ThisDevice::platform, DateTime::Now(), child->StatisticsStartedTrainingDays()};
    for (const Cell& cell : cells) {
        names.push_back(cell.column);
        row.push_back(cell.value);
    }
    auto& rows = currentGameDataBuffer;
    // The first task also lays down the columns. The names are copied, not moved, as they are
    // compared right after; being all strings they are accepted, so rows[0] exists from here on.
    if (rows.empty()) AddGameData(names);
    // Later tasks need the same columns in the same order. A row that differs is logged and
    // dropped.
    if (names == rows[0]) AddGameData(std::move(row));
    else
        LogError("This task is not kept: its columns are {} and not {}", GetArrayAsCommaSeparatedStrings(names),
                 GetArrayAsCommaSeparatedStrings(rows[0]));

    auto accurate = std::ranges::find(cells, "accurate", &Cell::column);
    auto evaluated = std::ranges::find(cells, "evaluated", &Cell::column);
    // Without a column "evaluated" each task with "accurate" is judged; with it, only those where
    // it is true, such as no practice rounds marked false.
    if (accurate != cells.end() && (evaluated == cells.end() || IsTrue(evaluated->value)))
        TaskJudged.Raise(IsTrue(accurate->value));
}

void TxDataSave::AddGameData(MixedRow columnstringsOrData) {
    auto& buffer = currentGameDataBuffer;
    // A refused row leaves the buffer as it was. For later rows only the number of values is
    // compared, not their types.
    if (buffer.empty() && !std::ranges::all_of(columnstringsOrData, &MixedValue::Is<std::string>))
        LogError("ERROR! Datasave first entry must be all strings (the column names). Aborting datasave.");
    else if (!buffer.empty() && columnstringsOrData.size() != buffer[0].size())
        LogError("ERROR! Datasave Columns<->Data do not match. Aborting datasave.");
    else buffer.push_back(std::move(columnstringsOrData));
}

std::string TxDataSave::GetArrayAsCommaSeparatedStrings(const MixedRow& input) {
    std::vector<std::string> texts;
    for (const MixedValue& value : input) texts.push_back(value.Text());
    return Join(texts, ",");
}

// ---- the end of a game

std::optional<GameSummaryData> TxDataSave::ParseGameRounds(Subuser& child) const {
    const TxGamesDefinition* game = TxGames::GetCurrentSceneGameDefinition();
    auto& rows = currentGameDataBuffer;
    if (!game)
        LogError("{} is not in the catalogue of games: its results and level are not kept", Scenes::ActiveName());
    // Three rows are the names and two tasks.
    if (!game || rows.size() < 3) return {};

    // A name that is not found gives the width of the row, one past the last index. The loop below
    // uses this to tell that "evaluated" is missing, and then counts every task.
    auto column = [&](const char* name) { return std::ranges::find(rows[0], MixedValue(name)) - rows[0].begin(); };
    size_t accurate = column("accurate"), evaluated = column("evaluated"), date = column("datetime");

    GameSummaryData summary;
    for (size_t i = 1; i < rows.size(); i++) {
        if (evaluated < rows[0].size() && !IsTrue(rows[i][evaluated])) continue;
        summary.count++;
        summary.accurate += IsTrue(rows[i][accurate]);
    }
    summary.game = game->sceneName;
    summary.gamesPerDay = TarnukAPI::MaxGamesPerDay;
    // The running game is still on the list: with 4 games a day and 2 left to play, this is number
    // 4 - 2 + 1 = 3. SaveData therefore parses before it takes the game off.
    summary.gameNumber = TarnukAPI::MaxGamesPerDay - int(child.GamesToPlay().size()) + 1;
    summary.startedTrainingDays = child.TodaysTrainingDay();
    // Adds the running game, which the statistics do not contain until SaveData credits it.
    summary.completedGamesCount = child.StatisticsCompletedTrainingGames() + 1;
    // The times of the first and last task stand for the whole game, whether or not those tasks
    // were evaluated.
    summary.StartDate = rows[1][date].As<DateTime>();
    summary.EndDate = rows.back()[date].As<DateTime>();
    summary.startLevel = rows[1][column("level")].As<int>();
    summary.endLevel = std::abs(game->GetLevelForUser(&child));
    if (const VelmorSettings* build = VelmorSettings::instance())
        summary.AppVersion = AppVersionJson{"", build->version().ToString(), build->gitHash, build->buildDate};
    return summary;
}

template <class Summary>
static void Upload(DataStore<Summary>& store, const GameSummaryData& summary, const std::vector<MixedRow>& rows) {
    Summary whole;
    // Fills only the part that both editions share; what Summary adds keeps its defaults.
    static_cast<GameSummaryData&>(whole) = summary;
    TarnukAPI::Instance().Start(store.Save(whole, rows));
}

/// The reading plan goes on the faster, the better its games go. Once it offers a choice of games, it never takes that
/// back: whoever finds reading hard would play the same two for ever.
static void MoveReadingPlan(Subuser& child, const GameSummaryData& played) {
    constexpr int asExpected = 50;
    SipunaSettings& settings = child.Settings.Sipuna();
    settings.hasPlayedm4g19 = settings.hasPlayedm4g19 || played.game == "m4g19";
    // Half right leaves the score alone: 8 of 10 gives +30, 3 of 10 gives -20. The division drops
    // fractions, so 2 of 3 is 66 and gives +16. With no counted task the max avoids a division by
    // zero, and the step is -50.
    int step = 100 * played.accurate / std::max(played.count, 1) - asExpected;
    constexpr int choice = 851, maxScore = DynamicTrainingPlan::maxScore;
    int before = std::clamp(settings.dynamicTrainingScore, 0, maxScore);
    // The lower bound depends on the score before this game: 870 with a step of -50 would be 820
    // but stays at 851, while 30 with the same step stops at 0.
    settings.dynamicTrainingScore = std::clamp(before + step, before < choice ? 0 : choice, maxScore);
}

void TxDataSave::SaveData(int newCoins) {
    Subuser* child = Subusers::ActiveChild();
    if (!child) return LogWarning("No child is selected: the game's results are not kept");
    auto summary = ParseGameRounds(*child);
    // The mark is set by the first call, even when there is no summary: coins and the count of
    // games do not depend on one.
    if (!std::exchange(isCredited, true)) {
        child->gold += newCoins;
        auto& games = child->GamesToPlay();
        // A game that is not on today's list takes nothing off it, but still counts below.
        if (auto played = std::ranges::find(games, Scenes::ActiveName()); played != games.end()) games.erase(played);
        child->StatisticsCompletedTrainingGames()++;
        // Its turn comes last now, in the reading plan or in a school's list.
        if (!TarnukAPI::IsMathEdition() || child->schoolSettings.doFocusTraining)
            TarnukApiExtensions::SetPlayedGamesAddCurrentScene(*child, Scenes::ActiveName());
        if (summary && !TarnukAPI::IsMathEdition()) MoveReadingPlan(*child, *summary);
        // Raised before the child is saved, so what listeners change on it is saved too.
        GameCompleted.Raise(*child);
    }
    child->Save();

    // Without a summary nothing is uploaded, though the child has been saved.
    if (summary && TarnukAPI::IsMathEdition()) Upload(child->Data.Ravolin, *summary, currentGameDataBuffer);
    else if (summary) Upload(child->Data.Sipuna, *summary, currentGameDataBuffer);
}
