/*
 * Checks the rules by which TxSingleton makes, keeps and replaces services. Four small components
 * differ in their policy and write each step of their life into one shared string. The tests bring
 * them by a scene, by a template or by the first call of instance, and compare who is left and
 * what was told.
 */
#include "../engine/scene_test.h"
#include "app/services.h"

// Each kind of policy, on a component that tells what happens to it.

namespace {
std::string told;

// T is handed on to TxSingleton, so each component below has an instance of its own, while all of
// them write to the same string. A test that compares it has to clear it first.
template <class T> class Teller : public TxSingleton<T> {
    void Began() override { told += "began "; }
    void Started() override { told += "started "; }
    void Ended() override { told += "ended "; }
};
}  // namespace

// Stays when the next scene is loaded, and a second one brought by a scene leaves the first in
// place.
class Lasting : public Teller<Lasting> {
public:
    static constexpr ServicePolicy policy{.object = "The lasting one"};
    SCENE_VALUES(Lasting, Component)
};
// Goes with its scene. Of two in one scene the later one gives way, so "c" keeps the service and
// "d" loses it.
class Dying : public Teller<Dying> {
public:
    static constexpr ServicePolicy policy{.survives = false, .second = ServicePolicy::ItGoes};
    SCENE_VALUES(Dying, Component)
};
// The opposite choice: the later one takes over, so "b" is the instance and not "a".
class Newest : public Teller<Newest> {
public:
    static constexpr ServicePolicy policy{.survives = false, .second = ServicePolicy::ItTakesOver};
    SCENE_VALUES(Newest, Component)
};
class OneOfMany : public Teller<OneOfMany> {
public:
    static constexpr ServicePolicy policy{.object = "The day"};
    SCENE_VALUES(OneOfMany, Component)
};
COMPONENT(Lasting)
COMPONENT(Dying)
COMPONENT(Newest)
COMPONENT(OneOfMany)

TEST_CASE("a scene that brings a lasting service twice changes nothing the second time") {
    const char* scene =
        R"({ "objects": [ { "name": "services", "Lasting": {}, "children": [ { "name": "below" } ] } ] })";
    told.clear();
    SceneTest test(scene);
    Lasting& first = Lasting::instance();
    test.Load("again", scene);
    test.Frame();
    CHECK(&Lasting::instance() == &first);
    // Hidden ones are counted too, so a second service that was merely switched off would be
    // noticed.
    CHECK(Scenes::All<Lasting>(Hidden::Included).size() == 1);
    CHECK(told == "began started ");
}

TEST_CASE("a service that nobody brings is made by the first who asks") {
    told.clear();
    SceneTest test;
    CHECK_FALSE(Dying::IfThere());
    CHECK(Lasting::instance().object().name == "The lasting one");
    CHECK(Dying::instance().object().name == "(singleton) Dying");
    // One "began " for each of the two services made here. Neither has "started ", since no frame
    // has run yet.
    CHECK(told == "began began ");

    Lasting& lasting = Lasting::instance();
    test.Load("next", R"({ "objects": [] })");
    CHECK(Lasting::IfThere() == &lasting);
    CHECK_FALSE(Dying::IfThere());
    CHECK(&Dying::instance() == Scenes::First<Dying>());
}

TEST_CASE("a service that has a template comes with all that belongs to it") {
    SceneTest test;
    SceneFile::GiveTemplate("The day", R"({ "Lasting": {}, "OneOfMany": {}, "children": [ { "name": "below" } ] })");
    CHECK(OneOfMany::instance().object().Child("below"));
    // The template carries both services on one object. Asking for OneOfMany has therefore brought
    // Lasting as well, and none is made under the name "The lasting one".
    CHECK(Lasting::instance().object().name == "The day");
    CHECK(Scenes::All<OneOfMany>().size() == 1);
}

TEST_CASE("who asks before its turn gets the one of the scene") {
    told.clear();
    SceneTest test(R"({ "objects": [ { "name": "a", "Newest": {} }, { "name": "b", "Newest": {} },
                                     { "name": "c", "Dying": {} }, { "name": "d", "Dying": {} } ] })");
    CHECK(Newest::instance().object().name == "b");
    CHECK(Dying::instance().object().name == "c");
    CHECK(test.Find("d").Get<Dying>() == nullptr);
}
