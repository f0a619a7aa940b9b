#pragma once
#include "framework/hud/ui_control.h"
#include "games/math_training/double_and_half/camp.h"

/// The developers' scene "Testgame_2": doubling and halving without tutorial, clock, levels, results or an end. The
/// wood comes after every second task.
class Testgame_2 : public Component {
public:
    using Question = math_training::double_and_half::Question;
    const Question& Asked() const { return task; }

private:
    void Started() override { Start(Play()); }
    Task Play();
    Task Round();
    void generateBlock();
    void HandleUserClicked(boxClass& card, const MyEventArgs&);

    std::deque<Question> Liste;  // the rest of the block
    Question task{};
    bool userMayClick = false;
    int playerCorrect = 0;  // since the last wood

    Ref<SpiritCamp> camp;
    Ref<UIControl> p_script_uicontrol;

    SCENE_VALUES(Testgame_2, Component, camp, p_script_uicontrol)
};
