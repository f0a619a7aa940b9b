#include "engine/app.h"
#include "engine/animation/animated.h"
#include "engine/assets/assets.h"
#include "engine/clock.h"
#include "engine/drawing/screen.h"
#include "engine/input/events.h"
#include "engine/input/script.h"
#include "engine/interface/layout.h"
#include "engine/log.h"
#include "engine/net/http.h"
#include "engine/physics/body.h"
#include "engine/scene/guard.h"
#include "engine/scene/scene_file.h"
#include "engine/scene/scenes.h"
#include "engine/scene/tree.h"
#include "engine/sound/sound.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "engine/tasks/task_list.h"
#include "engine/tweens/tween.h"
#include <SDL.h>
#include <chrono>
#include <ctime>
#include <malloc.h>
#include <thread>

namespace {

Options options;
bool quits = false, away = false;
int exitCode = 0;
double awayFor = 0;      // seconds of a simulated background that is to come
double awaySince = 0;    // a date
bool hasSlept = false;   // the background was a sleep, which is over
double lastFrame = 0;    // when it began, by `SecondsWithSleep`
double physicsTime = 0;  // game time that the physics have not seen yet
std::string openedLink;  // to be told

void GoToBackground(double sleptFor = 0) {
    hasSlept = sleptFor > 0;
    if (std::exchange(away, true)) return;
    awaySince = Clock::Now() - sleptFor;
    Input::CancelAll();
    App::WentToBackground.Raise();
    Preferences().Save();
}

/// Systems hand over a link like something that is dropped on the window.
bool TakeLink(const SDL_Event& event) {
    if (event.type != SDL_DROPFILE && event.type != SDL_DROPTEXT) return false;
    std::string dropped = event.drop.file;
    SDL_free(event.drop.file);
    if (dropped.find("://") != dropped.npos) openedLink = dropped;
    return true;
}

/// Real time that goes on while the machine sleeps.
double SecondsWithSleep() {
#ifdef CLOCK_BOOTTIME
    timespec now;
    if (!Clock::IsSimulated() && clock_gettime(CLOCK_BOOTTIME, &now) == 0)
        return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
#endif
    return Clock::RealSeconds();
}

/// A laptop tells nobody that it will sleep, and no frame takes as long as that.
void NoticeSleep() {
    constexpr double longSleep = 900;
    double now = SecondsWithSleep(), since = now - std::exchange(lastFrame, now);
    if (since > longSleep) GoToBackground(since);
}

void TakeEvents() {
    NoticeSleep();
    if (awayFor > 0) GoToBackground();
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    SDL_Event event;
    bool isCovered = false;  // at the end: while it opens, a window comes and goes
    while (SDL_PollEvent(&event)) {
        Screen::Hear(event);
        if (event.type == SDL_QUIT) App::Quit();
        else if (event.type == SDL_APP_WILLENTERBACKGROUND) GoToBackground();
        else if (event.type == SDL_WINDOWEVENT) {
            switch (event.window.event) {
            case SDL_WINDOWEVENT_MINIMIZED:
            case SDL_WINDOWEVENT_HIDDEN: isCovered = true; break;
            case SDL_WINDOWEVENT_RESTORED:
            case SDL_WINDOWEVENT_SHOWN: isCovered = false; break;
            case SDL_WINDOWEVENT_FOCUS_LOST: App::LostFocus.Raise(); break;
            case SDL_WINDOWEVENT_FOCUS_GAINED: App::GotFocus.Raise(); break;
            }
        } else if (!TakeLink(event)) Input::Take(event);
    }
    if (!openedLink.empty()) App::LinkOpened.Raise(std::exchange(openedLink, {}));
    if (isCovered) GoToBackground();
}

/// Game time and sound stand still, no frame runs; real time goes on.
void StayInBackground() {
    Sound::Background(true);
    if (awayFor > 0) Clock::PassInBackground(std::exchange(awayFor, 0));
    else if (!hasSlept)
        for (SDL_Event event; away && !quits;) {
            if (!SDL_WaitEventTimeout(&event, 1000) || TakeLink(event)) continue;
            if (event.type == SDL_QUIT) App::Quit();
            if (event.type == SDL_APP_DIDENTERFOREGROUND) away = false;
            if (event.type == SDL_WINDOWEVENT)
                away = event.window.event != SDL_WINDOWEVENT_RESTORED && event.window.event != SDL_WINDOWEVENT_SHOWN;
        }
    away = false;
    lastFrame = SecondsWithSleep();
    Clock::CameBack();
    Sound::Background(false);
    App::CameBack.Raise();
}

/// A simulated run has nothing else to do than to wait for answers: they take none of its time, unless they take longer
/// than anybody would wait for a test.
void MoveRequests() {
    Http::Poll();
    while (Clock::IsSimulated() && Http::IsUnderWay(App::patience)) Http::Poll(0.01);
}

void StepPhysics() {
    constexpr float step = Physics::stepTime;
    for (physicsTime += Clock::FrameTime(); physicsTime >= step; physicsTime -= step) {
        SceneTree::PhysicsStep();
        Physics::Step(step);
    }
}

}  // namespace

