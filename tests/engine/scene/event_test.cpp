/*
 * Checks Event while its list of handlers changes under it: they are added, removed, throw, or
 * lose their component or the event itself. Strings and counters record which handlers ran, and
 * how often.
 */
#include "recorder.h"

TEST_CASE("handlers come and go while the event is raised") {
    RecorderScene scene("a b");
    Recorder &a = scene["a"], &b = scene["b"];
    Event<int> event;
    std::string heard;
    event.Add(&a, [&](int value) {
        heard += "a" + std::to_string(value);
        event.RemoveAll(&b);
        // Added during the first Raise, this handler is first heard in the second, after "o". b is
        // removed before its turn and never runs.
        if (value == 1) event.Add(&a, [&](int) { heard += "n"; });
    });
    event.Add(&b, [&](int) { heard += "b"; });
    event.Add(nullptr, [&](int) { heard += "o"; });
    event.Raise(1);
    CHECK(heard == "a1o");
    event.Raise(2);
    CHECK(heard == "a1oa2on");
    event.Clear();
    CHECK(!event.HasHandlers());
}

class Listener : public Component {
public:
    int heard = 0;
    void Hear() { heard++; }
    void HearToo() { heard += 10; }

private:
    SCENE_VALUES(Listener, Component)
};
COMPONENT(Listener)

TEST_CASE("the same handler added twice runs twice; removing takes one off; the rest ends with its component") {
    RecorderScene scene("a");
    Listener& listener = scene.Find("a").Add<Listener>();
    auto event = std::make_unique<Event<>>();
    event->Add(&listener, &Listener::Hear);
    event->Add(&listener, &Listener::Hear);
    event->Add(&listener, &Listener::HearToo);
    event->Raise();
    // Twice Hear and once HearToo: 1 + 1 + 10.
    CHECK(listener.heard == 12);
    event->Remove(&listener, &Listener::Hear);
    event->Raise();
    CHECK(listener.heard == 23);
    event->Add(nullptr, [&] { event.reset(); });  // the event may go while it is raised
    event->Add(&listener, &Listener::Hear);
    event->Raise();
    // From 23, the old handlers add 1 + 10, and the Hear added behind the reset still adds 1,
    // though the event is gone by then.
    CHECK(listener.heard == 35);

    Event<> other;
    other.Add(&listener, &Listener::Hear);
    DestroyNow(&listener.object());
    CHECK(!other.HasHandlers());
}

TEST_CASE("a handler that throws ends alone") {
    RecorderScene scene("a b");
    int heard = 0;
    Event<> event;
    event.Add(&scene["a"], [] { throw std::runtime_error("oh"); });
    event.Add(&scene["b"], [&] { heard++; });
    event.Raise();
    CHECK(heard == 1);
    // The log names the handler's owner.
    CHECK(scene.log == "Recorder 'a': oh\n");
}
