/*
 * Tries one editing call per row of a table. Each row writes the field before and after as marked
 * text; `read` turns both into a TextEditor with text, caret and anchor, the call acts on the
 * first, and all three values are compared with the second.
 */
#include "engine/interface/text_editor.h"
#include <doctest/doctest.h>
#include <functional>

TEST_CASE("typing, deleting and selecting in a field") {
    // "|" is the caret, "[" the other end of a selection
    struct {
        const char* what;
        std::u32string before;
        std::function<void(TextEditor&)> act;
        std::u32string after;
    } cases[] = {
        {"typing replaces the selection", U"Ha[us|t", [](auto& e) { e.Insert(U"ll"); }, U"Hall|t"},
        {"deletes the character before", U"Hüt|e", [](auto& e) { e.DeleteBefore(); }, U"Hü|e"},
        {"nothing before the first", U"|Haus", [](auto& e) { e.DeleteBefore(); }, U"|Haus"},
        {"deletes the selection alone", U"H|au[s", [](auto& e) { e.DeleteBehind(); }, U"H|s"},
        {"deletes a word", U"ein Haus|", [](auto& e) { e.DeleteBefore(true); }, U"ein |"},
        {"leaves a selection at its side", U"H[au|s", [](auto& e) { e.Move(-1); }, U"H|aus"},
        {"selects on", U"Ha|us",
         [](auto& e) {
             e.Move(1, true);
             e.Move(1, true);
         },
         U"Ha[us|"},
        {"over blanks to the next word", U"ein|  Haus da", [](auto& e) { e.Move(1, false, true); }, U"ein  Haus| da"},
        {"the word under a double tap", U"ein Ha|us da", [](auto& e) { e.SelectWordAt(6); }, U"ein [Haus| da"},
        {"no more than the greatest length", U"[Haus|",
         [](auto& e) {
             // The four selected characters are replaced and so don't count towards the limit: of
             // the 7 in "Schloss" the first 6 stay.
             e.greatestLength = 6;
             e.Insert(U"Schloss");
         },
         U"Schlos|"},
        {"a shorter text from code", U"Haus|", [](auto& e) { e.Set(U"Ei"); }, U"Ei|"},
    };
    for (auto& c : cases) {
        CAPTURE(c.what);
        auto read = [](std::u32string marked) {
            TextEditor editor;
            auto caret = marked.find(U'|'), anchor = marked.find(U'[');
            // Both places are found while the marks still count as characters, so the later one is
            // one too high. "Ha[us|t" gives anchor 2 and caret 5, which becomes 4 in "Haust".
            // Without "[" nothing is selected, and the anchor equals the caret.
            if (anchor == marked.npos) anchor = caret;
            else anchor < caret ? --caret : --anchor;
            std::erase_if(marked, [](char32_t c) { return c == U'|' || c == U'['; });
            editor.text = marked;
            editor.caret = int(caret);
            editor.anchor = int(anchor);
            return editor;
        };
        TextEditor editor = read(c.before), wanted = read(c.after);
        c.act(editor);
        // The inner parentheses keep doctest from taking the comparison apart, which would ask it
        // to print a std::u32string.
        CHECK((editor.text == wanted.text));
        CHECK(editor.caret == wanted.caret);
        CHECK(editor.anchor == wanted.anchor);
    }
}
