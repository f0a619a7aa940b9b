/*
 * Leaves tutorials untouched at the point where they wait for input, and checks that a spoken hint
 * comes within 15 seconds.
 */
#include "../framework/game_test.h"
#include "framework/loops/game_loop.h"
#include "framework/tutorial/spoken_hint.h"
#include <algorithm>

TEST_CASE("a tutorial that waits for a touch says again what to do") {
    for (const char* scene : {"Game_20", "m4g01", "m4g03", "m4g04", "m4g05", "m4g13", "m4g15", "m4g18", "m4g19"}) {
        CAPTURE(scene);
        GameTest child(scene[0] == 'm' ? TarnukAPI::TxProduct::Sipuna : TarnukAPI::TxProduct::Ravolin);
        child.Open(scene);
        auto& game = *Scenes::First<GameLoop>();
        child.Until([&] { return game.IsWaitingForInput(); });
        double since = Clock::Seconds();
        child.Until([] {
            // A hint counts only when it is active and its sound is playing.
            return std::ranges::any_of(Scenes::All<SpokenHint>(), [](SpokenHint* hint) {
                return hint->IsActive() && hint->Need<SoundSource>().IsPlaying();
            });
        });
        CHECK(Clock::Seconds() - since < 15);
        // The hint must not end the waiting: the touch is still due.
        CHECK(game.IsWaitingForInput());
    }
}
