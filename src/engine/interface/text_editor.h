#pragma once
#include <string>

/// What is typed into a field: characters, a caret between them, and a selection from the anchor to the caret.
struct TextEditor {
    std::u32string text;
    int caret = 0, anchor = 0;  // equal: nothing is selected
    int greatestLength = 0;     // characters; 0 = any

    int Low() const { return caret < anchor ? caret : anchor; }
    int High() const { return caret < anchor ? anchor : caret; }
    bool HasSelection() const { return caret != anchor; }
    std::u32string Selected() const { return text.substr(Low(), High() - Low()); }

    void Set(std::u32string all);                 // the caret stays where it can
    void Insert(std::u32string_view characters);  // in place of the selection; what does not fit is left out
    void DeleteBefore(bool word = false);
    void DeleteBehind(bool word = false);

    void MoveTo(int place, bool select = false);
    void Move(int steps, bool select = false, bool word = false);
    void SelectAll();
    void SelectWordAt(int place);

private:
    int WordEnd(int from, int direction) const;
};
