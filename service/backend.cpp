/*
 * Answers the backend's requests: key and date first, then the signature, then the route, with
 * everything from the signature on in one transaction. CheckSignature leaves its result in the
 * call, and AnswerRoute decides by it whether a route may run. A Refusal becomes an answer with
 * status 200 and an error id, while a WrongCall leaves AnswerBackend as an exception. The second
 * half checks bodies against lists of members, for the functions behind the routes.
 */
#include "backend.h"
#include "accounts.h"
#include "children.h"
#include "evaluation.h"
#include "results.h"
#include "sign_in.h"
#include "signing.h"
#include <fmt/core.h>
#include <fmt/ranges.h>

enum Who { Anyone, Account };  // an account: the request has to be signed

// The first route that fits both path and method answers, so fixed words have to stand before
// places: behind "/subuser/{}", a POST to "/subuser/create" would save a child named "create".
constexpr struct Route {
    std::string_view method, path;
    Who who;
    /// Gives the members of the answer beside those of every answer, as a JSON record.
    std::string (*answer)(Call&);
} routes[] = {
    {"POST", "/login", Anyone, Login},
    {"POST", "/login/password", Anyone, LoginWithPassword},
    {"POST", "/login/email", Anyone, LoginByEmail},
    {"GET", "/login/email", Anyone, EmailLoginStatus},
    {"GET", "/login/email/type", Anyone, AccountType},
    {"GET", "/login/external/{}", Anyone, LoginElsewhere},
    {"POST", "/login/external/{}", Anyone, ConnectLoginElsewhere},
    {"POST", "/verification/{}", Account, VerifyEmail},
    {"GET", "/verification/{}", Anyone, EmailVerificationStatus},

    {"GET", "/user", Account, LoadAccount},
    {"POST", "/user", Account, SaveAccount},
    {"DELETE", "/user", Account, DeleteAccount},
    {"POST", "/user/accept", Account, AcceptTerms},
    {"POST", "/user/accept/custom", Account, AcceptFurtherTerm},

    {"GET", "/subuser", Account, LoadChildren},
    {"POST", "/subuser/create", Account, CreateChild},
    {"POST", "/subuser/connect", Account, ConnectChild},
    {"GET", "/subuser/{}", Account, LoadChild},
    {"POST", "/subuser/{}", Account, SaveChild},
    {"DELETE", "/subuser/{}", Account, DeleteChild},
    {"GET", "/subuser/{}/garden", Account, LoadGarden},
    {"POST", "/subuser/{}/garden", Account, SaveGarden},
    {"GET", "/subuser/{}/blockbuilder", Account, LoadBlockbuilder},
    {"POST", "/subuser/{}/blockbuilder", Account, SaveBlockbuilder},

    {"GET", "/data/all/dates", Account, LoadAllDates},
    {"GET", "/data/all/{}", Account, LoadAllSummaries},
    {"GET", "/data/{}/dates", Account, LoadDates},
    {"GET", "/data/{}/{}", Account, LoadSummaries},
    {"POST", "/data/{}/{}", Account, SaveSummary},

    {"POST", "/evaluation/{}", Anyone, Evaluate},
};

// Compares piece by piece, each with its leading slash. "/data/{}/dates" fits "/data/Sipuna/dates"
// and gives the place "Sipuna". A place can't be empty, so "/subuser/" doesn't fit "/subuser/{}".
// After a failed match, places may hold what was found until then; the next call clears it.
bool Matches(std::string_view pattern, std::string_view path, std::vector<std::string>& places) {
    places.clear();
    while (!pattern.empty() && !path.empty()) {
        std::string_view expected = pattern.substr(0, pattern.find('/', 1)), part = path.substr(0, path.find('/', 1));
        if (expected == "/{}" && part.size() > 1) places.emplace_back(part.substr(1));
        else if (expected != part) return false;
        pattern.remove_prefix(expected.size());
        path.remove_prefix(part.size());
    }
    return pattern.empty() && path.empty();
}

