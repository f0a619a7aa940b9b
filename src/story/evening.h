#pragma once
#include "engine/drawing/drawable.h"

/// Turns the place on which it stands into its evening: a picture that has a twin "…_evening" gives way to that, all
/// others take the colour of the late light.
///
///     { "template": "tx/story/Oasis", "Evening": {} }
class Evening : public Component {
    void Created() override;

    Colour light{0.87f, 0.76f, 0.86f};

    SCENE_VALUES(Evening, Component, light)
};
