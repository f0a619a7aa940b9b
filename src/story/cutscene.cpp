/*
 * Runs the steps of a story scene one after another in a single task. Marks of the voice and
 * permitted taps raise `trigger`; the task looks at it at the end of each frame, and at most one
 * step runs per frame.
 */
#include "story/cutscene.h"
#include "app/sound/voice.h"
#include "engine/assets/assets.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"

COMPONENT(TxCutscene)

void TxCutscene::Started() {
    LocalizationManager::OnTrigger.Add(this, &TxCutscene::GoOn);
    csTools->UserClickTrigger.Add(this, &TxCutscene::GoOn);
    Start(Stepper());
}

void TxCutscene::Trigger_MouseDown() {
    csTools->Story_Resume();
    GoOn();
}

Task TxCutscene::Stepper() {
    std::string name = Scenes::ActiveName();
    auto text = Assets::Find<TextAsset>("steps/" + name);
    if (!text) LogError("There are no steps for the scene '{}'", name);
    StorySteps steps(name, text ? text->text : "");
    for (step = steps.First(); step <= steps.Last(); step++) {
        do co_await EndOfFrame();
        while (!trigger);
        // Taken down before the step runs, so that a step which itself raises it leads straight on
        // to the next one.
        trigger = false;
        steps.Run(step, *this);
    }
}
