#include "results.h"
#include "backend.h"
#include "children.h"
#include <fmt/core.h>
#include <span>

static const Members everySummary = {
    {"id", Kind::Whole},           {"subuserId", Kind::Whole},  {"day", Kind::Whole},     {"completedGamesCount", Kind::Whole},
    {"startedTrainingDays", Kind::Whole}, {"appVersion", Kind::JsonText}, {"startDate", Kind::Date}, {"endDate", Kind::Date},
    {"additionalData", Kind::JsonText},
};
static const Members gameSummary = {
    {"game", Kind::Text},        {"gameNumber", Kind::Whole}, {"count", Kind::Whole},       {"accurate", Kind::Whole},
    {"startLevel", Kind::Whole}, {"endLevel", Kind::Whole},   {"gamesPerDay", Kind::Whole},
};

// `played` describes the day in the child's calendar; without it the summary marks none.
static const struct SummaryKind {
    std::string_view identifier;
    const char* played;
    Members members;
} kinds[] = {
    {"ravolin", "Ravolin", gameSummary},
    {"sipuna", "Sipuna", gameSummary},
    {"brelt", nullptr, {{"taskName", Kind::Text}}},
    {"nubbetmath", "GoldnubbetMath",
     {{"earnedCoins", Kind::Whole}, {"additionCorrect", Kind::Whole}, {"additionWrong", Kind::Whole},
      {"subtractionCorrect", Kind::Whole}, {"subtractionWrong", Kind::Whole}, {"rowCorrect", Kind::Whole},
      {"rowWrong", Kind::Whole}, {"averageReactionTimeCorrect", Kind::Whole}, {"averageReactionTimeWrong", Kind::Whole}}},
    {"tobixmath", "TobixMathTest",
     {{"grade", Kind::Whole}, {"basalNumber", Kind::Number}, {"complexNumber", Kind::Number}, {"calculation", Kind::Number},
      {"workingMemory", Kind::Number}, {"lowerInterval", Kind::Number}, {"score", Kind::Number}, {"upperInterval", Kind::Number},
      {"norm", Kind::Whole}, {"raw", Kind::JsonText}, {"testLead", Kind::Text}}},
    {"tobixdeu", nullptr,
     {{"grade", Kind::Whole}, {"vorlaeufer", Kind::Number}, {"silben", Kind::Number}, {"laut", Kind::Number},
      {"vokal", Kind::Number}, {"pgk", Kind::Number}, {"lesen", Kind::Number}, {"schreiben", Kind::Number},
      {"skippedLesenSchreiben", Kind::Flag}, {"raw", Kind::JsonText}, {"testLead", Kind::Text}}},
};

static const SummaryKind& KindInPath(const Call& call) {
    for (auto& kind : kinds)
        if (kind.identifier == call.places.back()) return kind;
    throw Refusal(50001, fmt::format("there is no data called {}", call.places.back()));
}

/// The rows of a game are one text; those of the math assessment a record of ten.
static void CheckRows(const json::value& data) {
    auto check = [](const json::value& rows, std::string_view where) {
        if (!rows.is_string()) throw WrongCall(fmt::format("{} is no text", where));
        if (!rows.get_string().empty() && !rows.get_string().starts_with("\"subuser_id\""))
            throw WrongCall(fmt::format("{} doesn't begin with the names of its columns", where));
    };
    if (!data.is_object()) return check(data, "data");
    for (auto name : {"rz", "za", "mv", "zv", "re", "zt", "zs", "ms", "fz", "eval"})
        check(data.get_object().contains(name) ? data.get_object().at(name) : json::value(), fmt::format("data.{}", name));
}

