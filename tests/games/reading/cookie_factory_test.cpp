/*
 * Tests the biscuit bakery, from the drawing of its words up to whole games. Two tests call
 * DrawItemTypes and WordDraw directly and check the results against rules on runs and repeats. The
 * played tests open m4g04 through ReadingTest, wait until the game is ready, answer by a simulated
 * player or by single taps, and then compare result rows, coins and logged clips. The enum names
 * the row columns that these checks read.
 */
#include "games/reading/cookie_factory/cookie_factory.h"
#include "reading_test.h"

using namespace reading::cookie_factory;

namespace {
// Continues the shared columns in the order of the header line that is checked below: evaluated is
// Own, item Own + 1, word Own + 3 and vocal_type Own + 7. A column inserted there shifts all the
// later numbers.
enum { Evaluated = column::Own, Item, Markup = Item + 2, VowelType = Item + 6, ConsonantType, Part, HeardTwice };
}

TEST_CASE("the kinds of a block keep their numbers and their run limits, as far as that can be done") {
    SceneTest test;
    // Spells a block with one letter for each entry, picked by the number of its ItemType: 0 is l,
    // 1 is s, 2 is d. Runs can then be searched as plain text.
    auto kinds = [](int tasks) {
        std::string letters;
        for (ItemType type : DrawItemTypes({tasks, 6, 4, 3})) letters += "lsd"[int(type)];
        return letters;
    };
    for (int i = 0; i < 200; i++) {
        std::string block = kinds(12), shortOnes = Replace(block, "l", "");
        CAPTURE(block);
        CHECK(block.size() == 18);
        CHECK(shortOnes.size() == 12);
        CHECK(std::ranges::count(block, 'd') >= 4);
        // Without its l, sslss becomes ssss, so a long word in between does not break up a run.
        for (const char* run : {"ssss", "dddd"}) CHECK(shortOnes.find(run) == block.npos);
        // Here s and d count as the same: sdds is a run of four and must not occur, and neither
        // may llll.
        for (const char* run : {"llll", "ssss"}) CHECK(Replace(block, "d", "s").find(run) == block.npos);
    }
    CHECK(test.log == "");
    // The length holds for these counts too, but they leave four lines in the log, where 200
    // blocks of twelve left none.
    for (int tasks : {1, 4, 5, 25}) CHECK(kinds(tasks).size() == tasks + 6);
    CHECK(Lines(test.log).size() == 4);

    // Blanks around a letter are ignored and the capital Ü is known, but IE in capitals and y give
    // no clip.
    for (auto [letter, clip] : {std::pair{" ie ", "i01"}, {"Ü", "ue01"}, {"IE", ""}, {"y", ""}})
        CHECK(LetterToLaut(letter) == clip);
}

TEST_CASE("no word is baked again within ten of its kind, and a level without words borrows some") {
    SceneTest test;
    std::vector<TaskItem> items;
    for (int i = 0; i < 14; i++)
        items.push_back({.itemType = "lang", .itemAudio = std::to_string(i), .itemLevel = i < 12 ? 1 : 3});
    WordDraw words;
    std::vector<std::string> drawn;
    for (int i = 0; i < 60; i++) {
        std::string word = words.Draw(items, ItemType::Long, 1).itemAudio;
        // The first twelve draws must all differ, as level 1 has twelve words. Later ones are
        // compared with the ten before them: draw 20 with draws 10 to 19.
        CHECK(std::count(drawn.end() - std::min(i, i < 12 ? 11 : 10), drawn.end(), word) == 0);
        drawn.push_back(word);
    }
    // Level 4 has no words, so level 3 lends its own. There are just two, so five draws have to
    // repeat some in spite of the distance of ten.
    for (int i = 0; i < 5; i++) CHECK(words.Draw(items, ItemType::Long, 4).itemLevel == 3);
}

