#pragma once
#include "engine/animation/particles.h"
#include "framework/reading/keyboard_modes.h"

/// What the views of the ships and the gems share: a word with gaps, and the keyboard that fills them.
///
///     "Schlü[ss]e[l]"      Schlü [ ss ] e [    ]
///
/// Their scenes have the template "txs/shared/GapWord".
class GapWordView : public Component {
public:
    static constexpr int longestGap = 4;  // letters
    Event<> Answered;                     // with the Enter key

    void ControlKeyboard(reading::KeyboardMode mode, std::string_view letter = {});

    void SetTask(const std::string& word);  // typing goes into its first gap
    void SetTaskVisible(bool state) { panelTask->Show(state); }
    void SetInputVisible(bool state) { panelInput->Show(state); }
    void SetInputFrameActive(bool active);
    void ShowEar(bool shown) { ear->Show(shown); }  // while a touch says the word again
    void ShakeInput();
    void KillTextContainers();

    bool AnswerIsCorrect() const;
    /// Without their frames the solutions read as part of the word.
    void ShowSolution(bool removeFrame);
    void HideSolution();
    const std::vector<std::string>& GetResponses() const { return enteredSolutions; }  // no blank ones, none twice
    const std::vector<std::string>& GetCorrectResponses() const { return solutions; }

    Ref<Object> panelTask, fullscreenButton;
    Ref<Object> showsTap;  // the hand taps there while the game waits for a tap anywhere

protected:
    void Started() override;
    /// Plays a copy of a hidden effect beside an object, for as long as it lasts.
    static Object& PlayEffect(const Particles& effect, const Object& at);

private:
    void OnPressCheckmark();
    void SetInputFocus(size_t gap);
    void SaveResponses();
    void AdjustLayout();

    Ref<QaKeyboard> keyboardScript;
    Ref<Object> panelInput, ear;
    Ref<Object> taskTextPrefab, taskInputPrefab;  // hidden; a gap has a "frame" and a text below it
    std::vector<std::string> inputTextures;       // the frame of the gap that is typed into, and of any other
    Colour blueColor;                             // of solutions

    std::vector<Ref<Text>> taskInputTexts;
    std::vector<std::string> solutions, enteredSolutions;
    size_t currentInputIndex = 0;

    SCENE_VALUES(GapWordView, Component, panelTask, fullscreenButton, showsTap, keyboardScript, panelInput, ear,
                 taskTextPrefab, taskInputPrefab, inputTextures, blueColor, SetTask, SetTaskVisible, ShowSolution,
                 HideSolution)
};
