#include "app/json_tarnuk.h"
#include "backend/assessments/evaluation.h"
#include "backend/children/subusers.h"
#include "backend/transport/under_way.h"
#include "backend/waiting/kept_file.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/storage/files.h"
#include "engine/tasks/run_on.h"
#include <sys/stat.h>

// A test lies in three files. They tell what is still to do:
//
//     request, summary, tasks ──evaluated──→ summary, tasks ──saved──→ none
//
// A test with a file that can't be read, or without its request before it is evaluated, is held back, like anything
// that the backend refuses.
// Their names begin with the child's id, and with a number behind it if another test waited already:
// "7-2_summaryData.json".

namespace {

constexpr std::string_view requestFile = "_evaluationRequest.json", summaryFile = "_summaryData.json",
                           taskFile = "_taskData.json";

struct Test {
    std::uint64_t child = 0;
    int number = 1;
    auto operator<=>(const Test&) const = default;
};

}  // namespace

static std::filesystem::path PathOf(const Test& test, std::string_view file) {
    std::string number = test.number > 1 ? "-" + std::to_string(test.number) : "";
    return PersistentFolder() / (std::to_string(test.child) + number + std::string(file));
}

template <class Record> static bool Write(const Test& test, std::string_view file, const Record& record) {
    return KeptFile::Write(PathOf(test, file), ToJson(record));
}
template <class Record> static std::optional<Record> Read(const Test& test, std::string_view file) {
    return JsonTarnuk::FromJson<Record>(KeptFile::Read(PathOf(test, file)).value_or(""));
}
static bool IsAbsent(const Test& test, std::string_view file) { return KeptFile::IsAbsent(PathOf(test, file)); }

/// By the day on which it ended; where its summary doesn't tell, by the day on which that was written.
static bool IsOld(const Test& test) {
    if (auto summary = Read<TobixMathSummaryData>(test, summaryFile))
        return WaitingFile::IsOld(summary->endDate.substr(0, 10));
    struct stat facts {};
    if (::stat(PathOf(test, summaryFile).c_str(), &facts) != 0) return IsAbsent(test, summaryFile);
    return WaitingFile::IsOld(DateTime::FromUnixTime(double(facts.st_mtime)).Text(DatePattern::Date));
}

static bool Take(const Test& test) { return KeptFile::Take(PathOf(test, summaryFile)); }

static void Delete(const Test& test) {
    for (auto file : {requestFile, summaryFile, taskFile}) KeptFile::Delete(PathOf(test, file));
}

/// All that have a file, the first of each child before its others.
static std::set<Test> WaitingTests() {
    std::set<Test> tests;
    for (auto& path : KeptFile::AllIn(PersistentFolder())) {
        std::string name = path.filename();
        size_t end = std::min(name.find('_'), name.size());
        if (!std::ranges::count(std::array{requestFile, summaryFile, taskFile}, name.substr(end))) continue;
        std::vector<std::string> numbers = Split(name.substr(0, end), '-');
        if (auto child = ReadUnsigned64(numbers[0]))
            tests.insert({*child, numbers.size() > 1 ? ReadInt(numbers[1]).value_or(1) : 1});
    }
    return tests;
}
static std::vector<Test> WaitingTests(std::uint64_t child) {
    std::vector<Test> tests;
    std::ranges::copy_if(WaitingTests(), std::back_inserter(tests), [=](auto& test) { return test.child == child; });
    return tests;
}

bool TobixMathDataStore::LocalDataExists() const { return !WaitingTests(subuser.id).empty(); }

std::vector<std::pair<std::uint64_t, int>> TobixMathDataStore::Waiting() {
    std::vector<std::pair<std::uint64_t, int>> tests;
    for (auto& test : WaitingTests()) tests.emplace_back(test.child, test.number);
    return tests;
}

void TobixMathDataStore::DeleteLocalData(std::uint64_t child) {
    for (auto& test : WaitingTests(child)) Delete(test);
}

void TobixMathDataStore::DeleteOldLocalData(const Subusers& children) {
    for (auto& test : WaitingTests())
        if (children.HasNoMore(test.child) && IsOld(test) && Take(test)) Delete(test);
}

