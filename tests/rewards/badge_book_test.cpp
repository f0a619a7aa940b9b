/*
 * Opens the badge album from the child's card in the main menu, and the box in which a new badge
 * is picked, mostly by touches. The fixture starts the app with a given list of badges, and
 * OpenBook goes from the menu to the album. Leaves turn and cards fly over time, so the waits
 * between touch and check are part of what is tested. A swipe is told by the album's flip count, a
 * picked card by the copy on its own canvas.
 */
#include "../parents/menu_test.h"
#include "app/scenes/scene_loader.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "engine/drawing/screen.h"
#include "engine/input/events.h"
#include "rewards/badges/badge_book.h"
#include "rewards/badges/badge_reward.h"

namespace {

/// Mia with her badges, in the main menu.
struct BadgeTest : MenuTest {
    // The badges are pasted into the account as they are, so they have to be a JSON array, "[]"
    // for none.
    explicit BadgeTest(const std::string& badges, const std::string& edition = "math")
        : MenuTest(R"({"accepted": true, "children": [{"name": "Mia", "badgeList": )" + badges + "}]}", edition) {
        // Index 1 is German here, as the headings of the book show. The base class has already
        // built the menu by now.
        LocManTextManager::instance().currentLanguageIndex = 1;
        Run(1.5f);  // her flag unrolls
    }
    void OpenBook() {
        Do("tap Mia/flag");
        Until([] { return Scenes::ActiveName() == "BadgeBook"; });
    }
    /// Sideways by so many pixels, from the middle of an object.
    void Swipe(const std::string& over, float way) {
        Vec2 from = Hand::MiddleOf(Find(over)), to = from + Vec2{way, 0};
        // The first function says where the finger goes down and reports no hindrance by an empty
        // string, the second where it is to go.
        auto finger = Hand::Drag(
            [=](Vec2& pixels) {
                pixels = from;
                return std::string();
            },
            [=] { return to; });
        // Each call moves the finger on; an empty answer means that it has arrived.
        Until([&] { return finger().empty(); });
        Run(1);
    }
    // Looks the card up anew, since the menu is built again after a visit to the book.
    Object& OnCard(const char* path) { return *Find("Mia").Child(path); }
    Book& Album() { return Find<Book>("album"); }
    std::string Heading() { return Find<Text>("heading").Words(); }
};

}  // namespace

TEST_CASE("a new badge sparkles on the child's card until the book was opened, which turns to it") {
    for (std::string edition : {"math", "reading"}) {
        CAPTURE(edition);
        // The newest isn't simply the last of the list: the book turns to the page of 25, the
        // highest number, though 3 stands behind it.
        BadgeTest app("[25, 3]", edition);
        CHECK(app.OnCard("flag/new").IsActive());
        CHECK(app.OnCard("flag/place/badge").Need<Sprite>().PictureName() == "badge_8");
        CHECK(app.OnCard("sheet/badge").Need<Text>().Words() == "Pling the genie");

        app.OpenBook();
        // The book first rests on its cover with the child's name; 2.7 seconds after opening it
        // has turned to the badge.
        app.Run(0.9f);
        CHECK(app.Album().Flip() == 0);
        CHECK(app.Heading() == "Das Album von Mia");
        app.Run(1.8f);
        CHECK(app.Album().Flip() == 9);
        CHECK(app.Heading() == "Zauberwesen");
        CHECK(app.Find<Sprite>("25").PictureName() == "25");
        CHECK(app.Find("25").IsActive());
        CHECK_FALSE(app.Find("24").IsActive());  // on another page
        // 35 is on the page that is open but not earned yet: the object is there, only its picture
        // isn't drawn, and a star fills the place.
        CHECK_FALSE(app.Find<Sprite>("35").drawn);
        CHECK(app.Find("35").Parent()->Child("empty star")->IsActive());

        app.Do("tap header");
        CHECK(LocalizationManager::IsPlaying());
        app.Do("tap Close Button\nwait Mia");
        app.Run(1);
        CHECK_FALSE(app.OnCard("flag/new").IsActive());
    }
}

TEST_CASE("swipes turn one leaf, and never past the ends") {
    BadgeTest app("[]");
    app.OpenBook();
    app.Run(3);
    // To the left is onward. 45 pixels are too few and 60 enough, while 200 still turn a single
    // leaf. The last row opens at 13, past the end, and the album stays at 12.
    struct {
        int from;
        float way;
        int to;
    } cases[] = {{0, 200, 0}, {0, -200, 1}, {5, -45, 5}, {5, -60, 6}, {5, 60, 4}, {13, -200, 12}};
    CHECK(app.Album().Flip() == 0);
    for (auto& c : cases) {
        CAPTURE(c.from);
        CAPTURE(c.way);
        app.Album().OpenAt(c.from);
        app.Swipe("album", c.way);
        CHECK(app.Album().Flip() == c.to);
    }

    // All within one frame, while a palm rests, and another finger swipes along.
    app.Album().OpenAt(5);
    Vec2 from = Hand::MiddleOf(app.Find("album")), to = from - Vec2{100, 0};
    // The palm stays down during both swipes and must neither block them nor count as one.
    Input::PointerDown(2, {5, 5});
    app.Run(1);
    // Both fingers make the same whole swipe before the app gets a frame, and yet the album goes
    // from 5 to 6 and not to 7.
    for (int finger : {0, 1}) {
        Input::PointerDown(finger, from), Input::PointerMoved(finger, to), Input::PointerUp(finger, to);
        Input::PointerGone(finger);
    }
    app.Run(1);
    CHECK(app.Album().Flip() == 6);
    // The palm has to be lifted before the script goes on tapping.
    Input::PointerUp(2, {5, 5}), Input::PointerGone(2);
    app.Do("tap bookmark 3\nsleep 1");
    CHECK(app.Heading() == "Zauberstäbe");
}

