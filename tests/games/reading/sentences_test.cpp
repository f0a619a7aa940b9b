/*
 * Checks the game in which the missing word of a sentence is typed. The first case draws items
 * from a small table without opening the game; the others open it and type, through the scripted
 * player or key by key. Typed text and word are compared exactly, so a missing capital makes an
 * answer wrong.
 */
#include "games/reading/sentences/sentences.h"
#include "reading_test.h"
#include <set>

namespace {
enum { Sentence = column::Own, Word, ItemLevel, Category, TaskGroup, Repeats, Typed, Correct };
}

TEST_CASE("sentences come from the largest group of games that was played") {
    SceneTest keepsTheLog;
    // The order inside linkedGames doesn't matter: a and b name the same three games and are drawn
    // together. The word "part" has two of these and must not turn up. With nothing played a and b
    // are still expected, and m4g08,m4g04 is enough for c. On level 2 the group of c has no word,
    // so d comes from the smaller one.
    auto items = TaskItem::Read("word;itemLevel;linkedGames\n"
                                "a;1;m4g01,m4g02,m4g05\nb;1;m4g05,m4g02,m4g01\npart;1;m4g05,m4g02\n"
                                "c;1;m4g05,m4g02,m4g01,m4g04,m4g08\nd;2;m4g05,m4g02,m4g01\n");
    struct {
        const char* played;
        int level;
        std::set<std::string> words;
    } cases[] = {
        {"", 1, {"a", "b"}},       {"m4g01,m4g02,m4g05,m4g04,m4g19", 1, {"a", "b"}},
        {"m4g08,m4g04", 1, {"c"}}, {"m4g08,m4g04,m4g19", 1, {"c"}},  // that group has no word
        {"m4g08,m4g04", 2, {"d"}},
    };
    for (auto& each : cases) {
        CAPTURE(each.played);
        reading::sentences::SentenceDraw draw;
        // One draw serves all rounds, and each round must bring the full set, so no word returns
        // before the others of its group have come.
        for (int round = 0; round < 10; round++) {
            std::set<std::string> drawn;
            for (size_t i = 0; i < each.words.size(); i++)
                drawn.insert(draw.Draw(items, Split(each.played, ','), each.level).word);
            CHECK(drawn == each.words);
        }
    }
}

TEST_CASE("a child writes missing words to the end of the game") {
    ReadingTest child;
    CHECK(child.MarksOf("txs/sfx/games/m4g13_tutorial") == 8);
    child.Child().Settings.Sipuna().playedGames = ",m4g04,m4g08";
    for (auto [level, percent] : {std::pair{1, 100}, {2, 30}}) {
        CAPTURE(level);
        child.OpenAt<m4g13>("m4g13", level);
        auto rows = child.PlayThrough(level, percent);
        for (size_t i = 1; i < rows.size(); i++)
            CHECK(rows[i][Correct].As<bool>() == (rows[i][Typed].Text() == rows[i][Word].Text()));
        CHECK(child.Count("most matching linkedGames: m4g05,m4g02,m4g01,m4g04,m4g08\n") > 0);
        CHECK(child.Count("PlayClipSafe: m4g13_instruction") == 1);
    }
    CHECK(child.StoredColumns() == "task_sentence;task_item;task_itemLevel;task_itemCategory;task_taskGroup;"
                                   "task_wordRepeatCount;userInput;correct");
}

TEST_CASE("the capital counts, and the keyboard chooses it only on the first level") {
    ReadingTest child;
    for (int level : {1, 2}) {
        auto& game = child.OpenAt<m4g13>("m4g13", level);
        child.SkipToTask(game);
        for (int task = 0; task < 7; task++) {
            game.GameTimeLeft(50);  // too little for a coaching
            child.Until([&] { return game.IsAwaitingAnswer(); });
            std::string word = game.CurrentItem().word;
            CAPTURE(word);
            // A deleted letter and two taps on the light must leave no trace in the typed word.
            for (const char* key : {"x", "delete", "light", "light"}) child.Tap(key);
            // The keys get small letters throughout. On level 1 a word like "Hase" must still
            // arrive with its capital; on level 2 it arrives as "hase" and is wrong.
            for (char32_t letter : Characters(LowerCase(word))) child.Tap(Utf8(letter));
            if (task > 0) child.Tap("return");
            MixedRow row = child.NextRow();
            std::string typed = level == 1 ? word : LowerCase(word);
            CHECK(row[Typed].Text() == (task > 0 ? typed : "timeIsUp"));
            // Task 0 is not sent off with return, so its row says "timeIsUp". It is still judged
            // by the letters that stood there when time ran out.
            CHECK(row[column::Accurate].As<bool>() == (typed == word));
            CHECK(row[Repeats].As<int>() == 1);
        }
    }
}

TEST_CASE("the capital can be chosen while the word is still being said") {
    ReadingTest child;
    auto& game = child.OpenAt<m4g13>("m4g13", 2);
    child.SkipToTask(game);
    // An empty answer ends the first task, and the next word begins to be said.
    child.Tap("return");
    child.NextRow();
    child.Run(1);
    child.Tap("shift");
    // Makes sure that shift was tapped before the game took answers; the choice must then last
    // until x is typed.
    REQUIRE_FALSE(game.IsAwaitingAnswer());
    child.Until([&] { return game.IsAwaitingAnswer(); });
    for (const char* key : {"x", "return"}) child.Tap(key);
    CHECK(child.NextRow()[Typed].Text() == "X");
}

TEST_CASE("wherever the tutorial of the sentences is skipped, the first task can be played") {
    ReadingTest child;
    for (int second = 0; second < 75; second += 3) {
        CAPTURE(second);
        CHECK(child.CanPlayAfterSkipAt<m4g13>("m4g13", second));
    }
}
