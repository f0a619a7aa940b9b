/*
 * Moves tweens along their time line. Each Step adds the frame's time, and Advance then begins,
 * shows and ends the legs that this time has reached, while their tracks read start values from
 * the targets and write new ones. The flags on the legs remember what is already done, so that
 * nothing is begun or told twice in one pass. Callbacks may stop, pause or rewind the tween in the
 * middle of Advance, which leaves as soon as Tell returns false. A tween that begins may also take
 * numbers away from others in TweenList::all.
 */
#include "engine/tweens/running_tween.h"
#include "engine/scene/component.h"
#include "engine/scene/guard.h"
#include <algorithm>
#include <cmath>

namespace {

using Path = Change::Path;
using Values = Change::Values;

/// Ends less apart than this count as equal. Waits allow half of it, so that of equal lengths the tween is never the
/// later one.
constexpr double same = 2 * Clock::tolerance;
constexpr double endless = 1e30;

/// Swings out and back: swing i of n lasts i parts of the time and is weaker than the one before.
float SwingAt(const Change& change, int axis, float progress, float time) {
    // With 4 swings the lengths are 0.1, 0.2, 0.3 and 0.4 of the time. For a punch of strength v
    // and elasticity 1 the peaks are v, -0.75v, 0.5v and 0, so it ends where it began.
    int swings = std::max(2, int(change.count * time));
    auto peak = [&](int swing) -> float {  // where swing number `swing` ends
        if (swing == 0 || swing == swings) return 0;
        float left = change.value[axis] * (1 - float(swing - 1) / swings);
        bool back = swing % 2 == 0;
        if (change.path == Path::Punch) return back ? -left * change.elasticity : left;
        // The factor made from it lies between 0.5 and just under 1. It depends on swing and axis
        // alone, so every frame of one swing finds the same peak.
        uint32_t noise = (swing * 4 + axis) * 2654435761u;  // shakes never use up a draw of the game's own chance
        return (back ? -left : left) * (0.5f + float(noise >> 16) / 131072.0f);
    };
    float parts = swings * (swings + 1) / 2.0f, passed = 0;
    for (int swing = 1; swing <= swings; swing++) {
        float length = swing / parts;
        // The last swing also takes progress 1 and whatever rounding leaves over.
        if (progress < passed + length || swing == swings) {
            float way = Ease(Ease::QuadOut).At(std::clamp((progress - passed) / length, 0.0f, 1.0f));
            return peak(swing - 1) + (peak(swing) - peak(swing - 1)) * way;
        }
        passed += length;
    }
    return 0;
}

// Relies on Punch and Shake standing last in the enum.
bool Swings(const Change& change) { return change.path >= Path::Punch; }
bool Jumps(const Change& change) { return change.path == Path::Jump || change.path == Path::JumpBy; }

}  // namespace

// ---- tracks

void Track::Write(const Values& values) const {
    if (!change.whole) return change.property->write(*change.target, values, change.axes);
    Values whole = values;
    // Rounds a copy for writing only; start and end keep their fractions, so slow movements do not
    // get stuck.
    for (float& value : whole) value = std::nearbyint(value);
    change.property->write(*change.target, whole, change.axes);
}

// Swings end where they start, hence their aim is the start itself. The relative paths add the
// amount to all four numbers, and the axes mask decides later which of them are written.
Values Track::Aim(const Values& from) const {
    if (Swings(change)) return from;
    Values aim = change.value;
    if (change.path == Path::By || change.path == Path::JumpBy)
        for (int i = 0; i < 4; i++) aim[i] += from[i];
    return aim;
}

void Track::Prepare() {
    // Aim must run before value and path are overwritten, since it reads both. A By of 100 at 300
    // becomes a To from 400 to 300.
    if (change.reversed) {
        Values now = Read();
        change.from = Aim(now);
        change.value = now;
        change.path = Path::To;
    }
    if (change.from) Write(*change.from);
}

// Runs when the leg begins, not when the tween is made, so a relative change in a sequence counts
// from where the earlier legs have left the target.
void Track::Begin() {
    start = change.from ? *change.from : Read();
    end = Aim(start);
}

