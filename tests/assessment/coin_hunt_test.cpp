/*
 * Tests the coin hunt's number generators alone, with many draws from a fixed seed, and then the
 * running game as a child would play it. The game tests share HuntTest, which prepares the active
 * child, loads the scene and types answers. The longest one answers five tasks by hand, lets the
 * player finish, and checks the rows, sums and coins kept by the service against its own
 * calculation. Where a test answers a task, it first skips the tutorial and waits with UntilTask.
 */
#include "../rewards/reward_test.h"
#include "app/scenes/scene_loader.h"
#include "assessment/coin_hunt/coin_hunt.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "engine/drawing/screen.h"
#include "engine/random.h"
#include "framework/hud/tablet_pause.h"
#include "framework/player.h"
#include <algorithm>
#include <set>

using namespace assessment::coin_hunt;

TEST_CASE("the hunt's calculations add up, stay in their ranges, and cross a ten only when asked") {
    auto range = [](int first, int last, std::set<int> without) {
        std::set<int> numbers;
        for (int n = first; n <= last; n++)
            if (!without.contains(n)) numbers.insert(n);
        return numbers;
    };
    // The sets are compared whole, so a number that never comes fails just as one that shouldn't
    // come. Where a ten is crossed 19 is missing, because a part of at most 9 can't exceed its
    // ones digit.
    struct {
        bool adds, crosses;
        std::set<int> wholes;  // sums or minuends
    } cases[] = {
        // addition, crossing, which wholes come
        {true, true, range(10, 20, {19})},
        {true, false, range(2, 20, {})},
        {false, true, range(10, 20, {19})},
        {false, false, range(2, 19, {10})},
    };
    // A fixed seed gives the same draws in each run, so no number is missing by chance.
    Random().Seed(1);
    for (auto& c : cases) {
        CAPTURE(c.adds);
        CAPTURE(c.crosses);
        LerntestNumberGenerator tasks;
        std::set<int> wholes;
        Numbers before;
        for (int i = 0; i < 500; i++) {
            if (c.adds) tasks.GenerateAddition(c.crosses);
            else tasks.GenerateSubtraction(c.crosses);
            Numbers n = tasks.output;
            // Brings both kinds into one form: 7 + 6 = 13 and 13 - 7 = 6 both give part 7, rest 6
            // and whole 13.
            int whole = n[c.adds ? 2 : 0], part = n[c.adds ? 0 : 1], rest = n[c.adds ? 1 : 2];
            REQUIRE(part + rest == whole);
            REQUIRE((part >= 1 && part <= 9 && rest >= 0));
            // A crossing shows when the part exceeds the whole's ones digit, as 7 exceeds 3 in 7 +
            // 6 = 13. With a whole of 10 or 20 that digit is 0, so every part exceeds it although
            // no crossing was asked for.
            bool beginsWithOne = c.adds && !c.crosses && whole % 10 == 0;  // 1 + 9, 1 + 19
            REQUIRE((part > whole % 10) == (c.crosses || beginsWithOne));
            REQUIRE(std::exchange(before, n) != n);
            wholes.insert(whole);
        }
        CHECK(wholes == c.wholes);
    }

    TobixNumberGenerator memory;
    CHECK(memory.CheckIfCalculationIsValid({5, 5, 10}, 2));
    CHECK(memory.CheckIfCalculationIsValid({1, 2, 3}, 2));
    CHECK_FALSE(memory.CheckIfCalculationIsValid({15, 5, 10}, 2));
    CHECK(memory.CheckIfCalculationIsValid({15, 5, 10}, 1));
}

TEST_CASE("four rows in seven ascend, and the others go small, large, middle") {
    Random().Seed(1);
    LerntestNumberGenerator tasks;
    int ascending = 0;
    for (int i = 0; i < 2100; i++) {
        tasks.GenerateNumRow();
        Numbers row = tasks.output;
        // The first number is the smallest in both patterns, so comparing the other two tells them
        // apart: 30, 45, 60 ascends and 30, 60, 45 doesn't.
        REQUIRE((21 <= row[0] && row[0] < row[1] && row[0] < row[2] && row[1] != row[2]));
        REQUIRE(std::ranges::max(row) <= 98);
        REQUIRE_FALSE(tasks.CheckForDuplicateCalculations(row));
        ascending += row[1] < row[2];
    }
    // Four sevenths of 2100 are 1200, and the tolerance allows about 72 more or fewer.
    CHECK(ascending == doctest::Approx(1200).epsilon(0.06));
}

namespace {

// The count of 8 is set before the scene loads, and the check of lastNubbetCompletedGamesCount
// after the timed hunt expects the same 8.
struct HuntTest : RewardTest {
    HuntTest() {
        client().Subusers->Active()->StatisticsCompletedTrainingGames() = 8;
        Scenes::Load("Lerntest2");
        Frame(2);
    }
    LerntestNeu& Hunt() { return Find<LerntestNeu>("Script"); }
    void UntilTask() {
        Until([&] { return Hunt().IsWaitingForAnswer(); });
    }
    /// The right digits, or wrong ones.
    void Answer(bool right) {
        // XOR with 1 flips the lowest bit, so 12 becomes 13 and 13 becomes 12. The tens stay as
        // they are, so a wrong answer has as many digits as the right one.
        for (char digit : std::to_string(Hunt().Tasks().output[2] ^ !right)) Hunt().OnNumberDown(digit - '0');
    }
};

}  // namespace

