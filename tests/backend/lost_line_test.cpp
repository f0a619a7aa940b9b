/*
 * Runs the app as one tablet or several against a test backend, and checks what the child, the
 * backend and the folder of waiting files hold after lost answers, restarts and changes made
 * elsewhere. A test sets rules for the backend's answers with Behave or a PUT to /test/behaviour,
 * plays or saves, lets time pass, and then compares the child in the app with Stored(), which is
 * the backend's own record. The expected coins are sums from a start of 100, so a gain that was
 * lost or sent twice shows in the number. The order of steps inside a test matters, because a
 * rule, a PUT or a restart changes what the next request meets.
 */
#include "backend/children/profile.h"
#include "backend/transport/internet_check.h"
#include "engine/app.h"
#include "engine/data/digest.h"
#include "engine/data/text.h"
#include "played_test.h"

// What must hold when lines break, apps are killed, and others change the same child.

TEST_CASE("an answer that was lost counts no coins twice") {
    PlayedTest tablet;
    // The first POST of the child is stored but its answer is lost, one GET is let through, and
    // after that neither reading the child nor a POST gets an answer. So the tablet can't find out
    // whether its 12 coins have arrived.
    tablet.Behave(R"([{"method": "POST", "path": "/prod_v5/subuser/*", "answer": "none", "stored": true, "times": 1},
                      {"method": "GET", "path": "/prod_v5/subuser/1", "answer": "none", "skip": 1},
                      {"method": "POST", "answer": "none"}])");
    tablet.PlayGame(12);
    tablet.Run(0.5);
    REQUIRE(tablet.Stored().at("gold") == 112);
    tablet.PlayGame(8);
    // The tablet still has both gains noted as unsure. Sending the whole gain of 20 on top of the
    // stored 112 would give 132, where 120 is right. The checks below also need the rules for lost
    // answers to be gone after this start.
    tablet.KillAndStart();
    CHECK(tablet.child().gold == 120);
    tablet.Settle();
    CHECK(tablet.Stored().at("gold") == 120);
    CHECK(tablet.Waiting() == 0);
}

TEST_CASE("what was given up goes out when the app comes back from a long sleep") {
    PlayedTest tablet;
    tablet.CutLine();
    tablet.PlayGame(12);
    tablet.Run(3.5f);
    // Requests are logged by the backend even while the line is cut, so the tries can be counted:
    // four in the first 3.5 seconds.
    CHECK(tablet.Requests("/subuser/1").size() == 4);
    tablet.Settle();
    // The count can be lower than the one before because Requests doesn't give again what an
    // earlier call gave. These three are further tries, after which the app gives up, as the log
    // shows.
    CHECK(tablet.Requests("/subuser/1").size() == 3);
    CHECK(tablet.log.find("Could not save subuser, aborting!") != std::string::npos);
    // GoAway takes seconds, so this is a sleep of 31 minutes. The line is mended after the app is
    // back, and the refresh that follows has to succeed before the coins are compared.
    App::GoAway(31 * 60);
    tablet.Frame(2);
    tablet.MendLine();
    REQUIRE(tablet.Wait(tablet.client().Refresh()));
    CHECK(tablet.child().gold == 112);
    tablet.Settle();
    CHECK(tablet.Stored().at("gold") == 112);
    CHECK(tablet.Stored().at("summaries").as_array().size() == 1);
    // The game that was given up and sent later must stand once in the app's own list too, not
    // only at the backend.
    CHECK(tablet.child().Data.Ravolin.data.size() == 1);
    CHECK(tablet.Waiting() == 0);
}

TEST_CASE("two tablets that played apart keep what was earned on both") {
    PlayedTest tablet;
    tablet.CutLine();
    // The second argument raises game1Level by one, here from 5 to 6. It gives this tablet a
    // change in the settings that the other tablet doesn't make, so the merge can be checked on
    // more than coins.
    tablet.PlayGame(12, 1);

    tablet.TakeTablet("another");
    Subuser& mia = tablet.child();
    // The other tablet starts from the backend, which has heard nothing of the 12 coins. Were it
    // to know them already, the sum below wouldn't prove a merge.
    REQUIRE(mia.gold == 100);
    mia.gold += 50;
    mia.TobixStoryData.GetStoryProgressById(0).currentDay = 8;
    mia.name = "Maria";
    mia.Save();
    tablet.Settle();

    // Both gains count from the common 100: 100 + 12 + 50 = 162. The level comes from one tablet,
    // the day and the name from the other. The child is fetched anew in each call because the
    // tablet is changed between the calls.
    auto check = [&] {
        Subuser& mia = tablet.child();
        CHECK(mia.gold == 162);
        CHECK(mia.Settings.Ravolin().game1Level == 6);
        CHECK(mia.TobixStoryData.GetStoryProgressById(0).currentDay == 8);
        CHECK(mia.name == "Maria");
    };
    // Empties the log of requests, so that the order read below begins with what this tablet asks
    // when it is taken up again.
    tablet.Ask("DELETE", "/test/requests");
    tablet.TakeTablet("device");
    check();
    tablet.Settle();
    // Gathers the methods of the requests about children in the order they came. The child has to
    // be read before the first POST, or the tablet would write its 112 over the other's 150.
    std::string order;
    auto requests = tablet.Ask("GET", "/test/requests");
    for (auto& request : requests.as_array())
        if (request.at("path").as_string().starts_with("/prod_v5/subuser"))
            order += std::string(request.at("method").as_string()) + " ";
    CHECK(order.starts_with("GET GET POST "));  // all children, then the one that is saved
    tablet.TakeTablet("another");
    check();
}

// The app has been open for a minute with 100 coins when the backend's child is changed behind its
// back, so its picture of the child is out of date when it saves.
TEST_CASE("the other edition played on another tablet while this one stood open") {
    PlayedTest tablet;
    tablet.Run(60);
    tablet.Ask("PUT", "/test/child/1", boost::json::parse(R"({"gold": 120, "gameSettings": {
        "ravolin": {"game1Level": 5}, "sipuna": {"m4g01Level": 2, "statisticsStartedTrainingDays": 1}}})"));
    tablet.PlayGame(12);
    tablet.Settle();
    auto stored = tablet.Stored();
    // The 12 new coins are added to the backend's 120. Writing the tablet's own total would have
    // left 112.
    CHECK(stored.at("gold") == 132);
    // gameSettings is stored as a string with JSON in it, and its member sipuna is again such a
    // string, hence the two nested parses.
    auto reading =
        boost::json::parse(boost::json::parse(stored.at("gameSettings").as_string()).at("sipuna").as_string());
    // This tablet has changed nothing in these settings, so its save must hand them back as the
    // backend had them.
    CHECK(reading.at("m4g01Level") == 2);
    CHECK(reading.at("statisticsStartedTrainingDays") == 1);
    CHECK(tablet.child().gold == 132);
}

// Builds a race by hand: two tablets start from 100, one earns 20 and the other 12, and the save
// with the 20 reaches the backend last and covers the 12. Whoever lost the race has to notice and
// add its part again, so that 100 + 20 + 12 = 132.
TEST_CASE("what another tablet writes over comes back soon, or with the next start, and counts once") {
    for (bool isClosedSoon : {false, true}) {
        CAPTURE(isClosedSoon);
        PlayedTest tablet;
        // Sets the backend's coins and game settings straight from a saved copy, without a tablet
        // taking part. Results already stored aren't touched by it.
        auto put = [&](const boost::json::value& child) {
            tablet.Ask("PUT", "/test/child/1",
                       {{"gold", child.at("gold")}, {"gameSettings", child.at("gameSettings")}});
        };
        auto check = [&] {
            tablet.Settle();
            CHECK(tablet.Stored().at("gold") == 132);
            CHECK(tablet.child().StatisticsCompletedTrainingGames() == 2);
            CHECK(tablet.child().Settings.Ravolin().game1Level == 6);
        };
        auto former = tablet.Stored();
        tablet.TakeTablet("another");
        tablet.PlayGame(20);
        tablet.Settle();
        auto onItsWay = tablet.Stored();
        // Takes the backend back to 100, as if the save from the other tablet were still under
        // way. It must happen before "device" is taken up, or that tablet would start from 120.
        put(former);
        tablet.TakeTablet("device");
        tablet.PlayGame(12, 1);
        // The 12 coins have to be stored before the next put. Otherwise nothing would be written
        // over and the test would prove nothing.
        tablet.Until([&] { return tablet.Stored().at("gold") == 112; });
        put(onItsWay);
        // Either the running app finds out that its coins were covered, or it is killed first and
        // must find out from what it kept on the device.
        if (isClosedSoon) tablet.KillAndStart();
        check();
        tablet.TakeTablet("another");
        // The second tablet must come to the same sum without adding its 20 a second time.
        check();
    }
}

// The counterpart of the test before: there a covered gain has to return, here the backend's lower
// number has to stand. The difference is that the child goes back to its state before the first
// game, story included, so the tablet mustn't take it for a write that got lost.
TEST_CASE("a child that a school sets back to what it was before its first game stays so") {
    for (bool isPlayedElsewhere : {false, true}) {
        CAPTURE(isPlayedElsewhere);
        PlayedTest tablet;
        auto put = [&](const boost::json::value& child) {
            tablet.Ask("PUT", "/test/child/1",
                       {{"gold", child.at("gold")},
                        {"gameSettings", child.at("gameSettings")},
                        {"tobixStoryData", child.at("tobixStoryData")}});
        };
        auto before = tablet.Stored();
        if (isPlayedElsewhere) tablet.TakeTablet("another");
        tablet.PlayGame(12);
        tablet.Settle();
        auto played = tablet.Stored();
        // The backend falls from 112 back to 100 while what was played is still known to the
        // tablet that played it.
        put(before);
        if (isPlayedElsewhere) {  // while this tablet is open
            tablet.TakeTablet("device");
            // This tablet has earned nothing itself. It first learns of the 112 by a refresh and
            // then sees the child go back to 100, so it must not restore coins it merely heard of
            // either.
            put(played);
            REQUIRE(tablet.Wait(tablet.client().Refresh()));
            CHECK(tablet.child().gold == 112);
            tablet.Settle();
            put(before);
            REQUIRE(tablet.Wait(tablet.client().Refresh()));
        } else tablet.KillAndStart();
        tablet.Settle();
        CHECK(tablet.child().gold == 100);
        CHECK(tablet.Stored().at("gold") == 100);
    }
}

// Writes by hand the waiting file of two unsent games, 12 and 8 coins, and starts the app on it.
// The backend has heard of none, the first or both of them, and must end at 120 each time.
TEST_CASE("what a former version of the app has left to save is saved once") {
    struct {
        const char* arrived;  // of two games, before the app was killed
        int gold;
    } cases[] = {{"", 100}, {"the first", 112}, {"both", 120}};
    for (auto& c : cases) {
        CAPTURE(c.arrived);
        PlayedTest tablet;
        std::string known = Profile::Of(*FromJson<ResponseSubuser>(tablet.child().ToServerJSON()));
        // Makes the child's profile with another number of coins by replacing text, so the rest
        // stays letter for letter the same. That matters because a hash is taken of one of these
        // profiles.
        auto with = [&](int gold) { return Replace(known, "\"gold\":100", fmt::format("\"gold\":{}", gold)); };
        // "known" is the last state the backend confirmed, "now" the one to reach, and "between"
        // holds hashes of states that were sent and may have arrived. If the backend stands at
        // 112, its profile fits that hash and only 8 coins are missing; adding the full 20 would
        // give 132.
        boost::json::value left = {
            {"profile", {{"known", known}, {"now", with(120)}, {"between", {Sha256Hex(with(112))}}}},
            {"garden", {{"known", "one tulip"}, {"now", "two tulips"}, {"between", boost::json::array()}}}};
        // The file has to be written after this and before the next start, so that the new run
        // finds it together with the child as it was known.
        tablet.Restart();  // as it rests, it keeps how it knows the child
        WaitingFile::ForChild(1).Write(boost::json::serialize(left));
        tablet.Ask("PUT", "/test/child/1", {{"gold", c.gold}});
        tablet.KillAndStart();
        tablet.Settle();
        CHECK(tablet.Stored().at("gold") == 120);
        CHECK(tablet.StoredGarden() == "two tulips");
        CHECK(tablet.Waiting() == 0);
    }
}

// The child is read slowly, changes at the backend in the meantime, and the app sleeps through the
// answer. By then that answer may be out of date, so a save built on it could undo the change.
TEST_CASE("a tablet that was closed while it read the child reads it again before it saves") {
    for (bool plants : {false, true}) {
        CAPTURE(plants);
        PlayedTest tablet;
        Subuser& mia = tablet.child();
        tablet.Behave(R"({"method": "GET", "path": "/prod_v5/subuser/1", "seconds": 0.5, "times": 1})");
        App::patience = 0;
        mia.Data.Garden.data = plants ? "Grass 1,Plant 301;" : mia.Data.Garden.data;
        if (plants) mia.Start(mia.Data.Garden.Save());
        else tablet.PlayGame(12);
        tablet.Frame(5);
        // Comes after the frames in which the tablet has begun to read, and before it sleeps. A
        // save that doesn't read again could miss these 150 coins and the new plant.
        tablet.Ask("PUT", "/test/child/1", {{"gold", 150}, {"garden", "Grass 2,Plant 302;"}});
        App::GoAway(600);
        tablet.Frame();
        // 600 milliseconds are more than the half second by which the backend holds the answer
        // back.
        std::this_thread::sleep_for(std::chrono::milliseconds(600));  // the answer comes while it sleeps
        tablet.RunSlowly([&] { return !mia.HasUnsaved(); });
        // When a game was played, its 12 coins come on top of the 150. When something was planted,
        // the coins stay as the backend has them.
        CHECK(tablet.Stored().at("gold") == (plants ? 150 : 162));
        // The two plants stand in different places, so both are kept, with the tablet's own added
        // behind the backend's.
        CHECK(tablet.StoredGarden() == (plants ? "Grass 2,Plant 302;Grass 1,Plant 301;" : "Grass 2,Plant 302;"));
    }
}

TEST_CASE("a game whose answers are lost stands there once, and one that began in the same second beside it") {
    PlayedTest tablet;
    // Both games are stored at their first sending, but the tablet isn't told. It has to ask which
    // ones are there before it sends again, or there would be more than two.
    tablet.Behave(R"({"method": "POST", "path": "/prod_v5/data/*", "answer": "none", "stored": true, "times": 2})");
    tablet.PlayGame(12);
    // The second game starts in the same second as the first. If games were told apart by that
    // second alone, this one would be taken for the first and dropped.
    tablet.PlayGame(8);
    tablet.Settle();
    CHECK(tablet.Stored().at("summaries").as_array().size() == 2);
    CHECK(tablet.child().Data.Ravolin.data.size() == 2);
    CHECK(tablet.child().Data.playedDates.size() == 2);
    CHECK(tablet.Waiting() == 0);
}

// doctest runs the whole test once for each SUBCASE. Both times the backend makes the child; once
// the answer is lost, once it reports success without giving the child.
TEST_CASE("a child isn't made twice when the answer was lost, or lacked the child") {
    // Holds a piece of JSON that is pasted into the rule below, which is why the quotes of "none"
    // are part of the string.
    std::string answer;
    SUBCASE("lost") { answer = R"("none")"; }
    SUBCASE("without it") { answer = R"({"success": true})"; }
    PlayedTest tablet;
    Subusers& children = *tablet.client().Subusers;
    tablet.Behave(
        (R"({"path": "/prod_v5/subuser/create", "stored": true, "times": 1, "answer": )" + answer + "}").c_str());
    // The first try fails though the child exists at the backend. The second has to find that
    // child and take it instead of making one more. The third is a real namesake and must be made,
    // so an equal name alone doesn't settle it.
    for (bool isMade : {false, true, true}) {  // and then somebody of the same name
        CHECK(tablet.Wait(children.CreateSubuser("Mia", 1, Subuser::Female)) == isMade);
        if (isMade) CHECK(children.CreatedSubuser == &children.Item(children.Count() - 1));
    }
    CHECK(children.Count() == 3);
    // Asks the backend for the account itself, as a doubled child might be there without the
    // tablet knowing. Three are right: the one from the start, the one of the first two tries, and
    // the namesake.
    auto all = tablet.Ask("GET", "/test/account/" + std::to_string(tablet.account.at("id").as_int64()));
    CHECK(all.at("children").as_array().size() == 3);
}

TEST_CASE("a child isn't made twice when who waits for it goes away before the answer") {
    PlayedTest tablet;
    Subusers& children = *tablet.client().Subusers;
    tablet.Behave(R"({"path": "/prod_v5/subuser/create", "seconds": 1, "times": 1})");
    auto making = tablet.client().Start(children.CreateSubuser("Tom", 1, Subuser::Male));
    // The function counts its own calls, so the loop ends at the 51st. By then the request is on
    // its way, but its answer is held back for a second.
    tablet.RunSlowly([frames = 0]() mutable { return ++frames > 50; });
    // Ends the waiting, not the request: the backend may still make the child. The second call
    // with the same name must then lead to that child, so that the account ends with two and not
    // three.
    making.Stop();
    CHECK(tablet.Wait(children.CreateSubuser("Tom", 1, Subuser::Male)));
    auto all = tablet.Ask("GET", "/test/account/" + std::to_string(tablet.account.at("id").as_int64()));
    CHECK(all.at("children").as_array().size() == 2);
}

TEST_CASE("an answer that is older than a child's last save changes nothing") {
    PlayedTest school;
    // The service is slow. While one child's coins are on their way, the next one types its PIN, which loads all
    // children.
    school.Behave(R"([{"method": "GET", "path": "/prod_v5/subuser", "seconds": 0.3},
                      {"method": "POST", "path": "/prod_v5/subuser/1", "seconds": 0.1}])");
    school.PlayGame(12);
    school.PlayGame(8);
    // Starts the loading while the saves of both games are still to be sent. The list takes 0.3
    // seconds and a save 0.1, so the list can be older than a save that was answered before it
    // arrives. Taking it over would set the child back to 100 or 112.
    auto pin = school.client().Start(school.client().Subusers->Load());
    // Both have to be over: the loading, whose late answer is what is tested, and the queue, which
    // could otherwise still correct a wrong number later.
    school.RunSlowly([&] { return !pin.IsRunning() && !school.client().Subusers->HasQueue(); });
    CHECK(school.child().gold == 120);
    CHECK(school.Stored().at("gold") == 120);
}

TEST_CASE("a math assessment that the backend has when the app is killed unheard isn't sent again") {
    PlayedTest school;
    // The assessment is stored at the first POST without an answer. The second rule has no method,
    // so it also silences the questions by which the app could learn, before it is killed, that
    // the result is there.
    school.Behave(
        R"([{"path": "/prod_v5/data/1/tobixmath", "method": "POST", "answer": "none", "stored": true, "times": 1},
                      {"path": "/prod_v5/data/*", "answer": "none"}])");
    CHECK_FALSE(school.TakeTest());
    school.KillAndStart();
    // The new run has to ask the backend, find the assessment there and clear its own copy. Were
    // it to send blindly, there would be two summaries.
    school.Until([&] { return !school.child().Data.Tobix.LocalDataExists(); });
    CHECK(school.Stored().at("summaries").as_array().size() == 1);
}

// Leaves coins, a garden, a game and a math assessment unsent for ten minutes. Nobody starts
// anything by hand after the line is mended: a minute of running has to be enough.
TEST_CASE("when the line is back, all that was given up goes out some seconds later") {
    PlayedTest tablet;
    TxInternetCheck::instance();
    Subuser& mia = tablet.child();
    tablet.Behave(R"({"path": "/prod_v5/*", "answer": "none"})");
    tablet.PlayGame(12);
    mia.Data.Garden.data = "two tulips";
    mia.Start(mia.Data.Garden.Save());
    TobixMathSummaryData summary;
    summary.StartDate = summary.EndDate = DateTime::Now();
    mia.Start(mia.Data.Tobix.EvaluateAndSave({.grade = 2}, summary, TobixMathData(1)));
    tablet.Run(600);
    // Ten minutes of tries once a second for one thing alone would be 600 requests, so the limit
    // holds only if the pauses grow.
    CHECK(tablet.Ask("GET", "/test/requests").as_array().size() < 200);  // less and less often
    CHECK(tablet.Waiting() == 5);
    tablet.MendLine();
    tablet.Run(60);
    CHECK(tablet.Waiting() == 0);
    CHECK(tablet.Stored().at("gold") == 112);
    CHECK(tablet.StoredGarden() == "two tulips");
    // One summary is the game's and one the assessment's.
    CHECK(tablet.Stored().at("summaries").as_array().size() == 2);
    // With everything sent, another ten minutes must pass without a single request, so no timer
    // may go on trying.
    tablet.Ask("DELETE", "/test/requests");
    tablet.Run(600);
    CHECK(tablet.Requests("").empty());
}

TEST_CASE("a backend that can read but not write is asked less and less often, and then has all once") {
    struct {
        bool plays, plants;
        int most;  // requests in ten minutes
    } cases[] = {{true, true, 30}, {false, true, 30}, {true, false, 30}};
    for (auto& [plays, plants, most] : cases) {
        CAPTURE(plays);
        CAPTURE(plants);
        PlayedTest tablet;
        TxInternetCheck::instance();
        // Only a POST below /subuser/ fails. The child can still be read, and the results of games
        // go to another path, so success in one place mustn't make the app hurry again with what
        // fails in the other.
        tablet.Behave(R"({"method": "POST", "path": "/prod_v5/subuser/*", "answer": 500})");
        if (plays) tablet.PlayGame(12);
        if (plants) {
            tablet.child().Data.Garden.data = "two tulips";
            tablet.child().Start(tablet.child().Data.Garden.Save());
        }
        // The quick tries of the first minute are let pass and then taken from the log. What is
        // counted is the steady state of the ten minutes after it.
        tablet.Run(60);
        tablet.Ask("DELETE", "/test/requests");
        tablet.Run(600);
        auto requests = tablet.Ask("GET", "/test/requests");
        CHECK(std::ranges::count_if(requests.as_array(), [](auto& request) {
                  return request.at("path").as_string().starts_with("/prod_v5");
              }) <= most);
        tablet.MendLine();
        tablet.Run(60);
        CHECK(tablet.Stored().at("gold") == (plays ? 112 : 100));
        // The bool stands for a number here: one summary if a game was played, none if not.
        CHECK(tablet.Stored().at("summaries").as_array().size() == plays);
        CHECK(tablet.StoredGarden() == (plants ? "two tulips" : "one tulip"));
        CHECK(tablet.Waiting() == 0);
    }
}

TEST_CASE("however much waits, the backend is asked as for one thing, and what fails for ever holds up nothing else") {
    // Three children with five games and one math test each make 18 results. If the path of one
    // child's games fails, 18 - 5 = 13 still arrive; if evaluation fails, the three tests are held
    // back and 15 arrive; if the dates of child 1 can't be read, its six results wait and 12
    // arrive. The children are counted apart, by their saved coins.
    struct {
        std::string failing;
        int results, children;  // that arrive all the same: of three children, with five games and a math test each
    } cases[] = {
        {R"({"method": "POST", "path": "/prod_v5/*", "answer": 500})", 0, 0},
        {R"({"method": "POST", "path": "/prod_v5/*/1*", "answer": 500})", 12, 2},
        {R"({"method": "POST", "path": "/prod_v5/data/1/ravolin", "answer": 500})", 13, 3},
        {R"({"method": "POST", "path": "/prod_v5/subuser/*", "answer": 500})", 18, 0},
        {R"({"method": "POST", "path": "/prod_v5/evaluation/*", "answer": 500})", 15, 3},
        {R"({"path": "/prod_v5/data/1/dates", "answer": {"success": false, "errorId": [3]}})", 12, 3},
        {R"({"path": "/prod_v5/subuser/1", "answer": {"success": true}})", 18, 2},
    };
    for (auto& c : cases) {
        CAPTURE(c.failing);
        PlayedTest tablet;
        TxInternetCheck::instance();
        // The two are made before the answers are cut off, since making a child needs the backend.
        // Together with the child from the start there are three.
        for (const char* name : {"Tom", "Ben"})
            REQUIRE(tablet.Wait(tablet.client().Subusers->CreateSubuser(name, 1, Subuser::Male)));
        tablet.Behave(R"({"path": "/prod_v5/*", "answer": "none"})");
        for (int i : {0, 1, 2}) {
            Subuser& child = tablet.child(i);
            RavolinSummaryData game;
            game.game = "Game_1_ZS1";
            TobixMathSummaryData test;
            game.StartDate = test.StartDate = test.EndDate = DateTime::Now();
            // The number of the game is also the loop's counter. It makes the five games differ,
            // as they share one start time.
            for (game.gameNumber = 1; game.gameNumber <= 5; game.gameNumber++)
                child.Start(child.Data.Ravolin.Save(game, {}));
            child.Start(child.Data.Tobix.EvaluateAndSave({.grade = 2}, test, TobixMathData(child.id)));
            child.gold = 150;
            child.Save();
        }
        tablet.Run(200);
        // Takes what the backend has from the expected numbers and wants zero left. A surplus, as
        // from a result stored twice, would go below zero and fail as well as a gap.
        auto check = [&](int results, int children) {
            for (int i : {0, 1, 2}) {
                results -= int(tablet.Stored(i).at("summaries").as_array().size());
                children -= tablet.Stored(i).at("gold") == 150;
            }
            CHECK(results == 0);
            CHECK(children == 0);
        };
        // This rule takes the place of the one that lost every answer, so what isn't covered by it
        // can go out now.
        tablet.Behave(c.failing.c_str());
        tablet.Run(120);
        check(c.results, c.children);
        // From here on only what fails is left. However many results and children that is, the ten
        // minutes may hold at most 40 requests in total.
        tablet.Ask("DELETE", "/test/requests");
        tablet.Run(600);
        auto requests = tablet.Ask("GET", "/test/requests");
        CHECK(std::ranges::count_if(requests.as_array(), [](auto& request) {
                  return request.at("path").as_string().starts_with("/prod_v5");
              }) <= 40);
        tablet.MendLine();
        tablet.Run(60);
        // Whatever failed before has to arrive in the end, complete and without doubles.
        check(18, 3);
        CHECK(tablet.Waiting() == 0);
    }
}

// The backend refuses either the child's record or its garden by an error in the answer. The other
// part must still be saved, and the refused one kept for a later start.
TEST_CASE("what the backend refuses of a child holds up nothing else") {
    for (bool refusesGarden : {false, true}) {
        CAPTURE(refusesGarden);
        PlayedTest tablet;
        std::string path = refusesGarden ? "/prod_v5/subuser/1/garden" : "/prod_v5/subuser/1";
        tablet.Ask("PUT", "/test/behaviour",
                   {{"method", "POST"}, {"path", path}, {"answer", {{"success", false}, {"errorId", {40005}}}}});
        // Garden.Save() isn't called here. The changed garden is expected at the backend all the
        // same, so it has to go along with what playing the game sets off.
        tablet.child().Data.Garden.data = "two tulips";
        tablet.PlayGame(12);
        tablet.Settle();
        CHECK(tablet.Stored().at("gold") == (refusesGarden ? 112 : 100));
        CHECK(tablet.StoredGarden() == (refusesGarden ? "one tulip" : "two tulips"));
        CHECK(tablet.Requests(path).size() < 20);
        // Just the refused part is left on the device; the accepted part and the game's result
        // have been cleared.
        CHECK(tablet.Waiting() == 1);
        // The refusal is gone with this start, and what was kept must go out without a new game or
        // a new plant.
        tablet.KillAndStart();
        tablet.Settle();
        CHECK(tablet.Stored().at("gold") == 112);
        CHECK(tablet.StoredGarden() == "two tulips");
    }
}

// Imitates a second window of the app that still holds unsent files. The run under test must
// neither send nor clear them, and must send its own; once the window ends, the files go out with
// the next start.
TEST_CASE("what another window has to send is left to it until it ends") {
    PlayedTest tablet;
    tablet.CutLine();
    tablet.PlayGame(12);
    CHECK_FALSE(tablet.TakeTest());
    std::vector<std::string> names;
    for (auto& file : std::filesystem::directory_iterator(PersistentFolder() / "waiting"))
        names.push_back(file.path().filename());
    REQUIRE(names.size() == 2);
    // This name isn't among the two files found in the folder, so it is added by hand to be held
    // by the window as well.
    names.emplace_back("1_summaryData.json");

    std::optional<OwnedNames> window;
    // The path is made before the folder is switched below, so the window later locks the real
    // folder and not the one elsewhere.
    auto lock = PersistentFolder() / "waiting.lock";
    App::End();
    auto folder = PersistentFolder();
    SetPersistentFolder(tablet.service.folder / "elsewhere");  // the run that had them ends
    WaitingFile{1, 1, 1, "2020-01-01"}.Take();
    SetPersistentFolder(folder);
    // The window can take the names only after the app has let go of them, and in the real folder,
    // hence the order: end the app, take a file elsewhere, switch back, then lock.
    window.emplace(lock);
    for (auto& name : names) REQUIRE(window->Take(name));

    tablet.KillAndStart();
    tablet.PlayGame(8);
    tablet.Settle();
    // 100 + 8: the 12 coins belong to the window's files, so this run must leave them out and not
    // send a total of 120.
    CHECK(tablet.Stored().at("gold") == 108);
    CHECK(tablet.Stored().at("summaries").as_array().size() == 1);
    CHECK(tablet.Waiting() == 5);
    // Ends the window and with it its hold on the names. The next start may take them over: 108 +
    // 12 = 120 coins, and two games and the assessment make three summaries.
    window.reset();
    tablet.KillAndStart();
    tablet.Settle();
    CHECK(tablet.Stored().at("gold") == 120);
    CHECK(tablet.Stored().at("summaries").as_array().size() == 3);
    CHECK(tablet.Waiting() == 0);
}

TEST_CASE("a refresh without a line ends with its first question") {
    PlayedTest tablet;
    tablet.CutLine();
    tablet.Ask("DELETE", "/test/requests");
    CHECK_FALSE(tablet.Wait(tablet.client().Refresh()));
    CHECK(tablet.client().Error.HasError(ErrorTarnuk::undefined));
    // After the first request has failed there is no use in asking for the rest, so just one may
    // be in the log.
    CHECK(tablet.Ask("GET", "/test/requests").as_array().size() == 1);
}

// An answer can report success and still lack its content, or hold null in its place. That mustn't
// be read as "empty" and wipe what the app has.
TEST_CASE("what an answer lacks empties nothing") {
    const char* answers[] = {R"({"success": true})", R"({"success": true, "payload": null})"};
    for (auto* answer : answers) {
        CAPTURE(answer);
        PlayedTest tablet;
        auto answerSo = [&](const char* path) {
            tablet.Ask("PUT", "/test/behaviour",
                       {{"method", "GET"}, {"path", path}, {"answer", boost::json::parse(answer)}});
        };
        Subuser& mia = tablet.child();
        User& user = *tablet.client().User;
        user.accountSettings.accountOwnerName = "Maier";
        // The name has to be saved before the odd answers begin, so that it is settled data that a
        // bad load could destroy.
        REQUIRE(tablet.Wait(user.SaveAndWaitForSaveToFinish()));
        mia.Data.Blockbuilder.data = "a tower";
        answerSo("/prod_v5/*");
        CHECK_FALSE(tablet.Wait(user.Load()));
        CHECK_FALSE(tablet.Wait(tablet.client().Subusers->Load()));
        // What these three return isn't checked. What counts is that the data below is the same
        // afterwards.
        tablet.Wait(mia.Data.Garden.Load());
        tablet.Wait(mia.Data.Blockbuilder.Load());
        tablet.Wait(mia.Load());
        CHECK(user.accountSettings.accountOwnerName == "Maier");
        CHECK(mia.Data.Garden.data == "one tulip");
        CHECK(mia.Data.Blockbuilder.data == "a tower");

        // It doesn't tell either that a game isn't there.
        tablet.Ask(
            "PUT", "/test/behaviour",
            {boost::json::parse(
                 R"({"path": "/prod_v5/data/1/ravolin", "method": "POST", "answer": "none", "stored": true, "times": 1})"),
             {{"path", "/prod_v5/data/*"}, {"answer", boost::json::parse(answer)}, {"times", 2}}});
        // The game is stored at the first POST, but unheard. The next two answers say nothing
        // about which games there are, and the app must not conclude from them that its game is
        // missing, or it would be sent a second time.
        tablet.PlayGame(12);
        tablet.Settle();
        CHECK(tablet.Stored().at("gold") == 112);
        CHECK(tablet.StoredGarden() == "one tulip");
        CHECK(tablet.Stored().at("summaries").as_array().size() == 1);
    }
}

TEST_CASE("an answer with a child that lacks its id, or with another one, changes nothing") {
    for (const char* record : {R"({"name": "Mia"})", R"({"id": 2, "name": "Ben"})"}) {
        CAPTURE(record);
        PlayedTest tablet;
        // The child has 50 coins that the tablet doesn't know of. With the faulty answer taken as
        // this child's record they could be lost; by reading again the tablet gets to 150 + 12 =
        // 162.
        tablet.Ask("PUT", "/test/child/1", {{"gold", 150}});
        // The closing brackets end the list, the answer and the whole rule, which is opened in the
        // next line.
        std::string answer = R"("answer": {"success": true, "subusers": [)" + std::string(record) + "]}}";
        tablet.Behave((R"({"method": "GET", "path": "/prod_v5/subuser/1", "times": 1, )" + answer).c_str());
        tablet.PlayGame(12);
        tablet.Settle();
        CHECK(tablet.Stored().at("gold") == 162);
    }
    PlayedTest tablet;
    tablet.Behave(R"({"path": "/prod_v5/subuser", "answer": {"success": true, "subusers": [{"name": "Mia"}]}})");
    // In a list, one child without an id is enough to refuse the whole answer, and the child that
    // was there before stays.
    CHECK_FALSE(tablet.Wait(tablet.client().Subusers->Load()));
    CHECK(tablet.client().Subusers->Count() == 1);
}

// One tablet earns 20 and later 12, the other 50 in between, and the answer that should tell the
// first about the 50 lacks one member. The gap must be taken as "not known": read as zero or as
// unchanged, it would lose a gain or count it twice.
TEST_CASE("what an answer lacks of a child may have changed elsewhere: it is neither lost nor counted twice") {
    for (const char* member : {"gold", "badgeList", "gameSettings", "tobixStoryData"})
        for (const char* path : {"/prod_v5/subuser/1", "/prod_v5/subuser"}) {
            CAPTURE(member);
            CAPTURE(path);
            PlayedTest tablet;
            auto put = [&](const boost::json::value& child) {
                boost::json::object changed;
                for (const char* name : {"gold", "badgeList", "gameSettings", "tobixStoryData"})
                    changed[name] = child.at(name);
                tablet.Ask("PUT", "/test/child/1", changed);
            };
            tablet.child().badgeList = {1};
            tablet.PlayGame(20);
            tablet.Settle();
            auto before = tablet.Stored();
            tablet.TakeTablet("another");
            tablet.child().badgeList = {1, 2};
            tablet.child().TobixStoryData.GetStoryProgressById(0).currentDay = 7;
            tablet.PlayGame(50, 1);
            tablet.Settle();
            auto after = tablet.Stored();
            // Hides the other tablet's save again, so that this one starts from 120 and knows
            // nothing of the 50 coins, the second badge or day 7.
            put(before);
            tablet.TakeTablet("device");
            tablet.CutLine();
            tablet.PlayGame(12);
            // Gives the tablet time to try and fail, so its 12 coins are unsent when the line
            // returns and the backend jumps to 170.
            tablet.Run(3);
            tablet.MendLine();
            put(after);
            // Erased only after the put, so the backend itself has the full record. The gap is in
            // one answer, and a later read can fill it.
            after.as_object().erase(member);
            tablet.Ask("PUT", "/test/behaviour",
                       {{"method", "GET"},
                        {"path", path},
                        {"times", 1},
                        {"answer", {{"success", true}, {"subusers", boost::json::array{after}}}}});
            REQUIRE(tablet.Wait(tablet.client().Subusers->Load()));
            // Visits both tablets, with time to send before and after each change, since either
            // might add its gain once more: 100 + 20 + 50 + 12 = 182 on both.
            for (const char* next : {"device", "another"}) {
                tablet.Settle();
                tablet.TakeTablet(next);
                tablet.Settle();
                Subuser& mia = tablet.child();
                CHECK(mia.gold == 182);
                CHECK(mia.badgeList == std::vector{1, 2});
                CHECK(mia.Settings.Ravolin().game1Level == 6);
                CHECK(mia.StatisticsCompletedTrainingGames() == 3);
                CHECK(mia.TobixStoryData.GetStoryProgressById(0).currentDay == 7);
            }
        }
}

TEST_CASE("only an account that never had a child here may come without its list of children") {
    PlayedTest tablet;
    const char* none = R"({"path": "/prod_v5/subuser", "answer": {"success": true}})";
    App::GoAway(1);
    tablet.Frame(2);
    tablet.Restart();
    REQUIRE(tablet.Wait(tablet.client().Login()));
    REQUIRE(tablet.Wait(tablet.client().User->Load()));
    tablet.Behave(none);
    // The account is the same as before the restart and had a child on this device, so a missing
    // list can't mean that there are none.
    CHECK_FALSE(tablet.Wait(tablet.client().Subusers->Load()));
    tablet.SignIn();
    // For the account signed in here the same answer passes, as no child of it has been seen. As
    // soon as one is made, the answer is refused again.
    CHECK(tablet.Wait(tablet.client().Subusers->Load()));
    REQUIRE(tablet.Wait(tablet.client().Subusers->CreateSubuser("Tom", 1, Subuser::Male)));
    CHECK_FALSE(tablet.Wait(tablet.client().Subusers->Load()));
}

// Some answers lack the same thing each time. The app refuses them at first, then goes on with
// what it has, but marks it as incomplete so that the gap isn't saved over the backend's data.
TEST_CASE("what the backend never sends keeps nobody waiting for ever, and is not written over") {
    const char* answers[] = {
        R"({"path": "/prod_v5/subuser", "answer": {"success": true}})",
        R"({"method": "GET", "path": "/prod_v5/user",
            "answer": {"success": true, "id": 1, "account": {"accountOwnerName": "Maier"}}})",
    };
    for (auto* answer : answers) {
        CAPTURE(answer);
        bool lacksChildren = answer == answers[0];
        PlayedTest tablet;
        User* user = tablet.client().User.Get();
        user->notificationSettings.email = "mum@home.example";
        REQUIRE(tablet.Wait(user->SaveAndWaitForSaveToFinish()));
        tablet.CutLine();
        tablet.PlayGame(12);
        App::GoAway(1);
        tablet.Frame(2);
        tablet.Restart();
        tablet.Behave(answer);
        // The first login after the restart may fail, the second must not. Without a login, the
        // loading below couldn't be judged.
        if (!tablet.Wait(tablet.client().Login())) REQUIRE(tablet.Wait(tablet.client().Login()));
        user = tablet.client().User.Get();
        Subusers& children = *tablet.client().Subusers;
        auto load = [&] { return tablet.Wait(user->Load()) && tablet.Wait(children.Load()); };
        double begun = Clock::RealSeconds();
        while (!load()) tablet.Run(2);
        // The incomplete answer is refused for about 20 seconds, with a new try after every two.
        // The lower limit guards against giving in at once, the upper one against waiting without
        // end.
        CHECK(Clock::RealSeconds() - begun > 19);
        CHECK(Clock::RealSeconds() - begun < 25);
        CHECK(load());
        // The bools count as numbers: no child where the list is missing, else one.
        CHECK(children.Count() == !lacksChildren);
        CHECK(children.IsWhole() == !lacksChildren);

        user->accountSettings.accountOwnerName = "Schmidt";
        // Where the user's own record came incomplete, saving it would wipe what was missing, so
        // the save has to fail and the name go back to the one from the answer. Where only the
        // children are missing, the user can be saved.
        CHECK(tablet.Wait(user->SaveAndWaitForSaveToFinish()) == lacksChildren);
        CHECK(user->accountSettings.accountOwnerName == (lacksChildren ? "Schmidt" : "Maier"));
        App::GoAway(100 * 86400);
        tablet.Frame(2);
        tablet.Run(60);
        tablet.KillAndStart();
        // The record is complete again after the restart, and the setting saved at the beginning
        // must have survived at the backend.
        CHECK(tablet.client().User->notificationSettings.email == "mum@home.example");
        tablet.Settle();
        // The game played before all this has waited through the 100 days and still goes out once.
        CHECK(tablet.Stored().at("gold") == 112);
        CHECK(tablet.Stored().at("summaries").as_array().size() == 1);
    }
}

TEST_CASE("a child's first assessment arrives also where a list of none is left out") {
    PlayedTest school;
    school.CutLine();
    CHECK_FALSE(school.TakeTest());
    school.Restart();
    // Here the list of dates is missing from each answer, not just from a few. The app has to take
    // that for "no results yet" at some point, or a first assessment would wait without end.
    school.Behave(R"({"method": "GET", "path": "/prod_v5/data/*/dates", "answer": {"success": true}})");
    if (!school.Wait(school.client().Login())) REQUIRE(school.Wait(school.client().Login()));
    school.LoadAll();
    school.Settle();
    CHECK(school.Stored().at("summaries").as_array().size() == 1);
}

