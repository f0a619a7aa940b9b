/*
 * Checks the two games in which books are sorted onto a left and a right shelf; both scenes run on
 * the same class. Whole games are played by the script, while single cases press shelves at
 * awkward moments: during the tutorial, while a word is said, after time is up, or again after a
 * wrong answer. IsWaitingForInput tells them when the game is ready for a press. The last case
 * compares screen positions after resizing with those of a newly opened scene.
 */
#include "engine/drawing/screen.h"
#include "engine/input/input.h"
#include "games/reading/shelves/shelves.h"
#include "reading_test.h"
#include <set>

namespace {
enum { Word = column::Own, ItemLevel, Type, Correct, Response };
}

TEST_CASE("a child sorts books") {
    // A word level is the row's type and item level put together, "ie1" for example. The set must
    // match exactly, so a level that is lacking fails as much as one too many.
    struct {
        const char* scene;
        int level, percent;
        std::set<std::string> wordLevels;
        const char* mistake;
    } cases[] = {
        {"m4g01", 1, 100, {"ie1", "i1"}, ""},
        {"m4g01", 2, 70, {"ie1", "ie2", "i2", "i3"}, "i_txs_ie_i"},
        {"m4g01", 6, 70, {"ie6", "i8"}, "i_txs_ie_i"},
        {"m4g02", 3, 70, {"stsp3", "sch3"}, "i_txs_stsp01"},
        {"m4g02", 7, 0, {"stsp7", "sch7"}, "i_txs_stsp02"},
    };
    ReadingTest child;
    for (auto& each : cases) {
        CAPTURE(each.scene);
        CAPTURE(each.level);
        child.OpenAt<m4g01g02>(each.scene, each.level);
        auto rows = child.PlayThrough(each.level, each.percent);
        CHECK(child.Count("words with") == 0);
        CHECK((child.Count("PlayClipSafe: m4g02_tasklevel5start") > 0) == (each.level == 7));
        CHECK((child.Mistakes(each.mistake) > 0) == (each.percent < 100));
        std::set<std::string> wordLevels;
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];
            // The level may move during the game, and rows from other levels would bring item
            // levels that the set doesn't name.
            if (row[column::Level].As<int>() == each.level) wordLevels.insert(row[Type].Text() + row[ItemLevel].Text());
            CHECK((row[Correct].Text() == row[Response].Text()) == row[column::Accurate].As<bool>());
            CHECK(row[Word].Text() != rows[i - 1][Word].Text());  // no word comes twice in a row
        }
        CHECK(wordLevels == each.wordLevels);

        if (each.percent != 70) continue;  // others change the level, and the block with it
        CHECK(rows.back()[column::Level].As<int>() == each.level);
        std::string block;
        // The first twelve tasks become a string, r for "i" and "sch", l for "ie" and "stsp". Each
        // side must come six times, and at most four times in a row.
        for (int i = 1; i <= 12; i++) block += rows[i][Type].Text() == "i" || rows[i][Type].Text() == "sch" ? 'r' : 'l';
        CHECK(std::ranges::count(block, 'l') == 6);
        CHECK(block.find("lllll") == block.npos);
        CHECK(block.find("rrrrr") == block.npos);
    }
    CHECK(child.StoredColumns() == "task_item;task_itemLevel;task_type;correct_response;response");
}

