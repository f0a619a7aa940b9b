/*
 * Plays through the menu where a family picks the child whose day begins: its cards and pages,
 * names, terms, voices and logo, and the scenes that a tap leads to. A MenuTest starts the app
 * against a test backend with a family given as JSON. The tests then tap, change the child's data
 * or let the backend answer otherwise, and look at the scene, the texts or the active child.
 * Changes made behind the menu's back show on the cards when TarnukAPI::Refreshed is raised, or
 * when the app comes back from a long rest.
 */
#include "../flow/orders.h"
#include "app/message_boxes/message_box.h"
#include "app/sound/voice.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/input/events.h"
#include "engine/input/hand.h"
#include "engine/interface/canvas.h"
#include "flow/start_kid_day.h"
#include "framework/tutorial/talker.h"
#include "menu_test.h"
#include "parents/child_cards.h"

/// The cards that can be seen.
static std::string Cards() {
    std::string names;
    // Hidden cards are left out, so a page that isn't full gives fewer names. Each name is
    // followed by a blank, which the expected texts have, too.
    for (Object* card : Scenes::Find("row")->Children())
        if (card->IsShown()) names += card->name + " ";
    return names;
}

TEST_CASE("three cards at once; behind the last page comes the first one, also for a finger that wipes") {
    MenuTest app(
        R"({"children": [{"name": "Ada"}, {"name": "Bo"}, {"name": "Cem"}, {"name": "Dana"}, {"name": "Emil"}, {"name": "Fay"},
                                  {"name": "Gus"}]})");
    // Seven children make pages of 3, 3 and 1. The cases go on from the page where the last one
    // ended; a wipe to the right goes back, one to the left goes on.
    struct {
        std::string turn, cards;
    } cases[] = {
        {"tap next cards", "Dana Emil Fay "}, {"tap next cards", "Gus "},           {"tap next cards", "Ada Bo Cem "},
        {"tap former cards", "Gus "},         {"drag Gus 900 0", "Dana Emil Fay "}, {"drag Fay -900 0", "Gus "},
    };
    CHECK(Cards() == "Ada Bo Cem ");
    for (auto& each : cases) {
        CAPTURE(each.turn);
        app.Do(each.turn);
        app.Run(1.5f);
        CHECK(Cards() == each.cards);
    }
}

TEST_CASE("the point of the page that is seen is seen, too, with ever so many children") {
    std::string children = "{}";
    // 130 children make 43 full pages and one with a single card, so 43 is the last page, counted
    // from 0.
    for (int i = 1; i < 130; i++) children += ", {}";
    MenuTest app("{\"children\": [" + children + "]}");
    Object& points = app.Find("pages");
    Rect screen = Canvas::Of(points)->Bounds();
    for (int page : {0, 1, 22, 43}) {
        CAPTURE(page);
        Scenes::First<TxChildPage>()->SetupPage(page);
        app.Frame();
        Rect point = points.Child(page)->Need<Rectangle>().Bounds();
        // Only left and right are looked at, since a long row of points would leave the screen
        // there.
        CHECK((point.left >= screen.left && point.Right() <= screen.Right()));
    }
}

TEST_CASE("a child's new name and animal are there after the next start") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    struct {
        // What a name can't hold is dropped, as is the blank at its end. Nothing remains of "?!",
        // and then the name stays as it was.
        std::string typed, kept;
    } cases[] = {{"Zoë-Олена 2! ", "Zoë-Олена 2"}, {"?!", "Zoë-Олена 2"}};
    for (auto& each : cases) {
        app.Click("pencil");
        app.Find<InputField>("new name").Words(each.typed);
        app.Find("ring").Child(7)->Need<Button>().Click();
        app.Click("done");
        CHECK(Cards() == std::string(each.kept) + " ");
    }
    // Gives the change time to be saved before the app is opened anew.
    app.Run(2);
    app.OpenAgain();
    CHECK(app.Child().name == "Zoë-Олена 2");
    CHECK(app.Child().icon == 7);
}

