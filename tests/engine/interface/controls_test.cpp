/*
 * Plays touches on buttons, toggles, sliders and drop-downs and checks both their state and what
 * they tell. A test builds a small scene from JSON, moves fingers over it and then compares the
 * result. Where a scene binds a control to the listening component by name, that component writes
 * its calls into one string, and reading the string empties it, so a check covers just what
 * happened since the last reading. Points given as Vec2 are window pixels, while sizes in the JSON
 * are canvas units.
 */
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"
#include "touch_test.h"

namespace {

/// Hears what controls do.
class Hearer : public Component {
public:
    void Plain() { said += "plain "; }
    void Number(int number) { said += fmt::format("number {} ", number); }
    void Flag(bool flag) { said += flag ? "on " : "off "; }
    void Words(const std::string& words) { said += "'" + words + "' "; }
    std::string Said() { return std::exchange(said, ""); }

private:
    // Entries are joined in the order of the calls and end in a blank, so "off on " means two
    // calls, first off and then on.
    std::string said;
    SCENE_VALUES(Hearer, Component, Plain, Number, Flag, Words)
};

}  // namespace

COMPONENT(Hearer)

TEST_CASE("a button does what the scene binds to it, while it and its groups work") {
    // The bindings of a click run in the order of their list. What stands in brackets is the
    // argument, and "a b" arrives as one string with its blank.
    TouchTest scene(
        R"scene({ "objects": [ { "name": "hearer", "Hearer": {} }, { "name": "sheet", "Canvas": {}, "children": [
        { "name": "group", "CanvasGroup": {}, "children": [
            { "name": "ok", "Rectangle": { "size": [200, 100] },
              "Button": { "click": ["hearer/Hearer.Plain", "hearer/Hearer.Number(3)", "hearer/Hearer.Words(a b)"] },
              "children": [ { "name": "face", "Rectangle": { "size": [200, 100] } } ] } ] } ] } ] })scene");
    auto& hearer = scene.Find<Hearer>("hearer");
    auto& button = scene.Find<Button>("ok");
    auto& group = scene.Find<CanvasGroup>("group");
    scene.Tap("ok");
    CHECK(hearer.Said() == "plain number 3 'a b' ");

    // it sinks in under the finger and springs back
    Object& face = scene.Find("face");
    scene.Press("ok");
    scene.Run(0.3f);
    CHECK(face.Scale().x < 0.95f);
    // The finger goes up near a corner of the window, away from the button, so the press ends
    // without a click.
    scene.LetGo(Vec2{10, 10});
    scene.Run(1);
    CHECK(face.Scale() == Vec3(1, 1, 1));
    CHECK(hearer.Said() == "");

    // Ways to put the button out of action and back. The cases share one scene, so each has to
    // restore what it took away before the next one starts.
    struct {
        const char* what;
        std::function<void(bool)> set;
    } switches[] = {
        {"itself", [&](bool on) { button.interactable = on; }},
        {"its group", [&](bool on) { group.interactable = on; }},
        {"the group's presses", [&](bool on) { group.takesPresses = on; }},
        {"its component", [&](bool on) { button.SwitchOn(on); }},
        {"hidden while pressed", [&](bool on) { button.object().Show(on); }},
    };
    for (auto& each : switches) {
        CAPTURE(each.what);
        scene.Press("ok");
        // Switching off between press and release shows that a press already begun does not click
        // either.
        each.set(false);
        scene.LetGo("ok");
        // For the group's presses the outcome of the press already begun is left open. The next
        // line throws away what it may have said, so that it cannot spill into the check of the
        // tap.
        if (std::string(each.what) != "the group's presses") CHECK(hearer.Said() == "");
        hearer.Said();
        scene.Tap("ok");
        CHECK(hearer.Said() == "");
        each.set(true);
        scene.Tap("ok");
        CHECK(hearer.Said() == "plain number 3 'a b' ");
    }
}

TEST_CASE("toggles of a group are on one at a time") {
    TouchTest scene(
        R"({ "objects": [ { "name": "hearer", "Hearer": {} }, { "name": "sheet", "Canvas": {}, "ToggleGroup": {}, "children": [
        { "name": "a", "at": [-300, 0], "Rectangle": { "size": [100, 100] }, "Toggle": { "group": "sheet", "set": true, "change": "hearer/Hearer.Flag" } },
        { "name": "b", "at": [0, 0], "Rectangle": { "size": [100, 100] }, "Toggle": { "group": "sheet", "change": "hearer/Hearer.Flag" } },
        { "name": "alone", "at": [300, 0], "Rectangle": { "size": [100, 100] }, "Toggle": {} } ] } ] })");
    auto& group = scene.Find<ToggleGroup>("sheet");
    auto& hearer = scene.Find<Hearer>("hearer");
    CHECK(group.Active()->object().name == "a");
    scene.Tap("b");
    CHECK(group.Active()->object().name == "b");
    CHECK(!scene.Find<Toggle>("a").IsSet());
    scene.Tap("b");  // stays on
    // The tap on "b" turns "a" off first and then "b" on. Neither the state that "a" has from the
    // scene nor the second tap on "b" is told, or more words would stand here.
    CHECK(hearer.Said() == "off on ");
    // A change from code is told like a tap: "b" goes off, then "a" on.
    scene.Find<Toggle>("a").Set(true);
    CHECK(hearer.Said() == "off on ");
    scene.Tap("alone");
    CHECK(scene.Find<Toggle>("alone").IsSet());
    scene.Tap("alone");
    CHECK(!scene.Find<Toggle>("alone").IsSet());
}

