#pragma once
#include "engine/interface/canvas.h"
#include "framework/keyboards/letter_keyboard.h"
#include "games/reading/shared/kernel_words.h"

/// What the views of the ocean and of the treasure map share: the keyboard and the word line (template
/// "txs/shared/KernelWord"). After the answer the relative comes up from behind the word, kernel over kernel:
///
///                               B[au]m
///     B [    ] me               B[äu]me
class KernelView : public Component {
public:
    using Word = reading::kernels::Word;
    using WordParts = reading::kernels::WordParts;

    Event<const std::string&> Confirmed;  // what was typed, with the Enter key

    void ShowKeyboard();  // the word box comes and goes with it
    void HideKeyboard();
    void ToggleKeyboardInput(bool on);
    void ToggleKeyboardUppercase(bool shift);       // for the first letter
    void OnKeyInput(const std::string& letter);     // as the tutorial's hand types it
    void ShowEar(bool shown) { ear->Show(shown); }  // while a touch says the word again
    void OnResetTaskView();

    Ref<Object> fullscreenButton;
    Ref<Object> showsTap;  // the hand taps there while the game waits for a tap anywhere

protected:
    static constexpr float fadeInTime = 1, fadeOutTime = 0.5f, delayAfterBasewordNegative = 2;

    void Started() override;
    void SetWord(const Word& word);
    void ToggleFields(bool shown) { wordLine->Show(shown); }  // prefix, input and suffix
    void RevealWord();                                        // in their place
    void SetRelative(const WordParts& relative);
    Task ShowRelative();
    Task HideRelative();

    Word activeWord;
    Ref<Text> inputTextField, wordRevealTextField, relativeTextField;

private:
    void OnUpdateInput();

    Ref<QaKeyboard> keyboard;
    Ref<CanvasGroup> wordBoxCanvasGroup, relativeCanvasGroup;
    Ref<Object> wordLine, ear;
    Ref<Text> prefixTextField, suffixTextField;
    Ref<Rectangle> relativeCard;  // behind the relative, as wide as that
    float wordBoxFadeOutTime = 1;

    float relativeStartY = 0;  // behind the word box; it comes up to 0
    bool upperCase = false;

    SCENE_VALUES(KernelView, Component, fullscreenButton, showsTap, inputTextField, wordRevealTextField,
                 relativeTextField, keyboard, wordBoxCanvasGroup, relativeCanvasGroup, wordLine, ear, prefixTextField,
                 suffixTextField, relativeCard, wordBoxFadeOutTime)
};
