#pragma once
#include "../app/start_test.h"
#include "backend/children/subusers.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/text.h"
#include "engine/input/script.h"
#include "engine/random.h"
#include <fstream>
#include <malloc.h>
#include <set>

/// A child's life with the app, by touches alone: from the first start through all three stories to its sixtieth day.
struct TwoMonths : StartTest {
    explicit TwoMonths(const std::string& edition) : StartTest(edition) {
        mallopt(M_MMAP_THRESHOLD, 256 << 10);  // as in the app
        Random().Seed(60);
        Start();
    }

    /// Plays a script to its end, and looks at each scene on the way, so that its pictures are read.
    void Play(const std::string& steps) {
        Scripts::Begin(steps);
        for (std::string seen; Scripts::IsRunning();) {
            log.clear();
            Frame();
            if (Scenes::Seconds() < 1 || seen == Scenes::ActiveName()) continue;
            seen = Scenes::ActiveName();
            scenes.insert(seen);
            Screen::Capture();
        }
        REQUIRE_MESSAGE(log.find("Waiting tasks") == log.npos, log);  // as a script says that fails
    }

    /// `evening` comes after each day, with its number.
    void Live(const std::function<void(int day)>& evening = [](int) {}) {
        Play("night\nwait pages\ntap next\ntap next\ntap next\ntap child\ntap go on\ntap without\ntap begin\n"
             "tap hand over\nwait Mulli\nplay 100");
        double early = 0;
        for (int day = 1; day <= days; day++) {
            CAPTURE(day);
            Play(day == 1 ? "day 80" : "night\nday 80");
            if (day <= storyDays) Play(StoryAfter(day));
            evening(day);
            if (day == 10) early = ResidentMegabytes();
        }
        MESSAGE("resident: ", early, " MB on day 10, ", ResidentMegabytes(), " MB on the last");
#if !__has_feature(address_sanitizer)  // which keeps what was freed
        CHECK(ResidentMegabytes() < early + 10);
#endif

        Play(fmt::format("kept {}", 2 * days));
        OpenResults();
        CHECK(Find<Text>("rhythm").PlainWords().find("7.0 days") != std::string::npos);
    }

    /// Thirty days, then the books that the chooser offers: one of a single day, one of five.
    static std::string StoryAfter(int day) {
        if (day < 30) return fmt::format("story 0 {} 0", day + 1);
        if (day == 30) return "story 0 1 1";
        if (day == 31) return "story 1 1 1";
        return day < storyDays ? fmt::format("story 2 {} 0", day - 30) : "story 2 1 1";
    }

    void OpenResults() { Play(fmt::format("tap {}/results\nwait rhythm\nsleep 1", Child().name)); }

    Subuser& Child() { return client().Subusers->Item(0); }

    static double ResidentMegabytes() {
        long all = 0, resident = 0;
        std::ifstream("/proc/self/statm") >> all >> resident;
        return double(resident) * double(sysconf(_SC_PAGESIZE)) / 1e6;
    }

    static constexpr int days = 60, storyDays = 36;
    std::set<std::string> scenes;  // that the child has met
};
