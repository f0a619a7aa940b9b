/*
 * Runs the panel cutscenes with the real content, first by themselves and then from within the
 * whole app. The fixture puts the cutscene's name into a static field which the panel scene is
 * loaded with, and the tests then follow the timeline director and its sound. The last test goes
 * through the game manager instead and looks at the day of the child's story after each way of
 * leaving.
 */
#include "../engine/troubles.h"
#include "../parents/menu_test.h"
#include "app/scenes/scene_loader.h"
#include "app/texts/texts.h"
#include "app/utility.h"
#include "engine/animation/character.h"
#include "engine/drawing/screen.h"
#include "engine/input/script.h"
#include "flow/game_manager.h"
#include "flow/story_manager.h"
#include "framework/player.h"
#include "parents/app_menu.h"
#include "story/panels/panel_cutscene.h"
#include <set>

namespace {

/// The panel scene by itself, with the real content.
struct PanelTest : SceneTest {
    PanelTest(const std::string& cutscene, const std::string& language) {
        Assets::UseFolder(ProgramFolder() + "content");
        LocManTextManager::instance().currentLanguageIndex = language == "de" ? 1 : 2;
        Screen::Resize(1024, 768);
        // Has to be set before the scene is loaded, since the scene gets no other word of which
        // cutscene is wanted.
        TxPanelCutscene::sceneToSpawn = cutscene;
        Scenes::Load("TxPanelCutscenes");
        Frame(2);
    }
    // The field is static and would otherwise reach into the next test.
    ~PanelTest() override { TxPanelCutscene::sceneToSpawn.clear(); }

    // Dereferences a static pointer, so a panel cutscene has to be there already.
    static TimelineDirector& Director() { return *CutsceneElement::playableDirector; }
};

std::vector<std::string> AllCutscenes() {
    PanelTest test("", "de");
    auto names = test.Find<DropDown>("cutscenes").options;
    // The first entry of the list is left out, as it is not the name of a cutscene.
    return {names.begin() + 1, names.end()};
}

}  // namespace

TEST_CASE(
    "every panel cutscene waits at one button with voice and pictures, at any speed, and a tap leads to its end") {
    // Gathered over all cutscenes and both languages, as the count at the end is about the whole
    // content and not about one cutscene.
    std::set<CutsceneElement::ElementType> types;
    auto names = AllCutscenes();
    CHECK(names.size() == 13);
    for (const std::string& name : names)
        for (auto [language, speed] : {std::pair<std::string, float>{"de", 1}, {"en", 100}}) {
            CAPTURE(name);
            CAPTURE(language);
            PanelTest test(name, language);
            Troubles troubles;
            TimelineDirector& director = test.Director();
            CHECK(director.timeline.voice->name == name + "_" + language);
            CHECK(director.timeline.marks.size() == 11);
            CHECK((director.Duration() >= 20 && director.Duration() <= 40));
            // Elements that are still hidden at the beginning have to be counted as well.
            for (auto* each : director.object().AllBelow<CutsceneElement>(Hidden::Included)) types.insert(each->type);

            TxUtility::SetTimeScaleAndAudioPitches(speed);
            test.Until([] { return Scenes::FindTagged("GoesOn"); });
            // The director stands still at the button: a second later its time is exactly the
            // same, and the paused sound is at the same place.
            float time = director.Time();
            test.Run(1);
            CHECK(director.Time() == time);
            CHECK(director.Need<SoundSource>().IsPaused());
            CHECK(director.Need<SoundSource>().Place() == time);
            // The halt lies 0.2 seconds before one of the marks, for example at 9.8 for a mark at
            // 10.
            CHECK(std::ranges::any_of(director.timeline.marks,
                                      [&](float mark) { return mark - time == doctest::Approx(0.2); }));
            for (Character* each : Scenes::All<Character>()) CHECK_FALSE(each->Playing().ends_with("talk"));

            // The speed is set for the whole program, so it goes back to normal before the tap and
            // before the next cutscene.
            TxUtility::SetTimeScaleAndAudioPitches(1);
            Scripts::Begin("tap button");
            test.Until([] { return Scenes::ActiveName() != "TxPanelCutscenes"; });
            CHECK(troubles.told == "");
        }
    CHECK(types.size() == 11);
}

