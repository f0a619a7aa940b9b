#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/sound/sound.h"

// The camera of the mini game, and what happens around the spark.

/// Makes a unit a metre for as long as its scene lasts. It comes before all bodies.
class MetricPhysics : public Component {
    void Created() override;
    void Destroyed() override;

    Vec2 usualGravity;

    SCENE_VALUES(MetricPhysics, Component)
};

/// Follows softly, at the distance that it began with.
class ObjectFollow : public Component {
    void Started() override { offset = object().Position() - target->Position(); }
    void PhysicsStep() override;

    Ref<Object> target;
    float smoothing = 5;
    Vec3 offset;

    SCENE_VALUES(ObjectFollow, Component, target, smoothing)
};

/// The tiled picture beside it goes along with the camera, while its stones seem to stand still.
class TowerWall : public Component {
    void LateFrame() override;

    SCENE_VALUES(TowerWall, Component)
};

/// Lets the red and the blue of all that its camera shows slide apart, and together again.
class ChromaticAberration : public Drawable {
public:
    void StartAbberation();
    float ChromaticAbberation = 0;  // how far, in the camera's units

    Rect Local() const override;
    void Draw(Pen& pen) const override;

private:
    void LateFrame() override;
    Task RiseAndFall();

    float maxTime = 0, minTime = 0, speedMulti = 1;
    std::shared_ptr<const Picture> frame;  // as it would be without this

    SCENE_VALUES(ChromaticAberration, Drawable, maxTime, minTime, speedMulti)
};

/// The camera stays where the shake leaves it.
class SimpleCameraShake : public Component {
public:
    void StartShake();

private:
    Task Shake();

    float shakeDuration = 0.5f, shakeMagnitude = 0.1f;

    SCENE_VALUES(SimpleCameraShake, Component, shakeDuration, shakeMagnitude)
};

/// Bursts: pushes its children apart, sounds, and is gone a while later.
class DestroySceneObject : public Component {
    void Started() override;

    std::shared_ptr<const SoundClip> destroySound, destroySoundTwo;
    float delay = 0, pushChildAmount = 0;
    bool destroyChildren = false;  // otherwise they stay

    SCENE_VALUES(DestroySceneObject, Component, destroySound, destroySoundTwo, delay, pushChildAmount, destroyChildren)
};

/// Hides itself after a while.
class DisableSceneObject : public Component {
    void Started() override;

    float delay = 0;

    SCENE_VALUES(DisableSceneObject, Component, delay)
};

/// Dances on a canvas: hops (1) or shakes (2).
class ShakeToTheBeatTobix : public Component {
    void Started() override;

    bool animation1 = false, animation2 = false;

    SCENE_VALUES(ShakeToTheBeatTobix, Component, animation1, animation2)
};

/// Shows one more character of its text each second, then none again.
class AnimatedDots : public Component {
    void Started() override;

    int index = 0;

    SCENE_VALUES(AnimatedDots, Component)
};
