/*
 * Takes the scores of an evaluation over into the summary of the test, and converts the detailed
 * scores between the struct Raw and the JSON text raw when a summary is written or read.
 */
#include "backend/assessments/assessment_summaries.h"
#include "app/json_tarnuk.h"

// Grade, norm, testLead and what the base holds stay as the test has set them.
void TobixMathSummaryData::UpdateEval(const TobixMathSummaryData& evaluated) {
    basalNumber = evaluated.basalNumber;
    complexNumber = evaluated.complexNumber;
    calculation = evaluated.calculation;
    workingMemory = evaluated.workingMemory;
    lowerInterval = evaluated.lowerInterval;
    score = evaluated.score;
    upperInterval = evaluated.upperInterval;
    Raw = evaluated.Raw;
}

void TobixMathSummaryData::BeforeWriting() {
    SummaryData::BeforeWriting();
    // Without Raw, a text that was read earlier stays as it is instead of being emptied.
    if (Raw) raw = ToJson(*Raw);
}
void TobixMathSummaryData::AfterReading() {
    SummaryData::AfterReading();
    Raw = JsonTarnuk::FromJson<RawData>(raw);
}

void TobixDeuSummaryData::UpdateEval(const TobixDeuSummaryData& evaluated) {
    vorlaeufer = evaluated.vorlaeufer;
    silben = evaluated.silben;
    laut = evaluated.laut;
    vokal = evaluated.vokal;
    pgk = evaluated.pgk;
    lesen = evaluated.lesen;
    schreiben = evaluated.schreiben;
    Raw = evaluated.Raw;
    skippedLesenSchreiben = evaluated.skippedLesenSchreiben;
}

void TobixDeuSummaryData::BeforeWriting() {
    SummaryData::BeforeWriting();
    if (Raw) raw = ToJson(*Raw);
}
void TobixDeuSummaryData::AfterReading() {
    SummaryData::AfterReading();
    Raw = JsonTarnuk::FromJson<RawData>(raw);
}
