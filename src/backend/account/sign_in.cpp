#include "app/settings/build_settings.h"
#include "backend/account/login_token.h"
#include "backend/account/user.h"
#include "backend/transport/client.h"
#include "backend/transport/signature.h"
#include "engine/app.h"
#include "engine/clock.h"
#include "engine/storage/credentials.h"
#include "engine/storage/preferences.h"

// The device's login lies in the protected store.

constexpr auto storedKey = "TarnukAPI_DeviceToken";

/// None unless it has both parts.
static std::optional<DeviceToken> ReadPair(const std::string& login) {
    auto pair = JsonTarnuk::FromJson<DeviceToken>(login);
    return pair && !pair->token.empty() && !pair->secret.empty() ? pair : std::nullopt;
}

bool TarnukAPI::HasStoredDeviceToken() {
    try {
        return ReadPair(Preferences().Text(storedKey)) || Credentials::Load(storedKey);
    } catch (const Credentials::Unreadable&) {
        return true;  // for all we know
    }
}

bool TarnukAPI::KnowsItsLogin() {
    if (!held) LoadDeviceToken();  // another window may have got one
    return held || storeFailure.empty() || Fail(storeFailure);
}

void TarnukAPI::LoadDeviceToken() {
    storeFailure.clear();
    held = ReadPair(Preferences().Text(storedKey));
    isStored = !held;
    if (held) return StoreLogin();
    try {
        if (auto stored = Credentials::Load(storedKey)) held = ReadPair(stored->Reveal());
    } catch (const Credentials::Unreadable& error) {
        storeFailure = error.what();
    }
    if (!held && !Preferences().CanBeRead())
        storeFailure = "The preferences, which may hold a login, can't be read now";
}

void TarnukAPI::StoreLogin() {
    if (isStored || !held || !Credentials::Store(storedKey, Secret(ToJson(*held)))) return;
    isStored = true;
    firstLogin.GiveBack();
    // What former apps have left is of no use any more: the same among the preferences, or the name and password.
    Preferences().Delete(storedKey);
    if (replacesFormer) TxLoginToken::RemoveFromPreferences();
    Preferences().Save();
}

void TarnukAPI::RemoveAccountFromDevice() {
    Credentials::Delete(storedKey);
    Preferences().Delete(storedKey);  // where it couldn't be protected
    held.reset();
}

void TarnukAPI::Logout() {
    Destroy(account.Get());
    User = nullptr;
    Subusers = nullptr;
    held.reset();
}

/// Whom the backend knows keeps the login that is held.
bool TarnukAPI::BringsAnother(const Reply<LoginResponse>& reply) const {
    bool isUnknown = !held || reply->HasError(ErrorTarnuk::loginTokenNotFound);
    return reply && (isUnknown || (held->token != reply->token && !reply->secret.empty()));
}

bool TarnukAPI::TakeLogin(const Reply<LoginResponse>& reply, bool isFormer) {
    if (!reply) return false;
    bool isNew = BringsAnother(reply);
    if (isNew && (reply->token.empty() || reply->secret.empty())) {
        SetError("The answer holds no login");
        return false;
    }
    BeginAccount();
    User = &account->Add<::User>();
    if (!isNew) return true;
    held = {reply->token, reply->secret};
    replacesFormer = isFormer;
    isStored = false;
    StoreLogin();
    return true;
}

// Ways to sign in

TaskOf<bool> TarnukAPI::Login() {
    // An unsigned login makes a new account, which would take the place of the one that can't be read just now.
    if (!KnowsItsLogin()) co_return false;
    if (!held) co_return co_await LoginAsNewDevice();
    co_return TakeLogin(co_await Call(RequestTarnuk::LoginRequest({})));
}

