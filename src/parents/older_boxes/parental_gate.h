#pragma once
#include "parents/locks.h"
#include <functional>

class TxMessageBoxCanvas;

/// A lock on the page of a box: two that are held together say yes, and close it.
class TxMessageBoxLock : public HeldLock {
private:
    void Created() override { countLocks = 0; }
    void Down() override;
    void Up() override;

    Ref<TxMessageBoxCanvas> messageBoxCanvas;
    std::string lockClosed = "tx/gfx/ui/lock", lockOpened = "tx/gfx/ui/lock_open";
    static inline int countLocks = 0;  // that are held now

    SCENE_VALUES(TxMessageBoxLock, HeldLock, messageBoxCanvas, lockClosed, lockOpened)
};

/// Beside a `SlidingGate`: does something for who holds both outer locks. The template is "tx/menu/Gateway".
///
///     TxGateway::instance->Show([] { App::OpenAddress(shop); });
class TxGateway : public LockRow {
public:
    static inline Ref<TxGateway> instance;  // of the running scene

    void Show(std::function<void()> onSuccess);
    void Hide();
    void OnLockDown(int lock);
    void OnLockUp(int lock) { SetOpen(lock, false); }

private:
    void Started() override;
    void CheckLocks();
    void Success();

    std::function<void()> succcessAction;

    SCENE_VALUES(TxGateway, LockRow, Hide, OnLockDown, OnLockUp)
};
