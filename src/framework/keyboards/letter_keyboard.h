#pragma once
#include "engine/drawing/text.h"
#include "engine/interface/control.h"
#include "engine/sound/sound.h"

enum class QaKeyboardLayout {
    Standard,
    StandardWithNumbers,
    StandardWithoutNumber,
    NumericOnly,
    Numbers,
    NoNumbersNoShiftNoToggle
};

/// The keyboard on which children write words. The template "Keyboard" is a canvas with it, at the lower edge of the
/// screen:
///
///     keyboard->OnSetupKeyboard(QaKeyboardLayout::NoNumbersNoShiftNoToggle);
///     keyboard->currentInput = answer;                       // a `Text`
///     keyboard->maxChars = 4;                                // nothing can be typed before
///     keyboard->onEnterKeyPressed.Add(this, &Game::OnPressCheckmark);
///     keyboard->SetKeyboardVisibility(true, true);
///     keyboard->OnInputEnabled(true);
class QaKeyboard : public Component {
public:
    static inline Ref<QaKeyboard> instance;                         // the last one of the running scene
    enum class SpecialKeys { None, Enter, Shift, Delete, Toggle };  // none: it types its label

    void OnSetupKeyboard(QaKeyboardLayout layout);
    void OnSetupKeyboard(int layoutMode);  // for buttons: 1 standard, 2 with numbers, 3 numbers only
    float GetRelativeHeight() const;       // the part of the screen that it covers
    void SetKeyboardVisibility(bool visible, bool animate);
    void OnToggleKeyboard() { SetKeyboardVisibility(!keyboardActive, false); }
    bool keyboardActive = true;  // it is shown

    // ---- what is typed
    Ref<Text> currentInput;  // shows it
    std::string currentText;
    int maxChars = 0;
    bool deleteDeletesFullText = false;          // not only its last character
    void OnAttachInputField(Text& input);        // with no text yet
    void OnResetText() { currentText.clear(); }  // leaves what is shown
    Event<> onEnterKeyPressed, onUpdateInput;

    void OnInputEnabled(bool enabled);  // typing, and the keys with a label
    void OnInputEnabled(bool enabled, SpecialKeys specialKey);
    void SetShiftMode(bool shiftIsActive);  // capitals, for one letter

    // ---- for tutorials; keys are found by their label, "enter", "delete", "shift" or "toggle"
    Object* GetKeyByText(std::string_view text) const;
    void SimulateKeypress(std::string_view key, float seconds);  // types only if the key works when it is let go
    void ShowKeypress(std::string_view key, float seconds);      // lights up also while it is blocked, and never types
    void OnSimulateKeyPressTestscene(const std::string& letter) { SimulateKeypress(letter, 1); }

    void HandleKey(SpecialKeys key, const std::string& label);

private:
    void Created() override;
    void AddKey(const std::string& word, Object& row);
    void Write(std::string text);
    Task Press(Ref<class QaKeyboardButton> key, float seconds);

    bool showOnStart = false;
    QaKeyboardLayout layoutToShow = QaKeyboardLayout::Standard;
    std::shared_ptr<const SoundClip> typeSound;
    Ref<CanvasGroup> panel;
    Ref<Object> rows;

    std::vector<Ref<class QaKeyboardButton>> allButtons;
    bool updateInput = false;  // typing is on
    bool shiftActive = false;

    SCENE_VALUES(QaKeyboard, Component, maxChars, deleteDeletesFullText, showOnStart, layoutToShow, typeSound, panel,
                 rows, OnToggleKeyboard, OnSimulateKeyPressTestscene)
};
BOOST_DESCRIBE_ENUM(QaKeyboardLayout, Standard, StandardWithNumbers, StandardWithoutNumber, NumericOnly, Numbers,
                    NoNumbersNoShiftNoToggle)

/// One of its keys, made from the template "Key". It works when it is let go, wherever the finger is by then.
class QaKeyboardButton : public Control {
public:
    QaKeyboard::SpecialKeys isSpecialKey = QaKeyboard::SpecialKeys::None;
    Text& Label() const { return *Part("label")->Get<Text>(); }

    void Pressed(const Press& press) override;
    void Released(const Press& press) override;
    void Cancelled() override;
    void PointerEntered(const Press& press) override;
    void PointerLeft(const Press& press) override;
    void Light(bool on);

private:
    void Disabled() override;

    SCENE_VALUES(QaKeyboardButton, Control)
};
