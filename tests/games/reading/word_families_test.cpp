/*
 * Checks how a table of word families is read and drawn from, and the game that sorts its words
 * into boxes. The first two cases work on a DataSet alone: Create fills it, GetNewWordGroup picks
 * a group, and GetNewWords takes a block of words from that group. The others open the game, by
 * script or tap by tap, and compare its rows, its boxes and what was stored for the child. Taps
 * and skips are placed around the tutorial and the saying of a word, where the game must not take
 * them for answers.
 */
#include "engine/data/table.h"
#include "engine/drawing/screen.h"
#include "games/reading/word_families/word_families.h"
#include "reading_test.h"

using namespace column;
using namespace reading::word_families;

namespace {

const std::string columns = "Items;item_items;itemLevel;word;wordfamily;wordgroup;Phänomene\n";
enum {
    CorrectWord = Own,
    Phenomenon,
    ItemLevel,
    CorrectFamily,
    SelectedFamily,
    IsUserCorrect,
    ResponseType,
    HasReplayed
};

// Empty lines count, too: a box with four texts of which just the first is filled gives
// "Farbe////".
std::string LinesOf(const Object& box) {
    std::string lines;
    for (Text* text : box.AllBelow<Text>()) lines += text->PlainWords() + "/";
    return lines;
}

}  // namespace

TEST_CASE("a list of word families is cut, grouped and reported on") {
    ReadingTest child;
    DataSet set;
    // Farbe has rows in groups 1 and 3, and both groups get all its words. That makes five words
    // in groups: fällt, farbig and gefärbt in the first, farbig and gefärbt in the second. The
    // repeated rows add no word, nor does the blank before Farbe add a family.
    set.Create(columns + "gefärbt;item_Gefaerbt;2;(ge)färb(t);Farbe;3;4\n"
                         "gefärbt;item_Gefaerbt;2;(ge)färb(t);Farbe;3;4\n"
                         "gefärbt;item_Gefaerbt;2;(ge)färb(t); Farbe;3;4\n"
                         "farbig;item_farbig;1;farb(ig);Farbe;1;0\n"
                         "fällt;item_fällt;1;fäll(t);fallen;1;0\n");
    REQUIRE(set.Groups().size() == 2);
    CHECK(set.Groups()[0].families[0].identifier == "fallen");
    CHECK(set.Groups()[0].MaxItemLevel() == 2);  // by a word whose row names the other group
    const Word& word = set.Groups()[1].families.at(0).words.at(1);
    CHECK(fmt::format("{} {} {} {}", word.Identifier(), word.prefix, word.stem, word.suffix) ==
          "Farbe|item_Gefaerbt ge färb t");
    for (std::string told :
         {"There are 1 families with more than one phenomenon.\n\n", "There are 5 words in groups",
          "There are 3 unique words", "There are 1 csv rows", "Group: 3 | Family: Farbe | ItemName: item_Gefaerbt",
          "There are 1 mismatches", "ItemName: item_fällt\tFullWord: fällt"})
        CHECK_MESSAGE(child.Count(told) == 1, told);

    struct {
        std::string marked, fault;
    } faulty[] = {
        {"(ge", "The word prefix and suffix must be delimited with (*). This is not the case with (ge"},
        {"(ge)", "Stem must not be empty - (ge)"},
        {"(ge)(t)", "Stem must not be empty - (ge)(t)"},
        {"(ge)färb(t)", "FullWord gefarbt does not equal the concatenation of its parts ge, färb, t"},
    };
    for (auto& each : faulty)
        CHECK_THROWS_WITH_AS(set.Create(columns + "gefarbt;a;1;" + each.marked + ";Farbe;1;0"),
                             ("line 2: " + each.fault).c_str(), TableError);
    // The failed attempts have left the earlier list as it was.
    CHECK(set.Words().size() == 3);
}

TEST_CASE("a block of word families has four words of each, and two of each item level") {
    ReadingTest child;
    DataSet set;
    set.Create(TxResource::Load<TextAsset>("txs/words/m4g03")->text);
    for (int i = 0; i < 200; i++) {
        // The groups in the last list are to be avoided; with 13 to 16 shut out, level 2 must get
        // one above 16.
        const WordGroup& group = GetNewWordGroup(set.Groups(), 2, {13, 14, 15, 16});
        REQUIRE(group.identifier > 16);
        // Twelve words, four from each family, so a group needs three families.
        auto words = GetNewWords(12, 2, 4, group);
        std::set<std::string> different;
        for (auto& word : words) different.insert(word.fullWord);
        REQUIRE(different.size() == 12);
        for (auto& family : group.families) REQUIRE(std::ranges::count(words, family.identifier, &Word::family) == 4);
        REQUIRE(std::ranges::count(words, 1, &Word::itemLevel) >= 2);
    }

    // Too little of everything
    set.Create(columns + "farbig;item_farbig;1;farb(ig);Farbe;7;0");
    // The only group is returned although it is on the list to avoid.
    CHECK(GetNewWordGroup(set.Groups(), 2, {7}).identifier == 7);
    // A short supply gives a shorter block instead of repeated words, but no group at all is an
    // error.
    CHECK(GetNewWords(12, 2, 4, set.Groups()[0]).size() == 1);
    CHECK_THROWS(GetNewWordGroup({}, 2, {}));
}

