/*
 * Builds a random assessment result, times its conversion to JSON, tries to read it back and saves
 * it for the first child. MadeUpSummary fills the scores, and MadeUpTasks fills the tables, each a
 * row of column names followed by rows of values. The two travel together as a DataSaveRequest for
 * the JSON, but go to the save as separate arguments. The public coroutine at the end drives all
 * of this and is the only part that touches the account.
 */
#include "devtools/self_test.h"
#include "app/settings/device.h"
#include "app/texts/texts.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "engine/random.h"

namespace devtools::self_test {

struct DataSaveRequest {
    TobixMathSummaryData summary;
    TobixMathData data;
};
// Boost.Describe looks the members up through the struct's own namespace, so this has to stand
// beside DataSaveRequest. A member left out of the list stays invisible to code that walks the
// description.
BOOST_DESCRIBE_STRUCT(DataSaveRequest, (), (summary, data))

namespace {

constexpr int grade = 4;

int Number(int first, int last) { return Random().Inclusive(first, last); }
bool Coin() { return Random().Index(2) == 0; }
const char* Either(const char* one, const char* other) { return Coin() ? one : other; }
std::string Item(int first, int last) { return std::to_string(Number(first, last)) + Either(" Number", " Dots"); }

/// The columns that all tables have, then a test's own.
MixedRow Names(const MixedRow& own = {}) {
    // Row fills these nine columns by position, so a change of order or number here needs the same
    // change there. The same holds for the extra names in MadeUpTasks and the extra values in
    // AddRound.
    MixedRow names{"platform",        "grade",         "language",           "taskDateTime",    "taskId",
                   "correctResponse", "givenResponse", "responseWasCorrect", "reactionTimeInMs"};
    names.insert(names.end(), own.begin(), own.end());
    return names;
}

MixedRow Row(int taskId, MixedValue correct, MixedValue given, const MixedRow& own = {}) {
    std::string language = LocManTextManager::currentLanguageShortPrefix();
    // Whether the response was correct is a coin's throw, independent of the two responses: equal
    // ones may well be marked wrong.
    MixedRow row{ThisDevice::platform, grade, language, DateTime::Now(), taskId, correct, given, Coin(),
                 Number(1000, 4999)};
    row.insert(row.end(), own.begin(), own.end());
    return row;
}

void AddRound(TobixMathData& data, int i) {
    auto box = [] { return Either("Box Left", "Box Right"); };
    auto side = [] { return Either("Item Left", "Item Right"); };
    auto equal = [] { return Either("Equal", "Unequal"); };
    auto area = [] { return Either("Area includes Dot", "Area does not include Dot"); };
    const std::string emptyGrid(47, '0');

    data.rzList.push_back(Row(i, box(), box()));
    data.zaList.push_back(Row(i, Number(0, 9), Number(0, 9), {Either("True", "False")}));
    data.mvList.push_back(Row(i, side(), side(), {Item(0, 9), Item(0, 9)}));
    data.zvList.push_back(Row(i, Number(1, 299), Number(1, 299)));
    std::string calculation = fmt::format("{} + X = {}", Number(100, 199), Number(200, 299));
    data.reList.push_back(Row(i, Number(100, 199), Number(100, 199), {calculation, "Addition"}));
    data.ztList.push_back(Row(i, equal(), equal(), {Number(1, 9), Item(1, 14)}));
    data.zsList.push_back(Row(i, Number(0, 100), Number(0, 100)));
    // This table gets two rows a round, one for each task type, both with the same task id; 100
    // rounds make 200 rows below the names.
    data.msList.push_back(Row(i, area(), area(), {"Dot in Area", Number(2, 7), Number(2, 7)}));
    data.msList.push_back(Row(i, emptyGrid, emptyGrid, {"Reproduce", Number(2, 7), Number(2, 7)}));
    std::string numberRow = fmt::format("{},X,{}", Number(100, 199), Number(100, 199));
    data.fzList.push_back(Row(i, Number(0, 99), Number(0, 99), {numberRow}));
}

TobixMathData MadeUpTasks() {
    TobixMathData data;
    data.rzList = data.zvList = data.zsList = {Names()};
    data.zaList = {Names({"simultaneousRecognition"})};
    data.mvList = {Names({"leftItem", "rightItem"})};
    data.reList = {Names({"calculation", "type"})};
    data.ztList = {Names({"targetNumber", "presentedBlock"})};
    data.msList = {Names({"taskType", "rows", "columns"})};
    data.fzList = {Names({"numberRow"})};
    // The limit is drawn anew before each round, so there are at least 100 rounds and at most 200.
    // The names must already be in place, as AddRound only appends.
    for (int i = 0; i < Number(100, 200); i++) AddRound(data, i);

    MixedRow names{"subuser_id", "platform", "land", "grade", "date"};
    MixedRow row{Number(10000, 999999), "Mobile", "Germany", grade, "2019-11-30"};
    // Names and values grow in step, so each score stands under its own column, such as
    // "test5FillScore".
    for (const char* test : {"1", "2", "3Mixed", "3Symbolic", "4", "5Addition", "5Subtraction", "5Multiplication",
                             "5Fill", "6", "7", "8", "9"}) {
        names.push_back(fmt::format("test{}Score", test));
        row.push_back(Random().Float(0, 10));
    }
    data.evalList = {names, row};
    return data;
}

TobixMathSummaryData MadeUpSummary() {
    TobixMathSummaryData summary;
    summary.grade = grade;
    summary.norm = TobixMathEvaluationRequest::NormPlatform::Mobile;
    summary.StartDate = summary.EndDate = DateTime::Now();
    summary.completedGamesCount = Number(0, 100);
    summary.startedTrainingDays = Number(0, 100);
    summary.AppVersion = AppVersionJson{"Ravolin", "5.2.1", "839345b9f", "2019-11-07 02:10"};

    TobixMathScores& raw = summary.Raw.emplace();
    NormValueWithIntervals& whole = raw.tobixScore;
    std::vector<float*> scores{&summary.calculation,      &summary.score,
                               &summary.basalNumber,      &summary.complexNumber,
                               &summary.lowerInterval,    &summary.upperInterval,
                               &summary.workingMemory,    &whole.tScoreLower,
                               &whole.tScoreUpper,        &whole.percentileRankLower,
                               &whole.percentileRankUpper};
    using Members = boost::describe::describe_members<TobixMathScores, boost::describe::mod_public>;
    // Gathers pointers to both values of each described public member, so a new score is filled
    // without a change here. Each such member has to bind to NormValue&; the bounds that only
    // NormValueWithIntervals has are listed by hand above.
    boost::mp11::mp_for_each<Members>([&](auto member) {
        NormValue& value = raw.*member.pointer;
        scores.insert(scores.end(), {&value.percentileRank, &value.tScore});
    });
    // Each value is drawn by itself, so a lower bound may exceed its upper one. The pointers lead
    // into `summary` and are used up before it is returned.
    for (float* score : scores) *score = float(Number(0, 100));
    return summary;
}

/// One to five times.
std::string TimeSerialization(const DataSaveRequest& request) {
    for (int round = 0;; round++) {
        Stopwatch watch;
        watch.Start();
        std::string json = ToJson(request);
        Log("Time to Serialize: {}", Clock::Milliseconds(watch.Seconds()));
        // Drawn anew each round: the first ends the loop one time in five, and the fifth is sure
        // to, since 4 is the largest draw.
        if (round >= Number(0, 4)) return json;
    }
}

}  // namespace
}  // namespace devtools::self_test

TaskOf<bool> TxDeveloperModeTobixErrorTest::GenerateRandomTobixTestAndSerializeAndDeserialize() {
    using namespace devtools::self_test;
    // Lets the caller go on first, because making up, writing and reading the result then run in
    // one go without another pause.
    co_await NextFrame();
    DataSaveRequest request{MadeUpSummary(), MadeUpTasks()};
    if (!JsonTarnuk::FromJson<TobixMathData>(TimeSerialization(request))) {
        // A failed reading is only noted: the result is still sent, and the returned value speaks
        // of the sending alone.
        LogError("Failed");
        error = true;
    }

    // The account needs at least one child here; making sure of that is left to the caller.
    Subuser& child = TarnukAPI::Instance().Subusers->Item(0);
    Log("SENDING TOBIX test for kid {} ...", child.name);
    bool wasSent = co_await child.Data.Tobix.Save(request.summary, request.data);
    Log("{}", wasSent ? "NO ERROR" : "FAILED");
    Log("DONE");
    co_return wasSent;
}
