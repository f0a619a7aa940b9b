/*
 * Plays lives of the app in processes of their own, ends many of them with SIGKILL, and compares
 * the first sight of the next life with the last one told before. Live forks, hands a Life over as
 * JSON in the environment and reads the lines that the hidden test writes, which become a Told.
 * When the service is to go or come, the app stops at that frame until Live has answered. The
 * lives of one test share a BackendTest, whose folder holds the device's storage, so each builds
 * on the ones before it. In the end the stored account is held against what was seen.
 */
#include "../backend/backend_test.h"
#include "backend/children/subusers.h"
#include "engine/assets/assets.h"
#include "engine/data/text.h"
#include "engine/input/script.h"
#include "engine/storage/files.h"
#include "flow/game_catalogue.h"
#include <fcntl.h>
#include <fmt/ranges.h>
#include <random>
#include <set>

// A child plays day after day, while app and service are killed at seeded moments. What it had seen must be there
// again.
//
// The app that is killed is this program, with the hidden test below. It tells through a pipe what the child sees.
// MOMENTS=200 build/app_tests -tc="killed at any moment of its day*" takes more moments than usual.

namespace {

/// An app from its start to its end.
struct Life {
    std::string edition;
    bool isFirst = false;  // makes the account
    double begins = 0;     // date
    std::string script = "day 80\nnight\nday 80";
    // In frames since the menu stood:
    int killedAt = -1;
    // Frames and changes count up from 0, so -1 is never met and switches a trigger off.
    int serviceGoes = -1, serviceComes = -1;
    int killedAfterChanges = -1;  // of what the child sees,
    std::string killedIn;         // or once this scene has come:
    int framesLater = 0;          // so long after that
};
// A Life reaches the played app as JSON, so a new field belongs in this list too.
BOOST_DESCRIBE_STRUCT(Life, (),
                      (edition, isFirst, begins, script, killedAt, serviceGoes, serviceComes, killedAfterChanges,
                       killedIn, framesLater))

/// Coins, day of the story, games left today, finished games, the garden, levels.
using Sight = std::vector<int>;

// Gives pointers into the child's settings, so that one lookup by name serves each frame's sight.
// SightOf reads through them unchecked: each game of the edition needs a member of that name, and
// the child must outlive them.
std::vector<int*> LevelsOf(Subuser& child) {
    std::vector<int*> levels;
    for (auto& game : TxGames::GamesOfEdition()) {
        std::string name = game.nameForQuenmarkDatabase + "Level";
        levels.push_back(game.txsGameGroup ? FindMember<int>(child.Settings.Sipuna(), name)
                                           : FindMember<int>(child.Settings.Ravolin(), name));
    }
    return levels;
}

// The tests below read gold at 0, finished games at 3 and the garden's hash at 4, so these places
// must stay. Levels come last because their number depends on the edition.
Sight SightOf(Subuser& child, const std::vector<int*>& levels) {
    Sight sight{child.gold, child.TobixStoryData.GetStoryProgressById(0).currentDay, int(child.GamesToPlay().size()),
                child.StatisticsCompletedTrainingGames(), int(std::hash<std::string>()(child.Data.Garden.data))};
    for (int* level : levels) sight.push_back(*level);
    return sight;
}

}  // namespace

