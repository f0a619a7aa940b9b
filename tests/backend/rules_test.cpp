/*
 * Sets a child's counters, dates and settings by hand, calls the training rules and compares what
 * they decide. The child is a real Subuser below the shared TarnukAPI instance, and the rules read
 * and write its settings in place. What one step leaves in the child or the instance is still
 * there for the next, so the order within a case matters.
 */
#include "../app/app_test.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"

using namespace TarnukApiExtensions;

/// A child of the math edition, without a backend.
struct RulesTest : AppTest {
    // The members are built before this body runs, so the child is made before Product is set; the
    // rules are called later and find Ravolin.
    RulesTest() { TarnukAPI::Instance().Product = TarnukAPI::TxProduct::Ravolin; }

    Subuser& child = MakeObject("child", &TarnukAPI::Instance().Subusers->object()).Add<Subuser>();
    // Refers into the child's own settings, so it has to be declared after the child.
    RavolinSettings& math = child.Settings.Ravolin();
};

TEST_CASE("tests are due after so many games") {
    RulesTest test;
    struct {
        int games, lastTest, lastHunt;
        bool isTestDue, isHuntDue;
    } cases[] = {
        {0, 0, 0, true, false},   {7, 0, 0, true, false},     {8, 1, 0, false, true},   {17, 10, 8, false, false},
        {18, 10, 8, false, true}, {69, 10, 60, false, false}, {70, 10, 60, true, true},
    };
    // A last test at 0 means none yet, and one is due at once; later 59 games since the last are
    // too few and 60 are enough. The first hunt comes after 8 games, the next ones 10 after the
    // last: 17 - 8 = 9 is too early, 18 - 8 = 10 is due.
    for (auto& c : cases) {
        CAPTURE(c.games);
        test.math.completedGamesCount = c.games;
        test.math.lastTestCompletedGamesCount = c.lastTest;
        test.math.lastNubbetCompletedGamesCount = c.lastHunt;
        CHECK(TobixTestAvailable(test.child) == c.isTestDue);
        CHECK(NeedToDoNubbet(test.child) == c.isHuntDue);
    }
}

TEST_CASE("a day begins with the first game") {
    RulesTest test;
    constexpr auto day = std::chrono::hours(24);
    test.math.statisticsStartedTrainingDays = 5;
    test.math.gamesToPlay = {"Game_1_ZS1"};
    test.math.LastPlayedDate(DateTime::Now() - day);
    // The stored day is still 5, but it was played yesterday, so today counts as the next one and
    // yesterday's list says nothing about today's games.
    CHECK(test.child.TodaysTrainingDay() == 6);
    CHECK(GamesAlreadyPlayedToday(test.child) == 0);
    test.math.LastPlayedDate(DateTime::Now());
    CHECK(test.child.TodaysTrainingDay() == 5);
    CHECK(GamesAlreadyPlayedToday(test.child) == 1);
    CHECK_FALSE(FinishedAllGamesForToday(test.child));
}

TEST_CASE("an assessment decides what the child trains") {
    using enum RavolinSettings::TrainingMode;
    struct {
        float basal, complex, calculation, memory;
        RavolinSettings::TrainingMode mode;
    } cases[] = {
        {10, 10, 90, 90, BasisNumerisch}, {11, 10, 90, 90, BasisNumerisch},     {11, 11, 10, 10, Ausgeglichen},
        {30, 12, 25, 90, Rechnen},        {30, 12, 30, 20, Arbeitsgedaechtnis}, {30, 12, 30, 26, Ausgeglichen},
    };
    RulesTest test;
    // A complex score of 10 is enough for the basics, whatever the rest. Otherwise the weak one of
    // calculation and memory is trained: 25 is still weak, 26 no longer. If both are equally weak,
    // as with 10 and 10, or neither is, the mode is balanced.
    for (auto& c : cases) {
        TobixMathSummaryData result;
        result.basalNumber = c.basal, result.complexNumber = c.complex, result.calculation = c.calculation;
        result.workingMemory = c.memory;
        result.EndDate = DateTime(2024, 3, 5);
        (void)test.child.Data.Tobix.Save(result, {});
        CHECK(test.math.trainingMode == c.mode);
    }
    // No game has been played, yet 1 is stored, because 0 would mean that there was no test and
    // make one due again.
    CHECK(test.math.lastTestCompletedGamesCount == 1);
    CHECK(test.math.LastTestDate() == DateTime(2024, 3, 5));
    test.math.lastTestCompletedGamesCount = 60;
    (void)test.child.Data.Tobix.Save({}, {});  // an earlier one, which was sent late
    CHECK(test.math.trainingMode == Ausgeglichen);

    struct {
        float reading, writing;
        SipunaSettings::TrainingMode mode;
    } readers[] = {
        {24.9f, 25, SipunaSettings::TrainingMode::Lesen},
        {25, 24, SipunaSettings::TrainingMode::Rechtschreiben},
        {10, 10, SipunaSettings::TrainingMode::Kombiniert},
    };
    for (auto& c : readers) {
        TobixDeuSummaryData result;
        result.lesen = c.reading, result.schreiben = c.writing;
        (void)test.child.Data.TobixD.Save(result, {});
        // A reading test changes the Sipuna settings even though Product is Ravolin.
        CHECK(test.child.Settings.Sipuna().trainingMode == c.mode);
    }
}

