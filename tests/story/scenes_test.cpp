/*
 * Plays single story scenes of the real content and checks what a user would notice: touches,
 * movements, looks and the making of a child. Some tests drive the scene by hand for a few
 * seconds, others hand it to the scripted player until another scene is active. Those that make or
 * load a child also need the test service, signed in to before the scene is loaded.
 */
#include "../backend/backend_test.h"
#include "app/texts/texts.h"
#include "backend/children/subusers.h"
#include "engine/assets/assets.h"
#include "engine/drawing/screen.h"
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "engine/input/script.h"
#include "engine/storage/files.h"
#include "story/cutscene.h"
#include "story/kid_create.h"
#include "story/steps/commands.h"

namespace {

std::string ContentFolder() { return ProgramFolder() + "content"; }

/// Lets its player go through a scene of the content.
void Play(SceneTest& test, const std::string& scene) {
    Assets::UseFolder(ContentFolder());
    LocManTextManager::instance().currentLanguageIndex = 1;
    Screen::Resize(1280, 720);
    Scenes::Load(scene);
    test.Frame();
    REQUIRE(Scenes::ActiveName() == scene);
    Scripts::Begin("play 100");
    // Ends after 19200 frames even if the scene is stuck, without a failure of its own; the
    // callers check that the scene was left.
    for (int frames = 0; Scenes::ActiveName() == scene && frames < 300 * 64; frames++) test.Frame();
}

}  // namespace

TEST_CASE("tickling somebody who stands at the right edge never leaves the scene") {
    SceneTest test;
    Assets::UseFolder(ContentFolder());
    // The taps are given in pixels, so the size has to be fixed for them to hit the same spot.
    Screen::Resize(1024, 768);
    Scenes::Load("CS_02_Out");
    test.Frame();
    // Twelve quick presses are one more than it takes to leave a scene at its right edge. These
    // land beside that edge, on the figure, and must not count.
    for (int press = 0; press < 12; press++) {
        test.Do("tap 940 400");
    }
    test.Run(1);
    CHECK(Scenes::ActiveName() == "CS_02_Out");
}

TEST_CASE("what glows in a story answers a touch while the talking goes on, and leads nowhere") {
    struct {
        std::string scene, thing;
    } cases[] = {{"CS_01_Out", "ball"}, {"CS_01_Out", "firefly 1"}, {"CS_02_Out", "ball"}};
    for (auto& each : cases) {
        CAPTURE(each.scene);
        CAPTURE(each.thing);
        SceneTest test;
        Assets::UseFolder(ContentFolder());
        Screen::Resize(1280, 720);
        Scenes::Load(each.scene);
        // Time for the scene to get going, so that the touch falls into the talking.
        test.Run(8);
        Object& thing = test.Find(each.thing);
        // Looks the script up anew at each call and reads its private counter, which shows whether
        // the touch has moved the story.
        auto step = [&] { return GetFieldValue<int>(test.Find<TxCutscene>("script"), "step"); };
        int before = step();
        Vec2 place = Input::PixelsOf(thing, thing.Position().XY());
        Input::PointerDown(0, place), test.Frame();
        Input::PointerUp(0, place), test.Frame(4);
        // A thing that answers is turned a little; four frames after the release it must still be
        // on its way.
        CHECK(thing.LocalAngles().z != 0);
        CHECK(step() == before);
    }
}

TEST_CASE("whoever stops talking moves the arm back, and is still in a moment") {
    SceneTest test;
    Assets::UseFolder(ContentFolder());
    Scenes::Load("CS_02_In");
    test.Run(1);
    auto& scene = test.Find<TxCutscene>("script");
    auto lantern = [&] { return test.Find<Character>("Tobix").PartPlace("lantern"); };  // in his hand
    // Measured while he idles, as the place the hand must come back to.
    Vec3 atRest = lantern();
    story::steps::Execute("Tobix char_c_talk_02", scene);
    test.Run(0.6f);
    Vec3 raised = lantern();
    // Without a clear difference between the two poses the checks below would prove nothing.
    REQUIRE((raised - atRest).Length() > 30);
    story::steps::Execute("Tobix char_c_idle_01", scene);
    test.Frame();
    // One frame after the change the hand is still near the raised place, so the clips blend and
    // don't jump.
    CHECK((lantern() - raised).Length() < 5);
    test.Run(0.2f);
    // After 0.2 seconds more the blend is over and the hand is back.
    CHECK((lantern() - atRest).Length() < 5);
}

TEST_CASE("in a story everybody looks at whoever speaks") {
    SceneTest test;
    Assets::UseFolder(ContentFolder());
    Scenes::Load("CS_06_Out");
    test.Run(1);
    auto &morwick = test.Find<Character>("Morwick"), &orvela = test.Find<Character>("Orvela");
    // His own clip stands still, so whatever moves his eyes from here on is the looking.
    morwick.speed = 0;
    auto eyes = [&] { return morwick.PartPlace("eyes"); };
    Vec3 straightOn = eyes();
    orvela.Play("f_d_talk_neutral");
    test.Run(1);
    CHECK(eyes().x > straightOn.x + 2);  // she stands at his right
    CHECK(eyes().y > straightOn.y + 1);  // and is taller
    orvela.Play("f_d_idle_neutral");
    test.Run(1);
    // Once she is silent his look returns to the middle.
    CHECK((eyes() - straightOn).Length() < 0.5f);
}