namespace App {

Event<> WentToBackground, CameBack, LostFocus, GotFocus, Quits;
Event<const std::string&> LinkOpened;

const std::string& LaunchLink() { return options.link; }
const Options& Started() { return options; }
double AwaySince() { return awaySince; }

void Begin(const Options& with) {
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 256 << 10);  // the memory of a picture that has gone goes back to the system
#endif
    options = with;
    quits = false;
    exitCode = 0;
    if (options.headless && !Clock::IsSimulated()) Clock::Simulate(Clock::Now());
    if (!options.data.empty()) SetPersistentFolder(options.data);
    if (!options.content.empty()) {
        Stopwatch watch;
        watch.Start();
        Assets::UseFolder(options.content);
        Log("Loading all AssetBundles took: {} ms", Clock::Milliseconds(watch.Seconds()));
    }
    Screen::Open(options.title, options.width, options.height, options.headless);
    Screen::Icon(options.icon);
    if (!options.headless || !options.record.empty()) Sound::Open(options.record);
    if (!options.scene.empty()) Scenes::Load(options.scene);
    lastFrame = SecondsWithSleep();
}

/// The order of these steps is what all scenes rest on. What goes wrong in one ends that one alone.
constexpr void (*steps[])() = {
    TakeEvents,
    Scripts::Step,
    Sound::Step,
    Input::BeginFrame,
    Scenes::ChangeIfAsked,
    SceneTree::Start,
    StepPhysics,
    SceneTree::EveryFrame,
    Tweens::Step,
    Animation::Step,
    TaskList::EndWaits,
    SceneTree::LateFrame,
    SceneTree::RemoveDestroyed,
    Interface::LayOut,
    Screen::Draw,
    TaskList::EndOfFrame,
    SceneTree::RemoveDestroyed,
};

bool Frame() {
    if (away) StayInBackground();
    SceneTree::FreeRemoved();
    Clock::BeginFrame();
    MoveRequests();
    for (auto* step : steps) Guarded(nullptr, step);
    return !quits;
}

int Run() {
    using namespace std::chrono;
    constexpr auto length = microseconds(1'000'000 / 60);
    auto next = steady_clock::now();
    while (Frame()) {
        if (Clock::IsSimulated()) continue;
        next = std::max(next + length, steady_clock::now());
        std::this_thread::sleep_until(next);
    }
    return exitCode;
}

void End() {
    Quits.Raise();
    Scenes::EndAll();
    physicsTime = 0;
    Sound::Close();
    Screen::Close();
    SceneFile::ForgetAll();
    Assets::CloseAll();
    Preferences().Save();
}

void Quit(int code) {
    quits = true;
    exitCode = code;
}

void GoAway(double seconds) { awayFor = seconds; }

void OpenAddress(const std::string& address) {
    if (Clock::IsSimulated()) Log("Opens {}", address);
    else if (SDL_OpenURL(address.c_str())) LogWarning("Can't open {}: {}", address, SDL_GetError());
}

}  // namespace App
