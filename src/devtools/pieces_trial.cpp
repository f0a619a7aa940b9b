#include "games/math_training/number_pairs/drag_pieces.h"
#include "games/math_training/number_pairs/vial.h"
#include <deque>

/// The scene "Pieces": fills two boxes of dots, and keeps the last three that were dragged to the left.
class PiecesTrial : public Component {
    void Started() override {
        seven->p_value(7);
        ten->p_reverse = true;
        ten->p_value(10);
        for (auto& box : {seven, ten}) box->DraggedToTheLeft.Add(this, &PiecesTrial::Keep);
        fluid->SetVialMode(Vial::VialMode::Fluid);
    }

    void Keep(Object& box, const MyEventArgs&) {
        box.name = "kept";
        box.Need<PressArea>().SwitchOn(false);
        kept.push_back(&box);
        if (kept.size() <= 3) return;
        Destroy(&*kept.front());
        kept.pop_front();
    }

    std::deque<Ref<Object>> kept;
    Ref<zfrbox> seven, ten;
    Ref<Vial> fluid;

    SCENE_VALUES(PiecesTrial, Component, seven, ten, fluid)
};
COMPONENT(PiecesTrial)
