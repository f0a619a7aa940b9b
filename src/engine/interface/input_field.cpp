/*
 * Turns key strokes, pasted text and presses into edits of one line of words. From the frame after
 * Activate, EveryFrame runs Listen, which hands strokes to Type and Stroke, and then ShowCaret,
 * which scrolls the text and places the caret and selection boxes. The editor holds the characters
 * being edited; Words takes its text over into `words`, refreshes the display and reports the
 * change. Deactivate ends typing on Return, Escape, Tab, a press elsewhere or when the control
 * stops working.
 */
#include "engine/interface/input_field.h"
#include "engine/clock.h"
#include "engine/data/text.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "engine/scene/scenes.h"
#include <SDL_clipboard.h>
#include <algorithm>

COMPONENT(InputField)

namespace {

constexpr float caretWidth = 5, blinkTime = 0.53f, doubleTap = 0.35f;
constexpr Colour caretColour = Colour::Bytes(0x3B, 0x24, 0x37), selectionColour = Colour::Bytes(0xA9, 0xE1, 0xF7);

/// A plain box behind or beside the words, as high as their parent.
Object& MakeBox(const Object& like, std::string name, Colour colour) {
    Object& box = MakeObject(std::move(name), like.Parent());
    auto& rectangle = *box.Get<Rectangle>();
    rectangle.Anchors({0.5f, 0}, {0.5f, 1});
    // With the pivot on the left edge, ShowCaret can place a box by its left side and let the
    // width grow to the right.
    rectangle.Pivot({0, 0.5f});
    auto& sprite = box.Add<Sprite>();
    sprite.Show("tx/gfx/ui/white");
    sprite.ColourOf(colour);
    box.Hide();
    return box;
}

}  // namespace

void InputField::Created() {
    Control::Created();
    if (Object* part = Part("text")) text = part->Get<Text>();
    if (!text) return;
    text->rich = false;
    if (!caret) {
        selection = &MakeBox(text->object(), "selection", selectionColour);
        selection->ToBack();
        caret = &MakeBox(text->object(), object().name + " Input Caret", caretColour);
    }
    editor.Set(Characters(words));
    ShowWords();
}

void InputField::Disabled() {
    shown--;
    Deactivate();
    Control::Disabled();
}

// ---- words

void InputField::Words(std::string wanted) {
    // Type and Stroke end here even when just the caret moved; equal words return early, so no
    // change is reported.
    if (wanted == words) return;
    words = std::move(wanted);
    // After typing, the editor already holds these characters and is left alone with its caret;
    // words set from outside replace its text.
    if (Utf8(editor.text) != words) editor.Set(Characters(words));
    ShowWords();
    changed.Raise(words);
    Run(change, words);
}

void InputField::ShowWords() {
    // One bullet stands for each character, so an index in the editor also fits the shown text
    // that EdgeOf measures.
    if (text) text->Words(kind == Kind::Password ? Replace(std::string(editor.text.size(), '*'), "*", "•") : words);
    if (Object* hint = Part("placeholder")) hint->Show(words.empty());
    blink = 0;
}

// ---- typing

void InputField::Activate() {
    if (typing || !Works()) return;
    typing = true;
    begunAt = Clock::Frame();
    editor.MoveTo(int(editor.text.size()));
    ShowKeyboard();
    ShowState();
    selected.Raise();
}

void InputField::ShowKeyboard() {
    Rect own = Need<Rectangle>().Local();
    Vec2 low = Need<Rectangle>().ToScreen({own.left, own.bottom}),
         high = Need<Rectangle>().ToScreen({own.Right(), own.Top()});
    Input::OpenKeyboard({low.x, low.y, high.x - low.x, high.y - low.y});
}

void InputField::ShowState() {
    Object* background = Part("background");
    if (auto* sprite = background ? background->Get<Sprite>() : nullptr)
        sprite->Override(typing ? pictureWhileTyping : nullptr);
}

void InputField::Deactivate() {
    if (!typing) return;
    // Cleared before the listeners run, so a Deactivate called from one of them returns at once
    // and the end is reported once.
    typing = false;
    if (caret) caret->Hide();
    if (selection) selection->Hide();
    Input::CloseKeyboard();
    ShowState();
    ended.Raise(words);
    Run(end, words);
}

