#include "backend/transport/client.h"
#include "app/settings/build_settings.h"
#include "backend/children/child_rules.h"
#include "engine/app.h"
#include "engine/clock.h"
#include "engine/log.h"

COMPONENT(TarnukAPI)

void TarnukAPI::Began() {
    object().RunWithoutTimeScale();  // what waits to be sent does not care whether a game is frozen
    bool isMath = TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Ravolin;
    Product = isMath ? TxProduct::Ravolin : TxProduct::Sipuna;
    LoadDeviceToken();
    for (auto* event : {&App::WentToBackground, &App::Quits}) event->Add(this, &TarnukAPI::StoreLogin);
    Start(TarnukConstants::SyncTimeOffset());
    BeginAccount();
}

/// Whatever the former account still had to do ends here.
void TarnukAPI::BeginAccount() {
    Destroy(account.Get());
    account = &MakeObject("account", &object());
    User = nullptr;
    Subusers = &account->Add<::Subusers>();
}

TaskOf<TarnukAPI::RawAnswer> TarnukAPI::Exchange(APIRequest request) {
    constexpr double usual = 30, longer = 31;
    StoreLogin();
    WebRequest call = RequestTarnuk::CreateWebRequest(request);
    call.timeLimit = request.takesLonger ? longer : usual;
    Stopwatch watch;
    watch.Start();
    call.Send();
    co_await call;
    StoreLogin();

    RawAnswer answer{call.Status(), call.Text(), call.Text(), call.HasSlept()};
    if (request.relativeUrl.starts_with(TarnukConstants::loginUrl) && !answer.text.empty())
        answer.forLog = fmt::format("an answer of {} characters", answer.text.size());
    if (answer.status != 200)
        LogWarning("{} {}: {}", EnumName(request.method), request.relativeUrl,
                   answer.status ? std::to_string(answer.status) : call.Failure());
    if (answer.status == 0 && request.takesLonger && watch.Seconds() >= longer) answer.forLog = "Timed out!";
    // The backend refuses dates that are far from its own; the next try has the right one.
    if (answer.status == 403) co_await TarnukConstants::SyncTimeOffset();
    co_return answer;
}

void TarnukAPI::ClearError() {
    HasError = false;
    ErrorRaw.clear();
    Error = {};
}

void TarnukAPI::SetError(const std::string& rawText, const BaseResponse* envelope) {
    HasError = true;
    ErrorRaw = rawText;
    Error = envelope ? *envelope : BaseResponse{.error = {rawText}, .errorId = {ErrorTarnuk::undefined}};
}

/// Without asking the backend.
bool TarnukAPI::Fail(const std::string& why) {
    ClearError();
    SetError(why);
    return false;
}

TaskOf<bool> TarnukAPI::Refresh() {
    if (!co_await TarnukConstants::SyncTimeOffset()) {
        Called.Raise(false);
        co_return Fail("There is no answer");
    }
    co_await Until([this] { return !User || !User->needToSave; });
    if (!User || !co_await User->Load()) co_return false;
    co_await Until([this] { return !Subusers || !Subusers->HasQueue(); });
    if (!Subusers) co_return false;
    co_return co_await TarnukApiExtensions::LoadSubusersAndAllData();
}
