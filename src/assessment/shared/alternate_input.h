#pragma once
#include "app/services.h"
#include "engine/input/keys.h"
#include "engine/interface/press.h"
#include <set>

/// The keys of a keyboard and those on the screen (`AIClick`) as one. Every press is read once, and is lost when its
/// key is let go before. Nothing counts while the game is paused.
///
/// Of a keyboard it knows Space, Backspace, the digits, F and J. Any other key, and any touch, is `Key::Asterisk`.
class AlternateInput : public TxSingleton<AlternateInput> {
public:
    static constexpr ServicePolicy policy{.object = "AlternateInputManager", .survives = false};
    static void CheckInstantiated() { instance(); }

    static void KeyDown(Key key);
    static void KeyUp(Key key);

    // These take the press or the release.
    static bool GetKeyDown(Key key) { return Merged()._keyDown.erase(key) > 0; }
    static bool GetKeyUp(Key key) { return Merged()._keyUp.erase(key) > 0; }
    static char numberKey();  // the lowest digit that is pressed, else 'X'

    // These leave it.
    static bool GetAlternateKey(Key key) { return Merged()._keyDown.contains(key); }
    static bool anyKey() { return !Merged()._keyDown.empty(); }
    /// What was pressed in this frame, as characters; letters are capitals.
    static const std::string& inputString() { return Merged()._lastInputString; }

private:
    /// With this frame's keys taken in, whoever asks first: an answer is timed in the frame in which it is given.
    static AlternateInput& Merged();
    void EveryFrame() override { Merged(); }
    void Merge();

    std::set<Key> _keyDown, _keyUp;
    std::string _inputString, _lastInputString;
    uint64_t mergedIn = 0;  // the frame

    SCENE_VALUES(AlternateInput, Component)
};

/// A key on the screen. It counts as soon as the finger is down.
///
///     "AIClick": { "key": "Alpha7" }, "PressArea": { "size": [80, 88] }
class AIClick : public Component, public PressHandler {
public:
    Key Code() const { return KeyNamed(key); }

private:
    void Created() override;
    void Pressed(const Press&) override { AlternateInput::KeyDown(Code()); }
    void Released(const Press&) override { AlternateInput::KeyUp(Code()); }
    void Cancelled() override;

    std::string key;

    SCENE_VALUES(AIClick, Component, key)
};