/// What no request may lack, signed or not. The first request of a device asks for the time, so its date may be wrong.
static void CheckKeyAndDate(const Call& call, bool asksForTime) {
    if (call.Header("x-api-key") != call.service.keys.at("backendApiKey")) throw WrongCall(403, "x-api-key is wrong");
    auto date = ReadDate(call.Header("x-tx-date"), signingDate);
    if (!date) throw WrongCall(403, "x-tx-date is no date like 20240131T094512Z");
    std::time_t now = call.service.clock.Now();
    // The clocks may differ by 900 s in either direction.
    if (!asksForTime && std::abs(now - *date) > 15 * 60)
        throw WrongCall(403, fmt::format("x-tx-date is {} s away from {}", *date - now, DateText(now, signingDate)));
    if (call.method == "POST" && call.Header("content-type") != "application/json;charset=utf-8")
        throw WrongCall("Content-Type isn't application/json;charset=utf-8");
}

// Without the header it returns and leaves call.signature as it was, so routes for anyone still
// work. A malformed or wrong signature is refused on every route. Only an accepted one sets token
// and account.
static void CheckSignature(Call& call, std::string_view path) {
    const std::string& header = call.Header("x-tarnuk-auth");
    if (header.empty()) return;
    auto refuse = [&](const std::string& reason) {
        call.signature = reason;
        throw Refusal(2, reason);
    };
    auto credential = ReadCredential(header);
    if (!credential) return refuse("x-tarnuk-auth has another form");
    // The day is the first eight characters of the date: "20240131" in "20240131T094512Z".
    if (credential->day != call.Header("x-tx-date").substr(0, 8))
        return refuse("the days of credential and x-tx-date differ");
    auto device = call.store.Row("SELECT secret, account FROM device WHERE token = ?", credential->token);
    // Not refused here, because a route for anyone may still answer. A route that needs an account
    // finds none and refuses with 3.
    if (device.empty()) {
        call.signature = "unknown token";
        return;
    }
    // Computed from the request as it arrived, with the path behind the stage and the device's
    // stored secret. A change to one of these parts gives another signature.
    std::string signature = Sign({call.method, std::string(path), call.query, call.Header("host"),
                                  call.Header("x-api-key"), call.Header("x-tx-date"), call.body},
                                 device[0], call.service.keys.at("backendScope"));
    if (signature != credential->signature) return refuse("the signature is wrong");
    call.signature = "accepted";
    call.token = credential->token;
    call.account = std::stoll(device[1]);
}

// Separates an unknown path from a wrong method: PUT on "/user" fits two or more routes by path
// but none by method and gets 405, a path without a route gets 404.
static std::string AnswerRoute(Call& call, std::string_view path) {
    bool known = false;
    for (auto& route : routes) {
        if (!Matches(route.path, path, call.places)) continue;
        known = true;
        // A later route may have the same path with this method.
        if (route.method != call.method) continue;
        if (route.who == Account && call.signature == "none") throw Refusal(1, "the request isn't signed");
        if (route.who == Account && !call.account) throw Refusal(3, "no account has this token");
        return route.answer(call);
    }
    throw WrongCall(known ? 405 : 404, fmt::format("there is no {} {}", call.method, path));
}

// Puts the members behind the common ones by cutting off their opening brace: {"payload":"x"} ends
// the envelope as ,"payload":"x"} and {} as a mere }. The members therefore have to begin with the
// brace, without a space before it.
static std::string Envelope(bool success, const Call& call, const std::string& problem, std::string_view members) {
    json::array problems;
    if (!problem.empty()) problems.emplace_back(problem);
    std::string envelope = fmt::format(R"({{"success":{},"error":{},"errorId":[{}],"errorData":[])", success,
                                       json::serialize(problems), fmt::join(call.errorIds, ","));
    members.remove_prefix(1);
    if (members != "}") envelope += ",";
    return envelope += members;
}

