#pragma once
#include "engine/interface/canvas.h"
#include "games/reading/flow_text/flow_word.h"

/// A text of words that can be tapped; it logs the taps and counts what was found.
///
///     shown:    "Der {hund} bellt laut."      in braces: what needs a capital
///     correct:  "[Der Hund] bellt laut."      in brackets: what is coloured afterwards
class FlowTextManagerM4G15 : public Component {
public:
    void SetText(const std::string& text, const std::string& correctText);
    void DeleteAllText();
    void InputEnabled(bool enabled) { canvasGroup->interactable = enabled; }
    std::string currentText;
    std::vector<Ref<FlowTextItemM4G15>> currentWords;
    Object* GetWordTransformn(const std::string& word) const;  // as it is seen

    // ---- taps
    void UserClickedWord(const std::string& text, bool wordIsNowSelected);
    Event<bool> SelectionChanged;              // whether any word is selected
    std::vector<std::string> allClickedWords;  // "+hund", "-Hund"
    std::vector<int> allClickedWordsTimingInMs;
    void ResetTextClickedStatusForAllWords();

    std::vector<std::string> currentClickedWords() const;
    int currentCountAvailableErrorWords() const { return Count(true, true) + Count(true, false); }
    int currentCountCorrectClickedWords() const { return Count(true, true); }
    int currentCountFalseClickedWords() const { return Count(false, true); }
    int currentCountMissedErrorWords() const { return Count(true, false); }

    // ---- afterwards, in this order
    void ValidateText();
    void ShowFeedback();

private:
    void Created() override { textPrefab->Hide(); }
    int Count(bool isErrorWord, bool clicked) const;

    Ref<Object> textPrefab;
    Ref<Object> textContainer;  // lays the words out
    Ref<CanvasGroup> canvasGroup;
    double timeStartToShow = 0;  // game time: a pause is no thinking

    SCENE_VALUES(FlowTextManagerM4G15, Component, textPrefab, textContainer, canvasGroup, ValidateText,
                 ResetTextClickedStatusForAllWords)
};
