/*
 * Proves the question files right by working out each answer anew, and then tests how questions
 * are read, drawn, shown and logged. English questions are matched against known wordings with a
 * rule for each. The German ones must have the same numbers, answers and types at the same
 * positions, so they need no rules of their own. The later cases play the game, by whole sessions
 * and by single taps.
 */
#include "games/math_training/oracle/oracle.h"
#include "games/math_training/oracle/oracle_layout.h"
#include "training_test.h"
#include <map>
#include <regex>
#include <set>

using namespace math_training::oracle;

namespace {

const std::regex aNumber("[0-9]+");

// The numbers in order of appearance: "2 hundreds and 5 ones make ___." gives 2 and 5. A minus
// sign is not part of a number.
std::vector<int> NumbersIn(const std::string& text) {
    std::vector<int> numbers;
    for (std::sregex_iterator each(text.begin(), text.end(), aNumber), end; each != end; ++each)
        numbers.push_back(std::stoi(each->str()));
    return numbers;
}

/// Whether `x` fills the gap of an English question. A new wording needs its line here.
bool Fits(const std::string& question, int x) {
    std::vector<int> numbers = NumbersIn(question);
    // A question has one to three numbers. The missing ones become 0, so that b and c can be read
    // for each wording.
    numbers.resize(3);
    int a = numbers[0], b = numbers[1], c = numbers[2];
    // All conditions are worked out before one is looked up. They must therefore bear zeros for b
    // and c, so none may divide by them.
    const std::map<std::string, bool> wordings = {
        // each number is a "#"
        {"Right after # comes ___.", x == a + 1},
        {"Right before # comes ___.", x == a - 1},
        {"Between # and # lies ___.", a < x && x < b},
        {"The next ten after # is ___.", x % 10 == 0 && x > a && x <= a + 10},
        {"The next hundred after # is ___.", x % 100 == 0 && x > a && x <= a + 100},
        {"___ is greater than #.", x > a},
        {"___ is less than #.", x < a},
        {"# more than # is ___.", x == b + a},
        {"# less than # is ___.", x == b - a},
        {"# is ___ more than #.", a == b + x},
        {"Double # is ___.", x == 2 * a},
        {"Half of # is ___.", 2 * x == a},
        {"# is half of ___.", x == 2 * a},
        {"# is double ___.", 2 * x == a},
        {"# ten and # ones make ___.", x == 10 * a + b},
        {"# is # ten and ___ ones.", a == 10 * b + x},
        {"# tens and # ones make ___.", x == 10 * a + b},
        {"# ones and # tens make ___.", x == a + 10 * b},
        {"# is ___ tens and # ones.", a == 10 * x + b},
        {"# hundreds, # tens and # ones make ___.", x == 100 * a + 10 * b + c},
        {"# hundreds and # ones make ___.", x == 100 * a + b},
        {"# ones, # hundreds and # tens make ___.", x == a + 100 * b + 10 * c},
        {"# + ___ = #", a + x == b},
        {"___ + # = #", x + a == b},
        {"# − ___ = #", a - x == b},
        {"___ − # = #", x - a == b},
        {"#, #, ___, #", x - b == b - a && c - x == b - a},
        {"You have # euros and get # more. Now you have ___ euros.", x == a + b},
        {"You have # euros and pay # euros. You have ___ euros left.", x == a - b},
        {"A present costs # euros. You have # euros. You need ___ more.", b + x == a},
        {"A bike costs # euros. You have # euros. You need ___ more.", b + x == a},
        {"# cents and ___ cents make # euro.", a + x == 100 * b},
        {"# euros and # cents are ___ cents.", x == 100 * a + b},
        {"It is # o'clock. In # hours it is ___ o'clock.", x == a + b},
        {"It is # o'clock. # hours ago it was ___ o'clock.", x == a - b},
        {"# week and # days are ___ days.", x == 7 * a + b},
        {"# weeks are ___ days.", x == 7 * a},
        {"# minutes and ___ minutes make # hour.", a + x == 60 * b},
        {"# hours and # minutes are ___ minutes.", x == 60 * a + b},
        {"A snail crawls # cm, then # cm. That is ___ cm in all.", x == a + b},
        {"A ribbon is # cm long. You cut off # cm. Now it is ___ cm long.", x == a - b},
        {"A fish is # cm long, a crab # cm. The fish is ___ cm longer.", x == a - b},
        {"# cm and ___ cm make # m.", a + x == 100 * b},
        {"# m and # cm are ___ cm.", x == 100 * a + b},
    };
    // "Double 6 is ___." becomes "Double # is ___.", whose rule accepts 12 alone. A wording that
    // is not in the map makes at() throw, so a new one cannot slip through unchecked.
    return wordings.at(std::regex_replace(question, aNumber, "#"));
}

// The path is the same for both languages; the language index set here decides which one is read.
// It stays set afterwards, so the last call also fixes the language of whatever follows.
std::vector<Question> QuestionsOf(int level, int language) {
    LocManTextManager::instance().currentLanguageIndex = language;
    return LoadQuestions(fmt::format("txr/oracle/level_{:02}", level));
}

}  // namespace

