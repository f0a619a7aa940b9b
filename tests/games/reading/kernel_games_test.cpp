/*
 * Tests the two kernel games, the ocean (m4g07) and the treasure map (m4g06), in which a child
 * types the marked letters of a word. DataSet is tested first on lists written here: cutting,
 * sorting, grouping and its error messages. KernelTest then opens a scene and offers steps that
 * build on each other: skip the tutorial, wait for a task, type, measure where a kernel stands.
 * The later tests use them to check timing, layout, leftovers of a skipped tutorial and the
 * movement of submarine and map.
 */
#include "engine/data/table.h"
#include "games/reading/ocean/ocean_game.h"
#include "games/reading/treasure_map/treasure_map_game.h"
#include "reading_test.h"

using namespace column;
using namespace reading::kernels;

namespace {

const std::string oceanColumns = "itemLevel;itemName;word;wordDerivation;itemType\n";

// The columns of the result rows that both games have.
enum { CorrectWord = Own, Kind, ItemLevel, Relative, UserInput, IsUserCorrect, ResponseType, HasReplayed };

struct KernelTest : ReadingTest {
    explicit KernelTest(const std::string& scene, int level = 1) { OpenAt<KernelGame>(scene, level); }
    // Looked up anew at each call, because a test may open the scene again and a kept reference
    // would then point to the old game.
    KernelGame& Game() { return Find<KernelGame>("Script"); }
    void SkipTutorial() {
        Find<UIControl>("UI_CONTROL").HideHelp();
        Press("screen");
    }
    void AwaitTask() {
        Until([&] { return Game().IsAwaitingAnswer(); });
    }
    /// As far as the keys work.
    void Type(const std::string& letters, bool confirms = true) {
        auto press = [](const std::string& label) {
            auto& key = QaKeyboard::instance->GetKeyByText(label)->Need<QaKeyboardButton>();
            // A key that is switched off swallows the press silently, so a test can type too early
            // or too late and check that nothing arrives.
            if (key.interactable) QaKeyboard::instance->HandleKey(key.isSpecialKey, key.Label().Words());
        };
        // Goes by characters, not bytes: äu is two presses, although ä takes two bytes in UTF-8.
        for (char32_t letter : Characters(letters)) press(Utf8(letter));
        if (confirms) press("enter");
    }
    /// Of a word's kernel, in the world.
    float MiddleOf(const std::string& field, const WordParts& word) {
        Text& text = Find<Text>(field);
        // For B[äu]me the kernel runs from character 1 to 2, and the result lies halfway between
        // the left edge of ä and the right edge of u. The field has to show the whole word, and
        // the kernel must not be empty.
        int first = Length(word.prefix), last = first + Length(word.stem) - 1;
        // Taken into the world, since two fields can only be compared there.
        const Matrix& world = text.object().World();
        return (world.BoxAround(text.CharacterBox(first)).left + world.BoxAround(text.CharacterBox(last)).Right()) / 2;
    }
};

}  // namespace

TEST_CASE("a list of kernel words is cut, sorted, and grouped by level") {
    DataSet set;
    // Five lines make four words: Waldrand comes twice on level 2, and the first entry, an item,
    // wins over the distractor. On level 3 it is a word of its own. Blanks around Zel[t] are cut
    // off.
    set.Create(oceanColumns + "5;item_zelt; Zel[t] ;Zel[t]e;distractor\n"
                              "2;item_waldrand;Wal[d]rand;Wäl[d]er;item\n"
                              "2;item_waldrand;Wal[d]rand;Wäl[d]er;distractor\n"
                              "3;item_waldrand;Wal[d]rand;Wäl[d]er;item\n"
                              "2;item_aepfel;[Ä]pfel;[A]pfel;item\n",
               DataSet::Columns::Ocean);
    REQUIRE(set.Words().size() == 4);
    CHECK(set.Words()[0].word == WordParts{"", "Ä", "pfel"});
    CHECK(set.Words()[1].kind == "item");
    CHECK(set.Words()[3].word == WordParts{"Zel", "t", ""});
    std::string levels;
    for (auto& level : set.TrainingsLevels()) levels += fmt::format("{}:{} ", level.level, level.words.size());
    CHECK(levels == "2:2 3:1 5:1 ");

    struct {
        std::string list, fault;
        DataSet::Columns columns = DataSet::Columns::Ocean;
    } faulty[] = {
        {oceanColumns + "1;a;Hun[d];Hun[d]e;item\n\n1;b;[d];Hun[d]e;item", "line 4: This should not happen"},
        {oceanColumns + "1;a;Hun]d[;Hun[d]e;item", "line 2: 'Hun]d[' has no kernel"},
        {oceanColumns + "\nl;a;Hun[d];Hun[d]e;item", "line 3: 'l' is no whole number"},
        {oceanColumns + "1;a;Hun[d];Hun[d]e", "line 2: 'itemType' is missing"},
        {"itemlevel;target;itemName;word;baseword\n1;1;a;B[äu]me;B[au]m", "line 2: 'item' is missing",
         DataSet::Columns::TreasureMap},
    };
    for (auto& each : faulty) CHECK_THROWS_WITH_AS(set.Create(each.list, each.columns), each.fault.c_str(), TableError);
    // A list that fails leaves the words of the last good one in place.
    CHECK(set.Words().size() == 4);
}

