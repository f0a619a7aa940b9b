/*
 * Forks this test program as an app that plays in steps and reports them through a pipe, and kills
 * it and the service at random moments. Progress is the measure: Next gives the following step, Do
 * carries it out and Of reads it back from the child. A step is told after the frame that saved
 * it, so a restarted app may stand at the last step told or one beyond. At the end a last app
 * sends what still waits, and the service's record is compared.
 */
#include "backend/children/child_rules.h"
#include "backend_test.h"
#include <fcntl.h>
#include <thread>

// App and service are killed again and again while a child plays. Nothing that had been accepted may be lost.
//
// The app that is killed is this program, with the hidden test below. It tells through a pipe what it has: after its
// start, and after each frame in which it saved something.

namespace {

/// What the child has done so far. Each game brings 12 coins and a level.
struct Progress {
    int games = 0, storyDays = 0, plants = 0;

    bool operator==(const Progress&) const = default;
    // From 0 0 0 it goes to 1 0 0, 1 1 0, 1 1 1 and then 2 1 1: a game, a story day, a plant.
    Progress Next() const {  // they take turns
        if (games == plants) return {games + 1, storyDays, plants};
        return storyDays < games ? Progress{games, storyDays + 1, plants} : Progress{games, storyDays, plants + 1};
    }
};

constexpr int daysOfRun = daysOfStory[0];

// Coins and level have to fit together: 136 coins mean 3 games and level 4. Otherwise the result
// is -1 throughout, which matches no step. The days of a story start at 1, hence one less.
Progress Of(Subuser& mia) {
    auto& story = mia.TobixStoryData.GetStoryProgressById(0);
    Progress done{(mia.gold - 100) / 12, story.finishedCount * daysOfRun + story.currentDay - 1,
                  int(mia.Data.Garden.data.size())};
    bool isWhole = mia.gold == 100 + 12 * done.games && mia.Settings.Ravolin().game1Level == 1 + done.games;
    return isWhole ? done : Progress{-1, -1, -1};
}

// Does the one thing of which the child has less than it should, so the given progress has to be
// just one step ahead. The plant returns early, as the garden is saved by itself and not with the
// profile.
void Do(const Progress& now, Subuser& mia) {
    auto& garden = mia.Data.Garden;
    if (int(garden.data.size()) < now.plants) {
        garden.data += "t";
        mia.Start(garden.Save());
        return;
    }
    if (mia.gold < 100 + 12 * now.games) {
        RavolinSummaryData summary;
        summary.gameNumber = now.games;
        mia.Start(mia.Data.Ravolin.Save(summary, {}));
        mia.gold += 12;
        mia.Settings.Ravolin().game1Level++;
    } else if (auto& story = mia.TobixStoryData.GetStoryProgressById(0); story.currentDay++ == daysOfRun) {
        // The comparison was made with the day before it went up, so this is the step beyond the
        // last day: a new run begins at 1.
        story.currentDay = 1;
        story.finishedCount++;
    }
    mia.Save();
}

}  // namespace

TEST_CASE("the app that is killed" * doctest::skip()) {
    std::string folder = getenv("KILLED_DATA"), link = getenv("KILLED_LINK");
    bool isLast = getenv("KILLED_LAST");
    int pipe = atoi(getenv("KILLED_PIPE"));
    SceneTest scene;
    SetPersistentFolder(folder + "/device");
    VelmorSettings::Use(folder + "/settings/math.json");
    TarnukAPI& client = TarnukAPI::Instance();
    auto wait = [&](TaskOf<bool> task) {
        auto handle = client.Start(std::move(task));
        scene.Until([&] { return !handle.IsRunning(); });
        return !client.HasError;
    };
    auto tell = [&](const Progress& now) {
        std::string line = fmt::format("{} {} {}\n", now.games, now.storyDays, now.plants);
        REQUIRE(write(pipe, line.data(), line.size()) > 0);
    };
    // The service may be dead at this moment, so signing in and loading are repeated until they
    // work.
    while (!wait(TarnukAPI::HasStoredDeviceToken() ? client.Login() : client.LoginQR(link))) {}
    while (!wait(client.User->Load()) || !wait(TarnukApiExtensions::LoadSubusersAndAllData())) {}
    Subuser& mia = client.Subusers->Item(0);
    Progress now = Of(mia);
    tell(now);
    if (isLast) {
        auto waits = [&] { return mia.HasUnsaved(); };
        // The last app plays no more. It runs until nothing is unsaved, for at most 600 seconds,
        // and its end closes the pipe, for which the parent waits.
        for (int seconds = 0; seconds < 600 && waits(); seconds++) scene.Run(1);
        CHECK_FALSE(waits());
        return;
    }
    for (std::mt19937 random(now.games);;) {
        now = now.Next();
        mia.After(0, [&] { Do(now, mia); });  // in the middle of the frame, as games do
        scene.Frame();
        // Told no earlier than the frame is over, as the parent takes what it hears for kept on
        // the device.
        tell(now);
        scene.Frame(int(random() % 100));
    }
}