TEST_CASE("each of Oskar's questions has one right answer, keeps to its level's numbers, and fits in both languages") {
    TrainingTest child;
    child.Open("Game_19");
    auto& view = child.Find<OracleView>("Script");
    const Text& panel = child.At("questionBox/text").Need<Text>();
    const Text& shell = child.At("box01/button/text").Need<Text>();
    const std::set<std::string> types{"neighbour",      "compare", "double_half", "place_value",
                                      "missing_number", "money",   "time",        "length"};
    for (int level = 1; level <= 12; level++) {
        // The greatest number allowed, in questions and answers alike: level 5 stays within 20,
        // level 6 goes up to 100.
        int greatest = level <= 2 ? 10 : level <= 5 ? 20 : level <= 9 ? 100 : 1000;
        auto german = QuestionsOf(level, 1), english = QuestionsOf(level, 2);
        REQUIRE(english.size() >= 30);
        REQUIRE(german.size() == english.size());
        std::set<std::string> texts;
        for (size_t i = 0; i < english.size(); i++) {
            const Question& question = english[i];
            CAPTURE(question.text);
            // The insertion fails for a text that is already there, so no question may come twice
            // in a level.
            CHECK(texts.insert(question.text).second);
            CHECK(types.contains(question.type));
            CHECK(std::set(question.answers.begin(), question.answers.end()).size() == 4);
            // Text and answers are joined with spaces, so that neighbouring numbers do not run
            // together into one.
            CHECK(std::ranges::max(NumbersIn(question.text + " " + fmt::to_string(fmt::join(question.answers, " ")))) <=
                  greatest);
            for (const std::string& answer : question.answers) {
                // The first answer in the file is the right one, and the other three must not fit.
                // For "Right after 4 comes ___." 5 has to be first, and no other answer may be 5.
                CHECK(Fits(question.text, std::stoi(answer)) == (answer == question.answers[0]));
                // As high as a single digit means that the answer stays on one line of its shell.
                CHECK(shell.Measure(answer).y == shell.Measure("1").y);
            }
            // Equal numbers in equal order tie the German question to the English one, whose sum
            // has been checked above.
            CHECK(NumbersIn(german[i].text) == NumbersIn(question.text));
            CHECK((german[i].answers == question.answers && german[i].type == question.type));

            // Both languages are written into the real panel, as the German text may need more
            // room than the English one.
            for (const Question& shown : {german[i], question}) {
                view.Write(shown.text, shown.answers);
                CHECK(panel.Layout().lines.size() == Lines(panel.Words()).size());  // it has broken none by itself
                CHECK(panel.Layout().lines.size() <= 3);
            }
        }
    }
    CHECK(child.log.find("a question needs") == child.log.npos);
}

TEST_CASE("a file of questions is read leniently, and its faults are told") {
    TrainingTest child;
    // The third line has spaces around its text, an empty answer, a column too many and a carriage
    // return, and still gives a question. The fifth has too few columns and is reported instead.
    // Empty lines are counted, or its number would be wrong.
    auto questions =
        ReadQuestions("\nheadings\n 1\t\t 2 + ___ \t3\t \t5\t6\tsum\tmore\r\n\n2\tshort\t1\t2\t3\t4\n", "x");
    REQUIRE(questions.size() == 1);
    CHECK(questions[0].text == "2 + ___");
    CHECK(questions[0].answers == std::array<std::string, 4>{"3", "", "5", "6"});
    CHECK(questions[0].type == "sum");
    CHECK(child.log.find("x, line 5") != child.log.npos);
}

TEST_CASE("no question comes twice in a block while there is another") {
    QuestionPool pool;
    std::vector<Question> three{{"a", {}, ""}, {"b", {}, ""}, {"c", {}, ""}};
    for (int i = 0; i < 20; i++) {
        std::set<std::string> asked;
        // Makes all three questions free again. Without it the next round would start with none
        // left unasked.
        pool.ForgetBlock();
        for (int draw = 0; draw < 3; draw++) {
            // The same questions are loaded before each draw, and this must not make the pool
            // forget which ones it has asked.
            pool.Load(three);
            CHECK(asked.insert(pool.Draw().text).second);
        }
    }
    // With nothing to draw from, the pool must still hand out a question, a default one, and do so
    // repeatedly.
    for (int draw = 0; draw < 2; draw++) {
        pool.Load({});
        CHECK(pool.Draw().type == "default");
    }
}

