/*
 * Hides the dots behind an opaque picture at once and later fades it out, while the rates of the
 * particles change between zero and their stored values.
 */
#include "games/math_training/quick_dots/mist.h"
#include "engine/tweens/tween.h"

COMPONENT(ParticleController)
COMPONENT(Mist)

void ParticleController::Created() {
    // The rates have to be read before StopEmit sets them to 0.
    for (auto& system : p_particlesystems) m_originalEmitters.push_back(system->rate);
    StopEmit();
}

void ParticleController::StartEmit() {
    for (size_t i = 0; i < p_particlesystems.size(); i++) p_particlesystems[i]->rate = m_originalEmitters[i];
}

void ParticleController::StopEmit() {
    for (auto& system : p_particlesystems) system->rate = 0;
}

void Mist::Cover() {
    Sprite& cover = Need<Sprite>();
    // A fade begun by Lift may still be running and would make the picture transparent again.
    Tweens::Stop(cover);
    cover.Alpha(1);
    Need<ParticleController>().StartEmit();
}

void Mist::Lift() {
    Tween(FadeTo(Need<Sprite>(), 0), {.time = 0.4f});
    Need<ParticleController>().StopEmit();
}