TEST_CASE("a new name is that of the child whose pencil was tapped, also when the page is turned meanwhile") {
    MenuTest app(R"({"children": [{"name": "Mia"}, {"name": "Ben"}, {"name": "Ada"}, {"name": "Tim"}]})");
    for (const char* pencil : {"Mia/pencil", "Ben/pencil"}) {
        Scenes::First<TxChildPage>()->SetupPage(0);
        app.Do("tap " + std::string(pencil));
        // The page turns while the box for the name is open. With four children the second page
        // holds Tim alone, so a box that went by the card's place on the page would rename him
        // instead of Mia.
        Scenes::First<TxChildPage>()->SetupPage(1);
        app.Find<InputField>("new name").Words(std::string("New ") + pencil[0]);
        app.Click("done");
        app.Run(2);
        CHECK(Cards() == "Tim ");
    }
    CHECK(app.Child(0).name == "New M");
    CHECK(app.Child(1).name == "New B");
}

TEST_CASE("what the backend leaves out at the start comes into the menu when it is there") {
    struct {
        const char *family, *leftOut;
        bool isSchool;
    } cases[] = {
        {R"({"children": [{"name": "Mia"}]})", R"({"path": "/prod_v5/subuser", "answer": {"success": true}})", false},
        {R"({"children": [{"name": "Mia"}], "settings": {"school": true}})",
         R"({"method": "GET", "path": "/prod_v5/user", "answer": {"success": true, "id": 1, "notification": {}}})",
         true},
    };
    for (auto& each : cases) {
        CAPTURE(each.leftOut);
        MenuTest app(each.family);
        App::GoAway(1);
        app.Frame(2);
        // The backend still reports success, but without the children, or without the account's
        // settings.
        app.Ask("PUT", "/test/behaviour", boost::json::parse(each.leftOut));
        app.OpenAgain();
        CHECK_FALSE(Scenes::Find("Mia"));
        CHECK((Scenes::Find("enter pin") != nullptr) == each.isSchool);  // nobody gets by without it
        app.Run(60);
        // An empty list takes the behaviour back, and the backend answers as usual again.
        app.Ask("PUT", "/test/behaviour", boost::json::array());
        app.Run(60);
        CHECK(Scenes::ActiveName() == "TxMainMenu");
        CHECK(Scenes::Find(each.isSchool ? "enter pin" : "Mia"));
    }
}

TEST_CASE("after a long time away the menu shows what another device has earned meanwhile") {
    MenuTest app(R"({"children": [{"name": "Mia", "gold": 100}]})");
    auto coins = [&] { return app.Find("Mia").Child("sheet/earned/coins/number")->Need<Text>().Words(); };
    CHECK(coins() == "100");
    app.Ask("PUT", "/test/child/" + boost::json::serialize(app.account.at("children").at(0)), {{"gold", 150}});
    // Just over half an hour; after such a rest the menu fetches the account again by itself.
    App::GoAway(1801);
    app.Run(2);
    CHECK(coins() == "150");
}

TEST_CASE("a family whose children were gone for one morning has its cards again at noon") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    // An empty list of children leads to ParentalInfoScene; the next rest, with the backend as
    // usual again, has to lead back from there.
    struct {
        std::string behaviour, menu;
    } times[] = {
        {R"({"path": "/prod_v5/subuser", "answer": {"success": true, "subusers": []}})", "ParentalInfoScene"},
        {"[]", "TxMainMenu"},
    };
    for (auto& each : times) {
        app.Ask("PUT", "/test/behaviour", boost::json::parse(each.behaviour));
        App::GoAway(1801);
        app.Run(10);
        CHECK(Scenes::ActiveName() == each.menu);
    }
    CHECK(Scenes::Find("Mia"));
}

TEST_CASE("a second long rest ends what the first one has begun: nobody is greeted who has cards") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    // The empty answer is given five times and then no more. The second rest falls into the search
    // that the first one began, and the end of that search must not send the family away from its
    // cards.
    app.Ask(
        "PUT", "/test/behaviour",
        boost::json::parse(R"({"path": "/prod_v5/subuser", "times": 5, "answer": {"success": true, "subusers": []}})"));
    App::GoAway(1801);
    app.Run(2.5f);  // it still looks for her
    App::GoAway(1801);
    app.Run(20);
    CHECK(Scenes::ActiveName() == "TxMainMenu");
    CHECK(Scenes::Find("Mia"));
}

