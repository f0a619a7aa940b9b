#pragma once
#include "engine/drawing/sprite.h"

/// The button that starts a test; it is a Space key. Three arrows light up towards it, one after the other.
class SpaceBar : public Component {
public:
    /// It is pale as long as a tap would be lost.
    void Counts(bool counts) { tabletSprite->Alpha(counts ? 1 : 0.35f); }

private:
    void Started() override;

    Ref<Sprite> tabletSprite, tabletEffect1, tabletEffect2, tabletEffect3;

    SCENE_VALUES(SpaceBar, Component, tabletSprite, tabletEffect1, tabletEffect2, tabletEffect3)
};
