/*
 * Opens the help from the menu, from a scene or for a given topic, and checks which slide it
 * shows. HelpTest adds two things to MenuTest: a way to open the help on a topic, and Seen, which
 * tells in a word or two where the reader stands. The help has two states, a list of contents and
 * a topic's slides, and the tests go back and forth between them, letting time run where a page
 * has to come to rest.
 */
#include "engine/input/events.h"
#include "menu_test.h"
#include "parents/app_menu.h"
#include "parents/info_pages.h"
#include "parents/page_view.h"

namespace {

struct HelpTest : MenuTest {
    explicit HelpTest(const char* account = R"({"children": [{"name": "Mia"}]})") : MenuTest(account) {}

    void Show(MixedRow where) {
        VelmorMsgBox::Show(VelmorMsgBox::InfoMainPage, {}, where);
        Run(0.5f);
    }
    /// The slide in the middle of the view, "contents", or "closed".
    std::string Seen() {
        auto box = VelmorMessagebox::lastSpawnedMessageboxGameobject;
        if (!box) return "closed";
        // The contents take input only while no topic lies over them, so this tells the two states
        // apart before a slide is looked for.
        if (box->Panels().front()->Group().interactable) return "contents";
        // A slide counts as seen if it covers the middle of the view. Its name is cut before the
        // first bracket; without one it stays whole.
        auto& view = box->object().GetBelow<SwipePageSnap>()->Need<Rectangle>();
        for (Object* slide : view.object().Child("content")->Children())
            if (slide->Need<Rectangle>().Contains(view.ToScreen({})))
                return slide->name.substr(0, slide->name.find('('));
        return "none";
    }
};

}  // namespace

TEST_CASE("the menu's help opens on what the scene is about, and is closed from there") {
    HelpTest app;
    std::pair<const char*, const char*> cases[] = {
        // scene, slide
        {"TxMainMenu", "cards"}, {"CS_Credits", "story"}, {"Game_1_ZS1", "games"},       {"lega_treasure", "games"},
        {"CoinGame", "garden"},  {"BadgeBook", "badges"}, {"TherapistMenu", "contents"},
    };
    // The scenes are loaded empty, so their names alone decide; TherapistMenu has no slide of its
    // own and gets the contents.
    for (auto [scene, slide] : cases) {
        app.Load(scene, "{}");
        AppMenu::instance().OnShowInfoMessagebox(true);
        app.Frame(4);
        CHECK(app.Seen() == slide);
        Scenes::First<VelmorMessageBoxInfomenu>()->OnCloseButton();
        app.Run(1);
        CHECK(app.Seen() == "closed");
    }
}

TEST_CASE("each topic has its slides and the closing one, which leads back to the contents") {
    HelpTest app;
    AppMenu::instance().OnInfoClicked();
    app.Run(0.5f);
    // Being a set, it reaches seven only if seven topics begin with different slides.
    std::set<std::string> firstSlides;
    for (Button* topic : app.Find("topics").AllBelow<Button>()) {
        topic->Click();
        app.Run(0.5f);
        firstSlides.insert(app.Seen());
        for (Text* text : Scenes::All<Text>()) CHECK(text->Words() != "text missing");
        auto& pages = *Scenes::First<SwipePageSnap>();
        // At least two slides and the closing one.
        CHECK(pages.pageCount() >= 3);
        pages.SnapToPage(pages.pageCount() - 1);
        app.Run(0.5f);
        CHECK(app.Seen() == "last slide");
        pages.object().GetBelow<Button>()->Click();
        CHECK(app.Seen() == "contents");
    }
    CHECK(firstSlides.size() == 7);
    app.Find("contents").Child("close")->Need<Button>().Click();
    app.Run(1);
    CHECK(app.Seen() == "closed");
}

TEST_CASE("the main menu's help opens its contents; a school reads nothing about cards there") {
    struct {
        const char *account, *slides;
    } cases[] = {
        {R"({"children": [{"name": "Mia"}]})", "cards drawer results last slide "},
        {R"({"email": "a@school.example", "accepted": true, "settings": {"school": true}})", "drawer pins last slide "},
    };
    for (auto& each : cases) {
        HelpTest app(each.account);
        app.Find("main menu").Child("help")->Need<Button>().Click();
        app.Run(0.5f);
        CHECK(app.Seen() == "contents");
        app.Click("the menu");
        std::string slides;
        for (Object* slide : Scenes::First<SwipePageSnap>()->object().Child("content")->Children())
            slides += slide->name.substr(0, slide->name.find('(')) + " ";
        CHECK(slides == each.slides);
    }
}

TEST_CASE("what is no topic leaves the help on its contents") {
    HelpTest app;
    for (int topic : {int(VelmorMessageBoxInfomenu::None), 99}) {
        // Emptied each time, so that the second topic has to leave its own message.
        app.log.clear();
        app.Show({topic});
        CHECK(app.log.find("SUBPAGE PREFAB NOT FOUND") != std::string::npos);
        CHECK(app.Seen() == "contents");
    }
}

TEST_CASE("only the link in a slide begins a mail") {
    HelpTest app;
    app.Show({int(VelmorMessageBoxInfomenu::InfoSubPage_Email_Slide), 1});
    auto& words = *Scenes::First<VelmorMessageBoxInfoSubMenuZendeskScript>();
    // The log is kept between the two taps, so the one beside the link has to come first: a mail
    // begun by the link would still be found after it.
    for (auto [character, opens] : {std::pair(50, false), {2, true}}) {
        Rect letter = words.Need<Text>().CharacterBox(character);
        Vec2 pixels = words.Need<Rectangle>().ToScreen({letter.left + 4, letter.bottom + letter.height / 2});
        Input::PointerDown(0, pixels);
        Input::PointerUp(0, pixels);
        app.Frame(3);
        CHECK((app.log.find("Opens mailto:help@") != std::string::npos) == opens);
    }
}
