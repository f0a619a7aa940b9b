/*
 * Plays a device against a service of its own and compares what the app holds with what the
 * service stores or was asked for. The cases load, change, remove or connect children, and some
 * have the service answer with errors or late in between. Where a changed child is compared with
 * its stored record, the queue has to be empty or the tablet settled first. References to children
 * are kept across loads, which rests on the list keeping the same objects.
 */
#include "backend/children/child_rules.h"
#include "played_test.h"

// The members fromTheFuture and partner are there to be carried through a save untouched.
static const char* family = R"({"children": [
    {"name": "Mia", "gold": 100, "icon": 3, "day": 31, "badgeList": [4],
     "gameSettings": {"ravolin": {"game1Level": 5, "statisticsCompletedTrainingDays": 12, "fromTheFuture": 7}, "partner": {"theirs": 8}}},
    {"name": "Tom", "pin": "1234", "developer": 2, "garden": "two tulips", "school": {"isStoryActive": true}}]})";

TEST_CASE("a child is there with what the service keeps, and what the app changes goes back") {
    BackendTest device;
    auto account = device.SignIn(family);
    Subusers& children = *device.client().Subusers;
    REQUIRE(device.Wait(TarnukApiExtensions::LoadSubusersAndAllData()));
    REQUIRE(children.Count() == 2);
    CHECK(Subusers::ActiveChild() == nullptr);
    children.SelectActive(0);
    Subuser& mia = *Subusers::ActiveChild();
    CHECK(mia.name == "Mia");
    CHECK(mia.badgeList == std::vector{4});
    CHECK(mia.managedBy == Subuser::ManagedByAccountType::User);
    CHECK(mia.Settings.Ravolin().game1Level == 5);
    // The family gives no game2Level, so 1 is what a missing level falls back to.
    CHECK(mia.Settings.Ravolin().game2Level == 1);
    CHECK(mia.StatisticsStartedTrainingDays() == 12);
    CHECK(mia.TobixStoryData.GetStoryProgressById(0).finishedCount == 1);
    CHECK(children.Item(1).Data.Garden.data == "two tulips");
    CHECK(children.Item(1).schoolSettings.isStoryActive);
    CHECK_FALSE(children.Item(1).developer);
    // The record bears Tom's id, so Mia has to refuse it and keep her name.
    mia.SetFromResponse({.id = children.Item(1).id, .name = "Tom"});
    CHECK(mia.name == "Mia");

    mia.Data.Blockbuilder.data = "a tower";
    REQUIRE(device.Wait(mia.Data.Blockbuilder.Save()));
    // Emptied so that the text can only come back through the load.
    mia.Data.Blockbuilder.data.clear();
    REQUIRE(device.Wait(mia.Data.Blockbuilder.Load()));
    CHECK(mia.Data.Blockbuilder.data == "a tower");

    mia.gold += 12;
    mia.Settings.Ravolin().game1Level++;
    mia.LastPlayedDate(DateTime::Now());
    mia.Save();
    device.Until([&] { return !children.HasQueue(); });
    auto stored = device.Stored(account, 0);
    CHECK(stored.at("gold") == 112);
    // The settings lie in the record as JSON text, and the part of a game is JSON text again
    // inside it, so each layer needs a parse of its own.
    auto settings = boost::json::parse(stored.at("gameSettings").as_string());
    auto math = boost::json::parse(settings.at("ravolin").as_string());
    CHECK(math.at("game1Level") == 6);
    CHECK(math.at("fromTheFuture") == 7);  // another version of the app knows what it is
    CHECK(boost::json::parse(settings.at("partner").as_string()).at("theirs") == 8);
    CHECK(mia.TodaysTrainingDay() == 12);
    CHECK(device.log == "");
}

