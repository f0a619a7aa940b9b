#pragma once
#include "games/reading/shared/kernel_view.h"
#include "games/reading/treasure_map/treasure_map.h"
#include "games/reading/treasure_map/zeppelin.h"

/// The word line beside the zeppelin, over the map.
class m4g06_view : public KernelView {
public:
    void CreateTutorialMap();
    Task OnTutorialFeedbackWord();
    void OnResetView() { treasureMap->ResetMap(); }

    void OnNewTaskBlock(int artefacts);
    void OnNewTask(const Word& word);
    Task OnShowNextTask();  // the zeppelin flies on, and the word comes
    Task OnFeedback(bool correct);
    void OnShowRewardSequence() { treasureMap->ZoomOutOfMap(); }

private:
    Task ShowSecondBaseword();

    Ref<m4g06_ZeppelinController> zeppelin;
    Ref<TreasureMap> treasureMap;

    int tutorialItemCounter = 0;  // words that this tutorial has solved

    SCENE_VALUES(m4g06_view, KernelView, zeppelin, treasureMap)
};
