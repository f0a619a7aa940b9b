#pragma once
#include "engine/interface/press.h"
#include "engine/sound/sound.h"

/// The button for hearing something again: the whole introduction, which its scene then begins anew, or in a test the
/// last thing that was said.
class Speaker : public Component, public PressHandler {
public:
    bool Instructions = true;        // it stands for the introduction
    bool InstructionsEnded = false;  // which has come to its last part
    bool Repeat = false;             // the child wants to hear that again
    bool Once = true;                // in a test it repeats only once, and goes
    bool Repeated = false;           // it was used, or may not be

    bool AsksForIntroduction() const { return Instructions && InstructionsEnded && Repeat && !Repeated; }
    /// Whether it was tapped since this was last asked.
    bool TakeClick() { return std::exchange(_clicked, false); }

private:
    void Pressed(const Press&) override;

    Ref<SoundSource> audioInstructions;  // if the scene has one, it isn't interrupted
    bool _clicked = false;

    SCENE_VALUES(Speaker, Component, audioInstructions)
};
