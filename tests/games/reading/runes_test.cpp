/*
 * Plays the game in which a compound is built from a first part, an optional connecting letter and
 * a second part. Two cases let the scripted player do whole games or first tasks; the rest open
 * the game through RuneTest and mostly tap runes and slots themselves. Several of them put a table
 * of their own on the field with SetupGameField, so that the words are known beforehand. Results
 * are read from the row that an answer leaves, or from the runes standing in the scene.
 */
#include "games/reading/runes/runes.h"
#include "reading_test.h"
#include <set>

namespace {

enum { Word = column::Own, ItemLevel, Response };

// Begin has to run before Touch, since it sets both references.
struct RuneTest : ReadingTest {
    Ref<m4g18> game;
    Ref<m4g18UI> view;

    void Begin(int level) {
        game = &OpenAt<m4g18>("m4g18", level);
        view = &Find<m4g18UI>("view");
        SkipToTask(*game);
    }
    /// A rune by its text, or a slot like "Pferd/middle"; as soon as the field allows.
    void Touch(const std::string& what) {
        // Waiting here lets a case list its taps without timing them.
        Until([this] { return view->WaitsForChild(); });
        std::vector<std::string> path = Split(what, '/');
        // "Pferd/middle" splits into Pferd and middle, and taps parts/middle of the open word that
        // begins with Pferd. Words are searched before runes, so a text without a slash that
        // equals a first part ends in at(1) throwing.
        for (auto& word : view->OpenWords())
            if (word->FirstPart() == path[0]) return Tap(word->object().name + "/parts/" + path.at(1));
        for (Rune* rune : Scenes::All<Rune>())
            if (rune->GetText() == what) return Tap(rune->object().name);
        FAIL("there is no ", what);
    }
};

}  // namespace

TEST_CASE("a child builds compounds to the end of the game") {
    ReadingTest child;
    CHECK(child.MarksOf("txs/sfx/games/m4g18_tutorial") == 8);
    CHECK(TxResource::Load<SoundClip>("txs/sfx/games/additional/m4g18_levelchange")->length < 10);
    // PlayThrough expects {1, 100} to climb, {4, 10} to fall below 4, and {1, 10} to end on level
    // 1.
    for (auto [level, percent] : {std::pair{1, 100}, {4, 10}, {1, 10}}) {
        CAPTURE(level);
        child.OpenAt<m4g18>("m4g18", level);
        auto rows = child.PlayThrough(level, percent);
        std::set<std::string> words;
        for (size_t i = 1; i <= 15; i++) words.insert(rows[i][Word].Text());
        CHECK(words.size() == 15);
        CHECK(rows[1][column::ResponseTime].As<int>() > 2000);
        // The count is compared with a bool: exactly one for {1, 100} and {4, 10}, none for {1,
        // 10}.
        CHECK(child.Count("PlayClipSafe: m4g18_levelchange") == (level > 1 || percent == 100));
    }
    CHECK(child.StoredColumns() == "task_word;task_itemLevel;response");
}

TEST_CASE("runes go into a word by taps") {
    // The response lists the parts as they went in, so "Wanne Bad/right Blick e" gives
    // "Wanne,Bad,e" and the needless tap on Blick leaves no trace. A wrong connecting letter ends
    // the task at once, as "n Pferd/middle" shows.
    struct {
        const char *taps, *word, *response;
        bool right;
    } cases[] = {
        {"e Pferd/middle Schwanz", "Pferdeschwanz", "e,Pferd,Schwanz", true},
        {"Wanne Bad/right Blick e", "Badewanne", "Wanne,Bad,e", true},                 // the word has its second part
        {"n Auge/right Blick Auge/middle Blick", "Augenblick", "n,Auge,Blick", true},  // a held rune stays held
        {"n Pferd/middle", "Pferdeschwanz", "n,Pferd", false},
        {"Schwanz Pferd/right n", "Pferdeschwanz", "Schwanz,Pferd,n", false},
        {"Tür Auto/right", "Autotür", "Tür,Auto", true},  // it needs no connecting letter
    };
    // The letter that one word needs is the distractor of another: e is right for Pferd and wrong
    // for Auge. Autotür has neither.
    auto field = TaskItem::Read("word;syllables;wordPrefix;distractorWords;itemAudio\n"
                                "Pferdeschwanz;Pferd,Schwanz;e;n;hase\nAugenblick;Auge,Blick;n;e;hase\n"
                                "Badewanne;Bad,Wanne;e;n;hase\nAutotür;Auto,Tür;;;hase");
    RuneTest child;
    child.Begin(3);
    for (auto& each : cases) {
        CAPTURE(each.taps);
        child.Until([&] { return child.view->WaitsForChild(); });
        child.view->SetupGameField(field);
        for (const std::string& tap : Split(each.taps, ' ')) child.Touch(tap);
        MixedRow row = child.NextRow();
        CHECK(row[Word].Text() == each.word);
        CHECK(row[Response].Text() == each.response);
        CHECK(row[column::Accurate].As<bool>() == each.right);
    }
}

