#include "../../framework/game_test.h"
#include "engine/data/text.h"
#include "flow/game_catalogue.h"
#include "games/reading/shelves/shelves.h"

TEST_CASE("a child sorts books") {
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
    GameTest child(TarnukAPI::TxProduct::Sipuna);
    std::vector<MixedRow> rows;
    for (auto& each : cases) {
        CAPTURE(each.scene);
        CAPTURE(each.level);
        int coins = child.Child().gold;
        TxGames::GetTxGameDefinitionFromSceneName(each.scene)->SetLevelForUser(each.level);
        child.Open(each.scene);
        rows = child.Play(each.percent);
        CHECK(child.log.find("words with") == child.log.npos);
        CHECK((child.log.find("PlayClipSafe: m4g02_tasklevel5start") != child.log.npos) == (each.level == 7));
        CHECK((child.Mistakes(each.mistake) > 0) == (each.percent < 100));
        REQUIRE(rows.size() > 24);
        int right = 0;
        std::set<std::string> wordLevels;
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row =
                rows[i];  // platform datetime day level response_time accurate elapsed_training_time and the game's own
            if (row[3].As<int>() == each.level) wordLevels.insert(row[9].Text() + row[8].Text());
            CHECK((row[10].Text() == row[11].Text()) == row[5].As<bool>());
            CHECK(row[7].Text() != rows[i - 1][7].Text());  // no word comes twice in a row
            right += row[5].As<bool>();
        }
        CHECK(wordLevels == each.wordLevels);
        CHECK(right == doctest::Approx((rows.size() - 1) * each.percent / 100.0).epsilon(0.1));
        CHECK(child.Child().gold == coins + right);
        int last = rows.back()[3].As<int>();
        CHECK((each.percent == 100 ? last > each.level : each.percent == 0 ? last < each.level : last == each.level));

        if (each.percent != 70) continue;  // others change the level, and the block with it
        std::string block;
        for (int i = 1; i <= 12; i++) block += rows[i][9].Text()[1] == 'c' || rows[i][9].Text() == "i" ? 'r' : 'l';
        CHECK(std::ranges::count(block, 'l') == 6);
        CHECK(block.find("lllll") == block.npos);
        CHECK(block.find("rrrrr") == block.npos);
    }
    auto stored = child.Stored().at("summaries").as_array();
    CHECK(stored.size() == std::size(cases));
    auto lines = Lines(stored.back().at("data").as_string());
    CHECK(lines.size() == rows.size());
    CHECK(lines[0].ends_with(R"(;"task_item";"task_itemLevel";"task_type";"correct_response";"response")"));
}

TEST_CASE("a book that nobody sorts, and touches at the wrong time") {
    GameTest child(TarnukAPI::TxProduct::Sipuna);
    child.Open("m4g01");
    auto& game = child.Find<m4g01g02>("Script");
    auto waits = [&] { return game.IsWaitingForInput(); };
    child.Until(waits);  // the tutorial, for a touch of its book
    child.Find<UIControl>("UI_CONTROL").ShowHelp();
    child.Press("play");
    CHECK_FALSE(waits());
    auto words = [&] {
        int count = 0;
        for (size_t at = 0; (at = child.log.find("PlayClipSafe: item_", at)) != child.log.npos; at++) count++;
        return count;
    };
    child.Until(waits);
    CHECK(words() == 1);
    for (int i = 0; i < 2; i++) {
        child.Press("place");
        child.Run(1.5f);
    }
    CHECK(words() == 2);
    child.Until([&] { return !waits(); });
    child.Press("left");  // time was up before
    child.Until(waits);
    CHECK(words() == 3);  // only the next one: none comes again unasked
    REQUIRE(child.Rows().size() == 2);
    auto& row = child.Rows()[1];
    CHECK(row[4].As<int>() == 20000);
    CHECK(row[5].As<bool>() == false);
    CHECK(row[11].Text() == "");
    bool isLong = row[9].Text() == "ie";
    CHECK(Scenes::Find("book(Clone)")->IsBelow(child.Find(isLong ? "left" : "right")));

    Object *wrong = &game.ShelfFor(false), *right = &game.ShelfFor(true);
    child.Press(wrong->name);
    child.Run(1);
    child.Press(right->name);
    Object& book = game.Book();
    auto& sparkles = book.Child("sparkles")->Need<Particles>();
    for (bool emits : {true, false, true}) child.Until([&] { return sparkles.emits == emits; });  // dust, then stars
    CHECK(book.IsBelow(*right));
    child.Until(waits);
    CHECK(child.Rows()[2][5].As<bool>() == false);
    CHECK(child.Rows()[2][10].Text() != child.Rows()[2][11].Text());
    CHECK(child.log.find("Got trigger: ga03_TooFast") != child.log.npos);
}

TEST_CASE("a child that taps all the time answers no word before it was heard") {
    GameTest child(TarnukAPI::TxProduct::Sipuna);
    child.Open("m4g01");
    auto& game = child.Find<m4g01g02>("Script");
    child.Until([&] { return game.IsWaitingForInput(); });
    child.Find<UIControl>("UI_CONTROL").HideHelp();  // skips the tutorial
    child.Until([&] {
        if (!game.IsWaitingForInput()) game.OnClickLeftShelf();
        return game.IsWaitingForInput();
    });
    child.Run(2);
    REQUIRE(game.IsAwaitingAnswer());
    child.Press(game.ShelfFor(true).name);
    child.Until([&] { return child.Rows().size() == 2; });
    CHECK(child.Rows()[1][4].As<int>() == doctest::Approx(2000).epsilon(0.02));
    CHECK(child.Rows()[1][5].As<bool>());
}
