#pragma once
#include "engine/drawing/sprite.h"
#include "engine/interface/press.h"

// Small things to press, drag and page through.

/// Shows one of its children at a time. One with a `CanvasGroup` stays active meanwhile, unseen and untouchable.
class SubPanelGoCanvasSwitcher : public Component {
public:
    void SetActivePanel(int index);
    int GetActivePanel() const;              // -1: none
    std::string GetActivePanelName() const;  // empty: none
    void NextPanel();                        // both go round
    void LastPanel();

    SCENE_VALUES(SubPanelGoCanvasSwitcher, Component, SetActivePanel, NextPanel, LastPanel)
};

/// Tells of a press, at most twice a second.
class LoginButton : public Component, public PressHandler {
public:
    Event<> Button_Pressed;

private:
    void Pressed(const Press&) override;

    bool isLocked = false;

    SCENE_VALUES(LoginButton, Component)
};

/// Follows the pointer that has pressed it, and keeps its distance from the edges of the view.
class DragDropSprite : public Component, public PressHandler {
protected:
    void Pressed(const Press& press) override;
    void Released(const Press&) override { Cancelled(); }
    void Cancelled() override;
    bool TakesDrag() const override { return true; }
    void Dragged(const Press& press) override;

    Ref<Sprite> p_sprite;

private:
    int p_screenOffsetLeft = 0, p_screenOffsetRight = 0, p_screenOffsetTop = 0, p_screenOffsetBottom = 0;
    Vec2 grip;  // from the pointer to the object

    SCENE_VALUES(DragDropSprite, Component, p_sprite, p_screenOffsetLeft, p_screenOffsetRight, p_screenOffsetTop,
                 p_screenOffsetBottom)
};
