/*
 * Checks sound sources and what is heard of them on the simulated clock. Except in the test of a
 * lost clip, the clip's level rises evenly for two seconds, so a place or a recorded level tells
 * how much of it has passed. Tests of the sound itself record to a file in an inner block, so that
 * the scene has ended before the recording is read.
 */
#include "clips.h"
#include "engine/sound/scene_sound.h"
#include "engine/sound/sound.h"
#include "scene_test.h"

static const char* scene =
    R"({ "objects": [ { "name": "voice", "SoundSource": {} }, { "name": "menu", "SoundSource": {} } ] })";

TEST_CASE("a source keeps its place in time: pitch, pause, hold, end") {
    Clips clips;
    SceneTest test(scene);
    auto& voice = test.Find<SoundSource>("voice");
    voice.Play(clips.rising);
    CHECK(voice.IsPlaying());
    test.Run(0.5f);
    CHECK(voice.Place() == doctest::Approx(0.5).epsilon(0.04));
    voice.pitch = 0;
    test.Run(1);
    CHECK(voice.IsPlaying());
    voice.pitch = 2;
    voice.Pause();
    CHECK(!voice.IsPlaying());
    test.Run(1);
    voice.Resume();
    // Unlike a pause, a hold leaves IsPlaying true. The check of the place below covers all three
    // waits: neither pitch 0 nor the pause nor the hold may move it on from 0.5.
    Sound::Hold(test.Find<SoundSource>("menu"));
    test.Run(1);
    CHECK(voice.IsPlaying());
    CHECK(voice.Place() < 0.6f);
    Destroy(&test.Find("menu"));  // takes its hold along
    test.Until([&] { return !voice.IsPlaying(); });
    // In the frame in which it ends the source still stands at the clip's length; the next frame
    // sets it back to 0.
    CHECK(voice.Place() == 2);
    test.Frame();
    CHECK(voice.Place() == 0);
}

TEST_CASE("a new clip replaces a delayed start; a one-shot removes itself") {
    Clips clips;
    SceneTest test(scene);
    auto& voice = test.Find<SoundSource>("voice");
    voice.Play(clips.rising, 0.5f);
    CHECK(!voice.IsPlaying());
    test.Run(0.6f);
    CHECK(voice.IsPlaying());
    // Stop has to cancel the waiting start too: the second that runs after it goes past the delay
    // of 0.5.
    voice.Play(clips.rising, 0.5f);
    voice.Stop();
    test.Run(1);
    CHECK(!voice.IsPlaying());

    size_t before = Sound::All().size();
    // Played four times as fast, the two seconds take 0.5: the source is there after 0.4 and gone
    // after 0.7.
    Sound::PlayOnce(clips.rising, 1, 4);
    test.Run(0.4f);
    CHECK(Sound::All().size() == before + 1);
    test.Run(0.3f);
    CHECK(Sound::All().size() == before);
}

TEST_CASE("a clip is heard from its first to its last moment, and does not click when it is stopped") {
    Clips clips;
    std::string file = clips.folder / "heard.wav";
    {
        SceneTest test(scene);
        Sound::Open(file);
        auto& voice = test.Find<SoundSource>("voice");
        voice.Play(clips.rising);
        test.Run(2.5f);
        voice.Play(clips.rising);
        test.Run(1);
        voice.Stop();
        test.Run(0.5f);
    }
    Recording recording(file);
    CHECK(recording.info.frames == 4 * recording.info.samplerate);
    // The clip is halfway up after one second. The levels below follow: 0.1 / 2 = 0.05 of full,
    // 1.99 / 2 = 0.995.
    float full = recording.At(1) * 2;
    CHECK(full > 0.5f);
    CHECK(recording.At(0.1) == doctest::Approx(full * 0.05).epsilon(0.02));
    CHECK(recording.At(1.99) == doctest::Approx(full * 0.995).epsilon(0.002));
    // Stopped at 3.5, the clip is at half its level, and a hard cut would be a step of that size.
    CHECK(recording.Steepest(3, 4) < full * 0.01f);
    CHECK(recording.At(3.7) == 0);
}