TEST_CASE("a level with too few kernel words fills its block all the same") {
    ReadingTest child;
    DataSet set;
    set.Create(oceanColumns + "1;a;Hun[d];Hun[d]e;item\n1;b;Kin[d];Kin[d]er;item", DataSet::Columns::Ocean);
    // Two words have to fill ten tasks, so each of them comes five times. The shortage is noted in
    // the log but stops nothing.
    auto block = CreateNewTaskItems(set.TrainingsLevels()[0]);
    CHECK(block.size() == 10);
    CHECK(std::ranges::count(block, "Hund", &TaskItem::word) == 5);
    CHECK(child.log.find("has only 2 target words and 0 others") != child.log.npos);
}

TEST_CASE("a child dives and flies to the end") {
    struct {
        const char* scene;
        int level, percent;
        // The kinds are the first letters of the kind column: i and d for item and distractor in
        // the ocean, 1 and 0 on the map. They change in pairs. The two cases of a game each check
        // one half of its column names.
        const char *mistake, *kinds, *columns;
    } cases[] = {
        {"m4g07", 6, 100, "i_txs_auslautverhaertung", "iiddiiddii",
         R"("correctWord";"itemType";"itemLevel";"wordDerivation";"userInput")"},
        {"m4g07", 1, 30, "i_txs_auslautverhaertung", "iiddiidd",
         R"("isUserCorrect";"responseType";"hasUserReplayedWord")"},
        {"m4g06", 6, 100, "i_txs_vokalischeableitung", "1100110011",
         R"("correctWord";"target";"itemLevel";"baseword";"userInput")"},
        {"m4g06", 1, 30, "i_txs_vokalischeableitung", "11001100",
         R"("isUserCorrect";"responseType";"hasUserReplayedWord")"},
    };
    for (auto& each : cases) {
        CAPTURE(each.scene);
        CAPTURE(each.percent);
        // A new child for each case, so its gold and its first summary belong to this game alone.
        KernelTest child(each.scene, each.level);
        auto rows = child.Play(each.percent);
        REQUIRE(rows.size() > 20);
        std::string kinds;
        int right = 0;
        // Row 0 holds the column names and is no task.
        for (size_t i = 1; i < rows.size(); i++) {
            kinds += rows[i][Kind].Text()[0];
            right += rows[i][Accurate].As<bool>();
            CHECK(rows[i][ItemLevel].As<int>() == rows[i][Level].As<int>());
            CHECK(rows[i][IsUserCorrect].As<bool>() == rows[i][Accurate].As<bool>());
        }
        CHECK(kinds.starts_with(each.kinds));
        // The player's luck varies, so the share of right answers may be off by about 15 percent.
        CHECK(right == doctest::Approx((rows.size() - 1) * each.percent / 100.0).epsilon(0.15));
        CHECK((child.Mistakes(each.mistake) > 0) == (each.percent < 100));
        // Whoever fails on the first level has the game explained once more, and goes on.
        std::string tutorialsEnd =
            each.scene == std::string("m4g06") ? "PostTutorialSteps" : "OnFinishGame: _main.TutorialActive -> True";
        // The tutorial at the start counts once, so more than one means that the game was
        // explained again.
        CHECK((child.Count(tutorialsEnd) > 1) == (each.percent < 100));

        auto stored = child.Stored();
        CHECK(stored.at("gold") == right);
        auto lines = Lines(stored.at("summaries").at(0).at("data").as_string());
        // The stored summary has as many lines as there are rows, the header included.
        CHECK(lines.size() == rows.size());
        CHECK(lines[0].find(each.columns) != std::string::npos);
    }
}

