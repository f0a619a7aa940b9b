#pragma once
#include "engine/interface/press.h"
#include "engine/scene/component.h"
#include "engine/sound/sound.h"
#include "framework/event_args.h"

/// A stone with a digit or a sign: what the text below its part "face" says.
class StoneKey : public Component, public PressHandler {
public:
    Event<StoneKey&, const MyEventArgs&> UserClicked;  // the sign as text, and as number; -1 for what is no digit
    bool p_hoverEnabled = false;                       // it rises a little under the pointer, and then sinks
    bool staysUp = false;                              // it sinks only when the pointer leaves it
    void Push();                                       // as if pressed
    void PushForShow();                                // sinks and clicks, open or not, and tells nobody
    /// A closed one is pale, and only wobbles when it is pushed.
    void Open(bool open);
    void ChangeToCrossStone();  // only its picture

private:
    void Created() override { origPos = object().LocalPosition(); }
    void Pressed(const Press&) override { Push(); }
    void PointerEntered(const Press&) override;
    void PointerLeft(const Press&) override;

    Vec3 origPos;
    bool isOpen = true;
    std::shared_ptr<const SoundClip> click;

    SCENE_VALUES(StoneKey, Component, p_hoverEnabled, staysUp, click, ChangeToCrossStone)
};

/// Stones from 0 to 9 in a row. The digit keys of a real keyboard push them, too.
///
///     { "template": "txr/ui/StoneKeyboard", "at": [85, 70] }    the place of the 0
class StoneKeyboard : public Component {
public:
    Event<StoneKeyboard&, const MyEventArgs&> UserClicked;  // the digit
    bool p_hoverEnabled() const { return hoverEnabled; }
    void p_hoverEnabled(bool enabled);
    void Open(bool open);  // all stones
    StoneKey& KeyOf(int digit) const { return *m_keys.at(digit); }
    void Show() { MoveTo(height); }
    void Hide() { MoveTo(height - sinksBy); }  // below the edge of the screen; the digit keys go on working

private:
    void Created() override;
    void EveryFrame() override;
    void MoveTo(float y);

    std::vector<Ref<StoneKey>> m_keys;  // by digit
    float height = 0;                   // at which they stand
    float sinksBy = 190;
    bool hoverEnabled = false;

    SCENE_VALUES(StoneKeyboard, Component, Show, Hide, sinksBy)
};
