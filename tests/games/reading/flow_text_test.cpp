/*
 * Plays m4g15, in which a child taps the words of a text that need a capital. A simulated player
 * goes through whole games, while the test of single taps puts its own text into the view and
 * follows each tap into the result row and the corrected text. Two more tests measure all the
 * texts of the word list against their panels and skip the tutorial at many moments.
 */
#include "engine/interface/layout.h"
#include "games/reading/flow_text/flow_text.h"
#include "reading_test.h"

namespace {
// Follows the order of the names in StoredColumns, from task_text at Own to misses at Own + 7.
enum { Shown = column::Own, ItemLevel, Clicks, ClickTimes, ErrorWords, Hits, FalseClicks, Misses };
}

TEST_CASE("a child finds capitals to the end of the game") {
    struct {
        int level, percent;
        const char* mistake;
    } cases[] = {
        {4, 100, ""},
        {1, 30, "i_txs_grossschreibung1"},
        {9, 30, "i_txs_grossschreibung2"},
        {14, 30, "i_txs_grossschreibung3"},
    };
    ReadingTest child;
    CHECK(child.MarksOf("txs/sfx/games/m4g15_tutorial") == 7);
    for (auto& each : cases) {
        CAPTURE(each.level);
        child.OpenAt<m4g15>("m4g15", each.level);
        auto rows = child.PlayThrough(each.level, each.percent);
        for (size_t i = 1; i < rows.size(); i++) CHECK(rows[i][ItemLevel].Text() == rows[i][column::Level].Text());
        CHECK((child.Mistakes(each.mistake) > 0) == (each.percent < 100));
    }
    CHECK(child.StoredColumns() == "task_text;task_itemLevel;clicks;clickTimes;errorWords;hits;falseClicks;misses");
}

TEST_CASE("taps on words are logged and counted") {
    struct {
        // In clicks, a plus is a tap that gives the word a capital and a minus one that takes it
        // back, each with the spelling before the tap. Counts are three digits: 101 is one hit, no
        // false click and one miss.
        const char *taps, *clicks, *counts;  // hits, false clicks, misses
        bool right;
    } cases[] = {
        {"Der hund, „katze“. ok", "+hund,+katze", "200", true},
        {"hund, bellt, bellt, „katze“. ok", "+hund,+bellt,-Bellt,+katze", "200", true},
        {"„katze“. „katze“. hund, ok", "+katze,-Katze,+hund", "101", false},
        {"hund, „katze“. bellt, ok", "+hund,+katze,+bellt", "210", false},
        {"hund, „katze“.", "+hund,+katze", "200", false},  // time is up
    };
    ReadingTest child;
    auto& game = child.OpenAt<m4g15>("m4g15", 2);
    auto& view = child.Find<m4g15_ui>("view");
    child.SkipToTask(game);
    for (auto& each : cases) {
        CAPTURE(each.taps);
        // Set before the wait in each round, so that it already holds when the verdict falls.
        game.GameTimeLeft(50);  // too little for a coaching
        child.Until([&] { return game.IsAwaitingAnswer(); });
        // Replaces the text of the task that has just come. Braces mark the words to be found,
        // brackets in the second text the part that is coloured later.
        view.SetPanelText("Der {hund}, bellt, „{katze}“.", "[Der Hund,] bellt, „Katze“.", "");
        child.Run(1);
        // OK is dead until a word has been tapped.
        CHECK(!view.OkButton().Need<Button>().Works());
        float width = view.PanelText().Need<Layout>().Preferred().x;
        // Words are tapped by their first spelling with its punctuation, so "bellt," is found
        // again even while it reads Bellt.
        for (const std::string& tap : Split(each.taps, ' ')) child.Tap(tap);
        // A capital must not make the text wider, or the words would move under the child's
        // finger.
        CHECK(view.PanelText().Need<Layout>().Preferred().x == width);
        // Without OK the time runs out, and the answer is wrong even with both words found, as in
        // the last case.
        if (!std::string(each.taps).ends_with("ok")) child.Run(50);

        MixedRow row = child.NextRow();
        CHECK(row[Clicks].Text() == each.clicks);
        CHECK(Split(row[ClickTimes].Text(), ',').size() == Split(each.clicks, ',').size());
        CHECK(row[Hits].Text() + row[FalseClicks].Text() + row[Misses].Text() == each.counts);
        CHECK(row[column::Accurate].As<bool>() == each.right);
        std::vector<std::string> corrected;
        for (auto& word : view.PanelText().currentWords)
            corrected.push_back(word->object().GetBelow<Text>(Hidden::Included)->Words());
        // The bracket around "Der Hund," colours the two words one by one and leaves the comma
        // plain. Taps don't matter here: the text is the same in all cases.
        CHECK(Join(corrected, " ") == "<color=#398190>Der</color> <color=#398190>Hund</color>, bellt, „Katze“.");
    }
    child.Until([&] { return game.IsAwaitingAnswer(); });
    // Two of the five answers were right, and each moves the way by 3600; wrong ones don't move
    // it.
    CHECK(child.Find("way").Place().x == doctest::Approx(-2 * 3600));
}

TEST_CASE("every text fits its panel, and the elves' bubble") {
    ReadingTest child;
    child.OpenAt<m4g15>("m4g15", 1);
    auto& view = child.Find<m4g15_ui>("view");
    view.ControlPanel(m4g15_ui::PanelMode::OnScreen);
    for (const TaskItem& item : TaskItem::Read(TxResource::Load<TextAsset>("txs/words/m4g15")->text)) {
        CAPTURE(item.itemVariantA);
        view.SetPanelText(item.itemVariantA, item.itemVariantB, item.wordMarkup);
        view.ShowTextWithMarkup(true);
        CHECK(view.PanelText().Need<Layout>().Preferred().y <= 500);
        auto& passage = child.Find<Text>("passage");
        passage.Size(64);  // a longer one would get smaller letters
        CHECK(passage.Measure(passage.Words()).y <= 340);
    }
}

TEST_CASE("wherever the tutorial of the flow text is skipped, the first task can be played") {
    ReadingTest child;
    // Covers seconds 0 to 54 in steps of three, so the skip falls into many different steps of the
    // tutorial.
    for (int second = 0; second < 55; second += 3) {
        CAPTURE(second);
        CHECK(child.CanPlayAfterSkipAt<m4g15>("m4g15", second));
    }
}
