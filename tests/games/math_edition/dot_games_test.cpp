/*
 * Checks division and multiplication together, since they share the drawing of tasks, the dot
 * field and the base of the game. The rules for typed results and for tasks are tested without a
 * scene. For the movements a field is laid out by itself with known groups, and the dots are
 * followed to the elves or into rows of ten. The last cases play both scenes and look at what a
 * skipped tutorial leaves and what is recorded.
 */
#include "edition_test.h"
#include "games/math_edition/division/division.h"
#include "games/math_edition/multiplication/multiplication.h"

using namespace math_edition;

TEST_CASE("a result is complete when one more digit would pass the solution") {
    // For the solution 10 a typed 1 can still become 10, so it waits, while a 2 would become 20 or
    // more and is complete. A 0 is not complete for 7.
    struct {
        int solution, typed;
        bool complete;
    } cases[] = {{7, 3, true},   {7, 7, true},  {7, 0, false},    {10, 1, false},
                 {10, 12, true}, {10, 2, true}, {100, 10, false}, {100, 11, true}};
    for (auto& c : cases) CHECK(IsComplete(c.typed, c.solution) == c.complete);
}

TEST_CASE_TEMPLATE("tasks fit their field and differ from the latest ones, across levels", Rules, TxrGame21,
                   TxrGame22) {
    constexpr bool divides = std::is_same_v<Rules, TxrGame21>;
    Rules game;
    DotTasks tasks;
    std::deque<Groups> latest;
    // Goes from the last level down with one `DotTasks`, and `latest` is kept as well, so a task
    // that comes again just after a change of level is found.
    for (int level = 13; level >= 0; level--) {
        CAPTURE(level);
        int covered = 0, mostGroups = 0, leastForTwo = 10;
        for (int i = 0; i < 1003; i++) {  // the last run is cut short by the next level
            // Looks back over ten tasks, but only eight at the lowest level of multiplication. The
            // list is cut after the draw and before the check, so the shorter memory holds from
            // that level's first task.
            DotTask task = tasks.Next(level, game.RuleOf(level), 10);
            while (latest.size() > (!divides && level == 0 ? 8 : 10)) latest.pop_front();
            REQUIRE(std::ranges::count(latest, task.groups) == 0);
            latest.push_back(task.groups);
            mostGroups = std::max(mostGroups, task.groups.count);
            if (task.groups.count == 2) leastForTwo = std::min(leastForTwo, task.groups.dotsEach);
            covered += task.coverField;
            // Covered tasks in a block of ten equal the level's index, up to ten: three at level 3
            // and ten at level 13. The count starts anew for each block.
            if (i % 10 == 9) REQUIRE(std::exchange(covered, 0) == std::min(level, 10));
        }
        if (level >= 3 && level <= 6) CHECK(mostGroups == 5);
        if (level >= 10) CHECK(mostGroups == 10);
        if (level == 7) CHECK(leastForTwo == (divides ? 3 : 2));
    }
}

/// A field of the scene, by itself, with so many groups.
static DotField& Lay(GameTest& child, const char* name, int groups, int dotsEach) {
    // The scene's own tasks must stop first, or they would use the same field. The field then gets
    // a second to come in, and only after that do the dots set off. They have just started on
    // return, so the caller has to let time run.
    child.Find<DotGame>("Script").StopTasks();
    auto& field = child.Find<DotField>(name);
    field.Prepare();
    field.SetGroups(groups, dotsEach);
    field.Start(field.TweenFieldIn(0.6f));
    child.Run(1);
    field.Start(field.TweenDots(true));
    return field;
}

static std::vector<Object*> DotsOf(DotField& field) {
    std::vector<Object*> dots = field.object().Children();
    // Leaves out other children, such as elves, and dots that are hidden, so an empty result means
    // that all dots have gone.
    std::erase_if(dots, [](Object* each) { return each->name != "dot" || !each->IsShown(); });
    return dots;
}