TEST_CASE("the keys work from the ding to the verdict, and the relative's kernel stands over the word's") {
    for (std::string scene : {"m4g07", "m4g06"}) {
        CAPTURE(scene);
        KernelTest child(scene, 6);
        child.Run(3);
        child.SkipTutorial();
        child.Until([] { return Scenes::Find("gap"); });
        // The gap is already on show but the keys are still off, so this x must not turn up in the
        // answer below.
        child.Type("x");  // too early
        child.AwaitTask();
        // Kept as a copy, because ActiveWord is another one as soon as the next task comes.
        Word word = child.Game().ActiveWord();
        for (int i = 0; i < 2; i++) {
            child.Press("word box");
            child.Run(3);
        }
        CHECK(child.Count("PlayClipSafe: " + word.identifier) == 2);
        // Five letters are typed but four arrive, as the user input below shows.
        child.Type("xxxxx");
        child.Until([&] { return child.Find<CanvasGroup>("relative").Opacity() == 1; });
        CHECK(child.MiddleOf("solution", word.word) ==
              doctest::Approx(child.MiddleOf("relative word", word.relative)).epsilon(0.001));
        CHECK(child.Find<Text>("solution").PlainWords() == word.word.Full());
        CHECK_FALSE(Scenes::Find("prefix"));

        child.AwaitTask();
        CHECK(LowerCase(child.Rows()[1][UserInput].Text()) == "xxxx");
        CHECK(child.Rows()[1][HasReplayed].As<bool>());
        // The two replays alone took six seconds, so a clock that ran on through them would exceed
        // this limit.
        CHECK(child.Rows()[1][ResponseTime].As<int>() < 5500);  // the clock stood while the word was said
        CHECK(child.Find<Text>("suffix").Words() == child.Game().ActiveWord().word.suffix);
        // The right letters without enter are no answer here: when the time is up, the row has an
        // empty input and counts as wrong.
        child.Type(child.Game().ActiveWord().word.stem, false);
        child.Until([&] { return !child.Game().IsAwaitingAnswer(); });
        child.Type("");  // time was up before

        child.AwaitTask();
        auto& row = child.Rows()[2];
        CHECK(fmt::format("{} {} '{}' {} {}", row[Accurate].As<bool>(), row[IsUserCorrect].As<bool>(),
                          row[UserInput].Text(), row[ResponseType].Text(),
                          row[HasReplayed].As<bool>()) == "false false '' TimesUp false");
    }
}

TEST_CASE("kernel stands over kernel, whatever letters come before them") {
    KernelTest child("m4g06");
    auto& view = child.Find<m4g06_view>("view");
    // The kernels have unlike numbers of letters before them, four in Rück[w]eg and none in [W]eg,
    // so texts that were merely centred would not match.
    for (auto [marked, relative] :
         {std::pair{"Hun[d]", "Hun[d]e"}, {"B[äu]me", "B[au]m"}, {"Rück[w]eg", "[W]eg"}, {"Wal[d]rand", "Wäl[d]er"}}) {
        CAPTURE(marked);
        // Built by hand and given straight to the view, past the game and its word list.
        Word word{"item", 1, "item", SplitWordParts(marked), SplitWordParts(relative)};
        view.OnNewTask(word);
        TaskHandle feedback = view.Start(view.OnFeedback(true));
        child.Until([&] { return child.Find<CanvasGroup>("relative").Opacity() == 1; });
        float middle = child.Find("word box").Position().x;
        CHECK(child.MiddleOf("solution", word.word) == doctest::Approx(middle).epsilon(0.001));
        CHECK(child.MiddleOf("relative word", word.relative) == doctest::Approx(middle).epsilon(0.001));
        // Stopped before the next pair, so that the old feedback doesn't go on moving the same
        // texts.
        feedback.Stop();
    }
}

TEST_CASE("with its kernel in the middle, every word fits into the word box") {
    KernelTest child("m4g07");
    Text& field = *child.Find("word box").Child("solution")->Get<Text>();
    // Half of the box, less a margin of 30.
    float room = child.Find<Rectangle>("word box").Size().x / 2 - 30;
    for (auto [list, columns] :
         {std::pair{"m4g07", DataSet::Columns::Ocean}, {"m4g06", DataSet::Columns::TreasureMap}}) {
        DataSet set;
        set.Create(TxResource::Load<TextAsset>(std::string("txs/words/") + list)->text, columns);
        for (const Word& each : set.Words()) {
            // The middle of the kernel stands in the middle of the box, so half of the kernel and
            // the longer side share one half of it. The total width would tell too little: a word
            // with a long prefix and no suffix can be narrower than the box and still stick out.
            float longerSide = std::max(field.Measure(each.word.prefix).x, field.Measure(each.word.suffix).x);
            CHECK_MESSAGE(longerSide + field.Measure(each.word.stem).x / 2 < room, each.identifier);
        }
    }
}

