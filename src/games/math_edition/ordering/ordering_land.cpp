/*
 * Slides the land until the chosen stop is in view, and fades an animal from one clip to another.
 */
#include "games/math_edition/ordering/ordering_land.h"
#include "engine/data/names.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"

COMPONENT(G26BackgroundScroller)
COMPONENT(G26AnimalAnimationController)

void G26BackgroundScroller::ScrollTo(ScrollTargets target) {
    // Indexed by ScrollTargets, so both keep one order. A stop at 1200 moves the land to -1200 and
    // the back layer to -600, which makes it look farther away.
    Ref<Object> parts[] = {bgRabbit, bgBear, bgFrog, bgReward};
    float x = -parts[int(target)]->LocalPosition().x;
    Log("Scroll to {}", EnumName(target));
    Log("Movetox {}", x);
    Tween({LocalMoveXTo(*bgParent, x), LocalMoveXTo(*bgParallaxBack, x / 2)}, {.time = 3, .ease = Ease::SineInOut});
}

void G26AnimalAnimationController::SetAnimation(AnimalAnimations anim) {
    const std::string* clips[] = {&idle, &happy, &sad};
    Need<Character>().Fade(*clips[int(anim)]);
}
