/*
 * Checks the game in which a child says whether the cloud that has just flashed is the same as the
 * one n flashes before. The first case draws blocks directly; others run the scene, with a
 * simulated child or step by step. Stepwise cases use CloudsTest, which alternates between two
 * waits: one collects flashes until the game waits for an answer, the other taps a button and
 * waits for the logged row. Cases that need a certain level write it into the child's settings
 * before they open the scene.
 */
#include "app/resources/resource.h"
#include "engine/input/events.h"
#include "games/math_training/clouds/clouds.h"
#include "training_test.h"

using namespace math_training::clouds;

namespace {

struct CloudsTest : TrainingTest {
    Game_5_NB1& Game() { return Find<Game_5_NB1>("Script"); }
    /// The clouds that flash until the next question, the newest first, as a row tells them.
    std::vector<std::string> FlashesUntilQuestion() {
        std::vector<std::string> flashes;
        // A flash still in the scene from before the call is remembered here, so that it isn't
        // counted again.
        Ref<Object> latest = Scenes::Find("Thunder(Clone)");
        Until([&] {
            // Objects are compared rather than clouds, so two flashes of the same cloud in a row
            // count as two.
            if (Object* thunder = Scenes::Find("Thunder(Clone)"); thunder && thunder != latest.Get()) {
                // Inserting at the front puts the newest first: clouds 3, 0 and 4 flashing in that
                // order give 4, 0, 3.
                flashes.insert(flashes.begin(), std::to_string(thunder->Parent()->Index()));
                latest = thunder;
            }
            // This comes after the look at the thunder, so a flash found in the same pass as the
            // question is still included.
            return Game().IsWaitingForAnswer();
        });
        return flashes;
    }
    void Answer(bool right) {
        Until([&] { return Game().IsWaitingForAnswer(); });
        // The comparison yields the button to press: a right answer to a target is yes, to any
        // other flash no, and a wrong answer turns both round.
        Game().ButtonFor(right == Game().IsTarget()).Need<PressArea>().OnMouseDown();
        UntilRow();
    }
    std::string SunNumber() { return Scenes::Find("sun")->GetBelow<Text>()->Words(); }
};

}  // namespace

TEST_CASE("clouds: half of every block are targets, counted on from the block before") {
    Block before = DrawAnyBlock(20, 5);
    // With 20 clouds in the block before, 19 back from the first new one is still inside it.
    for (int n = 1; n <= 19; n++)
        for (int blocks = 0; blocks < 50; blocks++) {
            CAPTURE(n);
            Block block = DrawBlock(before, n, 5), both = before;
            // Both blocks in one row let the count reach back over the seam: with n = 3 the first
            // new cloud, at index 20, is compared with index 17 of the old block.
            both.insert(both.end(), block.begin(), block.end());
            int targets = 0;
            for (int i = 20; i < 40; i++) targets += both.at(i) == both[i - n];
            CHECK(targets == 10);
            CHECK(std::ranges::max(block) < 5);
            // The new block becomes the predecessor of the next one, even when n goes up.
            before = block;
        }
}

TEST_CASE("a child watches the clouds for ten minutes") {
    GameTest child;
    for (auto [level, percent] : {std::pair{2, 20}, {1, 80}, {19, 100}}) {
        CAPTURE(level);
        int coins = child.Child().gold, right = 0;
        child.Child().Settings.Ravolin().game5Level = level;
        child.Open("Game_5_NB1");
        auto rows = child.Play(percent);
        REQUIRE(rows.size() > 25);
        CHECK(rows[1][3].As<int>() == level);
        // Row 0 is no answer, so the loop starts at 1 and the share below is taken of size() - 1.
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];  // … 6 nback, 7 target, 8 stimulus, 9 response
            auto flashes = Split(row[8].Text(), ',');
            CHECK(flashes.front() == row[7].Text());
            CHECK(flashes.back() == row[6].Text());
            // The answer is accurate if yes meets a match or no meets a mismatch: flashes 3,1,0
            // with the response False count as right.
            CHECK(((flashes.front() == flashes.back()) == row[9].As<bool>()) == row.back().As<bool>());
            right += row.back().As<bool>();
        }
        // The tolerance is relative: of 40 answers at 20 percent 8 should be right, and 7 to 9
        // pass.
        CHECK(right == doctest::Approx((rows.size() - 1) * percent / 100.0).epsilon(0.15));
        CHECK(child.Child().gold == coins + right);
    }
    CHECK(child.Stored().at("summaries").as_array().size() == 3);
}

