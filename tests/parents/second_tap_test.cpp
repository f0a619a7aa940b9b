/*
 * Taps the same pixels twice, after a short pause, on many screens, and checks that the second tap
 * sets off nothing new. A new app walks to the screen by a script, the spot is worked out once,
 * and listeners are hung on the other buttons and the toggles between the two taps. Whoever
 * answers adds its name to one string, which has to stay empty.
 */
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "menu_test.h"

namespace {

struct TwiceTest : MenuTest {
    using MenuTest::MenuTest;

    // Takes pixels and not an object, so the second tap lands on whatever has moved there since
    // the first.
    void TapAt(Vec2 pixels) {
        Input::PointerDown(0, pixels), Frame(4);
        Input::PointerUp(0, pixels), Frame();
    }
    /// From now on, also by those that can't be seen yet. To be tapped once more does a button no harm.
    void ListenToOthers(const Ref<Button>& tapped) {
        for (Button* button : Scenes::All<Button>(Hidden::Included))
            if (tapped != button) button->clicked.Add(button, [=, this] { answered += button->object().name + " "; });
        // Toggles get no exception as the tapped button does: one that the second tap changes is
        // noted in any case.
        for (Toggle* toggle : Scenes::All<Toggle>(Hidden::Included))
            toggle->changed.Add(toggle, [=, this](bool) { answered += toggle->object().name + " "; });
    }

    // Each name is followed by a blank, in the order of answering; empty means that nobody else
    // was reached.
    std::string answered;
};

}  // namespace

TEST_CASE("whoever taps everything twice does nothing that one tap wouldn't do") {
    constexpr auto home =
        R"({"email": "home@example.org", "accepted": true, "children": [{"name": "Mia", "gold": 100}]})";
    constexpr auto school =
        R"({"accepted": true, "settings": {"school": true}, "children": [{"name": "Lena", "pin": "2222"}]})";
    constexpr auto signIn = "hold tab\ntap settings\ntap sign in\ntap account's address\n";
    constexpr auto garden = "go CoinGame\ntap start\nsleep 5";
    struct {
        const char *edition, *family;
        std::string way;
        const char* tapped;  // what is seen there, or what it covers
    } cases[] = {
        {"math", home, "go Instructions\nwait grade_3\nsleep 1", "grade_3"},
        {"reading", home, "tap Mia\ntap ask me\nwait class_3\nsleep 1", "class_3"},
        {"reading", home, "tap Mia\ntap ask me\ntap class_3\nsleep 1", "class/buttons/next"},
        {"math", school, "type 2222", "pin done"},
        {"math", school, "type 9999", "pin done"},
        {"math", home, "tap pencil\nsleep 2", "done"},
        {"math", home, "hold tab\nsleep 1", "Mia"},
        {"math", home, "hold tab\ntap settings\ntap delete\nsleep 12", "delete it"},
        {"math", home, "go TherapistMenu\nwait levels\nhold tab\ntap in game/help\ntap a day\nsleep 1", "close topic"},
        {"math", home,
         signIn + std::string("type a@example.org\nservice {\"path\": \"/prod_v5/*\", \"answer\": \"none\"}\nsleep 1"),
         "ask"},
        {"math", home,
         R"(elsewhere {"email": "review@store.example", "password": "chalk", "accepted": true, "children": [{"name": "Tom"}]})" +
             std::string("\n") + signIn +
             "type review@store.example\ntap ask\ntap password\ntype chalk\ntap enter\nwait to the menu\nsleep 1",
         "to the menu"},
        {"math", home, "hold tab\ntap settings\nsleep 1", "settings panel/sheet/lines/language"},
        {"math", home, garden, "badges"},
        {"math", home, garden, "offer Plant 308"},
    };
    for (auto& each : cases)
        for (int between : {4, 12, 20}) {
            CAPTURE(each.way);
            CAPTURE(each.tapped);
            CAPTURE(between);
            TwiceTest app(each.family, each.edition);
            app.client().Subusers->SelectActive(0);
            app.Do(each.way);
            std::string name = each.tapped;
            // "class/buttons/next" is split at 5: "class" is sought in the scene, "buttons/next"
            // below it. Without a slash the whole name is sought.
            size_t slash = name.find('/');
            Object& top = app.Find(name.substr(0, slash));
            Vec2 place = Hand::MiddleOf(slash == name.npos ? top : *top.Child(name.substr(slash + 1)));
            // Has to be asked before the first tap, since afterwards another button may lie at
            // this place.
            Ref<Button> tapped = Input::Under(place)->Get<Button>();
            app.TapAt(place);
            app.Frame(between);
            // Listening from the start would note what the first tap sets off; listening before
            // the pause would miss buttons that come up during it.
            app.ListenToOthers(tapped);
            app.TapAt(place);
            app.Run(1);
            CHECK(app.answered == "");
        }
}
