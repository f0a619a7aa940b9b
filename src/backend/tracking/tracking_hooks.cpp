#include "backend/tracking/tracking_hooks.h"
#include "app/message_boxes/message_box.h"
#include "backend/account/user.h"
#include "backend/tracking/tracking.h"
#include "backend/transport/client.h"
#include "engine/app.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include <cmath>

COMPONENT(TobixTrackingHooks)

using Functions = TobixTrackingFunctions;

static bool LoggedIn() { return TarnukAPI::IfThere() && TarnukAPI::Instance().LoggedIn(); }

void TobixTrackingHooks::Began() {
    object().RunWithoutTimeScale();
    Scenes::ActiveChanged.Add(this, &TobixTrackingHooks::SceneChanged);
    App::LostFocus.Add(this, &TobixTrackingHooks::LostFocus);
    App::GotFocus.Add(this, &TobixTrackingHooks::GotFocus);
    App::Quits.Add(this, [] { Functions::TrackUserJourney(Functions::AppQuit); });
    VelmorMessagebox::OnShowMessagebox.Add(
        this, [](auto& box) { Functions::TrackUserJourney(Functions::ShowMessagebox, box); });
    VelmorMessageboxCanvas::OnSwitchPanel.Add(
        this, [](auto& page) { Functions::TrackUserJourney(Functions::SwitchMessageboxPanel, page); });
    VelmorMessageboxCanvas::OnCloseMessagebox.Add(this, [](auto& box) {
        Functions::TrackUserJourney(Functions::CloseMessagebox, Trim(Replace(box, "(VelmorMessageBox)", "")));
    });
    Start(WatchAccount());
}

void TobixTrackingHooks::SceneChanged() {
    const std::string& scene = Scenes::ActiveName();
    if (scene == "TransitionScene") return;
    Functions::TrackUserJourney(Functions::SceneChanged, lastScene, scene);
    lastScene = scene;
}

void TobixTrackingHooks::LostFocus() {
    if (!LoggedIn()) return;
    lastPause = DateTime::Now();
    Functions::TrackUserJourney(Functions::AppPause);
}

void TobixTrackingHooks::GotFocus() {
    bool hasLeft = !lastPause.IsSmallest();
    double away = hasLeft ? std::nearbyint(InSeconds(DateTime::Now() - lastPause)) : -1;
    Functions::TrackUserJourney(Functions::AppResume, FixedText(away, 0));
}

Task TobixTrackingHooks::WatchAccount() {
    std::uint64_t known = 0;
    while (true) {
        co_await Seconds(1);
        std::uint64_t id = LoggedIn() ? TarnukAPI::Instance().User->id : 0;
        if (id == 0 || id == known) continue;
        if (known != 0) Functions::TrackUserJourney(Functions::UserMigrated, std::to_string(known), std::to_string(id));
        known = id;
    }
}
