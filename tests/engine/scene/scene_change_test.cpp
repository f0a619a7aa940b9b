/*
 * Follows the change from one scene to the next: the order of calls and notices, the frame in
 * which it happens, and what a failed load leaves behind. Scenes::Load only notes the wish, and a
 * later frame carries it out.
 */
#include "recorder.h"

TEST_CASE("the old scene is gone before the new one is created; the notices come before Started") {
    RecorderScene scene("a(b)");
    Recorder::Calls();
    Object& keeper = MakeObject("k");
    keeper.KeepAcrossScenes();
    // The notices need a listener that survives the change, so both handlers belong to the kept
    // object.
    Recorder& kept = keeper.Add<Recorder>();
    Scenes::Loaded.Add(&kept, [&](const std::string& name) {
        Recorder::calls += "loaded:" + name + ":" + Scenes::ActiveName() + " ";
    });
    // "too early" would show that the notice came before the new objects.
    Scenes::ActiveChanged.Add(&kept, [&] { Recorder::calls += Scenes::Find("n") ? "changed " : "too early "; });
    // Made while the old scene goes, late still belongs to it and is destroyed before n is
    // created.
    Recorder::when["b.Destroyed"] = [&] { MakeObject("late").Add<Recorder>(); };
    scene.Run(0.5f);
    CHECK(Scenes::Seconds() == 0.5f);
    Recorder::Calls();

    std::string whenCreated;
    Recorder::when["n.Created"] = [&] { whenCreated = Scenes::ActiveName(); };
    scene.LoadObjects("next", "n");
    // The new name already holds when the first Created is called.
    CHECK(whenCreated == "next");
    CHECK(Recorder::Calls() == "a.Disabled b.Disabled a.Destroyed b.Destroyed late.Created late.Enabled late.Disabled "
                               "late.Destroyed n.Created n.Enabled loaded:next:next changed n.Started");
    CHECK(Scenes::Seconds() == 0);
    CHECK(Scenes::Roots() == std::vector{&keeper, &scene.Find("n")});

    Scenes::Load("next");  // the running one, by its own name
    scene.Frame();
    CHECK(Recorder::Calls() == "n.Disabled n.Destroyed n.Created n.Enabled loaded:next:next changed n.Started");
}

TEST_CASE("a load comes in the next frame; the last one asked for counts") {
    RecorderScene scene("a");
    SceneFile::GiveScene("one", R"({ "objects": [] })");
    SceneFile::GiveScene("two", R"({ "objects": [] })");
    scene["a"].everyFrame = true;
    Recorder::when["a.EveryFrame"] = [&] {
        Scenes::Load("one");
        Scenes::Load("two");
    };
    scene.Frame();
    CHECK(Scenes::ActiveName() == "recorders");
    scene.Frame();
    // "one" is dropped without being loaded.
    CHECK(Scenes::ActiveName() == "two");
}

TEST_CASE("a scene that can't be read changes nothing") {
    RecorderScene scene("a");
    Recorder::Calls();
    SceneFile::GiveScene("broken", R"({ "objects": [ { "name": "x", "Recorder": { "other": "nobody" } } ] })");
    for (const char* name : {"broken", "no such scene"}) {
        CAPTURE(name);
        scene.log.clear();
        Scenes::Load(name);
        // The new scene is read in full before the old one is touched, so a missing object or file
        // costs only a log entry.
        scene.Frame(2);
        CHECK(Recorder::Calls() == "");
        CHECK(Scenes::ActiveName() == "recorders");
        CHECK(!scene.log.empty());
    }
}
