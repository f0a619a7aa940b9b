#pragma once
#include "engine/scene/component.h"

/// A sunken chest that flips its lid now and then, and lets bubbles out.
class BubbleChest : public Component {
    void Created() override;
    void Bubbles();

    Ref<Object> chest, lid;
    Ref<Object> p_particle_bubbles;  // hidden; copied for each puff

    SCENE_VALUES(BubbleChest, Component, chest, lid, p_particle_bubbles)
};