TEST_CASE("a school's wishes stand until they are met") {
    RulesTest test;
    TarnukConstants::timeOffset = {};
    DateTime done(2024, 3, 5, 8, 0, 0);
    test.math.LastTestDate(done);
    // A wish is met only by something done after it. The test falls in the very second of the
    // wish, so doTobix24M stays on; the hunt is one second later and ends doTobixLM.
    test.math.LastNubbetDate(done + std::chrono::seconds(1));
    std::string asked = TarnukConstants::DateText(done), today = DateTime::Today().Text(DatePattern::Date),
                tomorrow = (DateTime::Today() + std::chrono::hours(24)).Text(DatePattern::Date);
    struct {
        std::string until, product;
        bool isOn;
    } cases[] = {{today, "", false},
                 {tomorrow, "", true},
                 {tomorrow, "ravolin", true},
                 {tomorrow, "Sipuna", false},
                 {"", "", false}};
    // The end date itself no longer belongs to the training, so today is already off. A product's
    // name counts in lower case too.
    for (auto& c : cases) {
        CAPTURE(c.until);
        SubuserSchoolSettings school{.focusTraining = {"Game_1_ZS1"},
                                     .focusTrainingUntil = c.until,
                                     .focusTrainingProduct = c.product,
                                     .tobix24m = asked,
                                     .tobixlm = asked,
                                     .tobix14d = "soon"};
        // The settings are built in code and not read from JSON, so the step that works out the
        // flags is called by hand.
        school.AfterSerializationProcessing(test.child);
        CHECK(school.doFocusTraining == c.isOn);
        CHECK(school.doTobix24M);
        CHECK_FALSE(school.doTobixLM);
        CHECK_FALSE(school.doTobix14D);
    }
}

TEST_CASE("the play history holds each game once, the last one at the end") {
    RulesTest test;
    TarnukAPI::Instance().User = &test.child.object().Add<User>();
    for (auto game : {"m4g05", "m4g01", "m4g05"}) SetPlayedGamesAddCurrentScene(test.child, game);
    // The second m4g05 takes the place of the first and moves to the end. The leading comma stays
    // in the text, and GetPlayedGames makes no empty game of it.
    CHECK(test.child.Settings.Sipuna().playedGames == ",m4g01,m4g05");
    CHECK(GetPlayedGames(test.child) == std::vector<std::string>{"m4g01", "m4g05"});

    // A reference to the field itself, so the check below sees what the calls write. This variant
    // keeps repeated games.
    std::string& games = test.child.Settings.Sipuna().playedGames = "";
    for (auto game : {"m4g05", "m4g05"}) SetPlayedGamesAddCurrentSceneTrainingplanTest(test.child, game);
    CHECK(games == "m4g05,m4g05");
}

TEST_CASE("a story begins where a child stood before there were stories") {
    struct {
        int trainingDay, day, finished;
    } cases[] = {{0, 1, 0}, {1, 1, 0}, {2, 2, 0}, {31, 1, 1}, {45, 15, 1}};
    // A round has 30 days: day 45 is one finished round and day 15 of the next, and 31 is day 1
    // again. Day 0 is raised to 1.
    for (auto& c : cases) {
        TobixStoryData story(c.trainingDay);
        CHECK(story.GetLastPickedStoryProgress().currentDay == c.day);
        CHECK(story.GetStoryProgressById(0).finishedCount == c.finished);
    }
    auto odd = JsonTarnuk::FromJson<TobixStoryData>(R"({"lastPickedStoryId": -1, "storyProgress": [
        {"storyId": 0, "currentDay": 0}, {"storyId": 1, "currentDay": 2}, {"storyId": 2, "currentDay": 5}]})");
    // No story has the id -1, yet there is a progress to go on with, and its day is at least 1.
    CHECK(odd->GetLastPickedStoryProgress().currentDay == 1);
    CHECK(odd->GetStoryProgressById(1).currentDay == 1);  // there is no second day
    CHECK(odd->GetStoryProgressById(2).currentDay == 5);
    CHECK(odd->storyProgress.size() == 3);
}

TEST_CASE("a school has a say in all children of its account, and in its own at home") {
    RulesTest test;
    struct {
        bool isLinked, isSchool, isManaged;
    } cases[] = {{false, false, false}, {true, false, true}, {false, true, true}};
    User& user = test.child.object().Add<User>();
    TarnukAPI::Instance().User = &user;
    for (auto& c : cases) {
        test.child.linkedFromAnotherUser = c.isLinked;
        user.accountSettings.school = c.isSchool;
        CHECK(TxSchool::subuserIsSchoolManaged(&test.child) == c.isManaged);
    }
    CHECK_FALSE(TxSchool::subuserIsSchoolManaged(nullptr));
    // The study decides the mode by its flag alone; trainingMode is not touched here.
    test.child.schoolSettings.isQuendaStudie2020Participant = true;
    CHECK(test.child.GetRavolinTrainingMode() == RavolinSettings::TrainingMode::QuendaStudie2020);
}

TEST_CASE("an error box tells all that went wrong, and the answer as it came") {
    RulesTest test;
    BaseResponse answer{.error = {"a", "b"}};
    CHECK(AllErrorsAsString({}) == "");
    CHECK(AllErrorsAsString(answer) == "a \nb \n");
    // The raw answer is kept in the shared instance, so the checks without it have to come first.
    TarnukAPI::Instance().ErrorRaw = "raw";
    CHECK(AllErrorsAsString(answer) == "a \nb \n\n\nraw");
}