static void Keep(const Test& test, const TobixMathEvaluationRequest& request, const TobixMathSummaryData& summary,
                 const TobixMathData& tasks) {
    Write(test, requestFile, request);
    Write(test, summaryFile, summary);
    Write(test, taskFile, tasks);
}

/// From the stage that the test has reached; a test with a request isn't evaluated yet.
static TaskOf<Outcome> Finish(Ref<Subuser> child, Test test, std::optional<TobixMathEvaluationRequest> request,
                              TobixMathSummaryData summary, TobixMathData tasks, int tries) {
    if (child->id == 0) co_return Outcome::Taken;  // nobody keeps what the demo child does
    if (request) {
        auto evaluated = co_await EvaluationTarnuk::EvaluateTobixMath(*request);
        if (!evaluated) co_return evaluated.outcome;
        summary.UpdateEval(*evaluated);
        tasks.subuserId = child->id;
        tasks.evalList = request->ToList();
        if (Write(test, summaryFile, summary) && Write(test, taskFile, tasks))
            KeptFile::Delete(PathOf(test, requestFile));
    }
    Outcome outcome = co_await child->Data.Tobix.Send(summary, tasks, tries);
    if (outcome != Outcome::Taken) co_return outcome;
    child->Save();
    child->NoteChanges();  // what the test has decided must be safe before its files go
    Delete(test);
    co_return Outcome::Taken;
}

static TaskOf<Outcome> FinishLeft(Ref<Subuser> child, Test test) {
    if (!Take(test)) co_return Outcome::HeldBack;  // another window sends it
    if (IsAbsent(test, summaryFile) || IsAbsent(test, taskFile)) {
        Delete(test);  // nothing can be made of one without the other
        co_return Outcome::Taken;
    }
    auto request = Read<TobixMathEvaluationRequest>(test, requestFile);
    auto summary = Read<TobixMathSummaryData>(test, summaryFile);
    auto tasks = Read<TobixMathData>(test, taskFile);
    bool isEvaluated = tasks && !tasks->eval.empty() && IsAbsent(test, requestFile);
    if (summary && tasks && (request || isEvaluated))
        co_return co_await Finish(child, test, request, *summary, *tasks, 1);
    if (IsOld(test)) Delete(test);
    else LogError("An assessment of child {} can't be read and is held back", test.child);
    co_return Outcome::HeldBack;
}

static TaskOf<bool> FinishAllLeft(Ref<Subuser> child) {
    for (Test test : WaitingTests(child->id)) co_await FinishLeft(child, test);
    co_return !child->Data.Tobix.LocalDataExists();
}

/// One after the other, so that none is sent twice.
template <class T> static TaskOf<T> InTurn(Ref<Subuser> child, TaskOf<T> tests) {
    co_await Until([child] { return !child->Data.Tobix.testsUnderWay; });
    UnderWay finishing(child->Data.Tobix.testsUnderWay);
    co_return co_await tests;
}

TaskOf<bool> TobixMathDataStore::EvaluateAndSaveFromFile() {
    return RunOn(&subuser, InTurn(&subuser, FinishAllLeft(&subuser)));
}

TaskOf<Outcome> TobixMathDataStore::SendAgain(int number) {
    return InTurn(&subuser, FinishLeft(&subuser, {subuser.id, number}));
}

TaskOf<bool> TobixMathDataStore::EvaluateAndSave(TobixMathEvaluationRequest request, TobixMathSummaryData summary,
                                                 TobixMathData tasks) {
    subuser.NoteChanges();  // no test is kept whose coins were lost
    std::vector<Test> waiting = WaitingTests(subuser.id);
    Test test{subuser.id, waiting.empty() ? 1 : waiting.back().number + 1};
    auto path = [test](int number) { return PathOf({test.child, number}, summaryFile); };
    test.number = KeptFile::TakeNew(test.number, 1, path);
    if (subuser.id != 0) Keep(test, request, summary, tasks);
    subuser.Settings.Ravolin().NoteTest(summary.completedGamesCount, summary.EndDate);  // nobody asks for it again
    subuser.Save();
    constexpr int tries = 1 + TarnukConstants::maxTriesForDataSending;
    return IsTaken(RunOn(&subuser, InTurn(&subuser, Finish(&subuser, test, request, summary, tasks, tries))));
}