TEST_CASE("a hunt is timed without its pauses, kept with its rows, and ends with coins and a badge") {
    HuntTest test;
    test.Play("tap skipBTN");
    struct {
        float thinks, pauses;
        bool right;
        int coins;
    } cases[] = {
        // seconds of thinking, of a pause; the answer, and its row's coins
        {1, 0, false, -5}, {2.875f, 20, true, 5}, {3.125f, 0, true, 4}, {12.5f, 0, false, -1}, {40, 0, true, 1},
    };
    for (auto& c : cases) {
        test.UntilTask();
        if (c.pauses > 0) {
            TxSceneLoader::instance();  // brings the menu
            auto& menu = *Scenes::First<TabletPause>();
            menu.SetPaused(true);
            test.Run(c.pauses / 2);
            // Keys pressed during the pause mustn't count as digits, or they would spoil the right
            // answer that is typed after it.
            test.Do("key Alpha1\nkey Alpha1");
            test.Run(c.pauses / 2);
            menu.SetPaused(false);
        }
        test.Hunt().OnYesNoDown(true);
        test.Run(c.thinks);
        REQUIRE(test.Hunt().IsWaitingForAnswer());
        test.Answer(c.right);
        test.Hunt().OnNumberDown(7);  // another finger was lifted in the same frame
        test.Run(1);
        CHECK(test.Find<Sprite>(c.right ? "win" : "fail").Alpha() == 1);
    }
    Scenes::First<Player>()->Begin(100);
    for (int seconds = 0; seconds < 300 && !Scenes::Find("result"); seconds++) test.Run(1);
    CHECK_FALSE(SceneRestart::IsOffered());  // for a second badge
    test.Until([] { return TxSceneLoader::instance().IsInTransition(); });

    auto stored = test.Ask("GET", "/test/account/" + std::to_string(test.client().User->id)).at("children").at(0);
    auto& result = stored.at("summaries").at(0);
    auto rows = Split(std::string(result.at("data").as_string()), '\n', EmptyParts::Drop);
    // The first row says -5 though there was nothing to take, so the rows add up to 5 less than
    // was earned. After the five answers by hand the sum is 5 - 5 + 5 + 4 - 1 + 1 = 9.
    int coins = 5;  // the first answer could lose none
    for (size_t i = 1; i < rows.size(); i++) {
        auto cells = Split(Replace(rows[i], "\"", ""), ';');  // the child's id, then the nine columns
        REQUIRE(cells.size() == 10);
        coins += std::stoi(cells[9]);
        if (i > std::size(cases)) continue;
        auto& c = cases[i - 1];
        // Half a second comes on top of the thinking, but no pause does: 2.875 s with a pause of
        // 20 s is kept as about 3375 ms.
        CHECK(std::abs(std::stoi(cells[7]) - (c.thinks + 0.5f) * 1000) < 17);
        CHECK(cells[5].ends_with("= " + cells[6]) == c.right);
        CHECK(std::stoi(cells[8]) == c.right);
        CHECK(std::stoi(cells[9]) == c.coins);
    }

    auto count = [&](const char* field) { return result.at("summary").at(field).to_number<int>(); };
    CHECK(count("earnedCoins") == coins);
    CHECK(count("additionCorrect") == 3 + 3);  // the player begins 77 s into the phase, and takes 6 s a task
    CHECK(count("additionWrong") == 2);
    CHECK(count("subtractionCorrect") == 15);
    CHECK(count("rowCorrect") == 15);
    CHECK(count("averageReactionTimeWrong") == doctest::Approx((1500 + 13000) / 2).epsilon(0.003));
    CHECK(result.at("summary").at("additionalData").as_string().find("badge") != std::string::npos);
    CHECK(stored.at("gold") == 100 + coins);
    CHECK(test.Find<Text>("total").Words() == std::to_string(100 + coins));

    Subuser& child = *test.client().Subusers->Active();
    CHECK(boost::json::serialize(stored.at("badgeList")) == "[1]");
    CHECK(child.Settings.Ravolin().lastNubbetCompletedGamesCount == 8);
}

TEST_CASE("the next gallery fills the view, also when the window changes its size") {
    HuntTest test;
    test.Find<LerntestUiController>("Script").MoveBgImageForward();
    test.Run(2.1f);
    // The sizes have the ratios 4:3 and 20:9. Two frames pass before the bounds are read, so that
    // the layout can follow.
    for (auto [width, height] : {std::pair{960, 720}, {1600, 720}}) {
        Screen::Resize(width, height);
        test.Frame(2);
        Rect gallery = test.Find<Rectangle>("minus").Bounds(), view = test.Find<Rectangle>("Canvas").Bounds();
        CHECK(gallery.left == doctest::Approx(view.left));
        CHECK(gallery.width == doctest::Approx(view.width));
    }
}

TEST_CASE("a tutorial can be heard again and is left at any step with the keys in place") {
    HuntTest test;
    test.Play("wait cursor\nsleep 1\ntap question/repeat");
    test.Play("wait addition example\nwait calculation");
    CHECK(test.Find<Text>("typed").Words() == "?");
    CHECK_FALSE(Scenes::Find("digits"));
    test.Play("tap skipBTN");
    test.UntilTask();
    test.Run(1);

    std::string result = std::to_string(test.Hunt().Tasks().output[2]);
    CHECK(test.Find<Text>("typed").Words() == std::string(result.size(), '_'));
    // For a result of two digits the first comes by touch and the second by key, so both ways must
    // fill the same field.
    test.Play(result.size() == 2 ? "tap digits/1\nkey Alpha1" : "key Alpha1");
    CHECK(test.Find<Text>("typed").Words() == std::string(result.size(), '1'));
}