TEST_CASE("a panel cutscene without an English telling plays the German one, after three still seconds") {
    // Only a German timeline is given, and it has to be known before the fixture loads the scene.
    SceneFile::GiveTemplate("tx/stories/prefabs/german", R"({ "TimelineDirector": {}, "SoundSource": {},
        "CutsceneElement": { "type": "Story", "timelineDe": "tx/stories/voices/e00_cs00_de" } })");
    PanelTest test("german", "en");
    test.Run(2.9f);
    CHECK_FALSE(test.Director().IsActive());
    // Four seconds have passed by now: three of stillness and one of playing, so the director is
    // at about 1.
    test.Run(1.1f);
    CHECK(test.Director().Time() == doctest::Approx(1).epsilon(0.05));
    CHECK(test.Director().Need<SoundSource>().clip->name == "e00_cs00_de");
}

TEST_CASE("only a panel outro that was watched or skipped leads the story on, once, and without a question") {
    // The expected day starts from 1 in each case. An intro leaves it there, an outro moves it to
    // 2, and so does one skipped before it has begun or while it waits. An outro that doesn't
    // exist moves nothing.
    struct {
        std::string cutscene;
        float skipAfter;  // below 0: it is watched
        int day;
    } cases[] = {
        // cutscene, seconds until the menu skips: the story's day
        {"e01_cs01_in", -1, 1},  {"e00_cs00", 5, 1},
        {"e01_cs01_out", -1, 2}, {"e01_cs01_out", 1, 2},  // before it has begun
        {"e01_cs01_out", 30, 2},                          // at its button
        {"missing_out", -1, 1},
    };
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    app.client().Subusers->SelectActive(0);
    Subusers::ActiveChild()->TobixStoryData = {};
    // Story 1 counts as finished once, so the introduction is no longer due and story 2 is the one
    // that moves.
    Subusers::ActiveChild()->TobixStoryData.SetStoryProgress({.storyId = 1, .finishedCount = 1});
    TxTobixStoryManager::SetLastPickedStory(TxTobixStoryManager::stories[2]);
    for (auto& each : cases) {
        CAPTURE(each.cutscene);
        CAPTURE(each.skipAfter);
        app.client().Subusers->SelectActive(0);
        // Back to day 1, so that a case doesn't build on the day the one before has reached.
        TxTobixStoryManager::SetProgressForStoryId(2, 1);
        // The last case may still be on its way to the menu, and a new game should start from a
        // settled scene.
        app.Until([] { return !TxSceneLoader::instance().IsInTransition(); });
        TxGameManager::StartGame({"TxPanelCutscenes?" + each.cutscene});
        app.Until([] { return Scenes::ActiveName() == "TxPanelCutscenes"; });
        if (each.skipAfter < 0) Scenes::First<Player>()->Begin(100);
        else {
            app.Run(each.skipAfter);
            // Two presses in a row, as an impatient user makes them; the day must still move by
            // one at most.
            for (int press = 0; press < 2; press++) CallOperation(*AppMenu::IfThere(), "OnSkipCutscene");
            app.Run(4);
            CHECK(Scenes::ActiveName() != "TxPanelCutscenes");
        }
        app.Until([] { return Scenes::ActiveName() == "TxMainMenu"; });
        CHECK(app.Child().TobixStoryData.GetStoryProgressById(2).currentDay == each.day);
    }
    // The game manager's way filled the static field too, and here no fixture clears it.
    TxPanelCutscene::sceneToSpawn.clear();
}