TEST_CASE("clouds: the scene goes only when the last praise is over") {
    GameTest child;
    constexpr float heard = 1.55f;  // with a short silence at the end
    for (int number = 1; number <= 16; number++)
        for (const char* language : {"_de", "_en"}) {
            auto clip = TxResource::Load<SoundClip>("tx/hud/praise_" + std::to_string(number) + language);
            CAPTURE(clip->name);
            CHECK(clip->length < heard);
        }
}

TEST_CASE("clouds: after a time-out the last three flashes come again, and then a new one is asked about") {
    CloudsTest child;
    child.Child().Settings.Ravolin().game5Level = 3;
    child.OpenAndSkip("Game_5_NB1");
    auto first = child.FlashesUntilQuestion();
    // Level 3 needs three flashes to look back on and a fourth to ask about.
    REQUIRE(first.size() == 4);
    child.UntilRow();
    CHECK(child.OwnColumns() == "nback target stimulus response response_time accurate");
    CHECK(child.Latest("stimulus").Text() == Join(first, ","));
    CHECK(child.Latest("response_time").As<float>() == 15000);
    // A time-out is logged as a no, but is never accurate here, even if no would have been right.
    CHECK_FALSE(child.Latest("response").As<bool>());
    CHECK_FALSE(child.Latest("accurate").As<bool>());

    auto again = child.FlashesUntilQuestion();
    REQUIRE(again.size() == 4);
    // Both lists begin with the newest, so the repeated flashes start at index 1: after 4,1,0,2
    // might come 3,4,1,0, with the oldest dropped.
    CHECK(std::equal(again.begin() + 1, again.end(), first.begin()));
    child.Answer(true);
    CHECK(child.FlashesUntilQuestion().size() == 1);
}

TEST_CASE("clouds: a new level waits for the next block, whose first flash is still judged by the old one") {
    CloudsTest child;
    child.Child().Settings.Ravolin().game5Level = 1;
    child.OpenAndSkip("Game_5_NB1");
    for (int question = 1; question <= 22; question++) {
        CAPTURE(question);
        child.Answer(true);
        // The row of question 21 already names the new level, but its flash is still judged with n
        // = 1. If the level rises to 2, question 21 lists two flashes and question 22 three.
        int level = child.Latest("level").As<int>(), n = question <= 21 ? 1 : level;
        CHECK((level > 1) == (question > 20));
        CHECK(Split(child.Latest("stimulus").Text(), ',').size() == n + 1);
        CHECK(child.SunNumber() == std::to_string(n));
    }
}

TEST_CASE("clouds: a held F says yes, and a held J says no even beside it") {
    CloudsTest child;
    child.OpenAndSkip("Game_5_NB1");
    for (auto [key, yes] : {std::pair{Key::F, true}, {Key::J, false}}) {
        // Nothing is released inside the loop, so F is still down when J joins it in the second
        // round.
        Input::KeyDown(key);
        child.UntilRow();
        CHECK(child.Latest("response").As<bool>() == yes);
        CHECK(child.Latest("response_time").As<float>() < 50);
    }
    Input::KeyUp(Key::F);
    Input::KeyUp(Key::J);
    child.Frame();
}

TEST_CASE("clouds: wherever the tutorial is skipped, the first question finds the sky tidy") {
    CloudsTest child;
    child.SkipAtEachMark("Game_5_NB1", 15, [&] {
        CHECK(Scenes::Find("clouds")->Position().x == 600);
        CHECK(child.SunNumber() == "1");
        CHECK(Scenes::Find("trail")->AllBelow<Sprite>().empty());
        CHECK_FALSE(Scenes::Find("FX Rainbowtrail long(Clone)"));
        CHECK_FALSE(LocalizationManager::IsChannelPlaying(0));
    });
}

TEST_CASE("clouds: explained once more after a mistake, they begin as at first, with the number in the sun") {
    CloudsTest child;
    child.OpenAndSkip("Game_5_NB1");
    child.Answer(false);
    child.Hud().TutorialActive = true;
    child.Hud().RestartGame();
    child.Run(1);
    CHECK_FALSE(child.At("sun/body/face").Need<Sprite>().drawn);
    child.Hud().HideHelp();
    // A fresh start at level 1 needs two flashes; had the old sky been kept, one would have been
    // enough.
    CHECK(child.FlashesUntilQuestion().size() == 2);
    CHECK(child.SunNumber() == "1");
}
