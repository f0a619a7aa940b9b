#pragma once
#include "app/services.h"
#include "engine/data/date_time.h"

/// Tells the journey: scenes, message boxes, pauses, and another account.
class TobixTrackingHooks : public TxSingleton<TobixTrackingHooks> {
public:
    static constexpr ServicePolicy policy{.second = ServicePolicy::ItGoes};

private:
    void Began() override;
    void SceneChanged();
    void LostFocus();
    void GotFocus();
    Task WatchAccount();

    std::string lastScene = "TxStartup";
    DateTime lastPause;

    SCENE_VALUES(TobixTrackingHooks, Component)
};
