/*
 * Pins down the order of the steps in a frame by letting components write a word at each step into
 * one shared text. A test sets up a scene, empties that text, runs a frame and compares the whole
 * sequence, so a step that moves, repeats or goes missing shows at once. The later tests use the
 * same words to see that an error ends no other step, and how going to the background and coming
 * back fit into the frames. The last one sends SDL events and checks which link is told.
 */
#include "engine/animation/animated.h"
#include "engine/drawing/drawable.h"
#include "engine/drawing/screen.h"
#include "engine/interface/rectangle.h"
#include "engine/tweens/tween.h"
#include "scene_test.h"
#include <SDL.h>

namespace {
std::string told;
// Hands over what was told and leaves the text empty, so each check sees what came after the one
// before. Called alone, it throws away the words of the setup.
std::string Told() { return std::exchange(told, ""); }
}  // namespace

/// Survives scenes and tells every step of a frame that it gets to see.
class Watcher : public Drawable, public Animated {
public:
    // Runs in three parts: up to the first wait when it is started, then in the next frame among
    // the tasks, then at the end of that frame. In both later parts it makes an object and
    // destroys it at once, so the word "destroyed" shows when such requests are carried out.
    Task Wait() {
        co_await NextFrame();
        told += "task ";
        Destroy(&MakeObject("gone").Add<Watcher>().object());
        co_await EndOfFrame();
        told += "end ";
        Destroy(&MakeObject("gone too").Add<Watcher>().object());
    }

private:
    void PhysicsStep() override { told += "physics "; }
    void EveryFrame() override { told += "every "; }
    void LateFrame() override { told += "late "; }
    void Destroyed() override { told += "destroyed "; }
    Rect Local() const override { return {0, 0, 10, 10}; }
    // The watcher gets beyond 100 when the layout has pushed it along, so this tells whether the
    // layout was done before the drawing.
    void Draw(Pen&) const override { told += object().Place().x > 100 ? "drawn " : "drawn too early "; }
    void Step() override {
        if (IsActive()) told += "animation ";
    }

    SCENE_VALUES(Watcher, Drawable)
};
COMPONENT(Watcher)

class Newcomer : public Component {
    void Started() override { told += "started "; }

    SCENE_VALUES(Newcomer, Component)
};
COMPONENT(Newcomer)

TEST_CASE("a frame goes its way") {
    SceneTest scene(R"({
        "cameras": [ { "name": "camera", "at": [0, 0, -1000] } ],
        "objects": [
            { "name": "canvas", "Canvas": { "camera": "camera" }, "children": [
                { "name": "row", "Rectangle": {}, "Layout": { "kind": "Row" }, "children": [
                    { "name": "first", "Rectangle": { "size": [10, 10] } },
                    { "name": "watcher", "Rectangle": { "size": [10, 10] }, "Watcher": {} } ] } ] } ] })");
    // The watcher has to outlive the change of scene to tell about it, and its canvas refers to
    // the camera, so both are kept.
    scene.Find("canvas").KeepAcrossScenes();
    scene.Find("camera").KeepAcrossScenes();
    Watcher& eyes = scene.Find<Watcher>("watcher");
    setenv("SDL_VIDEODRIVER", "dummy", true);
    Screen::Open("a window that nobody sees", 64, 64, false);
    // A frame ahead of the one that counts, so that the first steps of these objects are over.
    scene.Frame();
    Scenes::Loaded.Add(&eyes, [](const std::string& name) { told += "loaded "; });
    Clock::Scale(1.5f);  // a step of the physics in each frame
    eyes.Start(eyes.Wait());
    // The layout moves the watcher along.
    Tween(ValueTo(
              eyes, [] { return 0.f; },
              [&](float width) {
                  told += "tween ";
                  // The tween widens the neighbour on the left by a factor of 99. Even the first
                  // moment of its nine seconds is enough to push the watcher past the 100 that
                  // Draw looks for.
                  scene.Find<Rectangle>("first").Width(width * 99);
              },
              9999),
          {.time = 9});
    SceneFile::GiveScene("next", R"({ "objects": [ { "Newcomer": {} } ] })");
    // The scene isn't changed here but at the start of the next frame, which is why "loaded" is
    // still told after the text is emptied.
    Scenes::Load("next");
    Told();
    scene.Frame();
    // The object destroyed by the task is gone after the late step and before the drawing, and it
    // takes no late step itself. The one destroyed at the end of the frame goes after that.
    CHECK(Told() == "loaded started physics every tween animation task late destroyed drawn end destroyed ");
}

