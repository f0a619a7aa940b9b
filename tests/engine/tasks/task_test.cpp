/*
 * Checks how tasks, which are coroutines owned by a component, start, wait, end, fail and are cut
 * off. The workers' tasks add words to one shared string as they run; a test starts some, runs
 * frames and compares the string, so it shows both the frame and the order in which things
 * happened. Reading it empties it, so each comparison covers only what came since the last.
 */
#include "../scene/recorder.h"

namespace {
std::string told;
std::string Told() { return std::exchange(told, ""); }
}  // namespace

/// Tasks that tell how they run.
class Worker : public Component {
public:
    Signal signal;
    TaskHandle inner;
    bool flag = false;

    Task Say(std::string what, int frames) {
        told += what + "< ";
        for (int i = 0; i < frames; i++) co_await NextFrame();
        told += what + "> ";
    }
    TaskOf<int> Double(int value) {
        co_await NextFrame();
        co_return value * 2;
    }
    // Takes two frames in all: Say waits for one and Double for another, so "a> " comes after the
    // first and "4 " after the second.
    Task Nested() {
        co_await Say("a", 1);
        int four = co_await Double(2);
        told += std::to_string(four) + " ";
    }
    // The handle is read when this starts, so inner has to be set before. The name is taken by
    // value, as in the other tasks, because a coroutine keeps its own copy of it across waits,
    // while a reference to a temporary would dangle.
    Task After(Ref<Worker> other, std::string name) {
        co_await other->inner;
        told += name + " ";
    }
    Task ForSignal() {
        co_await signal;
        told += "signal ";
    }
    Task ForFlag() {
        co_await Until([this] { return flag; });
        told += "flag ";
    }
    Task ForSeconds(float seconds, std::string name) {
        co_await Seconds(seconds);
        told += name + " ";
    }
    Task ForEndOfFrame(int times) {
        while (times-- > 0) {
            co_await EndOfFrame();
            told += "end ";
        }
    }
    // Hiding does not break off the step that is running. The task goes on to its first real wait,
    // and only there is it cut off.
    Task HidesItself() {
        object().Hide();
        told += "hidden ";
        co_await Say("in", 0);  // no wait: still the same step
        co_await NextFrame();
        told += "never ";
    }
    Task HidesItselfAndEnds() {
        object().Hide();
        co_return;
    }
    // Awaits the view's task directly instead of starting it on the view. So it belongs to the
    // waiter's owner and goes on when the view is hidden.
    Task AwaitsHiding(Ref<Worker> view) {
        co_await view->Hides();
        told += "over ";
    }
    Task Hides() {
        co_await NextFrame();
        object().Hide();
        co_await NextFrame();
        told += "view ";
    }
    Task Fails(int frames) {
        for (int i = 0; i < frames; i++) co_await NextFrame();
        throw std::runtime_error("failed");
    }
    Task AwaitsFailure(Ref<Worker> other) {
        co_await other->inner;
        told += "never ";
    }
    Task CatchesFailure(bool nested) {
        try {
            if (nested) co_await Fails(1);
            else co_await inner;
        } catch (const std::runtime_error& error) {
            told += "caught ";
        }
    }
    // Starts its successor from its own last step, so each number comes one frame after the one
    // before.
    Task Again(int times) {
        told += std::to_string(times) + " ";
        co_await NextFrame();
        if (times > 1) Start(Again(times - 1));
    }
    // If each await left something on the stack, a million of them in one step would overflow it.
    Task Loops() {
        for (int i = 0; i < 1'000'000; i++) co_await Nothing();
        told += "million ";
    }
    Task Nothing() { co_return; }

private:
    SCENE_VALUES(Worker, Component, Nested)
};
COMPONENT(Worker)

static Task Aside(Ref<Object> object, std::string what) {
    co_await NextFrame();
    told += what + object->name + " ";
}

struct TaskScene : SceneTest {
    TaskScene() : SceneTest(R"({ "objects": [ { "name": "a", "Worker": {} }, { "name": "b", "Worker": {} } ] })") {
        // Drops what an earlier test may have left in the shared string.
        Told();
    }
    // Members are initialized after the base class, so the scene is already loaded when these are
    // looked up.
    Worker &a = Find<Worker>("a"), &b = Find<Worker>("b");
};

TEST_CASE("a task runs at once up to its first wait; nested ones belong to it") {
    TaskScene scene;
    TaskHandle task = scene.a.Start(scene.a.Nested());
    CHECK(Told() == "a< ");
    scene.Frame();
    CHECK(Told() == "a> ");
    scene.Frame();
    CHECK(Told() == "4 ");
    CHECK(!task.IsRunning());
    scene.a.Start(Aside(&scene.Find("b"), "aside"));
    scene.Frame();
    CHECK(Told() == "asideb ");
    scene.a.Start(scene.a.Loops());
    CHECK(Told() == "million ");
    CHECK(CallOperation(scene.a, "Nested"));  // an operation that is a task is started
    CHECK(Told() == "a< ");
}

