/*
 * Tests the word problems from the drawing of a block to the finished session. Problems are drawn
 * and checked for their mix, and a calculation is filled key by key without a scene. In the scene
 * itself the picture, the story texts, the typing, the time-out, the coaching messages and the
 * tutorial are tried. The scene cases share a fixture that waits for the game to accept input and
 * writes the picture out as text, so that it can be compared with a table.
 */
#include "framework/boxes/dot_box.h"
#include "framework/boxes/text_box.h"
#include "framework/player.h"
#include "games/math_training/word_problems/word_problems.h"
#include "training_test.h"
#include <set>

using namespace math_training::word_problems;

namespace {

/// Digits and signs; "a", "b" and "c" tap a field.
Calculation Written(const Problem& problem, const std::string& keys) {
    Calculation written(problem);
    for (char key : keys) {
        // The signs and letters are sorted out first, and whatever remains is taken as a digit. In
        // "4+1215a3" the "a" gives field 0, so the 3 goes there and replaces the 4.
        if (key == '+' || key == '-') written.Choose(key);
        else if (key >= 'a') written.Focus(key - 'a');
        else written.Type(key - '0');
    }
    return written;
}

// Reaches the running game by its script object and looks it up anew at each call, so it also
// works after the scene has been replaced.
struct SledgeTest : TrainingTest {
    Game_17& Game() { return Find<Game_17>("Script"); }
    void UntilAsked() {
        Until([&] { return Game().IsWaitingForAnswer(); });
    }
    /// The boxes that are shown, with a "?" for a pale one: "box10=5 hidden10=3?".
    std::string Picture() {
        // The set sorts the entries, so the resulting text does not depend on the order in which
        // the boxes are found.
        std::set<std::string> parts;
        for (boxClass* box : Find("picture").AllBelow<boxClass>()) {
            auto* dots = box->Get<DotBox>();
            // A dot box is pale as soon as its transparent dots begin before its value is reached;
            // a text box is pale when its letters are not fully opaque.
            bool pale = dots ? dots->transparentPos < dots->p_value() : box->Need<TextBox>().p_textMesh->Alpha() < 1;
            std::string value = dots ? std::to_string(box->p_value()) : box->p_boxText();
            parts.insert(box->object().Parent()->name + "/" + box->object().name + "=" + value + (pale ? "?" : ""));
        }
        return Join({parts.begin(), parts.end()}, " ");
    }
};

}  // namespace

TEST_CASE("a block of word problems has its level's mix, and no fact twice") {
    TrainingTest child;
    struct {
        int level, minus, crossing, greatest, seconds;
        BoxType box;
        // The pairs that thirty blocks must yield, no more and no fewer. At level 10 both {2, 3}
        // and {3, 2} have to turn up.
        std::set<std::pair<int, int>> mixes;
    } cases[] = {
        // level, minus, crossing ten, greatest number, seconds, picture, how many combine and change
        {0, 0, 0, 10, 90, BoxType::Box10, {{5, 5}}},          {2, 5, 0, 10, 90, BoxType::BoxText, {{5, 5}}},
        {5, 7, 7, 20, 90, BoxType::BoxText, {{5, 5}}},        {8, 6, 3, 20, 120, BoxType::None, {{3, 3}}},
        {10, 3, 7, 20, 120, BoxType::None, {{2, 3}, {3, 2}}}, {11, 0, 0, 10, 90, BoxType::Box10, {{5, 5}}},
    };
    for (auto& each : cases) {
        CAPTURE(each.level);
        std::set<std::pair<int, int>> mixes;
        for (int i = 0; i < 30; i++) {
            int minus = 0, crossing = 0;
            std::multiset<Kind> kinds;
            std::set<std::pair<int, int>> facts;
            for (const Problem& problem : DrawBlock(each.level)) {
                REQUIRE(problem.zahl1 + problem.sign * problem.zahl2 == problem.zielzahl);
                // Brings a difference to the sum behind it: 12 - 5 = 7 becomes (5, 7), the same
                // fact as 5 + 7 = 12. A block that held both would therefore repeat a fact.
                auto [a, b] = problem.sign > 0 ? std::pair(problem.zahl1, problem.zahl2)
                                               : std::pair(problem.zahl2, problem.zielzahl);
                CHECK((a >= 2 && b >= 2 && a + b <= each.greatest));
                // The one fact that may come twice is 10 and 10.
                CHECK((facts.insert({a, b}).second || (a == 10 && b == 10)));
                CHECK((problem.time == each.seconds && problem.box == each.box));
                // A problem carries its finished text but not its story, so each story is written
                // out with the problem's numbers until one matches.
                auto story = std::ranges::find(Stories(), problem.text, [&](auto& it) { return TextOf(it, problem); });
                REQUIRE(story != Stories().end());
                CHECK(story->sign == problem.sign);
                kinds.insert(story->kind);
                minus += problem.sign < 0;
                // Both numbers must lie below ten and their sum above it: 7 + 5 crosses, while 7 +
                // 3 and 12 + 5 do not.
                crossing += a < 10 && b < 10 && a + b > 10;
            }
            // The kinds are a multiset, so their number is that of the problems: ten in a block.
            CHECK((minus == each.minus && crossing == each.crossing && kinds.size() == 10));
            mixes.insert({kinds.count(Kind::combine), kinds.count(Kind::change)});
        }
        CHECK(mixes == each.mixes);
    }
}

