#include "backend/waiting/unsent_results.h"
#include "backend/transport/client.h"
#include "backend/transport/under_way.h"
#include "engine/tasks/run_on.h"

namespace {

struct Result {
    std::string kind, body;
    int refusals = 0;  // each doubles the days until the next try
};
BOOST_DESCRIBE_STRUCT(Result, (), (kind, body, refusals))

enum class Outcome { Taken, Refused, NotHeard };

std::map<int, int> underWay;  // by the numbers of files

}  // namespace

static TaskOf<Outcome> TryOnce(Ref<Subuser> child, Result result) {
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
        if (co_await TryOnce(child, result) != Outcome::Taken) continue;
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
            if (file.IsOld()) file.Delete();
            continue;
        }
        if (!file.number || underWay[file.number]) continue;
        auto result = JsonTarnuk::FromJson<Result>(file.Read().value_or(""));
        bool isRefused = !result || result->refusals;
        if (isRefused && file.IsOld()) file.Delete();
        else if (result && WaitingFile::DaysSince(file.since) >= (1 << result->refusals) - 1) {
            UnderWay sending(underWay[file.number]);
            Outcome outcome = co_await TryOnce(*child, *result);
            if (outcome == Outcome::Taken) file.Delete();
            if (outcome != Outcome::Refused) continue;
            result->refusals++;
            file.Write(ToJson(*result));
        }
    }
}
