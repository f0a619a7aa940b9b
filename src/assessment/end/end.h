#pragma once
#include "assessment/shared/anim_fader.h"

/// The scene "End": sends the run of the math assessment while Orvela says thank you, then shows the coins for it. The
/// child is shown no result.
class End : public Component {
public:
    void Click();  // the way out

private:
    void Started() override { Start(Run()); }
    Task Run();

    Ref<AnimFader> orvela;
    Ref<Object> clock, text;  // while it is sent
    Ref<Object> msgBox;       // afterwards
    Ref<Object> coins;        // in it

    SCENE_VALUES(End, Component, orvela, clock, text, msgBox, coins, Click)
};
