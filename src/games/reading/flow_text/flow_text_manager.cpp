/*
 * Builds a text as one object per word and keeps the record of what the child taps. SetText
 * replaces the old words and restarts the clock, UserClickedWord logs each tap with its time since
 * then, and the counts are worked out from the words' own flags when asked for. Validation and
 * feedback are passed on to every word.
 */
#include "games/reading/flow_text/flow_text_manager.h"
#include "engine/clock.h"
#include "engine/data/text.h"
#include <algorithm>

COMPONENT(FlowTextManagerM4G15)

void FlowTextManagerM4G15::SetText(const std::string& text, const std::string& correctText) {
    timeStartToShow = Clock::Seconds();
    DeleteAllText();
    currentText = Trim(text);
    std::vector<std::string> shown = Split(currentText, ' '), correct = Split(Trim(correctText), ' ');
    bool inSpan = false;
    for (size_t i = 0; i < shown.size(); i++) {
        auto& word = Copy(*textPrefab, textContainer.Get()).Need<FlowTextItemM4G15>();
        word.originalText = shown[i];
        word.isErrorWord = shown[i].find('{') != std::string::npos;
        // Square brackets can span several words. In "[Der Hase] frisst", "[Der" opens the span,
        // "Hase]" is still inside and closes it, and "frisst" stays without highlight. Both texts
        // need the same number of words, as at throws beyond the end.
        word.highlightFeedback = inSpan || correct.at(i).starts_with('[');
        inSpan = word.highlightFeedback && !correct.at(i).ends_with(']');
        word.visibleText(FlowTextItemM4G15::RemoveBraces(shown[i]));
        word.object().name = word.visibleText();
        word.object().Show();
        currentWords.push_back(&word);
    }
    InputEnabled(true);
}

void FlowTextManagerM4G15::DeleteAllText() {
    for (auto& word : std::exchange(currentWords, {})) DestroyNow(&word->object());
    currentText.clear();
    allClickedWords.clear();
    allClickedWordsTimingInMs.clear();
}

Object* FlowTextManagerM4G15::GetWordTransformn(const std::string& word) const {
    // Of words that look alike, the first is found.
    for (auto& each : currentWords)
        if (each->visibleText() == word) return each->object().Child(0);
    return nullptr;
}

void FlowTextManagerM4G15::UserClickedWord(const std::string& text, bool wordIsNowSelected) {
    // Reads the words' clickedByKid, so a word has to update its own flag before it reports the
    // tap.
    SelectionChanged.Raise(!currentClickedWords().empty());
    allClickedWords.push_back((wordIsNowSelected ? "+" : "-") + text);
    allClickedWordsTimingInMs.push_back(int((Clock::Seconds() - timeStartToShow) * 1000));
}

void FlowTextManagerM4G15::ResetTextClickedStatusForAllWords() {
    for (auto& word : currentWords) word->ResetClickedStatus();
    allClickedWords.clear();
    allClickedWordsTimingInMs.clear();
}

std::vector<std::string> FlowTextManagerM4G15::currentClickedWords() const {
    std::vector<std::string> clicked;
    for (auto& word : currentWords)
        if (word->clickedByKid) clicked.push_back(FlowTextItemM4G15::RemoveBraces(word->originalText));
    return clicked;
}

int FlowTextManagerM4G15::Count(bool isErrorWord, bool clicked) const {
    return std::ranges::count_if(
        currentWords, [=](auto& word) { return word->isErrorWord == isErrorWord && word->clickedByKid == clicked; });
}

void FlowTextManagerM4G15::ValidateText() {
    for (auto& word : currentWords) word->Validate();
}

void FlowTextManagerM4G15::ShowFeedback() {
    for (auto& word : currentWords) word->ShowFeedback();
}
