/*
 * Runs the app for a school, where a box with a PIN field stands before the menu and a PIN selects
 * the child. Most tests type into that box, make the backend fail or change its data, and compare
 * the page shown with the selected child. The last two leave the door: one links a pupil to a
 * family at home, the other plays a game from the therapist's menu.
 */
#include "app/message_boxes/message_box.h"
#include "app/scenes/scene_loader.h"
#include "app/sound/voice.h"
#include "engine/drawing/text.h"
#include "engine/input/events.h"
#include "flow/game_catalogue.h"
#include "menu_test.h"
#include "parents/app_menu.h"
#include "parents/therapist_menu.h"

namespace {

// Ali and Twin share a PIN, and Ali's is stored with a space in front; the first child has none.
// The order counts: the first match wins, and tests reach children by index.
constexpr auto school =
    R"({"email": "a@school.example", "password": "chalk", "accepted": true, "settings": {"school": true},
    "children": [{"name": "None"},
                 {"name": "Ali", "pin": " 1111", "gold": 10, "gameSettings": {"ravolin": {"game1Level": 5}}},
                 {"name": "Twin", "pin": "1111"}, {"name": "Lena", "pin": "2222", "gold": 50}]})";

struct SchoolTest : MenuTest {
    SchoolTest() : MenuTest(school) {}

    std::string Page() const {
        for (auto* page : Scenes::All<VelmorMessageboxPanel>())
            if (page->Group().interactable) return page->object().name;
        return "closed";
    }
    void Enter(const std::string& field, const std::string& words, const std::string& button) {
        Find<InputField>(field).Words(words);
        // Two frames let the button take notice of the words before it is clicked.
        Frame(2);
        Click(button);
    }
    void GoToDoor() {
        // Jumps to the PIN page from whatever page the last step left, so one attempt doesn't
        // hinder the next. The box must be open.
        auto& box = *VelmorMessagebox::lastSpawnedMessageboxGameobject;
        box.OnShowPanel(Find<VelmorMessageboxPanel>("enter pin"));
    }
    void EnterPin(const std::string& pin) {
        GoToDoor();
        Enter("pin", pin, "pin done");
    }
    void BackendFails(const char* path) { Ask("PUT", "/test/behaviour", {{"path", path}, {"answer", 500}}); }
};

}  // namespace

TEST_CASE("a PIN finds the first child that has it, and tells a wrong one from one that couldn't be checked") {
    // Three characters aren't a whole PIN, so nothing happens and they stay. "1111 " finds Ali, as
    // spaces around a PIN don't count. Four blanks are wrong and don't select the child that has
    // no PIN.
    struct {
        std::string pin;
        bool isOffline;
        std::string page, child, left;
    } cases[] = {
        // typed, without the backend, then: page, who is selected, what stays typed
        {"111", false, "enter pin", "", "111"}, {"1111 ", false, "welcome", "Ali", ""},
        {"9999", false, "wrong pin", "", ""},   {"    ", false, "wrong pin", "", ""},
        {"2222", true, "welcome", "Lena", ""},  {"9999", true, "no connection", "", "9999"},
    };
    SchoolTest app;
    CHECK_FALSE(Scenes::Find("Ali"));
    CHECK_FALSE(Scenes::Find("hello"));
    for (auto& each : cases) {
        CAPTURE(each.pin);
        // The failure isn't taken back, so the offline cases must come last. Lena is known from
        // the list already loaded; 9999 isn't in it, and without the backend the app can't tell
        // whether it is wrong.
        if (each.isOffline) app.BackendFails("/prod_v5/subuser*");
        app.EnterPin(each.pin);
        CHECK(app.Page() == each.page);
        CHECK((Subusers::ActiveChild() ? Subusers::ActiveChild()->name : "") == each.child);
        CHECK(app.Find<InputField>("pin").Words() == each.left);
    }
    CHECK(app.Find("welcome").Child("coins")->Need<Text>().Words() == "Coins: 50");
}

TEST_CASE("a PIN is typed faster than frames come, into its field or without") {
    SchoolTest app;
    for (bool intoField : {true, false}) {
        CAPTURE(intoField);
        app.GoToDoor();
        app.Run(1);
        if (intoField) app.Do("tap pin");
        // Four digits and Return arrive without a frame between them, so nothing may rely on one
        // key per frame. In the second round the field wasn't tapped, yet the digits must reach
        // it.
        for (int i = 0; i < 4; i++) Input::KeyDown(Key::Alpha2), Input::TextTyped("2"), Input::KeyUp(Key::Alpha2);
        Input::KeyDown(Key::Return), Input::KeyUp(Key::Return);
        app.Run(1);
        CHECK(app.Page() == "welcome");
    }
}

