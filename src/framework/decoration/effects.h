#pragma once
#include "engine/scene/component.h"

/// For an effect that is taken from the pool: it goes back by itself once its particles, and those below it, have died.
/// One that was not lent is destroyed.
///
///     { "Particles": { "burst": 20, "rate": 0, "loops": false, "duration": 0.1, … }, "AutoPoolShuriken": {} }
class AutoPoolShuriken : public Component {
    void Enabled() override { Start(CheckIfAlive()); }
    Task CheckIfAlive();

    SCENE_VALUES(AutoPoolShuriken, Component)
};

/// Destroys its object as soon as its particles have died.
class ParticleSelfdestruct : public Component {
    void EveryFrame() override;

    SCENE_VALUES(ParticleSelfdestruct, Component)
};
