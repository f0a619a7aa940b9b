#pragma once
#include "engine/animation/particles.h"

/// A paper lantern. It bounces while its letter is spoken, and glows when that letter is asked for.
///
///     lantern ─┬─ rope
///              └─ body ─── paper ─── light        the body sinks and wobbles, the paper bounces
class Laterne : public Component {
public:
    void Bounce(float secondsEachWay);
    void GlowStart();
    void GlowEnd();
    void PutOut();  // dark and still at once
    bool IsGlowing() const { return m_glowing; }

private:
    void Created() override { restHeight = body->LocalPosition().y; }
    void StopGlowTweens();
    void TurnSparksTo(float rate, float seconds);

    bool m_glowing = false;
    float restHeight = 0;

    Ref<Object> body;
    Ref<Sprite> p_sprite_lantern, p_sprite_lanternGlowing;
    Ref<Particles> p_particle_glow, notes;

    SCENE_VALUES(Laterne, Component, body, p_sprite_lantern, p_sprite_lanternGlowing, p_particle_glow, notes)
};
