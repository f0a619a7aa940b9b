/*
 * Spoils, hides or blocks files in the app's folders, and records that the service gives out, then
 * checks that what a child has earned is neither lost nor sent wrongly. The usual path is to cut
 * the line, play, damage something, kill and start the app, let it settle and compare the
 * service's record. Starting again also brings the line back, so a case that needs to stay offline
 * cuts it anew. The tablet's child starts with 100 coins, and PlayGame adds its first argument to
 * them.
 */
#include "backend/waiting/kept_file.h"
#include "played_test.h"
#include <sys/resource.h>
#include <utime.h>

// What must hold when files are damaged, can't be read for a while, or can't be written.

namespace fs = std::filesystem;

namespace {

// Sets the size up to which this process may write files to zero, until HasRoom or its own end.
// Reading and deleting still work. Processes started meanwhile inherit the limit, so create it
// after the test device with its service.
class FullDisk {
public:
    FullDisk() {
        // Without this, the first write beyond the limit would end the test program by a signal;
        // with it, the write just fails with an error.
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        // The hard limit stays as it was, since a process without privileges could not raise it
        // again in HasRoom.
        rlimit full{0, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() { HasRoom(); }
    void HasRoom() { setrlimit(RLIMIT_FSIZE, &before); }

private:
    rlimit before{};
};

}  // namespace

TEST_CASE("a login that can't be read for a while is not lost") {
    PlayedTest tablet;
    fs::path store = PersistentFolder() / "credentials", key = tablet.service.folder / "config/velmor/credentials.key";
    fs::path away = tablet.service.folder / "away";
    // Requests also empties the service's list, so the check at the end sees only what this start
    // sent. No login may go out while the credentials exist but can't be read, or a new account
    // could take their place.
    auto startInVain = [&] {
        tablet.Requests("");
        tablet.Restart();
        CHECK_FALSE(tablet.Wait(tablet.client().Login()));
        CHECK(tablet.Requests("/login").empty());
    };
    // A directory under the file's name makes the path exist but reading fail, unlike a file that
    // is gone.
    auto block = [&](const fs::path& file) {
        fs::rename(file, away);
        fs::create_directory(file);
        startInVain();
        fs::remove_all(file);
        fs::rename(away, file);
    };
    SUBCASE("its file can't be read") { block(store); }
    SUBCASE("its key can't be read") { block(key); }
    SUBCASE("its key is gone or damaged for one start, which makes a new account") {
        std::string whole = *ReadFile(key);
        for (bool isGone : {true, false}) {
            if (isGone) DeleteFile(key);
            else WriteFile(key, "cut");
            tablet.KillAndStart();
            CHECK(tablet.client().Subusers->Count() == 0);
            if (!isGone) CHECK(ReadFile(key) == "cut");
            WriteFile(key, whole);
            tablet.Restart();
            tablet.client();
        }
    }
    SUBCASE("junk lies among the preferences") {
        Preferences().Set("TarnukAPI_DeviceToken", "junk");
        tablet.Restart();
    }
    REQUIRE(tablet.Wait(tablet.client().Login()));
    tablet.LoadAll();
    CHECK(tablet.client().User->id == tablet.account.at("id"));
}

TEST_CASE("an assessment with a damaged file is held back, not sent in part, and not for ever") {
    struct {
        const char* name;
        bool isGone;
    } cases[] = {{"1_evaluationRequest.json", false},
                 {"1_evaluationRequest.json", true},
                 {"1_summaryData.json", false},
                 {"1_taskData.json", false}};
    for (auto& [name, isGone] : cases) {
        CAPTURE(name);
        PlayedTest tablet;
        tablet.CutLine();
        CHECK_FALSE(tablet.TakeTest());
        fs::path file = PersistentFolder() / name;
        WriteFile(file, ReadFile(file)->substr(0, 20));
        // Rewriting gave the file the system's time. It is set to that of the app's clock, which
        // GoAway moves on below.
        utimbuf today{std::time_t(Clock::Now()), std::time_t(Clock::Now())};
        utime(file.c_str(), &today);
        if (isGone) DeleteFile(file);

        // After 89 days, what is left of the three files still waits; 2 more make 91, and it is
        // given up. The limit has to lie between the two.
        for (auto [days, files] : {std::pair(89, isGone ? 2 : 3), {2, 0}}) {
            App::GoAway(days * 86400);
            tablet.Frame(2);
            tablet.KillAndStart();
            tablet.Settle();
            CHECK(tablet.Waiting() == files);
            CHECK(tablet.Stored().at("summaries").as_array().empty());
        }
    }
}

TEST_CASE("a child whose waiting file is damaged inside is loaded as the backend has it") {
    for (const char* text : {"now", "known"}) {
        CAPTURE(text);
        PlayedTest tablet;
        tablet.CutLine();
        tablet.PlayGame(12);
        tablet.Settle();
        tablet.Ask("PUT", "/test/child/1", {{"gold", 150}});
        for (auto& file : WaitingFile::All()) {
            // Files with another number than 0 are passed over; the one with 0 holds the child's
            // profile.
            if (file.number) continue;
            boost::json::value content = boost::json::parse(*file.Read());
            content.at("profile").at(text) = "junk";
            // Written by the app's own means, so the file as such is in order and just the profile
            // inside is junk.
            file.Write(boost::json::serialize(content));
        }
        tablet.KillAndStart();
        // The 150 comes from the service; the game in the waiting file would have made it 112.
        CHECK(tablet.child().gold == 150);
    }
}

TEST_CASE("one changed byte is never sent as truth") {
    PlayedTest tablet;
    tablet.CutLine();
    tablet.PlayGame(12);
    CHECK_FALSE(tablet.TakeTest());
    std::vector<fs::path> files;
    for (auto& entry : fs::recursive_directory_iterator(PersistentFolder()))
        if (entry.path().extension() == ".json" || entry.path().parent_path().filename() == "waiting")
            files.push_back(entry.path());
    REQUIRE(files.size() == 5);
    for (auto& file : files) {
        std::string content = *ReadFile(file);
        // Goes through the digits before the digest and lowers one at a time, say 7 to 6, which
        // often leaves valid JSON with a wrong value. Zeros are left out, as the character before
        // 0 is a slash and no digit.
        for (size_t digit = content.find_first_of("123456789"); digit < content.rfind(",\"digest\"");
             digit = content.find_first_of("123456789", digit + 1)) {
            std::string changed = content;
            changed[digit]--;
            WriteFile(file, changed);
            if (KeptFile::Read(file)) FAIL_CHECK(file.filename().string(), " is read with a changed byte ", digit);
        }
        WriteFile(file, content.substr(0, content.rfind(",\"digest\"")) + "}");  // as former versions wrote it
        CHECK(KeptFile::Read(file));
    }
    // The files now lack their digests, and what they hold has to arrive all the same: 12 coins,
    // the game and the assessment.
    tablet.KillAndStart();
    tablet.Settle();
    CHECK(tablet.Stored().at("gold") == 112);
    CHECK(tablet.Stored().at("summaries").as_array().size() == 2);
}

TEST_CASE("an earlier game isn't lost when its file can't be read for a while") {
    PlayedTest tablet;
    tablet.CutLine();
    tablet.PlayGame(12, 1);
    tablet.Settle();
    fs::path away = tablet.service.folder / "away", child = PersistentFolder() / "waiting";
    child /= fmt::format("1_1_{}_0", WaitingFile::All()[0].since);
    fs::rename(child, away);
    // The directory keeps the app from reading the file and from writing a new one in its place.
    fs::create_directory(child);
    tablet.KillAndStart();
    CHECK(tablet.child().gold == 100);
    bool isOffline = false;
    SUBCASE("and the next one is played without a line, too") { isOffline = true; }
    SUBCASE("and the next one is saved") {}
    if (isOffline) tablet.CutLine();
    tablet.PlayGame(8);
    tablet.Settle();
    fs::remove(child);
    fs::rename(away, child);
    tablet.KillAndStart();
    // 100 and both games, 12 and 8: the file that came back is joined with what was played since,
    // and neither replaces the other.
    CHECK(tablet.child().gold == 120);
    CHECK(tablet.child().Settings.Ravolin().game1Level == 6);
    CHECK(tablet.child().StatisticsCompletedTrainingGames() == 2);
    tablet.Settle();
    CHECK(tablet.Stored().at("gold") == 120);
    CHECK(tablet.Waiting() == 0);
}

TEST_CASE("a result whose date lies ahead is sent at once") {
    PlayedTest tablet;
    tablet.CutLine();
    tablet.PlayGame(12);
    tablet.Settle();
    for (auto& file : WaitingFile::All()) {
        if (!file.IsResult()) continue;
        // The day is part of the file's name, so a new date means writing a second file and
        // deleting the first.
        WaitingFile ahead = file;
        ahead.since = "2099-01-01";
        ahead.Write(*file.Read());
        file.Delete();
    }
    tablet.KillAndStart();
    tablet.Settle();
    CHECK(tablet.Stored().at("summaries").as_array().size() == 1);
}

TEST_CASE("with a full disk and no line, results wait in memory") {
    PlayedTest tablet;
    tablet.CutLine();
    FullDisk disk;
    tablet.PlayGame(12);
    tablet.PlayGame(8);
    CHECK_FALSE(tablet.TakeTest());
    tablet.Run(60);
    disk.HasRoom();

    SUBCASE("and are written when the app goes to the background") {
        App::GoAway(1);
        tablet.Frame(2);
        // Two games, the child and the three files of the assessment.
        CHECK(tablet.Waiting() == 6);
        tablet.KillAndStart();
    }
    SUBCASE("until the line is back") {}
    tablet.MendLine();
    // The second round shows that what has been sent isn't sent again: there are still 3 results.
    for (int i = 0; i < 2; i++) {
        REQUIRE(tablet.Wait(tablet.client().Refresh()));
        tablet.Settle();
        CHECK(tablet.Stored().at("summaries").as_array().size() == 3);
    }
    CHECK(tablet.Stored().at("gold") == 120);
}

TEST_CASE("a full disk on a new day takes nothing of what lies there") {
    PlayedTest tablet;
    tablet.PlayGame(12);
    tablet.Settle();
    auto files = [] { return std::distance(fs::directory_iterator(PersistentFolder() / "waiting"), {}); };
    REQUIRE(files() == 1);
    App::GoAway(86400);
    tablet.Frame(2);
    tablet.CutLine();
    FullDisk disk;
    tablet.PlayGame(8);
    // The file of the day before has to stay while its successor can't be written.
    CHECK(files() == 1);
    disk.HasRoom();
    tablet.PlayGame(4);
    CHECK(files() == 3);
    tablet.KillAndStart();
    tablet.Settle();
    // 100 plus 12, 8 and 4: the game played with the full disk counts, too.
    CHECK(tablet.Stored().at("gold") == 124);
}

TEST_CASE("how the backend has a school's children takes one file, and goes with the account") {
    PlayedTest tablet;
    for (int i = 0; i < 3; i++) REQUIRE(tablet.Wait(tablet.client().Subusers->CreateSubuser("Tom", 1, Subuser::Male)));
    App::GoAway(1);
    tablet.Frame(2);
    CHECK(WaitingFile::All().empty());
    std::string whole(tablet.Stored().at("gameSettings").as_string());
    tablet.Ask("PUT", "/test/child/1", {{"gameSettings", whole.substr(0, 20)}});
    tablet.KillAndStart();
    CHECK(tablet.child().Settings.Ravolin().game1Level == 5);  // which the damaged answer lacks
    REQUIRE(tablet.Wait(tablet.client().User->Delete()));
    App::GoAway(1);
    tablet.Frame(2);
    CHECK_FALSE(fs::exists(PersistentFolder() / "last_known"));
}

TEST_CASE("what a damaged answer lacks is as the backend last had it, not as in a new child") {
    PlayedTest tablet;
    std::string whole(tablet.Stored().at("gameSettings").as_string());
    tablet.child().TobixStoryData.GetStoryProgressById(0).currentDay = 7;
    tablet.child().badgeList = {1, 2};
    // Brings neither coins nor a level, but gets the story and the badges saved, so that the
    // service has them before the damage starts.
    tablet.PlayGame(0);
    tablet.Settle();
    tablet.KillAndStart();
    tablet.CutLine();
    auto check = [&] {
        Subuser& mia = tablet.child();
        CHECK(mia.name == "Mia");
        CHECK(mia.gold == 100);
        CHECK(mia.badgeList == std::vector{1, 2});
        CHECK(mia.Settings.Ravolin().game1Level == 5);
        CHECK(mia.TobixStoryData.GetStoryProgressById(0).currentDay == 7);
    };
    // Missing members, wrong types, a number too large for 32 bits, settings cut short inside
    // their text, and a negative amount of coins. In none of these cases may a value fall back to
    // that of a new child.
    const char* damaged[] = {
        R"({"id": 1})",
        R"({"id": 1, "name": "", "gender": 7, "gold": null, "badgeList": "x", "gameSettings": {}, "tobixStoryData": 5})",
        R"({"id": 1, "gold": 99999999999, "gameSettings": "{\"ravolin\":\"{cut", "tobixStoryData": "{"})",
        R"({"id": 1, "gold": "many", "gameSettings": "{\"ravolin\":\"{cut\"}"})",
        R"({"id": 1, "gold": -5})",
    };
    for (auto* record : damaged) {
        CAPTURE(record);
        tablet.child().SetFromResponse(*FromJson<ResponseSubuser>(record));
        check();
    }
    tablet.MendLine();
    tablet.Ask("PUT", "/test/child/1", {{"gameSettings", whole.substr(0, 20)}});
    tablet.KillAndStart();
    check();
}

TEST_CASE("settings of a new child that can't be read go back as they came") {
    PlayedTest tablet;
    std::string cut(tablet.Stored().at("gameSettings").as_string());
    cut.pop_back();
    tablet.Ask("PUT", "/test/child/1", {{"gameSettings", cut}});
    // The other tablet has never seen this child's settings whole, so it has no earlier ones to
    // fall back on.
    tablet.TakeTablet("another");
    tablet.CutLine();
    tablet.PlayGame(12, 1);
    tablet.KillAndStart();
    tablet.Settle();
    CHECK(tablet.Stored().at("gold") == 112);
    // The coins are saved, but the settings must not be replaced by those of a new child: the
    // broken text stays letter by letter.
    CHECK(tablet.Stored().at("gameSettings").as_string() == cut);
}
