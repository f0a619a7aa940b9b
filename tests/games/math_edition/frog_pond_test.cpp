/*
 * Tests the frog's arithmetic game from the inside out. Answers are first typed digit by digit
 * against hand-written tasks, with no scene open. Blocks of tasks are then generated for each task
 * kind and solved by following NextDigit, and a level table is read from text that holds
 * unplayable rows. The remaining tests open the scene Game_20, where a Player answers or the
 * game's handlers are called directly, and judge by the reported rows. Index 0 of those rows is
 * the header, so the first task is row 1, with its level in column 3 and its correctness in column
 * 5.
 */
#include "../../framework/game_test.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"
#include "engine/data/text.h"
#include "framework/player.h"
#include "games/math_edition/frog_pond/frog_pond.h"

using namespace math_edition::frog_pond;

/// Types digits until the answer is over or waits for more.
static TxrGame20Answer Typed(const TxrGame20TaskItem& task, const std::string& digits) {
    TxrGame20Answer answer(task);
    for (char digit : digits) {
        // Checked before each digit, so a case whose answer ends earlier than its last digit fails
        // here.
        CHECK_FALSE(answer.IsOver());
        answer.Input(digit - '0');
    }
    return answer;
}

// An equation is two operands and a result, and an empty place is one to fill in. Solutions are
// listed per place, and entries at the same index belong together: for 8−?=? they are 5 with 3,
// and 3 with 5.
TEST_CASE("typing on the frog's logs") {
    TxrGame20TaskItem twoPlaces{
        .top = {true, {3, 5, 8}}, .bottom = {false, {8, {}, {}}}, .solutions = {{{}, {5, 3}, {3, 5}}}};
    TxrGame20TaskItem twelve{.top = {true, {6, 5, 11}}, .bottom = {true, {6, 6, {}}}, .solutions = {{{}, {}, {12}}}};
    TxrGame20TaskItem either{
        .top = {true, {7, 12, 19}}, .bottom = {false, {19, {}, {}}}, .solutions = {{{}, {7, 12}, {12, 7}}}};
    // A typed 1 is ambiguous here, as it may be the whole number or the start of 12. In 112 the
    // second 1 can't continue a 12, so the first number is settled as 1 and the rest becomes 12.
    TxrGame20TaskItem alike{
        .top = {true, {1, 12, 13}}, .bottom = {false, {13, {}, {}}}, .solutions = {{{}, {12, 1}, {1, 12}}}};
    // Both results are open, and the upper one is filled first: in 770 the first 7 completes 3+4
    // and the 70 goes below. A 6 is already wrong above, so the lower line stays open.
    TxrGame20TaskItem tens{.top = {true, {3, 4, {}}}, .bottom = {true, {30, 40, {}}}, .solutions = {{{}, {}, {70}}}};
    struct {
        const TxrGame20TaskItem& task;
        const char* digits;
        bool over, right;
        // The text in solved is the lower line after Solve. A solution that fits the typed numbers
        // is kept, so 127 stays 19−12=7, while 13−1=13 fits neither and gives way to the first one
        // listed, 13−12=1.
        const char *bottom, *solved;
    } cases[] = {
        {twoPlaces, "53", true, true, "8−5=3", "8−5=3"},   {twoPlaces, "35", true, true, "8−3=5", "8−3=5"},
        {twoPlaces, "55", true, false, "8−5=5", "8−5=3"},  {twoPlaces, "4", true, false, "8−4=", "8−5=3"},
        {twelve, "1", false, false, "6+6=1", "6+6=12"},    {twelve, "13", true, false, "6+6=13", "6+6=12"},
        {twelve, "5", true, false, "6+6=5", "6+6=12"},     {either, "1", false, false, "19−1=", "19−7=12"},
        {either, "712", true, true, "19−7=12", "19−7=12"}, {either, "127", true, true, "19−12=7", "19−12=7"},
        {alike, "112", true, true, "13−1=12", "13−1=12"},  {alike, "113", true, false, "13−1=13", "13−12=1"},
        {tens, "770", true, true, "30+40=70", "30+40=70"}, {tens, "6", true, false, "30+40=", "30+40=70"},
    };
    for (auto& each : cases) {
        CAPTURE(each.digits);
        TxrGame20Answer answer = Typed(each.task, each.digits);
        CHECK(answer.IsOver() == each.over);
        CHECK(answer.bottom.IsTrue() == each.right);
        CHECK(answer.bottom.Text() == each.bottom);
        answer.Solve();
        CHECK(answer.bottom.Text() == each.solved);
    }
    // A typed 1 can only go on to 12, so the next digit is 2, although the first solution listed
    // begins with 7.
    CHECK(Typed(either, "1").NextDigit() == 2);
    using enum TxrGame20Answer::Mark;
    // The 4 ends the answer in place 1. Place 2 never got a digit and is marked wrong too, while
    // the given 8 in place 0 gets no mark.
    TxrGame20Answer wrong = Typed(twoPlaces, "4");
    CHECK(wrong.MarkBelow(0) == None);
    CHECK(wrong.MarkBelow(1) == Wrong);
    CHECK(wrong.MarkBelow(2) == Wrong);
    // Ended before a digit was typed, the open result of the upper line counts as wrong as well.
    TxrGame20Answer late(tens);
    late.End();
    CHECK(late.MarkAbove(2) == Wrong);
}

