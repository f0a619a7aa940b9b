/*
 * Pins which calls a component hears, and in which order, when its object is loaded, made, hidden,
 * moved, copied or destroyed. Recorder adds each call to one static string, which Calls() hands
 * over and empties, so a check sees just what came since the last one; a bare Calls() throws away
 * what came from the setup. Through Recorder::when a test changes the scene in the middle of a
 * call. RecorderScene clears both at its end, so that nothing reaches the next test.
 */
#include "engine/interface/press.h"
#include "recorder.h"

COMPONENT(Recorder)

TEST_CASE("a scene is created, then enabled, then started, each in the order of the file") {
    RecorderScene scene("a(b c-) d");
    CHECK(Recorder::Calls() ==
          "a.Created b.Created d.Created a.Enabled b.Enabled d.Enabled a.Started b.Started d.Started");
    // c was loaded hidden and has heard nothing so far, not even Created. Showing it makes up for
    // Created and Enabled at once, while Started waits for the next frame.
    scene["c"].object().Show();
    CHECK(Recorder::Calls() == "c.Created c.Enabled");
    scene.Frame();
    CHECK(Recorder::Calls() == "c.Started");
}

TEST_CASE("hiding and showing, also in the middle of the calls") {
    // A component is only told Disabled if it was told Enabled before. So b, hidden in its
    // Created, hears no more and c below it nothing at all, but when a.Started hides b, both b and
    // c hear Disabled in place of Started. Shown again in its own Created, b is enabled together
    // with c before a is.
    struct {
        const char* what;
        std::string when, show, hide;  // `hide` is hidden at that call; `show` is shown again
        const char* calls;
    } cases[] = {
        {"plainly", "", "", "",
         "a.Created b.Created c.Created a.Enabled b.Enabled c.Enabled a.Started b.Started c.Started"},
        {"in Created: what is due below is dropped", "b.Created", "", "b", "a.Created b.Created a.Enabled a.Started"},
        {"in Enabled: it is told so, what is due below is dropped", "b.Enabled", "", "b",
         "a.Created b.Created c.Created a.Enabled b.Enabled b.Disabled a.Started"},
        {"a parent, in Created", "c.Created", "", "a", "a.Created b.Created c.Created"},
        {"and shown again in Created", "b.Created", "b", "b",
         "a.Created b.Created c.Created b.Enabled c.Enabled a.Enabled a.Started b.Started c.Started"},
        {"in Started", "a.Started", "", "b",
         "a.Created b.Created c.Created a.Enabled b.Enabled c.Enabled a.Started b.Disabled c.Disabled"},
    };
    for (auto& c : cases) {
        CAPTURE(c.what);
        RecorderScene scene("x");
        Recorder::Calls();
        if (!c.when.empty())
            Recorder::when[c.when] = [&] {
                // Recorder runs a copy of the hook, so the entry can be erased while it runs; it
                // acts once only.
                Recorder::when.erase(std::string(c.when));
                scene.Find(c.hide).Hide();
                if (!c.show.empty()) scene.Find(c.show).Show();
            };
        scene.LoadObjects("next", "a(b(c))");
        // The old scene's x takes its leave before anything of the new scene is created.
        CHECK(Recorder::Calls() == std::string("x.Disabled x.Destroyed ") + c.calls);
    }
}

TEST_CASE("what was dropped comes at the next showing; hiding what is hidden calls nothing") {
    RecorderScene scene("a(b)");
    Recorder::Calls();
    Object& a = scene.Find("a");
    a.Hide();
    a.Hide();
    CHECK(Recorder::Calls() == "a.Disabled b.Disabled");
    // b is now hidden in its own right. It was inactive already, so it hears nothing, and showing
    // a no longer reaches it.
    scene.Find("b").Hide();
    a.Show();
    CHECK(Recorder::Calls() == "a.Enabled");
    scene.Find("b").Show();
    CHECK(Recorder::Calls() == "b.Enabled");
    scene.Frame();
    // Started came when the scene was loaded and isn't repeated after hiding and showing.
    CHECK(Recorder::Calls() == "");

    // Shown inside `Disabled`: the one below still hears of both changes.
    Recorder::when["a.Disabled"] = [&] { a.Show(); };
    a.Hide();
    CHECK(Recorder::Calls() == "a.Disabled a.Enabled b.Disabled b.Enabled");
    CHECK(a.IsActive());
}