TEST_CASE("an earned card comes up on a tap, not on a swipe, and goes back to its place") {
    BadgeTest app("[60]");
    app.OpenBook();
    app.Run(4);
    // The finger starts on a card of the last page, so no leaf can turn; the card must not take
    // the swipe for a tap either.
    app.Swipe("60", -55);
    CHECK(app.Album().Page() == 12);
    CHECK_FALSE(Scenes::Find("Background Fader"));

    // Only 60 is in the list, yet 12 can be picked as well: lower numbers count as earned.
    app.Do("tap 12\nsleep 1.1");
    // While a card is up, it is found under its name on a canvas of its own, in the middle and at
    // four fifths of the height. Its place in the book stays blank.
    Rect large = app.Find("Card Canvas").Child("12")->Need<Rectangle>().Bounds();
    CHECK(large.height == doctest::Approx(0.8f * app.Find<Canvas>("Card Canvas").Size().y));
    CHECK(large.Centre().Length() < 0.01f);
    CHECK_FALSE(app.Find<Sprite>("12").drawn);

    Vec2 edge{Screen::Size().x - 5, 5};
    Input::PointerDown(1, edge);  // the next touch would send it back, but a thumb that stays is none
    app.Run(1.1f);
    CHECK_FALSE(app.Find("Card Canvas").Child("12"));
    // The thumb is still down from before. As it isn't a new touch, this card stays up.
    app.Do("tap 12\nsleep 2");
    CHECK(app.Find("Card Canvas").Child("12"));
    Input::PointerUp(1, edge), Input::PointerGone(1);

    Sprite& closePicture = *app.Find("Close Button").GetBelow<Sprite>();
    CHECK_FALSE(closePicture.drawn);
    // The button isn't drawn while a card is up, but its place can still be touched. That only
    // sends the card back; the book must stay open.
    Vec2 closeButton = Hand::MiddleOf(app.Find("Close Button"));
    Input::PointerDown(0, closeButton);
    app.Frame(2);
    Input::PointerUp(0, closeButton);
    app.Run(1.1f);
    REQUIRE(Scenes::ActiveName() == "BadgeBook");
    CHECK_FALSE(app.Find("Card Canvas").Child("12"));
    CHECK(app.Find<Sprite>("12").drawn);
    CHECK(closePicture.drawn);
}

TEST_CASE("whichever card is picked from the box turns into the newest badge, once") {
    for (int language : {1, 2}) {
        CAPTURE(language);
        BadgeTest app("[5, 1, 2]");
        LocManTextManager::instance().currentLanguageIndex = language;
        app.client().Subusers->SelectActive(0);
        // One past the highest number, 5, and not past the last in the list.
        CHECK(TxBadgeBook::AddBadgeBasedOnUsualProgress(app.Child()) == 6);
        TxBadgeReward::Show();
        TxBadgeReward::Show();
        auto boxes = Scenes::All<TxBadgeReward>();
        // A second Show while the box is open adds none. The rest goes through boxes[0], so the
        // test can't go on without it.
        REQUIRE(boxes.size() == 1);
        CHECK_FALSE(Scenes::Find("turn"));

        app.Do("sleep 1\ntap card 1\ntap card 3\nsleep 0.6");
        CHECK(app.Find("card 1").LocalPosition().y == 0);
        // A picked card is raised by 40, and the one picked before sinks back to 0.
        CHECK(app.Find("card 3").LocalPosition().y == 40);
        boxes[0]->RotateCard();
        app.Run(0.5f);
        // Comes in the middle of the turn, when the choice is made: neither another card nor a
        // second turn may change anything.
        boxes[0]->SelectCard(0);
        boxes[0]->RotateCard();
        // With the half second before, this is 3.9 seconds into the turn; the way out appears by
        // 4.1.
        app.Run(3.4f);
        Object& close = *boxes[0]->object().Child("close");
        CHECK_FALSE(close.IsShown());
        app.Run(0.2f);
        CHECK(close.IsShown());
        CHECK(LocalizationManager::IsPlaying() == (language == 1));

        Object& card = *boxes[0]->object().Child("card 3");
        // Two full rounds. Had the second call counted, the angle would be another.
        CHECK(card.LocalAngles().y == doctest::Approx(720));
        CHECK(card.Child(0)->Need<Sprite>().PictureName() == "6");
        CHECK(card.GetBelow<Text>()->Words() == (language == 1 ? "Drache Fips     " : "Fips the dragon     "));
        close.Need<Button>().Click();
        CHECK(TxSceneLoader::instance().IsInTransition());
    }
}
