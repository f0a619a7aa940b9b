/*
 * Checks that ending a scene resets a changed clock to 1 and logs it, or stays silent.
 */
#include "../engine/scene_test.h"
#include "flow/game_manager.h"

TEST_CASE("a speed-up ends with its scene") {
    SceneTest test;
    TxGameManager::EndScene();
    CHECK(test.log == "");
    Clock::Scale(4);
    TxGameManager::EndScene();
    CHECK(test.log.starts_with("Time was not 1x. ( Time.timeScale: 4 )"));
    CHECK(Clock::Scale() == 1);
}
