/*
 * Drives TxSceneLoader through chains of scenes and checks its transitions, loading screen, music,
 * sound at the end of a scene and scenes replaced by the file server. LoaderTest records each
 * loaded scene in a string, so a test can compare the whole way at once. SceneEnded steps to the
 * next scene of the chain and the main menu follows the last one. The last two tests use
 * BackendTest instead, because the rules for replacing scenes come from a file on the test
 * service.
 */
#include "../backend/backend_test.h"
#include "../engine/clips.h"
#include "app/neighbours.h"
#include "app/scenes/loading_screen.h"
#include "app/scenes/scene_loader.h"
#include "app_test.h"
#include "engine/data/text.h"

namespace {

// The loader and the SoundSource sit on the same object, and the loading screen refers to its
// parts by the names of the objects below it. The tests find these parts by the same names, so a
// name has to be changed in both places.
const char* loader = R"({ "objects": [
    { "name": "GlobalManager", "SoundSource": {}, "TxSceneLoader": {}, "children": [
        { "name": "loading", "TxLoadingScreen": { "canvasGroup": "screen", "loadingBar": "bar", "tippsText": "tip" }, "children": [
            { "name": "screen", "Canvas": {}, "CanvasGroup": {}, "children": [
                { "name": "bar", "Rectangle": { "size": [490, 50] } }, { "name": "tip", "Text": {} } ] } ] } ] } ] })";

/// The app with some of its scenes, which tells the way that it takes.
struct LoaderTest : AppTest {
    LoaderTest() {
        for (const char* name : {"TransitionScene", "TxMainMenu", "ParentalInfoScene", "TxPanelCutscenes"})
            Scene("system", name);
        for (const char* name : {"Game_1_ZS1", "Treasure"}) Scene("ravolin", name);
        texts += "1060;a\n1061;b\n1062;c\n1063;d\n1064;e\n1065;f\n";
        Open();
        Load("start", loader);
        // Both hooks write into the same string in the order of events, a cutscene in brackets and
        // a scene without. "(e00_cs00) TxPanelCutscenes" therefore means that the cutscene was
        // handed over before its scene was reported as loaded.
        neighbours.panelCutscene = [this](auto& cutscene) { way += "(" + cutscene + ") "; };
        Scenes::Loaded.Add(nullptr, [this](auto& scene) { way += scene + " "; });
    }
    // The hooks hold this test's address and sit in objects that outlive it, so they must go
    // before it does.
    ~LoaderTest() override {
        Scenes::Loaded.Clear();
        neighbours = usual;
    }
    // Copied while the members are initialised, which is before the constructor's body puts its
    // own hook into neighbours.
    const Neighbours usual = neighbours;

    TxSceneLoader& Loader() { return TxSceneLoader::instance(); }
    /// Where the way leads until it has come to rest.
    std::string Way() {
        Until([&] { return !Loader().IsInTransition(); });
        // Emptying the string here makes each call tell just the part of the way since the last
        // one.
        return std::exchange(way, "");
    }

    std::string way;
};

}  // namespace

TEST_CASE("scenes follow each other through the transition, and the main menu follows them") {
    LoaderTest test;
    test.Loader().PopulateScenes({"Game_1_ZS1", "TxPanelCutscenes?e00_cs00"});
    test.Loader().SceneEnded();
    test.Loader().SceneEnded();  // a second call changes nothing
    CHECK(test.Way() == "TransitionScene Game_1_ZS1 ");
    CHECK(test.Loader().GetCurrentSceneName() == "Game_1_ZS1");
    CHECK(test.Loader().GetPreviousSceneName() == "Not Found");
    test.Loader().SceneEnded();
    CHECK(test.Way() == "TransitionScene (e00_cs00) TxPanelCutscenes ");
    // The entry keeps its "?e00_cs00" as the current name, whereas the scene that is loaded is
    // called by the part before the question mark.
    CHECK(test.Loader().GetCurrentSceneName() == "TxPanelCutscenes?e00_cs00");
    test.Loader().SceneEnded();
    CHECK(test.Way() == "TransitionScene TxMainMenu ");
    CHECK(test.Loader().GetPreviousSceneName() == "Game_1_ZS1");  // the menu belongs to no chain
    test.Loader().PopulateScenes({"Treasure"});
    // A new chain stands before its first entry, so there is no current scene until SceneEnded
    // steps into it.
    CHECK(test.Loader().GetCurrentSceneName() == "Not Found");
}