TEST_CASE("a child bakes biscuits") {
    struct {
        int level, percent;
        const char* mistake;
    } cases[] = {{1, 100, ""}, {2, 30, "i_txs_doppelkonsonant01"}, {6, 60, "i_txs_doppelkonsonant02"}};
    ReadingTest child;
    CHECK(child.MarksOf("txs/sfx/games/m4g04_tutorial") == 14);
    for (auto& each : cases) {
        CAPTURE(each.percent);
        // The same child plays all the cases and keeps its gold, so each case counts on from the
        // present sum.
        int coins = child.Child().gold;
        child.OpenAt<m4g04>("m4g04", each.level);
        auto rows = child.Play(each.percent);
        REQUIRE(rows.size() > 30);
        for (size_t i = 1; i < rows.size(); i++) {
            auto &row = rows[i], &before = rows[i - 1];
            bool right = row[column::Accurate].As<bool>(), isShort = row[VowelType].Text() == "kurz";
            // A short word (kurz) gets a second question if the first answer was right. Row 0 is
            // the header, so row 1 has no row before it that could be read as numbers.
            bool isSecond = i > 1 && before[Part].As<int>() == 1 && before[VowelType].Text() == "kurz" &&
                            before[column::Accurate].As<bool>();
            CHECK(row[Part].As<int>() == (isSecond ? 2 : 1));
            if (isSecond) CHECK(row[Item].Text() == before[Item].Text());
            // Only short words are evaluated, in the row that ends them: two right answers give
            // false, then true, while a wrong first answer gives true at once.
            CHECK(row[Evaluated].As<bool>() == (isSecond || (isShort && !right)));
            // A long word earns its coin with one right answer, a short one only with the second.
            coins += right && (isSecond || !isShort);
            if (each.percent == 100 && i > 1) CHECK(row[column::Level].As<int>() >= before[column::Level].As<int>());
        }
        CHECK(child.Child().gold == coins);
        CHECK((rows.back()[column::Level].As<int>() > each.level) == (each.percent == 100));
        CHECK((child.Mistakes(each.mistake) > 0) == (each.percent < 100));
        CHECK((child.Count("PlayClipSafe: m4g04_instruction3") > 0) == (each.level == 6));
        CHECK(child.Count("platzhalter") + child.Count("line ") == 0);
        float minutes = (rows.back()[column::Elapsed].As<float>() - rows[1][column::Elapsed].As<float>()) / 60000;
        if (each.percent == 100) CHECK(minutes < 12);
    }
    CHECK(Lines(child.Stored().at("summaries").at(2).at("data").as_string())[0].ends_with(
        R"("evaluated";"item";"itemName";"word";"baseword";"itemBaseword";"vocal";"vocal_type";"consonant_type";"task_part";"heard_audio_twice")"));
}

TEST_CASE("the bakery by hand: a replay, an answer during it, and no answer") {
    ReadingTest child;
    auto& game = child.OpenAt<m4g04>("m4g04", 5);
    child.Run(40);  // the tutorial waits for the red button
    child.SkipToTask(game);
    auto answer = [&] { child.Tap(game.View().ButtonFor(game.RightAnswer()).name); };
    // Each right answer to another kind of word leads to the next word. Waiting for the game first
    // makes sure that CurrentItem is already the new one.
    while (game.CurrentItem().itemType != "kurz") {
        answer();
        child.Until([&] { return game.IsAwaitingAnswer(); });
    }
    // Copied, because the checks on the second question need this word after the game has moved
    // on.
    TaskItem item = game.CurrentItem();

    child.Run(2);
    child.Tap("red button");
    child.Run(1);
    CHECK_FALSE(game.View().RedButton().Need<Button>().Works());
    answer();
    MixedRow row = child.NextRow();
    // Three seconds have passed, but the one since the replay began does not count.
    CHECK(row[column::ResponseTime].As<int>() == doctest::Approx(2000).epsilon(0.05));
    CHECK(row[HeardTwice].As<bool>());

    child.Until([&] { return game.IsAwaitingAnswer(); });
    CHECK(game.View().RedButton().Need<Button>().Works());
    child.Until([&] { return !game.IsAwaitingAnswer(); });
    Object& wrong = game.View().ButtonBeside(item.itemCategory);
    CHECK_FALSE(wrong.Need<Button>().Works());
    child.Run(5);
    CHECK_FALSE(wrong.IsShown());
    CHECK(child.Find<Text>("upper").PlainWords() == item.word);
    CHECK(child.Find<Text>("lower").Words().ends_with("<color=#938f90>en</color>"));
    row = child.NextRow();
    CHECK_FALSE(row[column::Accurate].As<bool>());
    // The replay belonged to the question before, so the mark must not carry over.
    CHECK_FALSE(row[HeardTwice].As<bool>());
    CHECK(child.Mistakes("ga02_3xNoAnswer") == 1);
}

TEST_CASE("comfort after a wrong answer is over when the word is said again") {
    ReadingTest child;
    for (int number = 1; number <= 10; number++)
        for (const char* language : {"_de", "_en"}) {
            auto clip = TxResource::Load<SoundClip>("tx/hud/comfort_" + std::to_string(number) + language);
            CAPTURE(clip->name);
            CHECK(clip->length < 1.2f);
        }
}

TEST_CASE("wherever the bakery's tutorial is skipped, nothing is left of it") {
    ReadingTest child;
    for (int second = 0; second < 100; second += 4) {
        CAPTURE(second);
        auto& game = child.OpenAt<m4g04>("m4g04", 1);
        child.Until([&] { return game.IsWaitingForInput(); });
        // At second 0 the tutorial is skipped before the red button has been tapped at all.
        if (second > 0) child.Tap("red button");
        child.Run(second);
        child.SkipToTask(game);
        for (const char* gone : {"double", "single", "spelled", "word row(Clone)", "left puff", "right puff"})
            CHECK_FALSE(Scenes::Find(gone));
        child.Tap(game.View().ButtonFor(game.RightAnswer()).name);
        CHECK(child.NextRow()[column::Accurate].As<bool>());
    }
}