TEST_CASE("which scenes a child's day begins with") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    // A chain passes over tests whose scene doesn't exist, so the ones asked for here get empty
    // scenes.
    SceneFile::GiveScene("Lerntest2", "{}");
    for (auto& test : TxGames::txrTobixTest) SceneFile::GiveScene(test.sceneName, "{}");
    Subuser& child = app.Child();
    app.client().Subusers->SelectActive(child);
    // The cases build on one another with the same child. Asking is not without effect: the third
    // case changes nothing and yet doesn't begin with Lerntest2 again, as the second did.
    struct {
        std::string who;
        void (*change)(Subuser&);
        std::string first;
        bool story;
    } cases[] = {
        {"a new child", [](Subuser&) {}, "CS_01_In", true},
        {"on another day, after eight games",
         [](Subuser& child) {
             child.LastPlayedDate({});
             child.StatisticsCompletedTrainingGames() = 8;
         },
         "Lerntest2", true},
        {"later on that day", [](Subuser&) {}, "CS_01_In", true},
        {"its school has a question",
         [](Subuser& child) {
             child.linkedFromAnotherUser = child.schoolSettings.isStoryActive = child.schoolSettings.doTobixLM = true;
         },
         "Lerntest2", false},
        {"its school has two", [](Subuser& child) { child.schoolSettings.doTobix24M = true; }, "Instructions", true},
    };
    for (auto& each : cases) {
        CAPTURE(each.who);
        each.change(child);
        CHECK(TxStartKidDay::GenerateSceneChain(child, false).at(0) == each.first);
        CHECK(TxGames::ShowStory() == each.story);
    }
}

TEST_CASE(
    "a school that has chosen no games gives its child none, not even the garden; a missing test is passed over") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})", "reading");
    Subuser& child = app.Child();
    app.client().Subusers->SelectActive(child);
    // With these settings the chain is empty rather than filled with the usual games, so whoever
    // takes its first scene has to reckon with none.
    child.linkedFromAnotherUser = child.schoolSettings.doFocusTraining = true;
    child.schoolSettings.unlimitedPlay = false;
    CHECK(TxStartKidDay::GenerateSceneChain(child, false).empty());
    child.LastPlayedDate({});
    child.schoolSettings.doFocusTraining = false;
    // This test has no scene here, so the chain has to go on with the games alone.
    child.schoolSettings.doTobix14D = true;
    CHECK(TxStartKidDay::GenerateSceneChain(child, false).size() == 4);  // two games, each with its treasure
}

TEST_CASE("where a child's card leads") {
    auto knowsStory = [](Subuser& child) { child.TobixStoryData.GetStoryProgressById(0).finishedCount = 1; };
    struct {
        std::string who;
        std::function<void(Subuser&, AccountSettings&)> change;
        std::string scene;
    } cases[] = {
        {"a new child", [](auto&, auto&) {}, "CS_01_In"},
        {"it has been through the first story", [=](auto& child, auto&) { knowsStory(child); }, "TxCutsceneSelector"},
        {"it has played today",
         [=](auto& child, auto&) {
             knowsStory(child);
             child.LastPlayedDate(DateTime::Now());
         },
         "CoinGame"},
        {"its school wants no story",
         [=](auto& child, auto&) {
             knowsStory(child);
             child.linkedFromAnotherUser = true;
             child.schoolSettings.isStoryActive = false;
         },
         GameAt(0)},
        {"a therapist's", [](auto&, auto& account) { account.therapist = true; }, "TherapistMenu"},
        {"a developer's", [](auto& child, auto& account) { child.developer = account.therapist = true; }, "TxDevMenu"},
    };
    for (auto& each : cases) {
        CAPTURE(each.who);
        MenuTest app(R"({"children": [{"name": "Mia"}]})");
        // These scenes are given empty, as all that counts is where the card leads, not what
        // happens there.
        for (const char* scene : {"TxCutsceneSelector", "TxDevMenu", "TherapistMenu"})
            SceneFile::GiveScene(scene, "{}");
        // The last case sets both flags, and the developer's menu comes before the therapist's.
        each.change(app.Child(), app.client().User->accountSettings);
        app.Click("Mia");
        // TransitionScene lies between the menu and the goal and would otherwise be taken for it.
        app.Until([] { return Scenes::ActiveName() != "TxMainMenu" && Scenes::ActiveName() != "TransitionScene"; });
        CHECK(Scenes::ActiveName() == each.scene);
    }
}