std::string SaveSummary(Call& call) {
    auto& kind = KindInPath(call);
    std::int64_t child = ChildInPath(call, 50001);
    boost::system::error_code error;
    json::value body = json::parse(call.body, error);
    if (!body.is_object() || body.get_object().size() != 2 || !body.get_object().contains("summary") ||
        !body.get_object().contains("data") || !body.get_object().at("summary").is_object())
        throw WrongCall("the body isn't {\"summary\": a record, \"data\": rows}");
    Members members = everySummary;
    members.insert(members.end(), kind.members.begin(), kind.members.end());
    json::object& summary = body.get_object().at("summary").get_object();
    CheckMembers(summary, members, "summary.");
    CheckRows(body.get_object().at("data"));

    call.store.Run("INSERT INTO summary (child, kind, summary, data) VALUES (?1, ?2, ?3 -> 'summary', ?3 ->> 'data')", child,
                   kind.identifier, call.body);
    std::int64_t id = call.store.LastId();
    if (!kind.played) return fmt::format("{{\"payload\":{}}}", id);

    std::string description = kind.played;
    if (summary.contains("game")) {
        description += fmt::format(";{};{}", std::string_view(summary.at("game").as_string()), summary.at("gameNumber").as_int64());
        call.store.Run("UPDATE child SET playedGamesCount = playedGamesCount + 1, lastPlayedDate = max(lastPlayedDate, ?) WHERE id = ?",
                       summary.at("endDate").as_string(), child);
    }
    // However late it comes in, it counts for the day on which the child played.
    call.store.Run("INSERT INTO playedDate (child, day, playedDate, description) VALUES (?, ?, ?, ?)", child,
                   summary.at("startedTrainingDays").as_int64(), summary.at("startDate").as_string(), description);
    return *call.store.Text(R"(SELECT json_object('payload', ?1, 'payload2', json_object('id', id, 'subuserId', child, 'day', day,
        'playedDate', playedDate, 'description', description)) FROM playedDate WHERE id = ?2)", id, call.store.LastId());
}

// Loading

struct Range {
    std::int64_t child, first, last;
};

/// One child, or with the path "/data/all/…" as many as the lists in the query name.
static std::vector<Range> Ranges(Call& call, bool all) {
    auto numbers = [&](const std::string& name) {
        std::vector<std::int64_t> list;
        std::string_view text = call.Query(name);
        while (!text.empty()) {
            std::string_view number = text.substr(0, text.find(','));
            if (number.empty() || number.size() > 18 || !std::ranges::all_of(number, isdigit))
                throw WrongCall(fmt::format("{} is no list of ids", name));
            list.push_back(std::stoll(std::string(number)));
            text.remove_prefix(std::min(text.size(), number.size() + 1));
        }
        return list;
    };
    if (!all) {
        auto first = numbers("firstId"), last = numbers("lastId");
        if (first.size() > 1 || first.size() != last.size()) throw WrongCall("firstId and lastId come together");
        std::int64_t child = ChildInPath(call, 50001);
        return {first.empty() ? Range{child, 0, 0} : Range{child, first[0], last[0]}};
    }
    auto children = numbers("subuserIds"), first = numbers("firstIds"), last = numbers("lastIds");
    if (children.empty() || children.size() != first.size() || children.size() != last.size())
        throw WrongCall("subuserIds, firstIds and lastIds aren't lists of the same length");
    std::vector<Range> ranges;
    // A child that was deleted on another device is no reason to keep the others' results back.
    for (std::size_t i = 0; i < children.size(); i++)
        if (call.store.Number("SELECT 1 FROM seen WHERE viewer = ? AND child = ?", call.account, children[i]))
            ranges.push_back({children[i], first[i], last[i]});
    return ranges;
}

static std::string Payload(const std::vector<Range>& ranges, auto list) {
    std::string records;
    for (auto& range : ranges) {
        std::string found = list(range);  // "[...]"
        if (found.size() > 2) records += (records.empty() ? "" : ",") + found.substr(1, found.size() - 2);
    }
    return "{\"payload\":[" + records + "]}";
}

static std::string Summaries(Call& call, bool all) {
    auto& kind = KindInPath(call);
    return Payload(Ranges(call, all), [&](const Range& range) {
        return *call.store.Text(R"(SELECT json_group_array(json_set(summary, '$.id', id, '$.subuserId', child)) FROM
            (SELECT * FROM summary WHERE child = ? AND kind = ? AND (id < ? OR id > ?) ORDER BY id))",
            range.child, kind.identifier, range.first, range.last);
    });
}

static std::string Dates(Call& call, bool all) {
    return Payload(Ranges(call, all), [&](const Range& range) {
        return *call.store.Text(R"(SELECT json_group_array(json_object('id', id, 'subuserId', child, 'day', day,
            'playedDate', playedDate, 'description', description)) FROM
            (SELECT * FROM playedDate WHERE child = ? AND (id < ? OR id > ?) ORDER BY id))", range.child, range.first, range.last);
    });
}

std::string LoadSummaries(Call& call) { return Summaries(call, false); }
std::string LoadAllSummaries(Call& call) { return Summaries(call, true); }
std::string LoadDates(Call& call) { return Dates(call, false); }
std::string LoadAllDates(Call& call) { return Dates(call, true); }
