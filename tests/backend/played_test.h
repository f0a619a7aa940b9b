#pragma once
#include "backend/children/child_rules.h"
#include "backend_test.h"
#include <thread>

/// A child who plays, with 100 coins, on level 5 of the first game and on day 5 of the story.
struct PlayedTest : BackendTest {
    PlayedTest() {
        account = Ask("PUT", "/test/account", boost::json::parse(R"({"children": [
            {"name": "Mia", "gold": 100, "day": 5, "garden": "one tulip", "gameSettings": {"ravolin": {"game1Level": 5}}}]})"));
        SignInByLink(account);
    }

    /// By a link of the account; from then on the device has a login of its own.
    void SignInByLink(const boost::json::value& account) {
        REQUIRE(Wait(client().LoginQR(account.at("accessToken").as_string().c_str())));
        LoadAll();
    }
    void LoadAll() {
        REQUIRE(Wait(client().User->Load()));
        REQUIRE(Wait(TarnukApiExtensions::LoadSubusersAndAllData()));
    }

    Subuser& child(int index = 0) { return client().Subusers->Item(index); }

    /// What the end of a game does; it is safe when the frame ends.
    void PlayGame(int coins, int levels = 0) {
        Subuser& mia = child();
        RavolinSummaryData summary;
        summary.game = "Game_1_ZS1";
        summary.gameNumber = ++games;
        summary.StartDate = summary.EndDate = DateTime::Now();
        mia.Start(mia.Data.Ravolin.Save(summary, {{"platform"}, {"Android"}}));
        mia.gold += coins;
        mia.Settings.Ravolin().game1Level += levels;
        mia.StatisticsCompletedTrainingGames()++;
        mia.Save();
        Frame();
    }

    /// Takes a math test to its end; tells whether the service has it.
    bool TakeTest() {
        TobixMathSummaryData summary;
        summary.StartDate = summary.EndDate = DateTime::Now();
        return Wait(child().Data.Tobix.EvaluateAndSave({.grade = 2}, summary, TobixMathData(1)));
    }

    void Behave(const char* behaviour) { Ask("PUT", "/test/behaviour", boost::json::parse(behaviour)); }
    void CutLine() { Behave(R"({"answer": "none"})"); }
    void MendLine() { Behave("[]"); }

    /// As if somebody had killed the app; then it starts, with the line mended.
    void KillAndStart() {
        Restart();
        MendLine();
        if (!Wait(client().Login())) REQUIRE(Wait(client().Login()));  // with the right time
        LoadAll();
    }
    /// The same account on another tablet, which may be new; this one is switched off.
    void TakeTablet(const std::string& name) {
        App::End();
        SetPersistentFolder(service.folder / name);
        Load("again", R"({ "objects": [] })");
        MendLine();
        SignInByLink(account);
    }
    /// With frames that take their time, so that some pass before an answer comes.
    void RunSlowly(const std::function<bool()>& until) {
        App::patience = 0;
        for (int frames = 0; !until(); frames++) {
            REQUIRE_MESSAGE(frames < 64 * 25, WaitingTasks());
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        App::patience = 2;
    }
    /// Until everything that can be sent has been.
    void Settle() {
        Until([&] { return !client().Subusers->HasQueue(); });
        Run(40);
    }

    boost::json::value Stored(int child = 0) { return BackendTest::Stored(account, child); }
    std::string StoredGarden() { return Garden::Read(Stored().at("garden").as_string().c_str()).text; }
    /// The files in which something waits.
    int Waiting() {
        int files = 0;
        for (auto& entry : std::filesystem::directory_iterator(PersistentFolder()))
            files += entry.path().extension() == ".json";
        for (auto& file : WaitingFile::All()) {
            auto child = JsonTarnuk::FromJson<Unconfirmed>(file.Read().value_or(""));
            files += file.IsResult() || !child || child->Wait();
        }
        return files;
    }

    boost::json::value account;
    int games = 0;
};
