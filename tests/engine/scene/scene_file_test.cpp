/*
 * Checks how the text of scenes and templates becomes objects, and how their fields and operations
 * are then reached by name. Panel lists its own in SCENE_VALUES; Row and Side are described
 * through Boost.Describe, so that the reader can fill them too. Panel's operations append to done,
 * where the tests read which ones ran, in what order and with what argument.
 */
#include "../scene_test.h"
#include "engine/interface/actions.h"

struct Row {
    int numbers = 0;
    std::string word = "-";
    std::vector<float> times;
};
// A member must stand in this list to be found by its name; the empty parentheses say that Row has
// no base.
BOOST_DESCRIBE_STRUCT(Row, (), (numbers, word, times))

enum class Side { Left, Right };
BOOST_DESCRIBE_ENUM(Side, Left, Right)

/// Something with a field of every kind.
class Panel : public Component {
public:
    std::string done;
    void Open(int page) { done += "page" + std::to_string(page) + " "; }
    void Say(const std::string& text) { done += text + " "; }
    void Show(Object& object) { done += object.name + " "; }
    void Turn(Side to) { done += to == Side::Right ? "right " : "left "; }
    void Close() { done += "closed "; }

    Actions actions;

private:
    // The fields are private, as in a usual component, so the check needs access.
    friend struct PanelCheck;
    bool flag = false;
    int whole = 0;
    float part = 0;
    Side side = Side::Left;
    Colour colour;
    Vec2 size;
    std::vector<Row> rows;
    std::map<std::string, int> prices;
    Ref<Panel> next;
    Ref<Object> target;
    std::function<void()> plain;  // nothing that a scene could set

    // plain is listed although no file can set it: the reader then reports its type, and not that
    // there is no such field.
    SCENE_VALUES(Panel, Component, actions, flag, whole, part, side, colour, size, rows, prices, next, target, plain,
                 Open, Say, Show, Turn, Close)
};
COMPONENT(Panel)

struct PanelCheck {
    static void All(Panel& panel) {
        CHECK(panel.flag);
        CHECK(panel.whole == -3);
        CHECK(panel.part == 0.25f);
        CHECK(panel.side == Side::Right);
        // Written as #ff800040, with the alpha last: ff is 255, 80 is 128, 40 is 64.
        CHECK(panel.colour == Colour::Bytes(255, 128, 0, 64));
        CHECK(panel.size == Vec2(4, 5));
        REQUIRE(panel.rows.size() == 2);
        CHECK(panel.rows[0].times == std::vector{1.0f, 2.5f});
        // The second row gives only its numbers, so the word keeps its default.
        CHECK(panel.rows[1].word == "-");
        CHECK(panel.prices["egg"] == 3);
        CHECK(panel.next->object().name == "inner");
        CHECK(panel.target == panel.object().Parent());
    }
};

TEST_CASE("every kind of value can be written in a scene") {
    // The text also holds a comment and a comma after the last child, both of which the reader
    // accepts.
    SceneTest scene(R"({ "objects": [
        // a comment
        { "name": "top", "at": [10, 20], "angles": 90, "scale": 2, "layer": "Hud", "tags": ["x", "y"], "children": [
            { "name": "panel", "at": [1, 2, 3], "angles": [10, 0, 5], "scale": [1, -1],
              "Panel": { "flag": true, "whole": -3, "part": 0.25, "side": "Right", "colour": "#ff800040", "size": [4, 5],
                         "rows": [ { "numbers": 1, "times": [1, 2.5] }, { "numbers": 2 } ], "prices": { "egg": 3 },
                         "next": "inner", "target": "top" },
              "children": [ { "name": "inner", "layer": "Default", "Panel": [ {}, { "on": false } ], } ] } ] }
    ] })");
    PanelCheck::All(scene.Find<Panel>("panel"));
    Object &top = scene.Find("top"), &panel = scene.Find("panel"), &inner = scene.Find("inner");
    CHECK(top.HasTag("y"));
    // The layer comes down from top, until inner sets its own.
    CHECK(panel.layer == "Hud");
    CHECK(inner.layer == "Default");
    CHECK(panel.LocalPosition() == Vec3(1, 2, 3));
    // Two numbers leave the depth at 1.
    CHECK(panel.Scale() == Vec3(1, -1, 1));
    CHECK(panel.Angles() == Vec3(10, 0, 95));
    // (1, 2) doubled is (2, 4), turned by 90° it is (-4, 2), and added to (10, 20) it gives (6,
    // 22); the depth of 3 doubles to 6.
    CHECK((panel.Position() + Vec3(-6, -22, -6)).Length() < 0.001f);  // turned by 90° and doubled
    // A list in place of one block makes a component for each entry.
    REQUIRE(inner.Components().size() == 2);
    CHECK(!inner.Components()[1]->IsOn());
    CHECK(scene.log == "");
}

