/*
 * Checks the game in which the parts of a word are stars that a finger joins in one drag. Whole
 * games are left to the script; StarTest waits for words with prefix, stem and suffix and drags
 * over their stars, or hands finger events straight to the view. An answer is read from the next
 * row, whose response shows the order in which stars were joined. The remaining cases look at the
 * hand, the distance between stars and the signs that are won.
 */
#include "engine/input/events.h"
#include "games/reading/star_signs/star_signs.h"
#include "reading_test.h"

namespace {

enum { ItemLevel = column::Own, Word, Category, Response };

// The game reference must be set before NextLongWord is called.
struct StarTest : ReadingTest {
    Ref<m4g19> game;

    /// Waits for a word of three parts; others are answered.
    TaskItem NextLongWord() {
        // The loop's step waits for the row of the word just answered, so that the next turn
        // doesn't see the same word again.
        for (;; NextRow()) {
            game->GameTimeLeft(50);  // too little for a coaching
            Until([this] { return game->IsAwaitingAnswer(); });
            Frame(2);
            const TaskItem& item = game->CurrentItem();
            if (!item.wordPrefix.empty() && !item.wordSuffix.empty()) return item;
            Drag(item.wordPrefix.empty() ? "stem suffix" : "prefix stem");
        }
    }
    void Drag(const std::string& stars) {
        // "prefix stem" turns into "drag prefix -> ellipse -> stem", which leads the finger
        // through the middle between two stars.
        Do("drag " + Replace(stars, " ", " -> ellipse -> "));
        Frame(2);
    }
};

}  // namespace

TEST_CASE("a child joins stars to the end of the game") {
    ReadingTest child;
    CHECK(child.MarksOf("txs/sfx/games/m4g19_tutorial") == 14);
    for (auto [level, percent] : {std::pair{2, 100}, {7, 30}, {1, 30}}) {
        CAPTURE(level);
        child.OpenAt<m4g19>("m4g19", level);
        auto rows = child.PlayThrough(level, percent);
        std::string levels;
        // Eight item levels in a row make the string. Level 7 keeps just odd or even, so
        // "10101010" means that the two alternate, beginning with an odd one.
        for (size_t i = 1; i <= 8; i++)
            levels += level == 7 ? "01"[rows[i][ItemLevel].As<int>() % 2] : rows[i][ItemLevel].Text()[0];
        CHECK(levels == (level == 2 ? "12121222" : level == 7 ? "10101010" : "11111111"));
        CHECK((child.Mistakes("i_txs_wortstamm") > 0) == (percent < 100));
        CHECK(child.Count("Beispiel") == 1);
        CHECK(child.Count("Short Tutorial Trigger") == (level == 1 ? 2 : 1));
    }
    CHECK(child.StoredColumns() == "itemLevel;word;itemCategory;response");
}

TEST_CASE("only a drag over all stars is an answer") {
    StarTest child;
    child.game = &child.OpenAt<m4g19>("m4g19", 3);
    child.SkipToTask(*child.game);

    TaskItem item = child.NextLongWord();
    child.Drag("prefix stem");  // let go early
    CHECK(child.game->IsAwaitingAnswer());
    CHECK(child.game->View().GetWord() == "");
    // Coming back to a star already joined does no harm.
    child.Drag("prefix stem prefix suffix");
    CHECK(child.NextRow()[column::Accurate].As<bool>());

    item = child.NextLongWord();
    child.Drag("stem prefix suffix");
    // The parts stand in the order of the drag, not in that of the word.
    CHECK(child.NextRow()[Response].Text() == item.wordStem + item.wordPrefix + item.wordSuffix);

    // The clock runs out under the finger; another finger can't take over, but answers the next word.
    item = child.NextLongWord();
    auto& view = child.Find<m4g19_ui>("view");
    // The first number is the star, the second the finger. Finger 5 holds the prefix when finger 6
    // touches the suffix; lifting finger 6 must not end the word.
    view.PointerDown(0, 5);
    view.PointerDown(2, 6);
    view.PointerEntered(1);
    view.PointerEntered(2);
    view.PointerUp(6);
    MixedRow row = child.NextRow();
    // All three stars were joined, but finger 5 was still down, so the word counts as not answered
    // in time.
    CHECK(row[Response].Text() == "timeUp - " + LowerCase(item.word));
    CHECK(!row[column::Accurate].As<bool>());
    view.PointerUp(5);

    // The finger is lifted only when its star has gone out.
    item = child.NextLongWord();
    Hand::Work drag = Hand::Drag([&](Vec2& pixels) { return Hand::WhyNot(view.Star(0), pixels); },
                                 [&] { return Hand::MiddleOf(view.FieldCentre()); });
    // Each call of drag moves the finger one step on; this stops as soon as the first star is
    // joined.
    child.Until([&] { return drag().empty() || !view.GetWord().empty(); });
    // Here drag isn't called, so the finger stands still while time runs out and the star
    // disappears. The next wait finishes the movement.
    child.Until([&] { return !view.Star(0).IsShown(); });
    child.Until([&] { return drag().empty(); });
    CHECK(child.NextRow()[Response].Text() == "timeUp - " + item.wordPrefix);

    // A thumb rests on a star that the other hand has touched, too. That one answers the next word.
    child.NextLongWord();
    Vec2 star = Hand::MiddleOf(view.Star(0));
    Input::PointerDown(1, star), child.Frame();
    Input::PointerDown(0, star), child.Frame();
    Input::PointerUp(0, star);
    child.NextRow();
    child.NextLongWord();
    child.Drag("prefix stem suffix");
    CHECK(child.NextRow()[column::Accurate].As<bool>());
    // The thumb leaves after the other hand's answer has counted, so it was down through the whole
    // drag.
    Input::PointerUp(1, star), Input::PointerGone(1);

    child.NextLongWord();
    int words = child.Count("PlayClipSafe: item_");
    for (int i = 0; i < 2; i++) {
        child.game->OnClickWord();
        child.Run(1);
    }
    // Two taps on the word within a second bring one repetition.
    CHECK(child.Count("PlayClipSafe: item_") == words + 1);
    child.Drag("prefix stem suffix");
    CHECK(child.NextRow()[column::Accurate].As<bool>());
}

