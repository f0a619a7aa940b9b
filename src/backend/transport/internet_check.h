#pragma once
#include "app/services.h"

class VelmorMessageboxCanvas;

/// Says when the network is gone: to parents by a box, once for each time it is lost, and to a child by a small sign at
/// the edge of its game. Both go by themselves as soon as the file server answers again.
class TxInternetCheck : public TxSingleton<TxInternetCheck> {
public:
    static constexpr ServicePolicy policy{.object = "TxInternetCheck", .second = ServicePolicy::ItGoes};

    /// Looks now, without waiting for a call that fails: before something begins that needs the network.
    static void StartManualCheck();
    /// Whether the file server answers, and not somebody else in its place, such as a hotel's login page.
    static TaskOf<bool> CheckS3File();
    /// The file server answers again, or still, after a call has failed: what was given up has a chance now.
    static inline Event<> LineIsBack;
    /// From such a call until then.
    static bool IsLineLost() { return IfThere() && IfThere()->watching.IsRunning(); }

private:
    void Began() override;
    void SceneChanged();
    void BackendCalled(bool hasAnswered);
    void BeginWatching();
    Task WatchUntilBack();

    bool boxIsDue = false;         // at the next screen for parents
    bool hasAnsweredSince = true;  // since `lastFailure`
    double lastFailure = -1e9;
    TaskHandle watching;
    Ref<VelmorMessageboxCanvas> box;
    Ref<Object> sign;

    SCENE_VALUES(TxInternetCheck, Component)
};
