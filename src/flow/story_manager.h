#pragma once
#include "backend/children/story_data.h"
#include <optional>
#include <string>
#include <utility>
#include <vector>

/// One of the stories that frame the children's days.
struct TobixStory {
    /// The scenes before and after the games of a day.
    using Scenes = std::pair<std::string, std::string>;

    int id;
    std::string titleTranslationId;
    int maxDay;
    std::string cutscenePrefix;  // of its panel cutscenes; none: it has scenes of its own

    TobixStoryProgress* progress() const;  // of the child that plays; none when nobody does
    Scenes GetSceneNamesForDayForThisStory(int day) const;
    /// Who has picked a later story first sees its introduction, until that is finished.
    Scenes GetSceneNamesForDay(int day) const;
};

/// How far the playing child is in the stories. Only the scene after the games leads on, see `StoryScene`.
struct TxTobixStoryManager {
    static const std::vector<TobixStory> stories;

    static const TobixStory* GetTobixStoryById(int id);
    static TobixStory::Scenes GetBothCutscenesForActiveForToday();
    static void SetStoryDayFinished();

    static int GetLastPickedStoryId();
    static void SetLastPickedStory(const TobixStory& story);
    static int GetProgressForStoryId(int id);
    static void SetProgressForStoryId(int id, int progress);  // for developers; kept with the next save
    static bool GetSkipStoryUnlocked();                       // every story was finished once
};

struct CutsceneListExtension {
    /// Puts today's story around a chain of scenes, if it is to be shown.
    static void AddCutscenes(std::vector<std::string>& sceneChain);
};
