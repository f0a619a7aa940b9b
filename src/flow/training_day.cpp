/*
 * Builds the scene chains, above all that of a training day. A new day picks its games from the
 * school's list or from the edition's own plan and stores them with the child; a day already begun
 * takes up the stored ones. Treasures, story and coin game are then placed around them, and scenes
 * that the app lacks are dropped at the end. Building a training chain thus also changes and saves
 * the child.
 */
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/random.h"
#include "engine/scene/scene_file.h"
#include "flow/game_catalogue.h"
#include "flow/story_manager.h"
#include "flow/training_plan.h"
#include <algorithm>
#include <fmt/format.h>
#include <functional>
#include <stdexcept>

// A child's day:
//
//     story ─ game ─ treasure ─ game ─ treasure ─ story ─ garden
//
// Its games are chosen once, when it begins, and kept with the child until they are played.

namespace {

using Chain = std::vector<std::string>;

// Set with each request for a chain and read by `ShowStory`. It keeps its value afterwards, so it
// also affects later calls that ask for the story alone.
bool skipsStory = false;  // as the last chain was asked for

Chain ScenesOf(const TxGames::Rows& rows) {
    Chain scenes;
    for (auto& row : rows) scenes.push_back(row.sceneName);
    return scenes;
}

// "TxPanelCutscenes?e01_cs03_in" is checked as "TxPanelCutscenes". Without a question mark the
// whole name is used.
bool Exists(const std::string& scene) { return SceneFile::HasScene(scene.substr(0, scene.find('?'))); }
/// A school's list may be one for both editions, and a day may have been begun with another app.
bool IsGameOfEdition(const std::string& scene) {
    return Exists(scene) && TxGames::GetTxGameDefinitionFromSceneName(scene);
}
bool PlayedToday(Subuser& child) { return child.LastPlayedDate().Day() == DateTime::Today(); }

/// In the order of the child's training mode, from where it stands.
Chain GetTodaysRavolinGames(Subuser& child) {
    const std::vector<int>* orders[]{&TxGames::txr_4_ausgeglichen, &TxGames::txr_5_basisnumerisch,
                                     &TxGames::txr_6_rechnen, &TxGames::txr_7_arbeitsgedaechtnis,
                                     &TxGames::txr_8_ausgeglichen_quendastudie2020};
    // Modes 4 to 8 become the indices 0 to 4; anything outside takes the nearest order.
    const std::vector<int>& order = *orders[std::clamp(int(child.GetRavolinTrainingMode()) - 4, 0, 4)];

    Chain games;
    for (int i = 0; i < TarnukAPI::MaxGamesPerDay; i++) {
        // Starts at the number of games completed so far and wraps at the end of the order. In the
        // first order, which begins 3, 1, 4, a child with two completed games starts at position 4
        // of the catalogue.
        int row = order[(child.StatisticsCompletedTrainingGames() + i) % order.size()];
        if (row < 1 || row > std::ssize(TxGames::txrGames))
            throw std::out_of_range(
                fmt::format("an order names the {}th game of a catalogue of {}", row, TxGames::txrGames.size()));
        games.push_back(TxGames::txrGames[row - 1].sceneName);
    }
    return games;
}

/// Of a school's list those that were played least, and of these the one that was played longest ago first.
Chain SelectLessPlayedGamesFromFocusTraininglist(Subuser& child) {
    Chain games = child.schoolSettings.focusTraining, played = TarnukApiExtensions::GetPlayedGames(child);
    std::erase_if(games, std::not_fn(IsGameOfEdition));
    // Sorts by the number of plays, then by the place of the last one, which is 0 if there was
    // none. With A, B, A, C played, the keys are A (2, 3), B (1, 2), C (1, 4) and an unplayed D
    // (0, 0), which gives D, B, C, A. Equal keys keep the school's order.
    std::ranges::stable_sort(games, {}, [&](const std::string& game) {
        auto last = std::find(played.rbegin(), played.rend(), game);
        return std::pair(std::ranges::count(played, game), played.rend() - last);
    });
    games.resize(std::min(games.size(), size_t(TarnukAPI::MaxGamesPerDay)));
    return games;
}

/// A school's list for the other edition alone leaves this one its usual games.
Chain NewGames(Subuser& child) {
    const SubuserSchoolSettings& school = child.schoolSettings;
    if (TxSchool::subuserIsSchoolManaged(&child) && school.doFocusTraining) {
        Chain games = SelectLessPlayedGamesFromFocusTraininglist(child);
        // A list that the school left empty is returned as it is and gives a day without games. If
        // the list had entries but none fits this edition, the usual games follow.
        if (!games.empty() || school.focusTraining.empty()) return games;
    }
    return TxGames::TodaysProductSpecificGames(child);
}

/// Kept games that this edition doesn't have give way to others.
void ReplaceMissingGames(Chain& games, Subuser& child) {
    // An empty list passes this test too, so a day whose games are all played stays finished.
    if (std::ranges::all_of(games, IsGameOfEdition)) return;
    Chain others = NewGames(child);
    // Games still on the child's list are taken out first, so that a replacement doesn't double
    // one of them.
    std::erase_if(others, [&](auto& game) { return std::ranges::count(games, game) > 0; });
    for (std::string& game : games) {
        if (IsGameOfEdition(game) || others.empty()) continue;
        game = others.front();
        others.erase(others.begin());
    }
    // Removes what is left when the replacements ran out.
    std::erase_if(games, std::not_fn(IsGameOfEdition));
}

Chain TrainingDay(Subuser& child) {
    // A reference to the child's own list: assigning, replacing and rotating below all change what
    // is saved.
    Chain& games = child.GamesToPlay();
    bool playsOn = games.empty() && TxSchool::subuserIsSchoolManaged(&child) && child.schoolSettings.unlimitedPlay;
    // The date is set only further down. Setting it earlier would make a new day look begun, and
    // yesterday's list would be kept.
    if (!PlayedToday(child) || playsOn) games = NewGames(child);
    else ReplaceMissingGames(games, child);

    Chain chain;
    for (const std::string& game : games) {
        chain.push_back(game);
        chain.push_back(TarnukAPI::IsMathEdition() ? "Treasure" : "lega_treasure");
    }
    // The chain is already built, so this changes only the stored order: A, B is played as such
    // and kept as B, A. An empty list has no second element to rotate to.
    if (!games.empty())
        std::ranges::rotate(games, games.begin() + 1);  // who breaks off begins with the other one next time
    // Counts the day once, however often its chain is built again.
    if (!PlayedToday(child)) {
        child.StatisticsStartedTrainingDays()++;
        child.LastPlayedDate(DateTime::Today() + std::chrono::hours(12));
    }
    child.Save();

    CutsceneListExtension::AddCutscenes(chain);
    // Comes after the story's evening scene, as the last scene of the chain.
    if (!TxSchool::subuserIsSchoolManaged(&child)) chain.push_back("CoinGame");
    return chain;
}

}  // namespace

