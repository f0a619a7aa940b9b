/*
 * Runs the treasure scene and checks its coins, praise, card and length. The number of coins comes
 * from TxGameManager::coinsEarnedLastGame, which has to be set before the scene is loaded. The
 * child's 100 gold already include those coins, so the scene is expected to show the difference as
 * the amount from before.
 */
#include "app/scenes/scene_loader.h"
#include "app/texts/texts.h"
#include "engine/drawing/text.h"
#include "engine/physics/body.h"
#include "engine/sound/sound.h"
#include "flow/game_manager.h"
#include "reward_test.h"

// The praises are numbered texts that follow 226: praise 3 is text 229.
static std::string Praise(int number) { return TextOf(std::to_string(226 + number)); }

TEST_CASE("as many coins fall as the game has earned, and the treasure ends by itself") {
    for (int earned : {0, 12, 90}) {
        CAPTURE(earned);
        RewardTest test;
        TxGameManager::coinsEarnedLastGame = earned;
        Scenes::Load("Treasure");
        test.Play("tap key");
        std::vector<float> gravities;  // while the scene runs
        std::string counted, said;
        // Runs again and again until the scene has changed. That test comes first, since the
        // objects looked up below belong to the treasure; counted and said keep their last values
        // for the checks after it.
        test.Until([&] {
            if (Scenes::ActiveName() != "Treasure") return true;
            CHECK(test.Find<Text>("coins").Words() == std::to_string(100 - earned));  // those from before
            counted = test.Find<Text>("counter").PlainWords();
            // Notes a value only when it differs from the last one, so the list shows the order of
            // changes, however many frames lie between them.
            if (gravities.empty() || gravities.back() != Physics::Gravity().y)
                gravities.push_back(Physics::Gravity().y);
            // The prefix has seven characters, so the character at index 7 is the number of the
            // praise: praise_3 gives 3.
            for (auto* source : Sound::All())
                if (source->clip && source->clip->name.starts_with("praise_")) said = source->clip->name.substr(7, 1);
            if (!said.empty())
                CHECK(test.Find("scroll").Child("text")->Need<Text>().Words() == Praise(std::stoi(said)));
            return false;
        });
        CHECK(counted == std::to_string(earned));
        CHECK(said != "");
        CHECK(gravities == std::vector<float>{-981, -500, -981});
    }
}

TEST_CASE("the card shows all that was earned before, spent or not, and who only looks has some") {
    RewardTest test(
        "9,9,9,256;Grass 01,Plant 026,1,1,1,256;Grass 02,Plant 026,1,1,1,256;#9,9,9,256;#9,9,9,256;");  // worth 400
    TxGameManager::coinsEarnedLastGame = 5;
    struct {
        bool plays;
        std::string coins;
    } cases[] = {{true, "95"}, {false, "175"}};
    for (auto& each : cases) {
        // This case has to come last, as the child isn't selected again afterwards.
        if (!each.plays) test.client().Subusers->UnselectActive();
        Scenes::Load("Treasure");
        test.Frame(2);
        CHECK(test.Find("card").Child("coins")->Need<Text>().Words() == each.coins);
    }
}

TEST_CASE("a key that is tapped while it still appears opens the chest as soon as it is there") {
    // The stages add up to 13.55 s, and the tolerance allows about 0.15 s. The single tap comes
    // long before the key is complete, so it has to be remembered for the time to fit.
    constexpr float cardAndKey = 3.45f, chest = 1.9f, coins = 1, praise = 7.2f;
    RewardTest test;
    TxGameManager::coinsEarnedLastGame = 0;
    Scenes::Load("Treasure");
    test.Play("tap key");
    test.Until([] { return TxSceneLoader::instance().IsInTransition(); });
    CHECK(Scenes::Seconds() == doctest::Approx(cardAndKey + chest + coins + praise).epsilon(0.01));
}
