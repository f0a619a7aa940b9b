#pragma once
#include "backend/account/user.h"
#include "backend/children/subusers.h"

/// Small rules that many screens ask of the account and its children. "Today" is the device's.
namespace TarnukApiExtensions {

/// The child of the parents' demo.
Subuser& fakeSubuser();

/// After signing in: the children, and those of their results that the menus show. Logs what fails.
TaskOf<bool> LoadSubusersAndAllData();

// What is due. Each counts the training games since the last time.
bool TobixTestAvailable(Subuser& child);   // the math assessment
bool SipunaTestAvailable(Subuser& child);  // the reading assessment
bool NeedToDoNubbet(Subuser& child);       // the coin hunt

int GamesAlreadyPlayedToday(Subuser& child);
bool FinishedAllGamesForToday(Subuser& child);
int GetHighestDayOfAllPlayers(const Subusers& children);  // of their started training days; at least 1

// The reading games that a child has played; the last one stands at the end.
std::vector<std::string> GetPlayedGames(Subuser& child);
void SetPlayedGamesAddCurrentScene(Subuser& child, const std::string& game);  // moves it there, and saves
void SetPlayedGamesAddCurrentSceneTrainingplanTest(Subuser& child, const std::string& games);  // neither

bool HasEmail(const User* account);
/// All that went wrong, for an error box.
std::string AllErrorsAsString(const BaseResponse& answer);

}  // namespace TarnukApiExtensions

namespace TxSchool {
bool userIsSchoolAccount();
bool subuserIsSchoolManaged(const Subuser* child);
bool subuerIsLinkedFromAnotherAccount();  // the selected child
}  // namespace TxSchool
