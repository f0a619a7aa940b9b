#pragma once
#include "engine/interface/control.h"
#include "engine/interface/input_field.h"
#include "engine/interface/scroll_view.h"

// The controls of a canvas. Templates "tx/ui/Button", "tx/ui/Toggle", "tx/ui/Slider", "tx/ui/DropDown",
// "tx/ui/InputField" and "tx/ui/ScrollView" hold their usual looks.

class Button : public Control {
public:
    Event<> clicked;
    void Click();  // as if tapped: only if it works

private:
    void Clicked(const Press&) override { Click(); }

    Actions click;  // in scene data

    SCENE_VALUES(Button, Control, click, Click)
};

/// On or off. Shows its part "on" while it is set.
class Toggle : public Control {
public:
    bool IsSet() const { return set; }
    void Set(bool on);
    Event<bool> changed;
    Ref<class ToggleGroup> group;  // one on at a time

private:
    void Created() override;
    void EveryFrame() override;
    void Clicked(const Press&) override;
    void ShowState();

    bool set = false;
    Actions change;  // in scene data; the new value is their argument
    float shown = 0;

    SCENE_VALUES(Toggle, Control, set, group, change)
};

/// At most one of its toggles is on; a tap on that one leaves it so.
class ToggleGroup : public Component {
public:
    Toggle* Active() const;  // the first that is on, in tree order
    std::vector<Toggle*> Toggles() const;

    SCENE_VALUES(ToggleGroup, Component)
};

/// Its part "knob" stands at the value, its part "fill" reaches up to it.
class Slider : public Control {
public:
    float least = 0, most = 100;
    bool whole = false;  // whole numbers only
    float Value() const { return value; }
    void Value(float value);
    Event<float> changed;

private:
    void Created() override;
    bool TakesDrag() const override { return true; }
    void Pressed(const Press& press) override;
    void Dragged(const Press& press) override { Follow(press); }
    void Follow(const Press& press);
    void ShowValue();

    float value = 0;
    Actions change;

    SCENE_VALUES(Slider, Control, least, most, whole, value, change)
};

/// Shows the choice in its part "label". Pressed, it opens its part "list" and fills the "content" of that with
/// options.
class DropDown : public Control {
public:
    std::vector<std::string> options;
    std::string row = "tx/ui/Option";  // the template of an option: a button with a text, a "mark" for the chosen one
    int Selected() const { return selected; }
    void Select(int index);
    void Open();
    void Close();
    bool IsOpen() const;
    Event<int> changed;

private:
    void Created() override;
    void Clicked(const Press&) override;
    void ShowChoice();
    void FitList(Rectangle& list, Rectangle& content);

    int selected = 0;
    float greatestHeight = 0;  // of the list
    Actions change;

    SCENE_VALUES(DropDown, Control, options, row, selected, change, Open, Close)
};