TEST_CASE("waits end in the order of their times, none in the frame in which it began") {
    TaskScene scene;
    scene.a.Start(scene.a.ForSeconds(0.3f, "third"));
    scene.a.Component::After(0.2f, [&] { told += "second "; });
    scene.b.Start(scene.b.ForSeconds(0.1f, "first"));
    // Zero seconds still means a wait: it ends in the next frame, not at once.
    scene.a.Start(scene.a.ForSeconds(0, "none"));
    CHECK(Told() == "");
    scene.Frame();
    CHECK(Told() == "none ");
    // One frame is now 100 / 64, about 1.56 seconds, and passes all three times. They must still
    // end by time, although they were started in another order.
    Clock::Scale(100);  // all in one frame
    scene.Frame();
    CHECK(Told() == "first second third ");
    Clock::Scale(1);

    // 0.5 * 64 = 32 frames: nothing after 31, done with the next.
    scene.a.Start(scene.a.ForSeconds(0.5f, "half"));  // exact to the frame
    scene.Frame(31);
    CHECK(Told() == "");
    scene.Frame();
    CHECK(Told() == "half ");
}

TEST_CASE("a wait for the end of the frame that begins there ends with the next one") {
    TaskScene scene;
    // The second wait begins at the end of the first frame. If it ended there too, both words
    // would come at once.
    scene.a.Start(scene.a.ForEndOfFrame(2));
    scene.Frame();
    CHECK(Told() == "end ");
    scene.Frame();
    CHECK(Told() == "end ");
}

TEST_CASE("conditions and signals are looked at at once, then in each frame") {
    TaskScene scene;
    scene.a.flag = true;
    scene.a.signal.Set();
    scene.a.Start(scene.a.ForFlag());
    scene.a.Start(scene.a.ForSignal());
    CHECK(Told() == "flag signal ");
    std::function<void()> callback = scene.b.signal;
    scene.b.Start(scene.b.ForSignal());
    scene.Frame(3);
    // Only sets the signal; the waiter goes on in the next frame.
    callback();
    CHECK(Told() == "");
    scene.Frame();
    CHECK(Told() == "signal ");
    DestroyNow(&scene.b.object());
    scene.Frame(2);
    callback();  // the waiter is gone

    // The signal of the original was set above, but a copy starts with one that is not.
    Worker& copy = Copy(scene.Find("a")).Need<Worker>();
    CHECK(!copy.signal.IsSet());
}

TEST_CASE("who waits for a task goes on in the moment of its end") {
    TaskScene scene;
    scene.b.inner = scene.b.Start(scene.b.Say("b", 2));
    scene.b.Start(scene.b.Say("c", 2));
    scene.a.Start(scene.a.After(&scene.b, "one"));
    scene.a.Start(scene.a.After(&scene.b, "two"));
    Told();
    // Both "b" and "c" are due in the second frame. The waiters of "b" go on, in the order in
    // which they began to wait, before "c" has its turn.
    scene.Frame(2);
    CHECK(Told() == "b> one two c> ");
    scene.a.Start(scene.a.After(&scene.b, "late"));  // over already: no wait
    CHECK(Told() == "late ");
}

TEST_CASE("a task is cut off when its owner is hidden; nested ones go on with their waiter") {
    TaskScene scene;
    scene.a.Start(scene.a.HidesItself());
    CHECK(Told() == "hidden in< in> ");
    // Showing the object again does not bring the task back.
    scene.a.object().Show();
    scene.Frame(2);
    CHECK(Told() == "");

    scene.b.inner = scene.b.Start(scene.b.HidesItselfAndEnds());  // it reached its end: its waiter goes on
    scene.a.Start(scene.a.After(&scene.b, "ended"));
    CHECK(Told() == "ended ");
    scene.b.object().Show();

    scene.b.inner = scene.b.Start(scene.b.Say("b", 5));  // cut off: its waiter stays suspended
    scene.a.Start(scene.a.After(&scene.b, "never"));
    scene.b.object().Hide();
    scene.b.object().Show();
    // Waiting for a task that was already cut off is no different: no end, no error. Nine frames
    // are more than the five that it would have taken.
    scene.a.Start(scene.a.After(&scene.b, "never"));
    scene.Frame(9);
    CHECK(Told() == "b< ");

    scene.a.Start(scene.a.AwaitsHiding(&scene.b));
    scene.Frame(2);
    CHECK(Told() == "view over ");
    Ref<Worker> view = &scene.b;
    view->object().Show();
    scene.a.Start(scene.a.AwaitsHiding(view));
    DestroyNow(&view->object());  // even when the view is gone: its memory stays
    scene.Frame(4);
    CHECK(Told() == "view over ");
}

