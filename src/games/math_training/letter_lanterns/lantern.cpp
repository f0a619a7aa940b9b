/*
 * Plays a lantern's bounce, with its notes, and its glow as tweens. m_glowing lets a repeated
 * start or end of the glow pass without effect. A real change first stops the glow's running
 * tweens, so that old and new ones do not pull at the same values.
 */
#include "games/math_training/letter_lanterns/lantern.h"
#include "engine/tweens/tween.h"

COMPONENT(Laterne)

void Laterne::Bounce(float secondsEachWay) {
    // Two loops go there and back: 0.4 each way makes 0.8 seconds.
    Tween(ScaleTo(p_sprite_lantern->object(), {1.1f, 0.9f, 1}).From(1), {.time = secondsEachWay, .loops = 2});
    notes->emits = true;
    notes->Restart();
}

void Laterne::GlowStart() {
    if (std::exchange(m_glowing, true)) return;
    StopGlowTweens();
    Tween(LocalMoveYTo(*body, restHeight - 25), {.time = 1.75f, .ease = Ease::BackInOut});
    Tween(ScaleTo(*body, {1.05f, 1, 1}), {.time = 1, .ease = Ease::Linear, .loops = -1});
    Tween(FadeTo(*p_sprite_lanternGlowing, 1), {.time = 1.5f, .ease = Ease::CubicIn});
    TurnSparksTo(8, 2.5f);
}

void Laterne::GlowEnd() {
    if (!std::exchange(m_glowing, false)) return;
    StopGlowTweens();
    Tween(LocalMoveYTo(*body, restHeight), {.time = 1.25f, .ease = Ease::BackInOut});
    Tween(ScaleTo(*body, 1), {.time = 0.5f, .ease = Ease::Linear});
    Tween(FadeTo(*p_sprite_lanternGlowing, 0), {.time = 1.5f, .ease = Ease::CubicIn});
    TurnSparksTo(0, 0.5f);
}

void Laterne::PutOut() {
    GlowEnd();
    // GlowEnd only starts the way back to rest; completing its tweens gets the lantern there at
    // once.
    Tweens::CompleteBelow(object());
    notes->emits = false;
}

void Laterne::StopGlowTweens() {
    Tweens::Stop(*body);
    Tweens::Stop(*p_sprite_lanternGlowing);
    Tweens::Stop(*p_particle_glow);
}

void Laterne::TurnSparksTo(float rate, float seconds) {
    Particles& sparks = *p_particle_glow;
    Tween(ValueTo(
              sparks, [&sparks] { return sparks.rate; }, [&sparks](float now) { sparks.rate = now; }, rate),
          {.time = seconds, .ease = Ease::Linear});
}
