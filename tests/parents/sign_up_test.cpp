/*
 * Leads parents through their message boxes: greeting, address, terms, another child, the question
 * after a story and the day they play themselves. The fixture keeps the task and the canvas of the
 * box opened last, and its helpers read and click on whichever page of that box is fully visible.
 * Take or Show therefore has to come before them. The test service can be told to fail a number of
 * times, and what it has stored in the end is compared with what was entered.
 */
#include "app/message_boxes/message_box.h"
#include "app/message_boxes/tx_message_box.h"
#include "app/scenes/scene_loader.h"
#include "app/sound/voice.h"
#include "backend/transport/client.h"
#include "engine/drawing/text.h"
#include "menu_test.h"
#include "parents/page_view.h"
#include "parents/parental_info_scene.h"
#include "story/story_scene.h"

namespace {

/// Parents and their boxes.
struct ParentsTest : MenuTest {
    using MenuTest::MenuTest;

    void Show(VelmorMsgBox::TobixMessageboxes which) { Take(VelmorMsgBox::Show(which)); }
    // The box is opened while the argument is evaluated, so the static already points to it here.
    // It is read before any time passes, because a later box would take its place there.
    void Take(TaskHandle opened) {
        shown = opened;
        box = VelmorMessagebox::lastSpawnedMessageboxGameobject;
        Run(1);
    }
    /// The page that is seen.
    Object& Page() {
        // Pages fade into each other, and one that is still fading doesn't count.
        for (auto* page : box->Panels())
            if (page->Group().Opacity() == 1) return page->object();
        // Between two pages none may be at full opacity. Until then just compares another name and
        // goes on waiting, instead of failing.
        return box->object();
    }
    std::string Words(const char* part) { return Page().Child(part)->Need<Text>().Words(); }
    void Until(const std::string& page) {
        // The page is looked up anew at each attempt. The base class has to be named, since this
        // Until hides the one it calls.
        MenuTest::Until([&] { return Page().name == page; });
    }
    // Within this struct the name now means the method, so the type is written ::Button below.
    Button& Button(const std::string& name) {
        for (auto* button : Page().AllBelow<::Button>())
            if (button->object().name == name) return *button;
        // FAIL leaves the test case, so the throw after it isn't reached; it only stands in for a
        // return value.
        FAIL("there is no button '", name, "'");
        throw;
    }
    bool Works(const char* button) { return Button(button).Works(); }
    void Click(const char* button) {
        Button(button).Click();
        Run(1);
    }
    // Asks the service each time, so it tells what was really saved and not what the app believes.
    boost::json::value Stored() { return Ask("GET", "/test/account/" + std::to_string(account.at("id").as_int64())); }

    // Runs as long as the box waits for an answer, and is over once it has closed.
    TaskHandle shown;
    // Becomes empty when the canvas is destroyed, which is how a test can tell that the box is
    // gone.
    Ref<VelmorMessageboxCanvas> box;
};

}  // namespace

TEST_CASE("the greeting tells its page, and whose account this is") {
    ParentsTest app("{}");
    // This box comes up by itself for an account with nothing in it, so it is taken from the
    // static and not through Show.
    Object& greeting = *VelmorMessagebox::lastSpawnedMessageboxGameobject->object().Child("page");
    auto isSeen = [&](const std::string& arrow) {
        return greeting.Child("arrows/" + arrow + "/face")->Need<Sprite>().Alpha() > 0;
    };
    auto page = [&] {
        auto dots = greeting.Child("dots")->AllBelow<SwipeDot>();
        CHECK(dots.size() == 4);
        // The index of the first dot that is fully lit. If none is, for instance in the middle of
        // a fade, this gives 4, which no check below accepts.
        return std::ranges::find_if(
                   dots, [](auto* dot) { return dot->object().Child("on")->template Need<Sprite>().Alpha() == 1; }) -
               dots.begin();
    };
    CHECK(greeting.Child("version")->Need<Text>().Words().ends_with(std::to_string(app.account.at("id").as_int64())));
    CHECK(page() == 0);
    CHECK_FALSE(isSeen("former"));
    for (int turns = 0; turns < 3; turns++) {
        greeting.Child("arrows/next")->Need<Button>().Click();
        app.Run(1);
    }
    CHECK(page() == 3);
    CHECK(isSeen("former"));
    CHECK_FALSE(isSeen("next"));
}