TEST_CASE("math assessments that ended without a line are evaluated once, and what they decide stays") {
    PlayedTest school;
    // The date makes the backend ask this child to take the math assessment, which shows as
    // doTobix24M once the children are loaded.
    school.Ask("PUT", "/test/child/1", boost::json::parse(R"({"school": {"tobix24m": "2020-09-13 12:00:00"}})"));
    REQUIRE(school.Wait(school.client().Subusers->Load()));
    REQUIRE(school.child().schoolSettings.doTobix24M);

    school.CutLine();
    TobixMathSummaryData summary;
    summary.grade = 2;
    summary.StartDate = summary.EndDate = DateTime::Now();
    TobixMathData tasks(1);
    tasks.rzList = {{"platform"}, {"Android"}};
    // Two assessments end without a line. Their numbers of completed games, 0 and 60, tell them
    // apart in the results further down.
    for (int games : {0, 60}) {  // nobody was at home for long
        summary.completedGamesCount = games;
        CHECK_FALSE(school.Wait(school.child().Data.Tobix.EvaluateAndSave({.grade = 2}, summary, tasks)));
    }
    CHECK(school.Waiting() == 7);
    // Drops the failed tries from the log, so that the evaluations counted at the end are those
    // made after the line is back.
    school.Ask("DELETE", "/test/requests");

    // The wish for an assessment has to be gone in both states, evaluated or not. The training
    // mode changes only when the evaluation has come back from the backend.
    auto check = [&](bool isEvaluated) {
        CHECK_FALSE(school.child().schoolSettings.doTobix24M);  // the child isn't asked again
        using enum RavolinSettings::TrainingMode;
        CHECK(school.child().Settings.Ravolin().trainingMode == (isEvaluated ? BasisNumerisch : Ausgeglichen));
    };
    school.KillAndStart();
    check(false);
    school.Until([&] { return !school.child().Data.Tobix.LocalDataExists(); });
    // A second restart shows that the mode was kept and not just set in memory.
    school.KillAndStart();
    check(true);
    school.Settle();
    // Loading brings the backend's record of the child, which must not undo what the evaluation
    // decided.
    REQUIRE(school.Wait(school.client().Subusers->Load()));  // somebody types a PIN
    check(true);
    CHECK(school.Waiting() == 0);
    auto results = school.Stored().at("summaries").as_array();
    REQUIRE(results.size() == 2);
    CHECK(results[1].at("summary").at("completedGamesCount") == 60);
    // The data is a string with JSON in it, whose members are tables as text. The child's id has
    // been put in front as a first column, in the heading and in the row.
    auto rows = boost::json::parse(results[0].at("data").as_string());
    CHECK(rows.at("rz") == "\"subuser_id\";\"platform\"\n\"1\";\"Android\"\n");
    CHECK(rows.at("eval").as_string().starts_with("\"subuser_id\";\"platform\";\"land\""));
    // One evaluation for each of the two assessments, though the app was started twice in between.
    CHECK(school.Requests("/evaluation/tobixmath").size() == 2);
}