TEST_CASE("a frame that takes long keeps no speaker waiting, and takes nothing from a clip that begins after it") {
    struct {
        double frame;
        // 0.5 + 0.6 = 1.1 for the shorter frame. For the longer one it is not 2.1, as only 0.75
        // seconds more have sounded.
        float place;                          // of what has sounded for half a second before
    } cases[] = {{0.6, 1.1f}, {1.6, 1.25f}};  // the speaker has run out of samples meanwhile
    for (auto& each : cases) {
        CAPTURE(each.frame);
        Clips clips;
        std::string file = clips.folder / "heard.wav";
        {
            SceneTest test(scene);
            Sound::Open(file);
            auto& voice = test.Find<SoundSource>("voice");
            auto& next = test.Find<SoundSource>("menu");
            next.muted = true;
            voice.Play(clips.rising);
            test.Run(0.5f);
            next.Play(clips.rising);
            Clock::PassInBackground(each.frame);
            test.Frame();
            CHECK(voice.Place() == doctest::Approx(each.place).epsilon(0.04));
            CHECK(next.Place() < 0.05f);
            test.Run(0.5f);
        }
        Recording recording(file);
        // The level at 0.4 divided by 0.4 is the rise per second. After the frame of 1.6, the
        // level at 2.5 must be that of 1.25 + 0.4 = 1.65 seconds into the clip.
        CHECK(recording.At(0.5 + each.frame + 0.4) ==
              doctest::Approx(recording.At(0.4) / 0.4f * (each.place + 0.4f)).epsilon(0.04));
    }
}

TEST_CASE("a scene that is left falls silent without a click; menus are heard, and so is the next scene") {
    for (bool stoodStill : {false, true}) {
        CAPTURE(stoodStill);
        Clips clips;
        std::string file = clips.folder / "heard.wav";
        {
            SceneTest test(scene);
            Sound::Open(file);
            auto& voice = test.Find<SoundSource>("voice");
            auto& menu = test.Find<SoundSource>("menu");
            menu.object().RunWithoutTimeScale();
            voice.Play(clips.rising);
            test.Run(1);
            if (stoodStill) Sound::Hold(menu);
            test.Run(0.5f);
            Sound::LetGoAll();
            Sound::LeaveScene();
            test.Run(0.5f);
            menu.Play(clips.rising);
            test.Run(0.5f);
            menu.Stop();
            Sound::EnterScene();
            voice.Play(clips.rising);
            test.Run(0.5f);
        }
        Recording recording(file);
        float full = recording.At(0.9) / 0.45f;
        // Left at 1.5, a playing voice is still fading at 1.6. A held one was silent before, and
        // letting go of the hold must not make it heard again.
        CHECK((recording.At(1.6) == 0) == stoodStill);
        CHECK(recording.Steepest(1.4, 1.95) < full * 0.01f);
        CHECK(recording.At(1.95) == 0);
        // The menu began at 2.0 and the voice at 2.5, so at 2.4 and 2.9 each is 0.4 / 2 = 0.2 of
        // the way up.
        CHECK(recording.At(2.4) > full * 0.15f);
        CHECK(recording.At(2.9) > full * 0.15f);
    }
}

TEST_CASE("a clip that can't be read passes in silence") {
    Clips clips;
    SceneTest test(scene);
    auto& voice = test.Find<SoundSource>("voice");
    voice.Play(std::make_shared<SoundClip>(SoundClip{"lost", 1, "/nowhere.ogg"}));
    test.Run(0.5f);
    CHECK(voice.Latest().empty());
    CHECK(voice.Latest().empty());
    CHECK(test.log.starts_with("The sound 'lost' can't be read: "));
    CHECK(std::ranges::count(test.log, '\n') == 1);
    // 0.5 + 0.6 goes past the clip's length of 1: it ends on time though nothing could be read.
    test.Run(0.6f);
    CHECK(!voice.IsPlaying());
}

TEST_CASE("the latest samples are those that are heard now") {
    Clips clips;
    SceneTest test(scene);
    auto& voice = test.Find<SoundSource>("voice");
    voice.Play(clips.rising);
    for (float at : {0.5f, 1.0f, 1.5f}) {
        test.Run(0.5f);
        REQUIRE(voice.Latest().size() == 1024);
        CHECK(voice.Latest().back() == doctest::Approx(at / 2).epsilon(0.04));
    }
    // No frame runs before the check: the samples follow the new place at once.
    voice.Place(0.5f);
    CHECK(voice.Latest().back() == doctest::Approx(0.25).epsilon(0.04));
}