TEST_CASE("the day that begins is that of the card that was tapped first, whatever is touched meanwhile") {
    for (int stands : {0, 70})  // seconds: then the child's newest data come first
        for (const char* other : {"Ben", "Ben/flag", "Ben/results", "Ben/pencil", "Mia/flag", "next cards"}) {
            CAPTURE(stands);
            CAPTURE(other);
            MenuTest app(R"({"children": [{"name": "Ada"}, {"name": "Ben"}, {"name": "Mia"}, {"name": "Tom"}]})");
            app.Run(stands);
            std::string name = other;
            size_t slash = name.find('/');
            // Both things to touch are looked up before the first tap, and the two clicks follow
            // with no frame between them, so that the second one comes while the first is still
            // being answered.
            Object& card = app.Find(name.substr(0, slash));
            Object& second = slash == name.npos ? card : *card.Child(name.substr(slash + 1));
            app.Find<Button>("Mia").Click();
            second.Need<Button>().Click();
            // The picker is hidden at once, even if the child's data have to be fetched first.
            CHECK_FALSE(app.Find("picker").IsShown());
            app.Until([] { return Scenes::ActiveName() == "CS_01_In"; });
            CHECK(Subusers::ActiveChild()->name == "Mia");
        }
}

TEST_CASE("a finger that rests on a card means the child that was there when it came") {
    auto turn = [](MenuTest& app) { app.Do("tap next cards\nsleep 1.5"); };
    auto wipe = [](MenuTest& app) { app.Do("drag Ben -900 0\nsleep 1.5"); };
    auto refresh = [](MenuTest&) { TarnukAPI::Refreshed.Raise(); };
    auto lose = [](MenuTest& app) {
        app.client().Subusers->Remove(app.Child().id);
        TarnukAPI::Refreshed.Raise();
    };
    // After a turn or a wipe Mia's card is no longer under the finger, and lifting it must begin
    // no day at all. A refresh leaves her where she was, so the tap still counts; if she is
    // removed, it doesn't.
    struct {
        std::string part;
        std::function<void(MenuTest&)> meanwhile;
        std::string begins, then;  // whose day, as the finger is lifted; who can be tapped after that
    } cases[] = {
        {"play", turn, "", "Tim"},    {"play", wipe, "", "Tim"}, {"pencil", turn, "", "Tim"},
        {"results", wipe, "", "Tim"}, {"play", lose, "", "Ben"}, {"play", refresh, "Mia", ""},
    };
    for (auto& each : cases) {
        CAPTURE(&each - cases);
        MenuTest app(R"({"children": [{"name": "Mia"}, {"name": "Ben"}, {"name": "Ada"}, {"name": "Tim"}, {}, {}]})");
        Vec2 finger = Hand::MiddleOf(*app.Find("Mia").Child(each.part));
        // Finger 1 stays down while the page turns or the data change; the two frames let the card
        // notice it first.
        Input::PointerDown(1, finger);
        app.Frame(2);
        each.meanwhile(app);
        Input::PointerUp(1, finger), Input::PointerGone(1);
        app.Run(0.5f);
        Subuser* begun = Subusers::ActiveChild();
        CHECK((begun ? begun->name : "") == each.begins);
        // Mia's day has begun in this case, so there is nobody left to tap.
        if (each.then.empty()) continue;
        app.Do("tap " + each.then);
        app.Until([] { return Scenes::ActiveName() == "CS_01_In"; });
        CHECK(Subusers::ActiveChild()->name == each.then);
    }
}

TEST_CASE("a day that can't begin leaves the cards to the others") {
    MenuTest app(R"({"children": [{"name": "Mia"}, {"name": "Ben"}]})");
    // After 70 seconds a tap fetches the child's newest data first. That leaves time to remove Mia
    // between the tap and her day.
    app.Run(70);
    app.Find<Button>("Mia").Click();
    app.client().Subusers->Remove(app.Child().id);  // a grown-up deletes her
    TarnukAPI::Refreshed.Raise();
    app.Run(2);
    // Ben's card must take taps again, though the tap on Mia's had hidden the picker.
    app.Click("Ben");
    app.Until([] { return Scenes::ActiveName() == "CS_01_In"; });
    CHECK(Subusers::ActiveChild()->name == "Ben");
}