void Track::Show(float linear, float eased, float time) const {
    Values values;
    for (int i = 0; i < 4; i++) values[i] = start[i] + (end[i] - start[i]) * eased;
    // Swings follow the linear progress and ignore the ease.
    if (Swings(change)) {
        for (int i = 0; i < 4; i++) values[i] = start[i] + SwingAt(change, i, linear, time);
    } else if (Jumps(change)) {
        // The ground axes go evenly and only the height is eased. Each hop is a parabola that adds
        // the full height at its middle: with 2 jumps, progress 0.25 gives hop 0.5 and 4 * 0.5 *
        // 0.5 = 1 times the height.
        for (int i : {0, 2}) values[i] = start[i] + (end[i] - start[i]) * linear;
        float hop = linear * change.count - std::floor(linear * change.count);
        values[1] += change.height * 4 * hop * (1 - hop);
    }
    Write(values);
}

// ---- legs

double TweenLeg::End() const { return ways < 0 ? endless : begin + double(way) * ways; }

void TweenLeg::Begin() {
    begun = true;
    for (Track& track : tracks) track.Begin();
}
void TweenLeg::ShowStart() const {
    for (const Track& track : tracks) track.Write(track.start);
}
void TweenLeg::ShowEnd() const {
    // An even number of ways there and back finishes at the start.
    bool home = !restart && ways % 2 == 0;
    for (const Track& track : tracks) track.Write(home ? track.start : track.end);
}
// Takes the time since the leg began. With a way of 2 seconds, 3.5 gives 1.75 ways: one is done,
// progress is 0.75, and on the way back it becomes 0.25. Advance sends legs without a length to
// ShowEnd, so the division never meets a way of 0.
void TweenLeg::Show(double time) const {
    double passed = time / way;
    auto done = int64_t(passed);
    float progress = float(passed - double(done));
    if (!restart && done % 2) progress = 1 - progress;
    float eased = ease.At(progress, way);
    for (const Track& track : tracks) track.Show(progress, eased, way);
}

// ---- tweens

/// The last one that goes takes the tween along; a sequence of mere pauses and calls never had any.
template <class Test> void RunningTween::RemoveTracks(Test test) {
    bool removed = false, left = false;
    for (TweenLeg& leg : legs) {
        removed |= std::erase_if(leg.tracks, test) > 0;
        left |= !leg.tracks.empty();
    }
    over |= removed && !left;
}

bool RunningTween::IsThere() {
    // Searches the targets again only after something was destroyed anywhere. hasOwner tells a
    // lost owner from one that was never given.
    if (dropsSeen != References::Drops()) {
        dropsSeen = References::Drops();
        if (!over) RemoveTracks([](const Track& track) { return !track.change.target; });
        if (hasOwner && !owner) over = true;
    }
    return !over;
}

bool RunningTween::Writes(const Referable& target) const {
    for (const TweenLeg& leg : legs)
        for (const Track& track : leg.tracks)
            if (track.change.target == &target || track.change.object.Get() == &target) return true;
    return false;
}
bool RunningTween::WritesBelow(const Object& top) const {
    for (const TweenLeg& leg : legs)
        for (const Track& track : leg.tracks)
            if (const Object* object = track.change.object.Get(); object && (object == &top || object->IsBelow(top)))
                return true;
    return false;
}

/// By the clock of its first target.
float RunningTween::FrameTime() const {
    if (Clock::FrameTime() == Clock::MovingFrameTime()) return Clock::FrameTime();
    const Object* object = owner ? &owner->object() : nullptr;
    // Runs backwards so that the first leg with tracks has the last word, even over the owner's
    // object.
    for (size_t i = legs.size(); i--;)
        if (!legs[i].tracks.empty()) object = legs[i].tracks.front().change.object.Get();
    return object && object->RunsWithoutTimeScale() ? Clock::MovingFrameTime() : Clock::FrameTime();
}

void RunningTween::Step() {
    if (rests || !IsThere()) return;
    if (madeIn != Clock::Frame()) time += FrameTime();
    Advance(true);
}

