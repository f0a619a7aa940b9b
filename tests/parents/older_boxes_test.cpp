/*
 * Opens message boxes in a running app, presses buttons on the current page and compares the page
 * name, the shared response and the log with what is expected. The page is looked up afresh for
 * every press, because a press may replace it or close the box. Two tests enter the developers'
 * scene first; the others open their boxes over the main menu.
 */
#include "../engine/troubles.h"
#include "app/scenes/scene_loader.h"
#include "app/texts/texts.h"
#include "engine/input/events.h"
#include "menu_test.h"
#include "parents/app_menu.h"
#include "parents/menu_buttons.h"
#include "parents/older_boxes/box_canvas.h"
#include "parents/older_boxes/parental_gate.h"

namespace {

struct BoxesTest : MenuTest {
    BoxesTest() : MenuTest(R"({"accepted": true, "children": [{"name": "Mia"}]})") {}

    void EnterBoxes() {
        TxSceneLoader& loader = TxSceneLoader::instance();
        // The loader must be idle before it is given new scenes, and idle again before a test
        // touches the new one. SceneEnded makes it move on to the list just filled.
        Until([&] { return !loader.IsInTransition(); });
        loader.PopulateScenes({"Boxes"});
        loader.SceneEnded();
        Until([&] { return Scenes::ActiveName() == "Boxes" && !loader.IsInTransition(); });
        Run(0.5f);
    }
    /// That of the newest box.
    static Object* Page() {
        auto boxes = Scenes::All<TxMessageBoxCanvas>();
        if (boxes.empty()) return nullptr;
        // A box holds several pages, and the interactable one is the page in use. While there is
        // none, or no box is open, the result is null.
        for (auto* page : boxes.back()->Need<VelmorMessageboxCanvas>().Panels())
            if (page->Group().interactable) return &page->object();
        return nullptr;
    }
    static std::string PageName() { return Page() ? Page()->name : "none"; }
    void Press(const char* button) {
        REQUIRE(Page());
        Page()->Child(button)->Need<Button>().Click();
        Run(1);
    }
    // The page must have an input field. The first half second gives a page that has just opened
    // time to become usable.
    void Send(const std::string& address) {
        Run(0.5f);
        Page()->GetBelow<InputField>()->Words(address);
        Press("buttons/on");
    }
    // All strokes go out before the next frame, so the app sees the keys as pressed or released
    // together.
    void Keys(void (*stroke)(Key), std::initializer_list<Key> all) {
        for (Key key : all) stroke(key);
        Frame(2);
    }
};

}  // namespace

TEST_CASE("every box opens from the developers' scene, with all its words") {
    BoxesTest app;
    app.EnterBoxes();
    Troubles errors(Troubles::IsErrorOrMissing);
    for (std::string list : {"boxes", "older boxes"}) {
        auto& choice = app.Find<DropDown>(list);
        for (int row = 0; row < int(choice.options.size()); row++) {
            if (choice.options[row].empty()) continue;
            CAPTURE(choice.options[row]);
            choice.Select(row);
            if (list == "older boxes") app.Find<Button>("show").Click();
            auto box = VelmorMessagebox::lastSpawnedMessageboxGameobject;
            CHECK(box);
            app.Run(0.2f);
            for (Text* text : Scenes::All<Text>()) CHECK(text->Words().find("text missing") == std::string::npos);
            if (box) DestroyNow(&box->object());
            // Emptied after each box, so that one box's errors aren't counted against the next.
            CHECK(std::exchange(errors.told, "") == "");
        }
    }
}

TEST_CASE("one box is open at a time, and its callers go on when it closes or lets them") {
    BoxesTest app;
    TaskHandle first = TxMessageBox::Show(TxMessageBox::AddChild::AddChildPossible);
    app.Run(0.5f);
    // A box asked for while another is open is refused: its task isn't running and the first page
    // stays.
    CHECK_FALSE(TxMessageBox::Show(TxMessageBox::ParentalGate::Lock).IsRunning());
    TxMessageBox::Show(TxMessageBox::EmailNew::Confirmation);
    CHECK(app.PageName() == "full");
    CHECK(TxMessageBox::Response == TxMessageBox::Positive);

    // The trigger releases the first caller while its box stays on the screen, and from then on a
    // new box is accepted.
    TxMessageBox::SetTrigger();
    app.Frame(2);
    CHECK_FALSE(first.IsRunning());
    CHECK(app.PageName() == "full");

    TaskHandle second = TxMessageBox::Show(TxMessageBox::RateUs::RateUs);
    CHECK(TxMessageBox::Response == TxMessageBox::NoResponse);
    app.Run(0.5f);
    CHECK(second.IsRunning());
    app.Press("close");
    CHECK_FALSE(second.IsRunning());
    CHECK(TxMessageBox::Response == TxMessageBox::Negative);
}

