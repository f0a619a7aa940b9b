/*
 * Checks how UUIValidator judges addresses, passwords and plain fields, first on bare strings and
 * then on an input field in a small scene. The validator can be told which address or password was
 * turned down before, and refuses it again although its form is right. It also remembers the last
 * field that failed, so that typing can go on there.
 */
#include "../engine/scene_test.h"
#include "engine/drawing/sprite.h"
#include "parents/input_check.h"

TEST_CASE("which e-mail addresses will do") {
    // An address needs exactly one @ with something before it, and behind it a dot with something
    // on both sides. In "a.b@cd" the dot stands before the @ and doesn't help.
    struct {
        std::string address;
        bool valid;
    } cases[] = {
        {"a@b.c", true},
        {"mia.muster@home.example", true},
        {"оля@home.example", true},
        {"a@b.", false},
        {"a@bc", false},
        {"a.b@cd", false},
        {"@ab.c", false},
        {".a@b.c", false},
        {"a@b.c.", false},
        {"a@b..c", false},
        {"a@b@c.d", false},
        {"a,b@c.de", false},
        {"a;b@c.de", false},
        {"", false},
    };
    for (auto& each : cases) {
        CAPTURE(each.address);
        CHECK(UUIValidator::EmailIsValidNoRegex(each.address) == each.valid);
    }
}

TEST_CASE("a field with a wrong address stays red until its words change") {
    SceneTest scene(R"({ "objects": [ { "name": "canvas", "Canvas": {}, "children": [
        { "name": "field", "InputField": {}, "StartupResetStatusOnInput": {}, "children": [ { "name": "background", "Sprite": {} } ] } ] } ] })");
    auto& field = scene.Find<InputField>("field");
    auto isRed = [&] {
        // The colour gets a second to settle before it is read.
        scene.Run(1);
        return scene.Find<Sprite>("background").ColourOf().g < 0.95f;
    };
    UUIValidator validator;
    validator.lastAlreadyExistingRegisterEmail = "taken@home.example";
    struct {
        std::string words;
        bool valid;
    } cases[] = {{"mia@home", false}, {"mia@home.example", true}, {"taken@home.example", false}};
    for (auto& each : cases) {
        CAPTURE(each.words);
        field.Words(each.words);
        CHECK(validator.ValidateRegisterEmail(field) == each.valid);
        CHECK(isRed() == !each.valid);
    }
    CHECK(isRed());
    field.Words("another");
    CHECK_FALSE(isRed());
}

TEST_CASE("a field is judged by its kind, and typing goes on in one that won't do") {
    using Kind = InputField::Kind;
    SceneTest scene(R"({ "objects": [ { "name": "canvas", "Canvas": {}, "children": [
        { "name": "field", "InputField": {}, "children": [ { "name": "background", "Sprite": {} } ] } ] } ] })");
    auto& field = scene.Find<InputField>("field");
    struct {
        Kind kind;
        std::string words;
        bool valid, validLogin;
    } cases[] = {
        // kind, words, by its kind, as a login
        {Kind::Plain, "", false, false},        {Kind::Plain, "a", true, true},
        {Kind::Email, "mia@home", false, true}, {Kind::Email, "who@home.example", true, false},
        {Kind::Password, "äöü", false, true},   {Kind::Password, "äöüß", true, true},
        {Kind::Password, "wrong", false, true},
    };
    for (auto& each : cases) {
        CAPTURE(each.words);
        // A new one for each case, so that it can't still hold the failed field of the case
        // before.
        UUIValidator validator;
        validator.lastWrongPassword = "wrong";
        validator.lastUnknownLoginEmail = "who@home.example";
        field.Deactivate();
        field.kind = each.kind;
        field.Words(each.words);
        // The least length of 4 counts letters, not bytes: "äöü" has 6 bytes in UTF-8 and is still
        // too short.
        CHECK(validator.Validate(field, 4) == each.valid);
        validator.ActivateLastInvalidField();
        CHECK(field.IsTyping() == !each.valid);
        // A login only has to be there and not be the address known as unknown, so even "mia@home"
        // will do.
        CHECK(validator.ValidateLoginEmail(field) == each.validLogin);
    }
}