TEST_CASE("berries reach the elf of their own group, also from its second row") {
    struct {
        const char* field;
        int groups, each;
    } cases[] = {{"field25", 2, 7}, {"field50", 3, 10}, {"field100", 10, 6}};
    EditionTest<TxrGame21> child("Game_21");
    child.Begin();
    for (auto& c : cases) {
        CAPTURE(c.field);
        DotField& field = Lay(child, c.field, c.groups, c.each);
        // Taken before the berries move, because they are hidden once they arrive and could not be
        // found this way any more.
        auto berries = DotsOf(field);
        auto elves = field.object().AllBelow<Elf>();
        REQUIRE(berries.size() == c.groups * c.each);
        REQUIRE(elves.size() == c.groups);
        child.Run(2);
        CHECK(DotsOf(field).empty());
        // The berries are listed group by group: with seven in a group, berry 9 belongs to elf 1.
        // The sizes required above keep the index in range.
        for (size_t i = 0; i < berries.size(); i++)
            CHECK((berries[i]->Position() - elves[i / c.each]->object().Position()).XY().Length() < 40);
    }
}

TEST_CASE("seven rows of eight seeds gather into five blue tens and six ones") {
    EditionTest<TxrGame22> child("Game_22");
    child.Begin();
    DotField& field = Lay(child, "field100", 7, 8);
    child.Run(3);
    // Dots share a row only if their heights are exactly equal. The 56 seeds must have left their
    // rows of eight for five full tens and a rest of six.
    std::map<float, std::string, std::greater<>> rows;  // from above
    for (Object* dot : DotsOf(field))
        rows[dot->LocalPosition().y] += dot->Need<Sprite>().PictureName().ends_with("blue") ? 'B' : 'o';
    std::string seen;
    for (auto& [height, row] : rows) seen += row + " ";
    CHECK(seen == "BBBBBBBBBB BBBBBBBBBB BBBBBBBBBB BBBBBBBBBB BBBBBBBBBB oooooo ");
}

TEST_CASE("a child divides") {
    EditionTest<TxrGame21> child("Game_21");
    child.PlayThrough(14, "field;covered;dividend;divisor;quotient;response");
}

TEST_CASE("a child multiplies") {
    EditionTest<TxrGame22> child("Game_22");
    child.PlayThrough(14, "field;covered;factor1;factor2;product;response");
}

TEST_CASE("wherever the elves' tutorial is skipped, the first task is clean; no answer is recorded as -1") {
    for (const char* scene : {"Game_21", "Game_22"}) {
        EditionTest<DotGame> child(scene);
        for (int mark = 1; mark <= 7; mark++) {
            CAPTURE(mark);
            // Stops the tutorial 0.7 seconds after each of its marks, to catch berries, elves or
            // the field on their way.
            child.GoToMark(mark, 0.7f);
            child.SkipToTask();
            child.Run(1);
            auto& field = child.Find<DotField>("field50");
            auto number = [&](const char* name) { return std::stoi(child.Find<Text>(name).PlainWords()); };
            CHECK(child.Find<Text>("result").Words() == "");
            CHECK(field.object().LocalPosition().x == 0);
            // "first" is the dividend in Game_21 and so the number of dots itself; in Game_22 it
            // is a factor and needs the second one.
            CHECK(DotsOf(field).size() == number("first") * (child.scene == "Game_22" ? number("second") : 1));
            // Elves that had already walked in during the tutorial must be back on the left side.
            for (Elf* elf : field.object().AllBelow<Elf>()) CHECK(elf->object().LocalPosition().x < 0);
        }
        // Nothing is typed, so the row is written when the 10 seconds are over.
        child.NextRow();
        CHECK(child.Cell("response") == "-1");
        CHECK(child.Cell("field") == "Field50");
        CHECK(child.Cell("response_time") == "10000");
    }
}
