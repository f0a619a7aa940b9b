/*
 * Checks that sixty days of reading visit exactly those catalogue games that have a scene.
 */
#include "flow/game_catalogue.h"
#include "two_months.h"

TEST_CASE("in two months a child meets all reading games") {
    TwoMonths app("reading");
    app.Live();
    for (auto& game : TxGames::txsGames)
        CHECK_MESSAGE(app.scenes.contains(game.sceneName) == SceneFile::HasScene(game.sceneName), game.sceneName);
}
