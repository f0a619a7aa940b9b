/*
 * Moves a piece between slots by changing its parent. While held it hangs under a shared drag
 * parent; a slot that accepts it becomes its parent, and the end of the drag then glides it to the
 * middle of whatever parent it has. Until that glide settles, no other piece can be picked up.
 */
#include "framework/exercises/drag_and_drop.h"
#include "app/utility.h"
#include "engine/input/input.h"
#include "engine/tweens/tween.h"

COMPONENT(UiDragObject)
COMPONENT(UiDragSlot)

void UiDragObject::Created() { canvas = &object().Add<CanvasGroup>(); }

void UiDragObject::DragBegan(const Press& press) {
    if (objectBeingDragged) return;
    objectBeingDragged = this;
    holder = press.pointer;
    startParent = object().Parent();
    object().Parent(temporaryDragParent.Get());
    canvas->takesPresses = false;  // the slot below gets the drop
    // Kept so that the piece does not jump to put its middle under the pointer.
    mouseOffset = object().Position().XY() - press.place;
}

void UiDragObject::Dragged(const Press& press) {
    if (!IsHeldBy(press)) return;
    Tweens::Stop(object());
    object().Position(Vec3(press.place + mouseOffset, object().Position().z));
}

void UiDragObject::DragEnded(const Press& press) {
    if (!IsHeldBy(press)) return;
    // Still under the drag parent means that no slot took it.
    if (object().Parent() == temporaryDragParent.Get()) object().Parent(startParent.Get());
    TweenToParent();
}

void UiDragObject::EndDrag() { Input::TakeFromHand(object()); }

void UiDragObject::TweenToParent(float delay) {
    if (object().Parent() == temporaryDragParent.Get()) return;
    Tween(LocalMoveTo(object(), {}), {.time = 0.2f, .delay = delay, .owner = this, .onEnd = [this] { Settle(); }});
}

void UiDragObject::Settle() {
    holder.reset();
    if (objectBeingDragged == this) objectBeingDragged = nullptr;
    canvas->takesPresses = true;
}

/// Hidden on its way: it lies where it belongs as soon as it is seen again.
void UiDragObject::Disabled() {
    // Otherwise the shared reference would stay set and block every later drag.
    if (objectBeingDragged == this) Settle();
}

Object* UiDragSlot::item() const { return object().Children().empty() ? nullptr : object().Child(0); }

void UiDragSlot::Dropped(const Press& press, Object& piece) {
    TxUtility::PlayClipSafe(pop);
    auto* dragged = piece.Get<UiDragObject>();
    if (!dragged || !dragged->IsHeldBy(press) || (item() && !swappable)) return;  // it goes back
    if (Object* former = item()) {
        // The former piece goes to the slot that the new one came from, at once and without a
        // glide.
        former->Parent(dragged->StartParent());
        former->LocalPosition({});
    }
    piece.Parent(&object());
}