TEST_CASE("what waits goes out with its own child only, and not for ever") {
    constexpr double day = 86400;
    PlayedTest tablet;
    // Makes a second account with a child of its own at the backend, to sign in with on the same
    // device.
    auto other = tablet.Ask("PUT", "/test/account", boost::json::parse(R"({"children": [{"name": "Tom"}]})"));
    tablet.CutLine();
    tablet.PlayGame(12);
    tablet.Settle();
    tablet.MendLine();
    tablet.Ask("DELETE", "/test/requests");
    tablet.SignInByLink(other);
    REQUIRE(tablet.child().name == "Tom");
    tablet.Settle();
    // The coins and the game of the first child stay on the device while the other account is in
    // use, and the log below has no request about them.
    CHECK(tablet.Waiting() == 2);
    CHECK(boost::json::serialize(tablet.Ask("GET", "/test/requests")).find("ata/1/ravolin") == std::string::npos);
    tablet.SignInByLink(tablet.account);
    tablet.Settle();
    CHECK(tablet.Stored().at("gold") == 112);
    CHECK(tablet.Stored().at("summaries").as_array().size() == 1);
    CHECK(tablet.Waiting() == 0);

    tablet.client().Subusers->SelectFakeSubuser();
    // The demo child's coins change in the app, yet nothing is put among the waiting files,
    // neither for a game nor for an assessment.
    tablet.PlayGame(5);
    CHECK(tablet.child().gold == 180);
    CHECK(tablet.Wait(tablet.child().Data.Tobix.EvaluateAndSave({}, {}, {})));
    CHECK(tablet.Waiting() == 0);
    // Loading the children must not end the demo; that takes the call to UnselectActive.
    REQUIRE(tablet.Wait(tablet.client().Subusers->Load()));
    CHECK(Subuser::IsDemoUser());
    tablet.client().Subusers->UnselectActive();
    REQUIRE(tablet.Wait(tablet.client().Subusers->Load()));

    tablet.CutLine();
    tablet.PlayGame(8);
    // Each SUBCASE below starts with these two waiting files, as doctest runs the test from the
    // top for each of them, and each must end with none.
    REQUIRE(tablet.Waiting() == 2);
    SUBCASE("the child was deleted elsewhere") {
        tablet.TakeTablet("another");
        REQUIRE(tablet.Wait(tablet.child().Delete()));
        tablet.TakeTablet("device");
        CHECK(tablet.client().Subusers->Count() == 0);
        // The child is gone from the list, but its files are kept for 89 days. Two days more make
        // 91, and they are cleared, so the limit lies in between.
        App::GoAway(89 * day);
        tablet.Frame(2);
        tablet.KillAndStart();
        tablet.Settle();
        CHECK(tablet.Waiting() == 2);
        App::GoAway(2 * day);
        tablet.Frame(2);
        tablet.KillAndStart();
        tablet.Settle();
    }
    SUBCASE("the child is deleted here") {
        tablet.MendLine();
        // A child deleted on this tablet can't come back, so its files go at once, without the
        // long wait of the case above.
        REQUIRE(tablet.Wait(tablet.child().Delete()));
    }
    SUBCASE("the account is deleted here") {
        tablet.MendLine();
        REQUIRE(tablet.Wait(tablet.client().User->Delete()));
        CHECK_FALSE(tablet.client().LoggedIn());
    }
    CHECK(tablet.Waiting() == 0);
}