TEST_CASE("every kind of task, a hundred times: it can be solved, and the equations are true") {
    using enum TaskType;
    // So much more is one of the two numbers in front; 0: the lower equation has the same numbers, backwards or in
    // tens.
    struct {
        TaskType type;
        int asked, least = 0, most = 0;
    } cases[] = {{Com, 1},
                 {AddPlus1, 1, 1, 1},
                 {AddMinus1, 1, -1, -1},
                 {SubPlus1, 1, 1, 1},
                 {SubMinus1, 1, -1, -1},
                 {Add10PlusN, 1, 1, 3},
                 {Add10MinusN, 1, -3, -1},
                 {Sub10PlusN, 1, -3, -1},
                 {Sub10MinusN, 1, 1, 3},
                 {InvAdd1, 1},
                 {InvSub1, 1},
                 {InvAdd2, 2},
                 {InvSub2, 2},
                 {InvAdd3, 3},
                 {InvSub3, 3},
                 {Dec, 1}};
    // A new value of TaskType fails here until it gets a case of its own.
    REQUIRE(std::size(cases) == EnumValues<TaskType>().size());
    for (auto [type, asked, least, most] : cases) {
        CAPTURE(EnumName(type));
        // The 50 crossings of ten are meant for the block of 100 below, and overTen is compared
        // with them.
        TxrGame20Levelling level{.zehnerUebergaenge = 50, .zahlenraumErgebnisMax = 18, .zahlenraumNMax = 3};
        level.rules = {};
        // With the other rules at zero, the block must consist of this kind alone.
        level.rules[size_t(type)] = 10;
        int overTen = 0;
        for (const TxrGame20TaskItem& task : level.Block(100)) {
            CHECK(task.taskType == type);
            CHECK(std::ranges::count_if(task.bottom.numbers, [](auto& number) { return !number; }) == asked);
            // Follows the answer's own hints to the end, so the checks after it show that these
            // hints lead to two true equations.
            TxrGame20Answer answer(task);
            while (!answer.IsOver()) answer.Input(answer.NextDigit());
            CAPTURE(answer.top.Text());
            CAPTURE(answer.bottom.Text());
            CHECK(answer.top.IsTrue());
            CHECK(answer.bottom.IsTrue());
            for (auto& number : answer.bottom.numbers) CHECK(*number >= 0);
            if (type == Sub10MinusN) CHECK(*answer.bottom.numbers[2] <= 10);

            auto above = answer.top.numbers, below = answer.bottom.numbers;
            // Counts equations such as 8+5=13, which start below ten and end at ten or above.
            overTen += *above[0] < 10 && *above[2] >= 10;
            if (least) {
                // The flag serves as an index: true picks the second number, false the first. With
                // 3+4=7 above and 3+5=8 below it is true and more is 1, and the number at the
                // other index must be unchanged.
                int more = *below[task.variantA] - *above[task.variantA];
                CHECK((more >= least && more <= most));
                CHECK(below[!task.variantA] == above[!task.variantA]);
            } else {
                // The inverse kinds turn a sum into a difference or the other way round; Com and
                // Dec keep the sign.
                CHECK((answer.top.isSum == answer.bottom.isSum) == (type == Com || type == Dec));
                // Sorting makes the comparison independent of order: 3+4=7 and 7−4=3 both become
                // 3, 4, 7, and for Dec 30, 40, 70 is ten times that.
                for (auto* numbers : {&above, &below}) std::ranges::sort(*numbers);
                for (int i = 0; i < 3; i++) CHECK(*below[i] == *above[i] * (type == Dec ? 10 : 1));
                if (type == Com) CHECK(answer.bottom.numbers[0] == answer.top.numbers[1]);
            }
        }
        if (type == Com || type == AddMinus1) CHECK(overTen == 50);
        if (type == Sub10MinusN) {  // however often its numbers are drawn again
            auto block = level.Block(2000);
            // Drawing numbers again must not favour one variant, so each has to make up about half
            // of the 2000 tasks.
            CHECK(std::ranges::count(block, true, &TxrGame20TaskItem::variantA) == doctest::Approx(1000).epsilon(0.1));
        }
    }
}

// The maximum of 1 makes the second summand recognisable by its value. It must stand first when
// variantA is set and second otherwise, and must be given rather than asked for.
TEST_CASE("a sum that undoes a difference begins with the second summand drawn, or in variant B with the first") {
    TxrGame20Levelling level{.zahlenraumSummand2Max = 1};
    level.rules = {};
    level.rules[size_t(TaskType::InvSub1)] = 1;
    for (const TxrGame20TaskItem& task : level.Block(50)) {
        CAPTURE(task.bottom.Text());
        CHECK(task.bottom.numbers[task.variantA ? 0 : 1] == 1);
    }
}

