/*
 * Checks the pieces that the reading games share: drawing blocks of words by level, reading word
 * lists, the marks inside words, the sounds, and the keyboard together with the players that use
 * it. The cases for drawing and lists need no scene of their own and look for complaints in the
 * test's log. The last case builds a touch scene in which a player types and drags, while stars
 * note what the pointer does to them in one shared string.
 */
#include "../engine/interface/touch_test.h"
#include "engine/assets/assets.h"
#include "engine/storage/files.h"
#include "framework/player.h"
#include "framework/reading/draws.h"
#include "framework/reading/keyboard_modes.h"
#include "framework/reading/sounds.h"
#include "framework/reading/word_marks.h"
#include "game_test.h"
#include <set>

using namespace reading;

// The word is a running number and the level is the place in the list, from 1. So {9, 10, 0, 0, 2}
// gives "0" to "8" for level 1, "9" to "18" for level 2, and "19" and "20" for level 5.
static std::vector<TaskItem> Words(std::initializer_list<int> countOfEachLevel) {
    std::vector<TaskItem> items;
    int level = 0;
    for (int count : countOfEachLevel) {
        level++;
        for (int i = 0; i < count; i++) items.push_back({.word = std::to_string(items.size()), .itemLevel = level});
    }
    return items;
}

TEST_CASE("a block follows its spread from both ends, and uses all words before one comes again") {
    SceneTest test;
    auto items = Words({9, 10, 0, 0, 2});
    SpreadDraw draw;
    std::set<std::string> seen;
    for (int i = 1; i <= 30; i++) {
        std::string levels;
        std::set<std::string> words;
        for (const TaskItem& item : Interleave(draw.Draw(items, {{7, {2}}, {3, {1}}}), 10)) {
            levels += std::to_string(item.itemLevel);
            words.insert(item.word);
            seen.insert(item.word);
        }
        // Seven words of level 2 and three of level 1 take turns until the three are used up; the
        // rest of level 2 follows.
        CHECK(levels == "2121212222");
        CHECK(words.size() == 10);
        // By now level 1 has given 3 * 3 = 9 words, just as many as it has, and level 2 has given
        // 21 from its ten. All 19 must have been seen.
        if (i == 3) CHECK(seen.size() == 19);
    }
    CHECK(test.log == "");

    // Level 4 has no word, its neighbour too few.
    auto block = Interleave(draw.Draw(items, {{5, {4}}}), 10);
    // Five words are asked of level 4 and come from level 5, which has two, so some must repeat
    // within the block. That is logged and the block is still made; only a list without items
    // throws.
    CHECK(std::ranges::count(block, 5, &TaskItem::itemLevel) == 5);
    CHECK(test.log.find("CRASH!") != test.log.npos);
    CHECK_THROWS(draw.Draw({}, {{1, {1}}}));
}

TEST_CASE("faulty rows of a word list are told with their line, and the others are played") {
    SceneTest test;
    auto items = TaskItem::Read("word;itemLevel\r\nH[u]t;1\r\n\r\nE[i]s;one\r\nT[o]r\r\nUhr;2\r\nR[a]d;2", "list",
                                [](const TaskItem& item) { return GapsOf(item.word).empty() ? "no gap" : ""; });
    REQUIRE(items.size() == 2);
    CHECK(items[1].word == "R[a]d");
    for (const char* line : {"list line 4: 'one'", "list line 5: no cell", "list line 6: no gap"})
        CHECK(test.log.find(line) != test.log.npos);
}

TEST_CASE("marks in words") {
    // Square brackets take the first colour and round ones the second. Without a colour the
    // brackets go and their letters stay.
    CHECK(Marked("ko[mm](t)") == "kommt");
    CHECK(Marked("ko[mm](t)", "#1") == "ko<color=#1>mm</color>t");
    CHECK(Marked("ko[mm](t)", "#1", "#2") == "ko<color=#1>mm</color><color=#2>t</color>");
    CHECK(GapsOf("[Sch]lü[ss]el") == std::vector<std::string>{"Sch", "ss"});
}

