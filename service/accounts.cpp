/*
 * Creates, reads, changes and deletes accounts, whose settings, notification and terms are kept as
 * JSON in one row each. The functions that answer requests work on call.account, which has to be
 * set by then, and return the members of the answer as a JSON record. They check the body before
 * they write. None of them commits: that is left to the caller, so a refusal thrown halfway comes
 * before any commit.
 */
#include "accounts.h"
#include "backend.h"
#include "sign_in.h"

// Only the outer form of the body. SaveAccount checks the two records inside it against the lists
// below.
static const Members saveRequest = {
    {"accountSettings", Kind::Record}, {"notificationSettings", Kind::Record}, {"verifyEmail", Kind::Flag}};
static const Members accountSettings = {
    {"maxSubuserCount", Kind::Whole}, {"developer", Kind::Flag},        {"therapist", Kind::Flag},
    {"school", Kind::Flag},           {"accountOwnerName", Kind::Text}, {"accountOwnerFirstName", Kind::Text},
    {"company", Kind::Text},          {"telephone", Kind::Text},        {"title", Kind::Text},
    {"address1", Kind::Text},         {"address2", Kind::Text},         {"address3", Kind::Text},
    {"accountType", Kind::Text},      {"gender", Kind::Text},           {"job", Kind::Text},
};
static const Members notificationSettings = {
    {"email", Kind::Text},    {"bccEmails", Kind::Texts},   {"news", Kind::Flag},       {"training", Kind::Flag},
    {"screener", Kind::Flag}, {"progressTest", Kind::Flag}, {"inactivity", Kind::Flag}, {"emailLanguage", Kind::Text},
};

// An address and its language are missing until somebody enters them.
constexpr const char* newSettings = R"({
    "maxSubuserCount": 5, "developer": false, "therapist": false, "school": false, "accountOwnerName": "",
    "accountOwnerFirstName": "", "company": "", "telephone": "", "title": "", "address1": "", "address2": "",
    "address3": "", "accountType": "Default", "gender": "Male", "job": "Sonstige"})";
constexpr const char* newNotification = R"({
    "bccEmails": [], "news": true, "training": true, "screener": true, "progressTest": true, "inactivity": true})";

// The new account has no address yet, so AccountWithEmail can't find it until SetEmail or
// SaveAccount stores one.
std::int64_t NewAccount(Call& call) {
    call.store.Run("INSERT INTO account (settings, notification) VALUES (json(?), json(?))", newSettings,
                   newNotification);
    return call.store.LastId();
}

// Case doesn't count for the letters A to Z. An empty stored address becomes NULL, which equals
// nothing, so a search for an empty address gives 0 and not the first account without one.
std::int64_t AccountWithEmail(Call& call, std::string_view email) {
    constexpr const char* owner = "SELECT id FROM account WHERE nullif(lower(notification ->> 'email'), '') = lower(?)";
    return call.store.Number(owner, email).value_or(0);
}

// Adds the member if it is missing and leaves the other notification settings as they are. Whether
// another account has the address isn't checked here, so callers have to ask AccountWithEmail
// first.
void SetEmail(Call& call, std::int64_t account, std::string_view email) {
    call.store.Run("UPDATE account SET notification = json_set(notification, '$.email', ?) WHERE id = ?", email,
                   account);
}

// The stored columns go through json(), or they would arrive as quoted texts instead of records.
// SQLite has no flags of its own, so accepted is turned into the JSON words true and false.
constexpr const char* record = R"(
    SELECT json_object('id', id, 'account', json(settings), 'notification', json(notification), 'school', json(school),
        'acceptedTermsAndPrivacy', json(iif(accepted, 'true', 'false')), 'customTerms', json(terms))
    FROM account WHERE id = ?)";

std::string LoadAccount(Call& call) { return *call.store.Text(record, call.account); }

// What kind of account it is, nobody can say but us; only developers choose their type.
constexpr const char* saveSettings = R"(
    UPDATE account SET notification = ?1, settings = json_patch(?2, json_object(
        'maxSubuserCount', settings -> 'maxSubuserCount', 'developer', settings -> 'developer',
        'therapist', settings -> 'therapist', 'school', settings -> 'school',
        'accountType', iif(settings ->> 'developer', ?2, settings) ->> 'accountType'))
    WHERE id = ?3)";

// An address that still has to be verified isn't stored. If the account has address A and asks for
// B with verifyEmail, the verification is sent to B, A is written back, and the answer holds A
// beside the verification. Without verifyEmail, B is stored at once and the second payload is
// empty.
std::string SaveAccount(Call& call) {
    auto body = ReadBody(call, saveRequest);
    CheckMembers(body.at("accountSettings").as_object(), accountSettings, "accountSettings.");
    auto& notification = body.at("notificationSettings").as_object();
    CheckMembers(notification, notificationSettings, "notificationSettings.");

    std::string wanted(notification.at("email").as_string());
    std::string kept = *call.store.Text("SELECT notification ->> 'email' FROM account WHERE id = ?", call.account);
    std::int64_t owner = AccountWithEmail(call, wanted);
    // Saving one's own address again is no conflict, so only a different owner counts.
    if (owner && owner != call.account)
        throw Refusal(30002, "another account has this address",
                      json::serialize(json::object{{"payload", kept}, {"payload2", ""}}));
    std::string verification;
    if (body.at("verifyEmail").as_bool() && wanted != kept) {
        verification = SendVerification(call, wanted);
        notification["email"] = wanted = kept;
    }
    // The patch lays stored values over the sent ones: with 5 children allowed and 50 sent, 5
    // remains.
    call.store.Run(saveSettings, json::serialize(notification), json::serialize(body.at("accountSettings")),
                   call.account);
    return json::serialize(json::object{{"payload", wanted}, {"payload2", verification}});
}

// The account's row goes last, because the mail is found through the address in it.
std::string DeleteAccount(Call& call) {
    call.store.Run("DELETE FROM event WHERE event ->> 'userId' = ?", call.account);
    call.store.Run("DELETE FROM mail WHERE email = (SELECT notification ->> 'email' FROM account WHERE id = ?)",
                   call.account);
    call.store.Run("DELETE FROM account WHERE id = ?", call.account);
    return "{}";
}

std::string AcceptTerms(Call& call) {
    // Read for its check alone; the device isn't stored.
    ReadBody(call, {{"device", Kind::Text}});
    call.store.Run("UPDATE account SET accepted = 1 WHERE id = ?", call.account);
    return "{}";
}

std::string AcceptFurtherTerm(Call& call) {
    auto body = ReadBody(call, {{"device", Kind::Text}, {"termIdentifier", Kind::Text}});
    std::string_view term = body.at("termIdentifier").as_string();
    if (std::ranges::any_of(term, [](char letter) { return letter >= 'A' && letter <= 'Z'; }))
        throw WrongCall("termIdentifier isn't in lower case");
    // A term that is already in the list isn't added twice, so repeating the request changes
    // nothing. '$[#]' is the place behind the last item.
    if (!call.store.Number("SELECT 1 FROM account, json_each(terms) WHERE account.id = ? AND value = ?", call.account,
                           term))
        call.store.Run("UPDATE account SET terms = json_insert(terms, '$[#]', ?) WHERE id = ?", term, call.account);
    return "{}";
}
