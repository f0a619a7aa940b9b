/*
 * Drives the developers' scenes through their own controls: it opens them with the scene loader,
 * presses buttons, lets simulated time run and then looks at objects, log and settings.
 * DevelopTest adds one child, Mia, to the menu test, and its Enter is the common way into a scene,
 * so that a test begins after the transition and with a child selected. Where a scene must run
 * without trouble, a Troubles collector is made before the scene is entered, and must have been
 * told nothing by the end.
 */
#include "../engine/troubles.h"
#include "../parents/menu_test.h"
#include "app/scenes/scene_loader.h"
#include "engine/data/text.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/text.h"
#include "engine/input/hand.h"
#include "framework/decoration/handles.h"
#include "framework/decoration/scenery.h"
#include "framework/hud/ui_control.h"
#include "framework/older/game_loading_screen.h"
#include <algorithm>

namespace {

struct DevelopTest : MenuTest {
    explicit DevelopTest(const std::string& edition = "math")
        : MenuTest(R"({"children": [{"name": "Mia"}]})", edition) {}
    // The pretended insets belong to Screen and not to the app, so they would outlast a test, even
    // one that stops at a failed check.
    ~DevelopTest() override { Screen::Pretend(0, 0); }

    // Waits for a running transition first, then gives the loader a list of this single scene and
    // ends the present one, which makes the loader go on to it. The name alone does not show that
    // the scene is ready, so the end of the transition is awaited too.
    void Enter(const std::string& scene) {
        TxSceneLoader& loader = TxSceneLoader::instance();
        Clock::LetGoAll();
        Until([&] { return !loader.IsInTransition(); });
        client().Subusers->SelectActive(0);
        loader.PopulateScenes({scene});
        loader.SceneEnded();
        Until([&] { return Scenes::ActiveName() == scene && !loader.IsInTransition(); });
        Run(0.5f);
    }
};

}  // namespace

TEST_CASE("every developers' scene opens, and each of its buttons can be pressed") {
    DevelopTest app;
    Troubles errors(Troubles::IsErrorOrMissing);
    for (const std::string& scene : Bundle::Open(Assets::Folder() + "/develop")->Scenes()) {
        CAPTURE(scene);
        app.Enter("TransitionScene");
        // Buttons that are there already in the transition scene belong to the app around the
        // scenes, and are left out of the pressing below.
        std::vector<Button*> lasting = Scenes::All<Button>(Hidden::Included);
        app.Enter(scene);
        // These are Refs and not plain pointers because a click may destroy other buttons; each is
        // tested again before its turn.
        std::vector<Ref<Button>> buttons;
        for (Button* each : Scenes::All<Button>(Hidden::Included))
            if (std::ranges::count(lasting, each) == 0) buttons.push_back(each);
        for (auto& button : buttons) {
            if (!button || !button->IsActive()) continue;
            button->Click();
            app.Run(0.3f);
        }
        app.Run(5);
        for (Text* text : Scenes::All<Text>()) CHECK(text->Words().find("text missing") == std::string::npos);
    }
    CHECK(errors.told == "");
}

TEST_CASE("Page Up hides the counters of a level, and shows them again") {
    DevelopTest app;
    app.Enter("Showcase");
    Object& counters = *app.Find("DebugStuff").Child("BG");
    for (bool isShown : {false, true}) {
        app.Do("key PageUp");
        CHECK(counters.IsActive() == isShown);
    }
}

TEST_CASE("all panels of the decorations work, and ten minutes of fireworks leave nothing behind") {
    DevelopTest app;
    Troubles errors(Troubles::IsErrorOrMissing);
    app.Enter("Decorations");
    auto& panels = app.Find<SubPanelGoCanvasSwitcher>("panels");
    // The loop ends when NextPanel has come round to panel 0, so the number is tested after the
    // step. Tested before it, a start on panel 0 would visit none.
    do {
        for (Button* button : panels.object().AllBelow<Button>()) button->Click();
        app.Run(3);
        panels.NextPanel();
    } while (panels.GetActivePanel() != 0);

    while (panels.GetActivePanelName() != "EndFireworks") panels.LastPanel();
    auto& fireworks = app.Find<EndFireworks>("fireworks");
    // Of the 600 seconds ordered, 300 pass before the first look, which must find fireworks. The
    // second look comes at 610, 10 seconds after the end, when the last of them must be gone.
    fireworks.Start(fireworks.StartFireworks(600));
    app.Run(300);
    CHECK_FALSE(fireworks.object().Children().empty());
    app.Run(310);
    CHECK(fireworks.object().Children().empty());
    CHECK(errors.told == "");
}

