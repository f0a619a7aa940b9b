#pragma once
#include "engine/animation/character.h"
#include "engine/sound/sound.h"

/// A long path through the land, with a stop for each animal and one for the feast.
class G26BackgroundScroller : public Component {
public:
    enum class ScrollTargets { rabbit, bear, frog, reward };
    BOOST_DESCRIBE_NESTED_ENUM(ScrollTargets, rabbit, bear, frog, reward)
    void ScrollTo(ScrollTargets target);

private:
    Ref<Object> bgParent, bgParallaxBack;
    Ref<Object> bgRabbit, bgBear, bgFrog, bgReward;

    SCENE_VALUES(G26BackgroundScroller, Component, bgParent, bgParallaxBack, bgRabbit, bgBear, bgFrog, bgReward)
};

/// An animal that watches from its stop; it stands beside its `Character`.
class G26AnimalAnimationController : public Component {
public:
    enum class AnimalAnimations { Idle, Happy, Sad };
    void SetAnimation(AnimalAnimations anim);

private:
    std::string idle, happy, sad;  // its clips

    SCENE_VALUES(G26AnimalAnimationController, Component, idle, happy, sad)
};
