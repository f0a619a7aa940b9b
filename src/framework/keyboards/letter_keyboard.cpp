/*
 * Builds a keyboard from rows of words, shows or hides its panel, and types into one attached
 * text. A released key calls `HandleKey` on the shared instance; letters and deletions then go
 * through `Write`, which updates the text, plays the sound and tells the listeners. A field has to
 * be attached and input enabled before anything is written. Tutorials can press a key for real or
 * merely show it being pressed.
 */
#include "framework/keyboards/letter_keyboard.h"
#include "app/utility.h"
#include "engine/data/text.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/layout.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include <algorithm>

COMPONENT(QaKeyboard)
COMPONENT(QaKeyboardButton)

using SpecialKeys = QaKeyboard::SpecialKeys;

/// One text a row; "_" is a gap.
static const std::vector<const char*>& RowsOf(QaKeyboardLayout layout) {
    // The layout's number is the index here, so the entries must stay in the order of the enum.
    static const std::vector<const char*> rows[] = {
        {"q w e r t z u i o p ü", "a s d f g h j k l ö ä", "shift y x c v b n m delete", "toggle ß , . space return"},
        {"1 2 3 4 5 6 7 8 9 0", "q w e r t z u i o p ü", "a s d f g h j k l ö ä", "shift y x c v b n m delete",
         "ß , . space return"},
        {"q w e r t z u i o p ü", "a s d f g h j k l ö ä", "shift y x c v b n m delete", "ß , . space return"},
        {"1 2 3 4 5 6 7 8 9 0", "_ _ _ _ _ _ _ _", "_ _ _ _ _ _ _ _ delete", "_ _ _ _ _ _ return"},
        {"1 2 3 4 5 6 7 8 9 0", "_ _ + - * / _ _", "shift _ _ _ _ _ _ _ delete", "toggle _ _ _ space return"},
        {"q w e r t z u i o p ü", "a s d f g h j k l ö ä", "y x c v b n m ß delete return"},
    };
    return rows[int(layout)];
}
constexpr int lettersInRow = 11;                                 // in the longest; all letters are equally wide
constexpr float middleOfCapitals = 3, middleOfSmallLetters = 8;  // above that of their key

/// Keys that aren't a letter share what the letters leave of their row.
constexpr struct {
    const char* word;
    SpecialKeys kind;
    // Weight by which the wide keys of a row divide the remaining width among themselves.
    float part;
    const char *label, *face, *sign;
} wideKeys[] = {
    {"shift", SpecialKeys::Shift, 2, "", "tx/gfx/ui/key_teal", "tx/gfx/ui/sign_shift"},
    {"toggle", SpecialKeys::Toggle, 1, "123", "tx/gfx/ui/key_teal", ""},
    {"delete", SpecialKeys::Delete, 2, "", "tx/gfx/ui/key_rose", "tx/gfx/ui/sign_delete"},
    {"space", SpecialKeys::None, 4, " ", "tx/gfx/ui/key", ""},
    {"return", SpecialKeys::Enter, 3, "", "tx/gfx/ui/key_green", "tx/gfx/ui/sign_enter"},
};

void QaKeyboard::Created() {
    // Keys report to this instance, so it has to be set before one is released.
    instance = this;
    if (showOnStart) OnSetupKeyboard(layoutToShow);
    SetKeyboardVisibility(showOnStart, false);
}

// ---- building

void QaKeyboard::OnSetupKeyboard(QaKeyboardLayout layout) {
    layoutToShow = layout;
    // New keys carry small letters, so a shift left on from the old layout would not match them.
    shiftActive = false;
    // The old keys are about to be destroyed, so no reference to them may stay in the list.
    allButtons.clear();
    for (Object* row : rows->Children()) {
        row->Hide();
        Destroy(row);
    }
    for (const char* words : RowsOf(layout)) {
        Object& row = MakeObject("row", rows.Get());
        auto& place = row.Add<Layout>();
        place.fillWidth = place.fillHeight = true;
        for (const std::string& word : Split(words, ' ')) AddKey(word, row);
    }
}

void QaKeyboard::OnSetupKeyboard(int layoutMode) {
    using enum QaKeyboardLayout;
    constexpr QaKeyboardLayout modes[] = {Standard, StandardWithNumbers, NumericOnly};
    // Modes count from 1: 1 is `Standard`, 3 is `NumericOnly`. Any other number leaves the
    // keyboard as it is.
    if (layoutMode >= 1 && layoutMode <= int(std::size(modes))) OnSetupKeyboard(modes[layoutMode - 1]);
}