namespace {

class KilledApp {
public:
    KilledApp(const RunningService& service, const std::string& link, bool isLast = false) {
        int ends[2];
        REQUIRE(pipe(ends) == 0);
        process = fork();
        if (process == 0) {
            // If the test itself dies, the kernel ends the app too; the setting outlasts execl.
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            setenv("KILLED_DATA", service.folder.c_str(), true);
            setenv("KILLED_LINK", link.c_str(), true);
            setenv("KILLED_PIPE", std::to_string(ends[1]).c_str(), true);
            setenv("XDG_CONFIG_HOME", (service.folder / "config").c_str(), true);
            if (isLast) setenv("KILLED_LAST", "yes", true);
            dup2(open("/dev/null", O_WRONLY), STDOUT_FILENO);
            execl("/proc/self/exe", "app", "--no-skip", "--no-version", "--test-case=the app that is killed", nullptr);
            _exit(1);
        }
        // If the parent kept this end open, reading would never come to an end after the app's
        // death.
        close(ends[1]);
        told = fdopen(ends[0], "r");
    }
    // May follow a call of Kill: the process keeps its number until waitpid, so the second signal
    // can't hit another one.
    ~KilledApp() {
        kill(process, SIGKILL);
        waitpid(process, nullptr, 0);
        fclose(told);
    }

    std::optional<Progress> Hear() {
        Progress done;
        if (fscanf(told, "%d %d %d", &done.games, &done.storyDays, &done.plants) != 3) return {};
        return done;
    }
    /// The last that it told before its end.
    Progress Kill(Progress last) {
        // Lines written before the kill are still in the pipe, so they are read up to its end.
        kill(process, SIGKILL);
        while (auto done = Hear()) last = *done;
        return last;
    }

private:
    pid_t process;
    FILE* told;
};

/// The games whose results still wait on the device.
std::vector<int> WaitingGames(const RunningService& service) {
    std::vector<int> games;
    // With an error code, a missing folder counts as empty instead of throwing.
    std::error_code none;
    for (auto& entry : std::filesystem::directory_iterator(service.folder / "device/waiting", none)) {
        std::string text = ReadFile(entry.path()).value_or("");
        if (auto at = text.find("gameNumber"); at != text.npos) games.push_back(atoi(text.c_str() + at + 13));
    }
    return games;
}

}  // namespace

TEST_CASE("killed at any moment, app and service lose nothing that was accepted") {
    BackendTest device;
    RunningService& service = device.service;
    auto account = device.Ask("PUT", "/test/account", boost::json::parse(R"({"children": [{"gold": 100}]})"));
    std::string link = account.at("accessToken").as_string().c_str();
    std::mt19937 random(7);
    auto pause = [&] { std::this_thread::sleep_for(std::chrono::milliseconds(random() % 60)); };
    std::map<int, int> mayStand;  // how often a game's result may stand at the service: once more for each answer lost
    Progress accepted;
    for (int kills = 0; kills < 200; kills++) {
        CAPTURE(kills);
        KilledApp app(service, link);
        auto loaded = app.Hear();
        REQUIRE(loaded);
        // One step further is right when the kill came after the save but before it was told.
        CHECK((*loaded == accepted || *loaded == accepted.Next()));
        for (pause(); random() % 3 == 0; pause()) {
            kills++;
            service.Kill();
            // A result that still waits may have been stored without its answer getting through,
            // and will then be sent again. One that waits at two kills may stand three times.
            for (int game : WaitingGames(service)) mayStand[game]++;
            pause();
            service.Start();
        }
        accepted = app.Kill(*loaded);
        for (int game : WaitingGames(service)) mayStand[game]++;
    }
    KilledApp last(service, link, true);
    auto loaded = last.Hear();
    REQUIRE(loaded);
    CHECK((*loaded == accepted || *loaded == accepted.Next()));
    // Ends when the last app has closed its pipe, so the service's record is final when it is
    // read.
    while (last.Hear()) {}

    auto stored = device.Stored(account, 0);
    CHECK(stored.at("gold") == 100 + 12 * loaded->games);
    CHECK(Garden::Read(stored.at("garden").as_string().c_str()).text.size() == size_t(loaded->plants));
    std::map<int, int> stands;
    for (auto& result : stored.at("summaries").as_array())
        stands[result.at("summary").at("gameNumber").to_number<int>()]++;
    int results = int(stands.size());  // the last one may stand without its coins: killed between the two
    CHECK((results == loaded->games || results == loaded->games + 1));
    for (auto [game, times] : stands) CHECK(times <= 1 + mayStand[game]);
    CHECK(WaitingGames(service).empty());
    MESSAGE(loaded->games, " games");
}
