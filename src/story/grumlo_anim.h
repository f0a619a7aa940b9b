#pragma once
#include "engine/animation/character.h"

/// For those who draw the dragon: each clip of his has a key.
class grumlo_anim : public Component {
private:
    void EveryFrame() override;

    Ref<Character> grumlo_Anim_Data;

    SCENE_VALUES(grumlo_anim, Component, grumlo_Anim_Data)
};