TEST_CASE("children come and go, and the one who plays stays the same") {
    BackendTest device;
    auto school = device.Ask(
        "PUT", "/test/account",
        boost::json::parse(
            R"({"settings": {"school": true}, "children": [{"name": "Ali", "gold": 30, "connectCode": "A1b2C3d4E5"}]})"));
    auto home = device.SignIn(family);
    Subusers& children = *device.client().Subusers;
    REQUIRE(device.Wait(children.Load()));
    // Index 1 is Tom, who has to stay the active one while others are added and replaced around
    // him.
    children.SelectActive(1);

    REQUIRE(device.Wait(children.CreateSubuser("Оля", 4, Subuser::Female)));
    CHECK(children.CreatedSubuser->name == "Оля");
    CHECK(children.Count() == 3);
    CHECK_FALSE(device.Wait(children.ConnectSubuser("guessed")));
    CHECK(device.client().Error.HasError(ErrorTarnuk::subuserConnectNotFound));

    // The child from school takes Mia's place, with what she has earned, also what isn't saved yet.
    Subuser& mia = children.Item(0);
    mia.gold += 12;
    // Two failures are planned: the first hits EvaluateAndSave, the second the evaluation that is
    // tried again when connecting. So the first ConnectSubuser with the right code fails and the
    // next one gets through.
    device.Ask("PUT", "/test/behaviour", {{"path", "/prod_v5/evaluation/*"}, {"answer", 500}, {"times", 2}});
    CHECK_FALSE(device.Wait(mia.Data.Tobix.EvaluateAndSave({.grade = 2}, {}, {})));
    CHECK_FALSE(device.Wait(children.ConnectSubuser("A1b2C3d4E5", mia.id)));  // the test is still here
    REQUIRE(device.Wait(children.ConnectSubuser("A1b2C3d4E5", mia.id)));
    // Ali's 30 plus Mia's 100 and her unsaved 12 make 142.
    CHECK(children.CreatedSubuser->gold == 142);
    CHECK(children.CreatedSubuser->managedBy == Subuser::ManagedByAccountType::School);
    CHECK(TxSchool::subuserIsSchoolManaged(children.CreatedSubuser.Get()));
    CHECK(children.Count() == 3);
    CHECK(Subusers::ActiveChild()->name == "Tom");

    REQUIRE(device.Wait(Subusers::ActiveChild()->Delete()));
    CHECK(Subusers::ActiveChild() == nullptr);
    CHECK(children.Count() == 2);
    CHECK_THROWS(children.SelectActive(2));
}

TEST_CASE("who was taken out leaves the list with its PIN, and may come back with what it had to save") {
    struct {
        int answers;  // one after the other that lack Tom
        bool plays, leaves;
    } cases[] = {{3, false, false}, {4, false, true}, {4, true, false}};
    // A single Load has to stand three answers without Tom; the fourth takes him out, unless he is
    // the one who plays.
    for (auto& c : cases) {
        CAPTURE(c.answers);
        CAPTURE(c.plays);
        PlayedTest tablet;
        Subusers& children = *tablet.client().Subusers;
        REQUIRE(tablet.Wait(children.CreateSubuser("Tom", 1, Subuser::Male)));
        tablet.Ask("PUT", "/test/child/2", {{"pin", "1111"}});
        REQUIRE(tablet.Wait(children.Load()));
        Subuser& tom = tablet.child(1);
        tablet.Behave(R"({"method": "POST", "answer": 500})");
        // With POST answered by 500 these 12 coins stay on the device, and they have to reach the
        // service once Tom is back.
        tom.gold += 12;
        REQUIRE_FALSE(tablet.Wait(tom.SaveAndWaitForSaveToFinish()));
        if (c.plays) children.SelectActive(tom);

        auto mia = tablet.Stored();
        // Mia gets the same PIN as Tom, so that PIN is still in the list when his own has to be
        // empty.
        mia.as_object()["pin"] = "1111";
        tablet.Ask("PUT", "/test/behaviour",
                   {{"path", "/prod_v5/subuser"},
                    {"times", c.answers},
                    {"answer", {{"success", true}, {"subusers", boost::json::array{mia}}}}});
        REQUIRE(tablet.Wait(children.Load()));
        CHECK(children.Count() == (c.leaves ? 1 : 2));
        CHECK(children.HasNoMore(2) == c.leaves);
        // Tom is read here after he may have left the list, so his object has to outlive his place
        // in it.
        CHECK(tom.pin == (c.leaves ? "" : "1111"));

        tablet.MendLine();
        REQUIRE(tablet.Wait(children.Load()));
        CHECK(children.Count() == 2);
        CHECK(tom.pin == "1111");
        tablet.Settle();
        CHECK(tablet.Stored(1).at("gold") == 12);
    }
}

