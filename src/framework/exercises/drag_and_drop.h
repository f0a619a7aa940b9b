#pragma once
#include "engine/interface/canvas.h"
#include "engine/interface/press.h"
#include "engine/sound/sound.h"
#include <optional>

/// A piece on a canvas that can be dragged from slot to slot, one at a time. Where no slot takes it, it goes back.
class UiDragObject : public Component, public PressHandler {
public:
    static inline Ref<UiDragObject> objectBeingDragged;  // also while it still glides into its place

    /// Glides to the middle of the slot that it lies in; not out of a child's hand.
    void TweenToParent(float delay = 0);
    /// Out of the hand, if it is in one, and back to where it came from.
    void EndDrag();
    bool IsHeldBy(const Press& press) const { return holder == press.pointer; }
    Object* StartParent() const { return startParent.Get(); }

private:
    void Created() override;
    void Disabled() override;
    bool FillsRectangle() const override { return true; }
    bool TakesDrag() const override { return true; }
    void DragBegan(const Press& press) override;
    void Dragged(const Press& press) override;
    void DragEnded(const Press& press) override;
    void Settle();

    Ref<Object> temporaryDragParent;  // above all others
    Ref<Object> startParent;
    Vec2 mouseOffset;
    std::optional<int> holder;  // the pointer that drags it, until it has settled
    Ref<CanvasGroup> canvas;

    SCENE_VALUES(UiDragObject, Component, temporaryDragParent)
};

/// A place for one piece.
class UiDragSlot : public Component, public PressHandler {
public:
    Object* item() const;

    bool ignoreDrop = false;
    bool swappable = false;  // a piece in it changes places with the new one

private:
    bool FillsRectangle() const override { return true; }
    bool TakesPress() const override { return false; }
    bool TakesDrop() const override { return !ignoreDrop; }
    void Dropped(const Press& press, Object& piece) override;

    std::shared_ptr<const SoundClip> pop;

    SCENE_VALUES(UiDragSlot, Component, ignoreDrop, swappable, pop)
};