TEST_CASE("started on a hidden object a task runs its first step, and goes on if the object is shown by then") {
    TaskScene scene;
    scene.a.object().Hide();
    scene.a.Start(scene.a.Say("a", 1));
    // Too late: Start returned at the first wait, where the task had already ended.
    scene.a.object().Show();
    scene.Frame(3);
    CHECK(Told() == "a< ");
    CHECK(scene.log == "Say was started on 'a', which is hidden, and ends at its first wait\n");
}

TEST_CASE("stopping by operation, by handle and all of a component") {
    TaskScene scene;
    scene.a.StopTask<&Worker::Say>();
    scene.a.Start(scene.a.Say("a", 1));
    scene.a.Start(scene.a.Say("b", 1));
    scene.a.Start(scene.a.ForSeconds(0, "other"));
    scene.b.Start(scene.b.Say("c", 1));
    TaskHandle task = scene.b.Start(scene.b.Say("d", 1));
    // Stops both Say tasks of this component, but neither its other task nor the Say tasks of the
    // other worker.
    scene.a.StopTask<&Worker::Say>();
    task.Stop();
    CHECK(!task.IsRunning());
    Told();
    scene.Frame();
    CHECK(Told() == "other c> ");
    scene.a.Start(scene.a.Say("a", 1));
    scene.a.StopTasks();
    Told();
    scene.a.Start(scene.a.Again(3));
    scene.Frame(5);
    CHECK(Told() == "3 2 1 ");
}

TEST_CASE("an error goes to who waits, and is logged once when nobody takes it over") {
    TaskScene scene;
    struct {
        const char* what;
        std::function<void()> start;
        const char *calls, *log;
    } cases[] = {
        {"alone", [&] { scene.a.Start(scene.a.Fails(1)); }, "", "Worker 'a': failed\n"},
        {"at once", [&] { scene.a.Start(scene.a.Fails(0)); }, "", "Worker 'a': failed\n"},
        {"nested and caught", [&] { scene.a.Start(scene.a.CatchesFailure(true)); }, "caught ", ""},
        {"started and caught",
         [&] {
             scene.a.inner = scene.b.Start(scene.b.Fails(1));
             scene.a.Start(scene.a.CatchesFailure(false));
         },
         "caught ", ""},
        {"started and passed on",
         [&] {
             // The waiter takes the error over and does not catch it, so it is logged once, under
             // the waiter's name and not that of the one that failed.
             scene.b.inner = scene.b.Start(scene.b.Fails(1));
             scene.a.Start(scene.a.AwaitsFailure(&scene.b));
         },
         "", "Worker 'a': failed\n"},
        {"logged before anybody waited",
         [&] {
             // This one fails inside Start, before anybody waits, and is logged there. The later
             // waiter neither goes on nor logs it again.
             scene.b.inner = scene.b.Start(scene.b.Fails(0));
             scene.a.Start(scene.a.AwaitsFailure(&scene.b));
         },
         "", "Worker 'b': failed\n"},
    };
    for (auto& c : cases) {
        CAPTURE(c.what);
        scene.log.clear();
        c.start();
        scene.Frame(2);
        CHECK(Told() == c.calls);
        CHECK(scene.log == c.log);
    }
}

TEST_CASE("delayed calls reach hidden objects, repeat and can be cancelled") {
    TaskScene scene;
    // The base class has to be named, because the worker's own After hides it.
    scene.a.Component::After(0.1f, [&] { told += "once "; });
    // Due at 0.2, 0.7 and 1.2, so three times within 1.3 seconds. The next would be at 1.7, within
    // the second run, if the calls were not cancelled.
    scene.a.Repeat(0.2f, 0.5f, [&] { told += "again "; });
    scene.a.object().Hide();
    scene.Run(1.3f);
    CHECK(Told() == "once again again again ");
    scene.a.CancelCalls();
    scene.Run(1);
    CHECK(Told() == "");
}

TEST_CASE("waits follow the clock of the task's owner") {
    TaskScene scene;
    scene.b.object().RunWithoutTimeScale();
    Clock::Scale(0);
    scene.a.Start(scene.a.ForSeconds(0.5f, "game"));
    scene.b.Start(scene.b.ForSeconds(0.5f, "menu"));
    // Counts frames and not seconds, so it ends even while the scaled clock stands still.
    scene.a.Start(scene.a.Say("frames", 2));
    scene.Run(0.5f);
    CHECK(Told() == "frames< frames> menu ");
    Clock::Scale(2);
    // At twice the speed, 0.25 seconds are the 0.5 that the game's wait needs; none of it passed
    // at scale 0.
    scene.Run(0.25f);
    CHECK(Told() == "game ");
}

TEST_CASE("the list of waiting tasks tells where each one stands") {
    TaskScene scene;
    scene.a.Start(scene.a.Nested());
    // The entry names the outer task and its owner, but the place of the innermost wait. The check
    // stops before the line number, so that moving the code does not break it.
    CHECK(WaitingTasks().starts_with("Nested on 'a' waits for the next frame in Say, task_test.cpp:"));
}
