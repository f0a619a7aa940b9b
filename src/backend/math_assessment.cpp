#include "backend/evaluation.h"
#include "backend/json_tarnuk.h"
#include "backend/subusers.h"
#include "backend/under_way.h"
#include "engine/data/numbers.h"
#include "engine/log.h"
#include "engine/storage/files.h"
#include "engine/tasks/run_on.h"

// A test lies in three files, each named after the child. They tell what is still to do:
//
//     request, summary, tasks ──evaluated──→ summary, tasks ──saved──→ none

constexpr const char *requestFile = "_evaluationRequest.json", *summaryFile = "_summaryData.json", *taskFile = "_taskData.json";

static std::filesystem::path PathOf(std::uint64_t child, const char* file) {
    return PersistentFolder() / (std::to_string(child) + file);
}

/// A failure is only logged: the test is sent all the same.
template <class Record> static bool Write(std::uint64_t child, const char* file, const Record& record) {
    try {
        WriteFile(PathOf(child, file), ToJson(record), Readers::OnlyUser);
        return true;
    } catch (const FileError& error) {
        LogError(error.what());
        return false;
    }
}

template <class Record> static std::optional<Record> Read(std::uint64_t child, const char* file) {
    try {
        return JsonTarnuk::FromJson<Record>(ReadFile(PathOf(child, file)).value_or(""));
    } catch (const FileError& error) {
        LogError(error.what());
        return {};
    }
}

bool TobixMathDataStore::LocalDataExists() const {
    return std::filesystem::exists(PathOf(subuser.id, summaryFile)) || std::filesystem::exists(PathOf(subuser.id, taskFile));
}

void TobixMathDataStore::DeleteLocalData(std::uint64_t child) {
    for (auto* file : {requestFile, summaryFile, taskFile}) DeleteFile(PathOf(child, file));
}

void TobixMathDataStore::DeleteOldLocalData(const Subusers& children) {
    std::error_code none;
    for (auto& entry : std::filesystem::directory_iterator(PersistentFolder(), none)) {
        std::string name = entry.path().filename();
        auto child = ReadUnsigned64(name.substr(0, name.find('_')));
        if (!child || !name.ends_with(summaryFile) || children.Find(*child)) continue;
        auto test = Read<TobixMathSummaryData>(*child, summaryFile);
        if (!test || WaitingFile::IsOld(test->endDate.substr(0, 10))) DeleteLocalData(*child);
    }
}

/// From the stage that the test has reached; a test with a request isn't evaluated yet.
static TaskOf<bool> Finish(Ref<Subuser> child, std::optional<TobixMathEvaluationRequest> request,
                           TobixMathSummaryData summary, TobixMathData tasks, int tries) {
    if (request) {
        auto evaluated = co_await EvaluationTarnuk::EvaluateTobixMath(*request);
        if (!evaluated) co_return false;
        summary.UpdateEval(*evaluated);
        tasks.subuserId = child->id;
        tasks.evalList = request->ToList();
        if (Write(child->id, summaryFile, summary) && Write(child->id, taskFile, tasks)) DeleteFile(PathOf(child->id, requestFile));
    }
    if (!co_await child->Data.Tobix.Save(summary, tasks, tries)) co_return false;
    child->Save();
    child->NoteChanges();    // what the test has decided must be safe before its files go
    TobixMathDataStore::DeleteLocalData(child->id);
    co_return true;
}

static TaskOf<bool> FinishLeft(Ref<Subuser> child) {
    auto summary = Read<TobixMathSummaryData>(child->id, summaryFile);
    auto tasks = Read<TobixMathData>(child->id, taskFile);
    if (summary && tasks)
        co_return co_await Finish(child, Read<TobixMathEvaluationRequest>(child->id, requestFile), *summary, *tasks, 1);
    TobixMathDataStore::DeleteLocalData(child->id);    // nothing can be made of one without the other
    co_return false;
}

static TaskOf<bool> FinishNew(Ref<Subuser> child, TobixMathEvaluationRequest request, TobixMathSummaryData summary,
                              TobixMathData tasks) {
    if (child->id == 0) co_return true;
    if (child->Data.Tobix.LocalDataExists()) co_await FinishLeft(child);
    Write(child->id, requestFile, request);
    Write(child->id, summaryFile, summary);
    Write(child->id, taskFile, tasks);
    co_return co_await Finish(child, request, summary, tasks, 1 + TarnukConstants::maxTriesForDataSending);
}

/// There is one set of files, so tests are finished one after the other.
static TaskOf<bool> InTurn(Ref<Subuser> child, TaskOf<bool> test) {
    co_await Until([child] { return !child->Data.Tobix.testsUnderWay; });
    UnderWay finishing(child->Data.Tobix.testsUnderWay);
    co_return co_await test;
}

TaskOf<bool> TobixMathDataStore::EvaluateAndSaveFromFile() { return RunOn(&subuser, InTurn(&subuser, FinishLeft(&subuser))); }

TaskOf<bool> TobixMathDataStore::EvaluateAndSave(TobixMathEvaluationRequest request, TobixMathSummaryData summary,
                                                 TobixMathData tasks) {
    subuser.Settings.Ravolin().NoteTest(summary.completedGamesCount, summary.EndDate);    // nobody asks for it again
    subuser.Save();
    return RunOn(&subuser, InTurn(&subuser, FinishNew(&subuser, request, summary, tasks)));
}
