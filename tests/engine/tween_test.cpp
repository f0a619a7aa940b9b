/*
 * Runs tweens in a small scene and compares positions, scales, angles and alpha with figures
 * worked out by hand. A case makes a SceneTest, starts tweens from a at x 100 and y 50, and lets
 * simulated time pass before it looks. Callbacks write into local variables, which show whether
 * and in what order they were called. A tween that names no time takes one second.
 */
#include "engine/drawing/sprite.h"
#include "engine/tweens/tween.h"
#include "scene_test.h"

namespace {
const char* scene = R"({ "objects": [
    { "name": "a", "at": [100, 50, 0], "Sprite": {} }, { "name": "b", "children": [ { "name": "c" } ] } ] })";
}

TEST_CASE("a tween ends with a wait of equal length and writes exactly the end") {
    SceneTest test(scene);
    Object& a = test.Find("a");
    float atEnd = 0;
    bool ended = false;
    Tween(MoveXTo(a, 200.1f), {.time = 0.3f, .onEnd = [&] { ended = true; }});
    // Begun after the tween and just as long, this wait has to find onEnd already called;
    // otherwise it notes -1 and the check of atEnd fails.
    a.Need<Sprite>().After(0.3f, [&] { atEnd = ended ? a.Position().x : -1; });
    // Half of 0.3 s is three quarters of the way in quadratic out, about x 175, hence the bounds
    // 150 and 200.
    test.Run(0.15f);
    CHECK(a.Position().x > 150);  // quadratic out: fast first
    CHECK(a.Position().x < 200);
    test.Run(0.25f);
    CHECK(atEnd == 200.1f);
    CHECK(a.Position().y == 50);
}

TEST_CASE("where a tween stands after its legs") {
    // A leg takes a second and covers 10 units. Without restart every second leg runs back, so 1.5
    // s end at 110 - 5 = 105; with restart each leg begins at 100, so 2.25 s end at 102.5.
    struct {
        int loops;
        bool restart;
        float time, x;
    } cases[] = {
        {1, false, 1, 110}, {2, false, 2, 100},     {5, false, 5, 110},
        {3, true, 3, 110},  {-1, false, 1.5f, 105}, {-1, true, 2.25f, 102.5f},
    };
    for (auto& c : cases) {
        CAPTURE(c.loops);
        CAPTURE(c.restart);
        SceneTest test(scene);
        Tween(MoveBy(test.Find("a"), {10, 0, 0}), {.ease = Ease::Linear, .loops = c.loops, .restart = c.restart});
        test.Run(c.time);
        CHECK(test.Find("a").Position().x == doctest::Approx(c.x).epsilon(0.002));
    }
}

TEST_CASE("coming from somewhere is seen at once, also before a delay") {
    SceneTest test(scene);
    Object& a = test.Find("a");
    // Reversed turns the move round: it starts at 100 - 500 = -400 and ends where a stood when the
    // tween was made.
    Tween(MoveBy(a, {-500, 0, 0}).Reversed(), {.delay = 1});
    CHECK(a.Position().x == -400);
    a.Position({7, 0, 0});  // does not move where it comes back to
    test.Run(2.1f);
    CHECK(a.Position().x == 100);

    Tween(ScaleTo(a, 1).From(0), {.delay = 1});
    CHECK(a.Scale().x == 0);
}

