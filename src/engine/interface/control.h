#pragma once
#include "engine/interface/actions.h"
#include "engine/interface/canvas.h"
#include "engine/interface/press.h"

/// What all controls share. They take presses over their whole rectangle, and work only if all groups above them do.
///
/// Their face, a child named "face", answers the finger: it sinks in when pressed, springs back, pales while the
/// control is switched off. The control's own object stays free for the tweens of its scene.
class Control : public Component, public PressHandler {
public:
    bool interactable = true;
    bool Works() const { return interactable && CanvasGroup::Interactable(object()); }
    bool IsHeld() const { return held; }

    void Pressed(const Press& press) override;
    void Released(const Press& press) override;
    void Cancelled() override { held = false; }
    void PointerEntered(const Press&) override { under = true; }
    void PointerLeft(const Press&) override { under = false; }
    bool FillsRectangle() const override { return true; }

protected:
    void Created() override;
    void Disabled() override;
    void EveryFrame() override;

    Object* Part(std::string_view name) const;  // the first object of that name below the control
    bool IsHeldBy(const Press& press) const { return held && press.pointer == finger; }

    Ref<Object> face;
    float pale = 0.5f;  // the face's opacity while it is switched off

private:
    bool held = false, under = false;
    int finger = 0;  // that pressed it last
    float scale = 1, speed = 0, paleness = 0;

    SCENE_VALUES(Control, Component, interactable, face, pale)
};
