/*
 * Checks how Pool lends out copies of templates and takes them back. A Loan holds the object
 * together with a number; since objects are used again, the number tells the present loan from an
 * earlier one of the same object.
 */
#include "recorder.h"

static void GiveRecorder(const std::string& name) {
    SceneFile::GiveTemplate(name, R"({ "name": ")" + name + R"(", "at": [1, 2], "angles": 30, "Recorder": {} })");
}

TEST_CASE("taking gives an active object at the template's place; the rest is as it was left") {
    RecorderScene scene("a");
    GiveRecorder("card");
    Recorder::Calls();
    CHECK(!Pool::Take("nothing"));

    Loan first = Pool::Take("card");
    CHECK(Recorder::Calls() == "card(Clone).Created card(Clone).Enabled");
    first->Parent(&scene.Find("a"));
    first->Position({5, 5});
    first->LocalAngles({0, 0, 90});
    first->Scale(3);
    Pool::Return(first);
    CHECK(!first->IsActive());
    CHECK(first->Parent() == nullptr);
    Pool::Return(first);  // twice does no harm

    Loan second = Pool::Take("card");
    CHECK(second.object == first.object);
    CHECK(second->IsActive());
    CHECK(second->Position() == Vec3(1, 2));
    CHECK(second->Angles() == Vec3(0, 0, 30));
    // Take sets place and angles back to the template's, but the scale of 3 stays from the last
    // loan.
    CHECK(second->Scale() == Vec3(3, 3, 3));
    Pool::Return(first);  // lent out anew meanwhile
    CHECK(second->IsActive());
    // The only card is lent out, so a new one is made.
    CHECK(Pool::Take("card").object != second.object);

    // Returning a loan whose object is gone, or an empty loan, does nothing.
    DestroyNow(&*second);
    Pool::Return(second);
    Pool::Return({});

    Loan third = Pool::Take("card");
    Destroy(&*third);
    Pool::Return(third);  // goes anyway
    CHECK(Pool::Take("card").object != third.object);
    scene.LoadObjects("next", "b");
    CHECK(Scenes::Roots().size() == 1);
}

TEST_CASE("what hides itself in Created is shown until it stays shown") {
    RecorderScene scene("a");
    GiveRecorder("card");
    // Created comes once only, so Take can show the card again without it being hidden anew.
    Recorder::when["card(Clone).Created"] = [&] { Scenes::Find("card(Clone)")->Hide(); };
    CHECK(Pool::Take("card")->IsActive());
    CHECK(scene.log == "");
}

TEST_CASE("a component can note its own loan when it is enabled") {
    RecorderScene scene("a");
    GiveRecorder("card");
    Loan noted;
    // Enabled comes inside Take, before the caller has the loan; LoanOf must know its number by
    // then.
    Recorder::when["card(Clone).Enabled"] = [&] { noted = Pool::LoanOf(*Scenes::Find("card(Clone)")); };
    for (int i = 0; i < 2; i++) {
        Loan loan = Pool::Take("card");
        CHECK(noted.number == loan.number);
        Pool::Return(noted);
        CHECK(!loan->IsActive());
        CHECK(!Pool::LoanOf(*loan));
    }
}

TEST_CASE("a template saved hidden whose component hides itself in Created is reported") {
    SceneTest scene(R"({ "objects": [ { "name": "h", "active": false, "Recorder": {} } ] })");
    // Saved hidden, h gets its Created from the first Show, and the hook undoes that Show.
    Recorder::when["h.Created"] = [&] { scene.Find("h").Hide(); };
    scene.Find("h").Show();
    CHECK(scene.log == "'h' was hidden from the start, but Recorder hides it in Created: save it active\n");
    // The hook is static but refers to this test's scene, so it must not outlive it.
    Recorder::when.clear();
}
