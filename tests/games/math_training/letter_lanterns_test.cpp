/*
 * Checks how a quiz is drawn, and then how the running game asks it, takes answers and logs them.
 * A quiz is a sequence of letters plus the indexes of the lanterns asked for, and most checks
 * translate between these indexes, the letters and the columns of a row. The cases that step
 * through the game must wait for a question before they answer, since earlier taps do not count.
 */
#include "app/resources/resource.h"
#include "engine/assets/kinds.h"
#include "engine/input/events.h"
#include "games/math_training/letter_lanterns/letter_lanterns.h"
#include "training_test.h"
#include <set>

using namespace math_training::letter_lanterns;

namespace {

// The game is looked up again at each call, so the helpers keep working after a test has opened
// the scene anew.
struct LanternsTest : TrainingTest {
    Game_6_NB2& Game() { return Find<Game_6_NB2>("Script"); }
    void UntilQuestion() {
        Until([&] { return Game().IsWaitingForAnswer(); });
    }
    // Calls the tile's press handler directly, without a pointer or a frame, so the tap counts at
    // the very moment of the call.
    void Tap(char letter) { Game().Tile(letter).Need<PressArea>().OnMouseDown(); }
    /// The letters whose tiles have that border.
    std::string Marked(const std::string& border) {
        std::string marked;
        for (char letter : letters)
            if (Game().Tile(letter).object().Child(border)->IsShown()) marked += letter;
        return marked;
    }
};

}  // namespace

TEST_CASE("letter lanterns: no letter comes twice, and no lantern is asked twice in a row") {
    for (int number = 0; number < 14; number++)
        for (int draws = 0; draws < 50; draws++) {
            CAPTURE(number);
            const Level& level = LevelAt(number);
            Quiz quiz = DrawQuiz(level);
            // A set drops repeats: with five lanterns, one letter that came twice would leave four
            // and fail.
            CHECK(std::set(quiz.sequence.begin(), quiz.sequence.end()).size() == level.lanterns);
            CHECK(quiz.asked.size() == level.questions);
            // Looks at neighbours only, so asking for 0, 1, 0 is fine while 0, 0, 1 is not.
            CHECK(std::ranges::adjacent_find(quiz.asked) == quiz.asked.end());
            CHECK(std::ranges::max(quiz.asked) < level.lanterns);
        }
}

TEST_CASE("a child listens to the lanterns for ten minutes") {
    GameTest child;
    for (auto [level, percent] : {std::pair{2, 20}, {11, 80}}) {
        CAPTURE(level);
        int coins = child.Child().gold, right = 0;
        child.Child().Settings.Ravolin().game6Level = level;
        child.Open("Game_6_NB2");
        auto rows = child.Play(percent);
        REQUIRE(rows.size() > 18);
        CHECK(rows[1][3].As<int>() == level);
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];  // … 6 sequence, 7 requests, 10 responses, 13 response_time, 14 their verdicts
            auto sequence = Split(row[6].Text(), ' ');
            // Levels are logged from 1 but looked up from 0, so a row of level 2 belongs to
            // LevelAt(1).
            const Level& played = LevelAt(row[3].As<int>() - 1);
            CHECK(sequence.size() == played.lanterns);
            // Question 1, for example, has its request in column 8, its response in 11 and its
            // verdict in 15. The request is an index into the sequence, the response one into all
            // letters. A response of -1 would make at() throw, and so fail the check.
            for (int question = 0; question < played.questions; question++)
                CHECK((sequence.at(row[7 + question].As<int>())[0] == letters.at(row[10 + question].As<int>())) ==
                      row[14 + question].As<bool>());
            right += row.back().As<bool>();
        }
        // The sessions have few trials, hence the wide margin: of 20 trials at 80 percent 16
        // should be right, and 14 to 18 pass.
        CHECK(right == doctest::Approx((rows.size() - 1) * percent / 100.0).epsilon(0.15));
        CHECK(child.Child().gold == coins + right);
    }
    CHECK(child.Stored().at("summaries").as_array().size() == 2);
}

