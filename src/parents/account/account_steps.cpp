/*
 * Steps of signing in and saving that several boxes share, built on the one TarnukAPI client. They
 * report success as a bool and leave the details in the client's error, which HadNoAnswer reads,
 * so ask it before the next call.
 */
#include "parents/account/account_steps.h"
#include "app/message_boxes/message_box.h"
#include "app/sound/voice.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"

TaskOf<bool> account::SaveAddress(std::string address, bool wantsNews) {
    Ref<User> user = TarnukAPI::Instance().User;
    user->notificationSettings.news = wantsNews;
    user->notificationSettings.email = address;
    user->notificationSettings.emailLanguage = LocalizationManager::Language();
    co_return co_await user->SaveAndWaitForSaveToFinish();
}

TaskOf<bool> account::WaitForMailLogin(float pause) {
    while (!co_await TarnukAPI::Instance().LoginEmailStatus()) {
        // A "no" from the status call alone means to ask again; the loop gives up when the request
        // itself is gone.
        if (!TarnukAPI::HasUnfinishedEmailMigration()) co_return false;
        co_await Seconds(pause);
    }
    co_return true;
}

TaskOf<bool> account::LoadEverything() {
    if (!co_await TarnukAPI::Instance().User->Load()) co_return false;
    co_return co_await TarnukApiExtensions::LoadSubusersAndAllData();
}

bool account::HadNoAnswer() {
    TarnukAPI& client = TarnukAPI::Instance();
    return client.HasError && !client.Error.IsRefusal();
}

void account::ShowWhileRunning(Component& content, const TaskHandle& task) {
    // A task that ends within the first second shows no box.
    content.After(1, [task] {
        if (task.IsRunning())
            VelmorMsgBox::Show(VelmorMsgBox::WaitForProcessToFinish, [task] { return !task.IsRunning(); });
    });
}