void QaKeyboard::AddKey(const std::string& word, Object& row) {
    auto wide = std::ranges::find(wideKeys, word, [](auto& key) { return std::string(key.word); });
    // Whatever is not in the table counts as a letter, digits, punctuation and gaps included.
    bool isLetter = wide == std::end(wideKeys);
    Object& key = word == "_" ? MakeObject(word, &row) : CopyTemplate("tx/ui/Key", &row);
    key.name = word;
    auto& width = key.Add<LayoutElement>();
    // In "shift y x c v b n m delete" seven letters take 7/11 of the width, spacing aside. The
    // other 4/11 are shared 2 to 2, so shift and delete get 2/11 each.
    width.preferred.x = isLetter ? rows->Need<Rectangle>().Size().x / lettersInRow : 0;
    width.flexible.x = isLetter ? 0 : wide->part;
    // A gap only takes up room: it has no button and is not in `allButtons`.
    if (word == "_") return;

    auto& button = key.Need<QaKeyboardButton>();
    allButtons.push_back(&button);
    if (isLetter) return button.Label().Words(word);
    button.isSpecialKey = wide->kind;
    button.Label().Words(wide->kind == SpecialKeys::Toggle && layoutToShow == QaKeyboardLayout::Numbers ? "abc"
                                                                                                        : wide->label);
    key.Child("face")->Need<Sprite>().Show(wide->face);
    key.Child("face/sign")->Need<Sprite>().Show(wide->sign);
    // An empty text starts with its closing zero, so keys without a picture hide the sign.
    key.Child("face/sign")->Show(*wide->sign);
}

// ---- showing

void QaKeyboard::SetKeyboardVisibility(bool visible, bool animate) {
    keyboardActive = visible;
    // Switched at once, before the animation, so a keyboard that is sliding away takes no more
    // presses.
    panel->interactable = panel->takesPresses = visible;
    Object& sheet = panel->object();
    // Exactly its own height below the resting place.
    float hidden = -sheet.Need<Rectangle>().Size().y;
    // A show soon after a hide must not have the old movement pulling against the new one.
    Tweens::Stop(sheet);
    if (animate) {
        sheet.Show();
        Tween(FadeTo(*panel, visible ? 1 : 0), {.time = 0.5f});
        // The end asks `keyboardActive` rather than the argument, so the latest wish decides
        // whether the panel stays.
        Tween(AnchoredMoveYTo(sheet, visible ? 0 : hidden).From(visible ? hidden : 0),
              {.time = 1, .ease = Ease::SineInOut, .onEnd = [this] { panel->object().Show(keyboardActive); }});
    } else {
        sheet.Show(visible);
        panel->Opacity(visible ? 1 : 0);
        // Also undoes the lowered position that an animated hiding left behind.
        sheet.Need<Rectangle>().Anchored({0, 0});
    }
}

float QaKeyboard::GetRelativeHeight() const { return panel->Need<Rectangle>().Size().y / Need<Rectangle>().Size().y; }

void QaKeyboard::SetShiftMode(bool shiftIsActive) {
    shiftActive = shiftIsActive;
    for (auto& key : allButtons) {
        // The labels of special keys are no letters to be recased; the space key is of kind `None`
        // and passes through unchanged.
        if (key->isSpecialKey != SpecialKeys::None) continue;
        Text& label = key->Label();
        label.Words(shiftIsActive ? UpperCase(label.Words()) : LowerCase(label.Words()));
        // These look the same with and without shift, so their height on the key stays too.
        if (std::string_view("ß,.0123456789").find(label.Words()) != std::string_view::npos) continue;
        label.Need<Rectangle>().Anchored({0, shiftIsActive ? middleOfCapitals : middleOfSmallLetters});
    }
}

void QaKeyboard::OnInputEnabled(bool enabled) {
    updateInput = enabled;
    for (auto& key : allButtons)
        if (!key->Label().Words().empty()) key->interactable = enabled;
}
void QaKeyboard::OnInputEnabled(bool enabled, SpecialKeys specialKey) {
    // Applies to typing as a whole, even though only keys of the given kind are switched.
    updateInput = enabled;
    for (auto& key : allButtons)
        if (key->isSpecialKey == specialKey) key->interactable = enabled;
}

// ---- typing

void QaKeyboard::OnAttachInputField(Text& input) {
    // The field keeps its words for now. The first letter typed replaces them, whereas delete
    // shortens them.
    currentText.clear();
    currentInput = &input;
    SetShiftMode(false);
}

