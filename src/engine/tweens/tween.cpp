#include "engine/tweens/tween.h"
#include "engine/clock.h"
#include "engine/scene/component.h"
#include "engine/tweens/changes.h"
#include <algorithm>
#include <cmath>

// All tweens lie in one list, in the order in which they were made; so of two that write one value, the later one has
// the last word. A tween is a time line of legs; a plain one has a single leg.
//
//     RunningTween   delay | leg | leg | …     id, owner, loops
//       TweenLeg     |--way--|--way--|         time, ease, callbacks
//         Track      what it writes: target, property, start, end

namespace {

using Values = Change::Values;

constexpr double same = 0.0001;    // ends less apart than this count as equal
constexpr double endless = 1e30;

/// Swings out and back: swing i of n lasts i parts of the time and is weaker than the one before.
float SwingAt(const Change& change, float strength, int axis, float progress, float time) {
    int swings = std::max(2, int(change.count * time));
    auto peak = [&](int swing) -> float {    // where swing number `swing` ends
        if (swing == 0 || swing == swings) return 0;
        float left = strength * (1 - float(swing - 1) / swings);
        bool back = swing % 2 == 0;
        if (change.path == Change::Path::Punch) return back ? -left * change.elasticity : left;
        uint32_t noise = (swing * 4 + axis) * 2654435761u;    // shakes never use up a draw of the game's own chance
        return (back ? -left : left) * (0.5f + float(noise >> 16) / 131072.0f);
    };
    float parts = swings * (swings + 1) / 2.0f, passed = 0;
    for (int swing = 1; swing <= swings; swing++) {
        float length = swing / parts;
        if (progress < passed + length || swing == swings) {
            float way = Ease(Ease::QuadOut).At(std::clamp((progress - passed) / length, 0.0f, 1.0f));
            return peak(swing - 1) + (peak(swing) - peak(swing - 1)) * way;
        }
        passed += length;
    }
    return 0;
}

} // namespace

/// One change on its way.
struct Track {
    Change change;
    Values start{}, end{};

    bool IsOwn() const { return change.property->group == Change::Property::Own; }
    Values Read() const { return IsOwn() ? Values{change.read()} : change.property->read(*change.target); }
    void Write(Values values) const {
        if (change.whole)
            for (float& value : values) value = std::nearbyint(value);
        if (IsOwn()) change.write(values[0]);
        else change.property->write(*change.target, values, change.axes);
    }

    Values Aim(const Values& from) const {
        Values aim = change.value;
        if (change.path == Change::Path::By || change.path == Change::Path::JumpBy)
            for (int i = 0; i < 4; i++) aim[i] += from[i];
        return change.path >= Change::Path::Punch ? from : aim;
    }

    /// What is written in the statement that makes the tween, even before a delay.
    void Prepare() {
        if (!change.from && !change.reversed) return;
        Values now = Read();
        if (change.reversed) {
            change.from = Aim(now);
            change.value = now;
            change.path = Change::Path::To;
        }
        Write(*change.from);
    }
    void Begin() {
        start = change.from ? *change.from : Read();
        end = Aim(start);
    }
    void Show(float linear, float eased, float time) const {
        Values values;
        bool jumps = change.path == Change::Path::Jump || change.path == Change::Path::JumpBy;
        for (int i = 0; i < 4; i++) {
            if (change.path >= Change::Path::Punch) values[i] = start[i] + SwingAt(change, change.value[i], i, linear, time);
            else values[i] = start[i] + (end[i] - start[i]) * (jumps && i != 1 ? linear : eased);
        }
        if (jumps) {
            float hop = linear * change.count - std::floor(linear * change.count);
            values[1] += change.height * 4 * hop * (1 - hop);
        }
        Write(values);
    }
};

struct TweenLeg {
    std::vector<Track> tracks;
    double begin = 0;       // on the time line, its own delay included
    float way = 0;          // seconds of one way
    int ways = 1;
    bool restart = false;
    Ease ease;
    std::function<void()> onStart, onEnd;
    bool begun = false, announced = false, ended = false;

    double Length() const { return ways < 0 ? endless : double(way) * ways; }
    double End() const { return begin + Length(); }