TEST_CASE("the menu asks an account with an address for its terms until they are accepted") {
    struct {
        std::string family;
        bool asks;
    } cases[] = {
        {R"({"email": "mia@home.example", "children": [{"name": "Mia"}]})", true},
        {R"({"email": "mia@home.example", "accepted": true, "children": [{"name": "Mia"}]})", false},
        {R"({"children": [{"name": "Mia"}]})", false},
    };
    for (auto& each : cases) {
        CAPTURE(each.family);
        MenuTest app(each.family);
        CHECK(bool(Scenes::Find("terms")) == each.asks);
    }
}

TEST_CASE("a card tells the day, and when it is over") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    auto& account = app.client().User->accountSettings;
    Subuser& child = app.Child();
    // The cases build on one another. The second leaves one of the day's two games, which a
    // developer reads as [1/2]; the third clears the list, and the day is over. The last one links
    // the child to a therapist's account: the day then isn't over any more, and its number is
    // hidden, though the text stays.
    struct {
        void (*change)(Subuser&, AccountSettings&);
        std::string day;
        bool isOver, isSeen;
    } cases[] = {
        {[](auto&, auto&) {}, "1", false, true},
        {[](auto& child, auto& account) {
             child.StatisticsStartedTrainingDays() = 3;
             child.LastPlayedDate(DateTime::Now());
             child.GamesToPlay() = {"Game_1_ZS1"};
             account.developer = true;
         },
         "3 [1/2]", false, true},
        {[](auto& child, auto&) { child.GamesToPlay().clear(); }, "3 [2/2]", true, true},
        {[](auto& child, auto& account) { child.linkedFromAnotherUser = account.therapist = true; }, "3 [2/2]", false,
         false},
    };
    for (auto& each : cases) {
        CAPTURE(each.day);
        each.change(child, account);
        TarnukAPI::Refreshed.Raise();
        Object& day = *app.Find("Mia").Child("sheet/earned/day");
        CHECK(day.Child("number")->Need<Text>().PlainWords() == each.day);
        CHECK((day.Child("number")->Need<Text>().ColourOf() == Colour{0.5f, 0.5f, 0.5f}) == each.isOver);
        CHECK(day.IsShown() == each.isSeen);
        CHECK(bool(Scenes::Find("good night")) == each.isOver);
        CHECK(bool(Scenes::Find("hello")) == !each.isOver);
    }
}

TEST_CASE("below a box the menu calls nobody, and begins again when the children have had time") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})", "reading");
    auto& voice = app.Find("hello").Need<SoundSource>();
    // Runs in steps of half a second and stops at the first sound, so true may come early; false
    // means that the whole time has passed without this voice.
    auto speaksWithin = [&](float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.5f, app.Run(0.5f))
            if (voice.IsPlaying()) return true;
        return false;
    };
    CHECK(speaksWithin(5));
    VelmorMsgBox::Show(VelmorMsgBox::AddChild);
    app.Frame(2);
    CHECK_FALSE(speaksWithin(70));
    VelmorMessagebox::lastSpawnedMessageboxGameobject->OnEndMessageBoxInstant();
    // Closing the box starts the wait anew: the next call comes between 20 and 35 seconds later.
    CHECK_FALSE(speaksWithin(20));
    CHECK(speaksWithin(15));
    app.Click("Mia");  // the question after its class speaks, too
    app.Until([] { return Scenes::Find("voice") && Scenes::Find("voice")->Need<SoundSource>().IsPlaying(); });
    CHECK_FALSE(speaksWithin(70));
}