TEST_CASE("two tweens on one value run side by side; where replacing is on, the later one takes over what it writes") {
    for (bool replacing : {false, true}) {
        CAPTURE(replacing);
        SceneTest test(scene);
        if (replacing) Tweens::ReplaceInScene();
        Object& a = test.Find("a");
        bool ended = false;
        Tween(MoveTo(a, {300, 150, 0}), {.time = 2, .onEnd = [&] { ended = true; }});
        test.Run(0.5f);
        // Both write x from here on. This one ends at 1 s; the first goes on to 2 s and brings x
        // to 300, unless it has lost x and keeps only y.
        Tween(MoveXTo(a, 0), {.time = 0.5f});
        test.Run(0.5f);
        CHECK(a.Position().x == 0);
        test.Run(1.1f);
        CHECK(a.Position().x == (replacing ? 0 : 300));
        CHECK(a.Position().y == 150);  // still the first one's
        CHECK(ended);

        ended = false;
        // This pair writes nothing but x, so under replacing nothing of the first is left, unlike
        // above, where y kept it going to its onEnd.
        Tween(MoveXTo(a, 50), {.onEnd = [&] { ended = true; }});
        Tween(MoveXTo(a, 60), {.time = 0.5f});
        test.Run(1.1f);
        CHECK(ended == !replacing);  // nothing left to write: ended where it was, silently
    }
}

TEST_CASE("completing writes the last value now, also in a delay and over a frozen game") {
    SceneTest test(scene);
    Object& a = test.Find("a");
    int calls = 0;
    auto count = [&] { calls++; };
    Clock::Scale(0);
    // An id of 0 differs from having none: Complete(0) leaves the tween on y alone.
    Tween(MoveXTo(a, 1), {.delay = 5, .loops = 2, .id = 0, .onEnd = count});
    Tween(MoveYTo(a, 1), {.delay = 5, .onEnd = count});
    // Without a last loop there is no last value to write, so CompleteAll leaves this one running.
    Tween(TurnBy(a, 360), {.loops = -1});
    Tweens::Complete(0);
    CHECK(a.Position() == Vec3(100, 50, 0));  // there and back: home
    CHECK(calls == 1);
    Tweens::CompleteAll();
    CHECK(a.Position() == Vec3(100, 1, 0));
    CHECK(calls == 1);
    Clock::Scale(1);
    test.Run(0.5f);
    CHECK(a.LocalAngles().z > 0);  // the endless one runs on
    Tweens::StopAll();
    float angle = a.LocalAngles().z;
    test.Run(0.5f);
    CHECK(a.LocalAngles().z == angle);
}

TEST_CASE("an object's tweens are those of its components, too") {
    SceneTest test(scene);
    Object& a = test.Find("a");
    Sprite& picture = a.Need<Sprite>();
    Tween(FadeTo(picture, 0));
    CHECK(Tweens::IsTweened(a));
    CHECK_FALSE(Tweens::IsTweened(test.Find("b")));
    Tweens::Complete(a);
    CHECK(picture.Alpha() == 0);

    Tween(FadeTo(picture, 1));
    Tween(MoveXTo(a, 200));
    Tweens::Stop(picture);
    CHECK(Tweens::IsTweened(a));  // it still moves
    Tweens::Stop(a);
    CHECK_FALSE(Tweens::IsTweened(a));
}

TEST_CASE("a sequence goes leg by leg, with pauses and calls, and begins anew when it is endless") {
    SceneTest test(scene);
    Object& a = test.Find("a");
    std::string told;
    // One round lasts 2 s: move to 1 s, pause to 1.5 s, call, last leg to 2 s. The runs stop at
    // 1.25 s in the pause, at 1.99 s just before the leg's end, and at 2.5 s, where the new round
    // stands at 100 + 100 * 0.75 = 175.
    Sequence({{MoveXTo(a, 200), {.time = 1}},
              Leg::Pause(0.5f),
              [&] { told += "call "; },
              {{MoveXTo(a, 0), TurnTo(a, 90)}, {.time = 0.5f, .onEnd = [&] { told += "leg "; }}}},
             {.loops = -1, .onStart = [&] { told += "start "; }});
    test.Run(1.25f);
    CHECK(a.Position().x == 200);
    CHECK(told == "start ");
    test.Run(0.74f);
    CHECK(told == "start call ");
    test.Run(0.51f);
    CHECK(told == "start call leg start ");
    CHECK(a.Position().x == doctest::Approx(175).epsilon(0.02));  // from 100 again, half a second on
}

