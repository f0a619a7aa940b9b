/*
 * Plays clips on numbered channels and raises events as they pass their timing marks. Starting a
 * clip loads it with its marks, stops the channel and begins at once or after a delay. From then
 * on `LateFrame` compares the channel's place with the first mark left. The marks are a list used
 * up from the front, so an empty one means that all are told. When a clip is over with marks left,
 * `TriggerRemaining` tells them before the end is raised. Pausing, resuming and stopping change
 * the same channel state that `LateFrame` reads.
 */
#include "app/sound/voice.h"
#include "app/resources/resource.h"
#include "app/texts/texts.h"
#include "engine/data/table.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include <algorithm>

COMPONENT(LocalizationManager)

Event<> LocalizationManager::OnTrigger;
Event<int> LocalizationManager::OnChannelTrigger, LocalizationManager::OnChannelEndedTrigger,
    LocalizationManager::OnChannelBegins;

void LocalizationManager::Began() {
    _language = LocManTextManager::currentLanguageShortPrefix();
    object().Add("TxTalkerSound");  // moves the lips of whoever speaks
}

void LocalizationManager::Ended() {
    OnTrigger.Clear();
    OnChannelTrigger.Clear();
}

// ---- playing

std::shared_ptr<const SoundClip> LocalizationManager::GetClip(const std::string& clip) {
    std::string path = LowerCase(clip);
    auto found = TxResource::Load<SoundClip>(path);
    // The exception carries the path in lower case, as it was looked up.
    if (!found) throw ClipNotFoundException(path);
    return found;
}

LocalizationManager::Marks LocalizationManager::MarksOf(const std::string& path) {
    auto text = TxResource::Find<TextAsset>(LowerCase(path));
    // A clip without marks still plays: it raises its end, but no `OnTrigger`.
    if (!text) LogWarning("LocalizationManager couldn't find textfile for audioclip: {}", path);
    return std::make_shared<std::vector<float>>(ParseTiming(text ? text->text : ""));
}

std::vector<float> LocalizationManager::ParseTiming(const std::string& text) { return SortedNumbers(text); }

LocalizationManager::Channel& LocalizationManager::ChannelFor(int number) {
    Channel& channel = _channels[number];
    // The source is added at the channel's first use. References to channels stay valid when
    // others are added, as a `std::map` doesn't move its elements.
    if (!channel.source) channel.source = &object().Add<SoundSource>();
    return channel;
}

void LocalizationManager::PlayOn(int number, const std::string& path, float position, float delay) {
    Channel& channel = ChannelFor(number);
    // Clip and marks are loaded before the channel is touched: if the clip is missing, this throws
    // and whatever plays there goes on.
    auto clip = GetClip(path);
    Marks marks = MarksOf(path);
    channel.path = path;
    channel.source->Stop();
    OnChannelBegins.Raise(number);
    if (delay > 0) Start(BeginLater(number, clip, marks, position, delay));
    else Begin(number, clip, marks, position);
}

Task LocalizationManager::BeginLater(int number, std::shared_ptr<const SoundClip> clip, Marks marks, float position,
                                     float delay) {
    co_await Seconds(delay);
    Begin(number, clip, marks, position);
}

void LocalizationManager::Begin(int number, std::shared_ptr<const SoundClip> clip, Marks marks, float position) {
    Channel& channel = _channels[number];
    // Starting at 4.0 with the marks 1.5, 4.0 and 7.2 leaves 4.0 and 7.2. The mark at the position
    // itself stays and is told as soon as `LateFrame` looks.
    std::erase_if(*marks, [&](float mark) { return mark < position; });
    channel.marks = marks;
    channel.source->Play(clip);
    channel.source->Place(position);
    channel.paused = channel.ended = false;
}

void LocalizationManager::Play(const std::string& clip, int channel) { instance().PlayOn(channel, clip, 0, 0); }
void LocalizationManager::PlayFrom(const std::string& clip, float position, int channel) {
    instance().PlayOn(channel, clip, position, 0);
}
void LocalizationManager::PlayDelayed(const std::string& clip, float delay, int channel) {
    instance().PlayOn(channel, clip, 0, delay);
}

void LocalizationManager::PlayAtTutorialForOldGames(const std::string& scene, const std::string& clip, int channel) {
    static constexpr std::string_view fromTheSecond[] = {"m2g01", "m2g05", "m1g04", "m1g05", "m1g01", "m1g03"};
    // The index is 4 for m4g19, 1 for a scene in the list and 0 for others. With the marks 2.0,
    // 9.5 and 14.0, m2g01 starts at 9.5, and m4g19 is held to the last one, 14.0. Without marks
    // the clip starts at 0.
    size_t index = scene == "m4g19" ? 4 : std::ranges::count(fromTheSecond, scene);
    Marks marks = MarksOf(clip);
    float position = marks->empty() ? 0 : (*marks)[std::min(index, marks->size() - 1)];
    Log("Short Tutorial Trigger of {} located at index#: {}", scene, position);
    PlayFrom(clip, position, channel);
}

SoundSource* LocalizationManager::PlayOneShot(const std::string& clip) {
    // `Find` is used instead of `GetClip`, so a missing clip doesn't throw here.
    return Sound::PlayOnce(TxResource::Find<SoundClip>(LowerCase(clip)));
}

// ---- pausing and stopping

