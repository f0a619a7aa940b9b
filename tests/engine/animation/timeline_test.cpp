/*
 * Plays a story of one card and one bell on the test clock and reads back what is shown and heard.
 * The tracks name marks by number, counted from 1, and each test passes its own seconds for those
 * marks, so the same scene runs with different recordings. The director owns the time; the tests
 * compare the voice, the card and the bell with it.
 */
#include "../scene_test.h"
#include "engine/animation/timeline.h"
#include "engine/assets/assets.h"
#include "engine/drawing/sprite.h"

namespace {

/// A card that comes at the first mark, moves and fades from the second, and goes half a second after the third.
struct TimelineTest : SceneTest {
    // The base loads the scene first, then the members below look up their objects, and only then
    // the body runs and may use them.
    explicit TimelineTest(std::vector<float> marks)
        : SceneTest(R"({ "objects": [ { "name": "story", "TimelineDirector": {}, "SoundSource": {}, "children": [
              { "name": "card", "at": [10, 0], "scale": [-1, 1, 1], "Sprite": {}, "TimelineTrack": {
                  "from": 1, "to": "3+0.5", "moves": { "at": 2, "to": [110, 0], "in": 2 },
                  "scales": { "at": "2-0.5", "to": 3, "in": 0.5 }, "fades": { "at": 2, "to": 0, "in": 2 } } },
              { "name": "bell", "SoundSource": {}, "TimelineTrack": { "sounds": 2 } } ] } ] })") {
        // The bell shares this long clip, so once struck it still rings at every time the tests
        // look.
        auto tenSeconds = std::make_shared<SoundClip>(SoundClip{.length = 10});
        bell.clip = tenSeconds;
        director.timeline = {tenSeconds, marks};
        // The graph is rebuilt after the new marks are in place and before playing starts.
        director.RebuildGraph();
        director.Play();
    }

    TimelineDirector& director = Find<TimelineDirector>("story");
    SoundSource &voice = Find<SoundSource>("story"), &bell = Find<SoundSource>("bell");
    Object& card = Find("card");
};

}  // namespace

TEST_CASE("the same tracks follow the marks of whichever voice tells the story") {
    struct {
        std::vector<float> marks;
        float time;
        bool isShown;
        float x, width, opacity;
    } cases[] = {
        // marks, time: shown, x, scale, opacity
        {{1, 3, 6}, 0.5f, false, 10, -1, 1}, {{1, 3, 6}, 2, true, 10, -1, 1},  {{1, 3, 6}, 4, true, 60, -3, 0.5f},
        {{1, 3, 6}, 7, false, 110, -3, 0},   {{4, 6, 9}, 2, false, 10, -1, 1}, {{4, 6, 9}, 7, true, 60, -3, 0.5f},
        {{1, 3}, 9, true, 110, -3, 0},  // a recording that lacks a mark
    };
    // With marks 4, 6, 9 at second 7 the card is shown (4 to 9.5), halfway through its move from 6
    // to 8 (x 60, opacity 0.5), and has been at full scale since 6. The scale goes to -3, not 3,
    // as the card is mirrored.
    for (auto& each : cases) {
        CAPTURE(each.time);
        TimelineTest test(each.marks);
        test.Run(each.time);
        CHECK(test.card.IsShown() == each.isShown);
        CHECK(test.card.Place().x == doctest::Approx(each.x));
        CHECK(test.card.Scale().x == doctest::Approx(each.width));
        CHECK(test.card.Need<Sprite>().Alpha() == doctest::Approx(each.opacity));
        CHECK(test.bell.IsPlaying() == (each.time > each.marks[1]));
    }
}

TEST_CASE("the voice keeps step with the timeline at any speed, and its time stays at the end") {
    TimelineTest test({1, 3, 6});
    test.Run(1);
    Clock::Scale(4);
    // One second at normal speed and one at fourfold speed make 5.
    test.Run(1);
    CHECK(test.director.Time() == doctest::Approx(5));
    CHECK(std::abs(test.voice.Place() - 5) < 0.2f);

    Clock::Scale(0);
    test.Run(1);
    CHECK(test.voice.IsPaused());
    // While paused the voice has to stand exactly at the director's time, not just near it.
    CHECK(test.voice.Place() == test.director.Time());

    Clock::Scale(7);
    // This would add 21 seconds to the 5, but the time stops at the clip's length of 10.
    test.Run(3);
    CHECK(test.director.Time() == 10);
    CHECK_FALSE(test.voice.IsPlaying());
}

TEST_CASE("a jump to the end shows the last picture, ends the voice, and plays nothing of what it passes") {
    TimelineTest test({1, 3, 6});
    test.Run(2);
    // Without this the check for silence below would also pass if the voice had never begun.
    REQUIRE(test.voice.IsPlaying());
    // The jump goes from 2 to 10 and so skips the bell's mark at 3.
    test.director.Time(test.director.Duration());
    test.Frame(2);
    CHECK(test.card.Place().x == 110);
    CHECK_FALSE(test.voice.IsPlaying());
    CHECK_FALSE(test.bell.IsPlaying());
}
