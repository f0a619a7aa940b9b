/*
 * Lays out the raw scores of an assessment as a row of names and a row of values, and converts the
 * math request's enums to names and back around writing and reading.
 */
#include "backend/assessments/evaluation_request.h"

// The day on which the list is made, which can be later than that of the test if the evaluation
// had to wait.
static std::string TodayText() { return DateTime::Today().Text(DatePattern::Date); }

std::vector<MixedRow> TobixMathEvaluationRequest::ToList() const {
    // Both rows must keep the same order and length, as a value belongs to the name at its
    // position. The member half isn't listed.
    return {{"platform", "land", "grade", "date", "test1Score", "test2Score", "test3MixedScore", "test3SymbolicScore",
             "test4Score", "test5AdditionScore", "test5SubtractionScore", "test5MultiplicationScore", "test5FillScore",
             "test6Score", "test7Score", "test8Score", "test9Score"},
            {norm, land, grade, TodayText(), test1Score, test2Score, test3MixedScore, test3SymbolicScore, test4Score,
             test5AdditionScore, test5SubtractionScore, test5MultiplicationScore, test5FillScore, test6Score,
             test7Score, test8Score, test9Score}};
}

void TobixMathEvaluationRequest::BeforeWriting() {
    normPlatform = EnumName(norm);
    normLand = EnumName(land);
}

void TobixMathEvaluationRequest::AfterReading() {
    // A name that is missing or unknown leaves the value that the member already has.
    norm = EnumFromName<NormPlatform>(normPlatform).value_or(norm);
    land = EnumFromName<NormLand>(normLand).value_or(land);
}

std::vector<MixedRow> TobixDeuEvaluationRequest::ToList() const {
    return {{"grade", "testType", "date", "ReaktionMedian", "SilbenEff", "LautEff", "VokalEff", "PGKEff", "LesenScore",
             "SchreibenScore"},
            {grade, testType, TodayText(), reaktionMedian, silbenEff, lautEff, vokalEff, pgkEff, lesenScore,
             schreibenScore}};
}
