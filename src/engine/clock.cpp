/*
 * Keeps game, moving and real time, and moves the first two on once a frame. BeginFrame takes its
 * step from the machine's steady clock, or a fixed one in a simulated run, and derives both frame
 * times from it, so a scale or hold set during a frame counts from the next one on. Simulate also
 * puts DateTime and Http on this clock. Stopwatch counts by the same real time.
 */
#include "engine/clock.h"
#include "engine/data/date_time.h"
#include "engine/net/http.h"
#include "engine/scene/holds.h"
#include <chrono>

namespace {

// 1/64 is exact in binary, so 64 simulated frames make exactly 1 s of real time.
constexpr double longestStep = 1.0 / 3, simulatedStep = 1.0 / 64;

uint64_t frame = 0;
double game = 0, moving = 0;
float gameStep = 0, movingStep = 0;
float scale = 1;
Holds holds;

double lastFrame = 0;  // real time at its beginning, or when the app came back
bool simulated = false;
double simulatedReal = 0, simulatedDate = 0;

double MachineSeconds() {
    using namespace std::chrono;
    static const auto start = steady_clock::now();
    return duration<double>(steady_clock::now() - start).count();
}

}  // namespace

namespace Clock {

float FrameTime() { return gameStep; }
float MovingFrameTime() { return movingStep; }
double Seconds() { return game; }
double MovingSeconds() { return moving; }
double RealSeconds() { return simulated ? simulatedReal : MachineSeconds(); }
double FrameBegan() { return simulated ? simulatedReal : lastFrame; }
uint64_t Frame() { return frame; }

double Now() {
    using namespace std::chrono;
    return simulated ? simulatedDate : duration<double>(system_clock::now().time_since_epoch()).count();
}

float Scale() { return scale; }
void Scale(float to) { scale = std::max(0.0f, to); }

void Hold(Component& by) { holds.Hold(by); }
void LetGo(Component& by) { holds.LetGo(by); }
void LetGoAll() { holds.LetGoAll(); }
bool IsHeld() { return holds.IsHeld(); }

// 12.9996 ms is rounded to 1300 hundredths and gives 13, while 12.9 ms is cut to 12.
int Milliseconds(double seconds) { return int(std::round(seconds * 100000) / 100); }

void Simulate(double startDate) {
    simulated = true;
    simulatedDate = startDate;
    DateTime::UseClock(Now);
    Http::UseClock(RealSeconds);
}
bool IsSimulated() { return simulated; }

void BeginFrame() {
    frame++;
    double step = simulatedStep;
    if (simulated) PassInBackground(step);
    else {
        double now = MachineSeconds();
        // After a stall of 2 s the frame moves on by 1/3 s. The next line still takes over the
        // full time, so the rest is dropped and not caught up later.
        step = std::min(now - lastFrame, longestStep);
        lastFrame = now;
    }
    movingStep = float(step);
    gameStep = IsHeld() ? 0 : movingStep * scale;
    moving += movingStep;
    game += gameStep;
}

void CameBack() { lastFrame = MachineSeconds(); }
void PassInBackground(double seconds) {
    simulatedReal += seconds;
    simulatedDate += seconds;
}

}  // namespace Clock

void Stopwatch::Start() {
    if (!IsRunning()) begun = Clock::RealSeconds();
}
void Stopwatch::Stop() {
    // Has to come before begun is cleared, as Seconds adds the running span only while begun is
    // set.
    counted = Seconds();
    begun = -1;
}
double Stopwatch::Seconds() const { return counted + (IsRunning() ? Clock::RealSeconds() - begun : 0); }
