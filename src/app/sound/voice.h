#pragma once
#include "app/services.h"
#include "engine/sound/sound.h"
#include <map>
#include <memory>
#include <string>
#include <vector>

/// Plays spoken clips and tells where they are. Beside a clip lie its timing marks; scenes wait for them to show the
/// next thing just as it is spoken of.
///
///     OnTrigger                at every mark; never more than one a frame, so that none is missed
///     OnChannelEndedTrigger    once the clip has ended and all its marks were told, also those behind its end
///
/// Channel 0 is the main voice, tests have their short answers on channel 1. The manager lives with its scene: a new
/// scene begins in silence.
class LocalizationManager : public TxSingleton<LocalizationManager> {
public:
    static constexpr ServicePolicy policy{.object = "LocalizationManager", .survives = false};
    static LocalizationManager& Instance() { return instance(); }

    static Event<> OnTrigger;                 // end with the scene, as their subscribers do
    static Event<int> OnChannelTrigger;       // the channel; just before `OnTrigger`
    static Event<int> OnChannelEndedTrigger;  // the channel
    static Event<int> OnChannelBegins;        // the channel that is given a new clip

    /// Clips are resources without their language ending. A missing one throws `ClipNotFoundException`.
    static void Play(const std::string& clip, int channel = 0);
    static void PlayFrom(const std::string& clip, float position, int channel = 0);  // marks before it are left out
    static void PlayDelayed(const std::string& clip, float delay, int channel = 0);
    /// The tutorials of the older reading games without their first sentences: from one of their own marks.
    static void PlayAtTutorialForOldGames(const std::string& scene, const std::string& clip, int channel = 0);
    static SoundSource* PlayOneShot(const std::string& clip);  // without channel, marks and events
    static std::shared_ptr<const SoundClip> GetClip(const std::string& clip);

    // Below 0 stands for every channel.
    static void Pause(int channel = 0);                                 // nothing is told meanwhile
    static void Resume(int channel = 0) { ResumeDelayed(0, channel); }  // not at the clip's end
    static void ResumeDelayed(float delay, int channel = 0);            // nothing happens if it is stopped before
    static void Stop(int channel = 0);                                  // tells nothing more, not even the end
    static void Replay(int channel = 0);                                // from the start; its end is told only once
    static void PauseAll() { Pause(-1); }
    static void ResumeAll() { Resume(-1); }
    static void StopAll() { Stop(-1); }

    static bool IsPlaying();
    static bool IsPlayingOrPaused();
    static bool IsChannelPlaying(int channel);

    static std::string Language();  // "DE", "EN", "FI", "UA"
    static void Language(const std::string& code);
    static void SetLanguage(const std::string& code) { Language(code); }

    static std::vector<float> ParseTiming(const std::string& text);

private:
    using Marks = std::shared_ptr<std::vector<float>>;  // those still to come, ascending
    struct Channel {
        Ref<SoundSource> source;
        std::string path;  // of its clip, as it was asked for
        Marks marks = std::make_shared<std::vector<float>>();
        bool paused = true;  // also until its first clip begins
        bool ended = false;
        int stops = 0;
    };

    void Began() override;
    void LateFrame() override;
    void Ended() override;

    Channel& ChannelFor(int number);
    static void ForChannels(int number, const std::function<void(Channel&)>& act);
    static Marks MarksOf(const std::string& path);

    void PlayOn(int number, const std::string& path, float position, float delay);
    void Begin(int number, std::shared_ptr<const SoundClip> clip, Marks marks, float position);
    Task BeginLater(int number, std::shared_ptr<const SoundClip> clip, Marks marks, float position, float delay);
    static void GoOn(Channel& channel);
    Task ResumeLater(int number, float delay);
    void TellMark(int channel, Marks marks);
    Task TriggerRemaining(int number, float lastTime, Marks marks);

    std::map<int, Channel> _channels;
    std::string _language;

    SCENE_VALUES(LocalizationManager, Component)
};

struct ClipNotFoundException : std::runtime_error {
    explicit ClipNotFoundException(const std::string& path) : runtime_error("Clip " + path + " not found. Aborting.") {}
};
