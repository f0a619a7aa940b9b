#include "results.h"
#include "backend.h"
#include "children.h"
#include <fmt/core.h>

static const Members everySummary = {
    {"id", Kind::Whole},
    {"subuserId", Kind::Whole},
    {"day", Kind::Whole},
    {"completedGamesCount", Kind::Whole},
    {"startedTrainingDays", Kind::Whole},
    {"appVersion", Kind::JsonText},
    {"startDate", Kind::Date},
    {"endDate", Kind::Date},
    {"additionalData", Kind::JsonText},
};
static const Members gameSummary = {
    {"game", Kind::Text},        {"gameNumber", Kind::Whole}, {"count", Kind::Whole},       {"accurate", Kind::Whole},
    {"startLevel", Kind::Whole}, {"endLevel", Kind::Whole},   {"gamesPerDay", Kind::Whole},
};

static const Members coinHunt = {
    {"earnedCoins", Kind::Whole},
    {"additionCorrect", Kind::Whole},
    {"additionWrong", Kind::Whole},
    {"subtractionCorrect", Kind::Whole},
    {"subtractionWrong", Kind::Whole},
    {"rowCorrect", Kind::Whole},
    {"rowWrong", Kind::Whole},
    {"averageReactionTimeCorrect", Kind::Whole},
    {"averageReactionTimeWrong", Kind::Whole},
};
static const Members mathAssessment = {
    {"grade", Kind::Whole},        {"basalNumber", Kind::Number},   {"complexNumber", Kind::Number},
    {"calculation", Kind::Number}, {"workingMemory", Kind::Number}, {"lowerInterval", Kind::Number},
    {"score", Kind::Number},       {"upperInterval", Kind::Number}, {"norm", Kind::Whole},
    {"raw", Kind::JsonText},       {"testLead", Kind::Text},
};
static const Members readingAssessment = {
    {"grade", Kind::Whole},  {"vorlaeufer", Kind::Number}, {"silben", Kind::Number},
    {"laut", Kind::Number},  {"vokal", Kind::Number},      {"pgk", Kind::Number},
    {"lesen", Kind::Number}, {"schreiben", Kind::Number},  {"skippedLesenSchreiben", Kind::Flag},
    {"raw", Kind::JsonText}, {"testLead", Kind::Text},
};

// `played` describes the day in the child's calendar; without it the summary marks none.
static const struct SummaryKind {
    std::string_view identifier;
    const char* played;
    Members members;
} kinds[] = {
    {"ravolin", "Ravolin", gameSummary},        {"sipuna", "Sipuna", gameSummary},
    {"nubbetmath", "GoldnubbetMath", coinHunt}, {"tobixmath", "TobixMathTest", mathAssessment},
    {"tobixdeu", nullptr, readingAssessment},   {"brelt", nullptr, {{"taskName", Kind::Text}}},
};

static const SummaryKind& KindCalled(std::string_view identifier) {
    for (auto& kind : kinds)
        if (kind.identifier == identifier) return kind;
    throw Refusal(50001, fmt::format("there is no data called {}", identifier));
}
static const SummaryKind& KindInPath(const Call& call) { return KindCalled(call.places.back()); }

/// The rows of a game are one text; those of the math assessment a record of ten.
static void CheckRows(const json::value& data) {
    static const Members tables = {
        {"rz", Kind::Rows}, {"za", Kind::Rows}, {"mv", Kind::Rows}, {"zv", Kind::Rows}, {"re", Kind::Rows},
        {"zt", Kind::Rows}, {"zs", Kind::Rows}, {"ms", Kind::Rows}, {"fz", Kind::Rows}, {"eval", Kind::Rows},
    };
    if (data.is_object()) CheckMembers(data.get_object(), tables, "data.");
    else CheckMembers({{"data", data}}, {{"data", Kind::Rows}}, "");
}

// The records outside a range of ids, as a JSON list.
constexpr const char* summaries = R"(
    SELECT json_group_array(json_set(summary, '$.id', id, '$.subuserId', child))
    FROM (SELECT * FROM summary WHERE child = ? AND (id < ? OR id > ?) AND kind = ? ORDER BY id))";
constexpr const char* playedDates = R"(
    SELECT json_group_array(json_object(
        'id', id, 'subuserId', child, 'day', day, 'playedDate', playedDate, 'description', description))
    FROM (SELECT * FROM playedDate WHERE child = ? AND (id < ? OR id > ?) ORDER BY id))";

constexpr const char* countGame = R"(
    UPDATE child SET playedGamesCount = playedGamesCount + 1, lastPlayedDate = max(lastPlayedDate, ?) WHERE id = ?)";

static std::string WithoutBrackets(const std::string& list) { return list.substr(1, list.size() - 2); }