TEST_CASE("what goes wrong in one step of a frame ends that one alone") {
    // The layout has no rectangle to work with, which is logged at loading. The watcher beside it
    // has to get its steps all the same.
    SceneTest scene(R"({ "objects": [ { "name": "wrong", "Layout": {} }, { "name": "watcher", "Watcher": {} } ] })");
    CHECK(scene.log == ": 'wrong' has no Rectangle\n");
    Watcher& eyes = scene.Find<Watcher>("watcher");
    eyes.Start(eyes.Wait());
    Told();
    scene.Frame();
    // Just the tail is compared, from the late step on.
    CHECK(Told().ends_with("late destroyed end destroyed "));
}

TEST_CASE("going to the background is told before the last frame ends, coming back before the next") {
    SceneTest scene;
    Watcher& eyes = MakeObject("watcher").Add<Watcher>();
    scene.Frame();
    App::WentToBackground.Add(&eyes, [] { told += "away "; });
    App::CameBack.Add(&eyes, [] { told += "back "; });
    double game = Clock::Seconds(), real = Clock::RealSeconds(), date = Clock::Now();
    // Takes effect within the next frame, which still runs all its steps after "away". The return
    // is told first thing in the frame after it.
    App::GoAway(1800);
    Told();
    scene.Frame();
    CHECK(Told() == "away physics every animation late ");
    scene.Frame();
    CHECK(Told() == "back physics every animation late ");
    // Game time stands still in the background and gains two frames of 1/64 second, while the
    // other clocks also gain the 1800. A 64th is exact in binary, which is why == can be used.
    CHECK(Clock::Seconds() == game + 2 / 64.0);
    CHECK(Clock::RealSeconds() == real + 1800 + 2 / 64.0);
    CHECK(Clock::Now() == date + 1800 + 2 / 64.0);
}

TEST_CASE("a link that is opened is told, also when it brings the app back") {
    SceneTest scene(R"({ "objects": [ { "name": "ears" } ] })");
    setenv("SDL_VIDEODRIVER", "dummy", true);
    Screen::Open("a window that nobody sees", 64, 64, false);
    scene.Frame();
    std::string link;
    App::LinkOpened.Add(&scene.Find("ears").Add<Newcomer>(), [&](const std::string& opened) { link = opened; });
    // Puts an event into SDL's queue as the system would. Whoever takes a drop event out has to
    // free its text with SDL_free, so it gets a copy made by SDL.
    auto happens = [](SDL_EventType type, const char* text = nullptr) {
        SDL_Event event{.type = type};
        if (text) event.drop.file = SDL_strdup(text);
        SDL_PushEvent(&event);
    };
    struct {
        const char *dropped, *link;
    } cases[] = {{"app://mylink?a", "app://mylink?a"}, {"/home/picture.png", ""}};
    for (bool inBackground : {false, true})
        for (auto& c : cases) {
            // Going away gets a frame of its own. Then the link arrives before the event of coming
            // back, both within one frame, and must not be lost.
            if (inBackground) happens(SDL_APP_WILLENTERBACKGROUND), scene.Frame();
            // A link left from the case before would let this one pass by mistake.
            link.clear();
            happens(SDL_DROPTEXT, c.dropped);
            if (inBackground) happens(SDL_APP_DIDENTERFOREGROUND);
            scene.Frame();
            CHECK(link == c.link);
        }
}
