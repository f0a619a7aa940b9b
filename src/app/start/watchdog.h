#pragma once
#include "app/services.h"

/// Looks every 5 s whether the account and its children are still there, and tells the log when they are not: then
/// something has signed out that should not have.
class TxWatchdog : public TxSingleton<TxWatchdog> {
public:
    static constexpr ServicePolicy policy{.object = "TxWatchdog"};

    static void StartWatchdog();  // again at each sign-in

private:
    void Began() override { object().RunWithoutTimeScale(); }
    Task Watch();

    SCENE_VALUES(TxWatchdog, Component)
};