TEST_CASE("what is typed finds its field, and is judged") {
    // Both samples mix one-digit and two-digit numbers, so the cases show how digits are shared
    // out among the fields when no field is tapped.
    const Problem plus{3, 12, 15, +1}, minus{11, 4, 7, -1};
    struct {
        Problem problem;
        const char* keys;
        // An empty field is written as -1.
        std::array<int, 3> fields;
        // The three verdicts are independent. "3-1215" adds up but has the wrong sign, so it is
        // not right; "4+1115" adds up but is another calculation; "3+121" has a 1 where 15 belongs
        // and so lacks a digit. In "03+12159" the leading 0 and the surplus 9 leave no trace.
        bool right, addsUp, lacksDigit;
    } cases[] = {
        // problem, keys, fields, right, adds up, lacks a second digit
        {plus, "3+1215", {3, 12, 15}, true, true, false},
        {plus, "12+315", {12, 3, 15}, true, true, false},
        {plus, "03+12159", {3, 12, 15}, true, true, false},
        {plus, "3-1215", {3, 12, 15}, false, true, false},
        {plus, "4+1115", {4, 11, 15}, false, true, false},
        {plus, "4+1215a3", {3, 12, 15}, true, true, false},
        {plus, "3+121", {3, 12, 1}, false, false, true},
        {plus, "31215", {31, 2, 15}, false, false, false},
        {minus, "1147-", {11, 4, 7}, true, true, false},
        {minus, "1-47", {1, 4, 7}, false, false, true},
        {{14, 7, 7, -1}, "14-77", {14, 7, 7}, true, true, false},
        {{14, 10, 4, -1}, "10-144", {10, 14, 4}, false, false, false},
        {minus, "", {-1, -1, -1}, false, false, false},
    };
    for (auto& each : cases) {
        CAPTURE(each.keys);
        Calculation written = Written(each.problem, each.keys);
        for (int i = 0; i < 3; i++) CHECK(written.fields[i].value_or(-1) == each.fields[i]);
        CHECK(written.IsRight() == each.right);
        CHECK(written.AddsUp() == each.addsUp);
        CHECK(written.LacksSecondDigit() == each.lacksDigit);
    }
}

TEST_CASE("the sledge pictures a problem, and plays its solution") {
    SledgeTest child;
    child.Open("Game_17");
    // The pictures are set by hand from here on, so the game must not go on to tasks of its own.
    child.Game().StopTasks();
    using enum ResultType;
    constexpr auto dots = BoxType::Box10, numbers = BoxType::BoxText;
    struct {
        BoxType box;
        ResultType type;
        int sign;
        // Texts as Picture() gives them, so the entries stand in alphabetical order and a "?"
        // marks a pale box.
        const char *before, *after;
    } cases[] = {
        // 7 and 2
        {dots, InSledge, +1, "ice/ice10=2 sledge/box10=7", "ice/ice10=0 sledge/box10=9"},
        {numbers, InSledge, -1, "ice/iceText=2 sledge/boxText=7", "ice/iceText=0 sledge/boxText=7"},
        {numbers, OnIce, +1, "ice/iceText=7 sledge/boxText=2", "ice/iceText=9 sledge/boxText=0"},
        {dots, HiddenSledge, -1, "sledge/hidden10=5? sledge/shown10=2", "sledge/hidden10=5 sledge/shown10=2"},
        {numbers, HiddenIceUnknown, -1, "ice/hiddenText=5? ice/shownText=2", "ice/hiddenText=5 ice/shownText=2"},
        {dots, NoneSledge, -1, "ice/ice10=5 sledge/box10=2", "ice/ice10=5 sledge/box10=2"},
        {dots, NoneIce, -1, "ice/ice10=2 sledge/box10=5", "ice/ice10=2 sledge/box10=5"},
        {BoxType::None, InSledge, +1, "", ""},
    };
    auto& picture = child.Find<Eisschlitten>("picture");
    for (auto& each : cases) {
        // The result follows from the sign: 7 + 2 = 9 or 7 - 2 = 5. The hidden types show that 5
        // as a pale box until the solution is played.
        picture.Set(each.box, 7, 2, 7 + each.sign * 2, each.sign, each.type);
        CHECK(child.Picture() == each.before);
        picture.MoveChildren();
        // Gives the movement time to end before the picture is read again.
        child.Run(1.1f);
        CHECK(child.Picture() == each.after);
    }
}