/// Marks the day in the child's calendar, and gives its record. However late a summary comes in, it counts for the day
/// on which the child played.
static std::string MarkDay(Call& call, std::int64_t child, std::string description, const json::object& summary) {
    if (summary.contains("game")) {
        description += fmt::format(";{};{}", std::string_view(summary.at("game").as_string()),
                                   summary.at("gameNumber").as_int64());
        call.store.Run(countGame, summary.at("endDate").as_string(), child);
    }
    call.store.Run("INSERT INTO playedDate (child, day, playedDate, description) VALUES (?, ?, ?, ?)", child,
                   summary.at("startedTrainingDays").as_int64(), summary.at("startDate").as_string(), description);
    return WithoutBrackets(*call.store.Text(playedDates, child, 0, call.store.LastId() - 1));
}

std::string SaveSummary(Call& call) {
    auto& kind = KindInPath(call);
    std::int64_t child = ChildInPath(call, 50001);
    json::object body = ReadBody(call, {{"summary", Kind::Record}, {"data", Kind::Anything}});
    json::object& summary = body.at("summary").as_object();
    CheckMembers(summary, Joined(everySummary, kind.members), "summary.");
    CheckRows(body.at("data"));

    call.store.Run("INSERT INTO summary (child, kind, summary, data) VALUES (?1, ?2, ?3 -> 'summary', ?3 ->> 'data')",
                   child, kind.identifier, call.body);
    std::string payload = fmt::format(R"({{"payload":{})", call.store.LastId());
    if (kind.played) payload += R"(,"payload2":)" + MarkDay(call, child, kind.played, summary);
    return payload + "}";
}

void KeepSummary(Call& call, std::int64_t child, std::string_view kind, const json::object& summary,
                 std::string_view data) {
    call.store.Run("INSERT INTO summary (child, kind, summary, data) VALUES (?, ?, ?, ?)", child, kind,
                   json::serialize(summary), data);
    if (const char* played = KindCalled(kind).played) MarkDay(call, child, played, summary);
}

// Loading

struct Range {
    std::int64_t child, first, last;
};

static std::vector<std::int64_t> Ids(const Call& call, const std::string& name) {
    std::vector<std::int64_t> ids;
    std::string_view text = call.Query(name);
    while (!text.empty()) {
        std::string_view number = text.substr(0, text.find(','));
        if (number.empty() || number.size() > 18 || !std::ranges::all_of(number, isdigit))
            throw WrongCall(fmt::format("{} is no list of ids", name));
        ids.push_back(std::stoll(std::string(number)));
        text.remove_prefix(std::min(text.size(), number.size() + 1));
    }
    return ids;
}

/// The child in the path, and what the device holds of it.
static std::vector<Range> OneRange(Call& call) {
    auto first = Ids(call, "firstId"), last = Ids(call, "lastId");
    if (first.size() > 1 || first.size() != last.size()) throw WrongCall("firstId and lastId come together");
    std::int64_t child = ChildInPath(call, 50001);
    return {first.empty() ? Range{child, 0, 0} : Range{child, first[0], last[0]}};
}

/// The same for as many children as the query names.
static std::vector<Range> AllRanges(Call& call) {
    auto children = Ids(call, "subuserIds"), first = Ids(call, "firstIds"), last = Ids(call, "lastIds");
    if (children.empty() || children.size() != first.size() || children.size() != last.size())
        throw WrongCall("subuserIds, firstIds and lastIds aren't lists of the same length");
    std::vector<Range> ranges;
    // A child that was deleted on another device is no reason to keep the others' results back.
    for (std::size_t i = 0; i < children.size(); i++)
        if (call.store.Number("SELECT 1 FROM seen WHERE viewer = ? AND child = ?", call.account, children[i]))
            ranges.push_back({children[i], first[i], last[i]});
    return ranges;
}

template <class... Values>
static std::string Load(Call& call, const std::vector<Range>& ranges, const char* records, const Values&... values) {
    std::string payload;
    for (auto& range : ranges) {
        std::string found = WithoutBrackets(*call.store.Text(records, range.child, range.first, range.last, values...));
        if (!payload.empty() && !found.empty()) payload += ",";
        payload += found;
    }
    return "{\"payload\":[" + payload + "]}";
}

std::string LoadSummaries(Call& call) { return Load(call, OneRange(call), summaries, KindInPath(call).identifier); }
std::string LoadAllSummaries(Call& call) { return Load(call, AllRanges(call), summaries, KindInPath(call).identifier); }
std::string LoadDates(Call& call) { return Load(call, OneRange(call), playedDates); }
std::string LoadAllDates(Call& call) { return Load(call, AllRanges(call), playedDates); }
