/*
 * Makes tweens from changes and options, and gives the game its means to control them, singly by
 * handle or in groups by id, target or object. Plain tweens and sequences both become a
 * RunningTween in TweenList::all, which Tweens::Step moves on once a call. Stopping only sets
 * `over`; the tween leaves the list at the end of the next Step, and until then the other calls
 * pass it by. A plain tween without delay begins while it is being made, a sequence in its first
 * Step.
 */
#include "engine/tweens/tween.h"
#include "engine/scene/component.h"
#include "engine/scene/guard.h"
#include "engine/tweens/running_tween.h"
#include <algorithm>

// ---- making

namespace {

// Moves the callbacks out of the options, so these must not be used for them afterwards; the other
// options stay readable.
TweenLeg MakeLeg(std::vector<Change> changes, TweenOptions& options) {
    TweenLeg leg;
    for (Change& change : changes) leg.tracks.push_back({std::move(change)});
    leg.way = std::max(0.0f, options.time);
    // A leg without length cannot be endless, so -1 becomes 1 here. Other counts stay, because an
    // even one there and back still ends at the start.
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
    // The time line proper begins at 0, so the delay is simply the time below it.
    tween->time = -tween->delay;
    tween->madeIn = Clock::Frame();
    return tween;
}

}  // namespace

TweenHandle Tween(std::vector<Change> changes, TweenOptions options) {
    auto tween = MakeTween(options);
    // Loops of a plain tween are the ways of its one leg; the tween's own count stays 1.
    tween->legs.push_back(MakeLeg(std::move(changes), options));
    TweenLeg& leg = tween->legs.front();
    tween->length = leg.End();
    for (Track& track : leg.tracks) track.Prepare();
    TweenHandle handle = TweenList::Add(tween);
    // Reads the start values now, so changes made to the target later in this frame do not shift
    // them. The callbacks still wait for the first Step, as the leg is neither announced nor ended
    // here.
    if (tween->delay == 0) {
        tween->Begin();
        leg.Begin();
        if (leg.way == 0) leg.ShowEnd();
    }
    return handle;
}

TweenHandle Tween(Change change, TweenOptions options) {
    std::vector<Change> changes;
    // Pushed rather than given as a braced list, which would copy the change.
    changes.push_back(std::move(change));
    return Tween(std::move(changes), std::move(options));
}

Leg::Leg(Change change, TweenOptions options) : options(std::move(options)) { changes.push_back(std::move(change)); }
Leg::Leg(std::vector<Change> changes, TweenOptions options)
    : changes(std::move(changes)), options(std::move(options)) {}
// A leg without tracks, which only takes up time.
Leg Leg::Pause(float seconds) { return Leg(std::vector<Change>{}, {.time = seconds}); }

TweenHandle Sequence(std::vector<Leg> legs, TweenOptions options) {
    auto tween = MakeTween(options);
    tween->loops = options.loops;
    for (Leg& leg : legs) {
        tween->legs.push_back(MakeLeg(std::move(leg.changes), leg.options));
        // Legs of 1, 7 and 0.5 seconds without delays begin at 0, 1 and 8, and the length is 8.5.
        // A leg's own delay leaves a gap before it.
        tween->legs.back().begin = tween->length + std::max(0.0f, leg.options.delay);
        tween->length = tween->legs.back().End();
    }
    // Values given by From show at once for every leg, and where two legs give one for the same
    // number, the later leg's stays. A reversed leg takes its aim now, not when its turn comes.
    for (TweenLeg& leg : tween->legs)
        for (Track& track : leg.tracks) track.Prepare();
    // The sequence's own callbacks stand at both ends of the time line.
    if (options.onStart) tween->legs.insert(tween->legs.begin(), TweenLeg{.onStart = std::move(options.onStart)});
    // Added even without a callback: since Advance leaves the last leg's onEnd to End, the last
    // real leg would otherwise be told only after the final loop instead of in each.
    tween->legs.push_back({.begin = tween->length, .onEnd = std::move(options.onEnd)});
    return TweenList::Add(tween);
}

// ---- one tween

bool TweenHandle::IsRunning() const {
    // A tween still in its delay counts as running, a paused or resting one does not.
    auto there = tween.lock();
    return there && !there->rests && there->IsThere();
}
void TweenHandle::Stop() const {
    if (auto there = tween.lock()) there->over = true;
}
void TweenHandle::Complete() const {
    if (auto there = tween.lock()) there->Complete(true);
}
void TweenHandle::Restart() const {
    if (auto there = tween.lock(); there && there->IsThere()) {
        // The order matters: Rewind sets the time to 0 and Rest sets `rests`, so the delay and the
        // release have to follow them.
        there->Rewind();
        there->Rest();
        there->time = -there->delay;
        there->rests = false;
    }
}
void TweenHandle::Pause() const {
    // Unlike Rest this leaves `started` set, so Play goes on from the same place without a new
    // beginning.
    if (auto there = tween.lock()) there->rests = true;
}
void TweenHandle::Play() const {
    if (auto there = tween.lock()) there->rests = false;
}
void TweenHandle::Rewind() const {
    if (auto there = tween.lock(); there && there->IsThere()) {
        there->Rewind();
        there->Rest();
    }
}

// ---- all tweens

namespace Tweens {

namespace {
auto WithId(int id) {
    // An empty optional equals no number, so tweens without an id never match, not even 0.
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
    // Works on a list of shared pointers gathered beforehand, so callbacks may make or stop tweens
    // meanwhile. One that was stopped by an earlier callback is left alone by Complete.
    for (auto& tween : TweenList::Those(test)) tween->Complete(callbacks == Callbacks::Run);
}
}  // namespace

bool IsTweened(const Referable& target) {
    return !TweenList::Those([&](const RunningTween& tween) { return !tween.rests && tween.Writes(target); }).empty();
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
    // Clears out destroyed objects whenever a new one comes; until then IsReplacing skips them.
    std::erase_if(TweenList::replacingTops, [](const Ref<Object>& top) { return !top; });
    TweenList::replacingTops.push_back(&object);
}

void Step() {
    // Those that callbacks make meanwhile have their first step in the next frame.
    for (size_t i = 0, count = TweenList::all.size(); i < count; i++) {
        // Refers to the tween and not to its place in the list, which may move in memory when a
        // callback adds another.
        RunningTween& tween = *TweenList::all[i];
        // Stays true unless Step returns normally.
        bool failed = true;  // what a setter throws ends the tween
        Guarded(tween.owner.Get(), [&] { tween.Step(), failed = false; });
        tween.over |= failed;
    }
    // Removed only after the loop, so that the indexes hold while callbacks run.
    std::erase_if(TweenList::all, [](auto& tween) { return tween->over; });
}

}  // namespace Tweens
