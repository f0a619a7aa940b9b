/*
 * Types into input fields, and into the bare text editor, and checks words, caret, selection and
 * focus. Key strokes and text go in through Input as separate events, and frames have to pass
 * before a field is asked for its words. Selections are checked indirectly: a letter typed
 * afterwards replaces what was selected, so the words left over show what it was. The last test
 * needs neither scene nor frames, since the editor works directly on its text.
 */
#include "engine/data/text.h"
#include "engine/drawing/text.h"
#include "engine/interface/input_field.h"
#include "touch_test.h"
#include <SDL.h>

namespace {

// The values are the inside of the InputField object in JSON, and doubled braces stand for single
// ones in the format. The text comes before the placeholder, so a search for the first Text below
// the field finds the typed words.
std::string Field(const char* name, int y, const char* values) {
    return fmt::format(
        R"({{ "name": "{}", "at": [0, {}], "Rectangle": {{ "size": [600, 100] }}, "InputField": {{ {} }}, "children": [
        {{ "name": "view", "Rectangle": {{ "size": [580, 100] }}, "children": [
            {{ "name": "text", "Rectangle": {{ "size": [580, 100] }}, "Text": {{ "align": "Left", "wraps": false }} }},
            {{ "name": "placeholder", "Text": {{ "text": "Name" }} }} ] }} ] }})",
        name, y, values);
}

// A letter is sent as a real keyboard does it, with the text between key down and key up. The
// string is taken byte by byte, so it must be plain ASCII. Frames pass after each letter, so a
// field can tell of every step.
void Type(TouchTest& scene, const std::string& letters) {
    for (char letter : letters) {
        Input::KeyDown(Key(letter));
        Input::TextTyped(std::string(1, letter));
        Input::KeyUp(Key(letter));
        scene.Frame(2);
    }
}
// A key that brings no text, such as Home or Tab.
void Strike(TouchTest& scene, Key key) {
    Input::KeyDown(key);
    Input::KeyUp(key);
    scene.Frame(2);
}

}  // namespace

TEST_CASE("typing into a field") {
    TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [ )" +
                    Field("name", 200, R"("greatestLength": 6)") + ", " + Field("secret", 0, R"("kind": "Password")") +
                    ", " + Field("age", -200, R"("kind": "Number")") + "] } ] }");
    auto& name = scene.Find<InputField>("name");
    auto& secret = scene.Find<InputField>("secret");
    auto& age = scene.Find<InputField>("age");
    std::string told;
    name.changed.Add(&name, [&](const std::string& words) { told += words + " "; });
    name.ended.Add(&name, [&](const std::string& words) { told += "ended " + words; });

    // No field has been tapped yet, so this letter goes nowhere.
    Type(scene, "x");
    CHECK(name.Words() == "");
    Input::SimulateKeyboard(true);
    scene.Tap("name");
    CHECK((name.IsTyping() && Input::KeyboardIsShown()));
    Input::CloseKeyboard();  // by the tablet's back key
    scene.Run(1);
    scene.Tap("name");
    CHECK((name.IsTyping() && Input::KeyboardIsShown()));
    Type(scene, "anna");
    CHECK(!name.object().GetBelow<Text>(Hidden::Included)->Words().empty());
    CHECK(!scene.Find("placeholder").IsShown());
    Strike(scene, Key::Backspace);
    Strike(scene, Key::Home);
    Strike(scene, Key::Delete);
    Type(scene, "hannover");
    // Backspace leaves "ann", and Home with Delete leaves "nn". The letters h, a, n, n then go in
    // at the front and fill the six places, so "over" is refused.
    CHECK(name.Words() == "hannnn");
    CHECK(scene.Find("name Input Caret").IsActive());

    Strike(scene, Key::Tab);  // to the next field, and only to that
    CHECK((!name.IsTyping() && secret.IsTyping()));
    // Refused letters and mere moves of the caret are not told, and the end is told once, with the
    // final words.
    CHECK(told == "a an ann anna ann nn hnn hann hannn hannnn ended hannnn");
    Type(scene, "ab");
    CHECK(secret.Words() == "ab");
    CHECK(secret.object().GetBelow<Text>(Hidden::Included)->Words() == "••");

    scene.Tap("age");
    Type(scene, "1x2");
    // The field for numbers drops the x and keeps the digits around it.
    CHECK((!secret.IsTyping() && age.Words() == "12"));
    // A field that cannot be used does not take the typing away from the one that has it.
    secret.interactable = false;
    scene.Tap("secret");
    CHECK((age.IsTyping() && Input::KeyboardIsShown()));
    scene.Press(Vec2{5, 5});  // elsewhere
    scene.LetGo(Vec2{5, 5});
    CHECK((!age.IsTyping() && !Input::KeyboardIsShown()));
    // The simulated keyboard belongs to Input and not to the scene, so it is switched off again
    // here.
    Input::SimulateKeyboard(false);

    age.Words("7");
    CHECK(age.Words() == "7");
    age.Activate();
    // Hiding ends the typing at once, without a frame in between.
    age.object().Hide();
    CHECK(!age.IsTyping());
}

