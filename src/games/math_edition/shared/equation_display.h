#pragma once
#include "engine/drawing/text.h"
#include "framework/keyboards/stone_keyboard.h"

/// One equation in a line, of which one number is typed on the keypad; a mark beside it tells right or wrong. Nothing
/// can be deleted and nothing confirmed: the game's rule says when a number is complete.
///
///     { "template": "txr/shared/Equation", "EquationDisplay": { "keyboard": "StoneKeyboard", "asked": 1 } }
class EquationDisplay : public Component {
public:
    enum Place { First, Second, Result };
    std::function<bool(int typed)> isComplete;
    Event<> onInputFinished;

    void Show(bool visible) { rechnung->Show(visible); }
    void ShowKeyboard(bool visible);
    /// Takes away numbers and marks, and forgets what was typed. `hideAll` takes the signs, too.
    void Clear(bool hideAll);
    void Set(Place place, std::optional<int> number);
    void ShowSigns(bool showsSign, bool showsEqual);
    void Highlight(Place place);

    void EnableInput(bool enabled);
    void OnInput(int digit);
    int GetInput() const { return result; }  // -1 while nothing is typed
    const StoneKeyboard& Keyboard() const { return *keyboard; }

    void Feedback(bool answeredCorrect);
    void ShowSolution(int number);  // without a mark

    /// The tutorial's hand presses a key: its digit is written, and nothing else follows.
    void HighlightKeyboard(int key) { Start(PressKey(key)); }
    void ResetCursor();

private:
    void Created() override;
    void Started() override;
    Task PressKey(int key);
    void Append(int digit);
    void HideMarks();

    Ref<Object> rechnung, equal, positiveFeedback, negativeFeedback;
    Ref<Object> blank;  // lies behind the number that is asked for
    std::vector<Ref<Text>> numbers;
    int asked = Result;
    Ref<Text> sign;
    std::vector<std::string> signs;  // in German, English and Finnish; otherwise it stays as it is
    std::vector<float> signSizes;    // likewise
    Ref<StoneKeyboard> keyboard;
    std::shared_ptr<const SoundClip> inputEnabledSound;

    int result = -1;
    bool inputEnabled = false;

    SCENE_VALUES(EquationDisplay, Component, rechnung, equal, positiveFeedback, negativeFeedback, blank, numbers, asked,
                 sign, signs, signSizes, keyboard, inputEnabledSound, OnInput, HighlightKeyboard, ResetCursor)
};
