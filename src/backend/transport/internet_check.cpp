/*
 * Watches the connection from a failed backend call until the file server answers. BackendCalled
 * or StartManualCheck starts a single task, which asks again after a second's wait and shows the
 * box or the sign, depending on the active scene. They share boxIsDue: a new loss, a manual check
 * or a box closed by a scene change sets it, and showing the box clears it.
 */
#include "backend/transport/internet_check.h"
#include "app/message_boxes/message_box.h"
#include "app/settings/build_settings.h"
#include "app/settings/file_server.h"
#include "backend/transport/client.h"
#include "engine/clock.h"

COMPONENT(TxInternetCheck)

static bool ParentsAreHere() {
    constexpr std::string_view theirs[] = {"TxStartup", "ParentalInfoScene", "TxMainMenu", "TherapistMenu",
                                           "TxDevMenu"};
    return std::ranges::count(theirs, Scenes::ActiveName()) > 0;
}

void TxInternetCheck::Began() {
    object().RunWithoutTimeScale();
    TarnukAPI::Called.Add(this, &TxInternetCheck::BackendCalled);
    Scenes::ActiveChanged.Add(this, &TxInternetCheck::SceneChanged);
}

/// A child that sets off can't read the box, which waits until its parents are back.
void TxInternetCheck::SceneChanged() {
    if (!box || ParentsAreHere()) return;
    box->OnEndMessageBoxInstant();
    box = nullptr;
    boxIsDue = true;
}

/// One loss may make many calls fail. The next one begins after an answer and some time without a failure.
void TxInternetCheck::BackendCalled(bool hasAnswered) {
    constexpr double quiet = 20;
    if (hasAnswered) {
        hasAnsweredSince = true;
        return;
    }
    double now = Clock::RealSeconds();
    // With answers in between, a first failure at 100 s and others at 110 and 131 s make the box
    // due at 100 and 131: 110 - 100 is too short a pause, 131 - 110 is longer than 20.
    if (hasAnsweredSince && now - lastFailure > quiet) boxIsDue = true;
    hasAnsweredSince = false;
    lastFailure = now;
    BeginWatching();
}

void TxInternetCheck::StartManualCheck() {
    TxInternetCheck* check = IfThere();
    if (!check) return;
    check->boxIsDue = true;
    check->BeginWatching();
}

void TxInternetCheck::BeginWatching() {
    if (!watching.IsRunning()) watching = Start(WatchUntilBack());
}

TaskOf<bool> TxInternetCheck::CheckS3File() {
    auto word = co_await FileServer::Read("app/onlinecheck/check.txt");
    if (!word) co_return false;
    co_return *word == VelmorSettings::instance()->onlineCheckWord;
}

Task TxInternetCheck::WatchUntilBack() {
    while (!co_await CheckS3File()) {
        bool forParents = ParentsAreHere();
        // The flag is cleared only in a scene for parents. In a child's scene it stays set, so the
        // box comes later.
        if (forParents && std::exchange(boxIsDue, false)) {
            VelmorMsgBox::Show(VelmorMsgBox::InternetConnectionCheck);
            box = VelmorMessagebox::lastSpawnedMessageboxGameobject;
            box->object().KeepAcrossScenes();
        }
        if (!sign) sign = &CopyTemplate("tx/ui/NoConnection", &object());
        sign->Show(!forParents);
        co_await Seconds(1);
    }
    if (box) box->OnEndMessageBoxInstant();
    if (sign) sign->Hide();
    LineIsBack.Raise();
}