TEST_CASE("the menu says good night when the last child has played") {
    MenuTest app(R"({"children": [{"name": "Mia"}, {"name": "Ben"}]})");
    const char* expected[] = {"hello", "who is next", "good night"};
    for (int done = 0; done <= 2; done++) {
        CAPTURE(done);
        if (done > 0) {
            Subuser& child = app.client().Subusers->Item(done - 1);
            // Done means played today with no games left.
            child.LastPlayedDate(DateTime::Now());
            child.GamesToPlay().clear();
        }
        TarnukAPI::Refreshed.Raise();
        // Exactly one of the three may be there, the one for this number of finished children.
        for (int i = 0; i < 3; i++) CHECK(bool(Scenes::Find(expected[i])) == (i == done));
    }
}

TEST_CASE("a menu whose cards fail begins anew, and one that nobody is signed in for, at once") {
    for (bool signedIn : {true, false}) {
        CAPTURE(signedIn);
        MenuTest app(R"({"children": [{"name": "Mia"}]})");
        bool begins = false;
        Scenes::Loaded.Add(&app.client(), [&](auto& scene) { begins |= scene == "TxStartup"; });
        if (!signedIn) app.client().Logout();
        // A menu with nothing but its script, so it has no cards to show.
        app.Load("TxMainMenu", R"({ "objects": [ { "name": "script", "TxMainMenu": {} } ] })");
        // Signed in, the menu waits for its cards and begins anew between 19 and 20.5 seconds;
        // signed out, it has a tenth of a second.
        app.Run(signedIn ? 19 : 0);
        CHECK_FALSE(begins);
        app.Run(signedIn ? 1.5f : 0.1f);
        CHECK(begins);
    }
}

TEST_CASE("the menu shows the edition's name, or the sign of therapists") {
    struct {
        std::string edition, family, sign;
    } cases[] = {
        {"math", R"({"children": [{"name": "Mia"}]})", "ravolin"},
        {"reading", R"({"children": [{"name": "Mia"}]})", "sipuna"},
        {"math", R"({"settings": {"therapist": true}, "children": [{"name": "Mia"}]})", "partner"},
    };
    for (auto& each : cases) {
        CAPTURE(each.sign);
        MenuTest app(each.family, each.edition);
        // The therapists' sign takes the place of the edition's name, so the others have to be
        // hidden.
        for (Object* sign : app.Find("logo").Children()) CHECK(sign->IsShown() == (sign->name == each.sign));
    }
}

TEST_CASE("a card tells how near the next badge is, and whom a school or a developer looks after") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    Subuser& child = app.Child();
    child.StatisticsCompletedTrainingGames() = 4;
    child.linkedFromAnotherUser = child.developer = true;
    TarnukAPI::Refreshed.Raise();
    Object& card = app.Find("Mia");
    // Four completed games fill half the way to the badge.
    CHECK(card.Child("flag/place/near")->Need<Sprite>().Fill() == 0.5f);
    CHECK_FALSE(card.Child("pencil")->IsShown());
    CHECK(card.Child("sheet/name")->Need<Text>().ColourOf() == Colour(1, 0, 0));
}

TEST_CASE("beside bad news Tobix stays sad, while another voice speaks behind") {
    MenuTest app(R"({"accepted": true, "children": [{"name": "Mia"}]})");
    VelmorMsgBox::Show(VelmorMsgBox::DeleteAccount);
    // This voice belongs to the menu behind the box, so Tobix in the box must not take it for his
    // own and leave his sad pose.
    LocalizationManager::Play("tx/menu/hello");
    app.Frame(3);
    auto tobix = VelmorMessagebox::lastSpawnedMessageboxGameobject->object().GetBelow<TxTalkerAnimation>();
    int spoken = 0;
    for (int i = 0; i < 60; i++) {
        app.Run(0.1f);
        spoken += TxTalkerSound::AnybodyTalks();
        CHECK(tobix->Need<Character>().IsPlaying("sorry"));
    }
    // Makes sure that somebody was heard in more than 10 of the 60 looks; in silence the checks
    // above would prove nothing.
    CHECK(spoken > 10);
}

TEST_CASE("the app's name stays in its corner when the window changes its shape") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    app.Run(2);
    for (int width : {960, 1600, 1280}) {
        CAPTURE(width);
        // Only the width changes: the shapes are 4:3, then 20:9, then 16:9.
        Screen::Resize(width, 720);
        app.Frame(2);
        CHECK((app.Find("logo").Position() - app.Find("logo place").Position()).Length() < 1);
    }
}
