#include "witness.h"

COMPONENT(Witness)

TEST_CASE("a scene is created, then enabled, then started, each in the order of the file") {
    WitnessScene scene("a(b c-) d");
    CHECK(Witness::Calls() == "a.Created b.Created d.Created a.Enabled b.Enabled d.Enabled a.Started b.Started d.Started");
    scene["c"].object().Show();
    CHECK(Witness::Calls() == "c.Created c.Enabled");
    scene.Frame();
    CHECK(Witness::Calls() == "c.Started");
}

TEST_CASE("hiding and showing, also in the middle of the calls") {
    struct {
        const char* what;
        std::string when, show, hide;    // `hide` is hidden at that call; `show` is shown again
        const char* calls;
    } cases[] = {
        {"plainly", "", "", "", "a.Created b.Created c.Created a.Enabled b.Enabled c.Enabled a.Started b.Started c.Started"},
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
        WitnessScene scene("x");
        Witness::Calls();
        if (!c.when.empty()) Witness::when[c.when] = [&] {
            Witness::when.erase(std::string(c.when));
            scene.Find(c.hide).Hide();
            if (!c.show.empty()) scene.Find(c.show).Show();
        };
        scene.LoadObjects("next", "a(b(c))");
        CHECK(Witness::Calls() == std::string("x.Disabled x.Destroyed ") + c.calls);
    }
}

TEST_CASE("what was dropped comes at the next showing; hiding what is hidden calls nothing") {
    WitnessScene scene("a(b)");
    Witness::Calls();
    Object& a = scene.Find("a");
    a.Hide();
    a.Hide();
    CHECK(Witness::Calls() == "a.Disabled b.Disabled");
    scene.Find("b").Hide();
    a.Show();
    CHECK(Witness::Calls() == "a.Enabled");
    scene.Find("b").Show();
    CHECK(Witness::Calls() == "b.Enabled");
    scene.Frame();
    CHECK(Witness::Calls() == "");

    // Shown inside `Disabled`: the one below still hears of both changes.
    Witness::when["a.Disabled"] = [&] { a.Show(); };
    a.Hide();
    CHECK(Witness::Calls() == "a.Disabled a.Enabled b.Disabled b.Enabled");
    CHECK(a.IsActive());
}

TEST_CASE("a component can be switched off alone") {
    WitnessScene scene("a(b)");
    scene["a"].everyFrame = true;
    scene["a"].Start(scene["a"].Wait(0.1f));
    Witness::Calls();
    scene["a"].SwitchOn(false);
    scene.Run(0.2f);
    CHECK(Witness::Calls() == "a.Disabled a.Waited");
    CHECK(scene.Find("a").IsActive());
    scene["a"].SwitchOn(true);
    CHECK(Witness::Calls() == "a.Enabled");
}

TEST_CASE("what is made in code is created in the statement and started later, before its first frame call") {
    WitnessScene scene("a");
    Witness::Calls();
    Witness::when["a.EveryFrame"] = [&] {
        Witness::when.clear();
        MakeObject("n").Add<Witness>().everyFrame = true;
        Witness::calls += "made ";
    };
    scene["a"].everyFrame = true;
    scene.Frame(2);
    CHECK(Witness::Calls() == "a.EveryFrame n.Created n.Enabled made a.LateFrame "
                              "n.Started a.EveryFrame n.EveryFrame a.LateFrame n.LateFrame");

    // What is made while others start, starts with them.
    Witness::when["s.Started"] = [&] { MakeObject("t").Add<Witness>(); };
    scene["a"].everyFrame = scene["n"].everyFrame = false;
    MakeObject("s").Add<Witness>();
    scene.Frame();
    CHECK(Witness::Calls() == "s.Created s.Enabled s.Started t.Created t.Enabled t.Started");
}

TEST_CASE("Started and EveryFrame go in scene order, wherever things were made") {
    WitnessScene scene("a b");
    Witness::Calls();
    Object& last = MakeObject("z");
    last.Add<Witness>().everyFrame = true;
    MakeObject("y", &scene.Find("a")).Add<Witness>().everyFrame = true;
    scene["b"].everyFrame = true;
    Witness::Calls();
    scene.Frame();
    CHECK(Witness::Calls() == "y.Started z.Started y.EveryFrame b.EveryFrame z.EveryFrame y.LateFrame b.LateFrame z.LateFrame");
    last.ToBack();
    scene.Frame();
    CHECK(Witness::Calls() == "z.EveryFrame y.EveryFrame b.EveryFrame z.LateFrame y.LateFrame b.LateFrame");
}

TEST_CASE("an exception ends one call alone") {
    WitnessScene scene("a b");
    Witness::Calls();
    Witness::when["a.EveryFrame"] = [&] { scene["b"].other->Hide(); };
    scene["a"].everyFrame = scene["b"].everyFrame = true;
    scene.Frame();
    CHECK(Witness::Calls() == "a.EveryFrame b.EveryFrame a.LateFrame b.LateFrame");
    CHECK(scene.log == "Witness 'a': Object was never set\n");
}

TEST_CASE("moving under a hidden parent disables") {
    WitnessScene scene("a b-");
    Witness::Calls();
    scene.Find("a").Parent(&scene.Find("b"));
    CHECK(Witness::Calls() == "a.Disabled");
    scene.Find("a").Parent(nullptr);
    CHECK(Witness::Calls() == "a.Enabled");
    CHECK_THROWS(scene.Find("a").Parent(&scene.Find("a")));
}

// ---- destroying

