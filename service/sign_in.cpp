/*
 * Turns calls about signing in into device token pairs. A call's product is checked first; then
 * the account comes from the device that made the call, from an e-mail address or from the access
 * table, and NewDevice stores a pair for it. Signing in by mail takes two calls: the first stores
 * a mail and hands out its id, the second asks with this id and gets the pair once the link was
 * opened. What the app has to be told as a numbered failure leaves as a Refusal.
 */
#include "sign_in.h"
#include "accounts.h"
#include "backend.h"
#include "digest.h"
#include "signing.h"
#include <fmt/core.h>

constexpr int mailIsValid = 3600;  // seconds

// Adds the product to the members that the caller expects, so that each login with a body has its
// product checked. An absent body and exactly "{}" are refused with a number of their own before
// any member is looked at.
static json::object ReadLogin(const Call& call, Members members = {}) {
    if (call.body.empty() || call.body == "{}") throw Refusal(10003, "the body is missing");
    members.push_back({"product", Kind::Text, 10004});
    json::object body = ReadBody(call, members);
    CheckProduct(body.at("product").as_string());
    return body;
}

static std::string QueryOrRefuse(const Call& call, const std::string& name) {
    if (call.Query(name).empty()) throw Refusal(10005, fmt::format("the query has no {}", name));
    return call.Query(name);
}

// An empty text stands for what isn't told: the secret when the device has it already, or both
// when only the password was to be checked.
static std::string TokenPair(std::string_view token, std::string_view secret) {
    return json::serialize(json::object{{"token", token}, {"secret", secret}});
}

// The account must exist already, because the device's row refers to it and foreign keys are
// enforced. The secret is stored as it is, since EmailLoginStatus may have to repeat it.
std::string NewDevice(Call& call, std::int64_t account) {
    std::string token = NewKey(32), secret = NewKey(64);
    call.store.Run("INSERT INTO device VALUES (?, ?, ?, ?)", token, secret, account,
                   Unescape(call.Header("x-device-identifier")));
    return TokenPair(token, secret);
}

/// A device of this account keeps its pair: the secret is told only once.
static std::string SignedIn(Call& call, std::int64_t account) {
    // A device signed in to account 5 that logs in to 5 gets its own token back. If it logs in to
    // 7, it gets a new pair for 7, and its row for 5 stays.
    return call.account == account ? TokenPair(call.token, "") : NewDevice(call, account);
}

std::string Login(Call& call) {
    ReadLogin(call);
    if (call.account) return SignedIn(call, call.account);
    // No account was found although the signature's state isn't "none". That is no refusal: the
    // app gets a new account as at a first start, and 10002 is noted beside the answer.
    if (call.signature != "none") call.errorIds = {10002};
    return NewDevice(call, NewAccount(call));
}

/// By a printed code ("qr"), a login at another service, or one that an app of former times had stored ("old").
static std::int64_t AccountElsewhere(Call& call, std::string_view service, std::string_view token) {
    // Service and token are the primary key together, so one row at most fits. 0 can stand for
    // "nobody" because the ids of accounts begin at 1.
    constexpr const char* owner = "SELECT account FROM access WHERE service = ? AND token = ?";
    return call.store.Number(owner, service, token).value_or(0);
}

std::string LoginWithPassword(Call& call) {
    auto body = ReadLogin(call, {{"token", Kind::Text}, {"password", Kind::Text}, {"checkOnly", Kind::Flag}});
    // Only a view into `body`, which therefore has to live as long as the identifier is used.
    std::string_view identifier = body.at("token").as_string();
    std::int64_t account = AccountWithEmail(call, identifier);
    // The address comes first; an identifier that is nobody's address is then looked up among the
    // old logins.
    if (!account) account = AccountElsewhere(call, "old", identifier);
    if (!account) throw Refusal(10000, "no account has this identifier");
    std::string password = *call.store.Text("SELECT password FROM account WHERE id = ?", account);
    if (!IsPassword(body.at("password").as_string(), password)) throw Refusal(10001, "the password is wrong");
    // With "checkOnly" a right password is told by the answer's success alone: both texts are
    // empty and no device is made.
    return body.at("checkOnly").as_bool() ? TokenPair("", "") : SignedIn(call, account);
}

std::string AccountType(Call& call) {
    CheckProduct(QueryOrRefuse(call, "product"));
    std::int64_t account = AccountWithEmail(call, QueryOrRefuse(call, "email"));
    // Thanks to max() the statement gives one row even for account 0, so there is always a text to
    // take. An address that nobody has is answered with "User", and "School" wins when both
    // settings are true.
    return *call.store.Text(R"(SELECT json_object('loginType', CASE WHEN max(settings ->> 'school') THEN 'School'
        WHEN max(settings ->> 'therapist') THEN 'Therapist' ELSE 'User' END) FROM account WHERE id = ?)",
                            account);
}

std::string LoginElsewhere(Call& call) {
    const std::string& service = call.places[0];
    // Keeps the path from naming other services of the access table: "old" entries work only
    // together with a password.
    if (service != "qr" && service != "facebook") throw Refusal(11000, "there is no such login");
    CheckProduct(QueryOrRefuse(call, "product"));
    std::string token = QueryOrRefuse(call, "token");
    // Only a printed code needs token2, the hex digest of its token under "qrLoginKey". For
    // "facebook" the query isn't asked for it at all.
    if (service == "qr" && QueryOrRefuse(call, "token2") != Hex(KeyedDigest(token, call.service.keys.at("qrLoginKey"))))
        throw Refusal(2, "token2 is wrong");
    std::int64_t account = AccountElsewhere(call, service, token);
    if (!account) throw Refusal(10000, "no account has this token");
    return SignedIn(call, account);
}

