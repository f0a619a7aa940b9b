/*
 * Translates between key numbers and names with one table, searched from the front in both
 * directions. A name's place in its run, added to the run's first number, gives the key, so a name
 * put into the middle of a run shifts those after it. The table and the Key enum hold the same
 * numbers and must change together.
 */
#include "engine/input/keys.h"
#include "engine/data/text.h"

namespace {

// Runs of names; each key's number is one more than that of the key before it.
constexpr struct {
    int first;
    std::string_view names[27];
} runs[] = {
    {8, {"Backspace", "Tab"}},
    {13, {"Return"}},
    {27, {"Escape"}},
    {32,
     {"Space", "Exclaim", "DoubleQuote", "Hash", "Dollar", "Percent", "Ampersand", "Quote", "LeftParen", "RightParen",
      "Asterisk", "Plus", "Comma", "Minus", "Period", "Slash"}},
    {48,
     {"Alpha0", "Alpha1", "Alpha2", "Alpha3", "Alpha4", "Alpha5", "Alpha6", "Alpha7", "Alpha8", "Alpha9", "Colon",
      "Semicolon", "Less", "Equals", "Greater", "Question", "At"}},
    {91, {"LeftBracket", "Backslash", "RightBracket", "Caret", "Underscore", "BackQuote"}},
    {97, {"A", "B", "C", "D", "E", "F", "G", "H", "I", "J", "K", "L", "M",
          "N", "O", "P", "Q", "R", "S", "T", "U", "V", "W", "X", "Y", "Z"}},
    {127, {"Delete"}},
    {256,
     {"Keypad0", "Keypad1", "Keypad2", "Keypad3", "Keypad4", "Keypad5", "Keypad6", "Keypad7", "Keypad8", "Keypad9",
      "KeypadPeriod", "KeypadDivide", "KeypadMultiply", "KeypadMinus", "KeypadPlus", "KeypadEnter", "KeypadEquals"}},
    {273, {"UpArrow", "DownArrow", "RightArrow", "LeftArrow", "Insert", "Home", "End", "PageUp", "PageDown", "F1", "F2",
           "F3",      "F4",        "F5",         "F6",        "F7",     "F8",   "F9",  "F10",    "F11",      "F12"}},
    {303, {"RightShift", "LeftShift", "RightControl", "LeftControl", "RightAlt", "LeftAlt"}},
    {315, {"Help"}},
    {319, {"Menu"}},
    {324, {"Mouse1", "Mouse2"}},
};

}  // namespace

std::string_view NameOf(Key key) {
    for (auto& run : runs) {
        // 99 gives 8 in the run from 91, an unfilled place, so the search goes on and finds "C" at
        // 2 in the run from 97.
        int index = int(key) - run.first;
        if (index >= 0 && index < int(std::size(run.names)) && !run.names[index].empty()) return run.names[index];
    }
    return {};
}

Key KeyNamed(std::string_view name) {
    // "keypadplus" matches at 14 in the run from 256 and gives 270. The first unfilled place ends
    // a run, so an empty `name` matches nothing.
    for (auto& run : runs)
        for (int i = 0; i < int(std::size(run.names)) && !run.names[i].empty(); i++)
            if (EqualIgnoringCase(run.names[i], name)) return Key(run.first + i);
    return Key::None;
}