TEST_CASE("an address is saved once it can be right; one that others have, or that got lost, is asked for again") {
    ParentsTest app("{}");
    // Gives the address to somebody else first, so that the service has a reason to refuse it.
    app.Ask("PUT", "/test/account", {{"email", "taken@home.example"}});
    app.Show(VelmorMsgBox::PreKidEmailResults);
    auto& field = app.Find<InputField>("field");
    CHECK_FALSE(app.Works("save"));
    // An at sign alone isn't enough: the button stays off until the part behind it has an ending,
    // as in home.example.
    field.Words("mia@home");
    CHECK_FALSE(app.Works("save"));

    field.Words("taken@home.example");
    app.Click("save");
    app.Until("error");
    CHECK(app.Words("words").find("taken@home.example") == 0);
    app.Click("sign in instead");
    CHECK(app.Find<InputField>("account's address").Words() == "taken@home.example");
    CHECK(app.Find<::Button>("ask").Works());
    // The static now points to the box for signing in, while app.box is still the first one,
    // waiting underneath with its error page.
    VelmorMessagebox::lastSpawnedMessageboxGameobject->OnEndMessageBoxInstant();
    app.Run(1);
    app.Click("again");
    // After a refused address saving stays off until something else is typed. After a mere failure
    // of the service, further down, it works at once.
    CHECK_FALSE(app.Works("save"));

    // The blanks around it must be gone in what is stored.
    field.Words(" mia@home.example ");
    app.Find<Toggle>("news").Set(true);
    // Has to be set before saving, because the language is stored along with the address.
    LocalizationManager::SetLanguage("EN");
    // Fails exactly once, so the first save leads to the error page and the second gets through.
    app.Ask("PUT", "/test/behaviour", {{"path", "/prod_v5/user"}, {"answer", 500}, {"times", 1}});
    app.Click("save");
    app.Until("error");
    app.Click("again");
    app.Click("save");  // what was typed is still there
    app.Until("saved");
    CHECK(app.Words("words").find("mia@home.example") == 0);
    auto stored = app.Stored().at("notification");
    CHECK(stored.at("email") == "mia@home.example");
    CHECK(stored.at("news") == true);
    CHECK(stored.at("emailLanguage") == "EN");
}

TEST_CASE("who has left an address before isn't asked again") {
    {
        // The braces end this app before the next one is built. Here the address is known but
        // there is no child yet, so the box skips the question and hands over to the child.
        ParentsTest greeting(R"({"email": "mia@home.example"})");
        greeting.Show(VelmorMsgBox::PreKidEmailResults);
        CHECK(greeting.Page().name == "child's turn");
        greeting.Click("hand over");
        greeting.MenuTest::Until([&] { return Scenes::ActiveName() == "CS_KidCreate"; });
    }
    ParentsTest menu(R"({"email": "mia@home.example", "accepted": true, "children": [{"name": "Mia"}]})");
    menu.Show(VelmorMsgBox::PreKidEmailResults);
    // With an address and a child there is nothing left to do: the box is over at once and counts
    // as answered with Ok.
    CHECK_FALSE(menu.shown.IsRunning());
    CHECK(VelmorMessagebox::response == VelmorMessagebox::Ok);
}

TEST_CASE("terms are accepted with both ticks; when that fails, it can be tried again or put off") {
    ParentsTest app(R"({"email": "mia@home.example"})");
    app.Show(VelmorMsgBox::AcceptAgbs);
    app.Find<Toggle>("agree").Set(true);
    CHECK_FALSE(app.Works("accept"));
    app.Find<Toggle>("privacy").Set(true);
    // Only accepting fails, and only once; other requests are answered as usual.
    app.Ask("PUT", "/test/behaviour", {{"path", "/prod_v5/user/accept"}, {"answer", 500}, {"times", 1}});
    app.Click("accept");
    app.Until("error");
    app.Click("back to terms");
    // The toggles aren't set again, so both ticks must have outlived the way to the error page and
    // back.
    app.Click("accept");
    app.MenuTest::Until([&] { return !app.shown.IsRunning(); });
    CHECK(app.Stored().at("accepted") == true);
}

TEST_CASE("there is room for another child as long as the account has less than it may have; a school's don't count") {
    // With room for two, one child leaves a place and two fill it; the same two in a school still
    // leave room.
    struct {
        std::string family, page;
    } cases[] = {
        {R"({"settings": {"maxSubuserCount": 2}, "children": [{"name": "Ada"}]})", "possible"},
        {R"({"settings": {"maxSubuserCount": 2}, "children": [{"name": "Ada"}, {"name": "Bo"}]})", "full"},
        {R"({"settings": {"maxSubuserCount": 2, "school": true}, "children": [{"name": "Ada"}, {"name": "Bo"}]})",
         "possible"},
    };
    for (auto& each : cases) {
        CAPTURE(each.family);
        ParentsTest app(each.family);
        app.Show(VelmorMsgBox::AddChild);
        CHECK(app.Page().name == each.page);
    }
}

