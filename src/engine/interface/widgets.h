#pragma once
#include "engine/interface/actions.h"
#include "engine/interface/canvas.h"
#include "engine/interface/press.h"

/// What all controls share: they can be switched off, alone or by the groups above them, and their face answers the
/// finger: it sinks in when pressed, springs back, pales when off.
class Control : public Component, public PressHandler {
public:
    bool interactable = true;
    bool Works() const;              // with all groups above it
};

class Button : public Control {
public:
    Event<> clicked;
    Actions click;                   // in scene data
};

class Toggle : public Control {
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

class Slider : public Control {
public:
    float least = 0, most = 100;
    float Value() const;
    void Value(float value);
    Event<float> changed;
};

class DropDown : public Control {
public:
    std::vector<std::string> options;
    int Selected() const;
    void Select(int index);
    void Close();
    Event<int> changed;
};

class InputField : public Control {
public:
    enum class Kind { Plain, Email, Password, Number } kind = Kind::Plain;
    const std::string& Words() const;
    void Words(std::string text);
    std::string placeholder;
    int greatestLength = 0;
    Event<const std::string&> changed, ended;    // every change; the end of typing
    Event<> selected;
    void Activate();
    bool IsActive() const;
};

class ScrollView : public Component, public PressHandler {
public:
    Ref<Rectangle> content;
    bool sideways = false, upward = true;
    Vec2 Place() const;              // 0 to 1 both ways; 1 is right and top
    void Place(Vec2 place);
    Vec2 velocity;                   // of the content, in units a second
    Event<Vec2> dragged, dragEnded;  // the way since the last call; the way of the whole drag
};
