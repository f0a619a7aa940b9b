/*
 * Types on the letter keyboard and on the row of stones as a child would, by taps, by moves of the
 * pointer and, for the stones, by real keys. What a keyboard tells its listeners is gathered in
 * one string, so a single comparison checks content, order and number of events. Waiting times lie
 * just before or just after the end of a movement or a simulated press, to catch the state on both
 * sides of it.
 */
#include "../../engine/interface/touch_test.h"
#include "engine/assets/assets.h"
#include "engine/drawing/sprite.h"
#include "engine/storage/files.h"
#include "framework/keyboards/letter_keyboard.h"
#include "framework/keyboards/stone_keyboard.h"

namespace {

/// The keyboard writes at most three letters into "answer".
struct LetterTest : TouchTest {
    // The keyboard needs a field and permission before it writes. Both listeners keep a pointer to
    // this test, so it must stay in place while the keyboard can still raise events.
    LetterTest() : TouchTest(R"({ "objects": [] })") {
        Assets::UseFolder(ProgramFolder() + "content");
        Load("writing",
             R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [ { "name": "answer", "Text": {} } ] },
                                          { "template": "tx/ui/Keyboard", "QaKeyboard": { "maxChars": 3, "showOnStart": true } } ] })");
        keyboard = &Find<QaKeyboard>("keyboard");
        keyboard->OnAttachInputField(Answer());
        keyboard->OnInputEnabled(true);
        keyboard->onEnterKeyPressed.Add(nullptr, [this] { told += "enter "; });
        keyboard->onUpdateInput.Add(nullptr, [this] { told += Answer().Words() + " "; });
        Frame();
    }
    Text& Answer() { return Find<Text>("answer"); }
    void Type(std::vector<const char*> keys) {
        for (const char* key : keys) Tap(key);
    }

    Ref<QaKeyboard> keyboard;
    std::string told;
};

}  // namespace

TEST_CASE("letters are written, one capital after shift, no more than allowed") {
    LetterTest test;
    // Shift holds for one letter: "Ö" is a capital, the "a" after it is not. Three letters just
    // fit; the "b" would be the fourth, so it is reported in the log and leaves no entry in the
    // string of events.
    test.Type({"shift", "ö"});
    test.Frame();
    CHECK(std::ranges::any_of(Sound::All(), [](auto* source) { return source->IsPlaying(); }));
    test.Type({"ß", "a"});
    CHECK(test.log.find("exceeded") == test.log.npos);
    test.Tap("b");
    CHECK(test.log.find("Input exceeded maxChars") != test.log.npos);
    test.Type({"delete", "return"});
    CHECK(test.told == "Ö Öß Ößa Öß enter ");

    // What stands there already is deleted from its end.
    test.keyboard->OnResetText();
    // The text is set past the keyboard and is longer than its limit of three. Deleting must work
    // on what the field holds, not on a memory of typed letters.
    test.Answer().Words("Haus");
    test.Tap("delete");
    CHECK(test.Answer().Words() == "Hau");
    test.keyboard->deleteDeletesFullText = true;
    test.Tap("delete");
    CHECK(test.Answer().Words() == "");

    // Another field begins anew.
    test.Type({"a", "b", "shift"});
    // Attaching the same field again is enough to drop both the text "ab" and the waiting shift.
    // Otherwise the next key would give "abC".
    test.keyboard->OnAttachInputField(test.Answer());
    test.Tap("c");
    CHECK(test.Answer().Words() == "c");
}

TEST_CASE("a blocked keyboard changes nothing") {
    LetterTest test;
    test.Tap("a");
    test.keyboard->OnInputEnabled(false);
    test.Type({"b", "delete", "toggle"});
    CHECK(test.Answer().Words() == "a");
    // The label "shift" serves as a sign of the layout: as long as it is found, the blocked
    // "toggle" has not changed the keys.
    CHECK(test.keyboard->GetKeyByText("shift"));
    test.Tap("return");
    CHECK(test.told == "a enter ");
    // A plain block leaves the return key working, which is why "enter" was told above. It takes
    // this extra argument to silence it too.
    test.keyboard->OnInputEnabled(false, QaKeyboard::SpecialKeys::Enter);
    test.Tap("return");
    CHECK(test.told == "a enter ");
    test.keyboard->OnInputEnabled(true);
    test.Type({"b", "toggle"});
    CHECK(test.Answer().Words() == "ab");
    CHECK_FALSE(test.keyboard->GetKeyByText("shift"));  // another layout
}

TEST_CASE("tutorials press keys that one sees, and find them by their label") {
    LetterTest test;
    // An empty name stands for no key found: "123" isn't on the layout that is shown. The label
    // "A" finds the key "a", so capitals make no difference there.
    struct {
        const char *text, *key;
    } keys[] = {{"A", "a"}, {"ß", "ß"}, {"enter", "return"}, {"delete", "delete"}, {"123", ""}};
    for (auto& c : keys) {
        Object* key = test.keyboard->GetKeyByText(c.text);
        CHECK((key ? key->name : "") == c.key);
    }
    test.keyboard->SimulateKeypress("A", 1);
    // The simulated press lasts 1 second. At 0.9 the key is down and nothing is written; the
    // letter comes with the release, before 1.1.
    test.Run(0.9f);
    CHECK(test.Find<QaKeyboardButton>("a").IsHeld());
    CHECK(test.Answer().Words() == "");
    test.Run(0.2f);
    CHECK(test.Answer().Words() == "a");
    test.keyboard->SimulateKeypress("b", 1);
    // The block comes in the middle of the press, so the letter must be lost at its end.
    test.keyboard->OnInputEnabled(false);
    test.Run(1.1f);
    CHECK(test.Answer().Words() == "a");
}