TEST_CASE("the day that is killed" * doctest::skip()) {
    std::string folder = getenv("DAY_FOLDER");
    Life life = *FromJson<Life>(getenv("DAY_LIFE"));
    FILE *told = fdopen(atoi(getenv("DAY_TOLD")), "w"), *answers = fdopen(atoi(getenv("DAY_ANSWERS")), "r");
    auto tell = [&](const std::string& line) {
        fputs((line + "\n").c_str(), told);
        // Without the flush, lines still in the buffer would be lost with the SIGKILL.
        fflush(told);
    };

    SceneTest app;
    Clock::Simulate(life.begins);
    SetPersistentFolder(folder + "/device");
    VelmorSettings::Use(folder + "/settings/" + life.edition + ".json");
    Assets::UseFolder(ProgramFolder() + "content");
    if (life.isFirst) {
        app.Do(
            R"(account {"accepted": true, "children": [{"gameSettings": {"sipuna": {"dynamicTrainingScore": 900}}}]})");
    }
    Scenes::Load("TxStartup");
    app.Until([] { return Scenes::ActiveName() == "TxMainMenu"; });

    Subuser& child = TarnukAPI::Instance().Subusers->Item(0);
    auto levels = LevelsOf(child);
    // Starts empty and so differs from any sight: the first pass tells one and counts it as change
    // 1.
    Sight seen;
    Scripts::Begin(life.script);
    int frame = 0, changes = 0, lastChange = 0, framesInScene = 0;
    auto tellEnd = [&] { tell(fmt::format("ends {} {} {}", frame, Clock::Now(), Scenes::ActiveName())); };
    for (; Scripts::IsRunning(); frame++) {
        // The sight is taken before the frame is drawn, so a change told at frame 500 is on the
        // screen only once frame 500 has run. MayGoOnWith relies on this.
        if (Sight now = SightOf(child, levels); now != seen) {
            tell(fmt::format("sees {} {}", frame, fmt::join(now, " ")));
            seen = now;
            changes++;
            lastChange = frame;
        }
        bool isAfterChange = changes == life.killedAfterChanges && frame == lastChange + life.framesLater;
        // The count rises only while that scene is active, as && stops before it otherwise. With
        // framesLater 0 the app dies at the first frame there, with 4 at the fifth.
        bool isInScene = Scenes::ActiveName() == life.killedIn && framesInScene++ == life.framesLater;
        if (frame == life.killedAt || isAfterChange || isInScene) {
            tellEnd();
            kill(getpid(), SIGKILL);
        }
        if (frame == life.serviceGoes || frame == life.serviceComes) {
            tell(frame == life.serviceGoes ? "service off" : "service on");
            // Waits until the service has really gone or come, so that the change falls on this
            // very frame.
            fgetc(answers);  // done
        }
        app.Frame();
    }
    app.Run(60);  // whatever waits is sent
    tellEnd();
}

namespace {

/// What was told of a life.
struct Told {
    std::vector<std::pair<int, Sight>> sights;  // with their frames
    int lastFrame = 0;
    double date = 0;
    std::string scene;

    // A last change that was never drawn may be lost, so the sight before it is right as well.
    // Told at frame 500 and ended at 500, both will do; ended at 501, only the last. Needs at
    // least one sight.
    bool MayGoOnWith(const Sight& sight) const {
        auto& last = sights.back();
        bool wasDrawn = last.first < lastFrame;
        return sight == last.second || (!wasDrawn && sights.size() > 1 && sight == sights[sights.size() - 2].second);
    }
};

Told Live(RunningService& service, const Life& life) {
    int out[2], back[2];
    REQUIRE(pipe(out) == 0);
    REQUIRE(pipe(back) == 0);
    pid_t process = fork();
    if (process == 0) {
        // Takes the app down too if the test program dies first.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        setenv("DAY_FOLDER", service.folder.c_str(), true);
        setenv("DAY_LIFE", ToJson(life).c_str(), true);
        setenv("DAY_TOLD", std::to_string(out[1]).c_str(), true);
        // The pipe ends stay open across execl, so their numbers are all the app needs to find
        // them.
        setenv("DAY_ANSWERS", std::to_string(back[0]).c_str(), true);
        setenv("XDG_CONFIG_HOME", (service.folder / "config").c_str(), true);
        dup2(open("/dev/null", O_WRONLY), STDOUT_FILENO);
        execl("/proc/self/exe", "app", "--no-skip", "--no-version", "--test-case=the day that is killed", nullptr);
        // Reached only if execl fails; the copy must not run on into the tests of its parent.
        _exit(1);
    }
    // As long as this writing end stayed open here, the loop below would not see the end of the
    // lines when the app dies.
    close(out[1]);
    close(back[0]);
    Told told;
    bool isServed = true;
    FILE* lines = fdopen(out[0], "r");
    for (char line[4000]; fgets(line, sizeof line, lines);) {
        std::istringstream words(line);
        std::string kind, what;
        words >> kind;
        if (kind == "sees") {
            auto& [frame, sight] = told.sights.emplace_back();
            words >> frame;
            for (int number; words >> number;) sight.push_back(number);
        } else if (kind == "ends") {
            words >> told.lastFrame >> told.date >> told.scene;
        } else {
            words >> what;
            isServed = what == "on";
            isServed ? service.Start() : service.Kill();
            // The answer goes out only after Start or Kill has returned, as the app stands still
            // until it comes.
            REQUIRE(write(back[1], "\n", 1) == 1);
        }
    }
    fclose(lines);
    close(back[1]);
    // The process must be gone before the next life opens the same device folder.
    waitpid(process, nullptr, 0);
    // The next life and the final questions to the service need it running.
    if (!isServed) service.Start();
    return told;
}

}  // namespace