TEST_CASE("commands of a quick hand, which has let go of Control when the frame comes, on any keyboard") {
    for (SDL_Keycode letterOnA : {SDL_Keycode(SDLK_a), 0x444}) {  // the second is Ukrainian
        CAPTURE(letterOnA);
        TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [ )" +
                        Field("name", 0, R"("words": "old words")") + "] } ] }");
        auto& name = scene.Find<InputField>("name");
        scene.Tap("name");
        auto stroke = [](uint32_t kind, SDL_Keycode key, int modifiers) {
            SDL_Event event{};
            event.type = kind;
            event.key.keysym.sym = key;
            // The scancode is the place of the key and stays the same, while the keycode changes
            // with the language. The command has to be found for both.
            event.key.keysym.scancode = SDL_SCANCODE_A;
            event.key.keysym.mod = uint16_t(modifiers);
            Input::Take(event);
        };
        stroke(SDL_KEYDOWN, SDLK_LCTRL, KMOD_LCTRL);
        scene.Frame();
        stroke(SDL_KEYDOWN, letterOnA, KMOD_LCTRL);
        SDL_Event text{};  // some systems tell of it all the same
        text.type = SDL_TEXTINPUT;
        text.text.text[0] = 'a';
        Input::Take(text);
        // Control goes up before the frame runs, so a look at the keys held in that frame would
        // miss the command.
        stroke(SDL_KEYUP, SDLK_LCTRL, 0);
        stroke(SDL_KEYUP, letterOnA, 0);
        scene.Frame(2);
        Type(scene, "n");
        // Everything was selected, so "n" replaces it. Had the text event counted too, its "a"
        // would have replaced the words and "an" would stand here.
        CHECK(name.Words() == "n");
    }
}

TEST_CASE("an address is pasted without the blanks around it that nobody sees") {
    TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [ )" +
                    Field("mail", 0, R"("kind": "Email")") + "] } ] }");
    scene.Tap("mail");
    // The blanks are a no-break space, a zero-width space, a word joiner, a zero-width no-break
    // space and a plain space.
    Input::TextTyped("\u00A0\u200Bhome@example.org\u2060\uFEFF ");
    scene.Frame();
    CHECK(scene.Find<InputField>("mail").Words() == "home@example.org");
}

TEST_CASE("the finger sets the caret, a drag and a double tap select") {
    TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [ )" +
                    Field("name", 0, R"("words": "one two")") + "] } ] }");
    auto& name = scene.Find<InputField>("name");
    auto& text = *name.object().GetBelow<Text>(Hidden::Included);
    // The place is worked out anew at each call, because the edges shift as the words change.
    auto before = [&](int character) {  // the edge between two characters
        return text.Need<Rectangle>().ToScreen({text.CharacterBox(character).left, 0});
    };
    auto tap = [&](Vec2 at) { scene.Press(at), scene.LetGo(at); };
    tap(before(3));
    Type(scene, "-");
    CHECK(name.Words() == "one- two");
    scene.Press(before(0));
    // The drag runs over the characters 0 to 3, "one-", which the next letter replaces.
    scene.Move(before(4));
    scene.LetGo(before(4));
    Type(scene, "a");
    CHECK(name.Words() == "a two");
    scene.Run(1);
    // In "a two" the edge before character 3 lies within "two", and the double tap selects that
    // whole word.
    tap(before(3));
    tap(before(3));
    Type(scene, "b");
    CHECK(name.Words() == "a b");
}

TEST_CASE("marks that a keyboard sends by themselves join the letter before the caret") {
    TextEditor editor;
    editor.greatestLength = 6;
    editor.Insert(U"Nguyn");
    editor.Move(-1);
    // The e fills the sixth place. The two marks then change it to ê and ễ without needing room,
    // while x is a letter of its own and finds none. The caret stays behind the changed letter, at
    // 5.
    for (auto typed : {U"e", U"\u0302", U"\u0303", U"x"}) editor.Insert(typed);
    CHECK(Utf8(editor.text) == "Nguyễn");
    CHECK(editor.caret == 5);
}
