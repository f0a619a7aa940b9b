/*
 * Runs small scenes for a stretch of time and checks where bodies end up when they fall, are
 * steered, copied or destroyed. Witness gathers contacts into one string and Rudder sets a
 * velocity in each physics step, so the tests can read the outcome from fields afterwards.
 * SceneTest loads the scene from text and drives its frames.
 */
#include "engine/physics/body.h"
#include "scene_test.h"

namespace {

/// Notes whom it met.
struct Witness : Component {
    std::string met;
    void TriggerEntered(Object& other) override { met += "through " + other.name + " "; }
    void CollisionEntered(Object& other) override { met += "onto " + other.name + " "; }
    SCENE_VALUES(Witness, Component)
};

/// Steers its body just before each step.
struct Rudder : Component {
    int steps = 0;
    void PhysicsStep() override {
        Need<Body>().Velocity({100, 0});
        steps++;
    }
    SCENE_VALUES(Rudder, Component)
};

}  // namespace
COMPONENT(Witness)
COMPONENT(Rudder)

TEST_CASE("a coin falls through a trigger onto the floor, and stays when its body is taken away") {
    SceneTest test(R"({ "objects": [
        { "name": "coin", "at": [0, 500, 7], "Body": {}, "Collider": { "radius": 20 }, "Witness": {} },
        { "name": "opening", "at": [0, 250, 0], "Collider": { "size": [300, 10], "trigger": true } },
        { "name": "floor", "at": [0, -50, 0], "scale": [2, 1, 1], "Collider": { "size": [200, 100] } } ] })");
    Object& coin = test.Find("coin");
    test.Run(3);
    CHECK(test.Find<Witness>("coin").met == "through opening onto floor ");
    // The floor's centre is at -50 and it is 100 high, so its top is at 0 and the coin's centre
    // rests one radius above it, at 20.
    CHECK(coin.Position().y == doctest::Approx(20).epsilon(0.1));
    CHECK(coin.Position().z == 7);

    // The scale doubles the floor's 200 to 400, so it reaches to x = 200; unstretched it would end
    // at 100.
    coin.Position({150, 300, 7});  // still above the stretched floor
    test.Run(0.25f);
    CHECK(coin.Need<Body>().Velocity().y < -100);
    // Destroy takes effect with the frame, so one frame passes before the height is noted.
    Destroy(&coin.Need<Body>());
    test.Frame();
    float height = coin.Position().y;
    test.Run(1);
    CHECK(coin.Position().y == height);
    CHECK(test.log.empty());
}

TEST_CASE("what PhysicsStep asks for holds in the same step") {
    SceneTest test(
        R"({ "objects": [ { "name": "boat", "at": [0, 0, 0], "Body": { "falls": false }, "Collider": {}, "Rudder": {} } ] })");
    while (!test.Find<Rudder>("boat").steps) test.Frame();
    // One step of 0.02 s at 100 a second makes 2; a velocity that only counted from the next step
    // on would leave x at 0.
    CHECK(test.Find("boat").Position().x == doctest::Approx(2));
}

TEST_CASE("a scene's bodies go with it") {
    const char* scene =
        R"({ "objects": [ { "name": "ball", "at": [0, 0, 0], "Body": { "falls": false }, "Collider": {} } ] })";
    SceneTest test(scene);
    test.Load("next", scene);
    test.Run(1);
    CHECK(test.Find("ball").Position() == Vec3(0, 0, 0));  // nothing is left that would push it away
}

TEST_CASE("a copy of what moves has a body of its own") {
    SceneTest test(R"({ "objects": [
        { "name": "coin", "at": [0, 500, 0], "Body": {}, "Collider": { "radius": 20 } },
        { "name": "shelf", "at": [0, 50, 0], "Collider": { "size": [100, 100] } } ] })");
    test.Run(0.2f);
    Object &coin = test.Find("coin"), &second = Copy(coin), &otherShelf = Copy(test.Find("shelf"));
    second.Position({300, 400, 0});
    otherShelf.Position({300, 50, 0});
    test.Run(3);
    // The shelf's top is at 50 + 50 = 100, and the radius of 20 puts a resting coin at 120.
    CHECK(coin.Position().y == doctest::Approx(120).epsilon(0.05));
    CHECK(second.Position().y == doctest::Approx(120).epsilon(0.05));

    Destroy(&second);
    Destroy(&otherShelf);
    // Dropped once more, the coin shows that destroying the copies left its own body and the first
    // shelf's collider in place.
    coin.Position({0, 400, 0});
    test.Run(3);
    CHECK(coin.Position().y == doctest::Approx(120).epsilon(0.05));
}

TEST_CASE("what pops up out of nothing falls, too") {
    SceneTest test(R"({ "objects": [
        { "name": "coin", "at": [0, 500, 0], "scale": 0, "Body": {}, "Collider": { "radius": 20 } },
        { "name": "box", "at": [300, 500, 0], "scale": 0, "Body": {}, "Collider": {} } ] })");
    test.Run(0.5f);
    CHECK(test.Find("coin").Position().y < 450);
    CHECK(test.Find("box").Position().y < 450);
}
