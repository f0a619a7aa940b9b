/*
 * Polls the client until the login or the list of children is gone, then logs at most one error
 * and ends. StartWatchdog stops the former round before it starts the next.
 */
#include "app/start/watchdog.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/log.h"

COMPONENT(TxWatchdog)

void TxWatchdog::StartWatchdog() {
    TxWatchdog& watchdog = instance();
    watchdog.StopTasks();
    watchdog.Start(watchdog.Watch());
}

Task TxWatchdog::Watch() {
    TarnukAPI& client = TarnukAPI::Instance();
    while (client.LoggedIn() && client.Subusers) co_await Seconds(5);
    if (!client.LoggedIn() && !TarnukAPI::HasStoredDeviceToken()) co_return;  // the account was deleted
    // If both are gone, the log names the login.
    LogError("WATCHDOG -> {}",
             client.LoggedIn() ? "TarnukAPI.Instance.Subusers == null" : "!TarnukAPI.Instance.LoggedIn");
}