TEST_CASE("templates stand in scenes and other templates, with changed values") {
    SceneFile::GiveTemplate("ui/key",
                            R"({ "name": "key", "layer": "Keys", "at": [5, 5], "Panel": { "whole": 1, "part": 2 },
        "children": [ { "name": "label", "at": [1, 1], "Panel": { "whole": 7, "next": "key" } } ] })");
    SceneFile::GiveTemplate(
        "ui/pad",
        R"({ "children": [ { "template": "ui/key", "name": "one" }, { "template": "ui/key", "layer": "Top" } ] })");
    // A path in "set" leads through the children to a value of the object, as in "one/label.at",
    // or of a component, as in "one/Panel.whole".
    SceneTest scene(
        R"({ "objects": [ { "template": "ui/pad", "active": false, "set": { "one/Panel.whole": 3, "one/label.at": [9, 9], "one/label/Panel.whole": 8 } },
                                      { "template": "ui/key", "Panel": { "whole": 5 }, "children": [ { "name": "more" } ] } ] })");
    Object& pad = scene.Find("pad");
    CHECK(!pad.IsShown());
    CHECK(GetFieldValue<int>(*pad.Child("one")->Get<Panel>(), "whole") == 3);
    // Only whole was set, so part keeps the template's 2.
    CHECK(GetFieldValue<float>(*pad.Child("one")->Get<Panel>(), "part") == 2);
    CHECK(GetFieldValue<int>(*pad.Child("one/label")->Get<Panel>(), "whole") == 8);
    CHECK(pad.Child("one/label")->LocalPosition() == Vec3(9, 9));
    // The layer given where the template is used reaches the label too; in "one", which gives
    // none, the template's "Keys" holds.
    CHECK(pad.Child("key/label")->layer == "Top");
    CHECK(pad.Child("one/label")->layer == "Keys");
    // "key" is looked up within the same use of the template: it means neither "one" nor the other
    // root of that name.
    CHECK(FindField<Ref<Panel>>(*pad.Child("key/label")->Get<Panel>(), "next")->Get() ==
          pad.Child("key")->Get<Panel>());
    // pad is hidden, and Find passes over what is hidden, so this is the second root.
    Object& key = *Scenes::Find("key");
    // Children given where a template is used join the template's own: label and more.
    CHECK(key.Children().size() == 2);
    CHECK(GetFieldValue<int>(*key.Get<Panel>(), "whole") == 5);

    Object& copy = CopyTemplate("ui/key", &pad);
    CHECK(copy.name == "key(Clone)");
    CHECK(copy.Parent() == &pad);
    CHECK_THROWS_AS(CopyTemplate("ui/none"), SceneError);
}

