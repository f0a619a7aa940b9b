#include "backend/children/story_data.h"
#include <algorithm>

TobixStoryData::TobixStoryData(int trainingDay) {
    constexpr int length = 30;
    int before = std::max(0, trainingDay - 1);
    storyProgress.push_back({.storyId = 0, .currentDay = before % length + 1, .finishedCount = before / length});
}

TobixStoryProgress& TobixStoryData::GetStoryProgressById(int id) {
    auto found = std::ranges::find(storyProgress, id, &TobixStoryProgress::storyId);
    return found != storyProgress.end() ? *found : storyProgress.emplace_back(TobixStoryProgress{.storyId = id});
}

TobixStoryProgress& TobixStoryData::GetLastPickedStoryProgress() {
    return GetStoryProgressById(std::max(0, lastPickedStoryId));
}
