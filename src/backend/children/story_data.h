#pragma once
#include <boost/describe.hpp>
#include <vector>

/// The lengths of the stories, by their ids.
inline constexpr int daysOfStory[] = {30, 1, 5};

/// How far a child is in one story.
struct TobixStoryProgress {
    int storyId = 0;
    int currentDay = 1;
    int finishedCount = 0;  // how often it was played to its end

    void AfterReading();  // a day that its story doesn't have becomes the first
};
BOOST_DESCRIBE_STRUCT(TobixStoryProgress, (), (storyId, currentDay, finishedCount))

/// How far a child is in all stories.
struct TobixStoryData {
    TobixStoryData() = default;
    /// Where a child stands in the first story after so many days, when nothing else is known of it.
    explicit TobixStoryData(int trainingDay);

    int lastPickedStoryId = 0;
    std::vector<TobixStoryProgress> storyProgress;

    TobixStoryProgress& GetStoryProgressById(int id);  // begins the story if need be
    TobixStoryProgress& GetLastPickedStoryProgress();
    void SetStoryProgress(const TobixStoryProgress& progress) { GetStoryProgressById(progress.storyId) = progress; }
    bool hasWatchedEpisodeIntro() { return GetStoryProgressById(1).finishedCount > 0; }
};
BOOST_DESCRIBE_STRUCT(TobixStoryData, (), (lastPickedStoryId, storyProgress))
