/*
 * Times saves from a signed-in device to a running service, and records how far resident memory
 * grows meanwhile. Measure builds one Family for the whole run, and the lambda given to it makes
 * one save and waits for its end. Waiting means running frames of the app until the request or
 * task is over.
 */
#include "../tests/service/running_service.h"
#include "app/settings/build_settings.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/app.h"
#include "engine/clock.h"
#include "engine/net/http.h"
#include "engine/scene/scene_file.h"
#include "engine/scene/scenes.h"
#include <benchmark/benchmark.h>

namespace {

/// A device that is signed in to the real service, on an account with one child.
class Family {
public:
    // The order matters: the app begins before frames can run, the account has to exist before the
    // login, as the answer to its request holds the device token, and the children are loaded
    // last, for Child to find the first one.
    Family() {
        VelmorSettings::Use(service.SettingsFile());
        SceneFile::GiveScene("empty", R"({ "objects": [] })");
        App::Begin({.scene = "empty", .data = service.folder / "device", .headless = true});
        App::Frame();

        WebRequest account("PUT", service.Setting("webHost") + "/test/account");
        account.body = R"({"children": [{}]})";
        account.Send();
        while (!account.IsDone()) App::Frame();
        auto login =
            FromJson<DeviceToken>(boost::json::serialize(boost::json::parse(account.Text()).at("deviceToken")));
        Finish(client.Login(*login));
        Finish(TarnukApiExtensions::LoadSubusersAndAllData());
    }
    ~Family() { App::End(); }

    Subuser& Child() { return client.Subusers->Item(0); }
    void Finish(TaskOf<bool> task) {
        TaskHandle handle = client.Start(std::move(task));
        while (handle.IsRunning()) App::Frame();
    }

private:
    // The destructor's body ends the app first. The service goes after that, as a member.
    RunningService service;
    TarnukAPI& client = TarnukAPI::Instance();
};

/// Resident memory of this program in MB.
double Memory() {
    // Both figures count pages, so the second is multiplied by the page size.
    long all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

/// What it takes to save once, and how much memory grows from the first tenth of all saves to the last one.
void Measure(benchmark::State& state, auto save) {
    Family family;
    double before = 0;
    long done = 0;
    for (auto _ : state) {
        save(family);
        // With 10000 iterations this reading follows save 1000, so growth up to there doesn't
        // count.
        if (++done == state.max_iterations / 10) before = Memory();
        if (TarnukAPI::Instance().HasError) return state.SkipWithError(TarnukAPI::Instance().ErrorRaw.c_str());
    }
    state.counters["growth_MB"] = Memory() - before;
}

void child_save(benchmark::State& state) {
    Measure(state, [](Family& family) {
        family.Child().gold++;
        family.Finish(family.Child().SaveAndWaitForSaveToFinish());
    });
}

/// A game of sixty tasks.
void game_summary(benchmark::State& state) {
    Measure(state, [](Family& family) {
        RavolinSummaryData summary;
        summary.game = "Game_1_ZS1";
        summary.StartDate = summary.EndDate = DateTime::Now();
        // Row 0 is replaced by the column names, which leaves sixty rows for tasks.
        std::vector<MixedRow> tasks(61, {"Linux", DateTime::Now(), 3, 12, 1500, true, 60000});
        tasks[0] = {"platform", "datetime", "day", "level", "response_time", "accurate", "elapsed_training_time"};
        family.Finish(family.Child().Data.Ravolin.Save(summary, tasks));
    });
}

}  // namespace

BENCHMARK(child_save)->Iterations(10000)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(game_summary)->Iterations(2000)->Unit(benchmark::kMillisecond)->UseRealTime();
