/*
 * Presses keys in a scene with one dragon and compares the clip its figure plays a frame later.
 */
#include "../app/app_test.h"
#include "engine/animation/character.h"
#include "engine/input/events.h"

TEST_CASE("a key shows the dragon's clip, of several keys the last one") {
    AppTest test;
    test.Character("stand_ins", "dragon", {"dragon_sleep_idle", "dragon_weak_talk"});
    test.Open();
    test.Load(
        "dragon",
        R"({ "objects": [ { "name": "dragon", "Character": { "figure": "dragon" }, "grumlo_anim": { "grumlo_Anim_Data": "dragon" } } ] })");
    // The cases share one scene and their order matters: X expects the clip that the case before
    // it left playing.
    struct {
        std::vector<Key> keys;
        std::string clip;
    } cases[] = {
        {{Key::W}, "dragon_sleep_idle"},
        {{Key::H, Key::W}, "dragon_weak_talk"},
        {{Key::X}, "dragon_weak_talk"},
    };
    for (auto& each : cases) {
        CAPTURE(each.clip);
        for (Key key : each.keys) Input::KeyDown(key);
        test.Frame();
        CHECK(test.Find<Character>("dragon").Playing() == each.clip);
        // Released before the next case, so that its keys are the only ones held.
        for (Key key : each.keys) Input::KeyUp(key);
        test.Frame();
    }
}
