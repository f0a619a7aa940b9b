/*
 * Plays the math assessment from the instructions to the closing box and checks what the service
 * then holds. WholeRun goes through the chain of scenes and leaves it to each test how the child
 * behaves in them: answering mostly right, or not at all. The stored tables are turned back into
 * rows, from which the scores are worked out a second time, apart from the app's own code except
 * for the median. Further tests cover a lost connection, a killed app, an end without a run, and
 * how the grade is found and shortened.
 */
#include "battery_test.h"
#include "flow/game_catalogue.h"

namespace {

using Table = std::vector<std::map<std::string, std::string>>;

/// The rows of test items as the service has them, each cell by the name of its column.
Table TestRows(const boost::json::value& text) {
    auto lines = Lines(Replace(text.as_string(), "\"", ""));
    auto columns = Split(lines.at(0), ';');
    Table rows;
    for (auto& line : std::span(lines).subspan(1)) {
        std::map<std::string, std::string> row;
        // A row with more cells than the heading line makes at() throw, so a broken table can't
        // pass unnoticed.
        for (size_t i = 0; auto& cell : Split(line, ';')) row[columns.at(i++)] = cell;
        if (!row["taskId"].starts_with('B')) rows.push_back(row);
    }
    return rows;
}

// Takes the rows by value, so the caller's table stays whole and can be filtered again by another
// column. A column that the rows lack throws instead of matching nothing.
Table Where(Table rows, const std::string& column, const std::string& value) {
    std::erase_if(rows, [&](auto& row) { return row.at(column) != value; });
    return rows;
}
float Right(const Table& rows) { return float(Where(rows, "responseWasCorrect", "True").size()); }
// The median time of the right answers, divided by their number and by the number of rows: 1200 ms
// with 15 right of 20 gives 1200 / 15 / 20 = 4, so lower is better. It needs at least one right
// answer. The result is compared with ==, and another order of the divisions could round
// differently.
float TimeScore(const Table& rows) {
    std::vector<int> times;
    for (auto& row : Where(rows, "responseWasCorrect", "True")) times.push_back(std::stoi(row.at("reactionTimeInMs")));
    return ResultManager::Median(times) / Right(rows) / float(rows.size());
}

boost::json::value TablesOf(const boost::json::value& result) {
    auto& data = result.at("data");
    return data.is_string() ? ParseJson(data.as_string()) : data;
}

struct WholeRun : BatteryTest {
    // With a grade from the school the instructions don't ask for one, so the run gets past them
    // without a choice.
    WholeRun() { Child().schoolSettings.tobix24mGrade = 3; }

    /// Up to the closing box. `play` gets the child through a test.
    void GoThrough(const std::function<void()>& play) {
        auto chain = TxGames::GetScenesForSceneChain(TxGames::TxrEvaluation, true);
        // The instructions, nine tests and the end.
        REQUIRE(chain.size() == 11);
        TxGameManager::StartGame(chain);
        for (auto& scene : chain) {
            // HasEnded only says that a transition is going on. Without waiting for the last one
            // to finish, the next scene would count as ended before it was played.
            Await([&] { return Scenes::ActiveName() == scene && !HasEnded(); });
            if (scene == "Instructions") PlayUntil(HasEnded);
            else if (scene != "End") play();
        }
        Await([] { return Scenes::Find("thanks"); });
    }
    void SignInAgain() {
        auto& device = account.at("deviceToken");
        REQUIRE(
            Wait(client().Login({device.at("token").as_string().c_str(), device.at("secret").as_string().c_str()})));
        REQUIRE(Wait(client().User->Load()));
        REQUIRE(Wait(TarnukApiExtensions::LoadSubusersAndAllData()));
        client().Subusers->SelectActive(0);
    }
};

}  // namespace