TEST_CASE("an address is saved, or the box says why not and keeps it") {
    BoxesTest app;
    app.Ask("PUT", "/test/account", {{"email", "taken@example.org"}});
    TxMessageBox::Show(TxMessageBox::EmailNew::Email);
    app.Send("no address");
    CHECK(app.PageName() == "address");

    app.Send("taken@example.org");
    CHECK(app.PageName() == "refused");
    app.Press("buttons/on");
    CHECK(app.Page()->GetBelow<InputField>()->Words() == "taken@example.org");

    // How long the app waits for a missing answer isn't fixed here, hence Until instead of a set
    // time.
    app.Ask("PUT", "/test/behaviour", {{"answer", "none"}});
    app.Send("home@example.org");
    app.Until([&] { return app.PageName() == "No Connection"; });
    // The empty list takes the failure back, so the same address goes through at the second try.
    app.Ask("PUT", "/test/behaviour", boost::json::array{});
    app.Press("buttons/on");

    app.Send("home@example.org");
    CHECK(app.PageName() == "confirmation");
    CHECK(app.Ask("GET", "/test/account/1").at("notification").at("email") == "home@example.org");
}

TEST_CASE("a sign-in by mail is complete only if its link was opened in time") {
    for (bool opens : {true, false}) {
        CAPTURE(opens);
        BoxesTest app;
        // The app is signed in as Mia's family and Ben belongs to another account, so the child's
        // name tells whose account is open at the end.
        app.Ask("PUT", "/test/account",
                boost::json::parse(R"({"email": "b@example.org", "children": [{"name": "Ben"}]})"));
        TxMessageBox::Show(TxMessageBox::MigrateAccount::EnterLogin);
        app.Send("b@example.org");
        CHECK(app.PageName() == "waiting");
        // Either the link is opened, or 3700 seconds pass, a little over an hour, and the waiting
        // page must give up.
        if (opens) app.Ask("PUT", "/test/mail");
        else App::GoAway(3700);
        app.Run(8);
        CHECK(app.PageName() == (opens ? "signed in" : "expired"));
        CHECK(Preferences().Has("LastLoginEmailUsed") == opens);
        CHECK(app.Child().name == (opens ? "Ben" : "Mia"));
    }
}

TEST_CASE("pages in the browser speak German with the app, and English with it in any other language") {
    BoxesTest app;
    AppMenu::instance().OnShowSettingsMenu();
    app.Run(1);
    app.Find("settings panel").Child("sheet/lines/about")->Need<Button>().Click();
    app.Run(1);
    // The line break marks the end of an address: without it, "/help/" would also be found in
    // "/help/?lang=en".
    struct {
        int language;
        std::string help, article, terms;
    } cases[] = {
        {1, "/help/\n", "/help/#email\n", "/terms/\n"},
        {4, "/help/?lang=en\n", "/help/?lang=en#email\n", "/terms/?lang=en\n"},
    };
    for (auto& each : cases) {
        CAPTURE(each.language);
        LocManTextManager::instance().currentLanguageIndex = each.language;
        app.log.clear();
        app.Click("help pages");
        CHECK(app.log.find(each.help) != std::string::npos);
        TxMessageBox::Show(TxMessageBox::FacebookEmail::FacebookMailQuestion);
        app.Run(0.5f);
        app.Press("buttons/what for");
        CHECK(app.log.find(each.article) != std::string::npos);
        TxSettingsMenuOpenAGB::OnClickOpenAGB();
        CHECK(app.log.find(each.terms) != std::string::npos);
        app.Press("close");
    }
    for (std::string page : {"/help?topic=1&lang=en#email", "/?lang=en#/help?topic=1"}) {
        CAPTURE(page);
        // Takes out "lang=en" with the sign before it, 8 characters: "/help?topic=1&lang=en#email"
        // becomes "/help?topic=1#email". Opening must put it back before the "#", after "&" if
        // there is a query already, else after "?". The app still has language 4 from the last
        // case.
        OpenWebPage(std::string(page).erase(page.find("lang=en") - 1, 8));
        CHECK(app.log.find(page) != std::string::npos);
    }
}

TEST_CASE("who leaves the form after the question is asked once more") {
    BoxesTest app;
    TxMessageBox::Show(TxMessageBox::FacebookEmail::FacebookMailQuestion);
    app.Run(0.5f);
    app.Press("buttons/by mail");
    REQUIRE(app.PageName() == "address");
    app.Press("close");
    REQUIRE(app.PageName() == "question");
    app.Press("close");
    CHECK(app.PageName() == "none");
}

TEST_CASE("both gates open for two locks held together, and not for one after the other") {
    BoxesTest app;
    app.EnterBoxes();
    for (auto [button, passed] : {std::pair("gate", "The gate was passed."), {"two locks", "Positive"}}) {
        app.log.clear();
        app.Click(button);
        // Keys 1 and 3 are the locks. Each is held here with key 2, so both get pressed, but not
        // together.
        for (Key key : {Key::Alpha1, Key::Alpha3}) {
            app.Keys(Input::KeyDown, {key, Key::Alpha2});
            app.Keys(Input::KeyUp, {key, Key::Alpha2});
        }
        app.Run(1);
        CHECK(app.log.find(passed) == std::string::npos);
        app.Keys(Input::KeyDown, {Key::Alpha3, Key::Alpha1});
        app.Keys(Input::KeyUp, {Key::Alpha3, Key::Alpha1});
        app.Run(1.5f);
        CHECK(app.log.find(passed) != std::string::npos);
        CHECK_FALSE(app.Find("close gate").IsActive());
    }
}