TEST_CASE("a component can be switched off alone") {
    RecorderScene scene("a(b)");
    scene["a"].everyFrame = true;
    scene["a"].Start(scene["a"].Wait(0.1f));
    Recorder::Calls();
    scene["a"].SwitchOn(false);
    scene.Run(0.2f);
    // Switched off, the component gets no frame calls, but its task runs on to its end. Hiding the
    // object would have cut the task off.
    CHECK(Recorder::Calls() == "a.Disabled a.Waited");
    CHECK(scene.Find("a").IsActive());
    scene["a"].SwitchOn(true);
    CHECK(Recorder::Calls() == "a.Enabled");
}

TEST_CASE("what is made in code is created in the statement and started later, before its first frame call") {
    RecorderScene scene("a");
    Recorder::Calls();
    Recorder::when["a.EveryFrame"] = [&] {
        Recorder::when.clear();
        MakeObject("n").Add<Recorder>().everyFrame = true;
        Recorder::calls += "made ";
    };
    scene["a"].everyFrame = true;
    scene.Frame(2);
    // "made" stands behind n.Enabled, so Add itself made both calls. n gets no LateFrame in the
    // frame it was made in, since it hasn't started yet.
    CHECK(Recorder::Calls() == "a.EveryFrame n.Created n.Enabled made a.LateFrame "
                               "n.Started a.EveryFrame n.EveryFrame a.LateFrame n.LateFrame");

    // What is made while others start, starts with them.
    Recorder::when["s.Started"] = [&] { MakeObject("t").Add<Recorder>(); };
    scene["a"].everyFrame = scene["n"].everyFrame = false;
    MakeObject("s").Add<Recorder>();
    scene.Frame();
    CHECK(Recorder::Calls() == "s.Created s.Enabled s.Started t.Created t.Enabled t.Started");
}

TEST_CASE("Started and EveryFrame go in scene order, wherever things were made") {
    RecorderScene scene("a b");
    Recorder::Calls();
    Object& last = MakeObject("z");
    last.Add<Recorder>().everyFrame = true;
    MakeObject("y", &scene.Find("a")).Add<Recorder>().everyFrame = true;
    scene["b"].everyFrame = true;
    Recorder::Calls();
    scene.Frame();
    // y was made after z but stands below a, the first root, and so comes before b and z.
    CHECK(Recorder::Calls() ==
          "y.Started z.Started y.EveryFrame b.EveryFrame z.EveryFrame y.LateFrame b.LateFrame z.LateFrame");
    // ToBack makes z the first root, and the frame calls follow the new order.
    last.ToBack();
    scene.Frame();
    CHECK(Recorder::Calls() == "z.EveryFrame y.EveryFrame b.EveryFrame z.LateFrame y.LateFrame b.LateFrame");
}

TEST_CASE("an exception ends one call alone") {
    RecorderScene scene("a b");
    Recorder::Calls();
    Recorder::when["a.EveryFrame"] = [&] { scene["b"].other->Hide(); };
    scene["a"].everyFrame = scene["b"].everyFrame = true;
    scene.Frame();
    CHECK(Recorder::Calls() == "a.EveryFrame b.EveryFrame a.LateFrame b.LateFrame");
    // The empty reference belongs to b, but the log names a, whose call the exception ended. a
    // still gets its LateFrame.
    CHECK(scene.log == "Recorder 'a': Object was never set\n");
}

TEST_CASE("moving under a hidden parent disables") {
    RecorderScene scene("a b-");
    Recorder::Calls();
    scene.Find("a").Parent(&scene.Find("b"));
    CHECK(Recorder::Calls() == "a.Disabled");
    // The move didn't touch a's own setting, so leaving the hidden parent is enough to enable it.
    scene.Find("a").Parent(nullptr);
    CHECK(Recorder::Calls() == "a.Enabled");
    // An object can't be its own parent.
    CHECK_THROWS(scene.Find("a").Parent(&scene.Find("a")));
}

TEST_CASE("a new parent keeps the place in the world, or the own numbers") {
    SceneTest scene(R"({ "objects": [ { "name": "above", "at": [100, 50, 5], "angles": 90, "scale": 2 },
                                      { "name": "card", "at": [10, 20, 30], "angles": 30, "scale": 3 } ] })");
    Object& card = scene.Find("card");
    card.Parent(&scene.Find("above"));
    CHECK((card.Position() - Vec3(10, 20, 30)).Length() < 0.001f);
    // The world's values are divided by the parent's: 30 - 90 = -60 for the angle, and 3 / 2 = 1.5
    // for the scale. The offset (-90, -30, 25), turned back by 90° and halved, becomes the local
    // place (-15, 45, 12.5).
    CHECK(card.LocalAngles() == Vec3(0, 0, -60));
    CHECK(card.Scale() == Vec3(1.5f, 1.5f, 1.5f));
    Vec3 own = card.LocalPosition();
    // With Keep::Local the local numbers stay, so the card jumps to where they lie in the world.
    card.Parent(nullptr, Keep::Local);
    CHECK(card.Position() == own);
    CHECK(card.Scale().x == 1.5f);
}

