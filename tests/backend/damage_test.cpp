#include "played_test.h"
#include <sys/resource.h>
#include <utime.h>

// What must hold when files are damaged, can't be read for a while, or can't be written.

namespace fs = std::filesystem;

TEST_CASE("a login that can't be read for a while is not lost") {
    PlayedTest tablet;
    fs::path store = PersistentFolder() / "credentials", key = tablet.service.folder / "config/velmor/credentials.key";
    fs::path away = tablet.service.folder / "away";
    auto startInVain = [&] {
        tablet.Requests("");
        tablet.Restart();
        CHECK_FALSE(tablet.Wait(tablet.client().Login()));
        CHECK(tablet.Requests("/login").empty());
    };
    auto block = [&](const fs::path& file) {
        fs::rename(file, away);
        fs::create_directory(file);
        startInVain();
        fs::remove_all(file);
        fs::rename(away, file);
    };
    SUBCASE("its file can't be read") { block(store); }
    SUBCASE("its key can't be read") { block(key); }
    SUBCASE("the keyring that got it is silent") {
        fs::rename(store, away);
        WriteFile(PersistentFolder() / "TarnukAPI_DeviceToken.in_keyring", "");
        setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere", true);
        startInVain();
        fs::rename(away, store);
    }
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
    for (const char* name : {"1_evaluationRequest.json", "1_summaryData.json", "1_taskData.json"}) {
        CAPTURE(name);
        PlayedTest tablet;
        tablet.CutLine();
        TobixMathSummaryData summary;
        summary.StartDate = summary.EndDate = DateTime::Now();
        CHECK_FALSE(tablet.Wait(tablet.child().Data.Tobix.EvaluateAndSave({.grade = 2}, summary, TobixMathData(1))));
        fs::path file = PersistentFolder() / name;
        WriteFile(file, ReadFile(file)->substr(0, 20));
        utimbuf today{std::time_t(Clock::Now()), std::time_t(Clock::Now())};
        utime(file.c_str(), &today);

        for (auto [days, files] : {std::pair(89, 3), {2, 0}}) {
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
            if (file.number) continue;
            boost::json::value content = boost::json::parse(*file.Read());
            content.at("profile").at(text) = "junk";
            file.Write(boost::json::serialize(content));
        }
        tablet.KillAndStart();
        CHECK(tablet.child().gold == 150);
    }
}

TEST_CASE("with a full disk and no line, results wait in memory") {
    PlayedTest tablet;
    tablet.CutLine();
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    rlimit full{0, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    tablet.PlayGame(12);
    tablet.PlayGame(8);
    TobixMathSummaryData test;
    test.StartDate = test.EndDate = DateTime::Now();
    CHECK_FALSE(tablet.Wait(tablet.child().Data.Tobix.EvaluateAndSave({.grade = 2}, test, TobixMathData(1))));
    tablet.Run(60);
    setrlimit(RLIMIT_FSIZE, &before);

    tablet.MendLine();
    for (int i = 0; i < 2; i++) {
        REQUIRE(tablet.Wait(tablet.client().Refresh()));
        tablet.Settle();
        CHECK(tablet.Stored().at("summaries").as_array().size() == 3);
    }
    CHECK(tablet.Stored().at("gold") == 120);
}

TEST_CASE("settings that can't be read go back as they came") {
    PlayedTest tablet;
    std::string cut(tablet.Stored().at("gameSettings").as_string());
    cut.pop_back();
    tablet.Ask("PUT", "/test/child/1", {{"gameSettings", cut}});
    tablet.KillAndStart();
    tablet.CutLine();
    tablet.PlayGame(12, 1);
    tablet.KillAndStart();
    tablet.Settle();
    CHECK(tablet.Stored().at("gold") == 112);
    CHECK(tablet.Stored().at("gameSettings").as_string() == cut);
}
