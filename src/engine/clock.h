#pragma once
#include "engine/scene/ref.h"

class Component;

/// The one clock. Game time follows the time scale and stands still while something holds it; real time does not.
///
///                   scale, holds   longest step 1/3 s   in the background
///     game time     yes            yes                  stands still
///     moving time   no             yes                  stands still        for objects that run without the scale
///     real time     no             no                   goes on             stopwatches, time-outs, the date
namespace Clock {

float FrameTime();        // game time of this frame, in seconds
float MovingFrameTime();  // moving time of this frame: the same without scale and holds
double Seconds();         // game time since the program started; the same during a whole frame
double MovingSeconds();   // moving time since the program started, likewise
double RealSeconds();     // real time since the program started
double FrameBegan();      // likewise, when this frame began
double Now();             // seconds since 1970, UTC; the date of a simulated run can be set
uint64_t Frame();         // number of the frame; grows when one begins

/// Ends less than this apart count as equal: a wait is over from this much before its end on, a tween from twice as
/// much, so that of equal lengths the tween is never the later one.
constexpr double tolerance = 0.0001;

float Scale();  // as it was set, also while game time is held
void Scale(float scale);

/// Freezes game time. The hold belongs to the component that set it and ends with it, at the latest.
void Hold(Component& by);
void LetGo(Component& by);
void LetGoAll();
bool IsHeld();

/// A span in whole milliseconds: rounded to 0.01 ms, then cut.
int Milliseconds(double seconds);

/// From now on a frame takes 1/64 s, however long it takes; for tests and scripted runs. The date is in seconds since
/// 1970.
void Simulate(double startDate);
bool IsSimulated();

// ---- for the frame loop
void BeginFrame();
void CameBack();                        // no frames ran for a while: that time doesn't count
void PassInBackground(double seconds);  // simulated: what real time does while no frames run

}  // namespace Clock

/// A stopwatch by real time.
class Stopwatch {
public:
    void Start();  // starting a running one changes nothing
    void Stop();
    void Restart() { *this = {}, Start(); }
    void Reset() { *this = {}; }  // stops at 0
    double Seconds() const;
    bool IsRunning() const { return begun >= 0; }

private:
    double begun = -1, counted = 0;
};
