#pragma once
#include "app/services.h"
#include "backend/assessments/assessment_summaries.h"
#include "backend/assessments/tobix_math_data.h"
#include <optional>
#include <set>

/// Carries one run of the math assessment from scene to scene:
///
///     Instructions ── StartTest ── nine tests write scores and rows ── End ── EvaluateDataAndTransfer
class ResultManager : public TxSingleton<ResultManager> {
public:
    static constexpr ServicePolicy policy{.object = "ResultManager"};
    static ResultManager& Instance() { return instance(); }

    /// School grade and half of its year, "3-1".
    std::string Grade() const { return childGrade.value_or("2-1"); }
    void Grade(std::string_view grade) { childGrade = ConvertToShortGrade(grade); }
    int GradeInt() const;
    /// Which of three sets of items the child gets: 0 up to the second grade, 1 in the third, 2 above.
    int GradeBand() const;
    std::string Test = "Test A";  // the variant; there is only one

    // ---- the run
    void StartTest();     // for the selected child, with the grade that is set
    bool HasRun() const;  // of the selected child
    std::optional<TobixMathEvaluationRequest> evaluationRequest;
    std::optional<TobixMathSummaryData> summaryData;
    std::optional<TobixMathData> taskData;

    /// Each scene can begin anew once in a run, to be explained again.
    bool TutorialReloadable() const { return !tutorials.contains(Scenes::ActiveName()); }
    void ReloadTutorial();

    // ---- its end
    /// Pays and sends the run: once, however often the last scene is visited, and wherever the child goes meanwhile.
    void EvaluateDataAndTransfer();
    bool Publishing = false;  // it is being sent

    /// Sorts the list. 0 for an empty one.
    static float Median(std::vector<int>& values);

private:
    static std::string ConvertToShortGrade(std::string_view grade);
    Task EvaluateAndTransfer();

    std::optional<std::string> childGrade;
    std::set<std::string> tutorials;  // scenes that have begun anew
    DateTime startDate;
    bool isSent = false;

    SCENE_VALUES(ResultManager, Component)
};
