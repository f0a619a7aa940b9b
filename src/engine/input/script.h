#pragma once
#include "engine/input/hand.h"
#include <functional>
#include <string>

/// A file that acts like a person, one step a line, for tests and for trying things:
///
///     wait NAME          until an active object of that name is there
///     tap NAME           presses its middle and lets go, as soon as a person could do so
///     tap X Y            in the units of the main camera
///     hold NAME          presses it for a second; `hold NAME + NAME` several at once, with a finger each
///     drag NAME X Y      presses it, moves to that place in several frames and lets go; in the units of its own place
///     drag NAME -> NAME  likewise, to the middle of another object, and on to each that follows after a further ->
///     key NAME           a key down and up, by its name: key Space
///     type TEXT          characters, one after the other
///     sleep SECONDS
///     log TEXT           until a line that contains the text was logged since the last thing that was done
///     shot FILE.png      a picture of the screen
///     screen 1600x720 100 300    its size; if told, a notch of so many pixels at the left, and its dots per inch
///     away SECONDS       to the background, the date moves on, back
///     quit
///
/// The app adds steps of its own: `play` (framework/player.h), `autopilot` and `screenshots` (devtools/), and for a
/// child's days `account`, `elsewhere`, `mail`, `go`, `service`, `mute`, `night`, `day`, `game`, `kept`,
/// `story` (devtools/child_steps.cpp).
/// An object can be given by a path as well: "tap keyboard/7". Empty lines and what follows " #" are passed over. A
/// step that does not come true in 120 s ends the run with exit code 1; the log says which, why, and who waits where.
namespace Scripts {

using Hand::Work;
/// Makes a step's work out of the words behind its name. Throws `std::invalid_argument` when they make no sense.
using Maker = std::function<Work(const std::string& words)>;

/// Adds a kind of step, such as "play PERCENT"; before the program begins, too. `takesLong`: may last longer than 120
/// s.
void Teach(std::string name, Maker maker, bool takesLong = false);
/// For makers of steps that let time pass: refuses them where the clock is a real one.
void NeedSimulatedClock();

/// Begins a script of that text; throws with the line that makes no sense. `--script FILE` begins by itself.
void Begin(const std::string& text, const std::string& name = "script");
bool IsRunning();

/// Goes on with the script; in each frame before its input is taken up.
void Step();

}  // namespace Scripts
