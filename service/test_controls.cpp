/*
 * Lets tests watch and steer the running service: its log, its planned misbehaviour, its clock,
 * its accounts and its mails. Wishes arrive as JSON in the body. An account is first made in the
 * ordinary way and then shaped by direct updates, so a test can begin in a state that would take
 * long to reach. Making an account and changing a child each run in one transaction, so a wish
 * that fails halfway leaves no trace in the database.
 */
#include "test_controls.h"
#include "accounts.h"
#include "digest.h"
#include "pages.h"
#include "past.h"
#include "sign_in.h"
#include <fmt/core.h>

static json::object ReadWish(const Call& call) { return json::parse(call.body).as_object(); }

Answer ShowRequests(Call& call) {
    const std::string& after = call.Query("after");
    // Without "after" the log is asked from 0.
    return {200, call.service.log.Json(after.empty() ? 0 : std::stoll(after))};
}

Answer ForgetRequests(Call& call) {
    call.service.log.Clear();
    return {200, "{}"};
}

Answer SetBehaviour(Call& call) {
    // Hands over the service's own time, the same clock by which AnswerToApp later looks for a
    // fitting behaviour.
    call.service.behaviours.Set(json::parse(call.body), call.service.clock.Now());
    return {200, "{}"};
}

Answer SetTime(Call& call) {
    json::object wish = ReadWish(call);
    ServiceClock& clock = call.service.clock;
    // "now" wins if both are given; without it "ahead" is required.
    if (auto now = wish.if_contains("now")) {
        auto date = ReadDate(std::string(now->as_string()));
        if (!date) throw WrongCall("now is no date like 2024-01-31 09:45:12");
        // The clock may be ahead already, so only the difference is added: 100 ahead, showing 5000
        // and wished to show 5600, it becomes 700 ahead.
        clock.SetAhead(clock.Ahead() + static_cast<double>(*date - clock.Now()));
    } else {
        // Replaces the former lead instead of adding to it.
        clock.SetAhead(wish.at("ahead").to_number<double>());
    }
    return {200, fmt::format(R"({{"now":"{}"}})", DateText(clock.Now()))};
}

// Accounts and children, as a school, another device or a long time would have left them

/// A record inside a text: the editions' settings are JSON texts inside a JSON text.
static std::string Packed(const json::object& record) {
    json::object packed;
    // Only objects directly inside the record become texts: {"a":{"b":1},"c":2} turns into
    // {"a":"{\"b\":1}","c":2}. Lists, numbers and texts stay as they are.
    for (auto& [name, value] : record) packed[name] = value.is_object() ? json::value(json::serialize(value)) : value;
    return json::serialize(packed);
}

// Sets the wished columns one by one. Callers hold a transaction, so that an unknown name takes
// back those already set.
static void Change(Call& call, std::int64_t child, const json::object& wish) {
    if (!call.store.Number("SELECT 1 FROM child WHERE id = ?", child)) throw WrongCall(404, "there is no such child");
    for (auto& [name, value] : wish) {
        std::string_view column = name;
        // No column: it is handled after all the others, wherever it stands in the wish.
        if (column == "past") continue;
        // A column's name can't be bound to a "?" and has to go into the statement's text. So only
        // names that the table really has get there, and not the primary key.
        if (!call.store.Number("SELECT 1 FROM pragma_table_info('child') WHERE name = ? AND pk = 0", column))
            throw WrongCall(fmt::format("a child has no {}", column));
        // A number is bound as text too; the type of an INTEGER column turns "5" back into 5.
        std::string text = value.is_string() ? std::string(value.get_string()) : json::serialize(value);
        if (column == "gameSettings" && value.is_object()) text = Packed(value.get_object());
        // What isn't named of the school's settings stays.
        std::string set = column == "school" ? "json_patch(school, ?)" : "?";
        call.store.Run(fmt::format("UPDATE child SET {} = {} WHERE id = ?", column, set), text, child);
    }
    if (auto* past = wish.if_contains("past")) AddPast(call, child, past->as_object());
}