TEST_CASE("before the first task the hand points at the frame that is on its way, and no field of it is dark") {
    ReadingTest child;
    for (const char* screen : {"960x720", "1600x720"}) {
        CAPTURE(screen);
        child.Do("screen " + std::string(screen));
        auto& game = child.OpenAt<m4g19>("m4g19", 1);
        child.Find<m4g19_ui>("view").InitializeStars({"", "les", "en"}, "lesen", true);  // as the tutorial leaves it
        game.gameUi->HideHelp();
        child.Until([&] { return child.Find("tap anywhere").Child("screen")->IsShown(); });
        child.Run(1.1f);
        // Measured in the frame's own coordinates, so the same limits hold for both window shapes.
        Vec2 finger = child.Find<Rectangle>("word frame").FromScreen(Hand::MiddleOf(child.Find("hand")));
        CHECK(std::abs(finger.x) < 10);
        CHECK(std::abs(finger.y) < 150);
        for (const char* slot : {"prefix slot", "stem slot", "suffix slot"})
            CHECK_FALSE(child.Find(slot).Child("box/dark")->IsShown());
    }
}

TEST_CASE("stars keep their distance, and every number of them has two signs") {
    ReadingTest child;
    child.OpenAt<m4g19>("m4g19", 1);
    auto& view = child.Find<m4g19_ui>("view");
    for (int i = 0; i < 50; i++) {
        view.InitializeStars({"", "les", "en"}, "lesen", true);
        // The remainder closes the ring: stars 0 and 1, 1 and 2, 2 and 0.
        for (int star = 0; star < 3; star++)
            CHECK((view.Star(star).Place() - view.Star((star + 1) % 3).Place()).Length() >= 600);
    }
    // A stem of forty letters leaves too little room for the usual distance, and the last star
    // gets a fixed place.
    view.InitializeStars({"", std::string(40, 'm'), "en"}, "", true);
    CHECK(view.Star(2).Place() == Vec3(0, -350));

    for (int stars = 1; stars <= 12; stars++) {
        view.CollectStar();
        // Holding the figures keeps the first one alive, so a second can't be taken for it by
        // getting the same address.
        std::vector<std::shared_ptr<const Figure>> shown;
        for (int i = 0; i < 2; i++) {
            view.ToggleZodiacSign(true);
            shown.push_back(child.Find<Character>("animal").Shown());
            CHECK(child.Find<Character>("animal").IsPlaying("idle"));
            view.ToggleZodiacSign(false);
        }
        CHECK((shown[0] != shown[1]));
    }
    // Twelve were collected, but the count stops at ten.
    CHECK(view.StarsCollected() == 10);
}

TEST_CASE("wherever the tutorial of the star signs is skipped, the first task can be played") {
    ReadingTest child;
    for (int second = 0; second < 85; second += 3) {
        CAPTURE(second);
        CHECK(child.CanPlayAfterSkipAt<m4g19>("m4g19", second));
    }
}
