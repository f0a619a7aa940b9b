#pragma once
#include "engine/scene/event.h"
#include <string>

struct Options {
    std::string title = "training", icon;  // of the window; the icon is a picture file
    std::string scene;                     // --scene NAME: starts in that scene
    std::string data;                      // --data DIR: the persistent folder
    std::string settings;                  // --settings FILE: the build settings
    std::string script;                    // --script FILE: acts like a person
    std::string content;                   // --content DIR: the bundles
    std::string record;                    // --record FILE: a headless run writes there what would be heard
    std::string link;                      // the address that the app was opened with
    bool headless = false;                 // --headless: no window, silent sound, simulated clock
    int width = 1280, height = 720;
};

/// The frame loop. See ARCHITECTURE.md for the way of a frame.
namespace App {

/// All of these are told in the first step of a frame, before input. The frame in which the app goes to the background
/// is the last one until it comes back. A long sleep of the machine counts as well, and is told after it.
extern Event<> WentToBackground, CameBack, LostFocus, GotFocus;
double AwaySince();                           // seconds since 1970, UTC
extern Event<> Quits;                         // the last call before everything is removed
extern Event<const std::string&> LinkOpened;  // a link of the edition's scheme, while running
const std::string& LaunchLink();

void Begin(const Options& options);
bool Frame();  // one whole frame; false once the app should end
int Run();     // frames until the end; gives the exit code
void End();
void Quit(int code = 0);                       // after this frame
void OpenAddress(const std::string& address);  // in the browser

const Options& Started();

/// For scripts and tests: as if the app was in the background for so long. Comes at the end of this frame.
void GoAway(double seconds);

/// A simulated run stands still while a request is under way, but at most for so many seconds of the machine's time
/// each.
inline double patience = 10;

}  // namespace App