/// Calls `act` for a channel that is there; for each one below 0.
void LocalizationManager::ForChannels(int number, const std::function<void(Channel&)>& act) {
    // Without a manager this returns before `instance()` is called, so the questions below answer
    // false.
    if (!IfThere()) return;
    for (auto& [each, channel] : instance()._channels)
        if (number < 0 || number == each) act(channel);
}

void LocalizationManager::Pause(int channel) {
    ForChannels(channel, [](Channel& channel) {
        // A channel that is silent keeps its flags; otherwise a later resume would take it for one
        // to go on with.
        if (!channel.source->IsPlaying()) return;
        channel.source->Pause();
        channel.paused = true;
    });
}

void LocalizationManager::GoOn(Channel& channel) {
    // A new channel counts as paused before it has a clip, hence the check for one.
    if (!channel.paused || !channel.source->clip || channel.source->Place() >= channel.source->clip->length) return;
    channel.source->Resume();
    channel.paused = false;
}
void LocalizationManager::ResumeDelayed(float delay, int channel) {
    if (delay <= 0) return ForChannels(channel, GoOn);
    bool isPaused = false;
    // The wait is started only if some channel has something to resume. `GoOn` checks each again
    // afterwards, and since `Stop` clears `paused`, a channel stopped meanwhile stays silent.
    ForChannels(channel, [&](Channel& channel) { isPaused |= channel.paused && channel.source->clip; });
    if (isPaused) instance().Start(instance().ResumeLater(channel, delay));
}
Task LocalizationManager::ResumeLater(int number, float delay) {
    co_await Seconds(delay);
    ForChannels(number, GoOn);
}

void LocalizationManager::Stop(int channel) {
    ForChannels(channel, [](Channel& channel) {
        channel.source->Stop();
        // The marks told so far are gone from the list, so it is read anew.
        if (channel.source->clip) channel.marks = MarksOf(channel.path);  // for `Replay`
        channel.paused = false;
        // Set so that `LateFrame` doesn't take the silent source for a clip that has just ended.
        channel.ended = true;
        channel.stops++;
    });
}

void LocalizationManager::Replay(int channel) {
    ForChannels(channel, [](Channel& channel) {
        if (!channel.source->clip) return;
        // `ended` keeps its value, so an end already raised isn't raised again. The marks are not
        // reloaded here: without a `Stop` before, only those still left are told.
        channel.source->Play();
        channel.paused = false;
    });
}

// ---- asking

bool LocalizationManager::IsPlaying() { return IsChannelPlaying(-1); }
bool LocalizationManager::IsChannelPlaying(int number) {
    bool plays = false;
    ForChannels(number, [&](Channel& channel) { plays |= channel.source->IsPlaying() && !channel.paused; });
    return plays;
}
bool LocalizationManager::IsPlayingOrPaused() {
    bool plays = false;
    // This also counts a channel whose first clip is still delayed, since it is created as paused.
    ForChannels(-1, [&](Channel& channel) { plays |= channel.source->IsPlaying() || channel.paused; });
    return plays;
}

std::string LocalizationManager::Language() { return UpperCase(instance()._language); }
// "en-US" is kept as "en" and given out as "EN".
void LocalizationManager::Language(const std::string& code) { instance()._language = LowerCase(code.substr(0, 2)); }

// ---- telling where the clips are

void LocalizationManager::LateFrame() {
    for (auto& [number, channel] : _channels) {
        SoundSource& source = *channel.source;
        // One mark a frame at most: if a long frame passes 2.0 and 2.1, the second is told in the
        // next frame.
        if (!channel.paused && !channel.marks->empty() && source.Place() >= channel.marks->front())
            TellMark(number, channel.marks);
        if (!source.clip) continue;
        // A source that has fallen silent without being paused counts as over, whatever place it
        // reports.
        bool isOver = source.Place() >= source.clip->length || (!source.IsPlaying() && !channel.paused);
        if (!isOver || channel.ended) continue;
        // Set before the event is raised: a handler may start the next clip on this channel, which
        // clears the flag again for that clip's own end.
        channel.ended = true;
        if (channel.marks->empty()) OnChannelEndedTrigger.Raise(number);
        else Start(TriggerRemaining(number, source.Place(), channel.marks));
    }
}

// The list is held by value because a handler may start another clip and so replace the channel's
// list. The erase then still takes the told mark from the old one.
void LocalizationManager::TellMark(int channel, Marks marks) {
    OnChannelTrigger.Raise(channel);
    OnTrigger.Raise();
    marks->erase(marks->begin());
}

/// The clip is over, but some marks are not: each follows after one to three seconds, unless the channel is stopped.
Task LocalizationManager::TriggerRemaining(int number, float lastTime, Marks marks) {
    Log("Ended before all triggers fired. Key:{} Time:{} TimingListCount:{}", number, lastTime, marks->size());
    // A count instead of a flag: a stop is noticed even if the channel has begun something new
    // since.
    int stops = _channels[number].stops;
    while (!marks->empty()) {
        float mark = marks->front();
        // A clip over at 10.0 with the marks 10.4 and 15.0 left waits 1 second for the first, as
        // 0.4 is too short, and 3 for the second, as 4.6 is too long.
        co_await Seconds(std::clamp(mark - lastTime, 1.0f, 3.0f));
        if (_channels[number].stops != stops) co_return;
        lastTime = mark;
        TellMark(number, marks);
        Log("TriggerRemaining: Triggered!");
    }
    OnChannelEndedTrigger.Raise(number);
}
