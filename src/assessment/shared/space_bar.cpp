/*
 * Lights the three arrows in turn, pauses, and puts them out in turn, endlessly: seven beats of
 * 0.25 seconds, so 1.75 a round.
 */
#include "assessment/shared/space_bar.h"
#include "engine/tweens/tween.h"

COMPONENT(SpaceBar)

void SpaceBar::Started() {
    constexpr float beat = 0.25f;
    auto fade = [](Sprite& arrow, float alpha) { return Leg(FadeTo(arrow, alpha), {.time = beat}); };
    Sequence({fade(*tabletEffect1, 1), fade(*tabletEffect2, 1), fade(*tabletEffect3, 1), Leg::Pause(beat),
              fade(*tabletEffect1, 0), fade(*tabletEffect2, 0), fade(*tabletEffect3, 0)},
             {.loops = -1, .owner = this});
}
