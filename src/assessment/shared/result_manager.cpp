/*
 * Holds the grade and the data of one run between scenes. StartTest has to come first: it sets up
 * request, summary and rows afresh for the selected child. The tests write into them, and
 * EvaluateDataAndTransfer sends them, with Publishing raised meanwhile. HasRun compares the
 * child's id, so a run stops counting while another child is selected.
 */
#include "assessment/shared/result_manager.h"
#include "app/resources/asset_bundle.h"
#include "app/settings/build_settings.h"
#include "backend/children/subusers.h"
#include "engine/data/numbers.h"
#include <algorithm>

COMPONENT(ResultManager)

// ---- the grade

std::string ResultManager::ConvertToShortGrade(std::string_view grade) {
    // Keeps digits and hyphens from the first digit between 1 and 9 on, after adding a missing
    // half year: "Grade 3" becomes "3-1", "10-2" stays as it is, and an empty grade gives "2-1".
    std::string whole(grade), shortened;
    if (!whole.empty() && whole.find('-') == whole.npos) whole += "-1";
    for (char each : whole) {
        bool mayLead = each >= '1' && each <= '9', mayFollow = each == '0' || each == '-';
        if (mayLead || (mayFollow && !shortened.empty())) shortened += each;
    }
    return shortened.empty() ? "2-1" : shortened;
}

int ResultManager::GradeInt() const {
    std::string grade = Grade();
    return ReadInt(grade.substr(0, grade.find('-'))).value_or(0);
}

int ResultManager::GradeBand() const { return std::clamp(GradeInt() - 2, 0, 2); }

// ---- the run

void ResultManager::StartTest() {
    evaluationRequest = TobixMathEvaluationRequest{.grade = GradeInt()};
    summaryData = TobixMathSummaryData();
    taskData = TobixMathData(Subusers::ActiveChild()->id);
    startDate = DateTime::Now();
    tutorials.clear();
    isSent = false;
}

bool ResultManager::HasRun() const {
    Subuser* child = Subusers::ActiveChild();
    return child && taskData && taskData->subuserId == child->id;
}

void ResultManager::ReloadTutorial() {
    if (tutorials.insert(Scenes::ActiveName()).second) TxAssetBundle::LoadScene(Scenes::ActiveName());
}

// ---- its end

void ResultManager::EvaluateDataAndTransfer() {
    // HasRun is asked first, so a call without a run leaves isSent alone. The exchange marks the
    // run before the sending begins, so a second call starts nothing.
    if (HasRun() && !std::exchange(isSent, true)) Start(EvaluateAndTransfer());
}

Task ResultManager::EvaluateAndTransfer() {
    constexpr int reward = 300;  // coins
    // Its destructor lowers the flag however the task ends; the tests wait for that before they
    // hand over their results.
    struct Raised {
        bool& flag;
        explicit Raised(bool& flag) : flag(flag) { flag = true; }
        ~Raised() { flag = false; }
    } whileSending(Publishing);

    Subuser& child = *Subusers::ActiveChild();
    TobixMathSummaryData& summary = *summaryData;
    summary.completedGamesCount = child.StatisticsCompletedTrainingGames();
    summary.startedTrainingDays = child.StatisticsStartedTrainingDays();
    summary.grade = GradeInt();
    summary.StartDate = startDate;
    summary.EndDate = DateTime::Now();
    summary.norm = evaluationRequest->norm;
    if (const VelmorSettings* build = VelmorSettings::instance())
        summary.AppVersion = AppVersionJson{"", build->version().ToString(), build->gitHash, build->buildDate};

    child.gold += reward;
    child.Save();
    co_await child.Data.Tobix.EvaluateAndSave(*evaluationRequest, summary, *taskData);
}

// For an even count it is the mean of the two middle values: 100, 200, 300 and 400 give 250.
float ResultManager::Median(std::vector<int>& values) {
    if (values.empty()) return 0;
    std::ranges::sort(values);
    size_t middle = values.size() / 2;
    if (values.size() % 2 == 1) return float(values[middle]);
    return (float(values[middle]) + float(values[middle - 1])) * 0.5f;
}