TEST_CASE("every score of a run can be worked out again from the rows that the service holds") {
    WholeRun child;
    child.GoThrough([&] { child.PlayUntil(child.HasEnded, 80); });
    // Copied now, because the run is gone once the closing box is confirmed.
    TobixMathEvaluationRequest scores = *child.Results().evaluationRequest;
    // Opening the end a second time must neither pay nor send again: below there are 300 gold and
    // one summary.
    child.Open("End");  // once more, as from the pause menu
    child.Await([] { return Scenes::Find("thanks"); });
    child.Press("ok");
    CHECK_FALSE(child.Results().HasRun());

    auto stored = child.Stored();
    CHECK(stored.at("gold") == 300);
    REQUIRE(stored.at("summaries").as_array().size() == 1);
    CHECK(stored.at("summaries").at(0).at("summary").at("grade") == 3);
    auto tables = TablesOf(stored.at("summaries").at(0));
    CHECK(Lines(tables.at("eval").as_string()).size() == 2);
    std::map<std::string, Table> rows;
    for (auto [test, count] : std::map<std::string, size_t>{{"rz", 20},
                                                            {"za", 18},
                                                            {"mv", 48},
                                                            {"zv", 8},
                                                            {"re", 22},
                                                            {"zt", 140},
                                                            {"zs", 23},
                                                            {"ms", 32},
                                                            {"fz", 16}}) {
        CAPTURE(test);
        Table& table = rows[test] = TestRows(tables.at(test));
        REQUIRE(table.size() == count);
        // At 80 percent both right and wrong answers must occur, or the scores would be checked
        // against one kind alone. More than 24 right of the 48 in "mv" also means that neither of
        // its halves is without a right answer.
        CHECK(Right(table) > count / 2);
        CHECK(Right(table) < count);
    }

    CHECK(scores.test1Score == TimeScore(rows["rz"]));
    CHECK(scores.test2Score == TimeScore(rows["za"]));
    CHECK(scores.test3SymbolicScore == TimeScore({rows["mv"].begin(), rows["mv"].begin() + 24}));
    CHECK(scores.test3MixedScore == TimeScore({rows["mv"].begin() + 24, rows["mv"].end()}));
    CHECK(scores.test4Score == Right(rows["zv"]));
    CHECK(scores.test5AdditionScore == Right(Where(rows["re"], "type", "Addition")));
    CHECK(scores.test5SubtractionScore == Right(Where(rows["re"], "type", "Subtraction")));
    CHECK(scores.test5MultiplicationScore == Right(Where(rows["re"], "type", "Multiplication")));
    CHECK(scores.test5FillScore == Right(Where(rows["re"], "type", "Fill")));
    Table saidYes = Where(rows["zt"], "givenResponse", "Equal");
    // Each wrong "Equal" takes a right one back: 50 right and 10 wrong give 40. Rows with another
    // response don't count.
    CHECK(scores.test6Score == Right(saidYes) - float(Where(saidYes, "correctResponse", "Unequal").size()));
    float errors = 0;
    for (auto& row : rows["zs"])
        errors += std::abs(std::stof(row["correctResponse"]) - std::stof(row["givenResponse"]));
    CHECK(scores.test7Score == errors / 23);
    CHECK(scores.test8Score == Right(Where(rows["ms"], "taskType", "Reproduce")));
    CHECK(scores.test9Score == Right(rows["fz"]));

    CHECK(rows["mv"][24]["leftItem"] + ", " + rows["mv"][24]["rightItem"] == "6 Number, 7 Dots");
    CHECK(rows["zt"][11]["presentedBlock"] == "0  Number,2  Dots,3  Dots");
    CHECK(Where(rows["zt"], "correctResponse", "Equal").size() == 70);
    CHECK(Where(rows["za"], "simultaneousRecognition", "True").size() == 6);
    CHECK(rows["ms"][0]["correctResponse"] + ", " + rows["ms"][1]["correctResponse"] == "Area includes Dot, 010100");
}