TEST_CASE("a device asks only for the results that it lacks") {
    PlayedTest tablet;
    tablet.PlayGame(12);
    tablet.PlayGame(12);
    tablet.Settle();
    Subusers& children = *tablet.client().Subusers;
    REQUIRE(tablet.Wait(children.CreateSubuser("Tom", 1, Subuser::Male)));
    tablet.Ask("DELETE", "/test/requests");
    std::ranges::reverse(tablet.child().Data.Ravolin.data);  // as when the first one was sent later
    REQUIRE(tablet.Wait(children.LoadData<RavolinSummaryData>()));
    REQUIRE(tablet.Wait(children.LoadDates()));
    // Child 1 holds the results 1 and 2, Tom none, which gives firstIds 1,0 and lastIds 2,0. As
    // the data was turned round before, taking the ids by position would give 2 and 1 for the
    // first child instead.
    CHECK(tablet.Requests("/data/all/ravolin").at(0).at("query") == "?firstIds=1%2c0&lastIds=2%2c0&subuserIds=1%2c2");
    // Runs after the load for all children and again after a restart with the load for one child;
    // both ways have to end in the same order.
    auto check = [&] {
        DataHolder& data = tablet.child().Data;
        REQUIRE(data.Ravolin.data.size() == 2);
        CHECK(data.Ravolin.data[1].gameNumber == 2);
        REQUIRE(data.playedDates.size() == 2);
        CHECK(data.playedDates[1].Type == PlayedDate::TxType::Ravolin);
        CHECK(data.playedDates[1].GameDescriptor == "Game_1_ZS1");
        CHECK(data.playedDates[1].GameOfDay == 2);
    };
    check();
    tablet.KillAndStart();
    REQUIRE(tablet.Wait(tablet.child().Data.Ravolin.Load()));
    // After the restart no results are held that could narrow the request, so it goes without a
    // query.
    CHECK(tablet.Requests("/data/1/ravolin").at(0).at("query") == "");
    check();
}

TEST_CASE("the days of all children stand by their dates, those of one child by their ids") {
    PlayedTest tablet;
    tablet.PlayGame(12);
    tablet.Settle();
    // The day added here lies before the game but gets a higher id, so order by date and order by
    // id differ.
    tablet.Ask("PUT", "/test/child/1", {{"past", {{"days", {7}}}}});
    auto& days = tablet.child().Data.playedDates;
    REQUIRE(tablet.Wait(tablet.client().Subusers->LoadDates()));
    REQUIRE(days.size() > 1);
    CHECK(days[0].id > 1);
    REQUIRE(tablet.Wait(tablet.child().Data.LoadDates()));
    CHECK(days[0].id == 1);
}

TEST_CASE("the results of a large school come in more than one answer") {
    BackendTest device;
    boost::json::array children;
    for (int i = 0; i < 150; i++) children.push_back({{"name", std::to_string(i)}, {"past", {{"coinHunts", {1}}}}});
    device.SignIn(boost::json::serialize(boost::json::value{{"children", children}}));
    Subusers& school = *device.client().Subusers;
    REQUIRE(device.Wait(school.Load()));
    REQUIRE(device.Wait(school.LoadData<NubbetMathSummaryData>()));
    // Exactly one result each: none lost and none doubled where one answer ends and the next
    // begins.
    for (int i = 0; i < school.Count(); i++) CHECK(school.Item(i).Data.Nubbet.data.size() == 1);
    CHECK(device.Requests("/data/all/nubbetmath").size() == 2);
}

TEST_CASE("a refresh lets a child's save go first, however often it is tried") {
    PlayedTest tablet;
    tablet.Behave(R"({"method": "POST", "path": "/prod_v5/subuser/1", "answer": 500, "times": 2})");
    tablet.Ask("DELETE", "/test/requests");
    tablet.PlayGame(12);
    REQUIRE(tablet.Wait(tablet.client().Refresh()));
    std::string order;
    auto requests = tablet.Ask("GET", "/test/requests");
    for (auto& request : requests.as_array())
        if (request.at("path").as_string().starts_with("/prod_v5/subuser"))
            order += std::string(request.at("method").as_string()) + " ";
    // Two saves fail and the third works. Each POST is followed by a new GET, as a list asked for
    // before the save would lack what it brought.
    CHECK(order == "GET POST GET POST GET POST GET ");
}

TEST_CASE("children that are asked for when somebody else signs in don't come any more") {
    struct {
        const char* slow;
    } cases[] = {{"/prod_v5/subuser"}, {"/prod_v5/data/all/dates"}};
    for (auto& each : cases) {
        CAPTURE(each.slow);
        PlayedTest tablet;
        auto other = tablet.Ask("PUT", "/test/account", boost::json::parse(R"({"children": [{"name": "Tom"}]})"));
        tablet.Ask("PUT", "/test/behaviour", {{"path", each.slow}, {"seconds", 0.2}, {"times", 1}});
        tablet.log.clear();
        auto load = tablet.client().Start(TarnukApiExtensions::LoadSubusersAndAllData());
        tablet.RunSlowly([frames = 0]() mutable { return ++frames > 10; });
        // If the load were over by now, the other account would sign in too late for the case to
        // prove anything.
        REQUIRE(load.IsRunning());
        tablet.SignInByLink(other);
        tablet.RunSlowly([&] { return !load.IsRunning(); });
        CHECK(tablet.child().name == "Tom");
        CHECK(tablet.client().Subusers->Count() == 1);
        CHECK(tablet.log.find("destroyed") == tablet.log.npos);
    }
}
