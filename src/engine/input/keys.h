#pragma once
#include <string_view>

/// Keys by the names that scenes and scripts use; letters go by the key's label, not by its place.
enum class Key : int {
    None = 0, Backspace = 8, Tab = 9, Return = 13, Escape = 27, Space = 32,
    Exclaim = 33, DoubleQuote, Hash, Dollar, Percent, Ampersand, Quote, LeftParen, RightParen, Asterisk, Plus, Comma, Minus, Period, Slash,
    Alpha0 = 48, Alpha1, Alpha2, Alpha3, Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9,
    Colon = 58, Semicolon, Less, Equals, Greater, Question, At,
    LeftBracket = 91, Backslash, RightBracket, Caret, Underscore, BackQuote,
    A = 97, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Keypad0 = 256, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
    KeypadPeriod = 266, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter, KeypadEquals,
    UpArrow = 273, DownArrow, RightArrow, LeftArrow, Insert, Home, End, PageUp, PageDown,
    F1 = 282, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    RightShift = 303, LeftShift, RightControl, LeftControl, RightAlt, LeftAlt,
    Help = 315, Menu = 319,
    Mouse1 = 324, Mouse2    // the second and third button of the mouse
};

/// "Alpha7", "A", "KeypadPlus"; nothing for a number that is no key.
std::string_view NameOf(Key key);
/// The key of that name, ignoring case; `None` for an unknown one.
Key KeyNamed(std::string_view name);
