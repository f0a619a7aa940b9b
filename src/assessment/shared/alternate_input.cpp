/*
 * Gathers key presses from the keyboard and from AIClick keys into two sets, one of unread presses
 * and one of unread releases. Screen keys enter through KeyDown() and KeyUp() as they happen,
 * while the keyboard is merged once per frame by the first reader or by EveryFrame(). Reading with
 * GetKeyDown() or GetKeyUp() takes the entry away, so a second reader in the same frame finds
 * nothing.
 */
#include "assessment/shared/alternate_input.h"
#include "engine/clock.h"
#include "engine/input/input.h"
#include <map>

COMPONENT(AlternateInput)
COMPONENT(AIClick)

static Key MainDigit(int digit) { return Key(int(Key::Alpha0) + digit); }
// Both digit helpers rely on the ten digits following each other in Key.
static Key KeypadDigit(int digit) { return Key(int(Key::Keypad0) + digit); }

/// The character that a key types, or nothing.
static std::string TextOf(Key key) {
    static const std::map<Key, char> signs{
        {Key::Ampersand, '&'},      {Key::Asterisk, '*'},     {Key::At, '@'},           {Key::BackQuote, '`'},
        {Key::Backslash, '\\'},     {Key::Caret, '^'},        {Key::Colon, ':'},        {Key::Comma, ','},
        {Key::Dollar, '$'},         {Key::DoubleQuote, '"'},  {Key::Equals, '='},       {Key::Greater, '>'},
        {Key::Hash, '#'},           {Key::Help, '?'},         {Key::KeypadDivide, '/'}, {Key::KeypadMinus, '-'},
        {Key::KeypadMultiply, '*'}, {Key::KeypadPeriod, ','}, {Key::KeypadPlus, '+'},   {Key::LeftBracket, '['},
        {Key::Less, '<'},           {Key::Minus, '-'},        {Key::Period, '.'},       {Key::Plus, '+'},
        {Key::Question, '?'},       {Key::Quote, '\''},       {Key::RightBracket, ']'}, {Key::Semicolon, ';'},
        {Key::Slash, '/'},          {Key::Space, ' '},        {Key::Underscore, '_'},
    };
    std::string_view name = NameOf(key);
    // Letters are named by themselves, and digit keys end in their digit: "Alpha7" gives "7".
    if (name.size() == 1 || (!name.empty() && std::isdigit(name.back()))) return {name.back()};
    auto sign = signs.find(key);
    return sign == signs.end() ? "" : std::string{sign->second};
}

// A key is never in both sets: a press removes an unread release, and KeyUp() does the reverse.
void AlternateInput::KeyDown(Key key) {
    AlternateInput& input = instance();
    input._keyDown.insert(key);
    input._keyUp.erase(key);
    input._inputString += TextOf(key);
}

void AlternateInput::KeyUp(Key key) {
    instance()._keyDown.erase(key);
    instance()._keyUp.insert(key);
}

// Takes one press per call: with 3 and 7 both unread, it returns '3' now and '7' the next time.
char AlternateInput::numberKey() {
    for (int digit = 0; digit <= 9; digit++)
        if (GetKeyDown(MainDigit(digit)) || GetKeyDown(KeypadDigit(digit))) return char('0' + digit);
    return 'X';
}

// ---- the keyboard

/// Keys of a keyboard, each with the key that it counts as.
static const std::vector<std::pair<Key, Key>>& KnownKeys() {
    static const auto known = [] {
        std::vector<std::pair<Key, Key>> keys{{Key::Space, Key::Space}, {Key::Backspace, Key::Backspace}};
        // A keypad digit counts as the main one, so a keypad 7 is read as Key::Alpha7.
        for (int digit = 0; digit <= 9; digit++)
            for (Key key : {MainDigit(digit), KeypadDigit(digit)}) keys.emplace_back(key, MainDigit(digit));
        for (Key key : {Key::F, Key::J}) keys.emplace_back(key, key);
        return keys;
    }();
    return known;
}

AlternateInput& AlternateInput::Merged() {
    AlternateInput& input = instance();
    // The exchange notes the frame before merging, so further calls in this frame skip Merge().
    if (std::exchange(input.mergedIn, Clock::Frame()) != Clock::Frame()) input.Merge();
    return input;
}

void AlternateInput::Merge() {
    if (!Input::Reaches(object())) {  // what nobody has read before a pause is lost
        _keyDown.clear();
        _inputString.clear();
        _lastInputString.clear();
        return;
    }
    // Releases go first. If a key went up and down within one frame, handling the press first
    // would let KeyUp() erase it.
    for (auto [key, countsAs] : KnownKeys())
        if (Input::WentUp(key)) KeyUp(countsAs);
    if (!Input::AnythingWentDown()) KeyUp(Key::Asterisk);

    bool isKnown = false;
    for (auto [key, countsAs] : KnownKeys()) {
        if (!Input::WentDown(key)) continue;
        KeyDown(countsAs);
        isKnown = true;
    }
    // It also adds "*" to the input string.
    if (Input::AnythingWentDown() && !isKnown) KeyDown(Key::Asterisk);
    // Characters from screen keys pressed since the last merge are handed over here along with
    // those of the keyboard.
    _lastInputString = std::exchange(_inputString, {});
}

// ---- keys on the screen

void AIClick::Created() {
    if (!Get<PressArea>()) object().Add<PressArea>();
}

/// This also comes while a scene is taken down.
void AIClick::Cancelled() {
    // KeyUp() asks for the instance, which may already be gone by then.
    if (AlternateInput::IfThere()) AlternateInput::KeyUp(Code());
}
