/*
 * Plays the counting test by itself, tapping the digit key for the current count or a wrong one.
 */
#include "assessment/counting/counting.h"
#include "assessment/shared/test_player.h"

class CountingPlayer : public TestPlayer {
    Task Answer(bool right) override {
        int count = std::stoi(Need<Test_ZA>().CurrentItem().stim);
        // A wrong answer is the next digit, and 9 wraps round: 4 gives 5, 9 gives 9 % 9 + 1 = 1.
        // It is thus never 0, which the test would ignore.
        co_await TapKey(Key(int(Key::Alpha0) + (right ? count : count % 9 + 1)));
    }

    SCENE_VALUES(CountingPlayer, TestPlayer)
};
COMPONENT(CountingPlayer)
