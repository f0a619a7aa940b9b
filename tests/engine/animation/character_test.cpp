/*
 * Tests figures made of parts, the state machine that chooses their clips, particles and curves.
 * FlagTest supplies a figure so simple that each place and colour can be worked out by hand. To
 * check a pose, Play chooses the clip, Place sets the time in it, and Look has to draw the scene
 * before At can read a pixel. For the order and timing of clips, Run lets the simulated clock go
 * on instead.
 */
#include "../drawing/picture_test.h"
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/animation/state_machine.h"

/// A post with a flag on its top: two white squares of 40, the flag 40 above the post and hanging on it.
struct FlagTest : PictureTest {
    // `more` is put behind the Character within the same object, so it has to begin with a comma.
    explicit FlagTest(const std::string& more = "")
        : PictureTest(R"({ "name": "post", "Character": { "figure": "post", "clip": "idle" })" + more + " }", "",
                      R"(, { "type": "character", "name": "post", "file": "post.json" })", figure) {}

    Character& post = Find<Character>("post");
    // It is static because it is handed to the base's constructor, before this object's own
    // members exist.
    static constexpr const char* figure = R"({ "size": [40, 80],
        "parts": [
            { "name": "flag", "parent": "post", "pivot": [0, 40], "pictures": [
                { "name": "white", "file": "plain.png", "at": [0, 60], "size": [40, 40] },
                { "name": "colours", "file": "quarters.png", "at": [0, 60], "size": [40, 40] } ] },
            { "name": "post", "parent": "", "pivot": [0, 0], "pictures": [
                { "name": "post", "file": "plain.png", "at": [0, 20], "size": [40, 40] } ] } ],
        "clips": {
            "idle": { "length": 2, "loop": true, "moves": {} },
            "sleep": { "length": 2, "loop": true, "moves": {} },
            "lie down": { "length": 1, "from": "idle", "then": "sleep", "moves": {} },
            "fall": { "length": 1, "moves": { "post": { "turn": [[0, 0], [1, -90]] }, "flag": { "show": [[0.5, "colours"]] } } },
            "rise": { "length": 1, "then": "idle", "moves": { "": { "at": [[0, 0, 0], [1, 0, 100]] }, "flag": { "alpha": [[0, 1], [1, 0]] } } } } })";
};

TEST_CASE("parts move with those that they hang on, and stand as the clip says") {
    FlagTest scene;
    // At the end of "fall" the post has turned 90 degrees to the right, so a point (x, y) of the
    // figure lands at (y, -x): the flag's lower left, (-10, 50), shows blue at (50, 10), and its
    // upper left, (-10, 70), red at (70, 10). Halfway through "rise" the figure stands 50 higher
    // with the flag at half its alpha, hence the grey on black at (0, 100).
    struct {
        const char* clip;
        float place;
        float x, y;
        const char* colour;
    } cases[] = {
        {"idle", 0, 0, 60, "FFFFFF"},   {"idle", 0, 0, -5, "000000"},    {"fall", 1, 50, 10, "0000FF"},
        {"fall", 1, 70, 10, "FF0000"},  {"fall", 1, 0, 60, "000000"},  // turned to the right
        {"fall", 0.4f, 0, 5, "FFFFFF"}, {"rise", 0.5f, 0, 55, "FFFFFF"}, {"rise", 0.5f, 0, 100, "808080"},
    };
    for (auto& c : cases) {
        CAPTURE(c.clip);
        CAPTURE(c.place);
        CAPTURE(c.y);
        scene.post.Play(c.clip);
        scene.post.Place(c.place);
        scene.Look();
        CHECK(scene.At(c.x, c.y) == c.colour);
    }
    scene.post.Play("fall");
    scene.post.Place(1);
    // The flag's pivot (0, 40) lands at (40, 0) by the same turn.
    CHECK((scene.post.PartPlace("flag") - Vec3(40, 0, 0)).Length() < 0.01f);
    // Stopping takes the turn back, so both squares stand above each other at x = 0 again.
    scene.post.Stop();
    // The colour multiplies the picture: white becomes green, while a blue of (0, 0, 255) times
    // (0, 255, 0) becomes black.
    scene.post.ColourPart("flag", Colour::Bytes(0, 255, 0));
    scene.Look();
    CHECK(scene.At(0, 60) == "00FF00");
    CHECK(scene.At(0, 20) == "FFFFFF");
    scene.post.ShowPicture("flag", "colours");
    scene.Look();
    CHECK(scene.At(-10, 50) == "000000");  // blue under green
    scene.post.ShowPicture("flag", "");
    scene.Look();
    CHECK(scene.At(-10, 50) == "00FF00");
}

