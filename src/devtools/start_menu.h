#pragma once
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

/// The scene "TxDevMenu", where a developer's child lands: a toggle for each way to start something. What it does goes
/// by the name of its object, its values by the selectors below it.
class TxDevStart : public Component {
public:
    void StartGame();
    /// -1 when there is no selector of that name right below the object.
    static int GetSelectorIntValue(const Object& source, const std::string& selectorName);

private:
    void Started() override;

    Ref<ToggleGroup> txrGroup;
    std::vector<Ref<Toggle>> disableWhileScreenerNotReleased;

    SCENE_VALUES(TxDevStart, Component, txrGroup, disableWhileScreenerNotReleased, StartGame)
};

/// A number between a minus and a plus, shown as what it stands for.
class TxDevValueSelector : public Component {
public:
    enum DataType {
        Games,
        Screener,
        ScreenerTestType,
        ScreenerTestGrade,
        StoryDay,
        Stories,
        TimeScale,
        Percentage,
        PanelStory,
        DevelopScene
    };
    DataType type = Games;
    int intValue = 0;

    void ChangeClick(int amount);
    void SetProgress();  // the child's day in the story that it has picked

    std::string Scene() const;  // of a selector whose values are scenes
    float Speed() const;        // of a `TimeScale`

private:
    void Started() override;
    int Greatest() const;
    std::string Label() const;
    void PickStory();

    Ref<Text> value;
    Ref<Button> minus, plus;
    int minValue = 1;
    static inline int storyPreselect = 0;

    SCENE_VALUES(TxDevValueSelector, Component, type, intValue, value, minus, plus, minValue)
};
BOOST_DESCRIBE_ENUM(TxDevValueSelector::DataType, Games, Screener, ScreenerTestType, ScreenerTestGrade, StoryDay,
                    Stories, TimeScale, Percentage, PanelStory, DevelopScene)

/// Shows how far the selected child is, and what a new day would bring it.
class TxDevGetKidData : public Component {
public:
    void RefreshData();
    Task SetGrade();

private:
    void Started() override { RefreshData(); }

    Ref<Text> kidDataText, trainingDataText;
    Ref<InputField> kidScore, kidAccScore;

    SCENE_VALUES(TxDevGetKidData, Component, kidDataText, trainingDataText, kidScore, kidAccScore, SetGrade)
};