    void Begin() {
        begun = true;
        for (Track& track : tracks) track.Begin();
    }
    void ShowEnd() const {
        bool home = !restart && ways % 2 == 0;
        for (const Track& track : tracks) track.Write(home ? track.start : track.end);
    }
    void ShowStart() const {
        for (const Track& track : tracks) track.Write(track.start);
    }
    void Show(double time) const {
        double ways = time / way, done = std::floor(ways);
        float progress = float(ways - done);
        if (!restart && int64_t(done) % 2) progress = 1 - progress;
        float eased = ease.At(progress, way);
        for (const Track& track : tracks) track.Show(progress, eased, way);
    }
};

class RunningTween {
public:
    std::vector<TweenLeg> legs;
    std::optional<int> id;
    Ref<Component> owner;
    bool hasOwner = false, keep = false;
    int loops = 1;
    double length = 0, time = 0;     // `time` is below 0 while a delay runs
    float delay = 0;
    int direction = 1;               // -1 plays backwards, 0 is paused
    uint64_t madeIn = 0;             // the frame, whose time does not count
    bool started = false, over = false;

    bool IsEndless() const { return loops < 0 || length >= endless; }
    /// Drops what writes on destroyed targets; false when nothing is left to do or the owner is gone.
    bool TargetsAreThere() {
        if (hasOwner && !owner) return false;
        bool dropped = false, left = false;
        for (TweenLeg& leg : legs) {
            dropped |= std::erase_if(leg.tracks, [](const Track& track) { return !track.change.target; }) > 0;
            left |= !leg.tracks.empty();
        }
        return left || !dropped;
    }
    const Object* FirstObject() const {
        for (const TweenLeg& leg : legs)
            if (!leg.tracks.empty()) return leg.tracks.front().change.object.Get();
        return nullptr;
    }
    bool Writes(const Referable& target) const {
        for (const TweenLeg& leg : legs)
            for (const Track& track : leg.tracks)
                if (track.change.target == &target) return true;
        return false;
    }
    bool WritesBelow(const Object& top) const {
        for (const TweenLeg& leg : legs)
            for (const Track& track : leg.tracks)
                if (const Object* object = track.change.object.Get(); object && (object == &top || object->IsBelow(top)))
                    return true;
        return false;
    }

    float FrameTime() const {
        if (Clock::FrameTime() == Clock::RealFrameTime()) return Clock::FrameTime();
        const Object* object = FirstObject();
        if (!object && owner) object = &owner->object();
        return object && object->RunsWithoutTimeScale() ? Clock::RealFrameTime() : Clock::FrameTime();
    }

    void Step();
    void Advance(bool callbacks);
    void Complete(bool callbacks);
    void Rewind();
    void TakeOver();
};

/// The list itself, and where tweens replace each other.
class TweenList {
public:
    static TweenHandle Add(std::shared_ptr<RunningTween> tween) {
        TweenHandle handle;
        handle.tween = tween;
        all.push_back(std::move(tween));
        return handle;
    }
    static bool Replaces(const Object& object) {
        if (replacesInScene) return true;
        for (const Ref<Object>& top : replacingTops)
            if (top && (top == &object || object.IsBelow(*top))) return true;
        return false;
    }
    template <class Test> static std::vector<std::shared_ptr<RunningTween>> Those(Test test) {
        std::vector<std::shared_ptr<RunningTween>> found;
        for (auto& tween : all)
            if (!tween->over && test(*tween)) found.push_back(tween);
        return found;
    }

    static inline std::vector<std::shared_ptr<RunningTween>> all;
    static inline std::vector<Ref<Object>> replacingTops;
    static inline bool replacesInScene = false;
};

void RunningTween::TakeOver() {
    for (TweenLeg& leg : legs)
        for (Track& mine : leg.tracks) {
            if (mine.IsOwn() || !mine.change.object || !TweenList::Replaces(*mine.change.object)) continue;
            for (auto& other : TweenList::all) {
                if (other.get() == this || other->over || !other->started) continue;
                bool hasNumbers = false;
                for (TweenLeg& theirs : other->legs) {
                    std::erase_if(theirs.tracks, [&](Track& track) {
                        if (track.change.object == mine.change.object && track.change.property->group == mine.change.property->group)
                            track.change.axes &= ~mine.change.axes;
                        return !track.change.axes;
                    });
                    hasNumbers |= !theirs.tracks.empty();
                }
                if (!hasNumbers) other->over = true;
            }
        }
}

