#pragma once
#include "engine/scene/ref.h"

class Component;

/// The one clock. Game time follows the time scale and stands still while something holds it; real time does not.
namespace Clock {

float FrameTime();              // game time of this frame, in seconds
float RealFrameTime();          // the same without the scale; at most 1/3 s
double Seconds();               // game time since the program started
double RealSeconds();           // real time since the program started; goes on in the background
double Now();                   // seconds since 1970, UTC; the date of a simulated run can be set
uint64_t Frame();

float Scale();
void Scale(float scale);

/// Freezes game time. The hold belongs to the component that set it and ends with it, at the latest.
void Hold(Component& by);
void LetGo(Component& by);
bool IsHeld();

/// A span in whole milliseconds: rounded to 0.01 ms, then cut.
int Milliseconds(double seconds);

/// Steps 1/64 s a frame, however long the frame takes; for tests and scripted runs.
void Simulate(double startDate);
bool IsSimulated();

} // namespace Clock

/// A stopwatch by real time.
class Stopwatch {
public:
    void Start();       // starting a running one changes nothing
    void Stop();
    void Reset();
    double Seconds() const;
    bool IsRunning() const;

private:
    double begun = -1, counted = 0;
};
