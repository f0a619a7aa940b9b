#pragma once
// Scene "GameTemplate": the smallest game on the math loop. Copy this folder, its scene and its voices for a new one.
#include "engine/drawing/sprite.h"
#include "engine/sound/sound.h"
#include "framework/loops/math_game.h"

namespace math_edition::game_template {
struct TaskItem {};  // all that one task is made of
}  // namespace math_edition::game_template

class TxrGameTemplate : public TxrGameBase<math_edition::game_template::TaskItem> {
    Task TutorialSteps() override;
    void ResetTutorialView() override {}

    void LoadTaskItems() override {}
    void GenerateTaskBlock() override;
    Task ShowTask() override { co_return; }
    bool SetLastPlayerAnswerWasCorrect() override { return false; }
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    Task ResetTaskView() override { co_return; }

    bool CheckIfWeShouldShowRewardNow() override { return currentBlockItems.empty(); }
    Task ShowRewardSequence() override;

    SCENE_VALUES(TxrGameTemplate, TxrGameBase)
};
using TxGameTemplate = TxrGameTemplate;

/// How a game's view holds its pictures, sounds and objects. There is one in a scene.
class TxGameTemplateUiExample : public Component {
public:
    static inline Ref<TxGameTemplateUiExample> instance;

    Ref<Sprite> sprite1, sprite2, sprite3;
    Ref<SoundSource> audioSource1, audioSource2, audioSource3;
    Ref<Object> gameobject1, gameobject2, gameobject3;

private:
    void Created() override;

    SCENE_VALUES(TxGameTemplateUiExample, Component, sprite1, sprite2, sprite3, audioSource1, audioSource2,
                 audioSource3, gameobject1, gameobject2, gameobject3)
};
