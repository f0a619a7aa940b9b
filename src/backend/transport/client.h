#pragma once
#include "app/json_tarnuk.h"
#include "app/services.h"
#include "backend/account/pending_email.h"
#include "backend/transport/endpoints.h"
#include "engine/storage/files.h"

class User;
class Subusers;

/// What came of one call of the backend. It is a success only if the backend said so.
///
///     auto reply = co_await client->Call(RequestTarnuk::SubuserLoadGardenRequest(child.id));
///     if (reply) garden = reply->payload;
template <class Answer> struct Reply {
    bool succeeded = false;
    bool refused = false;  // the backend has read it and doesn't want it
    bool isOld = false;    // the device has slept since it asked
    Answer answer;  // also of a refusal; where none came or it can't be read, the error id is `ErrorTarnuk::undefined`

    explicit operator bool() const { return succeeded; }
    const Answer* operator->() const { return &answer; }
};

/// The client of the backend: who is signed in, with which children, and how the last call went. There is one for the
/// whole run; its object survives scenes, so what must end whatever happens is started on it.
///
/// An operation that is a task tells its outcome twice: by what it returns, for whoever acts upon it, and in the shared
/// error state, for screens. Whatever else is sent meanwhile changes that state.
class TarnukAPI : public TxSingleton<TarnukAPI> {
public:
    static constexpr ServicePolicy policy;
    enum class TxProduct { Ravolin, Sipuna, Partner, BRELT };

    static TarnukAPI& Instance() { return instance(); }

    /// Sends a request and reads its answer.
    template <class Answer> TaskOf<Reply<Answer>> Call(RequestFor<Answer> request);
    /// After each call: whether the backend has answered, be it with a refusal, and not only that it can't just now.
    static inline Event<bool> Called;

    // ---- who is signed in
    TxProduct Product = TxProduct::Ravolin;  // that of the build's edition
    static bool IsMathEdition() { return Instance().Product == TxProduct::Ravolin; }
    Ref<::User> User;  // none: nobody
    Ref<::Subusers> Subusers;
    bool LoggedIn() const { return bool(User); }
    static inline int MaxGamesPerDay = 2;
    bool isParentDemo = false;  // parents try the games: nobody's levels and results count
    /// Account or children were read anew and have changed elsewhere: screens that show them draw themselves again.
    static inline Event<> Refreshed;

    // ---- signing in; each successful one begins with a new account that isn't loaded yet
    TaskOf<bool> Login();  // with the login that this device holds, or as a new account
    TaskOf<bool> Login(::DeviceToken dt);
    TaskOf<bool> LoginPassword(std::string token, std::string password);
    TaskOf<bool> CheckPassword(std::string password);  // only tells whether it is right
    /// The question comes before this device goes over to another account.
    TaskOf<bool> LoginQR(std::string accessToken, std::function<TaskOf<bool>()> mayChangeAccount = {});
    TaskOf<bool> LoginFacebook(std::string accessToken);
    TaskOf<bool> SetLoginFacebook(std::string accessToken);
    TaskOf<bool> LoginGetAccountType(std::string email);
    LoginTypeResponse::AccountType LastLoginAccountType{};

    const std::optional<::DeviceToken>& DeviceToken() const { return held; }
    static bool HasStoredDeviceToken();
    /// False: there may be a login, but the disk doesn't give it just now.
    bool KnowsItsLogin();
    void Logout();  // the next start signs in again
    void RemoveAccountFromDevice();

    /// Reads account, children and results again, once nothing waits to be saved. Ends with the first call that fails.
    TaskOf<bool> Refresh();

    // ---- by e-mail: a mail is sent, and its status asked for until its link was opened
    TaskOf<bool> LoginEmail(std::string email);
    TaskOf<bool> LoginEmailStatus();
    static constexpr PendingEmail migration{"TarnukAPI_EmailMigrationRequest", ErrorTarnuk::loginEmailStatusExpired};
    static bool HasUnfinishedEmailMigration() { return migration.Exists(); }
    static std::string UnfinishedEmailMigration() { return migration.Address(); }
    static void CancelMigration() { migration.End(); }

    TaskOf<bool> VerifyAndSetEmail(std::string email);
    TaskOf<bool> VerifyAndSetEmailStatus();
    static constexpr PendingEmail verification{"TarnukAPI_EmailVerification", ErrorTarnuk::verificationExpired};
    static bool HasUnfinishedEmailVerification() { return verification.Exists(); }
    static std::string UnfinishedEmailVerification() { return verification.Address(); }
    static void CancelVerification() { verification.End(); }

    // ---- the shared error state
    bool HasError = false;
    std::string ErrorRaw;  // the answer as it came
    BaseResponse Error;
    void ClearError();
    /// Without an envelope the error is the text, with the id `ErrorTarnuk::undefined`.
    void SetError(const std::string& rawText, const BaseResponse* envelope = nullptr);

private:
    struct RawAnswer {
        int status = 0;
        std::string text;
        std::string forLog;  // the same; of a login only its length
        bool isOld = false;
    };
    TaskOf<RawAnswer> Exchange(APIRequest request);

    void Began() override;
    void LoadDeviceToken();
    /// What the disk doesn't take is tried again with each call, and when the app goes to the background or ends.
    void StoreLogin();
    void BeginAccount();
    bool BringsAnother(const Reply<LoginResponse>& reply) const;
    bool TakeLogin(const Reply<LoginResponse>& reply, bool isFormer = false);
    TaskOf<bool> LoginAsNewDevice();
    bool Fail(const std::string& why);

    Ref<Object> account;  // carries all that ends with the next sign-in
    std::optional<::DeviceToken> held;
    bool isStored = true;         // the held one
    bool replacesFormer = false;  // it came for the name and password that a former app had left
    std::string storeFailure;     // why the stored login couldn't be read; empty: it could, or there is none
    FileLock firstLogin;          // from before a new device asks for one until it is stored

    SCENE_VALUES(TarnukAPI, Component)
};
BOOST_DESCRIBE_ENUM(TarnukAPI::TxProduct, Ravolin, Sipuna, Partner, BRELT)

template <class Answer> TaskOf<Reply<Answer>> TarnukAPI::Call(RequestFor<Answer> request) {
    if (!request.keepsError) ClearError();
    RawAnswer came = co_await Exchange(std::move(request));
    std::optional<Answer> answer;
    if (came.status == 200) answer = JsonTarnuk::FromJson<Answer>(came.text);
    Reply<Answer> reply;
    reply.succeeded = answer && answer->success;
    reply.refused = answer ? answer->IsRefusal() : came.status == 400;
    reply.isOld = came.isOld;
    if (!reply.succeeded) SetError(came.forLog, answer ? &*answer : nullptr);
    if (answer) reply.answer = std::move(*answer);
    else static_cast<BaseResponse&>(reply.answer) = Error;
    Called.Raise(answer && (reply.succeeded || reply.refused));
    co_return reply;
}