Answer AnswerBackend(Call& call) {
    std::string_view path = std::string_view(call.path).substr(stage.size());
    CheckKeyAndDate(call, path.empty());
    // The request for the time ends here, without a signature or a transaction.
    if (path.empty()) return {200, Envelope(true, call, "", "{}")};
    Store::Transaction transaction(call.store);
    try {
        CheckSignature(call, path);
        std::string members = AnswerRoute(call, path);
        // Reached only if nothing was thrown, so a refused request commits nothing.
        transaction.Commit();
        // A route can succeed and still leave error ids in the call. The answer then reports both.
        return {200, Envelope(true, call, call.errorIds.empty() ? "" : "the token is unknown", members)};
    } catch (const Refusal& refusal) {
        call.errorIds = {refusal.id};
        return {200, Envelope(false, call, refusal.what(), refusal.members)};
    }
}

// What a body has to look like

constexpr std::string_view kindNames[] = {
    "a text",
    "a whole number",
    "a number",
    "a flag",
    "a list of texts",
    "a list of whole numbers",
    "a record",
    "a date like 2024-01-31 09:45:12",
    "empty or the JSON text of a record",
    "empty or rows below the names of their columns",
    "anything",
};

// The order of kindNames has to be that of Kind, since CheckMembers uses the kind as an index. An
// empty list passes as a list of either kind.
static bool IsKind(const json::value& value, Kind kind) {
    auto all = [&](auto is) { return value.is_array() && std::ranges::all_of(value.get_array(), is); };
    switch (kind) {
    case Kind::Text: return value.is_string();
    // The parser gives numbers beyond the signed 64-bit range as unsigned ones. 5.0 is no whole
    // number here.
    case Kind::Whole: return value.is_int64() || value.is_uint64();
    case Kind::Number: return value.is_number();
    case Kind::Flag: return value.is_bool();
    case Kind::Texts: return all([](auto& item) { return item.is_string(); });
    case Kind::Wholes: return all([](auto& item) { return item.is_int64(); });
    case Kind::Record: return value.is_object();
    case Kind::Date: return value.is_string() && ReadDate(std::string(value.get_string()));
    case Kind::JsonText: {
        boost::system::error_code error;
        // With an error code the parser doesn't throw; broken text gives null, which is no record.
        return value.is_string() && (value.get_string().empty() || json::parse(value.get_string(), error).is_object());
    }
    case Kind::Rows:
        // Only the start is looked at: the quoted name of the first column.
        return value.is_string() && (value.get_string().empty() || value.get_string().starts_with("\"subuser_id\""));
    case Kind::Anything: return true;
    }
    return false;
}

// Goes both ways: each listed member has to be there with its kind, and no other may be. A missing
// member with a number of its own is refused under that number; without one it counts as a wrong
// call, like a wrong kind. The prefix in where, such as "ticket.", shows the place in nested
// records.
void CheckMembers(const json::object& record, const Members& members, std::string_view where) {
    for (auto& member : members) {
        auto found = record.find(member.name);
        if (found == record.end() && member.missing)
            throw Refusal(member.missing, fmt::format("{}{} is missing", where, member.name));
        if (found == record.end() || !IsKind(found->value(), member.kind))
            throw WrongCall(fmt::format("{}{} isn't {}", where, member.name, kindNames[static_cast<int>(member.kind)]));
    }
    for (auto& [name, value] : record)
        if (std::ranges::none_of(members, [&](auto& member) { return member.name == name; }))
            throw WrongCall(fmt::format("{}{} isn't known", where, std::string_view(name)));
}

// The first list is taken as a copy, so the shared lists stay unchanged.
Members Joined(Members first, const Members& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// Whoever gets the record back can read the listed members without further tests, as a body that
// doesn't fit has thrown by then. Nested records are checked only for being records and need a
// CheckMembers of their own.
json::object ReadBody(const Call& call, const Members& members) {
    boost::system::error_code error;
    json::value body = json::parse(call.body, error);
    if (!body.is_object()) throw WrongCall("the body is no JSON record");
    CheckMembers(body.get_object(), members, "");
    return std::move(body.get_object());
}

// The spelling has to be exact: "ravolin" is refused.
void CheckProduct(std::string_view product) {
    for (std::string_view known : {"Ravolin", "Sipuna", "Partner", "BRELT"})
        if (product == known) return;
    throw Refusal(10004, fmt::format("\"{}\" is no product", product));
}