// ---- destroying

TEST_CASE("three ways to destroy") {
    RecorderScene scene("a(b) c d");
    Recorder::Calls();
    Ref<Object> a = &scene.Find("a"), b = &scene.Find("b"), c = &scene.Find("c"), d = &scene.Find("d");
    Recorder::when["b.Destroyed"] = [&] {
        Recorder::calls += a->name + b->name + " ";
    };  // good among what goes together

    // Destroy only marks the object: until the frame is run, a is still among the roots and b can
    // still be found.
    Destroy(a.Get());
    CHECK(Scenes::Roots().size() == 3);
    CHECK(Scenes::Find("b") == b.Get());
    scene.Frame();
    // The whole tree hears Disabled before any of it hears Destroyed. "ab" shows that a can still
    // be reached in b.Destroyed, although a was told first.
    CHECK(Recorder::Calls() == "a.Disabled b.Disabled a.Destroyed b.Destroyed ab");
    CHECK(!a);
    CHECK(!b);

    DestroyNow(c.Get());
    CHECK(Recorder::Calls() == "c.Disabled c.Destroyed");
    CHECK(Scenes::Roots().size() == 1);
    CHECK(!c);
    // A reference to something destroyed throws, and still knows the name for its message.
    CHECK_THROWS_WITH_AS(c->Show(), "Object 'c' was destroyed", MissingReference);

    DestroyAfter(d.Get(), 0.5f);
    scene.Frame(31);
    CHECK(d);
    scene.Frame();
    CHECK(!d);
}

TEST_CASE("what never came into the scene is destroyed too, without calls") {
    RecorderScene scene("a");
    Recorder::Calls();
    SceneFile::GiveTemplate("t", R"({ "Recorder": {}, "children": [ { "Recorder": {} } ] })");
    // Destroy waits for the frame and DestroyNow doesn't; after one frame both must have come to
    // the same result.
    void (*ways[])(Object*) = {Destroy, DestroyNow};
    for (auto* way : ways) {
        // The template's objects stand outside of the scene, so their recorders hear neither
        // Created nor Destroyed. The second round needs a whole template again after the first one
        // destroyed it.
        Object& made = SceneFile::Template("t");
        Ref<Object> top = &made, below = made.Child(0);
        way(below.Get());
        scene.Frame();
        CHECK(!below);
        CHECK(top->Children().empty());
        way(top.Get());
        scene.Frame();
        CHECK(!top);
    }
    CHECK(Recorder::Calls() == "");
}

TEST_CASE("what is made below something that goes, or moved there, goes with it") {
    RecorderScene scene("a b c");
    Recorder::Calls();
    Recorder::when["a.Disabled"] = [&] {
        MakeObject("n", &scene.Find("a")).Add<Recorder>();
        scene.Find("b").Parent(&scene.Find("a"));
    };
    Recorder::when["b.Disabled"] = [&] { scene.Find("b").Parent(nullptr); };  // too late once it goes
    DestroyNow(&scene.Find("a"));
    // b came below a while a was going, and shares its end; its own attempt to get away has no
    // effect. n, made there too, hears nothing at all.
    CHECK(Recorder::Calls() == "a.Disabled b.Disabled a.Destroyed b.Destroyed");
    CHECK(Scenes::Roots().size() == 1);
    // The search covers hidden objects too, so n isn't just out of sight.
    CHECK(!Scenes::Find("n", Hidden::Included));
}

TEST_CASE("a component can go alone, and makes no calls afterwards") {
    RecorderScene scene("a b");
    Ref<Recorder> gone = &scene["a"];
    // The handler, the delayed call and the task are all tied to the component and must end with
    // it, while its object stays.
    scene["b"].happens.Add(gone.Get(), [&] { Recorder::calls += "heard "; });
    gone->After(0.1f, [&] { Recorder::calls += "called "; });
    gone->Start(gone->Wait(0.1f));
    Recorder::Calls();
    Destroy(gone.Get());
    CHECK(gone);
    scene["b"].happens.Raise();
    scene.Run(0.2f);
    scene["b"].happens.Raise();
    // Up to the frame the component still works and hears the first Raise. Afterwards the second
    // Raise, After and Wait bring nothing.
    CHECK(Recorder::Calls() == "heard a.Disabled a.Destroyed");
    CHECK(!gone);
    CHECK(scene.Find("a").Components().empty());
}

