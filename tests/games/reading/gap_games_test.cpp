/*
 * Plays the two gap games, m4g05 and m4g08, in which missing letters are typed on a keyboard.
 * Whole games run with a simulated player and are checked by their result rows. GapTest serves the
 * finer tests: Begin opens a scene and skips its tutorial, Ask swaps the awaited word for one of
 * the test's own, Keys types, and Seen collects what is on show. The last tests skip or repeat the
 * tutorial and look for anything that is left over or still moving.
 */
#include "engine/interface/widgets.h"
#include "framework/reading/word_marks.h"
#include "games/reading/gems/gems.h"
#include "games/reading/ships/ships.h"
#include "reading_test.h"

namespace {

// The same order as in StoredColumns: task_shownItem, correct_response, responses.
enum { Shown = column::Own, Solutions, Responses };

/// Plays words of the test's own choice.
struct GapTest : ReadingTest {
    // Set by Begin, which has to come before Ask or any other use of the game.
    Ref<GapGame> game;

    void Begin(const std::string& scene) {
        game = &OpenAt<GapGame>(scene, 2);
        SkipToTask(*game);
    }
    /// In the place of the word that is awaited.
    void Ask(const std::string& word) {
        // The swap has to wait for the game's own task, which would otherwise replace the word
        // again.
        Until([this] { return game->IsAwaitingAnswer(); });
        game->Word().SetTask(word);
        Run(1.1f);
    }
    void Keys(const std::string& keys) {
        // Key names are separated by blanks, so that return and delete can stand beside single
        // letters.
        for (const std::string& key : Split(keys, ' ')) Tap(key);
    }
    // Children are named 1 up to most, and all of them have to exist, since each is used without a
    // check. Those that are hidden or squeezed flat are left out; the absolute value keeps
    // mirrored ones, whose scale is -1.
    std::vector<Object*> Seen(const std::string& parent, size_t most) {
        std::vector<Object*> seen;
        for (size_t i = 1; i <= most; i++)
            if (Object* each = Find(parent).Child(std::to_string(i));
                each->IsShown() && std::abs(each->Scale().x) > 0.9f)
                seen.push_back(each);
        return seen;
    }
};

}  // namespace

TEST_CASE("a child fills gaps to the end of the game") {
    struct {
        const char* scene;
        int level, percent;
        const char* mistake;
    } cases[] = {
        {"m4g05", 1, 100, ""},
        {"m4g05", 8, 30, "i_txs_ende_er"},
        {"m4g05", 11, 70, "i_txs_r_still"},
        {"m4g08", 10, 100, ""},
        {"m4g08", 9, 30, "i_txs_doppelkonsonant04"},
        {"m4g08", 1, 30, "i_txs_doppelkonsonant01"},
    };
    ReadingTest child;
    for (auto& each : cases) {
        CAPTURE(each.scene);
        CAPTURE(each.level);
        CHECK(child.MarksOf(fmt::format("txs/sfx/games/{}_tutorial", each.scene)) == 7);
        child.OpenAt<GapGame>(each.scene, each.level);
        auto rows = child.PlayThrough(each.level, each.percent);
        for (size_t i = 1; i < rows.size(); i++) {
            // For So[nn]e[n] the solution column has to read "nn, n".
            CHECK(rows[i][Solutions].Text() == Join(reading::GapsOf(rows[i][Shown].Text()), ", "));
            // Compared in small letters, because the keyboard may write a capital at the start of
            // a word.
            CHECK(rows[i][column::Accurate].As<bool>() ==
                  (LowerCase(rows[i][Responses].Text()) != "xy"));  // as it is typed wrongly
        }
        CHECK((child.Mistakes(each.mistake) > 0) == (each.percent < 100));
        // The cases after level 10 need zero again, so the count has to start anew with each game
        // that is opened.
        CHECK((child.Count("PlayClipSafe: m4g08_instruction2") > 0) == (each.level == 10));
    }
    CHECK(child.StoredColumns() == "task_shownItem;correct_response;responses");
    CHECK(TxResource::Load<SoundClip>("txs/sfx/games/additional/m4g08_instruction2")->length < 6);
}