TEST_CASE("clips loop, end, follow each other and begin anew when the object is shown") {
    FlagTest scene;
    std::vector<std::string> ended;
    scene.post.Ended.Add(&scene.post, [&](const std::string& clip) { ended.push_back(clip); });
    scene.Run(2.5f);
    CHECK(scene.post.IsPlaying("idle"));
    CHECK(scene.post.Place() == doctest::Approx(0.5f).epsilon(0.05));
    // The queued clip waits for the end of the running round. Of "idle" 1.5 seconds are left, so 2
    // seconds later "fall" has been playing for about half a second.
    scene.post.Queue("fall");
    CHECK(scene.post.IsPlaying("idle"));
    scene.Run(2);
    CHECK(scene.post.IsPlaying("fall"));
    scene.Run(2);
    // "fall" neither loops nor names a follower, so nothing plays any more, but the place stays at
    // its end.
    CHECK(scene.post.Playing() == "");
    CHECK(scene.post.Place() == 1);
    scene.post.speed = 2;
    scene.post.Play("rise");
    // At double speed "rise" is over after half a second, and its "then" has started "idle".
    scene.Run(0.6f);
    CHECK(scene.post.IsPlaying("idle"));
    // "idle" is told once, at about 4 seconds, though its first round was over at 2: a new round
    // of a loop is not an end.
    CHECK(ended == std::vector<std::string>{"idle", "fall", "rise"});

    scene.post.Play("no such clip");
    CHECK(scene.log.find("no such clip") != std::string::npos);
    CHECK(scene.post.IsPlaying("idle"));
    scene.post.object().Hide();
    // A hidden figure takes the new clip but its time stands still, so "fall" begins at 0 when the
    // figure is shown.
    scene.post.Play("fall");
    scene.Run(1);
    CHECK(scene.post.Place() == 0);
    scene.post.object().Show();
    CHECK(scene.post.IsPlaying("fall"));
}

// "lie down" names "idle" as its "from" and "sleep" as its "then", so it is put in only on that
// way. From "sleep" back to "idle", or from "rise" to "sleep", the change is direct.
TEST_CASE("a clip that lies between two others is played on the way from the one to the other, and only then") {
    FlagTest scene;
    scene.post.Play("sleep");
    CHECK(scene.post.IsPlaying("lie down"));
    scene.Run(1.1f);
    CHECK(scene.post.IsPlaying("sleep"));
    scene.post.Play("idle");
    CHECK(scene.post.IsPlaying("idle"));
    scene.post.Play("rise");
    scene.post.Play("sleep");
    CHECK(scene.post.IsPlaying("sleep"));
}

TEST_CASE("a fade goes from the present pose to the new clip") {
    FlagTest scene;
    scene.post.Play("fall");
    scene.post.Place(1);
    scene.post.Fade("idle", 0.5f);
    CHECK(scene.post.PartPlace("flag").x == doctest::Approx(40));
    // Half the fade has passed, so the post is turned by 45 degrees and the flag's pivot is at 40
    // * sin 45 = 28.3. Blending the places instead of the turns would give 20.
    scene.Run(0.25f);
    CHECK(scene.post.PartPlace("flag").x == doctest::Approx(28.3).epsilon(0.05));
    scene.Run(0.3f);
    CHECK(scene.post.PartPlace("flag").x == doctest::Approx(0));
}

