/*
 * Checks the voice that plays clips on channels and reports their marks and their end. `VoiceTest`
 * makes clips with known lengths and marks, listens to the voice's events and writes them down; a
 * case starts a clip and compares what `After` returns. The events are global, so the listeners
 * have to be taken care of between tests and after a scene change.
 */
#include "app/sound/voice.h"
#include "app_test.h"

using Voice = LocalizationManager;

namespace {

/// Writes down what the voice tells, with the time since the last question: "0.5 mark, 3.0 end".
struct VoiceTest : AppTest {
    // The last argument lists the marks in seconds. The clips are made before `Open` and played by
    // their names without "_de".
    VoiceTest() {
        Clip("resourcestx", "tx/three_de", 3, "0.5;2");
        Clip("resourcestx", "tx/close_de", 3, "1;1.01");
        Clip("resourcestx", "tx/short_de", 2, "1;6;6.5");
        Clip("resourcestx", "tx/plain_de", 1);
        Clip("resourcestx", "tx/old_de", 9, "1;2;3;4;5;6");
        Open();
        Listen();
    }
    // Removes the old end listener first, so that a second call doesn't note each end twice.
    void Listen() {
        Voice::OnTrigger.Add(nullptr, [this] { Note("mark"); });
        Voice::OnChannelEndedTrigger.RemoveAll(nullptr);
        Voice::OnChannelEndedTrigger.Add(nullptr, [this](int channel) { Note(channel ? "end of 1" : "end"); });
    }
    // The listener holds `this` and must not outlive the test.
    ~VoiceTest() override { Voice::OnChannelEndedTrigger.RemoveAll(nullptr); }

    void Note(const char* what) {
        told += fmt::format("{}{:.1f} {}", told.empty() ? "" : ", ", Clock::Seconds() - since, what);
    }
    // Forgets what was told before and counts from now, not from the start of the clip.
    std::string After(float seconds) {
        since = Clock::Seconds();
        told.clear();
        Run(seconds);
        return told;
    }

    double since = 0;
    std::string told;
};

}  // namespace

TEST_CASE("marks come as the voice passes them, the end comes last, each of them once") {
    // Begun at 0.5, "three" has its marks at 0.5 - 0.5 = 0 and 2 - 0.5 = 1.5 and ends at 2.5.
    // "short" lasts 2 s but has marks at 6 and 6.5: the first wait is cut to 3 s, giving 5.0, and
    // the half second between them is stretched to one, giving 6.0. The end waits for the last
    // mark.
    struct {
        const char* clip;
        float from;
        const char* told;
    } cases[] = {
        {"tx/three", 0, "0.5 mark, 2.0 mark, 3.0 end"},
        {"TX/Three", 0.5f, "0.0 mark, 1.5 mark, 2.5 end"},  // a mark at the very beginning counts
        {"tx/three", 0.6f, "1.4 mark, 2.4 end"},
        {"tx/short", 0, "1.0 mark, 5.0 mark, 6.0 mark, 6.0 end"},  // those behind the end: one to three seconds apart
        {"tx/plain", 0, "1.0 end"},
    };
    for (auto& each : cases) {
        CAPTURE(each.clip);
        VoiceTest test;
        Voice::PlayFrom(each.clip, each.from);
        CHECK(Voice::IsPlaying());
        CHECK(test.After(10) == each.told);
        CHECK_FALSE(Voice::IsPlayingOrPaused());
    }
}

TEST_CASE("of several marks in one frame each gets a frame of its own") {
    VoiceTest test;
    std::vector<uint64_t> frames;
    Voice::OnChannelTrigger.Add(nullptr, [&](int) { frames.push_back(Clock::Frame()); });
    Voice::Play("tx/close");
    test.Run(2);
    // The marks are just 10 ms apart, less than a frame lasts, and still must not share one.
    REQUIRE(frames.size() == 2);
    CHECK(frames[1] == frames[0] + 1);
}

