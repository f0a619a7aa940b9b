#pragma once
#include <string>
#include <vector>

class Subuser;

/// Which games the reading edition gives a child today. They are drawn from the table "txs/training_plan", by the
/// child's training score and by what it has played; until it has finished a game, the draw comes out the same.
///
///     game;from;to;slots;plans
///     m4g05;900;2400;2;Kombiniert,Lesen      for scores above 900 up to 2400, in the day's slot 2, in these two plans
///
/// Each slot brings one game; they come in any order. Without slots a game may fill any of them, without plans it is in
/// all. A slot that no row names takes every game.
namespace DynamicTrainingPlan {

std::vector<std::string> GetTrainingGames(Subuser& child);

/// Lets the selected child begin where its grade does, 0 to 4.
void SetDayStartScoreBasedOnGrade(int grade);
bool ContainsAll(const std::vector<std::string>& selectedScenes, const std::vector<std::string>& scenesToAdd);

constexpr int maxScore = 3600;  // there the plans end

}  // namespace DynamicTrainingPlan