void QaKeyboard::HandleKey(SpecialKeys key, const std::string& label) {
    if (key == SpecialKeys::None) {
        // Counts characters, not bytes: with `maxChars` 3 a fourth one is refused. Disabled input
        // ends here too, with the same warning.
        if (!updateInput || Length(currentText) >= maxChars) return LogWarning("Input exceeded maxChars");
        Write(currentText + label);
        // Shift holds for one character only.
        if (shiftActive) SetShiftMode(false);
    }
    if (key == SpecialKeys::Enter) onEnterKeyPressed.Raise();
    if (key == SpecialKeys::Shift && layoutToShow != QaKeyboardLayout::NumericOnly) SetShiftMode(!shiftActive);
    if (key == SpecialKeys::Delete) {
        // Works on whole characters, so "fü" becomes "f" and not "f" with half of a two-byte
        // letter. With nothing typed yet, it starts from what the field shows.
        std::u32string text = Characters(currentText.empty() && currentInput ? currentInput->Words() : currentText);
        if (!text.empty()) text.pop_back();
        Write(deleteDeletesFullText ? "" : Utf8(text));
    }
    // Rebuilding destroys the very key that is being handled, so nothing after this may use it or
    // its label.
    if (key == SpecialKeys::Toggle) OnSetupKeyboard(QaKeyboardLayout::NoNumbersNoShiftNoToggle);
}

void QaKeyboard::Write(std::string text) {
    // Both checks come before any change, so a refused write leaves text, sound and listeners
    // alone.
    if (!currentInput) return LogWarning("No TxKeyboardInput attached. Use OnAttachInputField to attach.");
    if (!updateInput) return LogWarning("Input disabled. Use OnInputEnabled to enbable.");
    currentText = std::move(text);
    currentInput->Words(currentText);
    if (typeSound) TxUtility::PlayClipSafe(typeSound);
    // Raised last, so that listeners find the new text in the field.
    onUpdateInput.Raise();
}

// ---- tutorials

Object* QaKeyboard::GetKeyByText(std::string_view text) const {
    for (auto& key : allButtons) {
        // Indexed by the kind of key, so the order must match `SpecialKeys`. Only kind `None` is
        // found by its label; the return key answers to "enter".
        std::string_view names[] = {key->Label().Words(), "enter", "shift", "delete", "toggle"};
        if (EqualIgnoringCase(names[int(key->isSpecialKey)], text)) return &key->object();
    }
    return nullptr;
}

void QaKeyboard::SimulateKeypress(std::string_view key, float seconds) {
    // Goes through the same press and release as a finger, so it really types.
    if (Object* found = GetKeyByText(key)) Start(Press(found->Get<QaKeyboardButton>(), seconds));
}

void QaKeyboard::ShowKeypress(std::string_view key, float seconds) {
    Object* found = GetKeyByText(key);
    if (!found) return;
    if (typeSound) TxUtility::PlayClipSafe(typeSound);
    auto& button = found->Need<QaKeyboardButton>();
    button.Light(true);
    // Only the look of a press: `HandleKey` is not called and the text stays as it is.
    button.After(seconds, [&button] { button.Light(false); });
    Tween(ScaleTo(*found, 0.85f).From(1), {.time = 0.15f, .loops = 2});
}

Task QaKeyboard::Press(Ref<QaKeyboardButton> key, float seconds) {
    if (typeSound) TxUtility::PlayClipSafe(typeSound);
    key->Pressed({});
    co_await Seconds(seconds);
    key->Released({});
}

// ---- a key

void QaKeyboardButton::Pressed(const Press& press) {
    Control::Pressed(press);
    // Asked after the base class has dealt with the press, since that decides whether the key is
    // held.
    Light(IsHeld());
}
void QaKeyboardButton::Cancelled() {
    Control::Cancelled();
    Light(false);
}
void QaKeyboardButton::Released(const Press& press) {
    Control::Released(press);
    // Before the key is handled, because a toggle key is destroyed by that.
    Light(false);
    if (Works()) QaKeyboard::instance->HandleKey(isSpecialKey, Label().Words());
}

void QaKeyboardButton::PointerEntered(const Press& press) {
    Control::PointerEntered(press);
    if (Works()) Light(true);
}
void QaKeyboardButton::PointerLeft(const Press& press) {
    Control::PointerLeft(press);
    Light(false);
}

void QaKeyboardButton::Light(bool on) {
    Sprite& picture = face->Need<Sprite>();
    // A quick press and release would otherwise leave two tweens fighting over the colour.
    Tweens::Stop(picture);
    Tween(ColourTo(picture, on ? Colour::Bytes(255, 203, 71) : Colour::white), {.time = 0.25f});
}

/// It goes dark at once: nobody tells a hidden key that the pointer has left it.
void QaKeyboardButton::Disabled() {
    Control::Disabled();
    // The face can already be gone when the whole key is taken down.
    if (!face) return;
    Tweens::Stop(face->Need<Sprite>());
    face->Need<Sprite>().ColourOf(Colour::white);
}
