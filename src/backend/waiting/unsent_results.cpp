#include "backend/waiting/unsent_results.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "backend/transport/under_way.h"
#include "engine/tasks/run_on.h"

namespace {

struct Result {
    std::string kind, body;
    int refusals = 0;  // each doubles the days until the next try
};
BOOST_DESCRIBE_STRUCT(Result, (), (kind, body, refusals))

enum class Sent { Never, Perhaps, JustNow };  // a former try, whose answer was lost
enum class Outcome { Taken, Refused, NotHeard };

std::map<int, int> underWay;  // by the numbers of files

}  // namespace

/// What a question for results tells that brought none: false, or nothing when its failure may pass.
template <class Answer> static std::optional<bool> IsThereWithout(const Reply<Answer>& reply) {
    using enum ErrorTarnuk::Id;
    bool isSure = reply.refused && (reply->HasError(dataNotFound) || reply->HasError(undefined));
    return isSure ? std::optional(false) : std::nullopt;
}

/// A former try may have arrived although its answer was lost: the days on which the child played tell it. A game that
/// began in the same second on another tablet is told apart by its summary. None when nobody answers.
static TaskOf<std::optional<bool>> IsThere(Ref<Subuser> child, Result result, Sent before) {
    TarnukAPI& client = TarnukAPI::Instance();
    GameSummaryData ours = JsonTarnuk::FromJson<SentResult<GameSummaryData>>(result.body, true)->summary;
    auto dates =
        co_await client.Call(RequestTarnuk::DataLoadRequest<PlayedDate>({}, child->id, PlayedDate::identifier));
    // Of a child without results the list may be left out. Who has just sent one doesn't believe that.
    if (dates && !dates->payload && before != Sent::JustNow) co_return false;
    if (!dates || !dates->payload || !child) co_return IsThereWithout(dates);
    auto date = std::ranges::find_if(*dates->payload, [&](const PlayedDate& each) {
        return each.playedDate == ours.startDate && (ours.game.empty() || each.GameOfDay == ours.gameNumber);
    });
    if (date == dates->payload->end()) co_return false;

    auto results = co_await client.Call(RequestTarnuk::DataLoadRequest<GameSummaryData>({}, child->id, result.kind));
    if (!results || !results->payload) co_return IsThereWithout(results);
    auto factsOf = [](const GameSummaryData& each) {
        return std::tuple(each.startDate, each.endDate, each.completedGamesCount, each.gameNumber, each.accurate);
    };
    auto same = std::ranges::find(*results->payload, factsOf(ours), factsOf);
    if (same == results->payload->end()) co_return false;
    if (child) child->Data.Add(result.kind, result.body, same->id, *date);
    co_return true;
}

static TaskOf<Outcome> TryOnce(Ref<Subuser> child, Result result, Sent before) {
    if (before != Sent::Never) {
        auto isThere = co_await IsThere(child, result, before);
        if (!isThere || !child) co_return Outcome::NotHeard;
        if (*isThere) co_return Outcome::Taken;
    }
    auto reply =
        co_await TarnukAPI::Instance().Call(RequestTarnuk::DataSaveRequest({result.body}, child->id, result.kind));
    if (reply && child) child->Data.Add(result.kind, result.body, reply->payload, reply->payload2);
    co_return reply ? Outcome::Taken : reply.refused ? Outcome::Refused : Outcome::NotHeard;
}

static TaskOf<bool> TryOften(Ref<Subuser> child, Result result, std::optional<WaitingFile> file, int tries) {
    if (child->id == 0) co_return true;  // nobody keeps what the demo child does
    UnderWay sending(underWay[file ? file->number : 0]);
    for (int i = 0; i < tries; i++) {
        if (i > 0) co_await Seconds(5);
        // Without a file, nobody knows whether a former run has sent it.
        Sent before = i > 0 ? Sent::JustNow : file ? Sent::Never : Sent::Perhaps;
        if (co_await TryOnce(child, result, before) != Outcome::Taken) continue;
        if (file) file->Delete();
        co_return true;
    }
    co_return false;
}

TaskOf<bool> UnsentResults::Send(Ref<Subuser> child, std::string kind, std::string body) {
    Result result{std::move(kind), std::move(body)};
    WaitingFile file = WaitingFile::ForNextResult(child->id);
    if (child->id != 0) file.Write(ToJson(result));
    return RunOn(child, TryOften(child, std::move(result), file, TarnukConstants::maxTriesForDataSending + 1));
}

TaskOf<bool> UnsentResults::SendUnkept(Ref<Subuser> child, std::string kind, std::string body, int tries) {
    return RunOn(child, TryOften(child, {std::move(kind), std::move(body)}, {}, tries));
}

Task UnsentResults::SendAgain(std::vector<Ref<Subuser>> children) {
    for (auto& file : WaitingFile::All()) {
        auto child = std::ranges::find_if(children, [&](auto& each) { return each && each->id == file.child; });
        if (child == children.end()) {
            if (TarnukAPI::Instance().Subusers->HasNoMore(file.child) && file.IsOld() && file.Take()) file.Delete();
            continue;
        }
        if (!file.IsResult() || underWay[file.number] || !file.Take()) continue;
        auto result = JsonTarnuk::FromJson<Result>(file.Read().value_or(""));
        bool isRefused = !result || result->refusals;
        if (isRefused && file.IsOld()) file.Delete();
        else if (result && std::abs(WaitingFile::DaysSince(file.since)) >= (1 << result->refusals) - 1) {
            UnderWay sending(underWay[file.number]);
            Outcome outcome = co_await TryOnce(*child, *result, Sent::Perhaps);
            if (outcome == Outcome::Taken) file.Delete();
            if (outcome != Outcome::Refused || !*child) continue;
            result->refusals++;
            file.Write(ToJson(*result));
        }
    }
}
