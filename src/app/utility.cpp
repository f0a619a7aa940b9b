/*
 * Sets the speed of clock and sound together, and plays short clips on a shared pool. PlayClipSafe
 * hands the clip to ClipPlayers::Play, which waits a frame and takes the first idle player.
 */
#include "app/utility.h"
#include "app/services.h"
#include "engine/assets/assets.h"
#include "engine/clock.h"
#include "engine/log.h"

void TxUtility::SetTimeScaleAndAudioPitches(float timeScale) {
    Clock::Scale(timeScale);
    // Reaches only the sources that exist now. ClipPlayers::Play sets its player's pitch to 1
    // again, whatever the scale.
    for (SoundSource* source : Sound::All()) source->pitch = timeScale;
}

/// The ten players of a scene.
class ClipPlayers : public TxSingleton<ClipPlayers> {
public:
    static constexpr ServicePolicy policy{.object = "PlayClipSafe AudioSources", .survives = false};

    Task Play(std::shared_ptr<const SoundClip> clip, float volume);

private:
    void Began() override {
        for (auto& player : players) player = &object().Add<SoundSource>();
    }

    std::array<Ref<SoundSource>, 10> players;

    SCENE_VALUES(ClipPlayers, Component)
};
COMPONENT(ClipPlayers)

Task ClipPlayers::Play(std::shared_ptr<const SoundClip> clip, float volume) {
    co_await NextFrame();
    auto isBusy = [](auto& player) { return player->IsPlaying(); };
    // Chosen after the wait and started without another one, so no other task can take the same
    // player in between.
    auto player = std::ranges::find_if_not(players, isBusy);
    if (player == players.end()) {
        LogError("ALL {} AudioSources still playing! New Clip: {}", players.size(), clip->name);
        co_return;
    }
    (*player)->volume = volume;
    (*player)->pitch = 1;
    (*player)->Play(clip);
    Log("PlayClipSafe: {} ({:.2f}s)  (Clips: {}/{})", clip->name, clip->length, std::ranges::count_if(players, isBusy),
        players.size());
}

std::shared_ptr<const SoundClip> TxUtility::PlayClipSafe(std::shared_ptr<const SoundClip> clip, float volume) {
    // Must come first: the length is read next, and Play needs a clip.
    if (!clip) return clip;
    // This only warns; the clip is played all the same and keeps its player busy that long.
    if (clip->length > 10) LogError("WARNING! You played a very long audioclip with playsafe!");
    auto& players = ClipPlayers::instance();
    players.Start(players.Play(clip, volume));
    return clip;
}