TEST_CASE("a page of the big book takes touches once it has appeared, and is written down as it was left") {
    BackendTest test("math");
    test.SignIn();
    Assets::UseFolder(ContentFolder());
    Screen::Resize(1280, 720);
    Scenes::Load("CS_KidCreate");
    test.Frame();
    auto& book = test.Find<CS_KidCreate>("script");
    book.OpenBook();
    test.Run(1.5f);
    // Confirming without a name must leave the book on the page for the name.
    test.Do("key Return");
    CHECK(book.createStep == CS_KidCreate::Name);  // it has none yet
    test.Do("type mia\nkey Return");               // a tablet's own keyboard covers the check mark
    // The seconds add up: a touch about 1.8 seconds after the name is ignored, and one at about
    // 2.1 is taken.
    for (auto [seconds, isTaken] : {std::pair(1.8f, false), {0.3f, true}}) {
        test.Run(seconds);
        Vec2 girl = Scenes::Find("girl")->Need<Rectangle>().ToScreen({});
        Input::PointerDown(0, girl), test.Frame();
        Input::PointerUp(0, girl), test.Frame();
        CHECK(test.Find<Toggle>("girl").IsSet() == isTaken);
    }
    // Replaces the girl chosen by touch, so the checks below show that the last choice is the one
    // written down.
    test.Find<Toggle>("boy").Set(true);
    book.CreateSubuserRoutine();
    // The child becomes active only after the service has answered, which takes some frames.
    test.Until([] { return Subusers::ActiveChild() != nullptr; });
    CHECK(Subusers::ActiveChild()->gender == Subuser::Male);
    CHECK(Subusers::ActiveChild()->icon == 1);
    CHECK(Subusers::ActiveChild()->name == "mia");
}

TEST_CASE("a child that is there already only sees its name in the book, and begins the first story") {
    BackendTest test("math");
    test.SignIn(R"({"children": [{"name": "Mia"}]})");
    REQUIRE(test.Wait(test.client().Subusers->Load()));
    Subuser& mia = test.client().Subusers->Item(0);
    test.client().Subusers->SelectActive(mia);
    // Something other than the first story, so that the return to 0 can be seen.
    mia.TobixStoryData.lastPickedStoryId = 2;
    Play(test, "CS_KidCreate");
    CHECK(Scenes::ActiveName() != "CS_KidCreate");
    CHECK(test.client().Subusers->Count() == 1);
    CHECK(mia.TobixStoryData.lastPickedStoryId == 0);
}

TEST_CASE("in the opening story a child is made, once, whatever the connection does") {
    // In the first behaviour one request to create a child gets no answer. In the second it gets
    // none either, but the child is stored, so trying again must not add another.
    const char* lost = R"([{"method": "POST", "path": "/prod_v5/subuser/create", "answer": "none", "times": 1}])";
    const char* answerLost =
        R"([{"method": "POST", "path": "/prod_v5/subuser/create", "answer": "none", "stored": true, "times": 1}])";
    const char *alone = "{}", *namesake = R"({"children": [{"name": "Mia"}]})";
    // The last case starts with a child of the same name: it must not be mistaken for the one
    // whose request was lost, hence two children. In the others one child is expected, also after
    // a lost answer.
    struct {
        std::string edition, family, behaviour;
        int score;
        size_t children;
    } cases[] = {
        {"math", alone, "[]", 0, 1},       {"reading", alone, "[]", 1500, 1}, {"math", alone, lost, 0, 1},
        {"math", alone, answerLost, 0, 1}, {"math", namesake, lost, 0, 2},
    };
    for (auto& each : cases) {
        CAPTURE(each.behaviour);
        BackendTest test(each.edition);
        auto account = test.SignIn(each.family);
        if (each.edition == "reading") test.client().Product = TarnukAPI::TxProduct::Sipuna;
        REQUIRE(test.Wait(test.client().Subusers->Load()));
        // Set after the children were loaded and before the scene begins, in which the child is
        // created.
        test.Ask("PUT", "/test/behaviour", boost::json::parse(each.behaviour));
        Play(test, "CS_KidCreate");
        CHECK(Scenes::ActiveName() != "CS_KidCreate");
        // Asks the service and not the client, as a child made twice might show up only there.
        auto children =
            test.Ask("GET", "/test/account/" + std::to_string(account.at("id").as_int64())).at("children").as_array();
        // The last child is read below, so the number has to be right before going on.
        REQUIRE(children.size() == each.children);
        CHECK(children.back().at("name") == "Mia");
        CHECK(children.back().at("gender") == 0);
        CHECK(Subusers::ActiveChild()->Settings.Sipuna().dynamicTrainingScore == each.score);
    }
}
