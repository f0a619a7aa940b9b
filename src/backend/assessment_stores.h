#pragma once
#include "backend/assessment_summaries.h"
#include "backend/data_store.h"
#include "backend/tobix_math_data.h"

/// Math assessments. Each decides what the child trains from now on.
class TobixMathDataStore : public DataStore<TobixMathSummaryData> {
public:
    using DataStore::DataStore;
    using DataStore::Save;
    TaskOf<bool> Save(TobixMathSummaryData summary, const TobixMathData& tasks);

private:
    void BeforeSave(const TobixMathSummaryData& summary) override;
};

/// Reading assessments, likewise.
class TobixDeuDataStore : public DataStore<TobixDeuSummaryData> {
public:
    using DataStore::DataStore;

private:
    void BeforeSave(const TobixDeuSummaryData& summary) override;
};