TEST_CASE("a book that nobody sorts, and touches at the wrong time") {
    ReadingTest child;
    auto& game = child.OpenAt<m4g01g02>("m4g01", 1);
    auto waits = [&] { return game.IsWaitingForInput(); };
    child.Until(waits);  // the tutorial, for a touch of its book
    child.Find<UIControl>("UI_CONTROL").ShowHelp();
    child.Press("play");
    CHECK_FALSE(waits());
    auto words = [&] { return child.Count("PlayClipSafe: item_"); };
    child.Until(waits);
    CHECK(words() == 1);
    // Two presses, 1.5 seconds apart, may bring just one repetition, so the count goes from 1 to
    // 2.
    for (int i = 0; i < 2; i++) {
        child.Press("place");
        child.Run(1.5f);
    }
    CHECK(words() == 2);
    // Nobody answers, so the wait ends when the time is up.
    child.Until([&] { return !waits(); });
    child.Press("left");  // time was up before
    child.Until(waits);
    CHECK(words() == 3);  // only the next one: none comes again unasked
    REQUIRE(child.Rows().size() == 2);
    auto& row = child.Rows()[1];
    // The full 20 seconds are booked for a word without an answer.
    CHECK(row[column::ResponseTime].As<int>() == 20000);
    CHECK_FALSE(row[column::Accurate].As<bool>());
    CHECK(row[Response].Text() == "");
    bool isLong = row[Type].Text() == "ie";
    // An unsorted book still ends on the shelf of its own sound, left for "ie" and right for "i".
    CHECK(Scenes::Find("book(Clone)")->IsBelow(child.Find(isLong ? "left" : "right")));

    // The wrong shelf is pressed first and the right one a second later. The book must end on the
    // right shelf, yet the row keeps the first answer and counts as wrong.
    Object *wrong = &game.ShelfFor(false), *right = &game.ShelfFor(true);
    child.Press(wrong->name);
    child.Run(1);
    child.Press(right->name);
    Object& book = game.Book();
    auto& sparkles = book.Child("sparkles")->Need<Particles>();
    // Waiting for on, off and on again tells two bursts from a single long one.
    for (bool emits : {true, false, true}) child.Until([&] { return sparkles.emits == emits; });  // dust, then stars
    CHECK(book.IsBelow(*right));
    child.Until(waits);
    CHECK_FALSE(child.Rows()[2][column::Accurate].As<bool>());
    CHECK(child.Rows()[2][Correct].Text() != child.Rows()[2][Response].Text());
    CHECK(child.Mistakes("ga03_TooFast") > 0);
}

TEST_CASE("a child that taps all the time answers no word before it was heard") {
    ReadingTest child;
    Subusers::ActiveChild()->developer = true;
    auto& game = child.OpenAt<m4g01g02>("m4g01", 1);
    child.Until([&] { return game.IsWaitingForInput(); });
    child.Find<UIControl>("UI_CONTROL").HideHelp();  // skips the tutorial
    // The left shelf is clicked whenever the game isn't waiting, and none of these clicks may
    // count as an answer. The state is read again after the click, since the click itself could
    // change it.
    child.Until([&] {
        if (!game.IsWaitingForInput()) game.OnClickLeftShelf();
        return game.IsWaitingForInput();
    });
    child.Run(2);
    REQUIRE(game.IsAwaitingAnswer());
    child.Press(game.ShelfFor(true).name);
    MixedRow row = child.NextRow();
    // Counted from the moment the game began to wait; 2 percent leaves about 40 milliseconds
    // either way.
    CHECK(row[column::ResponseTime].As<int>() == doctest::Approx(2000).epsilon(0.02));
    CHECK(row[column::Accurate].As<bool>());
    child.Frame(2);
    CHECK(child.Find<TxDebugControl>("TxDebugControl").lastContent.at(0).rightText == row[Word].Text());
}

TEST_CASE("shelves stand as in a new scene after the window has changed its shape") {
    ReadingTest child;
    auto begin = [&](int width) {
        Screen::Resize(width, 720);
        child.SkipToTask(child.OpenAt<m4g01g02>("m4g01", 1));
        child.Run(2);
    };
    auto places = [&] {  // of the shelves, and of the board for the next book
        std::vector<float> all;
        for (auto* shelf : Scenes::All<m4g01g02_shelfcontroller>()) {
            all.push_back(Input::PixelsOf(shelf->object(), shelf->object().Position().XY()).x);
            for (Object* board : shelf->object().Child("boards")->Children())
                if (board->Child("light")->IsShown()) all.push_back(Input::PixelsOf(*board, board->Position().XY()).y);
        }
        return all;
    };
    begin(960);
    auto narrow = places();
    begin(1600);
    auto wide = places();
    // Two shelves, each with its x and the y of its one lit board.
    REQUIRE(wide.size() == 4);
    CHECK(wide != narrow);
    // Resizing without opening the scene again must give exactly the numbers that a new scene had
    // at this width.
    Screen::Resize(960, 720);
    child.Frame(2);
    CHECK(places() == narrow);
    Screen::Resize(1600, 720);
    child.Frame(2);
    CHECK(places() == wide);
    // The size would otherwise stay at 1600 for the cases that follow.
    Screen::Resize(1280, 720);
}
