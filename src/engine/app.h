#pragma once
#include "engine/scene/event.h"
#include <string>
#include <vector>

struct Options {
    std::string scene;              // --scene NAME: starts in that scene
    std::string data;               // --data DIR: the persistent folder
    std::string settings;           // --settings FILE: the build settings
    std::string script;             // --script FILE: acts like a person
    std::string content;            // --content DIR
    bool headless = false;          // --headless: no window, silent sound, simulated clock
    int width = 1280, height = 720;
};

/// The frame loop. See ARCHITECTURE.md for the way of a frame.
namespace App {
extern Event<> WentToBackground, CameBack, LostFocus, GotFocus, Quits;
extern Event<const std::string&> LinkOpened;     // a link of the edition's scheme, while running
const std::string& LaunchLink();

void Begin(const Options& options);
bool Frame();                       // one whole frame; false once the app should end
int Run();                          // frames until the end; gives the exit code
void End();
void Quit(int code = 0);
void OpenAddress(const std::string& address);    // in the browser

const Options& Started();
} // namespace App