TEST_CASE("every story names both numbers but not the result, and fits the scroll in each language") {
    SledgeTest child;
    child.Open("Game_17");
    Text& scroll = child.At("scroll/text").Need<Text>();
    for (int language = 1; language <= 4; language++) {
        LocManTextManager::instance().currentLanguageIndex = language;
        for (const Story& story : Stories()) {
            // 77 is neither the sum nor the difference of 20 and 18, and shares no digit with
            // them, so finding it in a text can only mean that the story gives its result away.
            std::string text = TextOf(story, {20, 18, 77});
            CAPTURE(text);
            CHECK((text.find("20") != text.npos && text.find("18") != text.npos && text.find("77") == text.npos));
            CHECK(Lines(text).size() <= 3);
            child.Find<book>("scroll").SetText(text);
            float asWritten = scroll.Measure(scroll.Words()).y;
            // If the words measure 100 high as written, a height of 64 on the scroll passes and
            // one of 62 does not.
            CHECK(scroll.Measure().y > 0.63f * asWritten);  // its letters are 2.5 mm high on the smallest tablets
        }
    }
}

TEST_CASE("a child solves word problems to the end") {
    TrainingTest child;
    for (int level : {1, 11}) {
        CAPTURE(level);
        child.Child().Settings.Ravolin().game17Level = level;
        child.Open("Game_17");
        auto rows = child.Play(80);
        REQUIRE(rows.size() > 35);
        CHECK(rows[1][3].As<int>() == level);
        // Column 11 is the box type: six general columns come first, then number_1, sign,
        // number_2, number_3 and scaffolding.
        CHECK(rows[1][11].Text() == (level == 1 ? "Box10" : "None"));
        int right = 0;
        for (size_t i = 1; i < rows.size(); i++) {  // 6 to 9 are the problem, 13 to 16 the response
            bool same = true;
            // Each response stands seven columns after its counterpart: 6 belongs to 13, and 9 to
            // 16. Comparing the texts takes in the sign too.
            for (int column = 6; column <= 9; column++)
                same = same && rows[i][column].Text() == rows[i][column + 7].Text();
            CHECK(same == rows[i].back().As<bool>());
            right += same;
        }
        CHECK(right == doctest::Approx((rows.size() - 1) * 0.8).epsilon(0.05));
    }
}

TEST_CASE("a player begins anew what somebody else has begun") {
    SledgeTest child;
    child.OpenAndSkip("Game_17");
    child.UntilAsked();
    // Leaves a wrong entry in the fields. The player that begins next must not build on it, or its
    // answer could not be right.
    child.Do("type 9-9");
    child.Find<Player>("Script").Begin(100);
    child.UntilRow();
    CHECK(child.Latest("accurate").As<bool>());
}

TEST_CASE("a calculation counts as it stands when the time is up, and nothing changes it afterwards") {
    SledgeTest child;
    child.OpenAndSkip("Game_17");
    child.Do("type 5+");  // too early
    child.Run(90);
    child.UntilRow();
    CHECK(child.OwnColumns() == "number_1 sign number_2 number_3 scaffolding boxtype text response_1 response_sign "
                                "response_2 response_3 response_time accurate");
    // The "?" ends the story's text. The -1 stand for empty fields and the 0 for no sign, so the
    // keys pressed too early were not taken.
    CHECK(child.Row(1).ends_with("? -1 0 -1 -1 90000 False"));
    CHECK(child.Mistakes("ga02_3xNoAnswer") == 1);

    child.UntilAsked();
    Problem problem = child.Game().CurrentProblem();
    std::string keys;
    // The second number is typed before the first, as the order of the summands does not matter;
    // the row below must record them as typed and still count as right.
    for (char digit : std::to_string(problem.zahl2) + std::to_string(problem.zahl1) + std::to_string(problem.zielzahl))
        keys += std::string("key Keypad") + digit + "\n";
    // The 1 typed at first is wiped by the clear button, and the tap on the first field makes the
    // digits start there.
    child.Do("key Alpha1\ntap inputStuff/clear\ntap inputStuff/first\n" + keys);
    // All three numbers are in place, but the button stays away until the sign is chosen too.
    CHECK_FALSE(child.Game().CheckButton().IsShown());
    child.Do("key KeypadPlus");
    CHECK(child.Game().CheckButton().IsShown());
    // The check button is deliberately not tapped, so that the time-out has to judge the
    // calculation.
    child.Run(80);
    child.Until([&] { return !child.Game().IsWaitingForAnswer(); });
    // These come between the time-out and the row, where they must no longer have an effect.
    child.Do("tap inputStuff/clear\nkey Minus");
    child.UntilRow();
    CHECK(child.Row(2).ends_with(fmt::format("{} + {} {} 90000 True", problem.zahl2, problem.zahl1, problem.zielzahl)));
    CHECK(child.Hud().p_coins() == 1);
}

