/*
 * Runs two kinds of particle effect past the end of their particles and checks what is left: an
 * object lent by the pool is switched off and no longer on loan, while plain copies of both
 * templates are destroyed.
 */
#include "../engine/scene_test.h"
#include "engine/scene/pool.h"
#include "engine/scene/scene_file.h"

TEST_CASE("an effect goes when its particles have died: back to the pool, or for good") {
    SceneTest test;
    for (std::string way : {"AutoPoolShuriken", "ParticleSelfdestruct"})
        SceneFile::GiveTemplate(way, R"({ ")" + way + R"(": {}, "children": [
            { "Particles": { "burst": 5, "rate": 0, "loops": false, "duration": 0.1, "lifetime": 1.2 } } ] })");
    test.Load("Game", R"({ "objects": [] })");
    // The second round takes from the pool after the first loan has ended, so a returned object
    // must work again.
    for (int use = 0; use < 2; use++) {
        Ref<Object> lent = Pool::Take("AutoPoolShuriken").object;
        Ref<Object> copied = &CopyTemplate("AutoPoolShuriken"), once = &CopyTemplate("ParticleSelfdestruct");
        test.Run(1.1f);
        CHECK((lent->IsActive() && copied && once));
        test.Run(0.5f);
        CHECK_FALSE(lent->IsActive());
        CHECK_FALSE(Pool::LoanOf(*lent));
        CHECK_FALSE((copied || once));
    }
}