TEST_CASE("a slider follows the finger") {
    TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "volume", "Rectangle": { "size": [1000, 100] }, "Slider": { "whole": true, "value": 20 }, "children": [
            { "name": "knob", "Rectangle": { "size": [50, 50] } } ] } ] } ] })");
    auto& volume = scene.Find<Slider>("volume");
    std::string told;
    volume.changed.Add(&volume, [&](float value) { told += fmt::format("{} ", value); });
    // The values 0 to 100 lie along 1000 units with 0 in the middle, so 20 puts the knob at (0.2 -
    // 0.5) * 1000 = -300.
    CHECK(scene.Find("knob").LocalPosition().x == -300);
    scene.Press("volume");
    scene.Move(scene.Middle("volume") + Vec2{100, 300});
    scene.LetGo(Vec2{1279, 10});
    // The press in the middle gives 50. A hundred pixels to the right are 100 * 1536 / 720 = 213
    // units, so 50 + 21.3 becomes the whole number 71, and the way upward counts for nothing. The
    // release lies beyond the right end and is held to 100.
    CHECK(told == "50 71 100 ");
    CHECK(scene.Find("knob").LocalPosition().x == 500);
    volume.Value(-5);
    CHECK(volume.Value() == 0);

    // A palm that lies on it, and goes, is none.
    scene.Press("volume", 1);
    scene.Press("volume");
    scene.Move(scene.Middle("volume") + Vec2{100, 0});
    // If the slider followed this finger as well, the value would fall to 50 - 21.3, rounded 29.
    scene.Move(scene.Middle("volume") - Vec2{100, 0}, 1);
    CHECK(volume.Value() == 71);
    scene.LetGo("volume", 1);
    scene.Move(Vec2{1279, 10});
    CHECK(volume.Value() == 100);
}

TEST_CASE("a drop-down opens, is chosen from and closes") {
    SceneFile::GiveTemplate("row", R"({ "Rectangle": { "size": [300, 50] }, "Button": {}, "Text": {} })");
    // Counted from the middle of the sheet, the open list hangs from -50 down to -350 and so lies
    // over "covered", at -200 to -100. A touch that went through the list there would be heard by
    // it.
    TouchTest scene(R"({ "objects": [ { "name": "hearer", "Hearer": {} }, { "name": "sheet", "Canvas": {}, "children": [
        { "name": "covered", "at": [0, -150], "Rectangle": { "size": [300, 100] }, "Touched": {} },
        { "name": "language", "Rectangle": { "size": [300, 100] }, "DropDown": { "options": ["Deutsch", "English"], "row": "row", "change": "hearer/Hearer.Number" },
          "children": [ { "name": "label", "Text": {} },
                        { "name": "list", "Canvas": { "order": 9, "anchorLow": [0, 0], "anchorHigh": [1, 0], "pivot": [0.5, 1], "size": [0, 300] }, "children": [
                            { "name": "outside", "Rectangle": { "size": [9999, 9999] }, "Button": {} },
                            { "name": "content", "Rectangle": { "anchorLow": [0, 0], "anchorHigh": [1, 1], "size": [0, 0] }, "Layout": { "kind": "Column" } } ] } ] } ] } ] })");
    auto& choice = scene.Find<DropDown>("language");
    CHECK(scene.Find<Text>("label").Words() == "Deutsch");
    scene.Tap("language");
    CHECK(choice.IsOpen());
    // A row can be found by the words of its option. Options count from 0, so this one tells 1.
    scene.Tap("English");
    CHECK(!choice.IsOpen());
    CHECK(scene.Find<Text>("label").Words() == "English");
    CHECK(scene.Find<Hearer>("hearer").Said() == "number 1 ");

    scene.Tap("language");
    // The press lands on "outside", which is part of the list and larger than the window.
    scene.Press(Vec2{20, 20});  // elsewhere
    scene.LetGo(Vec2{20, 20});
    CHECK(!choice.IsOpen());
    CHECK(Touched::Said() == "");
    choice.Select(0);
    CHECK(scene.Find<Text>("label").Words() == "Deutsch");
}