TEST_CASE("gaps are filled by taps on the keys") {
    struct {
        // Brackets mark the gaps of a word. The cases show that delete on an empty gap does
        // nothing, that a fifth letter is dropped (ößeee stays ößee), that return on an empty gap
        // is no answer, and that typed letters count even without return once the time is up. Two
        // equal answers are logged as one "nn".
        const char *word, *keys, *responses;
        bool right;
    } cases[] = {
        {"[Sch]wester", "s c h return", "Sch", true},
        {"[Sch]wester", "x delete delete s c h return", "Sch", true},
        {"Gr[öß]e", "ö ß e e e return", "ößee", false},
        {"H[a]se", "a", "a", true},  // time is up
        {"H[a]se", "return", "timeUp", false},
        {"So[nn]e[n]", "n return", "n", false},
        {"So[nn]enta[nn]e", "n n return n n return", "nn", true},
        {"A[b]e[c]e[d]e", "b return x return d return", "b, x, d", false},  // only the first gap stops the child
    };
    GapTest child;
    child.Begin("m4g08");
    for (auto& each : cases) {
        CAPTURE(each.keys);
        child.Ask(each.word);
        child.Keys(each.keys);
        MixedRow row = child.NextRow();
        CHECK(row[Responses].Text() == each.responses);
        CHECK(row[column::Accurate].As<bool>() == each.right);
        // A wrong answer can open a coaching, which has to be closed before the next word is
        // asked.
        if (TxCoachingManager::CheckForActiveCoaching()) child.Press("goOn");
    }

    // A hole for each, and a gem in those that were right.
    auto places = child.Seen("places", 12);
    // Eight words were asked and four of them answered rightly: the first two, the a without
    // return, and the double nn.
    CHECK(places.size() == 8);
    CHECK(std::ranges::count_if(places, [](Object* place) { return place->Child(0)->IsShown(); }) == 4);

    child.Ask("H[a]se");
    // Counted after Ask, so that only the two taps make a difference. The second one, a second
    // later, must not play the word again.
    int words = child.Count("PlayClipSafe: item_");
    for (int i = 0; i < 2; i++) {
        child.Tap("word");
        child.Run(1);
    }
    CHECK(child.Count("PlayClipSafe: item_") == words + 1);

    // The reward of a block without right answers.
    child.Find<m4g08>("Script").sr();
    child.Run(5);
    CHECK(child.Find<Sprite>("chest 1").PictureName() == "chest_open_1");
    for (int chest : {1, 2, 3}) CHECK(child.Find(fmt::format("chest {}", chest)).IsShown() == (chest == 1));
}

TEST_CASE("spared ships stay, fleets grow, and none drifts") {
    GapTest child;
    child.Begin("m4g05");
    // Kept to compare with the end, five blocks and sixty tasks later.
    Vec3 first = child.Find("fleet").Child("1")->Place();
    child.Find<Player>("Script").Begin(75);
    // A reference, so that BlockCount and CorrectChoices are read as they stand at each task.
    const TxsBlockController& levels = *TxsBlockController::instance;
    // One entry for each block, with the ship sizes that may appear in it.
    for (std::string sizes : {"small medium", "medium large", "medium large", "large", "large"}) {
        CAPTURE(levels.BlockCount());
        std::string variants;
        for (int task = 0; task < 12; task++) {
            child.game->GameTimeLeft(50);  // too little for a coaching, and it never ends
            child.Until([&] { return child.game->IsAwaitingAnswer(); });
            variants += child.game->CurrentItem().wordStem;
            auto ships = child.Seen("fleet", 14);
            // Each right answer takes one of the 14 ships away and a wrong one spares it: after
            // three right answers 11 are left.
            CHECK(ships.size() == 14 - levels.CorrectChoices());
            // The size is the second part of the picture's name, between underscores.
            for (Object* ship : ships)
                CHECK(sizes.find(Split(ship->Need<Sprite>().PictureName(), '_')[1]) != sizes.npos);
            child.NextRow();
        }
        // Each block of twelve has the variant A six times, and neither A nor B comes four times
        // in a row.
        CHECK(std::ranges::count(variants, 'A') == 6);
        CHECK(variants.find("AAAA") == variants.npos);
        CHECK(variants.find("BBBB") == variants.npos);
    }
    Vec3 last = child.Find("fleet").Child("1")->Place();
    CHECK(std::hypot(last.x - first.x, last.y - first.y) < 15);
}

TEST_CASE("wherever the tutorial of a gap game is skipped, the first task can be played") {
    GapTest child;
    for (const char* scene : {"m4g05", "m4g08"})
        for (int second = 0; second < 45; second += 3) {
            CAPTURE(second);
            auto& game = child.OpenAt<GapGame>(scene, 1);
            child.Until([] { return Scenes::Find("screen") != nullptr; });
            if (second > 0) child.Tap("screen");
            child.Run(second);
            child.SkipToTask(game);
            // One text for each piece of the word and no more, so no box of the tutorial's word is
            // left.
            CHECK(child.Find("word").Child("boxes")->AllBelow<Text>().size() ==
                  SplitAtBrackets(game.CurrentItem().itemType).size());
            child.Find<Player>("Script").Begin(100);
            CHECK(child.NextRow()[column::Accurate].As<bool>());
        }
}

TEST_CASE("explained once more in the middle of a block, a gap game brings its keyboard before the first word") {
    GapTest child;
    for (const char* scene : {"m4g05", "m4g08"}) {
        CAPTURE(scene);
        child.Begin(scene);
        child.Find<Player>("Script").Begin(100);
        child.NextRow();
        child.Until([&] { return child.game->IsAwaitingAnswer(); });
        // Marks the tutorial as active before the restart, so that the game is explained again;
        // HideHelp then skips that explanation.
        child.game->gameUi->TutorialActive = true;
        child.game->gameUi->RestartGame();
        child.game->gameUi->HideHelp();
        child.Until([] { return Scenes::Find("word"); });
        Object& key = *QaKeyboard::instance->GetKeyByText("a");
        float height = key.Position().y;
        child.Run(0.5f);
        // Compared exactly: the keyboard must already be at rest when the word appears, so even
        // the end of a slow rise would fail.
        CHECK(key.Position().y == height);
    }
}