TEST_CASE("flags and triggers lead from state to state") {
    // The step for "jump" names no "from" and is taken out of "down" here; the last step has no
    // "when" and is taken once "rise" is over.
    FlagTest scene(R"(, "StateMachine": { "start": "idle", "clips": { "down": "fall" }, "steps": [
        { "from": "idle", "when": "tired", "to": "down" }, { "from": "down", "when": "!tired", "to": "idle" },
        { "when": "jump", "to": "rise" }, { "from": "rise", "to": "idle" } ] })");
    auto& states = scene.Find<StateMachine>("post");
    states.Set("tired");
    CHECK(states.IsSet("tired"));
    CHECK(scene.post.IsPlaying("fall"));
    // The clip ends after one second, but the state stays "down" as long as "tired" is set.
    scene.Run(2);
    CHECK(states.State() == "down");
    states.Trigger("jump");
    CHECK(scene.post.IsPlaying("rise"));
    // Cleared while "rise" still plays, since "idle" would otherwise lead straight to "down"
    // again.
    states.Set("tired", false);
    scene.Run(1.1f);
    CHECK(scene.post.IsPlaying("idle"));
    scene.Run(1.1f);
    CHECK(states.State() == "idle");  // the trigger is used up
}

TEST_CASE("particles live out their time after a stop, and not behind a hidden object") {
    PictureTest scene(
        R"({ "name": "stars", "Particles": { "picture": "plain", "rate": 20, "lifetime": 1, "speed": 50 } })");
    auto& stars = scene.Find<Particles>("stars");
    auto seen = [&] {
        scene.Look();
        return scene.Covered().width > 0;
    };
    scene.Run(0.5f);
    CHECK(seen());
    // At a rate of 20 the youngest particle is about 1/20 second old at the stop. With a lifetime
    // of 1 it is still seen 0.9 seconds later, and gone after 1.1.
    stars.Stop();
    CHECK(stars.IsAlive());
    scene.Run(0.9f);
    CHECK(seen());
    scene.Run(0.2f);
    CHECK_FALSE(seen());
    CHECK_FALSE(stars.IsAlive());

    stars.Play();
    scene.Run(0.5f);
    stars.object().Hide();
    stars.object().Show();
    CHECK_FALSE(seen());
    stars.rate = 0;
    scene.Run(0.5f);
    CHECK_FALSE(seen());
    // The rate is still 0, so what is seen at the end comes from the burst alone.
    stars.burst = 3;
    stars.loops = false;
    stars.Restart();
    scene.Run(0.1f);
    CHECK(seen());
}

TEST_CASE("a curve goes through its keys with their slopes, and on as it is told") {
    Curve curve{{{0, 0, 0, 0}, {1, 10, 0, 0}, {2, 0, -10, -10}}, Curve::Outside::Stay};
    // At 1.5 the mean of the values 10 and 0 is 5, and the slopes 0 and -10 add (0 + 10) / 8 =
    // 1.25. Outside the keys, Repeat takes 3 to 1 and -1.5 to 0.5, while ThereAndBack mirrors 2.5
    // to 1.5.
    struct {
        Curve::Outside outside;
        float time, value;
    } cases[] = {
        {Curve::Outside::Stay, 0.5f, 5},     {Curve::Outside::Stay, 1, 10},
        {Curve::Outside::Stay, 1.5f, 6.25f}, {Curve::Outside::Stay, -1, 0},
        {Curve::Outside::Stay, 3, 0},        {Curve::Outside::Repeat, 3, 10},
        {Curve::Outside::Repeat, -1.5f, 5},  {Curve::Outside::ThereAndBack, 2.5f, 6.25f},
    };
    for (auto& c : cases) {
        CAPTURE(c.time);
        curve.outside = c.outside;
        CHECK(curve.At(c.time) == doctest::Approx(c.value));
    }
}