TEST_CASE("the loading overlay stays whole when it is shown, hidden and shown again at once") {
    DevelopTest app;
    app.Enter("Workshop");
    auto& overlay = app.Find<LoadingScreen>("GameLoadingScreen");
    Object& percent = *overlay.object().Child("percent");
    float rest = percent.LocalPosition().y;
    overlay.progressPercent(57);
    overlay.ShowScreen();
    app.Run(2.5f);
    overlay.HideScreen();
    // Compared directly after HideScreen, with no frame between, so that a jump at the very start
    // of the hiding would show.
    CHECK(percent.LocalPosition().y == rest);
    app.Run(0.7f);
    // Comes 0.7 seconds after the hiding began; whatever that did to the opacity of the parts has
    // to be back at 1 four seconds later.
    overlay.ShowScreen();
    app.Run(4);
    for (const char* part : {"sky", "shine", "ball", "sign"})
        CHECK(overlay.object().Child(part)->Need<Sprite>().Alpha() == 1);
    CHECK(percent.IsActive());
    CHECK(percent.Need<Text>().Words() == "57");
}

TEST_CASE("the template plays from its story to its reward, and explains once more at request") {
    DevelopTest app;
    Troubles errors(Troubles::IsErrorOrMissing);
    app.Enter("GameTemplate");
    app.Run(15);
    app.Click("answer");
    app.Find("TutorialBox").GetBelow<Button>()->Click();
    app.Until([&] { return app.Find<UIControl>("UI_CONTROL").p_coins() == 1; });  // after a time-out
    app.Click("explain");
    app.Until([&] { return app.Find("tobix_Tut").IsActive(); });
    CHECK(errors.told == "");
}

TEST_CASE("the simulator plays sixty days, and a real child keeps its plan") {
    DevelopTest app("reading");
    app.Enter("PlanSimulator");
    // Dropping empty lines keeps a line break at the end from counting as a day.
    auto output = [&] { return Split(app.Find<::Text>("output").Words(), '\n', EmptyParts::Drop); };
    app.Find<InputField>("least").Words("a lot");
    app.Find<Button>("run").Click();
    CHECK(output() == std::vector<std::string>{"The field 'least' holds no number."});

    // The same number goes into least and most, which leaves no range to draw from and makes the
    // last score foreseeable: 2500 with 100 ends at 3600, and 900 with 0 ends at 0, not below it.
    for (auto [start, right, end] : {std::tuple("2500", "100", "3600"), {"900", "0", "0"}}) {
        app.Find<InputField>("score").Words(start);
        for (const char* bound : {"least", "most"}) app.Find<InputField>(bound).Words(right);
        app.Find<DropDown>("mode").Select(1);
        app.Find<Button>("run").Click();
        CHECK(output().size() == 60);
        CHECK(app.Find<InputField>("score").Words() == end);
    }
    app.Enter("TxMainMenu");
    // MaxGamesPerDay is static and the training mode belongs to the child, so both would carry the
    // simulator's values on if these were not put back.
    CHECK(TarnukAPI::MaxGamesPerDay == 2);
    CHECK(app.Child().Settings.Sipuna().trainingMode == SipunaSettings::TrainingMode::Kombiniert);
}

TEST_CASE("corner buttons keep clear of a notch") {
    DevelopTest app;
    app.Enter("Game_12");
    // The round with 0 comes second, to show that the buttons move back once the notch is gone.
    for (float inset : {100.f, 0.f}) {
        Screen::Pretend(inset, 0);
        app.Frame(2);
        auto leftEdge = [&](const char* name) {
            auto& button = app.Find<Rectangle>(name);
            return button.ToScreen({button.Local().left, 0}).x;
        };
        CHECK(leftEdge("tab") == doctest::Approx(inset));
        // With an inset of 100 this edge must lie between 100 and 130, so beside the notch but not
        // far from it.
        CHECK(leftEdge("skipBTN") > inset);
        CHECK(leftEdge("skipBTN") < inset + 30);
    }
}
