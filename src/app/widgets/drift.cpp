/*
 * Shifts the picture's offset each frame by speed and frame time.
 */
#include "app/widgets/drift.h"
#include "engine/assets/assets.h"
#include "engine/drawing/sprite.h"

COMPONENT(Drift)

void Drift::EveryFrame() {
    auto& sprite = Need<Sprite>();
    if (!sprite.Shown()) return;
    Vec2 size = sprite.Shown()->size, way = speed * FrameTime();
    // The offset counts in whole pictures: 60 units on a picture 600 wide make 0.1.
    sprite.Offset(sprite.Offset() - Vec2{way.x / size.x, way.y / size.y});
}