TEST_CASE("a tween ends silently with its target; a kept one can be played again") {
    SceneTest test(scene);
    bool ended = false;
    TweenHandle lost = Tween(MoveXTo(test.Find("c"), 9), {.onEnd = [&] { ended = true; }});
    Destroy(&test.Find("b"));
    test.Run(2);
    CHECK(!ended);
    CHECK(lost.IsDone());
    CHECK(test.log.empty());

    Object& a = test.Find("a");
    // Kept, the tween outlives its end: Rewind writes the starting 50 back at once and Play runs
    // it again.
    TweenHandle key = Tween(MoveYTo(a, 0), {.time = 0.5f, .keep = true});
    for (int i = 0; i < 2; i++) {
        test.Run(0.6f);
        CHECK(a.Position().y == 0);
        key.Rewind();
        CHECK(a.Position().y == 50);
        key.Play();
    }
}

TEST_CASE("a tween ends silently with its target, also when a callback destroys it or somebody asks first") {
    SceneTest test(scene);
    bool ended = false;
    auto end = [&] { ended = true; };
    Object& b = test.Find("b");
    TweenHandle asked = Tween(MoveXTo(test.Find("c"), 9), {.onEnd = end});
    // The target goes during its own tween's start and takes its child c along, so both tweens
    // lose theirs.
    Tween(MoveXTo(b, 9), {.onStart = [&b] { DestroyNow(&b); }, .onEnd = end});
    test.Frame();
    CHECK(asked.IsDone());
    test.Run(2);
    CHECK(!ended);
    CHECK(test.log.empty());
}

TEST_CASE("what a callback throws ends the callback, what a setter throws the tween") {
    SceneTest test(scene);
    Object& a = test.Find("a");
    auto fail = [] { throw std::runtime_error("no"); };
    int calls = 0;
    // Both callbacks throw and x still reaches 9; with the single throw of the setter below that
    // makes three lines in the log.
    Tween(MoveXTo(a, 9), {.onStart = fail, .onEnd = fail});
    Tween(ValueTo(
        a.Need<Sprite>(), [] { return 0.f; }, [&](float) { calls++, fail(); }, 1));
    Tween(MoveYTo(a, 9));
    test.Run(1);
    CHECK(a.Position() == Vec3(9, 9, 0));
    CHECK(calls == 1);
    CHECK(test.log == ": no\n: no\n: no\n");
}

TEST_CASE("only what runs is replaced, and only what writes something") {
    SceneTest test(scene);
    Tweens::ReplaceInScene();
    Object& a = test.Find("a");
    bool called = false;
    Sequence({Leg::Pause(0.5f), [&] { called = true; }});
    // Ended after 0.25 s, it no longer runs when the next tween takes x, so it can still rewind to
    // 100.
    TweenHandle kept = Tween(MoveXTo(a, 0), {.time = 0.25f, .keep = true});
    test.Run(0.3f);
    Tween(MoveXTo(a, 50), {.time = 0.5f});
    test.Run(0.6f);
    CHECK(called);
    CHECK(a.Position().x == 50);
    kept.Rewind();
    CHECK(a.Position().x == 100);
}

TEST_CASE("easings begin at 0, end at 1, and go their own way between") {
    // half is the value at 0.5: QuadOut gives 1 - 0.5 * 0.5 = 0.75. BackOut with 0 is a plain
    // cubic out, 1 - 0.125 = 0.875.
    struct {
        Ease ease;
        float half;
    } cases[] = {
        {Ease::Linear, 0.5f},         {Ease::QuadOut, 0.75f},       {Ease::CubicIn, 0.125f},    {Ease::SineInOut, 0.5f},
        {{Ease::BackOut, 0}, 0.875f}, {Ease::BounceOut, 0.765625f}, {Ease::ElasticInOut, 0.5f},
    };
    for (auto& c : cases) {
        CAPTURE(c.ease.kind);
        CHECK(c.ease.At(0) == doctest::Approx(0));
        CHECK(c.ease.At(0.5f) == doctest::Approx(c.half));
        CHECK(c.ease.At(1) == doctest::Approx(1));
    }
}