/// Brings everything to where it belongs at `time`.
void RunningTween::Advance(bool callbacks) {
    if (time < -same) return;
    // Also true again after Rest, so a tween that is played anew takes over numbers anew.
    if (!started) Begin();
    for (size_t i = 0; i < legs.size() && !over; i++) {
        TweenLeg& leg = legs[i];
        if (leg.ended || time < leg.begin - same) continue;
        // Happens once in the tween's life: Rewind leaves `begun` set, so relative changes do not
        // add up from loop to loop.
        if (!leg.begun) leg.Begin();
        // The mark is set even when callbacks are skipped or the call returns false, so a tween
        // paused by its onStart goes on later without calling it again.
        if (!std::exchange(leg.announced, true) && callbacks && !Tell(leg.onStart)) return;
        if (time < leg.End() - same) {
            leg.Show(std::max(0.0, time - leg.begin));
            continue;
        }
        // Set before onEnd is called, because Advance may leave right after it.
        leg.ended = true;
        leg.ShowEnd();
        // End calls the last onEnd, and only after the final loop.
        bool isLast = i + 1 == legs.size();  // its word is the tween's
        if (!isLast && callbacks && !Tell(leg.onEnd)) return;
    }
    if (!over && !rests && time >= length - same) End(callbacks);
}

void RunningTween::End(bool callbacks) {
    if (loops < 0 || --loops > 0) {
        // The overshoot goes into the next loop: length 2 at time 2.05 goes on at 0.05. At most
        // one loop ends in a Step.
        double rest = time - length;
        Rewind();
        time = length > 0 ? std::max(0.0, rest) : 0;
        return;
    }
    // Keeps a tween that is played again from counting below 0, which would mean endless.
    loops = 1;
    if (keep) Rest();
    else over = true;
    // Comes last, so that the callback can restart a kept tween without its new state being
    // overwritten here.
    if (callbacks && !legs.empty()) Tell(legs.back().onEnd);
}

/// False when the callback has stopped or paused the tween, destroyed what it writes, or sent it elsewhere in its time.
/// What it throws ends the callback alone.
bool RunningTween::Tell(const std::function<void()>& callback) {
    if (!callback) return true;
    double before = time;
    Guarded(owner.Get(), callback);
    // Restarting without a delay at time 0 leaves the time as it was; `started`, which Rest
    // clears, still gives it away.
    return IsThere() && started && !rests && time == before;
}

void RunningTween::Complete(bool callbacks) {
    bool isEndless = loops < 0 || length >= endless;
    if (rests || isEndless || !IsThere()) return;
    // Makes End finish instead of going round again. At `length` every leg not yet ended is begun
    // and ended in order, and a running delay is skipped.
    loops = 1;
    time = length;
    Advance(callbacks);
}

void RunningTween::Rewind() {
    // Backwards, so that where several legs write one value, the start of the earliest is written
    // last and stays. Legs not begun have no start to write yet.
    for (size_t i = legs.size(); i--;) {
        if (legs[i].begun) legs[i].ShowStart();
        legs[i].announced = legs[i].ended = false;
    }
    time = 0;
}

void RunningTween::Rest() {
    rests = true;
    started = false;
}

// ---- replacing

static bool IsReplacing(const Object& object) {
    if (TweenList::replacesInScene) return true;
    for (const Ref<Object>& top : TweenList::replacingTops)
        if (top && (top == &object || object.IsBelow(*top))) return true;
    return false;
}

void RunningTween::Begin() {
    started = true;
    for (const TweenLeg& leg : legs)
        for (const Track& track : leg.tracks) {
            // Properties of the group Own, and changes without an object, take nothing from
            // others.
            if (track.change.property->group == Change::Property::Own || !track.change.object ||
                !IsReplacing(*track.change.object))
                continue;
            // Tweens still in their delay lose nothing. Skipping itself keeps the legs of one
            // sequence from robbing each other.
            for (auto& other : TweenList::all)
                if (other.get() != this && other->started && !other->over) other->LoseNumbersOf(track.change);
        }
}

void RunningTween::LoseNumbersOf(const Change& change) {
    RemoveTracks([&](Track& mine) {
        bool isSame = mine.change.object == change.object && mine.change.property->group == change.property->group;
        // Only the shared numbers go: axes 7 against 1 leaves 6, and the track goes on with those.
        // It is removed when no bit is left.
        if (isSame) mine.change.axes &= ~change.axes;
        return isSame && !mine.change.axes;
    });
}

TweenHandle TweenList::Add(std::shared_ptr<RunningTween> tween) {
    TweenHandle handle;
    // The handle holds only a weak reference, taken before the move empties the pointer; the list
    // keeps the tween alive.
    handle.tween = tween;
    all.push_back(std::move(tween));
    return handle;
}