TEST_CASE("mistakes tell file, object and field, all at once") {
    // Reading goes on after a mistake, so one error can hold several lines. Each names the path of
    // the object and the field, down to the place in a list, as in rows[1].times[1].
    struct {
        const char *objects, *error;
    } cases[] = {
        {R"({ "name": "a", "Panl": {} })",
         "scene 'test': 'a' Panl: there is neither such a value nor such a component"},
        {R"({ "name": "a", "Panel": { "whol": 1 } })", "scene 'test': 'a' Panel.whol: there is no such field"},
        {R"({ "name": "a", "Panel": { "plain": 1 } })",
         "scene 'test': 'a' Panel.plain: scene files can't set fields of this type"},
        {R"({ "name": "a", "children": [ { "name": "b", "Panel": { "whole": 1.5, "rows": [ {}, { "times": [1, "x"] } ] } } ] })",
         "scene 'test': 'a/b' Panel.whole: this is a whole number\nscene 'test': 'a/b' Panel.rows[1].times[1]: this is "
         "a number"},
        {R"({ "name": "a", "Panel": { "next": "b" } })", "scene 'test': 'a' Panel.next: there is no object 'b'"},
        {R"({ "name": "a", "Panel": { "next": "b" } }, { "name": "b" })",
         "scene 'test': 'a' Panel.next: 'b' has no such component"},
        {R"({ "name": "a", "Panel": { "side": "Up" } })", "scene 'test': 'a' Panel.side: there is no 'Up'"},
        {R"({ "name": "a", "Panel": { "colour": "red" } })",
         "scene 'test': 'a' Panel.colour: a colour is written as #RRGGBB or #RRGGBBAA"},
        {R"({ "name": "a", "Panel": { "actions": "a/Panel.Shut" } })",
         "scene 'test': 'a' Panel.actions: Panel has no operation 'Shut'"},
        {R"({ "name": "a", "at": "left" })", "scene 'test': 'a' at: this is a list of 2 numbers"},
        {R"({ "name": "a", "template": "nothing" })", "scene 'test': 'a' template: there is no 'nothing'"},
        {R"({ "name": "a", "template": "ring" })", "scene 'test': 'a/b' template: 'ring' holds itself"},
        {"{ \"name\": \"a\",\n\n \"at\" [1, 2] }", "scene 'test', line 3: syntax error"},
    };
    // Object a takes the ring, whose child b asks for the ring again; the error therefore names
    // a/b.
    SceneFile::GiveTemplate("ring", R"({ "children": [ { "name": "b", "template": "ring" } ] })");
    for (auto& c : cases) {
        CAPTURE(c.objects);
        // What is put in front has no line break, so the line numbers in the errors count from the
        // case's own text.
        SceneFile::GiveScene("test", std::string(R"({ "objects": [ )") + c.objects + "] }");
        CHECK_THROWS_WITH_AS(SceneFile::Scene("test"), c.error, SceneError);
    }
}

TEST_CASE("actions call operations by name, with a fixed argument or the control's value") {
    SceneTest scene(R"scene({ "objects": [ { "name": "a", "Panel": { "actions": [
        "Panel.Open(3)", "b/c/Panel.Say(12)", "a/Panel.Show(b/c)", "Panel.Turn(Right)", "Panel.Open", "Panel.Close" ] } },
        { "name": "b", "children": [ { "name": "c", "Panel": { "actions": "Panel.Say(Hello, you (there).)" } } ] } ] })scene");
    Panel &a = scene.Find<Panel>("a"), &c = scene.Find<Panel>("c");
    // Open(3) keeps its fixed argument, while the bare Open takes the 7.0 and gives page7, and
    // Close needs none. Say(12) lands in c, and Show(b/c) gets the object at that path.
    for (const Action& action : a.actions) action.Run(7.0);
    CHECK(a.done == "page3 c right page7 closed ");
    CHECK(c.done == "12 ");
    c.actions[0].Run();
    // The argument runs to the last bracket, so commas and brackets inside it belong to the text.
    CHECK(c.done == "12 Hello, you (there). ");

    Panel& copy = Copy(a.object()).Need<Panel>();  // its own actions go to itself
    copy.done = "";
    copy.actions[0].Run();
    CHECK(copy.done == "page3 ");
    // The bare Open needs a page, and here no control gives it one.
    CHECK_THROWS(a.actions[4].Run());
    DestroyNow(&a.object());
    CHECK_THROWS_AS((Action{&a, "Close", {}}.Run()), MissingReference);

    CHECK(copy.object().Send("Close"));
    // Send tells whether anything had an operation of that name; an unknown one is no error.
    CHECK(!copy.object().Send("Trigger_MouseDown"));
}

TEST_CASE("fields by name") {
    SceneTest scene(
        R"({ "objects": [ { "name": "a", "Panel": { "side": "Right", "flag": true, "whole": 4, "target": "a" } } ] })");
    Panel& panel = scene.Find<Panel>("a");
    // An enum can be read as its number: Right is 1.
    CHECK(GetFieldValue<int>(panel, "side") == 1);
    CHECK(GetFieldValue<bool>(panel, "flag"));
    CHECK(GetFieldValue<Ref<Object>>(panel, "target") == &panel.object());
    // A missing name, or a type that doesn't fit, gives an empty value and doesn't throw. So a
    // reference to an object isn't read as one to its Panel, though it has one.
    CHECK(GetFieldValue<int>(panel, "nothing") == 0);
    CHECK(GetFieldValue<int>(panel, "target") == 0);
    CHECK(!GetFieldValue<Ref<Panel>>(panel, "target"));
    *FindField<int>(panel, "whole") = 5;
    // The 5 was written through FindField's pointer into the component itself, and a whole number
    // can be read as a float.
    CHECK(GetFieldValue<float>(panel, "whole") == 5);
}