void InputField::EveryFrame() {
    Control::EveryFrame();
    sinceTap += FrameTime();
    if (!typing) return;
    if (!Works()) return Deactivate();
    if (begunAt != Clock::Frame()) Listen();  // the key or tap that led here was the other field's
    if (typing) ShowCaret();
}

void InputField::Listen() {
    // The loop runs over a copy, as a stroke can set off listeners and activate another field.
    // Once Return or Tab has ended typing, the remaining strokes are dropped.
    for (auto& stroke : std::vector(Input::Strokes(this))) {
        stroke.kind == InputEvent::Typed ? Type(stroke.text) : Stroke(stroke);
        if (!typing) return;
    }
    auto& pointers = Input::Pointers(this);
    if (std::ranges::any_of(pointers, &Input::Pointer::wentDown) && EndsTyping(Input::Held())) Deactivate();
}

/// A press elsewhere does, but none on a control that is switched off: it may be waiting for these very words.
bool InputField::EndsTyping(const Object* pressed) const {
    auto* control = pressed ? pressed->Get<Control>() : nullptr;
    // A press on nothing, on an object without a control or on another working control ends
    // typing; one on this field does not.
    return control != this && (!control || control->Works());
}

/// Copied addresses have blanks around them that nobody sees.
static bool IsBlank(char32_t c) {
    return c == ' ' || c == 0xA0 || (c >= 0x2000 && c <= 0x200F) || c == 0x202F || c == 0x2060 || c == 0xFEFF;
}

void InputField::Type(std::string_view typed) {
    std::u32string characters = Characters(typed);
    std::erase_if(characters, [this](char32_t c) {
        // Control characters go for every kind, so a pasted line break vanishes; a Number field
        // makes "4 a7" into "47".
        return c < ' ' || (kind == Kind::Email && IsBlank(c)) || (kind == Kind::Number && (c < '0' || c > '9'));
    });
    editor.greatestLength = greatestLength;
    // When nothing is left after filtering, Insert is not called and a selection stays as it was.
    if (!characters.empty()) editor.Insert(characters);
    Words(Utf8(editor.text));
}

void InputField::Stroke(const InputEvent& stroke) {
    bool shift = stroke.shift, control = stroke.control;
    auto copy = [this] {
        if (!editor.HasSelection()) return;
        // Copying or cutting from a password field puts an empty text on the clipboard instead of
        // the password.
        SDL_SetClipboardText(kind == Kind::Password ? "" : Utf8(editor.Selected()).c_str());
    };

    switch (stroke.key) {
    case Key::Backspace: editor.DeleteBefore(control); break;
    case Key::Delete: editor.DeleteBehind(control); break;
    case Key::LeftArrow: editor.Move(-1, shift, control); break;
    case Key::RightArrow: editor.Move(1, shift, control); break;
    case Key::UpArrow:
    case Key::Home: editor.MoveTo(0, shift); break;
    case Key::DownArrow:
    case Key::End: editor.MoveTo(int(editor.text.size()), shift); break;
    case Key::Return:
    case Key::KeypadEnter:
    case Key::Escape:
        if (stroke.kind != InputEvent::KeyRepeated) Deactivate();  // else it was heard when it went down
        return;
    case Key::Tab: return GoOn(shift ? -1 : 1);
    case Key::A:
        if (control) editor.SelectAll();
        break;
    case Key::C:
        if (control) copy();
        break;
    case Key::X:
        if (control) copy(), editor.Insert({});
        break;
    case Key::V:
        if (char* pasted = control ? SDL_GetClipboardText() : nullptr) {
            Type(pasted);
            SDL_free(pasted);
        }
        break;
    default: return;
    }
    // Reached by the keys that edit or move: the caret shows at once instead of being in the dark
    // half of its blink.
    blink = 0;
    Words(Utf8(editor.text));
}