TEST_CASE("a child sorts words into their families to the end") {
    // Each game gets a new child, so the gold stored at the end can be compared with the right
    // answers of this game alone.
    for (auto [level, percent] : {std::pair{2, 100}, {1, 30}}) {
        ReadingTest child;
        child.OpenAt<m4g03>("m4g03", level);
        size_t explainedAt = 0;
        // Notes how many rows there were when the short explanation last began; zero means that
        // none came after an answer.
        TxsBlockController::instance->OnStartShortTutorial.Add(nullptr, [&] { explainedAt = child.Rows().size(); });
        auto rows = child.Play(percent);
        REQUIRE(rows.size() > 24);
        int right = 0;
        std::map<size_t, std::set<std::string>> familiesOfBlock;
        for (size_t i = 1; i < rows.size(); i++) {
            right += rows[i][Accurate].As<bool>();
            CHECK((rows[i][CorrectFamily].Text() == rows[i][SelectedFamily].Text()) == rows[i][Accurate].As<bool>());
            // Row 0 holds the names, so rows 1 to 12 are block 0 and rows 13 to 24 block 1.
            familiesOfBlock[(i - 1) / 12].insert(rows[i][CorrectFamily].Text());
        }
        CHECK(right == doctest::Approx((rows.size() - 1) * percent / 100.0).epsilon(0.15));
        if (percent == 100) {
            for (auto& block : familiesOfBlock) CHECK(block.second.size() == 3);  // the boxes stand for a whole block
        } else {
            CHECK(explainedAt > 0);  // once more, and the game went on
            // More than one whole block must follow the explanation.
            CHECK(rows.size() > explainedAt + 12);
        }
        auto stored = child.Stored();
        CHECK(stored.at("gold") == right);
        auto lines = Lines(stored.at("summaries").at(0).at("data").as_string());
        CHECK(lines.size() == rows.size());
        CHECK(
            lines[0].ends_with(R"("correctWord";"phenomenon";"itemLevel";"correctWordFamily";"userSelectedWordFamily";)"
                               R"("isUserCorrect";"responseType";"hasUserReplayedWord")"));
    }
}

TEST_CASE("the boxes spread as far as the window's shape allows, whenever that changes") {
    ReadingTest child;
    child.Open("m4g03");
    // Neighbouring boxes lie 760 plus the spacing apart, 810 at 960x720 and 920 at 1600x720.
    // 1280x720 stands last, so that size remains for later cases.
    for (auto [width, height, spacing] :
         {std::tuple{960, 720, 50}, {1152, 720, 60}, {1600, 720, 160}, {1280, 720, 70}}) {
        Screen::Resize(width, height);
        child.Frame(2);
        CHECK(child.Find("middle").Place().x - child.Find("left").Place().x == 760 + spacing);
    }
}

TEST_CASE("the tutorial's tap answers no task; only a right word stays in its box") {
    ReadingTest child;
    auto& game = child.OpenAt<m4g03>("m4g03", 1);
    CHECK(child.MarksOf("txs/sfx/games/m4g03_tutorial") == 5);
    child.Find<Player>("Script").Begin(100);
    child.Run(40);  // the tutorial, to its end
    child.Until([&] { return game.IsAwaitingAnswer(); });
    // The player has done the tutorial's tap and now stops, so the first task runs out of time.
    child.Find<Player>("Script").Rest();
    Object* box = &game.BoxFor(true);
    auto isSorry = [&] { return child.Find<Character>("Pimbo").IsPlaying("sorry"); };
    child.Until(isSorry);
    child.Run(5);
    // The sorry face must last until the row is written, and be gone by then.
    CHECK(isSorry());
    MixedRow row = child.NextRow();
    CHECK_FALSE(isSorry());
    CHECK(fmt::format("{} '{}' {}", row[Accurate].As<bool>(), row[SelectedFamily].Text(), row[ResponseType].Text()) ==
          "false '' TimesUp");
    // After a task without an answer the box holds the family's name and no word.
    CHECK(LinesOf(*box) == row[CorrectFamily].Text() + "////");

    child.Until([&] { return game.IsAwaitingAnswer(); });
    // The right box is looked up again, as the new task may belong to another family.
    box = &game.BoxFor(true);
    child.Tap("puzzle piece");
    // This tap at the wrong box must be ignored, or the task would be over before the right one.
    child.Tap(game.BoxFor(false).name);  // while the word is said
    child.Run(3);
    REQUIRE(game.IsAwaitingAnswer());
    child.Tap(box->name);
    row = child.NextRow();
    CHECK(row[Accurate].As<bool>());
    CHECK(row[HasReplayed].As<bool>());
    // More than three seconds have passed since the piece was tapped, so the time in which the
    // word is said again isn't counted.
    CHECK(row[ResponseTime].As<int>() < 3000);
    CHECK(LinesOf(*box) == fmt::format("{}/{}///", row[CorrectFamily].Text(), row[CorrectWord].Text()));
}

TEST_CASE("wherever the tutorial of the word families is skipped, the first task stands alone") {
    ReadingTest child;
    for (int seconds = 12; seconds < 60; seconds += 3) {
        CAPTURE(seconds);
        auto& game = child.OpenAt<m4g03>("m4g03", 1);
        child.Find<Player>("Script").Begin(100);
        child.Run(float(seconds));
        // Past the tutorial's end there is nothing left to skip.
        if (!game.gameUi->TutorialActive) break;
        child.SkipToTask(game);
        child.Run(1);
        // Nothing of the interrupted tutorial may remain: the piece stands in its place and is
        // opaque, the word box is invisible, and the right box shows just its family.
        CHECK(child.Find("puzzle piece").Place().y == doctest::Approx(220));
        CHECK(child.Find<Sprite>("puzzle piece").Alpha() == 1);
        CHECK(child.Find<CanvasGroup>("word box").Opacity() == 0);
        CHECK(LinesOf(game.BoxFor(true)) == game.CurrentItem().itemCategory + "////");
        // Leaves the game's scene, so that the next round opens it from the start.
        Scenes::Load("ReadingParts");
        child.Frame(2);
    }
}
