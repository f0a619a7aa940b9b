/*
 * Keeps track of where the selected child stands in each story and names the scenes that belong to
 * that day. A chain of games gets its morning and evening scene from here; finishing a day then
 * moves the progress on and saves the child. Until a later story's introduction has been watched,
 * it takes that story's place both in choosing scenes and in counting days.
 */
#include "flow/story_manager.h"
#include "app/scenes/scene_loader.h"
#include "backend/children/child_rules.h"
#include "engine/data/numbers.h"
#include "flow/game_catalogue.h"
#include <algorithm>
#include <stdexcept>

// The introduction is taken by its index and the fallback is the front row, so the order of these
// rows matters as well as their ids.
const std::vector<TobixStory> TxTobixStoryManager::stories = {
    {0, "tobixstory_episode_classic", daysOfStory[0], ""},
    {1, "tobixstory_episode_e00_title", daysOfStory[1], "e00"},  // the introduction to the next one
    {2, "tobixstory_episode_e01_title", daysOfStory[2], "e01"},
};
static constexpr int introduction = 1;

static Subuser& Child() {
    if (Subuser* child = Subusers::ActiveChild()) return *child;
    throw std::runtime_error("no child is selected whose story could go on");
}

/// An id of no story, from an old profile, means the first one.
static const TobixStory& Picked(const TobixStoryData& data) {
    const TobixStory* picked = TxTobixStoryManager::GetTobixStoryById(data.lastPickedStoryId);
    return picked ? *picked : TxTobixStoryManager::stories.front();
}
// Story 0 has no introduction, so only a pick with a higher id can lead to one.
static bool SeesIntroduction(TobixStoryData& data) { return Picked(data).id > 0 && !data.hasWatchedEpisodeIntro(); }

// ---- a story

TobixStoryProgress* TobixStory::progress() const {
    Subuser* child = Subusers::ActiveChild();
    return child ? &child->TobixStoryData.GetStoryProgressById(id) : nullptr;
}

// Day 3 gives "CS_03_In" and "CS_03_Out" without a prefix, but "TxPanelCutscenes?e01_cs03_in" and
// "..._out" with "e01". There the scene is the part before the question mark.
TobixStory::Scenes TobixStory::GetSceneNamesForDayForThisStory(int day) const {
    std::string number = TwoDigits(day);
    if (cutscenePrefix.empty()) return {"CS_" + number + "_In", "CS_" + number + "_Out"};
    std::string scene = "TxPanelCutscenes?" + cutscenePrefix + "_cs" + number;
    return {scene + "_in", scene + "_out"};
}

TobixStory::Scenes TobixStory::GetSceneNamesForDay(int day) const {
    // The given day belongs to the picked story and is ignored here; the introduction is shown
    // from its day 1.
    if (SeesIntroduction(Child().TobixStoryData))
        return TxTobixStoryManager::stories[introduction].GetSceneNamesForDayForThisStory(1);
    return GetSceneNamesForDayForThisStory(day);
}

// ---- the child's way through them

const TobixStory* TxTobixStoryManager::GetTobixStoryById(int id) {
    auto found = std::ranges::find(stories, id, &TobixStory::id);
    return found != stories.end() ? &*found : nullptr;
}

TobixStory::Scenes TxTobixStoryManager::GetBothCutscenesForActiveForToday() {
    const TobixStory& story = Picked(Child().TobixStoryData);
    return story.GetSceneNamesForDay(story.progress()->currentDay);
}

/// The evening that the child just saw ended the day before its current one: another device has counted it.
static bool IsCounted(const TobixStory& story) {
    // Before day 1 comes the story's last day, since finishing that one wraps around. In a story
    // of a single day both are the same, and the check below then reports nothing as counted.
    int today = story.progress()->currentDay, before = today > 1 ? today - 1 : story.maxDay;
    auto [morning, evening] = story.GetSceneNamesForDayForThisStory(before);
    return before != today && TxSceneLoader::instance().GetCurrentSceneName() == evening;
}

void TxTobixStoryManager::SetStoryDayFinished() {
    Subuser& child = Child();
    // Decided before any progress changes, so that the day is credited to the story whose scenes
    // were shown.
    const TobixStory& story =
        SeesIntroduction(child.TobixStoryData) ? stories[introduction] : Picked(child.TobixStoryData);
    if (IsCounted(story)) return;
    TobixStoryProgress& progress = *story.progress();
    // A stored day below 1 is lifted to 1.
    progress.currentDay = std::max(1, progress.currentDay + 1);
    // In a story of 5 days, finishing day 5 gives 6, which counts one completion and starts again
    // at 1.
    if (progress.currentDay > story.maxDay) {
        progress.finishedCount++;
        progress.currentDay = 1;
    }
    child.Save();
}

int TxTobixStoryManager::GetLastPickedStoryId() { return Child().TobixStoryData.lastPickedStoryId; }
void TxTobixStoryManager::SetLastPickedStory(const TobixStory& story) {
    Child().TobixStoryData.lastPickedStoryId = story.id;
    Child().Save();
}
int TxTobixStoryManager::GetProgressForStoryId(int id) {
    return Child().TobixStoryData.GetStoryProgressById(id).currentDay;
}
void TxTobixStoryManager::SetProgressForStoryId(int id, int progress) {
    Child().TobixStoryData.GetStoryProgressById(id).currentDay = progress;
}
bool TxTobixStoryManager::GetSkipStoryUnlocked() {
    // Needs a selected child, because `progress` gives null without one.
    return std::ranges::all_of(stories, [](const TobixStory& story) { return story.progress()->finishedCount > 0; });
}

// ---- the story around the games

/// A school's child was not created in the story: on its first day it is told what it has missed.
void CutsceneListExtension::AddCutscenes(std::vector<std::string>& sceneChain) {
    if (!TxGames::ShowStory()) return;
    auto [before, behind] = TxTobixStoryManager::GetBothCutscenesForActiveForToday();
    sceneChain.insert(sceneChain.begin(), before);
    sceneChain.push_back(behind);
    // Only the classic story's first morning has this name. The extra scene is inserted last and
    // so opens the chain: "e00_cs00", "CS_01_In", the games, "CS_01_Out".
    if (TxSchool::subuserIsSchoolManaged(&Child()) && before.find("CS_01_In") != before.npos)
        sceneChain.insert(sceneChain.begin(), "TxPanelCutscenes?e00_cs00");
}