TEST_CASE("wherever the tutorial of the ocean or the map is skipped, the first task stands alone") {
    for (std::string scene : {"m4g07", "m4g06"}) {
        KernelTest child(scene);
        CHECK(child.MarksOf("txs/sfx/games/" + scene + "_tutorial") == (scene == "m4g07" ? 11 : 16));
        // The moments at which the tutorial is broken off, from its very start to late in its
        // course.
        for (int seconds : {0, 1, 11, 23, 26, 29, 50}) {
            CAPTURE(scene);
            CAPTURE(seconds);
            child.Open(scene);
            child.Press("screen");
            child.Run(float(seconds));
            child.SkipTutorial();
            child.AwaitTask();
            child.Run(3);
            CHECK(child.Find<CanvasGroup>("word box").Opacity() == 1);
            CHECK(child.Find<CanvasGroup>("relative").Opacity() == 0);
            CHECK(child.Find<Text>("input").Words() == "");
            CHECK_FALSE(Scenes::Find("solution"));
            // Only the ocean has segments, which must not have moved yet. On the map, picture and
            // overlay have to be invisible; neither value is negative, so a sum of 0 means both.
            if (Scenes::Find("segments")) CHECK(child.Find("segments").Place().y == 0);
            else CHECK(child.Find<Sprite>("large map").Alpha() + child.Find<CanvasGroup>("overlay").Opacity() == 0);
            CHECK(child.log.find("Exception") == child.log.npos);
            // Leaves the scene, so that the next moment starts from a fresh one and not from the
            // game just played.
            Scenes::Load("ReadingParts");
            child.Frame(2);
        }
    }
}

TEST_CASE("the submarine dives one segment for a right answer, and none for a wrong one") {
    KernelTest child("m4g07");
    child.Run(3);
    child.SkipTutorial();
    Object& strip = child.Find("segments");
    REQUIRE(strip.Children().size() == 17);
    CHECK(strip.Child(4)->name.starts_with("[#04] Transition Level 1 -> Level 2 - "));
    int dives = 0;
    for (bool right : {true, false, true}) {
        child.AwaitTask();
        child.Type(right ? child.Game().ActiveWord().word.stem : "x");
        dives += right;
        // By the next task the dive is over, so the strip can be compared exactly.
        child.AwaitTask();
        // One segment is 1024 high: right, wrong, right gives 1024, 1024 and 2048.
        CHECK(strip.Place().y == 1024 * dives);
    }
    CHECK(child.Find<Character>("boat").ColourOf().r == doctest::Approx(236 / 255.));
}

TEST_CASE("the path of the treasure map leads to the next artefact, which comes to stand where the first one did") {
    ReadingTest child;
    // Opens the map from its template alone, without a game around it.
    child.Open("Parts", R"({ "template": "txs/treasure_map/Map" })");
    auto& map = child.Find<TreasureMap>("artefacts");
    map.GenerateMap(12);  // more than there are pictures
    map.ZoomIntoMap();
    // Positions mean something only when the zoom has ended.
    child.Until([&] { return map.IsZoomedIn(); });
    auto artefacts = map.object().AllBelow<Artefact>();
    REQUIRE(artefacts.size() == 12);
    // Read before the map moves: the second artefact has to arrive at exactly this place.
    Vec3 first = artefacts[0]->object().Position();
    map.GoToNextArtefact(1, 1);
    child.Run(2);
    CHECK(artefacts[1]->object().Position().x == doctest::Approx(first.x));
    CHECK(artefacts[1]->object().Position().y == doctest::Approx(first.y));
    CHECK(map.object().GetBelow<UILineRenderer>()->Dots().size() == 8);

    // A map that is made while the old one is zoomed out stays.
    map.ResetMap();
    child.Run(1);
    // The old map is still zooming out at this moment. Its clearing up must take the twelve old
    // artefacts and leave the two new ones.
    map.GenerateMap(2);
    child.Run(5);
    CHECK(map.object().AllBelow<Artefact>().size() == 2);
}
