#pragma once
#include "engine/interface/canvas.h"
#include "engine/interface/press.h"

/// Something bound in scene data: "Script/Game_1_ZS1.OnConfirm" or "Menu/Panel.Open(3)". Runs in order.
struct Action;
using Actions = std::vector<Action>;

class Button : public Component, public PressHandler {
public:
    Event<> clicked;
    bool interactable = true;
    Actions click;                   // in scene data
};

class Toggle : public Component, public PressHandler {
public:
    bool IsSet() const;
    void Set(bool on);
    Event<bool> changed;
    Ref<class ToggleGroup> group;    // one on at a time
};

class ToggleGroup : public Component {
public:
    bool mayBeOff = false;
    Toggle* Active() const;
};

class Slider : public Component, public PressHandler {
public:
    float least = 0, most = 100;
    float Value() const;
    void Value(float value);
    Event<float> changed;
};

class DropDown : public Component, public PressHandler {
public:
    std::vector<std::string> options;
    int Selected() const;
    void Select(int index);
    void Close();
    Event<int> changed;
};

class InputField : public Component, public PressHandler {
public:
    enum class Kind { Plain, Email, Password, Number } kind = Kind::Plain;
    const std::string& Words() const;
    void Words(std::string text);
    std::string placeholder;
    int greatestLength = 0;
    Event<const std::string&> changed, ended;    // every change; the end of typing
    void Activate();
    bool IsActive() const;
};

class ScrollView : public Component, public PressHandler {
public:
    Ref<Rectangle> content;
    bool sideways = false, upward = true;
    Vec2 Place() const;              // 0 to 1 both ways
    void Place(Vec2 place);
    Vec2 velocity;
    Event<Vec2> dragEnded;           // the way of the drag
};
