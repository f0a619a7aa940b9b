/*
 * Checks how the level controllers of the math and the reading games turn answers into levels.
 * Answer() feeds a string of signs to a controller that a small JSON scene has created, and the
 * test then reads the level, the counters or the stored number. Levels run from 0 to 6 in the
 * controllers, but the child's settings store them counted from 1. The account, overLevelled and
 * isParentDemo outlive a scene, so tests set them before loading.
 */
#include "backend/transport/client.h"
#include "flow/game_catalogue.h"
#include "framework/levels/math_level_controller.h"
#include "framework/levels/reading_level_controller.h"
#include "game_test.h"

namespace {

/// Answers a game's tasks: "+" is right, "-" wrong.
void Answer(Blockcontroller& levels, std::string_view answers) {
    for (char answer : answers) levels.AddRound(answer == '+');
}

/// The same for a reading game. "b" is a right answer that counts in its block but not for the level, "n" one that
/// counts nowhere.
void Answer(TxsBlockController& levels, std::string_view answers) {
    using Evaluation = TxsBlockController::Evaluation;
    // Small letters lie above '+' and '-' in the character set, so 'b' and 'n' become right
    // answers with Evaluation::Disabled. 'n' alone also passes false for the second argument,
    // which keeps it out of the block's count.
    for (char answer : answers)
        levels.PlayerResponse(answer != '-', answer != 'n', answer >= 'a' ? Evaluation::Disabled : Evaluation::Enabled);
}

// The level must be stored before Load(), because the controller takes it over from the settings
// as the scene starts; level 2 is stored as 3.
struct ReadingGame : SceneTest {
    explicit ReadingGame(const std::string& values = "", int level = 0) {
        TarnukAPI& client = TarnukAPI::Instance();
        client.Product = TarnukAPI::TxProduct::Sipuna;
        client.Subusers = &MakeObject("account").Add<Subusers>();
        client.Subusers->object().KeepAcrossScenes();
        client.Subusers->SelectFakeSubuser();
        StoredLevel() = level + 1;
        Load(values);
    }
    /// Opens the game (anew). It has seven levels.
    void Load(const std::string& values) {
        // The values are JSON members without braces of their own; an empty text leaves the
        // defaults. A new scene brings a new controller, so the handlers are added again, while
        // the counters keep adding up over several loads.
        SceneTest::Load("m4g02", R"({ "objects": [ { "name": "levels", "TxsBlockController": { )" + values + "} } ] }");
        levels().OnEndOfTaskBlock.Add(nullptr, [this](int right) { blocks.push_back(right); });
        levels().OnLevelChange.Add(nullptr, [this] { changes++; });
        levels().OnStartShortTutorial.Add(nullptr, [this] { shortTutorials++; });
        levels().OnEndOfTraining.Add(nullptr, [this] { ends++; });
    }
    TxsBlockController& levels() { return *TxsBlockController::instance; }
    int& StoredLevel() { return TarnukAPI::Instance().Subusers->Active()->Settings.Sipuna().m4g02Level; }

    std::vector<int> blocks;
    int changes = 0, shortTutorials = 0, ends = 0;
};

}  // namespace

// With ten answers in the window, eight or more right ones lift the level, seven keep it and six
// or fewer lower it. The window then slides by one answer at a time until a change empties it.
TEST_CASE("ten answers decide about the level of a math game") {
    struct {
        std::string answers;
        int from, to;
    } cases[] = {
        {"+++++++++", 2, 2},  // nine are too few
        {"++++++----", 2, 1},        {"-++++++---", 2, 1},
        {"+++++++---", 2, 2},    // seven: the next one is judged with the nine before it …
        {"-+++++++--+", 2, 3},   // … and makes eight
        {"+++++++---+-", 2, 1},  // right ones go: still seven, then six
        {"++++++++--", 2, 3},        {"++++++++--++++++++--", 2, 4},  // each change begins anew
        {"++++++++--+++++++", 2, 3}, {"----------", 0, 0},
        {"++++++++++", 6, 6},  // the game has seven levels
    };
    SceneTest scene;
    for (auto& c : cases) {
        CAPTURE(c.answers);
        scene.Load("Game_9_ZFR",
                   R"({ "objects": [ { "name": "levels", "Blockcontroller": { "m_blockSize": 16 } } ] })");
        Blockcontroller& levels = scene.Find<Blockcontroller>("levels");
        levels.m_level(c.from);
        Answer(levels, c.answers);
        CHECK(levels.m_level() == c.to);
    }
}