TEST_CASE("after a day's story parents are asked for their address, unless the account has one or they only look") {
    struct {
        std::string family, scene;
        bool parents, asked;
    } cases[] = {
        {R"({"children": [{"name": "Mia"}]})", "CS_01_Out", false, true},
        {R"({"children": [{"name": "Mia"}]})", "CS_01_Out", true, false},
        {R"({"children": [{"name": "Mia"}]})", "CS_01_In", false, false},
        {R"({"email": "mia@home.example", "children": [{"name": "Mia"}]})", "CS_01_Out", false, false},
    };
    for (auto& each : cases) {
        CAPTURE(each.family);
        ParentsTest app(each.family);
        app.client().Subusers->SelectActive(0);
        app.Load(each.scene, "{}");
        // Set after loading and before the end of the story, since that is when it is decided
        // whether to ask.
        TarnukAPI::Instance().isParentDemo = each.parents;
        StoryScene::instance().End(StoryScene::Played);
        // Put back at once, so that this shared flag doesn't reach into what follows.
        TarnukAPI::Instance().isParentDemo = false;
        app.Run(0.5f);
        // Either the question is open or the next scene is already on its way; while parents are
        // asked, the story waits for "go on".
        CHECK(TxSceneLoader::instance().IsInTransition() != each.asked);
        if (!each.asked) continue;
        CHECK(app.Child().TobixStoryData.GetLastPickedStoryProgress().currentDay ==
              2);  // whatever happens to the question
        app.MenuTest::Click("go on");
        CHECK(TxSceneLoader::instance().IsInTransition());
    }
}

TEST_CASE("a message in plain words; who comes meanwhile waits for the same box") {
    ParentsTest app("{}");
    app.Take(TxMessageBox::ShowGenericMessage("It is on its way.", "Sent"));
    CHECK(app.Words("title") == "Sent");
    CHECK(app.Words("words") == "It is on its way.");
    // No second canvas is spawned: the static still points to the first box.
    TxMessageBox::Show(TxMessageBox::GenericMessage::Message);
    CHECK(VelmorMessagebox::lastSpawnedMessageboxGameobject.Get() == app.box.Get());
    app.Click("close");
    CHECK_FALSE(app.shown.IsRunning());
    CHECK_FALSE(app.box);
}

TEST_CASE("parents play a day from the main menu and come back to it; until then nothing counts") {
    ParentsTest app(R"({"email": "mia@home.example", "accepted": true, "children": [{"name": "Mia"}]})");
    app.Show(VelmorMsgBox::IntroSwitchParent);
    app.Click("go on");
    // Waits means that the button can be seen but doesn't work yet.
    enum Skip { Hidden, Waits, Works };  // for the tutorial's own one
    struct {
        std::string scene;
        Skip skip;
    } scenes[] = {
        {"CS_01_In", Works},  {"Game_3_MVA", Waits}, {"Treasure", Hidden}, {"Game_1_ZS1", Waits},
        {"Treasure", Hidden}, {"CS_01_Out", Works},  {"CoinGame", Hidden},
    };
    // The table is in the order of the day: each scene is ended by hand, and the loader has to
    // bring up the next row by itself.
    for (auto& each : scenes) {
        CAPTURE(each.scene);
        app.MenuTest::Until(
            [&] { return Scenes::ActiveName() == each.scene && !TxSceneLoader::instance().IsInTransition(); });
        CHECK(TarnukAPI::Instance().isParentDemo);
        app.Run(3);
        auto& skip = app.Find<::Button>("skip scene");
        // Being active is asked first, so Waits is left for a button that is there and doesn't
        // work.
        CHECK((!skip.IsActive() ? Hidden : skip.Works() ? Works : Waits) == each.skip);
        TxSceneLoader::instance().SceneEnded();
    }
    app.MenuTest::Until([&] { return Scenes::ActiveName() == "TxMainMenu"; });
    app.Run(1);
    CHECK_FALSE(TarnukAPI::Instance().isParentDemo);
    // In front of :: only types and namespaces are looked up, so this isn't the enumerator Hidden
    // from above.
    CHECK_FALSE(Scenes::Find("skip scene", Hidden::Included));
}