TEST_CASE("a child that is deleted while its results are sent again keeps nobody else's") {
    PlayedTest tablet;
    REQUIRE(tablet.Wait(tablet.client().Subusers->CreateSubuser("Tom", 1, Subuser::Male)));
    tablet.CutLine();
    for (int i : {0, 1}) {
        Subuser& child = tablet.child(i);
        child.Start(child.Data.Ravolin.Save({}, {}));
    }
    tablet.Settle();
    // Takes the place of the cut line and holds back the answer for child 1, so there is time to
    // remove that child while its transfer is waiting.
    tablet.Behave(R"({"path": "/prod_v5/data/1/dates", "seconds": 0.3})");
    tablet.client().Subusers->TransferLocalData();
    tablet.RunSlowly([frames = 0]() mutable { return ++frames > 3; });
    tablet.client().Subusers->Remove(1);
    tablet.RunSlowly([&] { return tablet.Waiting() == 0; });
    // Stored counts children from 0, so this is Tom, whose result had to go out though the
    // transfer before his broke off.
    CHECK(tablet.Stored(1).at("summaries").as_array().size() == 1);
    CHECK(tablet.Waiting() == 0);
}

TEST_CASE("a child that is deleted while its assessment is sent again holds up nobody else's results") {
    PlayedTest tablet;
    TxInternetCheck::instance();
    Subusers& children = *tablet.client().Subusers;
    REQUIRE(tablet.Wait(children.CreateSubuser("Tom", 1, Subuser::Male)));
    tablet.CutLine();
    CHECK_FALSE(tablet.TakeTest());
    tablet.Behave(R"({"path": "/prod_v5/evaluation/*", "seconds": 0.5})");
    children.TransferLocalData();
    // Starts deleting while the evaluation of this child's assessment is still under way for half
    // a second. The transfer then returns to a child that no longer exists.
    auto deleting = tablet.client().Start(tablet.child().Delete());
    tablet.RunSlowly([&] { return !deleting.IsRunning(); });
    REQUIRE(children.Count() == 1);

    tablet.Behave(R"({"path": "/prod_v5/*", "answer": "none"})");
    // Tom is the only child left. His game fails for 100 seconds and must be sent once the line is
    // back; a transfer still counted as running would hold it up.
    tablet.PlayGame(12);
    tablet.Run(100);
    tablet.MendLine();
    tablet.Run(60);
    CHECK(tablet.Stored().at("summaries").as_array().size() == 1);
}

TEST_CASE("a result that the service refuses is tried less and less often, and not for ever") {
    PlayedTest tablet;
    tablet.Behave(R"({"path": "/prod_v5/data/1/ravolin", "answer": 400})");
    tablet.PlayGame(12);
    tablet.Run(12);
    CHECK(tablet.Requests("/data/1/ravolin").size() == 3);
    tablet.Settle();
    // Three more tries come during Settle, and then the app rests until another day.
    CHECK(tablet.Requests("/data/1/ravolin").size() == 3);
    std::vector<int> asked;
    // Lets one day pass per round until the file has been cleared, and notes the day once for
    // every request it brought. The limit of 90 keeps the loop from running on if the result were
    // tried for ever.
    for (int day = 1; tablet.Waiting() > 0; day++) {
        App::GoAway(86400);
        tablet.Frame(2);
        if (!tablet.Wait(tablet.client().Refresh())) REQUIRE(tablet.Wait(tablet.client().Refresh()));
        tablet.Run(0.1f);
        asked.insert(asked.end(), tablet.Requests("/data/1/ravolin").size(), day);
        REQUIRE(day <= 90);
    }
    // After three daily tries the gaps double: 4, 8, 16 and 32 days. The next one would be on day
    // 127, and the loop has ended by day 90.
    CHECK(asked == std::vector{1, 2, 3, 7, 15, 31, 63});
}

TEST_CASE("results go out as they were, whatever becomes of the device's clock and the app's version") {
    constexpr double year = 365 * 86400;
    PlayedTest tablet;
    tablet.CutLine();
    tablet.PlayGame(12, 1);
    tablet.Run(10);
    tablet.PlayGame(8);
    tablet.Settle();
    std::vector<boost::json::value> bodies;
    // The log has several tries of each game. Since a repeated try has the very same body, leaving
    // out equal ones must leave exactly two.
    for (auto& request : tablet.Requests("/data/1/ravolin"))
        if (!std::ranges::count(bodies, request.at("body"))) bodies.push_back(request.at("body"));
    REQUIRE(bodies.size() == 2);

    // Another tablet has a newer app, which knows one more setting. This one gets it, too.
    tablet.Ask("PUT", "/test/child/1",
               boost::json::parse(R"({"gameSettings": {"ravolin": {"game1Level": 5, "game28Level": 4}}})"));
    tablet.Ask("PUT", "/test/time", {{"ahead", year}});
    // The device's clock goes back a year while the backend's goes ahead by one. A body that took
    // its time or the settings at sending, and not at the game, would differ from the first try.
    Clock::Simulate(Clock::Now() - year);
    tablet.KillAndStart();
    tablet.Settle();
    auto sent = tablet.Requests("/data/1/ravolin");
    REQUIRE(sent.size() == 2);
    for (int i : {0, 1}) CHECK(sent[i].at("body") == bodies[i]);
    // Level 5 was raised by one in the first game, and the setting added by the newer app is kept
    // beside it.
    CHECK(tablet.child().Settings.Ravolin().game1Level == 6);
    CHECK(tablet.child().Settings.Ravolin().game28Level == 4);
    CHECK(tablet.Stored().at("gold") == 120);
    CHECK(tablet.Waiting() == 0);
}

TEST_CASE("a garden outlives a failed upload, and two plants that are sent at once") {
    PlayedTest tablet;
    Garden& garden = tablet.child().Data.Garden;
    tablet.CutLine();
    garden.data = "two tulips";
    CHECK_FALSE(tablet.Wait(garden.Save()));
    tablet.MendLine();
    // The backend still has "one tulip", as the save failed. Loading must not put that in place of
    // the garden that waits to be sent.
    REQUIRE(tablet.Wait(garden.Load()));  // to the badge book and back
    CHECK(garden.data == "two tulips");
    tablet.Settle();
    CHECK(tablet.StoredGarden() == "two tulips");

    tablet.Behave(R"({"path": "/prod_v5/subuser/1/garden", "seconds": 0.2, "times": 1})");
    garden.data = "three tulips";
    auto first = tablet.client().Start(garden.Save());
    // Lets the first, slow save get on its way before the garden changes. If the second were sent
    // beside it, the older garden could arrive last and stay.
    tablet.RunSlowly([frames = 0]() mutable { return ++frames > 3; });
    garden.data = "three tulips, one rose";
    auto second = tablet.client().Start(garden.Save());
    tablet.RunSlowly([&] { return !first.IsRunning() && !second.IsRunning(); });
    CHECK(tablet.StoredGarden() == "three tulips, one rose");
    CHECK(tablet.Waiting() == 0);

    tablet.CutLine();
    garden.data = "four tulips";
    CHECK_FALSE(tablet.Wait(garden.Save()));
    // The backend's garden changes while the tablet's own is unsent. These texts have no places
    // that could be joined one by one, and here the backend's garden is the one that stays.
    tablet.Ask("PUT", "/test/child/1", {{"garden", "an oak"}});
    tablet.KillAndStart();
    CHECK(tablet.child().Data.Garden.data == "an oak");
    tablet.Settle();
    CHECK(tablet.StoredGarden() == "an oak");
    CHECK(tablet.Waiting() == 0);
}

TEST_CASE("what was planted on two tablets stands in one garden") {
    struct {
        // Join gets the garden both sides started from, then the two versions. A place changed on
        // one side takes that change, also when a plant was taken away. If both changed it, theirs
        // stays: in the second case b becomes oak here and tulip there, and tulip is kept.
        const char *known, *ours, *theirs, *joined;
    } cases[] = {
        {"1;a,,;b,,;c,,;#a,,;", "1;a,rose,7;b,,;c,,;#a,oak,7;", "1;a,,;b,tulip,7;c,,;#a,,;",
         "1;a,rose,7;b,tulip,7;c,,;#a,oak,7;"},
        {"a,rose,7;b,rose,7;", "a,,;b,oak,7;", "a,rose,7;b,tulip,7;", "a,,;b,tulip,7;"},  // taken away; both planted
        {"", "a,rose,7;b,,;#a,oak,7;", "a,,;b,tulip,7;", "a,rose,7;b,tulip,7;#a,oak,7;"},
        {"1,1,1,1;a,,;", "2,2,2,2;a,,;", "1,1,1,1;a,oak,7;", "2,2,2,2;a,oak,7;"},  // the walls' colour
        {"a,,;", "a,,;b,rose,7;", "a,oak,7;", "a,oak,7;b,rose,7;"},  // a place that a former app doesn't have
    };
    // The third case has no known garden: a plant then wins over an empty place, whichever side it
    // is on. In the last, b is missing from theirs, which counts as unknown there and not as taken
    // away, so the rose is added at the end.
    for (auto& c : cases) CHECK(Garden::Join(c.known, c.ours, c.theirs) == c.joined);
}
