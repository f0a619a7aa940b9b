/*
 * Checks the two games in which a sum is typed from memory into three fields. Generator and Answer
 * are tested without a scene: one deals out blocks of sixteen rounds, the other spreads the typed
 * digits over the fields. The scenes are played through FactMemoryTest, where NextSum() waits
 * until the game takes an answer, Type() pushes the keys and UntilRow() waits for the result. Keys
 * and chest belong to the end of a block, so cases about them first play sixteen rounds.
 */
#include "games/math_training/fact_memory/fact_memory.h"
#include "training_test.h"

using namespace math_training::fact_memory;

namespace {

struct FactMemoryTest : TrainingTest {
    FactMemory& Game() { return Find<FactMemory>("Script"); }
    std::array<int, 3> NextSum() {
        // The sum is read only once the game waits for an answer to it.
        Until([&] { return Game().IsWaitingForAnswer(); });
        return Game().Asked().Numbers();
    }
    void Type(const std::string& digits) {
        for (char digit : digits) Game().p_script_keyboard->KeyOf(digit - '0').Push();
    }
    // Joins all texts below an object, so an empty result means that none of them shows a word.
    std::string Slab(const std::string& name) {
        std::string words;
        for (Text* text : Find(name).AllBelow<Text>()) words += text->PlainWords();
        return words;
    }
};

}  // namespace

TEST_CASE("fact memory: a block has sixteen true sums in its level's ranges, and a family that is new") {
    for (bool speaks : {false, true})
        for (int number = 0; number < 20; number++) {
            CAPTURE(number);
            Generator generator(speaks);
            std::deque<std::pair<int, int>> families;
            for (int blocks = 0; blocks < 20; blocks++) {
                auto block = generator.GenerateBlock(number);
                REQUIRE(block.size() == 16);
                CHECK(std::ranges::count(block, "W20", &Round::p_range) == LevelAt(number).upTo20);
                CHECK(std::ranges::count(block, "W100", &Round::p_range) == LevelAt(number).upTo100);
                for (const Round& round : block) {
                    INFO(round.p_type, " ", round.p_range, " ", round.Text());
                    auto [least, most] = std::ranges::minmax(round.Numbers());
                    // The flag serves as a number: a game that speaks has no 0 in its sums, the
                    // silent one may.
                    CHECK((least >= speaks && most < 100));
                    if (round.p_range == "W10" && round.p_type != "UE+E") CHECK(most <= 10);
                    if (round.p_range == "W20") CHECK(most <= 30);
                    int left = round.p_valueL % 10, middle = round.p_valueM % 10;
                    // These types cross a ten: 8 + 5 has units that reach 10, and in 13 - 5 the 3
                    // is less than the 5.
                    if (round.p_type.starts_with('U'))
                        CHECK((round.IsAddition() ? left + middle >= 10 : left < middle));
                    // In the speaking game, levels 0 to 6 are heard and seen, 7 to 13 only seen,
                    // and from 14 on only heard.
                    CHECK(round.p_audio == (speaks && (number < 7 || number > 13)));
                    CHECK(round.p_visual == (!speaks || number < 14));
                }
                // The four sums of a family stand side by side, so the first one found leads to
                // the other three.
                auto family = std::ranges::find(block, "FF", &Round::p_type);
                auto [a, b, c] = family->Numbers();
                // From 2 + 5 = 7 must follow 5 + 2 = 7, 7 - 2 = 5 and 7 - 5 = 2.
                CHECK(fmt::format("{}, {}, {}", family[1].Text(), family[2].Text(), family[3].Text()) ==
                      fmt::format("{1} + {0} = {2}, {2} - {0} = {1}, {2} - {1} = {0}", a, b, c));
                CHECK((a != b && c < 10));
                // The smaller addend and the result identify a family, whichever of its additions
                // comes first.
                CHECK(std::ranges::count(families, std::pair{std::min(a, b), c}) == 0);
                families.push_back({std::min(a, b), c});
                // Seven families are remembered, so one may come back eight blocks later at the
                // earliest.
                if (families.size() > 7) families.pop_front();
            }
        }
}

TEST_CASE("fact memory: a field is left when it is as long as its number, or full") {
    struct {
        Sum sum;
        std::string typed, fields;
        bool isClosed = false, keepsZero = true;
    } cases[] = {
        {{4, 2, 6}, "426", "4|2|6", true}, {{4, 2, 6}, "999", "9|9|9", true},
        {{12, 3, 15}, "1531", "15|3|1"},   {{12, 3, 15}, "337", "3|3|7", true},
        {{12, 3, 15}, "25", "2||"},        {{12, 3, 15}, "00", "0||"},
        {{12, 3, 15}, "075", "7|5|"},      {{12, 3, 15}, "00", "||", false, false},
        {{42, 3, 45}, "9939", "99|3|9"},
    };
    for (auto& c : cases) {
        CAPTURE(c.typed);
        Answer answer{c.sum, c.keepsZero, 0, false};
        for (char digit : c.typed) answer.Type(digit - '0');
        auto [left, middle, result] = answer.m_cleanNumberStrings;
        CHECK(left + "|" + middle + "|" + result == c.fields);
        // The answer closes when the last field is done, right or wrong: 999 closes 4 + 2 = 6.
        CHECK(answer.m_playerClicked == c.isClosed);
    }
}

