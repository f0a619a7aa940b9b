/*
 * Lets a test play fingers on a running scene and read which handlers were called. TouchTest turns
 * a name into pixels, gives Input the event and plays a frame; the Touched components reached by
 * it add to one common list, which the test compares as text through `Touched::Said()`.
 */
#pragma once
#include "../scene_test.h"
#include "engine/drawing/screen.h"
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "engine/interface/canvas.h"
#include "engine/interface/press.h"

/// Writes down every call that it gets as "name call"; `Said` gives the list and empties it.
class Touched : public Component, public PressHandler {
public:
    bool fills = true, press = true, drag = false, drop = false;
    // While these are off, entering, leaving and disabling stay out of the list, so tests that
    // don't ask for them needn't expect them.
    bool tellsHover = false, tellsDisabled = false;
    std::string hides;  // an object that a press hides

    static std::string Said() { return std::exchange(said, ""); }

    bool FillsRectangle() const override { return fills; }
    bool TakesPress() const override { return press; }
    bool TakesDrag() const override { return drag; }
    bool TakesDrop() const override { return drop; }
    void Pressed(const Press&) override {
        Say("press");
        // Hides the object while the press is still being handed out, which may be this very
        // object. The name must exist in the scene.
        if (!hides.empty()) Scenes::Find(hides)->Hide();
    }
    void Released(const Press& press) override { Say(press.over ? "release" : "release outside"); }
    void Clicked(const Press&) override { Say("click"); }
    void Cancelled() override { Say("cancel"); }
    void DragBegan(const Press&) override { Say("begin"); }
    void Dragged(const Press&) override { Say("drag"); }
    void DragEnded(const Press&) override { Say("end"); }
    // The piece is the other object: dropping "card" on "slot" is written as "slot gets card".
    void Dropped(const Press&, Object& piece) override { Say("gets " + piece.name); }
    void PointerEntered(const Press&) override {
        if (tellsHover) Say("enter");
    }
    void PointerLeft(const Press&) override {
        if (tellsHover) Say("leave");
    }

private:
    void Disabled() override {
        if (tellsDisabled) Say("disabled");
    }
    // Entries are joined by commas in the order of the calls, for example "a press, a release, a
    // click".
    void Say(const std::string& what) { said += (said.empty() ? "" : ", ") + object().name + " " + what; }
    // Shared by all Touched objects, so that the order between different objects shows too. It
    // outlives a scene, hence the emptying in `~TouchTest`.
    static inline std::string said;

    SCENE_VALUES(Touched, Component, fills, press, drag, drop, tellsHover, tellsDisabled, hides)
};

/// A running scene on a screen of 1280 × 720 pixels, with fingers. Places are units: on a canvas over everything its
/// own, else those of the main camera.
class TouchTest : public SceneTest {
public:
    explicit TouchTest(const std::string& text) : SceneTest(Sized(text)) { Frame(); }  // in which pointers rest
    // Input and the list outlive the test, so both are cleared here. Cancelling may still call
    // handlers, so `Said` comes last. A test that uses a finger above 2 needs it added to the
    // loop.
    ~TouchTest() {
        Input::CancelAll();
        for (int finger : {0, 1, 2}) Input::PointerGone(finger);
        Input::BeginFrame();
        Touched::Said();
    }

    void Press(std::string_view name, int finger = 0) { Press(Middle(name), finger); }
    // Each event gets a frame of its own, so a Tap takes two frames and its press is handled
    // before the finger lifts.
    void Press(Vec2 pixels, int finger = 0) { Input::PointerDown(finger, pixels), Frame(); }
    void Move(std::string_view name, int finger = 0) { Move(Middle(name), finger); }
    void Move(Vec2 pixels, int finger = 0) { Input::PointerMoved(finger, pixels), Frame(); }
    void LetGo(Vec2 pixels, int finger = 0) { Input::PointerUp(finger, pixels), Frame(); }
    void LetGo(std::string_view name, int finger = 0) { LetGo(Middle(name), finger); }
    void Tap(std::string_view name) { Press(name), LetGo(name); }

    /// The middle of an object in pixels.
    Vec2 Middle(std::string_view name) {
        Object& object = Find(name);
        Vec2 middle = object.Position().XY();
        // A rectangle is met at the centre of its bounds, which needn't be the object's position.
        if (auto* rectangle = object.Get<Rectangle>()) middle = rectangle->Bounds().Centre();
        return Input::PixelsOf(object, middle);
    }

private:
    // Runs while the base class's argument is worked out, so the screen has its size before
    // SceneTest gets the text.
    static const std::string& Sized(const std::string& text) {
        Screen::Resize(1280, 720);
        return text;
    }
};
