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

std::map<int, int> underWay;  // by the numbers of files

}  // namespace

/// What a question for results tells that brought none: there are none, or nobody knows.
template <class Answer> static std::optional<Outcome> Without(const Reply<Answer>& reply) {
    using enum ErrorTarnuk::Id;
    if (reply.refused && (reply->HasError(dataNotFound) || reply->HasError(undefined))) return {};
    return OutcomeOf(reply) == Outcome::Failed ? Outcome::Failed : Outcome::Unclear;
}

/// A former try may have arrived although its answer was lost: the days on which the child played tell it. A game that
/// began in the same second on another tablet is told apart by its summary. None: it isn't there.
static TaskOf<std::optional<Outcome>> Find(Ref<Subuser> child, Result result, Sent before) {
    TarnukAPI& client = TarnukAPI::Instance();
    GameSummaryData ours = JsonTarnuk::FromJson<SentResult<GameSummaryData>>(result.body, true)->summary;
    auto dates =
        co_await client.Call(RequestTarnuk::DataLoadRequest<PlayedDate>({}, child->id, PlayedDate::identifier));
    // Of a child without results the list may be left out. Who has just sent one doesn't believe that.
    if (dates && !dates->payload && before != Sent::JustNow) co_return {};
    if (!dates || !dates->payload || !child) co_return Without(dates);
    auto date = std::ranges::find_if(*dates->payload, [&](const PlayedDate& each) {
        return each.playedDate == ours.startDate && (ours.game.empty() || each.GameOfDay == ours.gameNumber);
    });
    if (date == dates->payload->end()) co_return {};

    auto results = co_await client.Call(RequestTarnuk::DataLoadRequest<GameSummaryData>({}, child->id, result.kind));
    if (!results || !results->payload) co_return Without(results);
    auto factsOf = [](const GameSummaryData& each) {
        return std::tuple(each.startDate, each.endDate, each.completedGamesCount, each.gameNumber, each.accurate);
    };
    auto same = std::ranges::find(*results->payload, factsOf(ours), factsOf);
    if (same == results->payload->end()) co_return {};
    if (child) child->Data.Add(result.kind, result.body, same->id, *date);
    co_return Outcome::Taken;
}

static TaskOf<Outcome> TryOnce(Ref<Subuser> child, Result result, Sent before) {
    if (before != Sent::Never) {
        auto found = co_await Find(child, result, before);
        if (found) co_return *found;
        if (!child) co_return Outcome::Unclear;
    }
    auto reply =
        co_await TarnukAPI::Instance().Call(RequestTarnuk::DataSaveRequest({result.body}, child->id, result.kind));
    if (reply && child) child->Data.Add(result.kind, result.body, reply->payload, reply->payload2);
    co_return OutcomeOf(reply);
}

static TaskOf<Outcome> TryOften(Ref<Subuser> child, Result result, std::optional<WaitingFile> file, int tries) {
    Outcome outcome = Outcome::Taken;
    if (child->id == 0) co_return outcome;  // nobody keeps what the demo child does
    UnderWay sending(underWay[file ? file->number : 0]);
    for (int i = 0; i < tries; i++) {
        if (i > 0) co_await Seconds(5);
        // Without a file, nobody knows whether a former run has sent it.
        Sent before = i > 0 ? Sent::JustNow : file ? Sent::Never : Sent::Perhaps;
        outcome = co_await TryOnce(child, result, before);
        if (outcome != Outcome::Taken) continue;
        if (file) file->Delete();
        break;
    }
    co_return outcome;
}

TaskOf<bool> UnsentResults::Send(Ref<Subuser> child, std::string kind, std::string body) {
    Result result{std::move(kind), std::move(body)};
    WaitingFile file = WaitingFile::ForNextResult(child->id);
    if (child->id != 0) file.Write(ToJson(result));
    constexpr int tries = TarnukConstants::maxTriesForDataSending + 1;
    return IsTaken(RunOn(child, TryOften(child, std::move(result), file, tries)));
}

TaskOf<Outcome> UnsentResults::SendUnkept(Ref<Subuser> child, std::string kind, std::string body, int tries) {
    return RunOn(child, TryOften(child, {std::move(kind), std::move(body)}, {}, tries));
}

TaskOf<Outcome> UnsentResults::SendAgain(Ref<Subuser> child, WaitingFile file) {
    if (!file.IsResult()) co_return Outcome::HeldBack;
    if (underWay[file.number]) co_return Outcome::Unclear;  // it is being tried
    if (!file.Take()) co_return Outcome::HeldBack;
    auto result = JsonTarnuk::FromJson<Result>(file.Read().value_or(""));
    bool isRefused = !result || result->refusals;
    if (isRefused && file.IsOld()) {
        file.Delete();
        co_return Outcome::HeldBack;
    }
    bool isDue = result && std::abs(WaitingFile::DaysSince(file.since)) >= (1 << result->refusals) - 1;
    if (!isDue) co_return Outcome::HeldBack;

    UnderWay sending(underWay[file.number]);
    Outcome outcome = co_await TryOnce(child, *result, Sent::Perhaps);
    if (outcome == Outcome::Taken) file.Delete();
    if (outcome == Outcome::HeldBack && child) {
        result->refusals++;
        file.Write(ToJson(*result));
    }
    co_return outcome;
}