TEST_CASE("a child that was welcomed, and taken out of its school in the night, begins no day") {
    SchoolTest app;
    app.EnterPin("2222");
    REQUIRE(app.Page() == "welcome");
    // From now on the backend's list lacks Lena, who is still selected in the app.
    app.Ask(
        "PUT", "/test/behaviour",
        boost::json::parse(
            R"({"path": "/prod_v5/subuser", "answer": {"success": true, "subusers": [{"id": 1, "name": "None"}]}})"));
    // 1801 seconds is one more than half an hour. Back from that, the app must notice the change,
    // drop her and show the PIN page again.
    App::GoAway(1801);
    app.Run(8);
    CHECK(app.Page() == "enter pin");
    CHECK_FALSE(Subusers::ActiveChild());
}

TEST_CASE("a place that is given on while the door stands open has its new PIN, and the former one greets who has it") {
    for (std::string second : {R"([])", R"({"answer": 500, "path": "/prod_v5/subuser", "skip": 1, "times": 1})",
                               R"({"answer": {"success": true}, "path": "/prod_v5/subuser", "skip": 1, "times": 1})"}) {
        CAPTURE(second);  // the answer to the second look, for what the first one lacked
        SchoolTest app;
        std::string ali = boost::json::serialize(app.account.at("children").at(1));
        // The backend gives Ali's place to Emil while the app still has the list from its start,
        // in which 1111 leads to Ali.
        app.Ask("PUT", "/test/child/" + ali, {{"name", "Emil"}, {"pin", "3333"}, {"gameSettings", ""}});
        app.Ask("PUT", "/test/behaviour", boost::json::parse(second));
        // 1111 must now pass over the former Ali and greet Twin, whatever the second look brings.
        for (auto [pin, name] : {std::pair<std::string, std::string>("1111", "Twin"), {"3333", "Emil"}}) {
            app.EnterPin(pin);
            REQUIRE(app.Page() == "welcome");
            CHECK(Subusers::ActiveChild()->name == name);
        }
    }
}

TEST_CASE("PINs work without the backend, too, after the access code was used") {
    SchoolTest app;
    // The access code goes into the same field as a PIN but leads to the therapist's menu. The
    // list of children must outlast that visit, since the backend fails afterwards.
    app.EnterPin(app.service.Setting("accessCode"));
    app.Until([] { return Scenes::ActiveName() == "TherapistMenu"; });
    app.Run(1);
    app.BackendFails("/prod_v5/subuser*");
    AppMenu::instance().OnMainMenu();
    app.Until([&] { return app.IsAtMenu() && !TxSceneLoader::instance().IsInTransition(); });
    app.Run(1);
    app.EnterPin("2222");
    CHECK(app.Page() == "welcome");
    REQUIRE(Subusers::ActiveChild());
    CHECK(Subusers::ActiveChild()->name == "Lena");
}

TEST_CASE("after its day each child is told its own coins, once") {
    SchoolTest app;
    auto comeBack = [&] {
        TxSceneLoader::instance().CancelScenesAndGoBackToMainMenu();
        app.Until([] { return !TxSceneLoader::instance().IsInTransition(); });
        app.Run(1);
    };
    // Ali has 10 coins and earns 35, which makes 45; Lena goes from 50 to 55. One child's earnings
    // must not show up in the other's sum.
    for (auto [pin, earns, total] : {std::tuple{"1111", 35, 45}, {"2222", 5, 55}}) {
        app.EnterPin(pin);
        app.Click("start the day");
        app.Until([] { return !TxSceneLoader::instance().IsInTransition(); });
        REQUIRE_FALSE(app.IsAtMenu());
        Subusers::ActiveChild()->gold += earns;
        comeBack();
        CHECK(app.Page() == "earned");
        CHECK(app.Find<Text>("new coins").Words() == fmt::format("Earned: {}", earns));
        CHECK(app.Find<Text>("all coins").Words() == fmt::format("In all: {}", total));
    }
    // Coming back with no day in between leaves nothing new to tell, so the PIN page is shown.
    comeBack();
    CHECK(app.Page() == "enter pin");
}

