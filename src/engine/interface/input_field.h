#pragma once
#include "engine/drawing/sprite.h"
#include "engine/input/queue.h"
#include "engine/interface/control.h"
#include "engine/interface/text_editor.h"

class Text;

/// A line to type in. Its part "text" shows the words, its part "placeholder" stands there while there are none, and
/// its part "background" has another picture while somebody types. The caret is made beside the text; words longer than
/// the field move along with it.
class InputField : public Control {
public:
    enum class Kind { Plain, Email, Password, Number } kind = Kind::Plain;
    int greatestLength = 0;  // characters; 0 = any
    const std::string& Words() const { return words; }
    void Words(std::string text);

    Event<const std::string&> changed, ended;  // every change; the end of typing
    Event<> selected;                          // typing begins
    void Activate();
    void Deactivate();
    bool IsTyping() const { return typing; }
    static bool IsThere() { return shown > 0; }  // any, to be typed in

private:
    void Created() override;
    void Enabled() override { shown++; }
    void Disabled() override;
    void EveryFrame() override;
    void Clicked(const Press& press) override;
    void Pressed(const Press& press) override;
    void Dragged(const Press& press) override;
    bool TakesDrag() const override { return typing; }  // before that, it scrolls what lies below

    void Listen();
    bool EndsTyping(const Object* pressed) const;
    void Type(std::string_view characters);
    void Stroke(const InputEvent& stroke);
    void GoOn(int direction);
    void ShowWords();
    void ShowCaret();
    void ShowState();
    void ShowKeyboard();
    float EdgeOf(int character) const;
    int CharacterAt(const Press& press) const;

    static inline int shown = 0;
    std::string words;
    TextEditor editor;
    Ref<Text> text;
    Ref<Object> caret, selection;
    bool typing = false;
    uint64_t begunAt = 0;  // the frame in which typing began
    float blink = 0, sinceTap = 10;
    std::shared_ptr<const Picture> pictureWhileTyping;
    Actions change, end;  // in scene data

    SCENE_VALUES(InputField, Control, kind, greatestLength, words, pictureWhileTyping, change, end, Activate)
};
BOOST_DESCRIBE_ENUM(InputField::Kind, Plain, Email, Password, Number)