TEST_CASE("letters are spaced by characters, and answers as widely as the longest allows") {
    // Two spaces go between characters, and the one between the words is kept, which makes five
    // there. The ö has two bytes in UTF-8 but must stay whole, and the gap is not pulled apart.
    CHECK(FakeSpacing("zwö ___!") == "z  w  ö     ___  !");
    CHECK(FakeSpacing("") == "");

    TrainingTest child;
    child.Open("Game_19");
    const Text& shell = child.At("box01/button/text").Need<Text>();
    // Changes the third answer but reads the spacing of the first shell, so it shows that the
    // longest answer sets the spacing of the others too.
    auto spacingBeside = [&](const char* answer) {
        child.Find<OracleView>("Script").Write("?", {"1", "2", answer, "4"});
        return shell.letterSpacing;
    };
    CHECK(spacingBeside("3") == 10);
    CHECK(spacingBeside("much too long") == 0);
}

TEST_CASE("a child answers Oskar's questions to the end") {
    TrainingTest child;
    for (int level : {1, 12}) {
        CAPTURE(level);
        child.Child().Settings.Ravolin().game19Level = level;
        child.Open("Game_19");
        auto rows = child.Play(80);
        REQUIRE(rows.size() > 45);
        std::set<int> rightPlaces;
        int right = 0;
        for (size_t i = 1; i < rows.size(); i++) {  // … text type correct_answer, four answers, response …
            // Rows are looked up by their own level, as it may change during play, and in German,
            // the language the game is played in here.
            auto ofLevel = QuestionsOf(rows[i][3].As<int>(), 1);
            // The logged text must be found unchanged in the file. Spacing or line breaks added
            // for display would make this fail.
            auto asked = std::ranges::find(ofLevel, rows[i][6].Text(), &Question::text);
            REQUIRE(asked != ofLevel.end());
            CHECK((rows[i][13].Text() == asked->answers[0]) == rows[i].back().As<bool>());
            right += rows[i].back().As<bool>();
            // Collects the columns in which the right answer stood. All four must occur, which
            // shows that it does not keep its place from the file.
            for (int place = 9; place <= 12; place++)
                if (rows[i][place].Text() == rows[i][8].Text()) rightPlaces.insert(place);
        }
        CHECK(rows[1][3].As<int>() == level);
        CHECK(rightPlaces.size() == 4);
        CHECK(child.Mistakes("tutorial_All_Wrong") == rows.size() - 1 - right);
        CHECK(right == doctest::Approx((rows.size() - 1) * 0.8).epsilon(0.05));
    }
}

TEST_CASE("with Oskar only the first tap counts, and the clock goes on; a time-out has no response") {
    TrainingTest child;
    child.OpenAndSkip("Game_19");
    auto& game = child.Find<Game_19>("Script");
    auto& view = child.Find<OracleView>("Script");
    child.Run(3);
    // The question is not open yet, so this tap must be lost. If it counted, the response time
    // below would not be 2 seconds.
    view.Tapped.Raise(game.RightShell());  // too early
    child.UntilClockRuns();
    child.Run(2);
    view.Tapped.Raise(game.RightShell());
    // Another shell, tapped right after the first: if shell 3 is right, this is shell 0. The row
    // must still be accurate.
    view.Tapped.Raise((game.RightShell() + 1) % 4);
    child.UntilRow();
    CHECK(child.OwnColumns() ==
          "text type correct_answer answer_1 answer_2 answer_3 answer_4 response response_time accurate");
    CHECK(child.Latest("response_time").As<int>() == doctest::Approx(2000).epsilon(0.06));
    CHECK(child.Latest("accurate").As<bool>());
    // The answer is logged, but the clock runs on until the round is over.
    CHECK(child.Hud().p_script_clock->m_active);
    child.Run(7.1f);  // to the end of the round
    CHECK_FALSE(child.Hud().p_script_clock->m_active);

    // Nobody taps in the second round, so it lasts the whole 90 seconds. It counts both as no
    // answer and as a mistake.
    child.Run(90);
    child.UntilRow();
    CHECK(child.Latest("response").Text() == "");
    CHECK(child.Latest("response_time").As<int>() == 90000);
    CHECK_FALSE(child.Latest("accurate").As<bool>());
    CHECK((child.Mistakes("ga02_3xNoAnswer") == 1 && child.Mistakes("tutorial_All_Wrong") == 1));
    // One coin for the one right answer; the lost taps and the time-out bring nothing.
    CHECK(child.Hud().p_coins() == 1);
}

TEST_CASE("after a skipped tutorial Oskar's question and shells stand at their places") {
    TrainingTest child;
    // Wherever the skip comes, the moving parts must have reached their final places, and no shell
    // may keep a border from the tutorial.
    child.SkipAtEachMark("Game_19", 4, [&] {
        CHECK(child.Find("questionBox").Position().y == doctest::Approx(635));
        for (std::string shell : {"box01", "box02", "box03", "box04"}) {
            CHECK(child.Find(shell).Position().y == doctest::Approx(125));
            CHECK_FALSE(child.At(shell + "/button/border").IsShown());
        }
    });
}
