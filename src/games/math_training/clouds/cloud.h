#pragma once
#include "engine/drawing/sprite.h"
#include "engine/tweens/tween.h"

/// A cloud that breathes and drifts, and flashes when it is told to.
class Cloud : public Component {
public:
    static constexpr int skyTweens = 99;  // the id of what clouds and sun do by themselves

    void Animate();  // the flash
    void Calm();     // ends it at once
    const Sprite& Look() const { return *p_sprite_nback; }

private:
    void Started() override;
    void Thunder();

    TweenHandle m_tweenA;  // its breath
    std::vector<Ref<Object>> thunders;
    Ref<Sprite> p_sprite_nback;
    std::string p_prefab_thunder;

    SCENE_VALUES(Cloud, Component, p_sprite_nback, p_prefab_thunder)
};