TEST_CASE("a math game counts its blocks, and takes its level along while nobody is signed in") {
    SceneTest scene;
    const char* text = R"({ "objects": [ { "name": "levels", "Blockcontroller": { "m_blockSize": 4 } } ] })";
    scene.Load("Game_9_ZFR", text);
    Blockcontroller& levels = scene.Find<Blockcontroller>("levels");
    Answer(levels, "++-++");
    // Counter and position both start at 1: the fourth answer completes the block with three right
    // ones, and the fifth moves the position in the new block to 2.
    CHECK(levels.m_blockCounter == 2);
    CHECK(levels.m_blockPosition == 2);
    CHECK(levels.m_playerWinsLastBlock == 3);
    CHECK(levels.m_playerWinsThisBlock == 1);
    levels.m_level(99);

    scene.Load("Game_7_MVE", text);
    CHECK(scene.Find<Blockcontroller>("levels").m_level() == 6);
}

TEST_CASE("whatever number is stored, a math game has a level") {
    GameTest child;
    // Stored numbers start at 1, so 3 means level 2. INT_MIN shows that the limit has to be
    // applied without first subtracting 1, which would overflow.
    for (auto [stored, level] : {std::pair{INT_MIN, 0}, {-1, 0}, {0, 0}, {3, 2}, {INT_MAX, 6}}) {
        CAPTURE(stored);
        child.Child().Settings.Ravolin().game9Level = stored;
        child.Load("Game_9_ZFR", R"({ "objects": [ { "name": "levels", "Blockcontroller": {} } ] })");
        CHECK(child.Find<Blockcontroller>("levels").m_level() == level);
    }
}

// Judged once a block, at its eighth answer, by the latest eight that count for the level: seven
// right ones lift it, four or fewer lower it. A block has twelve tasks by default, so twenty
// answers reach the eighth of the second block and allow a second rise.
TEST_CASE("the latest eight answers of a block decide about the level of a reading game") {
    struct {
        std::string answers;
        int from, to;
    } cases[] = {
        {"+++++++", 2, 2},
        {"++++----", 2, 1},
        {"+++++---", 2, 2},
        {"++++++--", 2, 2},
        {"+++++++-", 2, 3},
        {"+++++++-++++", 2, 3},  // no second time in the same block
        {"+++++++-+++++++++++-", 2, 4},
        {"++nn++++", 2, 2},  // six right ones; the others don't count yet
        {"++nn++++++", 2, 3},
        {"++++++++nn", 2, 3},            // the emptied window is not judged
        {"--++++++++++bbbbbbbb", 2, 3},  // the latest that count are of the block before
        {"--------", 0, 0},
        {"+++++++-", 5, 6},
        {"++++++++", 6, 6},
    };
    for (auto& c : cases) {
        CAPTURE(c.answers);
        TxsBlockController::overLevelled = false;
        ReadingGame game("", c.from);
        Answer(game.levels(), c.answers);
        CHECK(game.levels().CurrentLevel() == c.to);
        CHECK(TxsBlockController::overLevelled == (c.to == 6));
        // Eight wrong ones on the first level can't lower it; the controller asks for a short
        // tutorial instead.
        CHECK(game.shortTutorials == (c.from == 0));
    }
}

TEST_CASE("blocks of any length go down with four of eight, and up with seven") {
    for (int tasks : {10, 12, 15})
        for (int right = 4; right <= 7; right++) {
            CAPTURE(tasks);
            CAPTURE(right);
            ReadingGame game(fmt::format(R"("tasksPerBlock": {})", tasks), 2);
            Answer(game.levels(), std::string(right, '+') + std::string(8 - right, '-'));
            // Comparisons count as 0 or 1: four right ones give 2 - 1 = 1, five and six give 2,
            // seven give 2 + 1 = 3.
            CHECK(game.levels().CurrentLevel() == 2 - (right == 4) + (right == 7));
        }
}