TEST_CASE("the way back leads out of a frozen game, and to the parents as long as there is no child") {
    LoaderTest test;
    bool isNew = true;
    neighbours.needsFirstChild = [&] { return isNew; };
    test.Loader().PopulateScenes({"Game_1_ZS1", "Treasure"});
    // A scale of 0 is how a game freezes. The way back has to arrive in spite of it and set the
    // scale to 1 again.
    Clock::Scale(0);
    test.Loader().CancelScenesAndGoBackToMainMenu();
    CHECK(test.Way() == "TransitionScene ParentalInfoScene ");
    CHECK(Clock::Scale() == 1);

    isNew = false;
    Clock::Hold(test.Loader());
    // Treasure was still waiting in the chain, but going back has dropped the chain, so the end of
    // this scene leads to the menu. The clock held by the loader itself doesn't stop the
    // transition either.
    test.Loader().SceneEnded();
    CHECK(test.Way() == "TransitionScene TxMainMenu ");
}

TEST_CASE("a scene that can't be loaded leads to the main menu") {
    LoaderTest test;
    test.Loader().PopulateScenes({"Game_2_ZS3", "Treasure"});
    test.Loader().SceneEnded();
    // The first TransitionScene was on the way to the missing game, the second belongs to a new
    // transition to the menu. Treasure, the next in the chain, isn't tried.
    CHECK(test.Way() == "TransitionScene TransitionScene TxMainMenu ");
    CHECK(test.log.find("SCENE COULD NOT BE LOADED -> Game_2_ZS3") != test.log.npos);
}

TEST_CASE("the loading screen stays until the next scene stands, and then lets presses through") {
    LoaderTest test;
    auto& screen = test.Find<CanvasGroup>("screen");
    CHECK_FALSE(screen.object().IsActive());
    test.Loader().SceneEnded();
    test.Run(0.55f);
    CHECK(screen.Opacity() == 1);
    // The bar stands at 90 of its 490 while the next scene is still to come and is full once it
    // has arrived.
    CHECK(test.Find<Rectangle>("bar").Size() == Vec2{90, 50});
    CHECK(test.Find<Text>("tip").Words().size() == 1);
    test.Way();
    test.Run(0.5f);
    // Half the opacity is gone 0.5 s after the arrival, so the fade takes about 1 s. That is why
    // 1.1 s are enough at the end of this test for the screen to be inactive.
    CHECK(screen.Opacity() == doctest::Approx(0.5f).epsilon(0.1));
    CHECK(test.Find<Rectangle>("bar").Size() == Vec2{490, 50});

    test.Loader().SceneEnded();  // the scene was a very short one: no flicker
    test.Frame(3);
    // The new transition takes up the screen at the opacity it has, about 0.5. Beginning again
    // from 0 would leave it far below 0.45 after three frames.
    CHECK(screen.Opacity() > 0.45f);
    test.Way();
    test.Run(1.1f);
    CHECK_FALSE(screen.object().IsActive());
}

TEST_CASE("music begins softly and fades with the next scene") {
    LoaderTest test;
    auto& music = test.Find<SoundSource>("GlobalManager");
    auto clip = std::make_shared<SoundClip>(SoundClip{.name = "song", .length = 60});
    test.Loader().PlayMusic(clip, true, 0.8f);
    // The steps add up: silence at 0.4 s, a soft beginning by 0.6 s, still below the wanted 0.8 at
    // 3.1 s, and there at 3.6 s.
    test.Run(0.4f);
    CHECK_FALSE(music.IsPlaying());
    test.Run(0.2f);
    CHECK(music.IsPlaying());
    CHECK(music.volume < 0.3f);
    test.Run(2.5f);
    CHECK(music.volume < 0.8f);
    test.Run(0.5f);
    CHECK(music.volume == doctest::Approx(0.8f));

    test.Load("next", R"({ "objects": [] })");
    test.Loader().PlayMusic(clip, true, 0.5f);
    test.Run(0.45f);
    // The song stood at 0.8 before, so a volume below 0.5 shows that it was faded down first. By
    // 0.45 + 3.2 = 3.65 s it has come to its new volume.
    CHECK(music.volume < 0.5f);
    test.Run(3.2f);
    CHECK(music.volume == doctest::Approx(0.5f));

    // Who goes home leaves it behind.
    test.Loader().CancelScenesAndGoBackToMainMenu();
    test.Until([] { return Scenes::ActiveName() == "TransitionScene"; });
    CHECK_FALSE(music.IsPlaying());
}

