#pragma once
#include "engine/scene/component.h"

/// Lets a picture glide through its frame for ever: clouds, hills, waves. The picture must join itself.
///
///     "Sprite": { "picture": "tx/gfx/loading/2_hills", "mode": "Tiled" }, "Drift": { "speed": [-60, 0] }
class Drift : public Component {
public:
    Vec2 speed;  // units a second

private:
    void EveryFrame() override;

    SCENE_VALUES(Drift, Component, speed)
};
