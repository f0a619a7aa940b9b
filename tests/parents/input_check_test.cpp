#include "parents/input_check.h"
#include "../engine/scene_test.h"
#include "engine/drawing/sprite.h"

TEST_CASE("which e-mail addresses will do") {
    struct { const char* address; bool valid; } cases[] = {
        {"a@b.c", true}, {"mia.muster@home.example", true}, {"оля@home.example", true},
        {"a@b.", false}, {"a@bc", false}, {"a.b@cd", false}, {"@ab.c", false}, {".a@b.c", false}, {"a@b.c.", false},
        {"a@b..c", false}, {"a@b@c.d", false}, {"a,b@c.de", false}, {"a;b@c.de", false}, {"", false},
    };
    for (auto& each : cases) {
        CAPTURE(each.address);
        CHECK(UUIValidator::EmailIsValidNoRegex(each.address) == each.valid);
    }
}

TEST_CASE("a field is judged by its kind, and stays red until its words change") {
    SceneTest scene(R"({ "objects": [ { "name": "canvas", "Canvas": {}, "children": [
        { "name": "field", "InputField": {}, "StartupResetStatusOnInput": {}, "children": [ { "name": "background", "Sprite": {} } ] } ] } ] })");
    auto& field = scene.Find<InputField>("field");
    auto isRed = [&] {
        scene.Run(1);
        return scene.Find<Sprite>("background").ColourOf().g < 0.95f;
    };
    UUIValidator validator;
    validator.lastWrongPassword = "wrong password";
    using Kind = InputField::Kind;
    struct { Kind kind; const char* words; bool valid; } cases[] = {
        {Kind::Plain, "", false}, {Kind::Plain, "a", true}, {Kind::Email, "a", false}, {Kind::Email, "a@b.c", true},
        {Kind::Password, "1234567", false}, {Kind::Password, "12345678", true}, {Kind::Password, "wrong password", false},
    };
    for (auto& each : cases) {
        CAPTURE(each.words);
        field.kind = each.kind;
        field.Words(each.words);
        CHECK(validator.Validate(field, 8) == each.valid);
        CHECK(isRed() == !each.valid);
    }
    CHECK(isRed());
    field.Words("another");
    CHECK_FALSE(isRed());
}
