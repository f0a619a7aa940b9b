#include "engine/drawing/text.h"
#include "engine/physics/body.h"
#include "flow/game_manager.h"
#include "reward_test.h"

TEST_CASE("as many coins fall as the game has earned, and the treasure ends by itself") {
    for (int earned : {0, 12, 130}) {
        CAPTURE(earned);
        RewardTest test;
        TxGameManager::coinsEarnedLastGame = earned;
        Scenes::Load("Treasure");
        test.Play("tap key");
        float gravity = 0;
        std::string counted;
        test.Until([&] {
            if (Scenes::ActiveName() != "Treasure") return true;
            CHECK(test.Find<Text>("coins").Words() == std::to_string(100 - earned));    // those from before
            counted = test.Find<Text>("counter").PlainWords();
            gravity = Physics::Gravity().y;
            return false;
        });
        CHECK(counted == std::to_string(earned));
        CHECK(gravity == -500);
        CHECK(Physics::Gravity().y == -981);
    }
}
