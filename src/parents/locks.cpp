/*
 * Merges two ways of holding a lock, by finger and by number key, into one Down and one Up, and
 * lets a row of three locks enable a button once all are open together. The gate's handlers take
 * the lock's number, 1 to 3.
 */
#include "parents/locks.h"
#include "engine/input/events.h"
#include "engine/input/input.h"

COMPONENT(HeldLock)
COMPONENT(AppMenuDashboardGate)
COMPONENT(WithoutTouchScreen)

void HeldLock::EveryFrame() {
    auto isDown = [this](Key zero) { return Input::IsDown(Key(int(zero) + number), this); };
    bool isKeyDown = isDown(Key::Alpha0) || isDown(Key::Keypad0);
    // A key let go counts even while the group takes no input; only a new hold needs it.
    if (!isKeyDown || CanvasGroup::Interactable(object())) Hold(byKey, isKeyDown);
}

void HeldLock::Hold(bool& by, bool holds) {
    bool wasHeld = byFinger || byKey;
    by = holds;
    bool isHeld = byFinger || byKey;
    if (isHeld && !wasHeld) Down();
    if (wasHeld && !isHeld) Up();
}

void LockRow::SetOpen(int lock, bool open) {
    if (lock < 1 || lock > 3) return;
    isOpen[lock - 1] = open;
    std::array{lock1, lock2, lock3}[lock - 1]->Show(open ? lockOpened : lockClosed);
    std::array{check1, check2, check3}[lock - 1]->ColourOf(open ? Colour(0, 1, 0) : initialColor);
}

void AppMenuDashboardGate::OnLockDown(int lock) {
    SetOpen(lock, true);
    CheckLocks();
}

void AppMenuDashboardGate::OnLockUp(int lock) {
    // Once the button works, a release leaves the lock open.
    if (!goToDashboardButton->interactable) SetOpen(lock, false);
}

void AppMenuDashboardGate::CheckLocks() {
    if (IsOpen(1) && IsOpen(2) && IsOpen(3)) goToDashboardButton->interactable = true;
}

void WithoutTouchScreen::Created() { object().Show(!Input::HasTouchScreen()); }
