/*
 * Clears away effects whose particles have died: one component looks twice a second and returns
 * its object to the pool, the other looks every frame and destroys it.
 */
#include "framework/decoration/effects.h"
#include "engine/animation/particles.h"
#include "engine/scene/pool.h"
#include <algorithm>

COMPONENT(AutoPoolShuriken)
COMPONENT(ParticleSelfdestruct)

static bool IsAlive(const Object& effect) {
    return std::ranges::any_of(effect.AllBelow<Particles>(), [](Particles* each) { return each->IsAlive(false); });
}

Task AutoPoolShuriken::CheckIfAlive() {
    constexpr float looksEvery = 0.5f;
    // Waits before the first look, so particles have half a second to appear.
    do co_await Seconds(looksEvery);
    while (IsAlive(object()));
    if (Loan loan = Pool::LoanOf(object())) Pool::Return(loan);
    else Destroy(&object());
}

void ParticleSelfdestruct::EveryFrame() {
    if (!IsAlive(object())) Destroy(&object());
}
