#pragma once
#include "engine/interface/press.h"

/// A cell of the grid in which dots are remembered. It comes from the pool, and forgets everything when it is hidden.
class MatrixBox : public Component, public PressHandler {
public:
    Event<int> Click;  // its number

    void SetNumber(int number) { _number = number; }
    bool HasDot() const { return dot->IsShown(); }
    void ShowDot() { dot->Show(); }
    void HideDot() { dot->Hide(); }
    void SwitchDot() { dot->Show(!HasDot()); }
    void Mark();

private:
    void Enabled() override { object().Scale(1); }
    void Disabled() override;
    void Pressed(const Press&) override { Click.Raise(_number); }

    Ref<Object> dot;
    int _number = 0;

    SCENE_VALUES(MatrixBox, Component, dot)
};