TEST_CASE("a key lights up under the pointer, and comes back dark") {
    LetterTest test;
    // A face with little blue counts as lit. Both keys are looked at, so a key that stays lit
    // after the pointer has left would show up in the string.
    auto lit = [&] {
        std::string keys;
        for (const char* key : {"a", "s"})
            if (test.Find(key).Child("face")->Need<Sprite>().ColourOf().b < 0.5f) keys += key;
        return keys;
    };
    for (const char* key : {"a", "s"}) {
        test.Move(key);
        test.Run(0.3f);
        CHECK(lit() == key);
    }
    // The layout is switched away and back while the pointer doesn't move. The lit "s" must not
    // keep its colour from before.
    test.keyboard->OnToggleKeyboard();
    test.Frame();
    test.keyboard->OnToggleKeyboard();
    CHECK(lit() == "");
}

TEST_CASE("the letter keyboard slides out of the screen and back") {
    LetterTest test;
    Object& panel = test.Find("panel");
    test.keyboard->SetKeyboardVisibility(false, true);
    // The keyboard is still sliding out, but a tap must already do nothing; the empty answer at
    // the end proves it.
    test.Tap("a");
    test.Run(1.1f);
    CHECK_FALSE(panel.IsShown());
    test.keyboard->SetKeyboardVisibility(true, true);
    // The way in starts fully below the screen at -660, with no jump, and ends at exactly 0.
    CHECK(panel.Place().y == -660);
    test.Run(1.1f);
    CHECK(panel.Place().y == 0);
    CHECK(test.Answer().Words() == "");
}

TEST_CASE("stones tell their digit or sign, real keys push them") {
    TouchTest test(R"({ "objects": [] })");
    Assets::UseFolder(ProgramFolder() + "content");
    test.Load("digits", R"({ "cameras": [ { "name": "camera", "at": [600, 450, -1000] } ], "objects": [
        { "template": "txr/ui/StoneKeyboard", "name": "row", "at": [85, 70],
          "children": [ { "template": "txr/ui/StoneKey", "name": "+", "at": [500, 300], "set": { "face/label/Text.text": "+" } } ] } ] })");
    test.Frame();
    std::string told;
    // A sign has no digit and is told with the number -1, so listeners must tell it by its text.
    test.Find<StoneKeyboard>("row").UserClicked.Add(nullptr, [&](StoneKeyboard&, const MyEventArgs& args) {
        told += fmt::format("{}/{} ", args.Number, args.Text);
    });
    test.Tap("7");
    test.Tap("+");
    // Two real keys go down together, and one push comes of it, the 3. Holding it for three frames
    // doesn't repeat it.
    Input::KeyDown(Key::Alpha5);
    Input::KeyDown(Key::Keypad3);
    test.Frame(3);
    Input::KeyUp(Key::Alpha5);
    Input::KeyUp(Key::Keypad3);
    test.Frame(2);
    CHECK(told == "7/7 -1/+ 3/3 ");

    told.clear();
    auto& row = test.Find<StoneKeyboard>("row");
    // A push for show moves the stone but tells nothing, and a closed row ignores taps. Only the 8
    // after reopening is heard.
    row.KeyOf(4).PushForShow();
    row.Open(false);
    test.Tap("7");
    row.Open(true);
    test.Tap("8");
    CHECK(told == "8/8 ");

    Object& stone = test.Find("2");
    // The first round has hovering off and expects no movement. In the second the stone is 5 up
    // after 0.6 seconds and 5 down after 2.1.
    for (float height : {0, 5}) {
        test.Find<StoneKeyboard>("row").p_hoverEnabled(height > 0);
        // The pointer goes to another stone first, so that it enters "2" anew in each round.
        test.Move("7");
        test.Move("2");
        test.Run(0.6f);
        CHECK(stone.LocalPosition().y == height);
        test.Run(1.5f);
        CHECK(stone.LocalPosition().y == -height);
    }
    CHECK(row.p_hoverEnabled());
    Object& sign = test.Find("+");
    // With this set the stone rises by 5 and is still there after 2.5 seconds, when a usual stone
    // would have gone down.
    sign.Need<StoneKey>().staysUp = true;
    float rest = sign.LocalPosition().y;
    test.Move("+");
    test.Run(2.5f);
    CHECK(sign.LocalPosition().y == rest + 5);

    // The pointer only passes over the stone. The movement it set off must end at rest, not
    // halfway.
    test.Move("7");
    test.Move("2");
    test.Move("7");
    test.Run(2.5f);
    CHECK(stone.LocalPosition().y == 0);
    CHECK(test.log == "");
}
