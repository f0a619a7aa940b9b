#pragma once
#include "engine/math.h"
#include "engine/scene/object.h"
#include "engine/tweens/ease.h"
#include <functional>
#include <initializer_list>
#include <optional>
#include <vector>

class Component;
class Drawable;
class CanvasGroup;

/// What a tween writes, on which target, and up to what. Made by the words below.
struct Change;

// ---- the words: everything about places is in units, about angles in degrees
Change MoveTo(Object& object, Vec3 world);           // also MoveBy, LocalMoveTo, LocalMoveBy; one axis: MoveX, MoveY, MoveZ…
Change MoveBy(Object& object, Vec3 amount);          // writes only the axes that it changes
Change MoveXTo(Object& object, float x);
Change MoveYTo(Object& object, float y);
Change MoveZTo(Object& object, float z);
Change LocalMoveTo(Object& object, Vec3 place);
Change LocalMoveBy(Object& object, Vec3 amount);
Change LocalMoveXTo(Object& object, float x);
Change LocalMoveYTo(Object& object, float y);
Change LocalMoveZTo(Object& object, float z);
Change AnchoredMoveTo(Object& object, Vec2 place);
Change AnchoredMoveXTo(Object& object, float x);
Change AnchoredMoveYTo(Object& object, float y);
Change JumpTo(Object& object, Vec3 local, float height, int jumps);
Change ScaleTo(Object& object, Vec3 scale);
Change ScaleTo(Object& object, float all);
Change ScaleXTo(Object& object, float x);
Change ScaleYTo(Object& object, float y);
Change TurnTo(Object& object, Vec3 localAngles);
Change TurnBy(Object& object, Vec3 amount);
Change SizeTo(Object& object, Vec2 size);            // its rectangle, or its sliced picture
Change ColourTo(Drawable& drawable, Colour colour);
Change FadeTo(Drawable& drawable, float alpha);
Change FadeTo(CanvasGroup& group, float opacity);
Change PunchScale(Object& object, Vec3 strength, int vibrato = 10, float elasticity = 1);
Change PunchTurn(Object& object, Vec3 strength, int vibrato = 10, float elasticity = 1);
Change ShakePlace(Object& object, Vec3 strength, int vibrato = 10, float randomness = 90);
Change ShakeScale(Object& object, Vec3 strength, int vibrato = 10, float randomness = 90);
Change ShakeTurn(Object& object, Vec3 strength, int vibrato = 10, float randomness = 90);
/// Any number through a reader and a writer; it belongs to `owner` and ends with it.
Change ValueTo(Component& owner, std::function<float()> read, std::function<void(float)> write, float to);

struct Change {
    /// Comes in from there: the place to come back to is read and `from` is written in the statement itself.
    Change From(Vec3 from) &&;
    Change From(float from) &&;
    // the rest is the implementation's: target, numbers written, how they are read and written
};

struct TweenOptions {
    float time = 1;
    float delay = 0;                       // before the first leg only
    Ease ease = Ease::QuadOut;
    int loops = 1;                         // single ways, each of the full time; -1 = endless
    bool restart = false;                  // loops from the start again instead of there and back
    std::optional<int> id;                 // shared by many; "no id" is not id 0
    Component* owner = nullptr;            // the tween ends with it; by default with its target
    bool keep = false;                     // stays after its end, to be played to and fro again
    bool unscaled = false;                 // by real time although its target follows game time
    std::function<void()> onStart, onEnd;  // at the real start, after the delay; at the end
};

class TweenHandle {
public:
    bool IsRunning() const;                // false once it ended, was stopped, or its target is gone
    bool IsDone() const { return !IsRunning(); }
    void Stop();                           // stays where it is
    void Complete();                       // writes the end value now, calls the end callback
    void Restart();
    // for kept ones
    void Pause();
    void Play();
    void PlayBackwards();
    void Rewind();
};

/// Begins in this statement: `Tween(MoveTo(*card, {600, 450}), {.time = 2, .ease = Ease::CircOut});`
TweenHandle Tween(Change change, TweenOptions options = {});
/// Several values at once: `Tween({MoveTo(*bamboo, mouth), ScaleTo(*bamboo, 0)}, {.time = 1});`
TweenHandle Tween(std::initializer_list<Change> changes, TweenOptions options = {});

/// One leg of a sequence: tweens side by side, a pause, or a call.
struct Leg {
    Leg(Change change, TweenOptions options = {});
    Leg(std::initializer_list<Change> changes, TweenOptions options = {});
    Leg(std::function<void()> call);
    static Leg Pause(float seconds);
};
/// One after the other; counts as one tween: `Sequence({{MoveXTo(*boat, 900), {.time = 1}}, Leg::Pause(7), …}, {.loops = -1});`
TweenHandle Sequence(std::vector<Leg> legs, TweenOptions options = {});

namespace Tweens {
bool IsTweened(const Referable& target);
void Stop(int id);
void Stop(const Referable& target);
void StopBelow(const Object& object);
void StopAll();
void Complete(int id, bool callbacks = true);
void Complete(const Referable& target, bool callbacks = true);
/// Every finite running one, in the order in which they were started, without callbacks.
void CompleteAll();
/// From now on a new tween takes over the numbers that it writes from running ones: for a scene, or below one object.
void ReplaceInScene();
void ReplaceBelow(Object& object);
} // namespace Tweens
