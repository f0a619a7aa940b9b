/*
 * Tests the game of putting four numbers in order. The shipped levels and some useless tables are
 * read without the game's scene and judged by the blocks they make. After that the scene Game_26
 * is played, first by the automatic player and then by hand with drags and raw pointer events,
 * checking the board's slots and the reported row.
 */
#include "edition_test.h"
#include "engine/input/events.h"
#include "games/math_edition/ordering/ordering.h"

using namespace math_edition::ordering;

TEST_CASE("every level makes a hundred blocks of different numbers, narrow ones first") {
    SceneTest scene;
    Assets::UseFolder(ProgramFolder() + "content");
    auto levels = ReadLevels("levels", TxResource::Load<TextAsset>("txr/ordering/levels")->text);
    CHECK(scene.log.find("levels") == scene.log.npos);
    REQUIRE(levels.Count() == 14);
    const std::vector<std::pair<std::string, std::set<std::string>>> kinds{{"Zweistellig", {"2222"}},
                                                                           {"Dreistellig", {"3333"}},
                                                                           {"Vierstellig", {"4444"}},
                                                                           {"Gemischt", {"2334", "2344", "3344"}}};
    // The digits of each number in ascending order, so 2334 stands for one two-digit, two
    // three-digit and one four-digit number.
    for (int i = 0; i < 14 * 100; i++) {
        auto block = levels.At(i / 100).Block();
        REQUIRE(block.size() == 10);
        // It only moves forward within a block, so a round of a narrower kind after a wider one
        // runs past the end of kinds, and at() throws.
        size_t kind = 0;
        for (G26GameRound& round : block) {
            while (kinds.at(kind).first != round.type) kind++;
            std::string widths;
            for (int number : round.correctOrder()) widths += std::to_string(std::to_string(number).size());
            REQUIRE(kinds[kind].second.contains(widths));
            REQUIRE(std::set(round.boxes.begin(), round.boxes.end()).size() == 4);
        }
    }
}

TEST_CASE("a table of no use still gives rounds to order") {
    SceneTest scene;
    // Empty text, broken JSON, a level without rounds and one with a single round each log a
    // message and fall back to a block of ten.
    for (const char* text : {"", "{", R"({ "levels": [ { "zeit": 9 } ] })", R"({ "levels": [ { "gemischt": 1 } ] })"}) {
        scene.log.clear();
        CHECK(ReadLevels("table", text).At(5).Block().size() == 10);
        CHECK(scene.log.starts_with("table"));
    }
    // The second level is empty and makes the two rounds of the level before it.
    CHECK(ReadLevels("table", R"({ "levels": [ { "gemischt": 2, "zeit": 9 }, {} ] })").At(1).Block().size() == 2);
}

TEST_CASE("a child orders numbers") {
    EditionTest<TxrGame26> child("Game_26");
    child.PlayThrough(14, "type;box1;box2;box3;box4;answer1;answer2;answer3;answer4");
}

TEST_CASE("by hand: a swap, a drop beside the slots, a time-out with a tile in the hand, and a round after it") {
    EditionTest<TxrGame26> child("Game_26");
    child.GoToMark(3, 0.6f);  // the tutorial's tiles are on their way
    child.SkipToTask();
    auto& board = child.game().Board();
    auto value = [&](int tile) { return board.items[tile - 1]->Value(); };
    // A zero stands for an empty slot; the tutorial's tiles must have left none filled.
    CHECK(board.GetIntsOnBottomOrder() == Four{});

    // The last drag puts tile1 on the occupied step3, which sends tile2 to step1, where tile1 came
    // from. Dropped beside the slots, tile2 then returns to step1.
    child.Do("drag tile1 -> step1\nsleep 0.3\ndrag tile2 -> step3\nsleep 0.3\ndrag tile1 -> step3\nsleep 0.3");
    child.Do("drag tile2 0 -600\nsleep 0.3");
    CHECK(board.GetIntsOnBottomOrder() == Four{value(2), 0, value(1), 0});
    CHECK_FALSE(board.buttonCheckmark->Works());

    // Raw events keep the tile held until time runs out, which a finished drag could not do.
    Input::PointerDown(0, Hand::MiddleOf(child.Find("tile1")));
    child.Frame(2);
    Input::PointerMoved(0, Hand::MiddleOf(child.Find("step4")));
    child.Until([&] { return !child.game().IsWaitingForInput(); });
    Input::PointerUp(0, Hand::MiddleOf(child.Find("step4")));
    child.Until([&] { return board.GetIntsOnBottomOrder() == child.game().Solution(); });
    child.Run(3);
    for (auto& tile : board.items) CHECK(tile->object().LocalPosition().Length() < 0.01f);
    std::string third = std::to_string(value(1));
    child.NextRow();
    // The held tile still counts for step3, the slot it was taken from, and step4 stays empty
    // although the pointer was over it.
    CHECK(child.Cell("answer3") == third);
    CHECK(child.Cell("answer4") == "0");
    CHECK(child.Cell("response_time") == "45000");

    child.Find<Player>("Script").Begin(100);
    child.NextRow();
    CHECK(child.Cell("accurate") == "True");
}