TEST_CASE("a child types sums from memory for ten minutes") {
    GameTest child;
    child.Child().Settings.Ravolin().game18Level = 16;
    for (auto [scene, percent] : {std::pair{"Game_11_FME", 20}, {"Game_18_FME2", 80}}) {
        CAPTURE(scene);
        int coins = child.Child().gold, right = 0;
        child.Open(scene);
        auto rows = child.Play(percent);
        REQUIRE(rows.size() > 25);
        for (size_t i = 1; i < rows.size(); i++) right += rows[i].back().As<bool>();
        CHECK(right == doctest::Approx((rows.size() - 1) * percent / 100.0).epsilon(0.15));
        CHECK(child.Child().gold == coins + right);
        CHECK((child.Mistakes("ga01_close") > 0) == (percent == 20));
        // An exception in the game shows up as a line in the log, so it has to be looked for
        // there.
        CHECK(child.log.find("EXCEPTION") == std::string::npos);
    }
    CHECK(child.Stored().at("summaries").as_array().size() == 2);
}

TEST_CASE("fact memory: empty fields are -1 where the sum is seen, 0 where it is heard; no key opens no chest") {
    FactMemoryTest child;
    child.OpenAndSkip("Game_11_FME");
    child.UntilRow();
    std::string columns = "number_left number_center number_right response_left response_center response_right "
                          "accurate_left accurate_center accurate_right response_time accurate";
    CHECK(child.OwnColumns() == columns);
    CHECK(child.Row(1).ends_with(" -1 -1 -1 False False False 15000 False"));

    child.Child().Settings.Ravolin().game18Level = 15;
    child.OpenAndSkip("Game_18_FME2");
    child.Until([&] { return child.log.find("Audio? True") != std::string::npos; });
    child.Run(1);
    CHECK(child.Slab("calculation") == "");
    child.UntilRow();
    // A sum that is only heard stays hidden until the time is up, and then appears as the
    // solution.
    CHECK(child.Slab("calculation") != "");
    CHECK(child.OwnColumns() == "audio visual " + columns);
    CHECK(child.Row(1).ends_with(" 0 0 0 False False False 8000 False"));

    while (child.Rows().size() <= 16) child.UntilRow();
    child.Until([] { return Scenes::Find("Keys"); });
    child.Run(7);
    CHECK(child.Find("Keys").Children().empty());
    CHECK_FALSE(Scenes::Find("open lid"));
    // Waiting for the next block's first sum gives the chest time to be cleared away.
    child.NextSum();
    CHECK_FALSE(Scenes::Find("lid"));
}

TEST_CASE("fact memory: Tobix hears of a wrong order and of a missing digit") {
    FactMemoryTest child;
    child.OpenAndSkip("Game_11_FME");
    // The rounds go on until both mistakes have been made: first a missing digit, then a wrong
    // order. Sums that suit neither are typed correctly.
    for (bool hasLeftOutDigit = false;; child.UntilRow()) {
        auto [left, middle, result] = child.NextSum();
        // Equal numbers are passed over, since swapping them would change nothing. 2 + 5 = 7 is
        // typed as 527.
        bool swaps = hasLeftOutDigit && left != middle && result < 10;
        if (swaps) std::swap(left, middle);
        // The first 10 is typed as a lone 9, which is both close and a digit short; later ones are
        // typed in full.
        if (result == 10 && !std::exchange(hasLeftOutDigit, true)) result = 9;
        child.Type(fmt::format("{}{}{}", left, middle, result));
        if (swaps) break;
    }
    // The break skipped the loop's own wait, so the swapped answer's row is awaited here.
    child.UntilRow();
    CHECK(child.Mistakes("ga04_EnterBothNumbersFor10OrHigher") == 1);
    CHECK(child.Mistakes("ga01_close") == 1);
    CHECK(child.Mistakes("spa02_Game_11_wrongOrder") == 1);
}

TEST_CASE("fact memory: a faultless block brings sixteen upright keys and a ruby, and leaves nothing behind") {
    FactMemoryTest child;
    child.OpenAndSkip("Game_18_FME2");
    // The second block shows that the first left nothing that would disturb the keys or the ruby.
    for (int block = 0; block < 2; block++) {
        for (int round = 0; round < 16; round++) {
            child.Type(fmt::format("{}", fmt::join(child.NextSum(), "")));
            child.UntilRow();
        }
        child.Until([] { return Scenes::Find("Keys"); });
        child.Run(4);
        REQUIRE(child.Find("Keys").Children().size() == 16);
        CHECK(child.Find("Keys").Angles().z > 0);
        // The bunch as a whole has turned, but a key on it still stands at angle 0.
        CHECK(child.Find("Keys").Child(3)->Angles().z == doctest::Approx(0));
        child.Until([] { return Scenes::Find("FX Rubyflip(Clone)"); });
        child.NextSum();
        CHECK_FALSE(Scenes::Find("Keys"));
        CHECK_FALSE(child.Find<KeyDoor>("door frame").IsOpen());
    }
}

TEST_CASE("fact memory: a skip leaves nothing of the tutorial") {
    FactMemoryTest child;
    for (auto [scene, marks] : {std::pair{"Game_11_FME", 7}, {"Game_18_FME2", 6}})
        child.SkipAtEachMark(scene, marks, [&] {
            CHECK(child.Slab("calculation") == "");
            CHECK(child.Slab("answer").size() == 2);
            CHECK(Scenes::All<boxClass>().size() == 3);  // the first level begins with an addition
            CHECK_FALSE(child.Find<KeyDoor>("door frame").IsOpen());
            CHECK_FALSE(child.Find("door frame").Child("key")->IsShown());
        });
}
