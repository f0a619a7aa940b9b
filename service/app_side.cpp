/*
 * Sorts the app's requests by path and method, and answers those that aren't for the backend:
 * shared files, tracking events and helpdesk tickets. Events and tickets have to bring their own
 * key or token, which is checked before the body is read. Each is then stored in a transaction of
 * its own. What can't be answered is thrown as a WrongCall with its status.
 */
#include "app_side.h"
#include "backend.h"
#include "digest.h"
#include "files.h"
#include <fmt/core.h>

/// The file server gives what lies below the folder "files".
static Answer ReadSharedFile(Call& call) {
    // Normalized before the test, so that the test sees where the path really leads:
    // "/files/a/../b" becomes "files/b", while "/files/../b" becomes "b" and gets a 404.
    std::filesystem::path file = std::filesystem::path(call.path.substr(1)).lexically_normal();
    if (!file.string().starts_with("files/") || !is_regular_file(call.service.folder / file))
        throw WrongCall(404, "there is no such file");
    return {200, ReadFile(call.service.folder / file),
            file.extension() == ".json" ? "application/json" : "text/plain;charset=utf-8"};
}

static const Members everyEvent = {
    {"datetimeDevice", Kind::Date}, {"datetimeUtc", Kind::Date}, {"userId", Kind::Whole},
    {"email", Kind::Text},          {"subuserId", Kind::Whole},  {"appVersion", Kind::Text},
    {"appGitHash", Kind::Text},     {"appLanguage", Kind::Text}, {"osType", Kind::Text},
};
static const Members journeyEvent = {
    {"maxSubuserDay", Kind::Whole},
    {"eventName", Kind::Text},
    {"eventValue1", Kind::Text},
    {"eventValue2", Kind::Text},
};
static const Members exceptionEvent = {{"exception", Kind::Text}, {"stacktrace", Kind::Text}};

static Answer TakeEvent(Call& call) {
    if (call.Header("x-api-key") != call.service.keys.at("trackingApiKey")) throw WrongCall(403, "x-api-key is wrong");
    const std::string& name = call.places[0];
    if (name != "UserJourney" && name != "Exceptions") throw WrongCall(404, "there is no such event");
    // Checked against the common members and those of this event. A member of the other event is
    // refused as unknown.
    ReadBody(call, Joined(everyEvent, name == "UserJourney" ? journeyEvent : exceptionEvent));
    Store::Transaction transaction(call.store);
    // The body is stored as it came, so DeleteAccount can find the events of an account by the
    // userId inside.
    call.store.Run("INSERT INTO event (name, event) VALUES (?, ?)", name, call.body);
    transaction.Commit();
    return {200, "{}"};
}

static Answer TakeTicket(Call& call) {
    std::string signer = call.service.keys.at("helpdeskEmail") + "/token:" + call.service.keys.at("helpdeskToken");
    if (call.Header("authorization") != "Basic " + Base64(signer))
        throw WrongCall(401, "the address or token is wrong");
    json::object ticket = ReadBody(call, {{"ticket", Kind::Record}}).at("ticket").as_object();
    CheckMembers(ticket, {{"subject", Kind::Text}, {"comment", Kind::Record}}, "ticket.");
    json::object& comment = ticket.at("comment").as_object();
    CheckMembers(comment, {{"body", Kind::Text}}, "ticket.comment.");
    Store::Transaction transaction(call.store);
    call.store.Run("INSERT INTO ticket (subject, body) VALUES (?, ?)", ticket.at("subject").as_string(),
                   comment.at("body").as_string());
    // Taken right after the insert, before another one could change it.
    std::int64_t id = call.store.LastId();
    transaction.Commit();
    return {201, fmt::format(R"({{"ticket":{{"id":{}}}}})", id)};
}

Answer AnswerApp(Call& call) {
    // The slash is part of the test, or a path that merely begins with the same letters would go
    // to the backend.
    if (call.path == stage || call.path.starts_with(std::string(stage) + "/")) return AnswerBackend(call);
    if (call.method == "GET") return ReadSharedFile(call);
    // Matches also fills call.places, from which TakeEvent takes the name of the event.
    if (call.method == "POST" && Matches("/tracking/prod/{}", call.path, call.places)) return TakeEvent(call);
    if (call.method == "POST" && call.path == "/api/v2/tickets.json") return TakeTicket(call);
    throw WrongCall(404, fmt::format("there is no {} {}", call.method, call.path));
}