TEST_CASE("what a scene says last is heard on while the next one comes, but not by those who leave") {
    struct {
        const char* how;
        void (*ends)(TxSceneLoader&);
        bool isHeard;
    } cases[] = {
        {"it ends", [](TxSceneLoader& loader) { loader.SceneEnded(); }, true},
        {"left", [](TxSceneLoader& loader) { loader.FallSilent(), loader.SceneEnded(); }, false},
        {"left for the menu", [](TxSceneLoader& loader) { loader.CancelScenesAndGoBackToMainMenu(); }, false},
    };
    for (auto& each : cases) {
        CAPTURE(each.how);
        Clips clips;
        std::string file = clips.folder / "heard.wav";
        {
            LoaderTest test;
            Sound::Open(file);
            Sound::PlayOnce(clips.rising);
            test.Run(0.5f);
            each.ends(test.Loader());
            test.Run(0.5f);
        }
        Recording recording(file);
        // The call that ends the scene comes at 0.5 s, so one moment lies before it and one after.
        // A sound that is heard on is louder at the later moment; one that is cut off must be
        // exactly 0 there, not merely softer.
        CHECK((recording.At(0.95) > recording.At(0.45)) == each.isHeard);
        CHECK((recording.At(0.95) == 0) != each.isHeard);
    }
}

TEST_CASE("the file server replaces scenes for some versions of the app") {
    // Both limits belong to the range, so 1.0.0 to 1.0.0 still fits the app under test, while
    // 0.1.0 to 0.9.9 lies below it. A rule without maxVersion isn't applied, although its minimum
    // is that of the first row.
    struct {
        const char *rule, *loaded;
    } cases[] = {
        {R"("minVersion": {"major": 1, "minor": 0, "patch": 0}, "maxVersion": {"major": 1, "minor": 0, "patch": 0})",
         "new"},
        {R"("minVersion": {"major": 0, "minor": 1, "patch": 0}, "maxVersion": {"major": 0, "minor": 9, "patch": 9})",
         "old"},
        {R"("minVersion": {"major": 1, "minor": 0, "patch": 0})", "old"},
    };
    BackendTest test;
    for (auto& each : cases) {
        CAPTURE(each.rule);
        WriteFile(test.service.folder / "files/app/replaced_scenes/replacedscenes.json",
                  fmt::format(R"({{"replacedScenes": [{{{}, "sceneToReplace": "old", "sceneToUseInstead": "new"}}]}})",
                              each.rule));
        // The file is written before the loader is made, and the loader is destroyed at the end of
        // each round, so the next rule meets a new one. The frames after this give it time to
        // fetch the rules.
        auto& loader = MakeObject("loader").Add<TxSceneLoader>();
        test.Frame(20);
        CHECK(loader.CheckForReplacedScene("old") == each.loaded);
        CHECK(loader.CheckForReplacedScene("other") == "other");
        DestroyNow(&loader.object());
    }
}

TEST_CASE("a chain can refuse replaced scenes; the menu behind it is replaced all the same") {
    for (bool refuses : {true, false}) {
        BackendTest test;
        for (auto scene : {"TransitionScene", "Game_12", "Game_13", "TherapistMenu"})
            SceneFile::GiveScene(scene, R"({ "objects": [] })");
        WriteFile(test.service.folder / "files/app/replaced_scenes/replacedscenes.json", R"({"replacedScenes": [
            {"minVersion": {"major": 0}, "maxVersion": {"major": 9}, "sceneToReplace": "Game_12", "sceneToUseInstead": "Game_13"},
            {"minVersion": {"major": 0}, "maxVersion": {"major": 9}, "sceneToReplace": "TxMainMenu", "sceneToUseInstead": "TherapistMenu"}]})");
        auto& loader = TxSceneLoader::instance();
        test.Frame(20);
        // Ends the running scene, waits for the transition and tells where it has led, so two
        // calls in a row walk through the chain and out to the menu.
        auto next = [&] {
            loader.SceneEnded();
            test.Until([&] { return !loader.IsInTransition(); });
            return Scenes::ActiveName();
        };
        // The refusal covers the scenes of this chain: Game_12 stays itself or becomes Game_13.
        // The rule for TxMainMenu applies in both rounds.
        loader.PopulateScenes({"Game_12"}, refuses);
        CHECK(next() == (refuses ? "Game_12" : "Game_13"));
        CHECK(next() == "TherapistMenu");
    }
}
