/*
 * Holds the results of math and reading assessments: flat scores, from which the training mode is
 * chosen, and detailed ones in a nested struct. The answer of an evaluation has the same type as
 * the summary of the test, and UpdateEval copies its scores over. The detailed scores travel as
 * JSON text inside the summary, so BeforeWriting has to run before a summary is written and
 * AfterReading after it is read.
 */
#pragma once
#include "backend/assessments/evaluation_request.h"
#include "backend/results/summary_data.h"

/// A score among those of 100 children of the same age.
struct NormValue {
    float tScore = 0, percentileRank = 0;
};
// A member added to the struct has to be added to this list too, or code that walks the
// description passes over it.
BOOST_DESCRIBE_STRUCT(NormValue, (), (tScore, percentileRank))

struct NormValueWithIntervals : NormValue {
    float tScoreLower = 0, tScoreUpper = 0, percentileRankLower = 0, percentileRankUpper = 0;
};
// The base is named in its own list, and its two members are described there, not again here.
BOOST_DESCRIBE_STRUCT(NormValueWithIntervals, (NormValue),
                      (tScoreLower, tScoreUpper, percentileRankLower, percentileRankUpper))

/// All scores of a math assessment.
struct TobixMathScores {
    NormValue test1, test2, test3Mixed, test3Symbolic, test4, test5Addition, test5Subtraction, test5Multiplication,
        test5Fill, test6, test7, test8, test9, basalNumber, complexNumber, calculation, workingMemory;
    NormValueWithIntervals tobixScore;
};
BOOST_DESCRIBE_STRUCT(TobixMathScores, (),
                      (test1, test2, test3Mixed, test3Symbolic, test4, test5Addition, test5Subtraction,
                       test5Multiplication, test5Fill, test6, test7, test8, test9, basalNumber, complexNumber,
                       calculation, workingMemory, tobixScore))

struct TobixMathSummaryData : SummaryData {
    static constexpr const char* identifier = "tobixmath";
    using RawData = TobixMathScores;

    int grade = 0;
    // At 0 these fall into the lowest band, so UpdateEval has to run before the store's BeforeSave
    // picks a training mode from them.
    float basalNumber = 0, complexNumber = 0, calculation = 0, workingMemory = 0;
    float lowerInterval = 0, score = 0, upperInterval = 0;
    TobixMathEvaluationRequest::NormPlatform norm{};
    std::optional<RawData> Raw;
    std::string raw;  // the same as it travels
    std::string testLead;

    /// Takes over what the evaluation says.
    void UpdateEval(const TobixMathSummaryData& evaluated);

    void BeforeWriting();
    void AfterReading();
};
// Raw is left out on purpose of the format: its content is in raw once BeforeWriting has run.
BOOST_DESCRIBE_STRUCT(TobixMathSummaryData, (SummaryData),
                      (grade, basalNumber, complexNumber, calculation, workingMemory, lowerInterval, score,
                       upperInterval, norm, raw, testLead))

struct PercentileRank {
    float percentileRank = 0;
};
BOOST_DESCRIBE_STRUCT(PercentileRank, (), (percentileRank))

/// All scores of a reading assessment.
struct TobixDeuScores {
    PercentileRank vorlauefer, silben, laut, vokal, pgk, lesen, schreiben;
};
BOOST_DESCRIBE_STRUCT(TobixDeuScores, (), (vorlauefer, silben, laut, vokal, pgk, lesen, schreiben))

struct TobixDeuSummaryData : SummaryData {
    static constexpr const char* identifier = "tobixdeu";
    using RawData = TobixDeuScores;

    int grade = 0;
    // Only lesen and schreiben choose the training mode; left at 0, both count as below 25 and
    // give Kombiniert.
    float vorlaeufer = 0, silben = 0, laut = 0, vokal = 0, pgk = 0, lesen = 0, schreiben = 0;
    bool skippedLesenSchreiben = false;
    std::optional<RawData> Raw;
    std::string raw;
    std::string testLead;

    /// Takes over what the evaluation says.
    void UpdateEval(const TobixDeuSummaryData& evaluated);

    void BeforeWriting();
    void AfterReading();
};
BOOST_DESCRIBE_STRUCT(TobixDeuSummaryData, (SummaryData),
                      (grade, vorlaeufer, silben, laut, vokal, pgk, lesen, schreiben, skippedLesenSchreiben, raw,
                       testLead))
