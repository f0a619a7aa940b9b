/*
 * Checks the weighing game from its generator up to its scene. The generator is called directly
 * for a range of level numbers, and its cards are tested by arithmetic. The scene is then played
 * by a simulated child, whose answers are recalculated from the recorded rows, left unanswered
 * until the time runs out, and skipped during its tutorial.
 */
#include "games/math_training/weighing/weighing.h"
#include "training_test.h"

using namespace math_training::weighing;

TEST_CASE("weighing: every target can be made of its parts, and its calculation is a plain one") {
    // Twenty blocks are drawn for each of the 25 numbers, so that a bad draw has many chances to
    // show.
    for (int number = 0; number < 25; number++)
        for (int blocks = 0; blocks < 20; blocks++) {
            CAPTURE(number);
            auto block = GenerateRound2(LevelAt(number));
            CHECK(block.size() == (number < 20 ? 16 : number < 24 ? 8 : 6));
            for (const auto& [target, parts, answers] : block) {
                CAPTURE(target.text);
                CHECK(Value(target.text) == target.value);
                CHECK(target.text.find("+ -") == std::string::npos);
                if (target.type != CardType::Calc_Add_Z0_E) CHECK_FALSE(target.text.ends_with(" 0"));
                // The answers hold the solution first: the leading "parts" cards add up to the
                // target, and those after them are distractors.
                REQUIRE(answers.size() == LevelAt(number).offered);
                int sum = 0;
                for (int i = 0; i < int(answers.size()); i++) {
                    CHECK((answers[i].value > 0 && answers[i].value != target.value));
                    if (i < parts) sum += answers[i].value;
                    else CHECK(std::ranges::count(answers, answers[i].value, &Card::value) == 1);
                    // Two distractors together with one part would be a second solution. For
                    // target 10 with parts 2, 3, 5 and distractors 1 and 4, the sum 5 + 1 + 4
                    // would be 10 as well, so such a block must not occur.
                    if (parts == 3 && answers.size() == 5 && i < 3)
                        CHECK(answers[i].value + answers[3].value + answers[4].value != target.value);
                }
                CHECK(sum == target.value);
            }
        }
}

TEST_CASE("a child levels the balance for ten minutes") {
    GameTest child;
    for (auto [level, percent] : {std::pair{1, 20}, {19, 80}}) {
        CAPTURE(level);
        int coins = child.Child().gold, right = 0;
        child.Child().Settings.Ravolin().game10Level = level;
        child.Open("Game_10_TGE");
        auto rows = child.Play(percent);
        REQUIRE(rows.size() > 30);
        CHECK(rows[1][3].As<int>() == level);
        // Row 0 holds no task, so counting starts at 1 and the number of tasks is the size less
        // one.
        for (size_t i = 1; i < rows.size(); i++) {
            auto number = [&](int column) { return rows[i][column].As<int>(); };
            right += rows[i].back().As<bool>();
            // A place left empty is recorded as 0, so the three responses can be summed however
            // many cards were laid.
            CHECK(rows[i].back().As<bool>() ==
                  (number(19) + number(20) + number(21) == number(7)));  // responses, target
        }
        // The tolerance is relative: of 40 tasks at 80 percent, 32 should be right, give or take
        // about 4.
        CHECK(right == doctest::Approx((rows.size() - 1) * percent / 100.0).epsilon(0.12));
        CHECK(child.Child().gold == coins + right);
        CHECK(child.Mistakes("spa01_Game_10_WrongAnswer") > 0);
        CHECK(child.log.find("COULD NOT BE LOADED") == std::string::npos);
    }
    // One summary for each of the two levels played.
    CHECK(child.Stored().at("summaries").as_array().size() == 2);
}

TEST_CASE("weighing: with an empty bowl the time runs out, and the big weight stands on the left") {
    TrainingTest child;
    child.OpenAndSkip("Game_10_TGE");
    child.UntilRow();
    CHECK(child.OwnColumns() ==
          "maxsum target target_type stimulus1 stimulus1_type stimulus2 stimulus2_type stimulus3 stimulus3_type "
          "stimulus4 "
          "stimulus4_type stimulus5 stimulus5_type response1 response2 response3 response_time accurate");
    CHECK(child.Row(1).ends_with(" 0 none 0 none 0 0 0 15000 False"));
    CHECK(child.Mistakes("spa01_Game_10_WrongAnswer") == 0);
    child.Run(2);
    Object& weights = child.Find("weights");
    for (auto [weight, alpha] : {std::pair{"left/big", 1}, {"left/small", 0}, {"right/big", 0}, {"right/small", 1}})
        CHECK(weights.Child(weight)->Need<Sprite>().Alpha() == alpha);
    CHECK(weights.Child("sign/text")->Need<Text>().Words() == ">");
    // A positive angle means that the left side is down, in keeping with the big weight there.
    CHECK(child.Find("beam").LocalAngles().z > 0);
}

TEST_CASE("weighing: a skip leaves nothing of the tutorial") {
    TrainingTest child;
    child.SkipAtEachMark("Game_10_TGE", 6, [&] {
        CHECK(Scenes::All<boxClass>().size() == 4);
        for (boxClass* card : Scenes::All<boxClass>()) CHECK_FALSE(card->p_showBorder());
        CHECK_FALSE(Scenes::Find("green"));
    });
}
