/*
 * Edits a line of text as two positions, caret and anchor, whose span is the selection. Typing and
 * deleting both end in Insert, which replaces that span, and caret moves go through MoveTo, which
 * keeps them within the text.
 */
#include "engine/interface/text_editor.h"
#include "engine/data/text.h"
#include <algorithm>

void TextEditor::Set(std::u32string all) {
    text = std::move(all);
    caret = std::min(caret, int(text.size()));
    anchor = caret;
}

void TextEditor::Insert(std::u32string_view characters) {
    std::u32string behind = text.substr(High());
    text.resize(Low());
    // With a limit of 10, 4 characters before the selection and 3 behind it, `most` is 7, so 3 new
    // ones fit. The maximum keeps text that is already too long from losing what stands before the
    // selection.
    int length = int(text.size()), most = std::max(length, greatestLength - int(behind.size()));
    text = Characters(Composed(Utf8(text.append(characters))));  // some keyboards send a letter's marks by themselves
    if (greatestLength) text.resize(std::min(int(text.size()), most));
    caret = anchor = int(text.size());
    text += behind;
}

void TextEditor::DeleteBefore(bool word) {
    if (!HasSelection()) Move(-1, true, word);
    Insert({});
}

void TextEditor::DeleteBehind(bool word) {
    // At the end of the text the move is clamped, the selection stays empty and nothing is
    // deleted.
    if (!HasSelection()) Move(1, true, word);
    Insert({});
}

void TextEditor::MoveTo(int place, bool select) {
    caret = std::clamp(place, 0, int(text.size()));
    if (!select) anchor = caret;
}

void TextEditor::Move(int steps, bool select, bool word) {
    if (HasSelection() && !select) MoveTo(steps < 0 ? Low() : High());
    else MoveTo(word ? WordEnd(caret, steps) : caret + steps, select);
}

void TextEditor::SelectAll() {
    anchor = 0;
    caret = int(text.size());
}

void TextEditor::SelectWordAt(int place) {
    place = std::clamp(place, 0, int(text.size()));
    anchor = place > 0 && text[place - 1] != ' ' ? WordEnd(place, -1) : place;
    caret = place < int(text.size()) && text[place] != ' ' ? WordEnd(place, 1) : place;
}

// Skips spaces first, then the word: in "ab  cd", going right from 2 ends at 6.
int TextEditor::WordEnd(int at, int direction) const {
    auto next = [&] { return direction < 0 ? at - 1 : at; };
    auto inside = [&] { return next() >= 0 && next() < int(text.size()); };
    int step = direction < 0 ? -1 : 1;
    while (inside() && text[next()] == ' ') at += step;
    while (inside() && text[next()] != ' ') at += step;
    return at;
}