TEST_CASE("a child who stops answering comes to the end in time; without a line the run is sent later, once") {
    // Parts of a test with their own limit are added up: Test_RE has three of 120 s, and the four
    // clips spoken in between are added to them below.
    const std::map<std::string, std::pair<float, std::vector<std::string>>> limits{
        // scene, seconds to answer, what is said in between
        {"Test_RZ", {60, {}}},
        {"Test_ZA", {120, {}}},
        {"Test_MV", {210, {}}},
        {"Test_ZV", {120, {}}},
        {"Test_RE", {3 * 120, {"Right", "AddStart", "SubStart", "MixedStart"}}},
        {"Test_ZT", {2 * 90 + 0.5f, {"Right", "Target5", "Target9"}}},
        {"Test_ZS", {210, {}}},
        {"Test_MS", {300, {}}},
        {"Test_FZ", {120, {}}},
    };
    auto length = [](const std::string& clip) { return LocalizationManager::GetClip("txr/test/" + clip)->length; };
    WholeRun child;
    child.Ask("PUT", "/test/behaviour", ParseJson(R"({"answer": "none"})"));
    child.GoThrough([&] {
        CAPTURE(Scenes::ActiveName());
        auto [seconds, clips] = limits.at(Scenes::ActiveName());
        // The clock starts when practice is over, and the closing words of the tutorial still fall
        // into the measured time. The pair was copied out of the table, so adding to it leaves the
        // limits as they are.
        seconds += length("EndTutorial");
        for (auto& clip : clips) seconds += length(clip);
        child.PlayUntil([&] { return !child.Test().IsPractice(); });
        float begun = Scenes::Seconds();
        child.Await(child.HasEnded);
        CHECK(std::abs(Scenes::Seconds() - begun - seconds) < 0.2f);
    });
    CHECK(child.Child().gold == 300);

    child.Restart();
    child.Ask("PUT", "/test/behaviour", ParseJson("[]"));
    child.SignInAgain();
    // Both calls must succeed, but the second finds nothing more to send, so one summary is
    // stored.
    for (int start = 0; start < 2; start++) CHECK(child.Wait(child.Child().Data.Tobix.EvaluateAndSaveFromFile()));
    auto results = child.Stored().at("summaries").as_array();
    REQUIRE(results.size() == 1);
    size_t open = 0;
    for (auto test : {"rz", "za", "mv", "zv", "re", "zt", "zs", "ms", "fz"})
        open += Where(Where(TestRows(TablesOf(results[0]).at(test)), "givenResponse", "None"), "reactionTimeInMs", "-1")
                    .size();
    // Every item of every test has a row, even if it was never answered, with "None" and a time of
    // -1; together they are 327.
    CHECK(open == 20 + 18 + 48 + 8 + 22 + 140 + 23 + 32 + 16);
}

TEST_CASE("a run is paid, though the app is killed while Orvela says thank you") {
    WholeRun child;
    child.Open("End");
    // Nothing was pressed yet, so the payment has to go out when the scene opens and not with the
    // "ok" button.
    child.Restart();
    child.SignInAgain();
    CHECK(child.Stored().at("gold") == 300);
}

TEST_CASE("without a run, the end sends and pays nothing") {
    // A plain GameTest, since BatteryTest would begin a run in its constructor.
    GameTest child;
    child.Open("End");
    child.Play(100);
    auto stored = child.Stored();
    CHECK(stored.at("gold") == 0);
    CHECK(stored.at("summaries").as_array().empty());
}

TEST_CASE("the grade comes from the school, or is asked for") {
    // A school grade of -1 means that there is none, and only then are the choices shown. The
    // order matters: the last case taps nothing and relies on the grade 3 chosen just before it.
    struct {
        int ofSchool;
        const char *tapped, *grade;
        int band;
    } cases[] = {
        {4, "", "4-1", 2},         {0, "", "1", 0},    {10, "", "10-1", 2}, {-1, "grade_2", "2-1", 0},
        {-1, "grade_3", "3-1", 1}, {-1, "", "3-1", 1},  // once more: the child's grade is chosen already
    };
    BatteryTest child;
    for (auto& each : cases) {
        CAPTURE(each.grade);
        child.Child().schoolSettings.tobix24mGrade = each.ofSchool;
        child.Open("Instructions");
        child.Run(2);
        REQUIRE(bool(Scenes::Find("grade_1")) == (each.ofSchool == -1));
        if (each.ofSchool == -1) {
            CHECK(child.Find<Button>("ok").Works() == bool(child.Find<ToggleGroup>("choices").Active()));
            if (*each.tapped) child.Touch(each.tapped);
            child.Touch("ok");
        }
        child.Run(2);
        CHECK(child.Results().Grade() == each.grade);
        CHECK(child.Results().evaluationRequest->grade == std::stoi(each.grade));
        CHECK(child.Results().GradeBand() == each.band);
    }
}

TEST_CASE("grades are shortened, and a median is the middle") {
    SceneTest scene;
    ResultManager& results = ResultManager::Instance();
    for (auto [given, kept] : std::map<std::string, std::string>{
             {"3", "3-1"}, {"03-2", "3-2"}, {"Klasse 2", "2-1"}, {"-1", "1"}, {"", "2-1"}, {"0-0", "2-1"}}) {
        // The setter drops words and leading zeros and adds "-1" where no second part is given, so
        // "Klasse 2" becomes "2-1". A grade of "0-0" becomes "2-1" too.
        results.Grade(given);
        CHECK(results.Grade() == kept);
    }
    std::vector<int> even{400, 100, 300, 200}, odd{300, 100, 200}, none;
    // The input isn't sorted. With an even count the two middle values are averaged, (200 + 300) /
    // 2; without values the median is 0.
    CHECK(ResultManager::Median(even) == 250);
    CHECK(ResultManager::Median(odd) == 200);
    CHECK(ResultManager::Median(none) == 0);
}