TEST_CASE("a wrong calculation tells the coaching its problem's error class") {
    SledgeTest child;
    child.Child().Settings.Ravolin().game17Level = 9;
    child.OpenAndSkip("Game_17");
    // The index is the problem's type as a number, so the order here must follow that enumeration.
    const char* classes[] = {"i6a_Game_17_Type1Error", "i6b_Game_17_Type2Error", "i6c_Game_17_Type3Error",
                             "i6d_Game_17_Type5Error"};
    for (int i = 0; i < 9; i++) {
        child.UntilAsked();
        Problem problem = child.Game().CurrentProblem();
        child.log.clear();
        // Enters 0 - 0 = 0, which adds up but is not the calculation asked for, and gives one
        // digit where a number may need two.
        child.Do("tap keys/digits/0\ntap inputStuff/second\ntap keys/digits/0\ntap inputStuff/result\ntap "
                 "keys/digits/0\ntap keys/minus\n"
                 "tap check/button");
        child.UntilRow();
        for (int type = 0; type < 4; type++) CHECK(child.Mistakes(classes[type]) == (type == int(problem.type)));
        CHECK(child.Mistakes("spa04_Game_17_CalculationCorrectButNotTheCorrectOne") == 1);
        // The larger of the two is the greatest number of the problem: the first in a difference,
        // the result in a sum. From 10 on, a single 0 lacks a digit.
        CHECK(child.Mistakes("ga04_EnterBothNumbersFor10OrHigher") ==
              (std::max(problem.zahl1, problem.zielzahl) >= 10));
        child.Run(3.5f);
        // Once the coaching has started, the loop must not wait for another task.
        if (TxCoachingManager::CheckForActiveCoaching()) break;
    }
}

TEST_CASE("after a skipped tutorial the sledge stands at its place and the fields are empty") {
    SledgeTest child;
    child.SkipAtEachMark("Game_17", 16, [&] {
        CHECK(child.At("picture/sledge").LocalPosition().x == doctest::Approx(1000));
        CHECK(child.Find<Sprite>("scroll").Alpha() == 1);
        for (auto field : {"first/number", "sign/text", "second/number", "result/number"})
            CHECK(child.At(std::string("inputStuff/") + field).Need<Text>().Words() == "");
    });
}

TEST_CASE("the word problems' tutorial is repeated by a new scene; two seconds after it the first problem comes") {
    SledgeTest child;
    child.Open("Game_17");
    Ref<Game_17> first = &child.Game();
    child.Until([] { return Scenes::Find("TutorialBox"); });
    child.Find<TutorialBox>("TutorialBox").OnRepeat();
    // The reference becomes empty when the old scene's game is gone. Without this wait, the search
    // for the tutorial box could still find the old one.
    child.Until([&] { return !first; });
    child.Until([] { return Scenes::Find("TutorialBox"); });
    child.Find<TutorialBox>("TutorialBox").OnPlay();
    // 1.9 and then 2.1 seconds after the tap enclose the two seconds from both sides.
    child.Run(1.9f);
    CHECK(child.Hud().TutorialActive);
    child.Run(0.2f);
    CHECK_FALSE(child.Hud().TutorialActive);
}

TEST_CASE("explained once more, the word problems' keys are as bright as at first") {
    SledgeTest child;
    child.OpenAndSkip("Game_17");
    child.Hud().TutorialActive = true;
    child.Hud().RestartGame();
    child.Frame(2);
    // The restart builds the scene anew, so the keys have to be there before they are looked at.
    child.Until([] { return Scenes::Find("keys"); });
    for (StoneKey* key : child.Find("keys").AllBelow<StoneKey>()) CHECK(key->object().GetBelow<Sprite>()->Alpha() == 1);
}