void RunningTween::Step() {
    if (over || direction == 0) return;
    if (!TargetsAreThere()) {
        over = true;
        return;
    }
    if (madeIn != Clock::Frame()) time += FrameTime() * direction;
    if (direction < 0) time = std::max(0.0, time);
    Advance(true);
}

/// Brings everything to where it belongs at `time`.
void RunningTween::Advance(bool callbacks) {
    if (time < -same) return;
    if (!started) {
        started = true;
        TakeOver();
    }
    for (size_t i = 0; i < legs.size() && !over; i++) {
        TweenLeg& leg = legs[i];
        if (direction < 0 && time < leg.End()) leg.ended = false;
        if (leg.ended || time < leg.begin - same) continue;
        if (!leg.begun) leg.Begin();
        if (!std::exchange(leg.announced, true) && leg.onStart && callbacks) leg.onStart();
        if (over) return;
        if (time >= leg.End() - same) {
            leg.ended = true;
            leg.ShowEnd();
            if (leg.onEnd && callbacks && i + 1 < legs.size()) leg.onEnd();
        } else {
            leg.Show(std::max(0.0, time - leg.begin));
        }
    }
    if (over) return;
    if (direction < 0 && time <= same) {
        direction = 0;
        time = 0;
    } else if (direction > 0 && time >= length - same) {
        if (loops < 0 || --loops > 0) {
            double rest = time - length;
            Rewind();
            time = length > 0 ? std::max(0.0, rest) : 0;
            return;
        }
        if (keep) {
            direction = 0;
            loops = 1;
        } else {
            over = true;
        }
        if (callbacks && !legs.empty() && legs.back().onEnd) legs.back().onEnd();
    }
}

void RunningTween::Complete(bool callbacks) {
    if (over || direction == 0 || IsEndless()) return;
    if (!TargetsAreThere()) {
        over = true;
        return;
    }
    loops = 1;
    direction = 1;
    time = length;
    Advance(callbacks);
}

void RunningTween::Rewind() {
    for (size_t i = legs.size(); i-- > 0;) {
        if (legs[i].begun) legs[i].ShowStart();
        legs[i].announced = legs[i].ended = false;
    }
    time = 0;
}

// ---- making

namespace {

TweenLeg MakeLeg(std::vector<Change> changes, TweenOptions& options) {
    TweenLeg leg;
    for (Change& change : changes) leg.tracks.push_back({std::move(change)});
    leg.way = std::max(0.0f, options.time);
    leg.ways = leg.way > 0 ? options.loops : std::max(1, options.loops);
    leg.restart = options.restart;
    leg.ease = options.ease;
    leg.onStart = std::move(options.onStart);
    leg.onEnd = std::move(options.onEnd);
    return leg;
}

std::shared_ptr<RunningTween> MakeTween(const TweenOptions& options) {
    auto tween = std::make_shared<RunningTween>();
    tween->id = options.id;
    tween->owner = options.owner;
    tween->hasOwner = options.owner;
    tween->keep = options.keep;
    tween->delay = std::max(0.0f, options.delay);
    tween->time = -tween->delay;
    tween->madeIn = Clock::Frame();
    return tween;
}

} // namespace

TweenHandle Tween(std::vector<Change> changes, TweenOptions options) {
    auto tween = MakeTween(options);
    tween->legs.push_back(MakeLeg(std::move(changes), options));
    TweenLeg& leg = tween->legs.front();
    tween->length = leg.Length();
    for (Track& track : leg.tracks) track.Prepare();
    TweenHandle handle = TweenList::Add(tween);
    if (tween->delay == 0) {
        tween->started = true;
        tween->TakeOver();
        leg.Begin();
        if (tween->length <= same) leg.ShowEnd();
    }
    return handle;
}

TweenHandle Tween(Change change, TweenOptions options) {
    std::vector<Change> changes;
    changes.push_back(std::move(change));
    return Tween(std::move(changes), std::move(options));
}

Leg::Leg(Change change, TweenOptions options) : options(std::move(options)) { changes.push_back(std::move(change)); }
Leg::Leg(std::vector<Change> changes, TweenOptions options) : changes(std::move(changes)), options(std::move(options)) {}
Leg Leg::Pause(float seconds) { return Leg(std::vector<Change>{}, {.time = seconds}); }
Leg Leg::Beside() && {
    beside = true;
    return std::move(*this);
}

