/*
 * Draws the day's games for one child. PlanOf names the plan the child follows, GetValidScenes
 * turns the table into a list of candidates for each slot, and GetTrainingGames takes the slots in
 * random order and picks at most one game from each, preferring games the child has not played
 * yet. The random numbers are seeded from stored settings and the child's id, so the draw can be
 * repeated without saving its result.
 */
#include "flow/training_plan.h"
#include "app/resources/resource.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/data/table.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/scene/scene_file.h"
#include "flow/game_catalogue.h"
#include <algorithm>
#include <array>

namespace {

using Games = std::vector<std::string>;

bool Holds(const Games& games, const std::string& game) { return std::ranges::count(games, game) > 0; }

// The study flags win over the training mode, and the 2020 study wins over the 2019 one. The
// result is matched against the table's "plans" column, so both must spell it alike.
std::string PlanOf(Subuser& child) {
    if (child.schoolSettings.isQuendaStudie2020Participant) return "Study-M4";
    if (child.schoolSettings.use2019StudyTraininsplan) return "2019";
    switch (child.Settings.Sipuna().trainingMode) {
    case SipunaSettings::TrainingMode::Lesen: return "Lesen";
    case SipunaSettings::TrainingMode::Rechtschreiben: return "Rechtschreiben";
    default: return "Kombiniert";
    }
}

/// The games on offer for each slot of the day.
std::vector<Games> GetValidScenes(const std::string& plan, int score) {
    auto text = TxResource::Load<TextAsset>("txs/training_plan");
    TextTable table = TextTable::Semicolons(text ? text->text : "");
    // The lower bound in a row is exclusive, so a score of 0 would miss even rows that start from
    // 0; it is raised to 1.
    score = std::clamp(score, 1, DynamicTrainingPlan::maxScore);
    std::vector<Games> slots(TarnukAPI::MaxGamesPerDay);
    for (int slot = 0; slot < int(slots.size()); slot++) {
        std::string number = std::to_string(slot + 1);
        bool isNamed = false;
        // Whether a slot is named must be known before its rows are judged, hence a first pass
        // over the whole table.
        for (int row = 0; row < table.RowCount(); row++) isNamed |= Holds(table.List(row, "slots"), number);
        for (int row = 0; row < table.RowCount(); row++) {
            auto allows = [&](const char* column, const std::string& what) {
                return table.Text(row, column).empty() || Holds(table.List(row, column), what);
            };
            const std::string& game = table.Text(row, "game");
            // Rows that share a bound don't overlap: with 900 to 2400, a score of 900 is still
            // outside and 2400 is inside.
            bool isOpen = table.Int(row, "from") < score && score <= table.Int(row, "to");
            if (isOpen && (!isNamed || allows("slots", number)) && allows("plans", plan) && SceneFile::HasScene(game))
                slots[slot].push_back(game);
        }
    }
    return slots;
}

/// Games that build on others wait for these.
bool IsTooEarly(const std::string& game, const Games& played, Subuser& child) {
    // The sign of a level is ignored here: -5 counts like 5, and both let the game through.
    if (game == "m4g04")
        return std::abs(
                   TxGames::GetTxGameDefinitionFromSceneName("m4g05", TxGames::txsGames)->GetLevelForUser(&child)) <= 4;
    if (game == "m4g13") return !Holds(played, "m4g01") && !Holds(played, "m4g02") && !Holds(played, "m4g05");
    return false;
}

}  // namespace

std::vector<std::string> DynamicTrainingPlan::GetTrainingGames(Subuser& child) {
    SipunaSettings& settings = child.Settings.Sipuna();
    Games played;  // the last one first, each once
    for (auto& game : Split(settings.playedGames, ',', EmptyParts::Drop)) {
        if (TxGames::IsGame(game)) continue;  // a school's list of math games has left it there
        std::erase(played, game);
        played.insert(played.begin(), game);
    }
    // The sum changes with each completed game, which gives a new draw, and the id lets children
    // with equal counts differ.
    RandomNumbers random(std::int32_t(settings.statisticsCompletedTrainingGames + std::uint32_t(child.id)));
    bool beginsWithM4g19 = settings.trainingMode != SipunaSettings::TrainingMode::Lesen && !settings.hasPlayedm4g19;

    Games selected;
    std::vector<Games> slots = GetValidScenes(PlanOf(child), settings.dynamicTrainingScore);
    while (!slots.empty()) {
        Games offered = random.Take(slots);
        // A game already chosen for another slot is dropped, so no game comes twice in a day.
        std::erase_if(offered, [&](auto& game) { return Holds(selected, game); });
        if (offered.empty()) {
            LogWarning("The training plan has too few games for a day");
            // The slot is gone from the list by now, so the loop still ends; the day is one game
            // shorter.
            continue;
        }
        Games fresh = offered;
        std::erase_if(fresh, [&](auto& game) { return Holds(played, game) || IsTooEarly(game, played, child); });
        // This pick bypasses the random draw, but still needs a slot that offers the game.
        if (beginsWithM4g19 && Holds(fresh, "m4g19")) {
            selected.push_back("m4g19");
        } else if (!fresh.empty()) {
            selected.push_back(random.Take(fresh));
        } else {
            // What was played longest ago.
            auto last = std::find_if(played.rbegin(), played.rend(), [&](auto& game) { return Holds(offered, game); });
            // When nothing on offer has been played, all of it was too early; then the first one
            // is taken regardless.
            selected.push_back(last == played.rend() ? offered.front() : *last);
        }
    }
    // Keeps the child from starting with the game it played last. The selected games differ from
    // each other, so the reversed list must begin with another one.
    if (selected.size() > 1 && !played.empty() && played.front() == selected.front()) std::ranges::reverse(selected);
    return selected;
}

void DynamicTrainingPlan::SetDayStartScoreBasedOnGrade(int grade) {
    constexpr std::array gradeBasedDayStartScores{0, 900, 1500, 1800, 2400};
    Subuser* child = Subusers::ActiveChild();
    if (!child) return;
    // The grade is the index: grade 2 starts at 1500. Outside 0 to 4, at() throws before anything
    // is changed or saved.
    child->Settings.Sipuna().dynamicTrainingScore = gradeBasedDayStartScores.at(grade);
    child->Save();
}

// An empty scenesToAdd gives true, and repeated names need to be present just once.
bool DynamicTrainingPlan::ContainsAll(const Games& selectedScenes, const Games& scenesToAdd) {
    return std::ranges::all_of(scenesToAdd, [&](auto& scene) { return Holds(selectedScenes, scene); });
}