TEST_CASE("letter lanterns: a time-out, a tap that comes too early, and an answer by key") {
    LanternsTest child;
    child.Child().Settings.Ravolin().game6Level = 2;
    child.OpenAndSkip("Game_6_NB2");
    child.UntilQuestion();
    const Quiz quiz = child.Game().CurrentQuiz();
    // The limit is 10 seconds, so the first question has just timed out and the tiles show its
    // solution.
    child.Run(10.5f);
    CHECK(child.Marked("good") == std::string{quiz.Solution(0)});
    CHECK(child.Marked("bad").size() == 7);

    // The lantern of the second question glows before an answer is taken. Neighbouring questions
    // have different solutions, so if this early tap counted, the row would hold another letter
    // than the one keyed in below.
    child.Until([&] { return child.Game().Lanterns()[quiz.asked[1]]->IsGlowing(); });
    child.Tap(quiz.Solution(0));
    child.UntilQuestion();
    // This takes 65 frames of 15.625 ms, and the frame after the key goes down is the 66th, which
    // gives the 1031.25 ms below.
    child.Run(1.01f);
    Key key = KeyNamed(std::string{quiz.Solution(1)});
    Input::KeyDown(key);
    child.Frame();
    Input::KeyUp(key);
    child.UntilRow();
    CHECK(child.OwnColumns() == "sequence request1 request2 request3 response1 response2 response3 response_time "
                                "accurate1 accurate2 accurate3 accurate");
    // Requests and responses have three columns each, and those without a value hold -1. So after
    // the two requests come -1 for the third, -1 for the time-out, the index of the letter keyed
    // in, and -1 again.
    CHECK(child.Row(1).find(fmt::format(" {} {} -1 -1 {} -1 ", quiz.asked[0], quiz.asked[1],
                                        letters.find(quiz.Solution(1)))) != std::string::npos);
    CHECK(child.Row(1).ends_with(" False True False False"));
    CHECK(child.Latest("response_time").As<float>() == 1031.25f);  // 66 frames
    CHECK(child.Hud().p_coins() == 0);

    child.UntilRow();
    CHECK(child.Latest("response_time").As<float>() == 10000);
}

TEST_CASE("letter lanterns: the names are short, English in English and German in all other languages") {
    LanternsTest child;
    for (auto [language, ending] : {std::pair{1, "_de"}, {2, "_en"}, {3, "_de"}}) {
        CAPTURE(language);
        LocManTextManager::instance().currentLanguageIndex = language;
        child.OpenAndSkip("Game_6_NB2");
        child.UntilQuestion();
        auto clipOf = [ending = ending](char letter) {
            return TxResource::Load<SoundClip>(fmt::format("txr/letter_lanterns/letter_{}{}", letter, ending));
        };
        // The last letter of the sequence is the last one spoken before the question, so its clip
        // is still in the source.
        CHECK(child.Find<SoundSource>("Script").clip->name == clipOf(child.Game().CurrentQuiz().sequence.back())->name);
        for (char letter : letters) CHECK(clipOf(letter)->length < 1.2f);
    }
}

TEST_CASE("letter lanterns: wherever the tutorial is skipped, only the one that is asked for glows and hangs lower") {
    LanternsTest child;
    child.SkipAtEachMark("Game_6_NB2", 5, [&] {
        REQUIRE(child.Game().Lanterns().size() == 3);
        for (int i = 0; i < 3; i++) {
            Object& body = *child.Game().Lanterns()[i]->object().Child("body");
            // The tutorial is over and no answer has been given, so the first request is the
            // current one. Its lantern hangs 25 units lower than the others.
            bool asked = i == child.Game().CurrentQuiz().asked[0];
            CHECK(body.Child("paper/light")->Need<Sprite>().Alpha() == (asked ? 1 : 0));
            CHECK(body.LocalPosition().y == doctest::Approx(asked ? -151 : -126));
        }
        CHECK(child.Marked("good") == "");
        CHECK(child.Game().Tile('V').object().Position().y == 88);
    });
}
