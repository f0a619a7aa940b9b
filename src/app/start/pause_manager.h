#pragma once
#include "app/services.h"
#include "engine/data/date_time.h"

/// After a long time in the background the app goes on at the main menu, with everything as the backend has it by then.
class TxPauseManager : public TxSingleton<TxPauseManager> {
public:
    static constexpr ServicePolicy policy{.object = "TxPauseManager"};
    static constexpr int maxPausedTimeBeforeReload = 1800;  // seconds

private:
    void Began() override;
    void CameBack();
    Task BeginAnew();

    DateTime startedPauseTime;

    SCENE_VALUES(TxPauseManager, Component)
};
