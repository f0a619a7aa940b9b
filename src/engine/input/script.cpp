/*
 * Runs a script's steps one after the other. Begin parses the whole text and makes each step's
 * work once on trial, so that a bad line is found before anything runs. Step, called in each
 * frame, makes the work again when its turn comes and calls it until it returns an empty reason,
 * which means done. The parsed steps, the place in them and the current work are shared by these
 * functions, so one script runs at a time and a new Begin replaces it.
 */
#include "engine/input/script.h"
#include "engine/app.h"
#include "engine/clock.h"
#include "engine/data/text.h"
#include "engine/input/script_steps.h"
#include "engine/log.h"
#include "engine/storage/files.h"
#include "engine/tasks/task.h"
#include <chrono>
#include <stdexcept>

namespace {

using Wall = std::chrono::steady_clock;
constexpr double longestStep = 120;                         // seconds on the program's clock
constexpr auto longestOnTheWall = std::chrono::minutes(5);  // when the program's clock is simulated

struct Step {
    std::string line;
    int number;
    const Scripts::Kind* kind;
    std::string words;
};

// Built on first use, so that Teach works from the initialisers of other files, in whatever order
// they run.
std::map<std::string, Scripts::Kind>& Taught() {
    static std::map<std::string, Scripts::Kind> taught;
    return taught;
}

// Taught steps are looked up first, so one with a usual name takes its place. The pointer stays
// valid while more are taught, since the entries of a map don't move.
const Scripts::Kind* KindNamed(const std::string& name) {
    static const auto usual = Scripts::UsualSteps();
    for (auto* kinds : {&std::as_const(Taught()), &usual})
        if (auto known = kinds->find(name); known != kinds->end()) return &known->second;
    return nullptr;
}

std::vector<Step> steps;
size_t at = 0;
std::string file;
Scripts::Work work;
double begun = 0;
Wall::time_point begunOnTheWall;

/// Ends the run as failed.
void Fail(const std::string& reason) {
    // Reads steps[at], so it has to come before the steps are cleared; with none left, IsRunning()
    // is false whatever `at` holds.
    LogError("{} line {}: '{}' {}\nWaiting tasks:\n{}", file, steps[at].number, steps[at].line, reason, WaitingTasks());
    steps.clear();
    App::Quit(1);
}

}  // namespace

void Scripts::Teach(std::string name, Maker maker, bool takesLong) {
    Taught()[std::move(name)] = {std::move(maker), takesLong};
}

void Scripts::NeedSimulatedClock() {
    if (!Clock::IsSimulated()) throw std::invalid_argument("time only passes like this with --headless");
}

bool Scripts::IsRunning() { return at < steps.size(); }

void Scripts::Begin(const std::string& text, const std::string& name) {
    steps.clear();
    at = 0;
    work = nullptr;
    file = name;
    int number = 0;
    for (auto& whole : Split(text, '\n')) {
        number++;
        // "tap card # now" becomes "tap card", while "tap card#2" stays whole, as its # has no
        // blank before it.
        std::string line = Trim(whole.starts_with("#") ? "" : whole.substr(0, whole.find(" #")));
        if (line.empty()) continue;
        size_t blank = line.find(' ');
        std::string kind = line.substr(0, blank), words = blank == line.npos ? "" : Trim(line.substr(blank));
        const Kind* known = KindNamed(kind);
        try {
            if (!known) throw std::invalid_argument("there is no such step");
            known->maker(words);  // says now what makes no sense
        } catch (const std::exception& error) {
            steps.clear();
            throw std::invalid_argument(fmt::format("{} line {}: '{}': {}", name, number, line, error.what()));
        }
        steps.push_back({line, number, known, words});
    }
}

/// The script that the program was started with.
static void BeginGiven() {
    static bool begun = false;
    const std::string& path = App::Started().script;
    // Marked as begun before anything is read, so a script that fails to load is not tried again
    // in each frame.
    if (std::exchange(begun, true) || path.empty()) return;
    try {
        auto text = ReadFile(path);
        if (!text) throw std::invalid_argument("there is no script '" + path + "'");
        Scripts::Begin(*text, path);
    } catch (const std::exception& error) {
        LogError(error.what());
        App::Quit(1);
    }
}

void Scripts::Step() {
    BeginGiven();
    while (IsRunning()) {
        if (!work) {
            LogAbout("script", LogKind::Log, steps[at].line);
            // Made anew instead of kept from Begin, because a maker may note the time: a sleep
            // would else count from when the script was parsed.
            work = steps[at].kind->maker(steps[at].words);
            begun = Clock::RealSeconds();
            begunOnTheWall = Wall::now();
        }
        std::string reason;
        try {
            reason = work();
        } catch (const std::exception& error) {
            // An exception ends the run at once; a returned reason only means that the step is
            // tried again in the next frame.
            return Fail(fmt::format("failed: {}", error.what()));
        }
        if (!reason.empty()) {
            bool late = !steps[at].kind->takesLong && Clock::RealSeconds() - begun > longestStep;
            // Holds for steps that take long as well: a simulated clock may race on or stand
            // still, so real time is the last limit.
            bool hangs = Clock::IsSimulated() && Wall::now() - begunOnTheWall > longestOnTheWall;
            if (late || hangs) Fail("did not come true: " + reason);
            return;
        }
        work = nullptr;
        at++;
        if (!IsRunning() && App::Started().headless) App::Quit();  // nobody else would end it
    }
}