TEST_CASE("a scene that makes new things while it is destroyed comes to an end") {
    RecorderScene scene("a");
    int made = 0;
    // Each a that is destroyed makes another, so clearing the scene would never end by itself.
    Recorder::when["a.Destroyed"] = [&] {
        made++;
        Object& next = MakeObject("a");
        next.Add<PressArea>();
        next.Add<Recorder>();
    };
    DestroyNow(&scene.Find("a"));
    CHECK(Scenes::Find("a"));  // a new one, in a scene that stays
    scene.LoadObjects("next", "b");
    // The change of scene goes through several rounds, then logs that it gives up, and still
    // leaves neither an object nor a PressArea of the old scene.
    CHECK(made > 2);
    CHECK(Scenes::Roots().size() == 1);
    CHECK(scene.log.find("again and again") != std::string::npos);
    CHECK(PressArea::All().empty());
}

TEST_CASE("children may be destroyed or moved while one walks them") {
    RecorderScene scene("a(b c d) e");
    int met = 0;
    for (Object* child : scene.Find("a").Children()) {
        met++;
        // b is destroyed, c moves to e, d is destroyed. All three are met, though each step takes
        // the present child out of the list.
        met % 2 ? DestroyNow(child) : child->Parent(&scene.Find("e"));
    }
    CHECK(met == 3);
    CHECK(scene.Find("a").Children().empty());
    CHECK(scene.Find("e").Children().size() == 1);
}

// ---- copies

TEST_CASE("a copy takes the present state, with its own references, events and tasks") {
    RecorderScene scene("a(b(c) d-) o");
    Recorder& a = scene["a"];
    // c lies below b, which is about to be destroyed: it is not part of the copy.
    a.other = &scene.Find("c");
    a.others = {&scene.Find("b"), &scene.Find("o")};
    a.friendly = &scene["d"];
    a.told = [inner = Ref(&scene.Find("c"))] { return inner.Get(); };
    a.happens.Add(&a, [] { Recorder::calls += "heard "; });
    a.Start(a.Wait(0.1f));
    Destroy(&scene.Find("b"));
    Recorder::Calls();

    Object& copy = Copy(a.object());
    // d is hidden, and so is its copy, which therefore hears no Created.
    CHECK(Recorder::Calls() == "a(Clone).Created a(Clone).Enabled");
    CHECK(copy.name == "a(Clone)");
    CHECK(copy.Parent() == nullptr);
    REQUIRE(copy.Children().size() == 1);  // without the one that is to be destroyed
    Recorder& copied = copy.Need<Recorder>();
    CHECK(copied.friendly == copy.Child("d")->Get<Recorder>());
    CHECK(copied.others[1] == &scene.Find("o"));  // outside of the tree: the same
    // The handler was added in code to a's event and isn't copied: no "heard" follows. Nor is the
    // running task, so "Waited" comes from a alone.
    copied.happens.Raise();
    scene.Run(0.2f);
    CHECK(Recorder::Calls() == "a(Clone).Started b.Disabled c.Disabled b.Destroyed c.Destroyed a.Waited");
    CHECK(!copied.other);

    Object& again = Copy(scene.Find("o"), &scene.Find("a"));
    CHECK(again.Parent() == &scene.Find("a"));
}

TEST_CASE("copied references find their new targets in lists and functions too") {
    RecorderScene scene("a(b)");
    scene["a"].others = {&scene.Find("b")};
    // told isn't among the SCENE_VALUES, and its reference sits inside a lambda; copying has to
    // turn that one to the new child as well.
    scene["a"].told = [inner = Ref(&scene.Find("b"))] { return inner.Get(); };
    Recorder& copy = Copy(scene.Find("a")).Need<Recorder>();
    CHECK(copy.others[0] == copy.object().Child(0));
    CHECK(copy.told() == copy.object().Child(0));
}

TEST_CASE("tasks are cut off before Disabled is called") {
    RecorderScene scene("a");
    TaskHandle waits = scene["a"].Start(scene["a"].Wait(1));
    // It starts as true, so the check also fails if Disabled never comes.
    bool ran = true;
    Recorder::when["a.Disabled"] = [&] { ran = waits.IsRunning(); };
    scene.Find("a").Hide();
    CHECK_FALSE(ran);
}