TEST_CASE("all sounds that the reading games share are there") {
    GameTest child(TarnukAPI::TxProduct::Sipuna);
    // Runs from 0 to the clip named here, so a clip put behind it in the enum is not checked until
    // this end is moved.
    for (int clip = 0; clip <= int(Clips::shared_sfx_magic_select); clip++)
        CHECK(TxGameBaseAudioClips::GetClip(Clips(clip)));
    CHECK(WordClip("no such word"));
}

/// Writes one word, then draws a way over three stars.
class WritingPlayer : public Player {
    Task Play() override {
        co_await TapLetters("Größe");
        co_await TapKey("enter");
        // The order differs from that of the scene, so the notes can only come from the way asked
        // for. No star lies on the straight line between two others, so none is entered in
        // passing.
        std::vector<Ref<Object>> stars{Scenes::Find("A"), Scenes::Find("C"), Scenes::Find("B")};
        co_await DragAlong(stars);
        Rest();
    }
    SCENE_VALUES(WritingPlayer, Player)
};
COMPONENT(WritingPlayer)

class NotingStar : public Component, public PressHandler {
public:
    // Shared by all stars, so that one string keeps the order of events across them. It outlasts a
    // drag and must be emptied before the next one is checked.
    static inline std::string notes;

private:
    bool FillsRectangle() const override { return true; }
    void Pressed(const Press&) override { notes += "v"; }
    void PointerEntered(const Press&) override { notes += object().name; }
    void Released(const Press&) override { notes += "^"; }
    SCENE_VALUES(NotingStar, Component)
};
COMPONENT(NotingStar)

TEST_CASE("players tap letters and drag along several objects; a tutorial's key press types nothing") {
    TouchTest test(R"({ "objects": [] })");
    Assets::UseFolder(ProgramFolder() + "content");
    test.Load("writing", R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "answer", "Text": {} },
        { "name": "A", "at": [-500, 200], "Rectangle": { "size": [100, 100] }, "NotingStar": {} },
        { "name": "B", "at": [0, 600], "Rectangle": { "size": [100, 100] }, "NotingStar": {} },
        { "name": "C", "at": [500, 200], "Rectangle": { "size": [100, 100] }, "NotingStar": {} } ] },
        { "template": "tx/ui/Keyboard" }, { "name": "player", "WritingPlayer": {} } ] })");
    auto& keyboard = test.Find<QaKeyboard>("keyboard");
    auto& answer = test.Find<Text>("answer");
    int enters = 0;
    PrepareKeyboard(keyboard, QaKeyboardLayout::StandardWithoutNumber, 25);
    keyboard.OnAttachInputField(answer);
    keyboard.onEnterKeyPressed.Add(nullptr, [&] { enters++; });
    // Goes through the modes of a tutorial and ends with the one for typing. The checks below
    // expect no "a" in the answer and just the one enter of the player.
    for (auto mode :
         {KeyboardMode::Show, KeyboardMode::HighlightLetter, KeyboardMode::HighlightEnter, KeyboardMode::Active})
        ControlKeyboard(keyboard, mode, "a");
    test.Run(2);

    // Two letters are typed already when the player starts, and still the answer must end as
    // "Größe", with nothing doubled.
    for (const char* key : {"g", "r"}) test.Tap(key);  // before the player begins
    test.Find<Player>("player").Begin(100);
    test.Run(3);
    CHECK(answer.Words() == "Größe");
    CHECK(enters == 1);
    // Over A, pressed there, on over C to B, and released.
    CHECK(std::exchange(NotingStar::notes, "") == "AvCB^");

    ControlKeyboard(keyboard, KeyboardMode::Blocked);
    // With the keyboard blocked a drag over the stars still works, while the letter, delete and
    // return change nothing.
    test.Do("drag C -> A -> B");
    CHECK(NotingStar::notes == "CvAB^");
    for (const char* key : {"a", "delete", "return"}) test.Tap(key);
    CHECK(answer.Words() == "Größe");
    CHECK(enters == 1);

    // Underscores stand apart, and nothing else does.
    CHECK(answer.Measure("___").x > 3.3f * answer.Measure("_").x);
    CHECK(answer.Measure("a_a").x == doctest::Approx(answer.Measure("aa").x + answer.Measure("_").x));
}
