/*
 * Checks the limit on short sounds played at once, the link between time scale and pitch, and that
 * volumes outlast a restart.
 */
#include "app/sound/audio_mixer.h"
#include "app/utility.h"
#include "app_test.h"

TEST_CASE("ten short sounds at once, an eleventh stays silent; over a frozen game they sound all the same") {
    AppTest test;
    test.Clip("resourcestx", "tx/click", 0.5);
    test.Open();
    auto click = Assets::Find<SoundClip>("tx/click");
    auto playing = [] { return std::ranges::count_if(Sound::All(), &SoundSource::IsPlaying); };

    // With the time frozen the clips must still start and end. They start with a later frame, so
    // none plays right after the calls. The eleventh call returns the clip like the others, and
    // just the log tells that it stays silent.
    TxUtility::SetTimeScaleAndAudioPitches(0);
    for (int i = 0; i < 11; i++) CHECK(TxUtility::PlayClipSafe(click) == click);
    CHECK(playing() == 0);
    test.Frame(2);
    CHECK(playing() == 10);
    CHECK(test.log.find("ALL 10 AudioSources still playing! New Clip: click") != test.log.npos);
    test.Run(0.6f);
    CHECK(playing() == 0);
    TxUtility::PlayClipSafe(click);
    // Of the two calls only the one after the scene change is heard.
    test.Load("next", R"({ "objects": [] })");
    TxUtility::PlayClipSafe(click);
    test.Frame(2);
    CHECK(playing() == 1);
}

TEST_CASE("the time scale takes all sound with it") {
    SceneTest test(
        R"({ "objects": [ { "name": "a", "SoundSource": {} }, { "name": "b", "active": false, "SoundSource": {} } ] })");
    TxUtility::SetTimeScaleAndAudioPitches(3);
    CHECK(Clock::Scale() == 3);
    CHECK(test.Find<SoundSource>("a").pitch == 3);
}

TEST_CASE("the music stays as loud as the parents have set it") {
    AppTest test;
    CHECK(TxAudiomixerManager::instance().currentVolume == 100);
    TxAudiomixerManager::SetVolumeMusic(40);
    TxAudiomixerManager::SetVolumeSounds(70);
    // Ends the first start, so that the 40 read below must come from what was stored, not from the
    // old manager.
    App::End();
    test.Load("next start", R"({ "objects": [] })");
    CHECK(TxAudiomixerManager::instance().currentVolume == 40);
    CHECK(Preferences().Float("TxAudiomixerManager_Sounds") == 70);
}