TEST_CASE("a connecting letter's place doesn't tell to which second part it belongs") {
    RuneTest child;
    child.Begin(2);
    auto left = [](Rune* rune) { return rune->object().Position().x; };
    // With three letters and three parts in independent order, the leftmost of each belong
    // together once in three fields. 200 / 3 is 66 in integers, and the tolerance accepts 46 to
    // 94.
    int together = 0, fields = 200;
    for (int i = 0; i < fields; i++) {
        child.view->SetupGameField(TaskItem::Read("word;syllables;wordPrefix;distractorWords\n"
                                                  "Pferdeschwanz;Pferd,Schwanz;e;n\nAugenblick;Auge,Blick;n;e\n"
                                                  "Glückspilz;Glück,Pilz;s;e"));
        std::vector<Rune*> letters, parts;
        for (Rune* rune : Scenes::All<Rune>()) (rune->isConnectingWord ? letters : parts).push_back(rune);
        for (auto* row : {&letters, &parts}) std::ranges::sort(*row, {}, left);
        together += letters[0]->wordId == parts[0]->wordId;
    }
    CHECK(together == doctest::Approx(fields / 3).epsilon(0.3));
}

TEST_CASE("the field takes no touches while the connecting letter is explained") {
    RuneTest child;
    child.Begin(1);
    TxsBlockController::instance->SetLevelAndReset(1);
    child.Find<Player>("Script").Begin(100);
    child.Until([&] { return child.Count("PlayClipSafe: m4g18_levelchange") > 0; });
    // Nine seconds lead far into the clip, which the first case holds below ten.
    child.Run(9);
    child.Tap("part 1");
    // A tap that was taken would leave a rune held, waiting for its slot.
    CHECK(!child.view->selection.waitingToSet);
    CHECK(child.NextRow()[ItemLevel].As<int>() == 2);
}

TEST_CASE("a player completes what somebody has begun") {
    RuneTest child;
    child.Begin(2);
    WordSlot& word = *child.view->OpenWords().back();
    child.Touch(child.view->SecondPartOf(word)->GetText());
    child.Touch(word.FirstPart() + "/right");
    // The player starts once the second part sits in its slot, and must add just the connecting
    // letter.
    child.Until([&] { return word.rightPartWasSet; });
    child.Find<Player>("Script").Begin(100);
    MixedRow row = child.NextRow();
    CHECK(row[Word].Text() == word.currentItem.word);
    CHECK(row[column::Accurate].As<bool>());

    child.Find<Player>("Script").Rest();
    // This time a letter is picked up but not placed, so the player begins with a rune already
    // held.
    child.Touch(child.view->ConnectingLetterOf(*child.view->OpenWords().back())->GetText());
    child.Find<Player>("Script").Begin(100);
    CHECK(child.NextRow()[column::Accurate].As<bool>());
}

TEST_CASE("the longest runes of each group fit on the carpet, and into their slots") {
    RuneTest child;
    child.Begin(1);
    std::map<int, std::vector<TaskItem>> groups;
    for (const TaskItem& item : TaskItem::Read(TxResource::Load<TextAsset>("txs/words/m4g18")->text))
        groups[item.wordGroup].push_back(item);
    for (auto& [number, items] : groups) {
        CAPTURE(number);
        // Longest second part first, so that the resize below keeps the five hardest to fit.
        std::ranges::sort(items, std::greater(), [](const TaskItem& item) { return Length(item.syllables[1]); });
        items.resize(std::min<size_t>(items.size(), 5));
        child.view->SetupGameField(items);
        child.Frame();
        CHECK(child.Find<Layout>("second parts").Preferred().y <= 365);
        for (auto& word : child.view->OpenWords()) {
            auto width = [](Object& object) { return object.Need<Rectangle>().Size().x; };
            CHECK(width(child.view->SecondPartOf(*word)->object()) <= width(word->Right()));
            CHECK(word->object().GetBelow<Layout>()->Preferred().x < width(word->object()));
        }
    }
}

TEST_CASE("wherever the tutorial of the runes is skipped, the first task can be played") {
    ReadingTest child;
    // Each round opens the game anew and skips two seconds later, from 0 to 78.
    for (int second = 0; second < 80; second += 2) {
        CAPTURE(second);
        CHECK(child.CanPlayAfterSkipAt<m4g18>("m4g18", second));
    }
}