TEST_CASE("levels that can't be played give way to the one before") {
    SceneTest scene;
    std::string header = "level;…\n", rest = "0;9;9;9;1;30;0\n";
    math_edition::LevelTable<TxrGame20Levelling> levels;
    levels.Read("pond",
                header + "1;0;5;0;0;0;0;0;0;0;0;0;0;0;0;0;0;" + rest +      // sound
                    "2;3;0;0;0;0;0;0;0;0;0;0;0;0;0;0;0;" + rest +           // three don't fill ten
                    "3;0;0;0;0;0;5;0;0;0;0;0;0;0;0;0;0;0;9;4;4;1;30;0\n" +  // never over ten
                    "\r\n4;x\n",
                10);
    REQUIRE(levels.Count() == 4);
    // Only the first row has 5 in rules[1], so finding 5 shows that the bad levels took over the
    // one before. Index 4 lies past the four levels and yields the last.
    for (int level = 0; level < 5; level++) CHECK(levels.At(level).rules[1] == 5);
    CHECK(std::ranges::count(scene.log, '\n') == 3);
    CHECK(scene.log.find("pond:6: this level can't be played: 'x'") != scene.log.npos);
}

TEST_CASE("a child helps the frog") {
    struct {
        int level, percent;
    } cases[] = {{1, 100}, {14, 70}, {16, 70}, {12, 0}};
    // One child plays the four games in turn, so coins and stored summaries add up. The coins are
    // therefore read anew before each game, and rows outlives the loop to be compared with the
    // last summary.
    GameTest child;
    std::vector<MixedRow> rows;
    for (auto& each : cases) {
        CAPTURE(each.level);
        int coins = child.Child().gold;
        child.Child().Settings.Ravolin().game20Level = each.level;
        child.Open("Game_20");
        CHECK(child.log.find("can't be played") == child.log.npos);
        double begun = Clock::Seconds();
        rows = child.Play(each.percent);
        CHECK(Clock::Seconds() - begun > 600);
        CHECK(Clock::Seconds() - begun < 750);
        int right = 0;
        for (size_t i = 1; i < rows.size(); i++) right += rows[i][5].As<bool>();
        CHECK(right == doctest::Approx((rows.size() - 1) * each.percent / 100.0).epsilon(0.1));
        // Each right answer earns one coin.
        CHECK(child.Child().gold == coins + right);
        CHECK(rows[1][3].As<int>() == each.level);
    }
    auto stored = child.Stored().at("summaries").as_array();
    CHECK(stored.size() == std::size(cases));
    auto lines = Lines(stored.back().at("data").as_string());
    CHECK(lines.size() == rows.size());
    CHECK(lines[0].ends_with(R"(;"taskType";"itemType";"equoationTop";"equotationBottom";"solution";"response")"));
}

TEST_CASE("a touch of the frog leads on once the voice has ended, and ends an answer") {
    GameTest child;
    Subusers::ActiveChild()->developer = true;
    child.Open("Game_20");
    auto& panel = child.Find<TxDebugControl>("TxDebugControl");
    child.Find<UIControl>("UI_CONTROL").HideHelp();  // skips the tutorial
    auto& game = child.Find<TxrGame20>("Script");
    child.Until([&] { return game.IsWaitingForInput(); });
    CHECK_FALSE(LocalizationManager::IsPlaying());
    game.OnClickFrog();
    // The first touch comes before a task is set and leads on to it, so both a task and readiness
    // for input are awaited.
    child.Until([&] { return game.Asks() && game.IsWaitingForInput(); });
    child.Frame(2);
    CHECK(panel.lastContent.at(10).rightText == game.Asks()->bottom.Text());

    // With nothing typed, the second touch ends the answer, which is reported as wrong.
    game.OnClickFrog();
    child.Until([&] { return !child.Rows().empty(); });
    CHECK_FALSE(child.Rows()[1][5].As<bool>());
}

TEST_CASE("asked for during a task, the tutorial comes once more behind it, and can't be skipped by its button") {
    GameTest child;
    child.Open("Game_20");
    auto& hud = child.Find<UIControl>("UI_CONTROL");
    hud.HideHelp();
    auto& game = child.Find<TxrGame20>("Script");
    // The player starts after the first tutorial is skipped, and goes on to answer the tasks
    // around the repeated one.
    child.Find<Player>("Script").Begin(100);
    child.Until([&] { return game.Asks(); });
    game.OnStartShortTutorial();
    child.Until([&] { return Scenes::Find("tobix_Tut"); });
    child.Until([&] { return !Scenes::Find("tobix_Tut"); });
    child.Run(3);
    CHECK(hud.TutorialActive);
    CHECK_FALSE(hud.skipBTN->IsShown());
    hud.ShowHelp();
    child.Press("repeat");  // this costs no row either
    child.Run(60);
    child.Until([&] { return !hud.TutorialActive; });
    // The header and the one task during which the tutorial was asked for: neither the tutorial
    // nor its repetition adds a row. The next row then shows that the game goes on.
    CHECK(child.Rows().size() == 2);
    child.Until([&] { return child.Rows().size() == 3; });
}