/// To the next field of the scene, or the one before.
void InputField::GoOn(int direction) {
    auto fields = Scenes::All<InputField>();
    std::erase_if(fields, [](InputField* field) { return !field->Works(); });
    auto own = std::ranges::find(fields, this) - fields.begin();
    Deactivate();
    // Adding the size keeps the index from going below zero: with 3 fields, from 0 backwards gives
    // (0 - 1 + 3) % 3 = 2, the last one.
    if (!fields.empty()) fields[(own + direction + fields.size()) % fields.size()]->Activate();
}

// ---- pointer and caret

void InputField::Pressed(const Press& press) {
    Control::Pressed(press);
    // The press that opens the field does nothing more here; typing begins in Clicked, once it has
    // proved to be a click.
    if (!typing) return;
    int place = CharacterAt(press);
    // Clicked resets `sinceTap` too, so a second tap soon after the opening one already selects a
    // word.
    if (sinceTap < doubleTap) editor.SelectWordAt(place);
    else editor.MoveTo(place, Input::IsDown(Key::LeftShift, this));
    sinceTap = blink = 0;
}

void InputField::Dragged(const Press& press) {
    editor.MoveTo(CharacterAt(press), true);
    blink = 0;
}

void InputField::Clicked(const Press& press) {
    if (typing) return ShowKeyboard();  // it may have been closed meanwhile
    Activate();
    // Must follow Activate, which puts the caret at the end.
    editor.MoveTo(CharacterAt(press));
    sinceTap = 0;
}

/// Where a character begins, in the units of the text; behind the last one, where that ends.
float InputField::EdgeOf(int character) const {
    int length = int(editor.text.size());
    // Callers make sure that `text` is there. With 3 characters, place 3 is the right edge of box
    // 2; with none, the left side of the text's rectangle serves.
    if (character < length) return text->CharacterBox(character).left;
    return length ? text->CharacterBox(length - 1).Right() : text->Need<Rectangle>().Local().left;
}

int InputField::CharacterAt(const Press& press) const {
    if (!text) return 0;
    float x = text->Need<Rectangle>().FromScreen(press.pixels).x;
    // The caret goes to the nearer edge: with edges at 0, 20 and 40, x = 25 passes the middle at
    // 10 but not the one at 30, giving place 1.
    int place = 0;
    while (place < int(editor.text.size()) && (EdgeOf(place) + EdgeOf(place + 1)) / 2 < x) place++;
    return place;
}

void InputField::ShowCaret() {
    if (!text) return;
    auto& line = text->Need<Rectangle>();
    // Adds the text's own position, which gives the parent's units, the same as those of `view`
    // and of the two boxes.
    auto inView = [&](int character) { return EdgeOf(character) + line.object().LocalPosition().x; };
    // The words move so far that the caret stays in view, and back when they became shorter.
    Rect view = line.object().Parent()->Need<Rectangle>().Local();
    float low = view.left + caretWidth, high = view.Right() - caretWidth, at = inView(editor.caret);
    // In a view from 0 to 100 the caret may stand from 5 to 95; at 120 it asks for a shift of -25.
    float shift = std::max(0.0f, low - at) - std::max(0.0f, at - high);
    float spare = high - inView(int(editor.text.size())) - shift;
    // Room behind the last character pulls the words back right, but no further than their
    // anchored x of 0: with 30 spare and x at -20, they move by 20.
    if (spare > 0) shift += std::min(spare, -line.Anchored().x - shift);
    if (shift != 0) line.Anchored(line.Anchored() + Vec2{shift, 0});

    auto place = [&](Object& box, float left, float width) {
        box.LocalPosition({left, box.LocalPosition().y, 0});
        box.Need<Rectangle>().Width(width);
    };
    // Placed after the words have moved, because `inView` reads the text's position anew; before
    // that the boxes would lag behind.
    place(*caret, inView(editor.caret) - caretWidth / 2, caretWidth);
    place(*selection, inView(editor.Low()), inView(editor.High()) - inView(editor.Low()));
    selection->Show(editor.HasSelection());
    blink += FrameTime();
    // Shown for the first 0.53 s of each 1.06 s, counted from the last reset of `blink`.
    caret->Show(std::fmod(blink, 2 * blinkTime) < blinkTime);
}
