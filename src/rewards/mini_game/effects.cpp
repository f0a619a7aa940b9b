/*
 * Small components that each change the object they sit on, mostly by a task or tween begun at the
 * start. Some work once a frame or physics step instead: the camera follows its target, the wall's
 * picture is shifted to match, and the colours are split from a captured frame. The shake and the
 * colour split wait for a call, and a new call replaces the run in progress.
 */
#include "rewards/mini_game/effects.h"
#include "engine/assets/assets.h"
#include "engine/data/text.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/pen.h"
#include "engine/drawing/screen.h"
#include "engine/interface/rectangle.h"
#include "engine/physics/body.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include <algorithm>

COMPONENT(MetricPhysics)
COMPONENT(ObjectFollow)
COMPONENT(TowerWall)
COMPONENT(ChromaticAberration)
COMPONENT(SimpleCameraShake)
COMPONENT(DestroySceneObject)
COMPONENT(DisableSceneObject)
COMPONENT(ShakeToTheBeatTobix)
COMPONENT(AnimatedDots)

void MetricPhysics::Created() {
    // Must be read before the change below, as Destroyed gives this value back to the scenes that
    // follow.
    usualGravity = Physics::Gravity();
    Physics::UnitsPerMetre(1);
    Physics::Gravity({0, -9.81f});
}

void MetricPhysics::Destroyed() {
    Physics::UnitsPerMetre(Physics::usualUnitsPerMetre);
    Physics::Gravity(usualGravity);
}

// ---- the camera

void ObjectFollow::PhysicsStep() {
    Vec3 way = target->Position() + offset - object().Position();
    // With smoothing 5 and steps of 0.02 seconds, each step covers a tenth of the remaining way.
    // The clamp keeps long steps from overshooting the target.
    object().Position(object().Position() + way * std::clamp(smoothing * Physics::stepTime, 0.f, 1.f));
}

void TowerWall::LateFrame() {
    Sprite& stones = Need<Sprite>();
    // The offset is a share of one tile: at height 5, with stones 4 high and a scale of 2, it is 5
    // / 8 = 0.625.
    stones.Offset({0, object().Position().y / (stones.Shown()->size.y * object().Scale().y)});
}

void ChromaticAberration::StartAbberation() {
    StopTasks();
    Start(RiseAndFall());
}

Task ChromaticAberration::RiseAndFall() {
    // A reference to the public field, so each step of the loops is what Draw uses as the
    // distance.
    float& elapsed = ChromaticAbberation;
    // From 0 to 1 at speed 2 takes half a second, and as long back. The speed must be above zero,
    // or the loop wouldn't end.
    for (elapsed = minTime; elapsed < maxTime; co_await NextFrame()) elapsed += FrameTime() * speedMulti;
    for (elapsed = maxTime; elapsed > minTime; co_await NextFrame()) elapsed -= FrameTime() * speedMulti;
    elapsed = minTime;
}

void ChromaticAberration::LateFrame() {
    frame = nullptr;  // or it would be in the next one
    // Captured only while there is something to shift; without a frame, Draw leaves the picture as
    // it is.
    if (ChromaticAbberation > 0) frame = Screen::Capture();
}

Rect ChromaticAberration::Local() const {
    Vec2 size = Need<Camera>().View().Size();
    return {-size.x / 2, -size.y / 2, size.x, size.y};
}

void ChromaticAberration::Draw(Pen& pen) const {
    if (!frame) return;
    constexpr Colour red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};
    // Covers the ordinary picture, which would otherwise show behind the three shifted ones.
    pen.Plain(Local(), Colour::black);
    for (auto [side, part] : {std::pair(-1.f, red), {0.f, green}, {1.f, blue}}) {
        Rect place = Local();
        // At 0.1, red moves 0.1 to the left and blue 0.1 to the right, while green stays.
        place.left += side * ChromaticAbberation;
        auto corners = place.Corners();
        pen.Shape({corners[0], corners[1], corners[2], corners[3]}, frame->texture.get(),
                  {{0, 0}, {1, 0}, {1, 1}, {0, 1}}, part, true);
    }
}

void SimpleCameraShake::StartShake() {
    StopTasks();
    Start(Shake());
}

Task SimpleCameraShake::Shake() {
    for (float elapsed = 0; elapsed < shakeDuration; co_await NextFrame()) {
        elapsed += FrameTime();
        // Full strength for the first three quarters, then down to none: of 0.5 seconds, 0.375
        // still gives 1, and 0.4375 gives 0.5.
        float damper = 1 - std::clamp(4 * elapsed / shakeDuration - 3, 0.f, 1.f);
        // While time stands still the camera does too, and the shake goes on afterwards.
        float strength = FrameTime() > 0 ? shakeMagnitude * damper : 0;
        Vec3 step{Random().Float(-1, 1) * strength, Random().Float(-1, 1) * strength * strength};
        object().Position(object().Position() + step);
    }
}

// ---- effects

void DestroySceneObject::Started() {
    // Goes through a copy, because taking a child away changes the list of children.
    for (Object* child : std::vector(object().Children())) {
        // Children that are to stay must leave before this object is destroyed.
        if (!destroyChildren) child->Parent(nullptr);
        auto* body = child->Get<Body>();
        if (!body || pushChildAmount == 0) continue;
        // The push grows with the distance: 2 units away and an amount of 3 give 6. A child right
        // at the centre only twists.
        body->Push((child->Position() - object().Position()).XY() * pushChildAmount);
        body->Twist(Random().InsideUnitSphere().z);
    }
    for (auto& sound : {destroySound, destroySoundTwo})
        if (sound) Sound::PlayOnce(sound, 1);
    DestroyAfter(&object(), delay);
}

void DisableSceneObject::Started() {
    After(delay, [this] { object().Hide(); });
}

void ShakeToTheBeatTobix::Started() {
    // A random start, so that several dancers don't move in step.
    float delay = Random().Float();
    if (animation1)
        Tween(MoveYTo(object(), Need<Rectangle>().Size().y / 2), {.time = 0.33f, .delay = delay, .loops = -1});
    else if (animation2) Tween(ShakeTurn(object(), {0, 0, 15}, 2), {.time = 1, .delay = delay, .loops = -1});
}

void AnimatedDots::Started() {
    // The full text is kept from the start, since the label soon holds only a part of it.
    Repeat(1, 1, [this, characters = Characters(Need<Text>().Words())] {
        // Three characters give the lengths 1, 2, 3, 0 and 1 again. Counting characters instead of
        // bytes keeps letters such as "ä" whole.
        index = index < int(characters.size()) ? index + 1 : 0;
        Need<Text>().Words(Utf8(characters.substr(0, index)));
    });
}
