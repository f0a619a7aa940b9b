#include "witness.h"

TEST_CASE("the old scene is gone before the new one is created; the notices come before Started") {
    WitnessScene scene("a(b)");
    Witness::Calls();
    Object& keeper = MakeObject("k");
    keeper.KeepAcrossScenes();
    Witness& kept = keeper.Add<Witness>();
    Scenes::Loaded.Add(&kept, [&](const std::string& name) { Witness::calls += "loaded:" + name + ":" + Scenes::ActiveName() + " "; });
    Scenes::ActiveChanged.Add(&kept, [&] { Witness::calls += Scenes::Find("n") ? "changed " : "too early "; });
    Witness::when["b.Destroyed"] = [&] { MakeObject("late").Add<Witness>(); };
    scene.Run(0.5f);
    CHECK(Scenes::Seconds() == 0.5f);
    Witness::Calls();

    scene.LoadObjects("next", "n");
    CHECK(Witness::Calls() == "a.Disabled b.Disabled a.Destroyed b.Destroyed late.Created late.Enabled late.Disabled "
                              "late.Destroyed n.Created n.Enabled loaded:next:next changed n.Started");
    CHECK(Scenes::Seconds() == 0);
    CHECK(Scenes::Roots() == std::vector{&keeper, &scene.Find("n")});

    Scenes::Load("next");    // the running one, by its own name
    scene.Frame();
    CHECK(Witness::Calls() == "n.Disabled n.Destroyed n.Created n.Enabled loaded:next:next changed n.Started");
}

TEST_CASE("a load comes in the next frame; the last one asked for counts") {
    WitnessScene scene("a");
    SceneFile::GiveScene("one", R"({ "objects": [] })");
    SceneFile::GiveScene("two", R"({ "objects": [] })");
    scene["a"].everyFrame = true;
    Witness::when["a.EveryFrame"] = [&] {
        Scenes::Load("one");
        Scenes::Load("two");
    };
    scene.Frame();
    CHECK(Scenes::ActiveName() == "witnesses");
    scene.Frame();
    CHECK(Scenes::ActiveName() == "two");
}

TEST_CASE("a scene that can't be read changes nothing") {
    WitnessScene scene("a");
    Witness::Calls();
    SceneFile::GiveScene("broken", R"({ "objects": [ { "name": "x", "Witness": { "other": "nobody" } } ] })");
    for (const char* name : {"broken", "no such scene"}) {
        CAPTURE(name);
        scene.log.clear();
        Scenes::Load(name);
        scene.Frame(2);
        CHECK(Witness::Calls() == "");
        CHECK(Scenes::ActiveName() == "witnesses");
        CHECK(!scene.log.empty());
    }
}
