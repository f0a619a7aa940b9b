/*
 * Keeps a child's place in each story, creating an entry when a story is first asked for.
 */
#include "backend/children/story_data.h"
#include <algorithm>

void TobixStoryProgress::AfterReading() {
    bool isKnown = storyId >= 0 && storyId < std::ssize(daysOfStory);
    if (currentDay < 1 || (isKnown && currentDay > daysOfStory[storyId])) currentDay = 1;
}

TobixStoryData::TobixStoryData(int trainingDay) {
    constexpr int length = daysOfStory[0];
    int before = std::max(0, trainingDay - 1);
    // Day 65 of a story of 30 days: 64 days lie behind, so it was finished twice and stands at day
    // 5.
    storyProgress.push_back({.storyId = 0, .currentDay = before % length + 1, .finishedCount = before / length});
}

TobixStoryProgress& TobixStoryData::GetStoryProgressById(int id) {
    auto found = std::ranges::find(storyProgress, id, &TobixStoryProgress::storyId);
    // Adding an entry can move the others, so don't hold earlier references across this call.
    return found != storyProgress.end() ? *found : storyProgress.emplace_back(TobixStoryProgress{.storyId = id});
}

TobixStoryProgress& TobixStoryData::GetLastPickedStoryProgress() {
    return GetStoryProgressById(std::max(0, lastPickedStoryId));
}