TweenHandle Sequence(std::vector<Leg> legs, TweenOptions options) {
    auto tween = MakeTween(options);
    tween->loops = options.loops;
    double begin = 0;
    for (Leg& leg : legs) {
        double at = leg.beside ? begin : tween->length;
        begin = at;
        float delay = std::max(0.0f, leg.options.delay);
        tween->legs.push_back(MakeLeg(std::move(leg.changes), leg.options));
        tween->legs.back().begin = at + delay;
        tween->length = std::max(tween->length, tween->legs.back().End());
    }
    for (TweenLeg& leg : tween->legs)
        for (Track& track : leg.tracks) track.Prepare();
    // The sequence's own callbacks stand at both ends of the time line.
    if (options.onStart) tween->legs.insert(tween->legs.begin(), TweenLeg{.onStart = std::move(options.onStart)});
    tween->legs.push_back({.begin = tween->length, .onEnd = std::move(options.onEnd)});
    return TweenList::Add(tween);
}

// ---- one tween

bool TweenHandle::IsRunning() const {
    auto there = tween.lock();
    return there && !there->over && there->direction != 0 && there->TargetsAreThere();
}
void TweenHandle::Stop() const {
    if (auto there = tween.lock()) there->over = true;
}
void TweenHandle::Complete() const {
    if (auto there = tween.lock()) there->Complete(true);
}
void TweenHandle::Restart() const {
    if (auto there = tween.lock(); there && there->TargetsAreThere()) {
        there->Rewind();
        there->time = -there->delay;
        there->direction = 1;
    }
}
void TweenHandle::Pause() const {
    if (auto there = tween.lock()) there->direction = 0;
}
void TweenHandle::Play() const {
    if (auto there = tween.lock()) there->direction = 1;
}
void TweenHandle::PlayBackwards() const {
    if (auto there = tween.lock()) {
        there->time = std::min(there->time, there->length);
        there->direction = -1;
    }
}
void TweenHandle::Rewind() const {
    if (auto there = tween.lock(); there && there->TargetsAreThere()) {
        there->Rewind();
        there->direction = 0;
    }
}

// ---- all tweens

namespace Tweens {

namespace {
auto WithId(int id) {
    return [id](const RunningTween& tween) { return tween.id == id; };
}
auto On(const Referable& target) {
    return [&target](const RunningTween& tween) { return tween.Writes(target); };
}
auto Below(const Object& top) {
    return [&top](const RunningTween& tween) { return tween.WritesBelow(top); };
}
template <class Test> void StopThose(Test test) {
    for (auto& tween : TweenList::Those(test)) tween->over = true;
}
template <class Test> void CompleteThose(Test test, Callbacks callbacks) {
    for (auto& tween : TweenList::Those(test)) tween->Complete(callbacks == Callbacks::Run);
}
} // namespace

bool IsTweened(const Referable& target) {
    return !TweenList::Those([&](const RunningTween& tween) { return tween.direction && tween.Writes(target); }).empty();
}
void Stop(int id) { StopThose(WithId(id)); }
void Stop(const Referable& target) { StopThose(On(target)); }
void StopBelow(const Object& object) { StopThose(Below(object)); }
void StopAll() {
    StopThose([](const RunningTween&) { return true; });
}
void Complete(int id, Callbacks callbacks) { CompleteThose(WithId(id), callbacks); }
void Complete(const Referable& target, Callbacks callbacks) { CompleteThose(On(target), callbacks); }
void CompleteBelow(const Object& object, Callbacks callbacks) { CompleteThose(Below(object), callbacks); }
void CompleteAll() {
    CompleteThose([](const RunningTween&) { return true; }, Callbacks::Skip);
}

void ReplaceInScene() { TweenList::replacesInScene = true; }
void SceneEnded() { TweenList::replacesInScene = false; }
void ReplaceBelow(Object& object) {
    std::erase_if(TweenList::replacingTops, [](const Ref<Object>& top) { return !top; });
    TweenList::replacingTops.push_back(&object);
}

void Step() {
    // Those that callbacks make meanwhile have their first step in the next frame.
    for (size_t i = 0, count = TweenList::all.size(); i < count; i++) {
        RunningTween* tween = TweenList::all[i].get();
        tween->Step();
    }
    std::erase_if(TweenList::all, [](auto& tween) { return tween->over; });
}

} // namespace Tweens
