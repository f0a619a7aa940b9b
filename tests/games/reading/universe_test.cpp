/*
 * Flies three times through a small scene with three planets and checks that the target ends alone
 * in the middle, at full size, while the background moves along. The names seen must be three
 * different ones.
 */
#include "../../engine/scene_test.h"
#include "games/reading/shared/universe.h"
#include <set>

TEST_CASE("each flight leaves one planet in the middle, and all come before one comes again") {
    SceneTest test(R"({ "objects": [
        { "name": "stars", "Sprite": {} }, { "name": "dust", "Sprite": {} },
        { "name": "a", "active": false }, { "name": "b", "active": false }, { "name": "c", "active": false },
        { "name": "universe", "Universe": { "planetScenes": ["a", "b", "c"], "stars": "stars", "dust": "dust" },
          "children": [ { "name": "home" } ] } ] })");
    auto& universe = test.Find<Universe>("universe");
    auto &stars = test.Find<Sprite>("stars"), &dust = test.Find<Sprite>("dust");
    std::set<std::string> seen;
    for (int flight = 0; flight < 3; flight++) {
        Vec2 sky = stars.Offset();
        universe.StarTravel(3);
        Object& planet = *universe.PlanetScene();
        Vec3 from = planet.LocalPosition();
        CHECK(std::min(std::abs(from.x), std::abs(from.y)) >= 4000);
        test.Run(3.1f);
        CHECK(universe.object().Children() == std::vector{&planet});
        CHECK(planet.LocalPosition() == Vec3());
        CHECK(planet.Scale().x == 1);
        // The sky moves by the planet's starting place divided by 2000: from x = 4000 it shifts by
        // 2, and the dust goes half as far.
        CHECK(stars.Offset().x - sky.x == doctest::Approx(from.x / 2000));
        CHECK(dust.Offset().y == doctest::Approx(stars.Offset().y / 2));
        seen.insert(planet.name);
    }
    CHECK(seen.size() == 3);
}
