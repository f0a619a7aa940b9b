#pragma once
#include "engine/drawing/sprite.h"

/// Turns the place on which it stands into its evening: all below takes the colour of the late light.
///
///     { "template": "tx/story/Oasis", "Evening": {} }
class Evening : public Component {
    void Created() override;

    Colour light{0.87f, 0.76f, 0.86f};

    SCENE_VALUES(Evening, Component, light)
};

/// What a `Sprite` shows in the evening instead of being coloured: the sky, the moon for the sun.
class AtEvening : public Component {
public:
    std::shared_ptr<const Picture> picture;

    SCENE_VALUES(AtEvening, Component, picture)
};
