/*
 * Opens the way for whoever holds two locks at once: on the page of a box two held locks answer
 * yes and close it; on the sliding gate the outer two run the action given to Show.
 */
#include "parents/older_boxes/parental_gate.h"
#include "parents/older_boxes/box_canvas.h"
#include "parents/sliding_gate.h"
#include <algorithm>

COMPONENT(TxMessageBoxLock)
COMPONENT(TxGateway)

void TxMessageBoxLock::Down() {
    Need<Sprite>().Show(lockOpened);
    Need<Sprite>().ColourOf({0, 1, 0});
    if (++countLocks < 2) return;
    countLocks = 0;
    messageBoxCanvas->ResponsePositive();
    messageBoxCanvas->Exit(false);
}

void TxMessageBoxLock::Up() {
    Need<Sprite>().Show(lockClosed);
    Need<Sprite>().ColourOf(Colour::white);
    // The count was reset at the second lock, so both releases come at 0 and must not make it
    // negative.
    countLocks = std::max(0, countLocks - 1);
}

void TxGateway::Started() {
    instance = this;
    lock2->object().Hide();
    check2->object().Hide();
}

void TxGateway::Show(std::function<void()> onSuccess) {
    succcessAction = std::move(onSuccess);
    Need<SlidingGate>().SlideIn();
}

void TxGateway::Hide() {
    succcessAction = nullptr;
    Need<SlidingGate>().SlideOut([this] {
        for (int lock : {1, 2, 3}) SetOpen(lock, false);
    });
}

void TxGateway::OnLockDown(int lock) {
    SetOpen(lock, true);
    CheckLocks();
}

void TxGateway::CheckLocks() {
    if (IsOpen(1) && IsOpen(3)) Success();
}

void TxGateway::Success() {
    // Emptied before it runs, so the action happens once for each Show.
    if (auto action = std::exchange(succcessAction, nullptr)) action();
    Hide();
}
