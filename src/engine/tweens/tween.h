#pragma once
#include "engine/scene/object.h"
#include "engine/tweens/ease.h"
#include <array>
#include <concepts>
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>

class Component;
class Drawable;
class CanvasGroup;

/// What a tween writes, and up to where: one property of one target. Made by the words in the next section.
struct Change {
    using Values = std::array<float, 4>;
    struct Property;  // how to read and write it: see changes.cpp
    enum class Path : uint8_t { To, By, Jump, JumpBy, Punch, Shake };

    Ref<Referable> target;
    std::shared_ptr<const Property> property;
    uint8_t axes = 15;  // the numbers that are written, one bit each
    Path path = Path::To;
    bool reversed = false, whole = false;
    Values value{};  // the aim, the amount, or the strength
    std::optional<Values> from;
    float height = 0, elasticity = 1;  // of jumps; of punches
    int count = 0;                     // jumps; swings a second
    Ref<Object> object;                // the target, or the object that it is on

    /// Begins at this value, which is written in the statement that makes the tween, delay or not.
    Change From(Vec3 value) &&;
    Change From(float value) && { return std::move(*this).From(Vec3(value, value, value)); }
    /// Comes in from there: what would be the aim is the beginning, and the present value the aim.
    Change Reversed() &&;
    /// Writes whole numbers only.
    Change Whole() &&;
};

// ---- the words. "To" and "By" of one axis leave the others alone.

Change MoveTo(Object& object, Vec3 world);
Change MoveXTo(Object& object, float x);
Change MoveYTo(Object& object, float y);
Change MoveBy(Object& object, Vec3 amount);  // writes only the axes that it changes
Change LocalMoveTo(Object& object, Vec3 place);
Change LocalMoveXTo(Object& object, float x);
Change LocalMoveYTo(Object& object, float y);
Change LocalMoveBy(Object& object, Vec3 amount);
Change AnchoredMoveTo(Object& object, Vec2 place);  // on a canvas, counted from the anchors
Change AnchoredMoveXTo(Object& object, float x);
Change AnchoredMoveYTo(Object& object, float y);
Change AnchoredMoveBy(Object& object, Vec2 amount);
Change JumpTo(Object& object, Vec3 local, float height, int jumps = 1);
Change JumpBy(Object& object, Vec3 amount, float height, int jumps = 1);
Change ScaleTo(Object& object, Vec3 scale);
Change ScaleTo(Object& object, float all);
Change ScaleXTo(Object& object, float x);
Change ScaleYTo(Object& object, float y);
Change TurnTo(Object& object, Vec3 localAngles);  // by the plain difference: 720 is two turns
Change TurnTo(Object& object, float angle);       // in the picture plane
Change TurnBy(Object& object, Vec3 amount);
Change TurnBy(Object& object, float angle);
Change SizeTo(Object& object, Vec2 size);  // of its rectangle, or of its sliced picture
Change ColourTo(Drawable& drawable, Colour colour);
Change FadeTo(Drawable& drawable, float alpha);
Change FadeTo(CanvasGroup& group, float opacity);
/// Swings out and back to where it was; `swings` a second, each weaker; elasticity 0 never swings to the other side.
Change PunchScale(Object& object, Vec3 strength, int swings = 10, float elasticity = 1);
Change PunchTurn(Object& object, Vec3 strength, int swings = 10, float elasticity = 1);
Change PunchPlace(Object& object, Vec3 strength, int swings = 10, float elasticity = 1);
Change ShakeScale(Object& object, Vec3 strength, int swings = 10);
Change ShakeTurn(Object& object, Vec3 strength, int swings = 10);
Change ShakePlace(Object& object, Vec3 strength, int swings = 10);
/// Any number through a reader and a writer; it belongs to `owner` and ends with it.
Change ValueTo(Component& owner, std::function<float()> read, std::function<void(float)> write, float to);

// ---- making tweens

struct TweenOptions {
    float time = 1;
    float delay = 0;  // before the first leg only
    Ease ease = Ease::QuadOut;
    int loops = 1;                       // single ways, each of the full time; -1 = endless
    bool restart = false;                // loops begin anew instead of going there and back
    std::optional<int> id = {};          // shared by many; "no id" is not id 0
    Component* owner = nullptr;          // the tween also ends with it
    bool keep = false;                   // stays after its end, to be played again
    std::function<void()> onStart = {};  // at the real start, after the delay
    std::function<void()> onEnd = {};
};

class TweenHandle {
public:
    bool IsRunning() const;  // not once it ended, was stopped, or its target is gone
    bool IsDone() const { return !IsRunning(); }
    void Stop() const;      // stays where it is
    void Complete() const;  // writes the end value now and calls `onEnd`
    void Restart() const;   // from its beginning, delay included
    // for kept ones:
    void Pause() const;
    void Play() const;
    void Rewind() const;  // back at the beginning, waiting

private:
    friend struct TweenList;
    std::weak_ptr<class RunningTween> tween;
};

/// Begins in this statement: `Tween(MoveTo(*card, {600, 450}), {.time = 2, .ease = Ease::CircOut});`
TweenHandle Tween(Change change, TweenOptions options = {});
/// Several values at once: `Tween({MoveTo(*bamboo, mouth), ScaleTo(*bamboo, 0)}, {.time = 1});`
TweenHandle Tween(std::vector<Change> changes, TweenOptions options = {});

/// One step of a sequence: changes side by side, a pause, or a call. Its loops are finite; `id`, `owner` and `keep` are
/// the sequence's matter.
struct Leg {
    Leg(Change change, TweenOptions options = {});
    Leg(std::vector<Change> changes, TweenOptions options = {});
    template <std::invocable Call> Leg(Call call) : options{.time = 0, .onStart = std::move(call)} {}
    static Leg Pause(float seconds);

    std::vector<Change> changes;
    TweenOptions options;
};

/// One after the other; counts as one tween, and its loops begin anew. `time` and `ease` of its options mean nothing.
///     Sequence({{MoveXTo(*boat, 900), {.time = 1}}, Leg::Pause(7), {MoveXTo(*boat, 0), {.time = 0.5f}}}, {.loops =
///     -1});
TweenHandle Sequence(std::vector<Leg> legs, TweenOptions options = {});

// ---- all tweens

namespace Tweens {

bool IsTweened(const Referable& target);
void Stop(int id);
void Stop(const Referable& target);
void StopBelow(const Object& object);  // on the object, its components, and all below
void StopAll();
enum class Callbacks { Run, Skip };
void Complete(int id, Callbacks callbacks = Callbacks::Run);
void Complete(const Referable& target, Callbacks callbacks = Callbacks::Run);
void CompleteBelow(const Object& object, Callbacks callbacks = Callbacks::Run);
/// Every finite one, in the order in which they were started, without callbacks.
void CompleteAll();

/// From now on a tween that begins takes over the numbers that it writes from running ones: for everything in the
/// running scene, or for an object and all below it.
void ReplaceInScene();
void ReplaceBelow(Object& object);

// for the frame loop:
void Step();
void SceneEnded();

}  // namespace Tweens
