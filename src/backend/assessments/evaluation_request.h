#pragma once
#include "engine/data/mixed_value.h"
#include <boost/describe.hpp>

/// The raw scores of a math assessment, to be compared with those of other children.
struct TobixMathEvaluationRequest {
    enum class NormPlatform { Mobile, Computer };
    enum class NormLand { Germany };

    NormPlatform norm = NormPlatform::Mobile;
    NormLand land = NormLand::Germany;
    std::string normPlatform, normLand;  // their names, on the wire
    int grade = 0, half = 0;             // school grade, half of the school year
    float test1Score = 0, test2Score = 0, test3MixedScore = 0, test3SymbolicScore = 0, test4Score = 0;
    float test5AdditionScore = 0, test5SubtractionScore = 0, test5MultiplicationScore = 0, test5FillScore = 0;
    float test6Score = 0, test7Score = 0, test8Score = 0, test9Score = 0;

    /// The request as two rows, names first, to be kept with the tasks of the test.
    std::vector<MixedRow> ToList() const;

    void BeforeWriting();
    void AfterReading();
};
BOOST_DESCRIBE_ENUM(TobixMathEvaluationRequest::NormPlatform, Mobile, Computer)
BOOST_DESCRIBE_ENUM(TobixMathEvaluationRequest::NormLand, Germany)
BOOST_DESCRIBE_STRUCT(TobixMathEvaluationRequest, (),
                      (norm, normPlatform, land, normLand, grade, half, test1Score, test2Score, test3MixedScore,
                       test3SymbolicScore, test4Score, test5AdditionScore, test5SubtractionScore,
                       test5MultiplicationScore, test5FillScore, test6Score, test7Score, test8Score, test9Score))

/// The same of a reading assessment.
struct TobixDeuEvaluationRequest {
    int grade = 0;
    std::string testType;
    float reaktionMedian = 0, silbenEff = 0, lautEff = 0, vokalEff = 0, pgkEff = 0, lesenScore = 0, schreibenScore = 0;
    bool skippedLesenSchreiben = false;

    std::vector<MixedRow> ToList() const;
};
BOOST_DESCRIBE_STRUCT(TobixDeuEvaluationRequest, (),
                      (grade, testType, reaktionMedian, silbenEff, lautEff, vokalEff, pgkEff, lesenScore,
                       schreibenScore, skippedLesenSchreiben))
