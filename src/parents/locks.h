#pragma once
#include "engine/drawing/sprite.h"
#include "engine/input/keys.h"
#include "engine/interface/widgets.h"

// What keeps children from the grown-ups' side: several locks that are open only while they are held.

/// Is held by a finger or, as a mouse can't hold several, by the key of its number.
///     "HeldLock": { "number": 1, "down": "gate/TxGateway.OnLockDown", "up": "gate/TxGateway.OnLockUp" }
class HeldLock : public Component, public PressHandler {
protected:
    virtual void Down() { Run(down, double(number)); }
    virtual void Up() { Run(up, double(number)); }

private:
    bool FillsRectangle() const override { return true; }
    void Pressed(const Press&) override { Hold(byFinger, true); }
    void Released(const Press&) override { Hold(byFinger, false); }
    void Cancelled() override { Hold(byFinger, false); }
    void EveryFrame() override;
    void Hold(bool& by, bool holds);

    int number = 1;
    Actions down, up;  // they get the number
    bool byFinger = false, byKey = false;

    SCENE_VALUES(HeldLock, Component, number, down, up)
};

/// Three locks, 1 to 3, each with a check mark that turns green while it is open.
class LockRow : public Component {
protected:
    void Created() override { initialColor = check1->ColourOf(); }
    void SetOpen(int lock, bool open);  // other numbers do nothing
    bool IsOpen(int lock) const { return isOpen.at(lock - 1); }

    Ref<Sprite> lock1, lock2, lock3, check1, check2, check3;
    std::string lockClosed = "tx/gfx/ui/lock", lockOpened = "tx/gfx/ui/lock_open";

private:
    Colour initialColor;
    std::array<bool, 3> isOpen{};

    SCENE_VALUES(LockRow, Component, lock1, lock2, lock3, check1, check2, check3, lockClosed, lockOpened)
};

/// Before the dashboard: its button works once all three locks were held at the same time.
class AppMenuDashboardGate : public LockRow {
public:
    void OnLockDown(int lock);
    void OnLockUp(int lock);

private:
    void CheckLocks();

    Ref<Button> goToDashboardButton;

    SCENE_VALUES(AppMenuDashboardGate, LockRow, goToDashboardButton, OnLockDown, OnLockUp)
};

/// Words on the keys that hold the locks: hidden where there is a touch screen.
class WithoutTouchScreen : public Component {
private:
    void Created() override;

    SCENE_VALUES(WithoutTouchScreen, Component)
};
