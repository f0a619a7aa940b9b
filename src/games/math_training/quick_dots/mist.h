#pragma once
#include "engine/animation/particles.h"

/// Switches several sources of particles together. They are off at first.
class ParticleController : public Component {
public:
    void StartEmit();
    void StopEmit();

private:
    void Created() override;

    std::vector<Ref<Particles>> p_particlesystems;
    std::vector<float> m_originalEmitters;  // their rates

    SCENE_VALUES(ParticleController, Component, p_particlesystems)
};

/// Fenja's mist. Particles would take a while to hide the dots, and how long those are seen is what the game measures:
/// so its own picture hides them at once, and the particles only swirl round that.
class Mist : public Component {
public:
    void Cover();
    void Lift();

private:
    SCENE_VALUES(Mist, Component)
};
