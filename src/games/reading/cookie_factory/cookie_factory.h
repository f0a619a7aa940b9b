#pragma once
#include "framework/loops/reading_game.h"
#include "games/reading/cookie_factory/cookie_factory_tasks.h"
#include "games/reading/cookie_factory/cookie_factory_view.h"

/// Scene "m4g04". In the bakery each word that the child hears becomes biscuits, in one or two stages:
///
///     red button ─► is the vowel long or short? ─ rightly short ─► is the consonant doubled?
///                          left oven                                     right oven
///
/// Each stage is a task of the loop with a row of its own. A short word counts once, where it ends; a long one never.
class m4g04 : public TxGameBase {
public:
    enum class Stage { WaitsForStart, VowelLength, Consonant };

    void OnRedButtonClick();  // starts the ovens; later it asks the question again
    void OnLongCookieClick() { Answer("lang"); }
    void OnShortCookieClick() { Answer("kurz"); }
    void OnDoubleCookieClick() { Answer("doppelt"); }
    void OnSingleCookieClick() { Answer("einfach"); }

    Stage GameState() const { return gameState; }
    const std::string& RightAnswer() const;  // in the running stage
    const m4g04_ui& View() const { return *uiController; }

private:
    void Created() override { Start(StoryFx()); }
    std::string FaultOf(const TaskItem& item) const override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    void GenerateTaskBlock() override;
    Task ShowTask() override;
    AnalyzedResponse AnalyzePlayerResponse() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    void CheckForCoachingTrigger() override;
    Task ResetTaskView() override;
    Task ShowRewardSequence() override;

    Task StoryFx();
    void StopStoryFx();
    Task PointAt(std::string answer, float seconds);
    Task PointAtBoth(std::string first, std::string second);
    Task SayQuestion(float pause);
    void Answer(const std::string& answer);
    Task VowelFeedback();
    Task ConsonantFeedback();
    void CountSolved();

    Ref<m4g04_ui> uiController;
    int minCorrectForStay = 5, minCorrectForLevelUp = 9;  // in a block, for a second and a third box
    int distractorCount = 6, minShortDoubles = 4, maxSameTasksInRow = 3;

    Stage gameState = Stage::WaitsForStart;
    Stage answerGameState = Stage::WaitsForStart;  // of the answer that is being judged
    std::string response;                          // empty while there is none
    bool inTutorial = false;
    bool playExtraInstructions = true;
    int totalTasks = 0, correctTasks = 0;  // words
    std::deque<reading::cookie_factory::ItemType> blockItemTypes;
    reading::cookie_factory::WordDraw words;

    SCENE_VALUES(m4g04, TxGameBase, uiController, minCorrectForStay, minCorrectForLevelUp, distractorCount,
                 minShortDoubles, maxSameTasksInRow, OnRedButtonClick, OnLongCookieClick, OnShortCookieClick,
                 OnDoubleCookieClick, OnSingleCookieClick)
};