TEST_CASE("only the right password closes the PIN box; one that couldn't be checked stays typed") {
    SchoolTest app;
    CHECK_FALSE(Scenes::Find("tab"));  // the grown-ups' menu can't be reached here
    app.Click("I am the teacher");
    app.Enter("teacher's password", "sponge", "leave");
    CHECK(app.Page() == "teacher");
    CHECK(app.Find<InputField>("teacher's password").Words() == "");
    // A server error and a refusal with this error number both count as unchecked, unlike the
    // wrong password above, whose field is emptied.
    for (std::string failure : {"500", R"({"success": false, "errorId": [4]})"}) {
        CAPTURE(failure);
        app.Ask("PUT", "/test/behaviour", {{"path", "/prod_v5/*"}, {"answer", boost::json::parse(failure)}});
        app.Enter("teacher's password", "chalk", "leave");
        CHECK(app.Page() == "teacher");
        CHECK(app.Find<InputField>("teacher's password").Words() == "chalk");
    }
    app.Ask("PUT", "/test/behaviour", boost::json::array());
    // The password is still in the field, so a click is enough once the backend answers again.
    app.Click("leave");
    CHECK(app.Page() == "closed");
    CHECK(Scenes::Find("tab"));
    CHECK(app.log.find("chalk") == app.log.npos);
}

TEST_CASE("a child chooses its language at the school's door") {
    SchoolTest app;
    app.Click("other language");
    app.Click("ukrainian");
    app.Click("this language");
    CHECK(Preferences().Int("lang") == 4);
    CHECK(LocalizationManager::Language() == "UA");
    CHECK(app.Find("question").GetBelow<Text>()->Words() == "Який твій PIN-код?");
}

TEST_CASE("a school's code brings the child's card to its parents") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    // Index 3 is Lena, counted from 0.
    std::string code = app.Stored(app.Ask("PUT", "/test/account", boost::json::parse(school)), 3)
                           .at("connectCode")
                           .as_string()
                           .c_str();
    VelmorMsgBox::Show(VelmorMsgBox::SchoolCatchNewUsers);
    app.Run(1);
    auto type = [&](const std::string& words) {
        app.Find<InputField>("code").Words(words);
        app.Frame(2);
    };
    type("1234567");
    CHECK_FALSE(app.Find<Button>("connect").Works());
    // Eight characters make the button work, and a code that isn't the child's empties the field
    // and offers another try.
    type("12345678");
    app.Click("connect");
    CHECK(app.Find<InputField>("code").Words() == "");
    app.Click("once more");
    type(" " + code + " ");
    app.Click("connect");
    CHECK(app.Find("Lena").Child("sheet/school")->IsShown());
    CHECK_FALSE(app.Find("Mia").Child("sheet/school")->IsShown());
}

TEST_CASE("a therapist sees the child's level among those of the game, and the chosen one is stored") {
    // Only the level stored for the chosen game counts, not the 18 of another. A stored 30 marks
    // level 1, and a stored -3 marks level 3.
    struct {
        std::string edition, settings, game;
        int marked;
        std::string treasure;
    } cases[] = {
        {"math", R"({"ravolin": {"game12Level": 5}})", "Game_12", 5, "Treasure"},
        {"math", R"({"ravolin": {"game1Level": 18, "game12Level": 30}})", "Game_12", 1, "Treasure"},
        {"reading", R"({"sipuna": {"m4g05Level": -3}})", "m4g05", 3, "lega_treasure"},
    };
    for (auto& each : cases) {
        CAPTURE(each.settings);
        MenuTest app(R"({"settings": {"therapist": true}, "children": [{"name": "Tom", "gameSettings": )" +
                         each.settings + "}]}",
                     each.edition);
        app.Click("Tom");
        CHECK(app.Find("next game").Child("face")->Need<Sprite>().Alpha() == 1);
        app.Click(each.game);
        auto& game = *TxGames::GetTxGameDefinitionFromSceneName(each.game);
        CHECK(Scenes::First<TxTherapistMenu>()->GetChosenLevel() == each.marked);
        CHECK(Scenes::Find(fmt::format("level {}", game.maxLevel)));
        CHECK_FALSE(Scenes::Find(fmt::format("level {}", game.maxLevel + 1)));

        app.Find<Toggle>("level 2").Set(true);
        app.Click("play this");
        CHECK(game.GetLevelForUser() == 2);
        auto& loader = TxSceneLoader::instance();
        app.Until([&] { return !loader.IsInTransition(); });
        CHECK(Scenes::ActiveName() == each.game);
        // Ending the game must lead to the treasure scene of its edition.
        loader.SceneEnded();
        app.Until([&] { return !loader.IsInTransition(); });
        CHECK(Scenes::ActiveName() == each.treasure);
    }
}
