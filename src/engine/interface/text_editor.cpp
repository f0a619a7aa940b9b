#include "engine/interface/text_editor.h"
#include <algorithm>

void TextEditor::Set(std::u32string all) {
    text = std::move(all);
    caret = std::min(caret, int(text.size()));
    anchor = caret;
}

void TextEditor::Insert(std::u32string_view characters) {
    text.erase(Low(), High() - Low());
    caret = anchor = Low();
    if (greatestLength) characters = characters.substr(0, std::max(0, greatestLength - int(text.size())));
    text.insert(caret, characters);
    caret = anchor = caret + int(characters.size());
}

void TextEditor::DeleteBefore(bool word) {
    if (!HasSelection()) Move(-1, true, word);
    Insert({});
}

void TextEditor::DeleteBehind(bool word) {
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

int TextEditor::WordEnd(int at, int direction) const {
    auto next = [&] { return direction < 0 ? at - 1 : at; };
    auto inside = [&] { return next() >= 0 && next() < int(text.size()); };
    int step = direction < 0 ? -1 : 1;
    while (inside() && text[next()] == ' ') at += step;
    while (inside() && text[next()] != ' ') at += step;
    return at;
}
