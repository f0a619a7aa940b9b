#pragma once
#include "app/services.h"
#include "engine/drawing/text.h"

/// Tells a developer's child the name of every scene that it enters.
class LevelNameIfDevKid : public TxSingleton<LevelNameIfDevKid> {
public:
    static constexpr ServicePolicy policy;

private:
    void Began() override;
    void SceneLoaded(const std::string& scene);

    Ref<Text> levelText;

    SCENE_VALUES(LevelNameIfDevKid, Component, levelText)
};

/// Shows counters of levels and items as its scene gives them. Page Up hides and shows "DebugStuff/BG".
class DebugStuff : public Component {
    void Started() override;
    void EveryFrame() override;

    Ref<Text> levelTxt, itemLevelTxt, currentItemTxt, correctItemsTxt, lastScoreTxt;
    Ref<Object> debugDisplay;
    int level = 0, maxLevel = 0, itemLevel = 0, roundSize = 0;
    float currentItem = 0, correctItems = 0, score = 0, lastScore = 0;

    SCENE_VALUES(DebugStuff, Component, levelTxt, itemLevelTxt, currentItemTxt, correctItemsTxt, lastScoreTxt, level,
                 maxLevel, itemLevel, roundSize, currentItem, correctItems, lastScore)
};

/// A note in a scene: two games and their day.
class GameSelect : public Component {
public:
    std::string game1, game2;
    int day = 0;

    SCENE_VALUES(GameSelect, Component, game1, game2, day)
};