TEST_CASE("a paused voice tells nothing and goes on from where it was") {
    VoiceTest test;
    Voice::Play("tx/three");
    // One second in, the mark at 0.5 is past. What remains after the pause is the mark at 2 and
    // the end at 3, told 1.0 and 2.0 after resuming.
    test.Run(1);
    Voice::Pause();
    CHECK_FALSE(Voice::IsPlaying());
    CHECK(Voice::IsPlayingOrPaused());
    CHECK(test.After(5) == "");
    Voice::Resume();
    CHECK(test.After(5) == "1.0 mark, 2.0 end");

    // at a mark, for a time
    Voice::Play("tx/close");
    // Each of the two marks adds a pause of 2 s. The second, 10 ms behind the first, comes right
    // after the resume at 3.0; the clip's 3 s and both pauses make 7.0.
    Voice::OnTrigger.Add(nullptr, [] { Voice::Pause(), Voice::ResumeDelayed(2); });
    CHECK(test.After(10) == "1.0 mark, 3.0 mark, 7.0 end");
}

TEST_CASE("after a stop there is silence; a replay has its marks again, but no end") {
    VoiceTest test;
    Voice::Play("tx/short");
    test.Run(2.5f);  // the marks behind the end are on their way
    Voice::Stop();
    CHECK(test.After(10) == "");
    Voice::Replay();
    CHECK(test.After(1.5f) == "1.0 mark");
    Voice::StopAll();
    // Nothing is paused after a stop, so a delayed resume must not start the clip again.
    Voice::ResumeDelayed(1);
    CHECK(test.After(10) == "");

    // paused, then stopped: a resume that is due later finds nothing to do
    Voice::Play("tx/three");
    test.Run(0.1f);
    Voice::Pause();
    Voice::ResumeDelayed(1);
    Voice::Stop();
    CHECK(test.After(5) == "");
}

TEST_CASE("a delayed clip silences the running one, whose marks still come") {
    VoiceTest test;
    Voice::Play("tx/three");
    test.Run(1);
    // The running clip is cut off after 1 s, but its second mark and its end are still told. The
    // delayed one starts at 1.5 and lasts 1 s, hence 2.5.
    Voice::PlayDelayed("tx/plain", 1.5f);
    CHECK_FALSE(Voice::IsPlayingOrPaused());
    CHECK(test.After(10) == "2.0 mark, 2.0 end, 2.5 end");
}

TEST_CASE("channels go on side by side") {
    VoiceTest test;
    Voice::Play("tx/three", 0);
    Voice::Play("tx/plain", 1);
    // Channel 0 stays paused and tells nothing, while channel 1 reaches its end.
    Voice::Pause(0);
    CHECK(Voice::IsChannelPlaying(1));
    CHECK_FALSE(Voice::IsChannelPlaying(0));
    CHECK(test.After(2) == "1.0 end of 1");
}

TEST_CASE("tutorials of the older games begin at one of their marks") {
    // The marks lie at 1 to 6 s in a clip of 9 s. "m4g19" begins at the fifth: 5 and 6 become 0.0
    // and 1.0, and the end comes 9 - 5 = 4 s later. "m2g01" begins at the second, "m1g02" at the
    // first.
    struct {
        const char *scene, *told;
    } cases[] = {{"m4g19", "0.0 mark, 1.0 mark, 4.0 end"},
                 {"m2g01", "0.0 mark, 1.0 mark, 2.0 mark, 3.0 mark, 4.0 mark, 7.0 end"},
                 {"m1g02", "0.0 mark, 1.0 mark, 2.0 mark, 3.0 mark, 4.0 mark, 5.0 mark, 8.0 end"}};
    for (auto& each : cases) {
        CAPTURE(each.scene);
        VoiceTest test;
        Voice::PlayAtTutorialForOldGames(each.scene, "tx/old");
        CHECK(test.After(10) == each.told);
    }
}

TEST_CASE("a missing clip throws; what is said ends with its scene") {
    VoiceTest test;
    // The message has the name in lower case, as clips are looked up regardless of case.
    CHECK_THROWS_WITH_AS(Voice::Play("tx/Missing"), "Clip tx/missing not found. Aborting.", ClipNotFoundException);
    CHECK(Voice::GetClip("tx/three")->length == 3);

    Voice::Play("tx/short");
    // By now the clip itself is over and its late marks are pending; the scene change has to drop
    // them.
    test.Run(2.5f);
    test.Load("next", R"({ "objects": [] })");
    CHECK(test.After(5) == "");
    CHECK_FALSE(Voice::IsPlayingOrPaused());
    test.Listen();  // the former scene's listeners have gone with it
    Voice::Play("tx/plain");
    CHECK(test.After(5) == "1.0 end");
}
