#pragma once
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/drawing/sprite.h"
#include "engine/sound/sound.h"
#include "engine/tweens/tween.h"

/// It bobs where it is, and gets darker the deeper it dives.
class Submarine : public Component {
public:
    void SetDive() { submarineAnimator->Fade("dive"); }
    void SetIdle() { submarineAnimator->Fade("idle"); }
    void Descend(int waterLevel);
    void Ascend();
    void Shake();
    void Idle();  // the shaking is over, and the bobbing begins anew
    void MoveToY(float height, float duration);

private:
    void Started() override { Idle(); }
    Task Bob();
    void Tint(float grey);

    Ref<Character> submarineAnimator;
    Ref<Object> submarineTransform;  // the part that bobs
    Ref<Particles> descendParticles, shakeParticles;
    std::shared_ptr<const SoundClip> descend, shake;
    float idleMinOffset = 15, idleMaxOffset = 40;
    std::vector<Ref<Drawable>> subElements;  // are tinted

    TaskHandle bobbing;

    SCENE_VALUES(Submarine, Component, submarineAnimator, submarineTransform, descendParticles, shakeParticles, descend,
                 shake, idleMinOffset, idleMaxOffset, subElements)
};

/// A strip of segments, one below the other, that moves up behind the submarine: one segment for each right answer.
///
///     the sky │ ▽ │ 2 shallow │ ▽ │ 4 open sea │ ▽ │ 7 deep          ▽: the water gets darker
///
/// For the reward the sea floor takes the strip's place.
class Ocean : public Component {
public:
    void EnterOcean();
    Task DescendIntoWater();
    Task Feedback(bool positive);  // it dives, or it shakes
    Task DescendToGround();        // the clam opens
    Task Ascend(bool toTop);       // to the surface, or into a new ocean just below it

private:
    using Templates = std::vector<std::string>;

    void Started() override;
    void Build();
    void Clear();
    void AddSegment(const Templates& templates, const std::string& name);
    void MoveSegments(float height, TweenOptions options);
    float SegmentHeight(int number) const;
    void ShakeSubmarine(float seconds, float degrees, int swings);

    Ref<Submarine> submarine;
    Ref<Object> segments;
    Ref<Sprite> foregroundOcean;  // the water in which the submarine floats at the surface
    Templates waterlevel_0_prefabs, waterlevel_0_transition_prefabs, waterlevel_1_prefabs,
        waterlevel_1_transition_prefabs, waterlevel_2_prefabs, waterlevel_2_transition_prefabs, waterlevel_3_prefabs,
        waterlevel_reward_prefabs;
    std::vector<std::string> clamInhabitants;  // pictures
    std::shared_ptr<const SoundClip> rewardSfx;
    float descendDuration = 2, shakeDuration = 1.5f;
    float submarineYPos = 320;  // under water

    float segmentsStartY = 0;
    int count = 0, waterDepth = 0;  // answers and dives in this ocean

    SCENE_VALUES(Ocean, Component, submarine, segments, foregroundOcean, waterlevel_0_prefabs,
                 waterlevel_0_transition_prefabs, waterlevel_1_prefabs, waterlevel_1_transition_prefabs,
                 waterlevel_2_prefabs, waterlevel_2_transition_prefabs, waterlevel_3_prefabs, waterlevel_reward_prefabs,
                 clamInhabitants, rewardSfx, descendDuration, shakeDuration, submarineYPos)
};