TEST_CASE("three ways to destroy") {
    WitnessScene scene("a(b) c d");
    Witness::Calls();
    Ref<Object> a = &scene.Find("a"), b = &scene.Find("b"), c = &scene.Find("c"), d = &scene.Find("d");
    Witness::when["b.Destroyed"] = [&] { Witness::calls += a->name + b->name + " "; };    // good among what goes together

    Destroy(a.Get());
    CHECK(Scenes::Roots().size() == 3);
    CHECK(Scenes::Find("b") == b.Get());
    scene.Frame();
    CHECK(Witness::Calls() == "a.Disabled b.Disabled a.Destroyed b.Destroyed ab");
    CHECK(!a);
    CHECK(!b);

    DestroyNow(c.Get());
    CHECK(Witness::Calls() == "c.Disabled c.Destroyed");
    CHECK(Scenes::Roots().size() == 1);
    CHECK(!c);
    CHECK_THROWS_WITH_AS(c->Show(), "Object 'c' was destroyed", MissingReference);

    DestroyAfter(d.Get(), 0.5f);
    scene.Frame(31);
    CHECK(d);
    scene.Frame();
    CHECK(!d);
}

TEST_CASE("what is made below something that goes, or moved there, goes with it") {
    WitnessScene scene("a b c");
    Witness::Calls();
    Witness::when["a.Disabled"] = [&] {
        MakeObject("n", &scene.Find("a")).Add<Witness>();
        scene.Find("b").Parent(&scene.Find("a"));
    };
    Witness::when["b.Disabled"] = [&] { scene.Find("b").Parent(nullptr); };    // too late once it goes
    DestroyNow(&scene.Find("a"));
    CHECK(Witness::Calls() == "a.Disabled b.Disabled a.Destroyed b.Destroyed");
    CHECK(Scenes::Roots().size() == 1);
    CHECK(!Scenes::Find("n", Hidden::Included));
}

TEST_CASE("a component can go alone, and makes no calls afterwards") {
    WitnessScene scene("a b");
    Ref<Witness> gone = &scene["a"];
    scene["b"].happens.Add(gone.Get(), [&] { Witness::calls += "heard "; });
    gone->After(0.1f, [&] { Witness::calls += "called "; });
    gone->Start(gone->Wait(0.1f));
    Witness::Calls();
    Destroy(gone.Get());
    CHECK(gone);
    scene["b"].happens.Raise();
    scene.Run(0.2f);
    scene["b"].happens.Raise();
    CHECK(Witness::Calls() == "heard a.Disabled a.Destroyed");
    CHECK(!gone);
    CHECK(scene.Find("a").Components().empty());
}

TEST_CASE("a scene that makes new things while it is destroyed comes to an end") {
    WitnessScene scene("a");
    int made = 0;
    Witness::when["a.Destroyed"] = [&] {
        made++;
        MakeObject("a").Add<Witness>();
    };
    DestroyNow(&scene.Find("a"));
    CHECK(Scenes::Find("a"));       // a new one, in a scene that stays
    scene.LoadObjects("next", "b");
    CHECK(made > 2);
    CHECK(Scenes::Roots().size() == 1);
    CHECK(scene.log.find("again and again") != std::string::npos);
}

TEST_CASE("children may be destroyed or moved while one walks them") {
    WitnessScene scene("a(b c d) e");
    int met = 0;
    for (Object* child : scene.Find("a").Children()) {
        met++;
        met % 2 ? DestroyNow(child) : child->Parent(&scene.Find("e"));
    }
    CHECK(met == 3);
    CHECK(scene.Find("a").Children().empty());
    CHECK(scene.Find("e").Children().size() == 1);
}

// ---- copies

TEST_CASE("a copy takes the present state, with its own references, events and tasks") {
    WitnessScene scene("a(b(c) d-) o");
    Witness& a = scene["a"];
    a.other = &scene.Find("c");
    a.others = {&scene.Find("b"), &scene.Find("o")};
    a.friendly = &scene["d"];
    a.told = [inner = Ref(&scene.Find("c"))] { return inner.Get(); };
    a.happens.Add(&a, [] { Witness::calls += "heard "; });
    a.Start(a.Wait(0.1f));
    Destroy(&scene.Find("b"));
    Witness::Calls();

    Object& copy = Copy(a.object());
    CHECK(Witness::Calls() == "a(Clone).Created a(Clone).Enabled");
    CHECK(copy.name == "a(Clone)");
    CHECK(copy.Parent() == nullptr);
    REQUIRE(copy.Children().size() == 1);             // without the one that is to be destroyed
    Witness& copied = copy.Need<Witness>();
    CHECK(copied.friendly == copy.Child("d")->Get<Witness>());
    CHECK(copied.others[1] == &scene.Find("o"));      // outside of the tree: the same
    copied.happens.Raise();
    scene.Run(0.2f);
    CHECK(Witness::Calls() == "a(Clone).Started b.Disabled c.Disabled b.Destroyed c.Destroyed a.Waited");
    CHECK(!copied.other);

    Object& again = Copy(scene.Find("o"), &scene.Find("a"));
    CHECK(again.Parent() == &scene.Find("a"));
}

TEST_CASE("copied references find their new targets in lists and functions too") {
    WitnessScene scene("a(b)");
    scene["a"].others = {&scene.Find("b")};
    scene["a"].told = [inner = Ref(&scene.Find("b"))] { return inner.Get(); };
    Witness& copy = Copy(scene.Find("a")).Need<Witness>();
    CHECK(copy.others[0] == copy.object().Child(0));
    CHECK(copy.told() == copy.object().Child(0));
}