/// When several windows begin at once, the first one gets a login for all.
TaskOf<bool> TarnukAPI::LoginAsNewDevice() {
    constexpr double patience = 35;  // no call takes longer: a window that does, hangs
    auto file = PersistentFolder() / "first_login.lock";
    Stopwatch watch;
    watch.Start();
    // For a simulated run another window is like the backend: its work takes none of the run's time.
    if (!firstLogin.Take(file, Clock::IsSimulated() ? App::patience : 0))
        co_await Until([&] { return firstLogin.Take(file) || watch.Seconds() > patience; });

    auto isNew = [this] { return KnowsItsLogin() && !held; };
    Reply<LoginResponse> reply;
    if (isNew()) reply = co_await Call(RequestTarnuk::LoginRequest({}));
    bool isStillNew = isNew();  // a link may have signed in another window, which didn't wait
    bool isSignedIn = isStillNew && TakeLogin(reply);
    if (isStored) firstLogin.GiveBack();
    co_return isStillNew ? isSignedIn : co_await Login();
}

TaskOf<bool> TarnukAPI::Login(::DeviceToken dt) {
    held = std::move(dt);
    co_return co_await Login();
}

TaskOf<bool> TarnukAPI::LoginPassword(std::string token, std::string password) {
    auto reply = co_await Call(RequestTarnuk::LoginPasswordRequest({.token = token, .password = password}));
    auto former = TxLoginToken::LoadTokensFromPreferences();
    co_return TakeLogin(reply, std::ranges::count(former, token, &TxLoginToken::Token::firstPart) > 0);
}

TaskOf<bool> TarnukAPI::CheckPassword(std::string password) {
    std::string email = User ? User->notificationSettings.email : "";
    if (email.empty()) co_return Fail("The account has no e-mail address");
    co_return bool(
        co_await Call(RequestTarnuk::LoginPasswordRequest({.token = email, .password = password, .checkOnly = true})));
}

TaskOf<bool> TarnukAPI::LoginQR(std::string accessToken, std::function<TaskOf<bool>()> mayChangeAccount) {
    auto* build = VelmorSettings::instance();
    std::string check = Hex(HmacSha256(accessToken, build ? build->qrLoginKey : ""));
    auto reply = co_await Call(RequestTarnuk::LoginQRRequest({.token = accessToken, .token2 = check}, "qr"));
    if (mayChangeAccount && BringsAnother(reply) && !co_await mayChangeAccount()) co_return false;
    co_return TakeLogin(reply);
}

TaskOf<bool> TarnukAPI::LoginFacebook(std::string accessToken) {
    co_return TakeLogin(co_await Call(RequestTarnuk::LoginFacebookRequest({.token = accessToken}, "facebook")));
}

TaskOf<bool> TarnukAPI::SetLoginFacebook(std::string accessToken) {
    co_return bool(co_await Call(RequestTarnuk::SetLoginFacebookRequest({.token = accessToken}, "facebook")));
}

TaskOf<bool> TarnukAPI::LoginGetAccountType(std::string email) {
    auto reply = co_await Call(RequestTarnuk::LoginAccountTypeRequest({.email = email}));
    if (reply) LastLoginAccountType = reply->LoginType();
    co_return bool(reply);
}

// By e-mail

TaskOf<bool> TarnukAPI::LoginEmail(std::string email) {
    auto reply = co_await Call(RequestTarnuk::LoginEmailRequest({.email = email}));
    if (reply) migration.Begin(reply->payload, email);
    co_return bool(reply);
}

TaskOf<bool> TarnukAPI::VerifyAndSetEmail(std::string email) {
    std::string former = User ? User->notificationSettings.email : "";
    auto reply = co_await Call(RequestTarnuk::VerifyEmailRequest({.fromEmail = former, .toEmail = email}, "email"));
    if (reply) verification.Begin(reply->payload, email);
    co_return bool(reply);
}

TaskOf<bool> TarnukAPI::LoginEmailStatus() {
    std::string request = migration.Request();
    if (request.empty()) co_return Fail("No pending request");
    auto reply = co_await Call(RequestTarnuk::LoginEmailStatusRequest({request}));
    migration.Answered(request, reply.answer);
    co_return TakeLogin(reply);
}

TaskOf<bool> TarnukAPI::VerifyAndSetEmailStatus() {
    std::string request = verification.Request();
    if (request.empty()) co_return Fail("No pending request");
    auto reply = co_await Call(RequestTarnuk::VerifyEmailStatusRequest({request}, "email"));
    verification.Answered(request, reply.answer);
    co_return bool(reply);
}