Chain TxGames::TodaysProductSpecificGames(Subuser& sub) {
    return TarnukAPI::IsMathEdition() ? GetTodaysRavolinGames(sub) : DynamicTrainingPlan::GetTrainingGames(sub);
}

// A day not yet begun counts as having games, even if the stored list is empty.
bool TxGames::UserStillHasGamesToPlayToday(Subuser& sub) {
    return !PlayedToday(sub) || !sub.GamesToPlay().empty() ||
           (TxSchool::subuserIsSchoolManaged(&sub) && sub.schoolSettings.unlimitedPlay);
}

bool TxGames::ShowStory() {
    if (skipsStory) return false;
    Subuser* child = Subusers::ActiveChild();
    return !TxSchool::subuserIsSchoolManaged(child) || child->schoolSettings.isStoryActive;
}

// Asking for a training is more than a query: it begins the day, rotates the child's games and
// saves.
Chain TxGames::GetScenesForSceneChain(SceneChain requestedChain, bool skipStory) {
    skipsStory = skipStory;
    Chain chain;
    switch (requestedChain) {
    case TxrTraining:
    case TxsTraining: {
        Subuser* child = Subusers::ActiveChild();
        if (!child) throw std::logic_error("Training SceneChain need an Active Subuser!!!!");
        // With nothing left to play today, the coin game alone is the chain.
        chain = UserStillHasGamesToPlayToday(*child) ? TrainingDay(*child) : GetScenesForSceneChain(TxCoinGame, false);
        break;
    }
    case TxrProgressTest:
        chain = GetScenesForSceneChain(TxrTraining, false);
        // Goes before the story's morning scene, which the training chain already contains.
        chain.insert(chain.begin(), txrProgressTest[0].sceneName);
        break;
    case TxrEvaluation: chain = ScenesOf(txrTobixTest); break;
    case TxCoinGame: chain = ScenesOf(txrCoingame); break;
    case TxsScreener: chain = ScenesOf(txsScreenerTests); break;
    case TxKidCreate: chain = {"CS_KidCreate"}; break;
    case TxrProgressTestStartedBySchoolBackend: chain = ScenesOf(txrProgressTest); break;
    }
    // The result may end up empty; the start of a day relies on that to recognise a missing
    // screener.
    std::erase_if(chain, [](auto& scene) { return !Exists(scene); });
    return chain;
}

// Wraps the story around an empty chain, so the result is empty when no story is to be shown.
Chain TxGames::GetBothCutsceneSceneNameFromDay() {
    Chain chain;
    CutsceneListExtension::AddCutscenes(chain);
    return chain;
}

Chain TxGames::GetCompleteFocusTrainingScenes(int day) {
    Subuser* child = Subusers::ActiveChild();
    Chain left = child ? child->schoolSettings.focusTraining : Chain(), chain;
    // The seed depends on the day alone, so the same list gets the same order whenever that day is
    // asked for.
    RandomNumbers random(day * 1337);
    while (!left.empty()) chain.insert(chain.end(), {random.Take(left), "Treasure"});
    return chain;
}