// Applies the members in the order in which the wish has them. Each account also gets a "qr"
// entry, whose token is given back as "accessToken".
json::object MakeAccountAsWished(Call& call, const json::object& wish) {
    std::int64_t account = NewAccount(call);
    std::string accessToken = NewKey(64);
    call.store.Run("INSERT INTO access VALUES ('qr', ?, ?)", accessToken, account);
    json::array children;
    for (auto& [name, value] : wish) {
        if (name == "email") SetEmail(call, account, value.as_string());
        else if (name == "password")
            call.store.Run("UPDATE account SET password = ? WHERE id = ?", HidePassword(value.as_string()), account);
        else if (name == "oldLogin")
            call.store.Run("INSERT INTO access VALUES ('old', ?, ?)", value.as_string(), account);
        else if (name == "accepted")
            call.store.Run("UPDATE account SET accepted = ? WHERE id = ?", value.as_bool(), account);
        else if (name == "settings")
            call.store.Run("UPDATE account SET settings = json_patch(settings, ?) WHERE id = ?", json::serialize(value),
                           account);
        else if (name == "children")
            for (auto& child : value.as_array()) {
                // A complete child with plain values comes first, so the wish needs to name only
                // what differs.
                call.store.Run(
                    "INSERT INTO child (account, name, icon, gender, product) VALUES (?, 'Mia', 1, 0, 'Ravolin')",
                    account);
                // The id is noted before Change runs, which may insert rows of its own and so move
                // LastId.
                children.emplace_back(call.store.LastId());
                Change(call, call.store.LastId(), child.as_object());
            }
        else throw WrongCall(fmt::format("an account has no {}", std::string_view(name)));
    }
    // Asked only after the loop, so "settings" may stand before or after "children". A JSON true
    // reads as 1. A code that the wish gave to a child is kept.
    if (call.store.Number("SELECT settings ->> 'school' FROM account WHERE id = ?", account) == 1)
        for (auto& child : children)
            call.store.Run("UPDATE child SET connectCode = ? WHERE id = ? AND connectCode = ''", NewKey(10),
                           child.as_int64());
    // NewDevice gives a JSON text; parsed, the pair becomes an object in the answer and not a text
    // inside it.
    return {{"id", account},
            {"deviceToken", json::parse(NewDevice(call, account))},
            {"accessToken", accessToken},
            {"children", children}};
}

Answer MakeAccount(Call& call) {
    Store::Transaction transaction(call.store);
    json::object made = MakeAccountAsWished(call, ReadWish(call));
    transaction.Commit();
    return {200, json::serialize(made)};
}

// json() puts stored JSON texts in as records; without it they would appear as quoted texts.
// "gameSettings" stays a text. SQLite has no booleans, hence the detour of "accepted" over 'true'
// and 'false'.
constexpr const char* everything = R"(
        SELECT json_object('id', id, 'settings', json(settings), 'notification', json(notification),
            'accepted', json(iif(accepted, 'true', 'false')), 'terms', json(terms), 'children',
            (SELECT json_group_array(json_object('id', id, 'name', name, 'icon', icon, 'gender', gender, 'day', day, 'gold', gold,
                'playedGamesCount', playedGamesCount, 'gameSettings', gameSettings, 'lastPlayedDate', lastPlayedDate,
                'developer', developer, 'badgeList', json(badgeList), 'garden', garden, 'blockbuilder', blockbuilder, 'pin', pin,
                'school', json(school), 'tobixStoryData', tobixStoryData, 'connectCode', connectCode,
                'summaries', (SELECT json_group_array(json_object('id', id, 'kind', kind, 'summary', json(summary), 'data', data))
                    FROM summary WHERE child = child.id),
                'playedDates', (SELECT json_group_array(json_object('id', id, 'day', day, 'playedDate', playedDate, 'description', description))
                    FROM playedDate WHERE child = child.id)))
             FROM child WHERE account = account.id))
        FROM account WHERE id = ?)";

Answer ShowAccount(Call& call) {
    // Only for the lock, which keeps other transactions out while reading. Nothing was changed, so
    // the rollback at the end loses nothing.
    Store::Transaction transaction(call.store);
    // The id is bound as the path's text; SQLite turns it into a number to compare it with the
    // key.
    auto text = call.store.Text(everything, call.places[0]);
    if (!text) throw WrongCall(404, "there is no such account");
    return {200, *text};
}

Answer ChangeChild(Call& call) {
    Store::Transaction transaction(call.store);
    Change(call, std::stoll(call.places[0]), ReadWish(call));
    transaction.Commit();
    return {200, "{}"};
}

// A function of its own so that the transaction has ended, and its lock is free, before OpenMail
// is called.
static std::optional<std::string> NewestMail(Store& store) {
    Store::Transaction transaction(store);
    return store.Text("SELECT id FROM mail WHERE NOT opened ORDER BY sent DESC");
}

Answer OpenNewestMail(Call& call) {
    auto mail = NewestMail(call.store);
    if (mail) {
        // Puts the id where OpenMail takes it from, in place of a part of the path.
        call.places = {*mail};
        OpenMail(call);
    }
    // No unopened mail is no failure: the answer is then {"opened":false}.
    return {200, fmt::format(R"({{"opened":{}}})", mail.has_value())};
}