TEST_CASE("killed at any moment of its day, the app goes on with what the child had seen") {
    const char* wanted = getenv("MOMENTS");
    // 12 moments make seven lives for each edition, of which the last is not killed.
    int moments = wanted ? atoi(wanted) : 12;
    constexpr int day = 26 * 60 * 64;  // frames
    constexpr double morning = 7.5 * 3600, wholeDay = 86400;
    for (std::string edition : {"math", "reading"}) {
        CAPTURE(edition);
        BackendTest device(edition);
        std::mt19937 random(7);
        auto moment = [&](int range) { return int(random() % range); };
        Told before{.date = 1'700'000'000};
        for (int i = 0; i <= moments / 2; i++) {
            CAPTURE(i);
            Life life{.edition = edition, .isFirst = i == 0};
            bool sameDay = i > 0 && moment(4);
            // Either a minute later or the next morning: from 1,700,000,000 the day after begins
            // at 1,700,006,400, and 7.5 hours more give 1,700,033,400.
            life.begins = sameDay ? before.date + 60 : (std::floor(before.date / wholeDay) + 1) * wholeDay + morning;
            bool isLast = i == moments / 2;
            // A moment beyond the script's end is never reached, and that life ends by itself.
            if (!isLast && moment(2)) life.killedAt = moment(day);
            else if (!isLast) life.killedAfterChanges = 1 + moment(12), life.framesLater = moment(2);
            if (!isLast && moment(3) == 0) {
                life.serviceGoes = moment(day);
                life.serviceComes = life.serviceGoes + moment(day / 4);
            }
            CAPTURE(ToJson(life));
            CAPTURE(before.scene);
            Told told = Live(device.service, life);
            REQUIRE(told.sights.size() > 0);
            if (i > 0) CHECK(before.MayGoOnWith(told.sights[0].second));
            before = told;
        }

        // The last life ran to its end with the service up, so the account can be compared with
        // its last sight.
        auto stored = device.Ask("GET", "/test/account/1").at("children").at(0);
        std::set<std::string> games;  // by their beginning: none may have come twice
        for (auto& result : stored.at("summaries").as_array())
            if (auto& summary = result.at("summary").as_object(); summary.contains("game"))
                CHECK(games.emplace(summary.at("startDate").as_string()).second);
        Sight& sight = before.sights.back().second;
        CHECK(stored.at("gold") == sight[0]);
        CHECK(int(games.size()) == sight[3]);
        // Both sides cut the hash down to int alike, and equal text hashes the same as string and
        // as string_view.
        CHECK(int(std::hash<std::string_view>()(Garden::Read(stored.at("garden").as_string().c_str()).text)) ==
              sight[4]);
    }
}

TEST_CASE("a test that was played to its end reaches the service once, whenever the app is killed after that") {
    std::string battery;
    for (auto& row : TxGames::txrTobixTest) battery += (battery.empty() ? "" : ", ") + row.sceneName;
    auto playing = [](const std::string& scenes) { return "go " + scenes + "\nday 80"; };
    constexpr int hunted = 2;  // the first sight is the menu's, the second has the hunt's coins
    // The rows build on one account, so results is the total so far: a life killed in the middle
    // of a test adds none. Where serviceGoes is set, the service stays away until the kill, and
    // the result can only arrive with the life after it.
    struct {
        Life life;
        int results;  // from then on
    } lives[] = {
        {{.isFirst = true, .script = playing(battery), .killedIn = "Test_RE", .framesLater = 2000}, 0},
        {{.script = playing(battery), .killedIn = "End", .framesLater = 1}, 1},
        {{.script = playing(battery), .killedIn = "End", .framesLater = 4}, 2},
        {{.script = playing(battery), .serviceGoes = 1000, .killedIn = "End", .framesLater = 60}, 3},
        {{.script = playing("Lerntest2"), .killedIn = "Lerntest2", .framesLater = 6000}, 3},
        {{.script = playing("Lerntest2"), .killedAfterChanges = hunted, .framesLater = 1}, 4},
        {{.script = playing("Lerntest2"), .serviceGoes = 1000, .killedAfterChanges = hunted, .framesLater = 1}, 5},
    };
    BackendTest device;
    double date = 1'700'000'000;
    for (auto& [life, results] : lives) {
        life.edition = "math";
        life.begins = date + 60;
        CAPTURE(ToJson(life));
        Told killed = Live(device.service, life);
        // A second, unkilled life gives the app the chance to send what is left; a lost result
        // would make the total too small, a repeated one too large.
        Told again = Live(device.service, {.edition = "math", .begins = killed.date + 60, .script = "sleep 1"});
        date = again.date;
        REQUIRE(again.sights.size() > 0);
        CHECK(killed.MayGoOnWith(again.sights[0].second));
        auto stored = device.Ask("GET", "/test/account/1").at("children").at(0);
        CHECK(stored.at("summaries").as_array().size() == results);
        CHECK(stored.at("gold") == again.sights.back().second[0]);
    }
}