TEST_CASE("a level that is set by hand is stored, and begins the block anew") {
    ReadingGame game("", 2);
    Answer(game.levels(), "---+--b");
    CHECK(game.levels().CorrectChoices() == 1);
    CHECK(game.levels().WrongChoices() == 5);
    game.levels().LevelUp();
    CHECK(game.StoredLevel() == 4);
    Answer(game.levels(), "+++++++");
    CHECK(game.levels().WrongChoices() == 0);
    CHECK(game.levels().TaskCount() == 7);
    game.levels().SetLevelAndReset(5);
    game.levels().LevelDown();
    CHECK(game.StoredLevel() == 5);
    CHECK(game.changes == 2);
}

TEST_CASE("a reading game shows its short tutorial once, and tells its blocks and its end") {
    ReadingGame game(R"("taskBlocksPerTraining": 2)");
    Answer(game.levels(), "+-----------");
    CHECK(game.shortTutorials == 1);
    CHECK(game.ends == 0);
    // Thirteen answers for a block of twelve, as 'n' fills no place. 'b' does, but the number of
    // right ones told at the end leaves it out, so both blocks report 1.
    Answer(game.levels(), "nb---------+-");
    CHECK(game.shortTutorials == 1);
    CHECK(game.blocks == std::vector{1, 1});
    CHECK(game.ends == 1);
    Answer(game.levels(), "+");
    CHECK(game.ends == 2);
    CHECK(game.changes == 0);
}

TEST_CASE("a reading game may judge after every answer and set wrong against right ones") {
    // A "minimum" works as the highest result for which its effect applies, scaled from the block
    // to the eight answers judged: 10 * 8 / 25 = 3.2. A result of 4 is past that, so the second
    // effect lifts the level by two.
    ReadingGame game(R"("dynamicLevelling": true, "useRawValues": true, "tasksPerBlock": 25,
        "conditions": [ { "level": "First", "subConditions": [ { "minimum": 10, "effect": "Stay" }, { "minimum": 25, "effect": "TwoLevelUp" } ] } ])");
    Answer(game.levels(), "-+++++--");  // five less three: 2 of at most 3.2
    CHECK(game.levels().CurrentLevel() == 0);
    Answer(game.levels(), "+");  // six less two: 4
    CHECK(game.levels().CurrentLevel() == 2);
    CHECK(game.changes == 1);
}

TEST_CASE("a reading game that was mastered often enough leaves the child's rotation, and keeps its level") {
    ReadingGame game("", 5);
    auto play = [&](const char* answers) {
        game.Load(R"("rotLimit": 2)");
        Answer(game.levels(), answers);
    };
    play("++++++++++++"
         "++++++++++++");  // reaches the top level in its first block
    CHECK(game.StoredLevel() == 7);
    play("++++++++++++"
         "++++++++++++");
    // The sign alone marks that the game has left the rotation; the amount is still the level plus
    // one and goes on following it, so -6 below is level 5.
    CHECK(game.StoredLevel() == -7);
    play("--------");
    CHECK(game.StoredLevel() == -6);
    CHECK(game.levels().CurrentLevel() == 5);

    game.StoredLevel() = 4;
    play("++++++------"
         "++++++------");  // stays on a level in the middle
    CHECK(game.StoredLevel() == 4);
}

TEST_CASE("a signed-in child finds its level again; parents who try a game begin on the first one") {
    GameTest child;
    auto level = [&] {
        child.Load("Game_9_ZFR", R"({ "objects": [ { "name": "levels", "Blockcontroller": {} } ] })");
        return child.Find<Blockcontroller>("levels").m_level();
    };
    CHECK(level() == 0);
    child.Find<Blockcontroller>("levels").m_level(3);
    CHECK(TxGames::GetCurrentSceneGameDefinition()->GetLevelForUser() == 4);
    CHECK(level() == 3);
    TarnukAPI::Instance().isParentDemo = true;
    CHECK(level() == 0);
    TarnukAPI::Instance().isParentDemo = false;
}

TEST_CASE("parents begin on the first level of a reading game, too") {
    TarnukAPI::Instance().isParentDemo = true;
    ReadingGame game("", 4);
    // The flag matters while the scene loads; the level chosen there stays when it is gone.
    TarnukAPI::Instance().isParentDemo = false;
    CHECK(game.levels().CurrentLevel() == 0);
}
