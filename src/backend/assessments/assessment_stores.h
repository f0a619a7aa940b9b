#pragma once
#include "backend/assessments/assessment_summaries.h"
#include "backend/assessments/tobix_math_data.h"
#include "backend/results/data_store.h"
#include "backend/waiting/outcome.h"

class Subusers;

/// Math assessments. Each decides what the child trains from now on.
class TobixMathDataStore : public DataStore<TobixMathSummaryData> {
public:
    using DataStore::DataStore;
    TaskOf<bool> Save(TobixMathSummaryData summary, TobixMathData tasks);
    TaskOf<Outcome> Send(TobixMathSummaryData summary, TobixMathData tasks, int tries);

    /// At the end of a test: lets the backend compare its scores and saves it with what comes out. Everything lies in
    /// files until that has succeeded.
    TaskOf<bool> EvaluateAndSave(TobixMathEvaluationRequest request, TobixMathSummaryData summary, TobixMathData tasks);
    TaskOf<bool> EvaluateAndSaveFromFile();  // whatever is left, each test once
    bool LocalDataExists() const;
    static std::vector<std::pair<std::uint64_t, int>> Waiting();  // of all children: whose each is, and its number
    TaskOf<Outcome> SendAgain(int number);
    static void DeleteLocalData(std::uint64_t child);
    static void DeleteOldLocalData(const Subusers& children);  // of others than these
    int testsUnderWay = 0;

private:
    void BeforeSave(const TobixMathSummaryData& test) override;
};

/// Reading assessments, likewise.
class TobixDeuDataStore : public DataStore<TobixDeuSummaryData> {
public:
    using DataStore::DataStore;
    bool LocalDataExists() const;  // a summary or tasks of this child lie in the persistent folder

private:
    void BeforeSave(const TobixDeuSummaryData& test) override;
};