std::string ConnectLoginElsewhere(Call& call) {
    if (call.places[0] != "facebook") throw Refusal(11000, "there is no such login");
    auto body = ReadLogin(call, {{"token", Kind::Text}});
    std::string_view token = body.at("token").as_string();
    if (!call.account) throw Refusal(12002, "no account is signed in");
    std::int64_t owner = AccountElsewhere(call, "facebook", token);
    if (owner && owner != call.account) throw Refusal(12001, "another account has this token");
    // Connecting the same token again changes nothing. A second insert would break the primary key
    // of service and token.
    if (!owner) call.store.Run("INSERT INTO access VALUES ('facebook', ?, ?)", token, call.account);
    return "{}";
}

// Mails. They lie on the page "/mail/" of the service, where their links can be opened.

static std::string Send(Call& call, const char* kind, std::string_view email) {
    std::string id = NewKey(32);
    // An asking device without an account has 0 here, which nullif turns into NULL; the reference
    // to an account would refuse 0.
    call.store.Run("INSERT INTO mail (id, kind, email, sent, account) VALUES (?, ?, ?, ?, nullif(?, 0))", id, kind,
                   email, std::int64_t{call.service.clock.Now()}, call.account);
    return id;
}

// The last valid second is included: a mail sent at 1000 can be opened until 4600 and has expired
// at 4601. An opened mail doesn't expire, and an unknown id counts as expired.
bool HasExpired(Call& call, const std::string& mail) {
    constexpr const char* valid = "SELECT 1 FROM mail WHERE id = ? AND (opened OR sent + ? >= ?)";
    return !call.store.Number(valid, mail, mailIsValid, std::int64_t{call.service.clock.Now()});
}

/// Refuses until the mail's link was opened: with `expired` when it is too late for that.
static void CheckOpened(Call& call, const char* kind, int expired) {
    const std::string& id = call.Query("request");
    // The kind is part of the question, so the id of a verification mail can't be used to sign in.
    auto opened = call.store.Number("SELECT opened FROM mail WHERE id = ? AND kind = ?", id, kind);
    if (!opened || HasExpired(call, id)) throw Refusal(expired, "the request has expired");
    // A number apart from `expired` lets the app tell "ask again later" from "too late".
    if (!*opened) throw Refusal(13000, "the mail's link hasn't been opened yet");
}

// Doesn't look whether the address has an account; EmailLoginStatus settles that after the link
// was opened. The payload is the id that the app sends back as "request".
std::string LoginByEmail(Call& call) {
    auto body = ReadLogin(call, {{"email", Kind::Text}});
    return json::serialize(json::object{{"payload", Send(call, "login", body.at("email").as_string())}});
}

std::string EmailLoginStatus(Call& call) {
    CheckOpened(call, "login", 10006);
    const std::string& id = call.Query("request");
    // Asked again after a lost answer: the same pair.
    auto pair = call.store.Row(
        "SELECT device.token, secret FROM mail JOIN device ON device.token = mail.token WHERE id = ?", id);
    if (!pair.empty()) return TokenPair(pair[0], pair[1]);

    // CheckOpened has found this mail, so the row has both columns. Account 0 means that nobody
    // was signed in when the mail was asked for.
    auto mail = call.store.Row("SELECT email, ifnull(account, 0) FROM mail WHERE id = ?", id);
    std::int64_t account = AccountWithEmail(call, mail[0]);
    if (!account) {
        // The address is new: it becomes that of the account that asked, if that has none yet.
        account = std::stoll(mail[1]);
        // The test for 0 must come first, since without an account there is no text to look into.
        // An account that has an address keeps it, and the new address gets an account of its own.
        if (!account || !call.store.Text("SELECT notification ->> 'email' FROM account WHERE id = ?", account)->empty())
            account = NewAccount(call);
        SetEmail(call, account, mail[0]);
    }
    std::string made = NewDevice(call, account);
    // Takes the token out of the pair just made and keeps it with the mail. The join above finds
    // the device by it when the app asks again.
    call.store.Run("UPDATE mail SET token = ? ->> 'token' WHERE id = ?", made, id);
    return made;
}

std::string SendVerification(Call& call, const std::string& email) { return Send(call, "verification", email); }

std::string VerifyEmail(Call& call) {
    if (call.places[0] != "email") throw WrongCall(404, "only e-mail addresses can be verified");
    auto body = ReadBody(call, {{"fromEmail", Kind::Text}, {"toEmail", Kind::Text}, {"product", Kind::Text}});
    std::string email(body.at("toEmail").as_string());
    std::int64_t owner = AccountWithEmail(call, email);
    // An address that is free or already the caller's own passes. The account itself isn't changed
    // here.
    if (owner && owner != call.account) throw Refusal(30002, "another account has this address");
    return json::serialize(json::object{{"payload", SendVerification(call, email)}});
}

std::string EmailVerificationStatus(Call& call) {
    CheckOpened(call, "verification", 70001);
    return "{}";
}
