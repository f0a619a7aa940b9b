/*
 * Checks the game of the missing summand: when a typed number is finished, how tasks are drawn
 * from pools, how the nuts move in the store, and what is recorded. The rules are asked directly.
 * The store is tested with the scene's own tasks stopped and read back as a string with one letter
 * for a place, so that a whole picture fits one comparison. The last cases let the scene run and
 * read its rows.
 */
#include "edition_test.h"
#include "games/math_edition/completing_sums/completing_sums.h"

using namespace math_edition::completing_sums;

TEST_CASE("a missing summand is complete with the digits of the solution, or before it could pass a hundred") {
    // With 80 given, a typed 2 can still grow to 20 and make just 100, so it waits. A 3 could only
    // become 30 or more and is complete at once, although the solution 10 has two digits. A 0 is
    // not complete.
    struct {
        int summand1, summand2, typed;
        bool complete;
    } cases[] = {{24, 26, 2, false}, {24, 26, 31, true}, {13, 7, 5, true},  {0, 100, 10, false},
                 {0, 100, 99, true}, {80, 10, 2, false}, {80, 10, 3, true}, {24, 26, 0, false}};
    for (auto& c : cases) {
        CAPTURE(c.typed);
        CHECK(TxrGame28TaskItem{.summand1 = c.summand1, .summand2 = c.summand2}.IsComplete(c.typed) == c.complete);
    }
}

TEST_CASE("ten tasks use up a level's sums, kinds and covers; units never come twice in a row") {
    Tasks tasks;
    TxrGame28TaskItem last;
    // Each of the 14 levels gets 99 whole blocks. The hundredth run takes a single task, so the
    // next level starts while the pools are partly used.
    for (int run = 0; run < 14 * 100; run++) {
        int level = run / 100, covered = 0, sums = 0, tens = 0;
        if (run % 100 == 99) last = tasks.Next(level, 10);  // what it leaves in the pools goes with the level
        for (int i = 0; i < 10 && run % 100 != 99; i++) {
            TxrGame28TaskItem task = tasks.Next(level, 10);
            REQUIRE((task.summand1 >= 0 && task.summand1 + task.summand2 == task.summe));
            bool hasUnits = task.summand2 % 10 != 0;
            // By the second summand: 7 is E, 10 is its own kind, 26 is ZE and 30 is Z0.
            REQUIRE(NameOf(task.ez) == (task.summand2 < 10    ? "E"
                                        : task.summand2 == 10 ? "10"
                                        : hasUnits            ? "ZE"
                                                              : "Z0"));
            // Whole tens are let off, so only a task with units must differ from the one before
            // it, also across blocks and levels.
            if (hasUnits) REQUIRE((task.summe != last.summe || task.summand2 != last.summand2));
            covered += task.coverField;
            sums += task.summe;
            tens += task.ez == Kind::Ten;
            last = task;
        }
        // Ten tasks must add up to 400 here, with two covered and two of the kind 10. The runs
        // that skip the loop have counted nothing, and the condition on `tens` keeps them out.
        if (level == 4 && tens > 0) REQUIRE(std::tuple(covered, sums, tens) == std::tuple(2, 400, 2));
    }
    for (int i = 0; i < 50; i++) CHECK(tasks.Next(0, 25).summe == 20);  // a larger block empties no pool
}

/// Its first sixty places: B for a blue nut, o for a plain one, l for a leaf.
static std::string Store(Object& field) {
    std::string places;
    for (int i = 0; i < 60; i++) {
        // Leaf and nut take turns among the children: place 3 has its leaf at 6 and its nut at 7.
        // A nut that is shown hides the leaf in the string, and a dot stands for neither.
        Object &leaf = *field.Child(2 * i), &dot = *field.Child(2 * i + 1);
        if (dot.IsShown()) places += dot.Need<Sprite>().PictureName().ends_with("blue") ? 'B' : 'o';
        else places += leaf.IsShown() ? 'l' : '.';
    }
    return places;
}

TEST_CASE("typed nuts fill the store: too many fall off, too few leave a gap") {
    EditionTest<TxrGame28> child("Game_28");
    child.Begin();
    auto& field = child.Find<TxrGame28Field>("store");
    field.object().Show();
    // The first twenty places are blue in all pictures; what is given follows them, and dots fill
    // up to sixty.
    auto rows = [](const char* behindTwenty) { return fmt::format("{:.<60}", std::string(20, 'B') + behindTwenty); };
    // The store holds 24 of 50 nuts. Typing 26 first adds six plain ones to the four and then
    // twenty blue ones, and at last all fifty are blue. Typing 30 puts four beyond the fifty,
    // which fall off, and the ten from before stay plain.
    struct {
        int typed;
        const char *arrived, *atLast;
    } cases[] = {
        {26, "ooooooooooBBBBBBBBBBBBBBBBBBBB", "BBBBBBBBBBBBBBBBBBBBBBBBBBBBBB"},
        {30, "ooooooooooBBBBBBBBBBBBBBBBBBBBoooo", "ooooooooooBBBBBBBBBBBBBBBBBBBB"},
        {20, "ooooooooooBBBBBBBBBBoooo", "ooooooooooBBBBBBBBBBoooo"},
        {0, "oooo", "oooo"},
    };
    // Otherwise the running task would change the store while the rows are tried.
    child.Find<TxrGame28>("Script").StopTasks();
    for (auto& c : cases) {
        CAPTURE(c.typed);
        field.SetSumme(50);
        field.SetSummand1(24);
        CHECK(Store(field.object()) == rows("oooollllllllllllllllllllllllll"));
        field.Start(field.TweenDots(24, 24 + c.typed, 50));
        child.Run(1);
        CHECK(Store(field.object()) == rows(c.arrived));
        child.Run(4);
        CHECK(Store(field.object()) == rows(c.atLast));
    }
}

TEST_CASE("a child fills the squirrel's store") {
    EditionTest<TxrGame28> child("Game_28");
    child.PlayThrough(14, "vz;ez;covered;summand1;summand2;summe;response");
}

TEST_CASE("after a skipped tutorial a closed store stays closed, and no answer is recorded as 0") {
    EditionTest<TxrGame28> child("Game_28");
    for (int mark = 1; mark <= 3; mark++) {
        child.GoToMark(mark, 0.5f);
        // Moves to a level whose tasks cover the store, right after the tutorial has had it open.
        child.Find<Blockcontroller>("Script").m_level(13);
        child.SkipToTask();
        CHECK(child.Find<Text>("second").Words() == "");
    }
    child.Until([&] {
        // Asked again at each step of the waiting, so a store that opens for a moment before the
        // first row is written fails too.
        REQUIRE_FALSE(child.Find("store").IsShown());
        return !child.Rows().empty();
    });
    // The recorded 0 means that nothing was typed in the 6 seconds, unlike the -1 of other games.
    CHECK(child.Cell("response") == "0");
    CHECK(child.Cell("covered") == "1");
    CHECK(child.Cell("response_time") == "6000");
}
