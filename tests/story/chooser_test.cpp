/*
 * Plays the scene in which a child chooses its story, in the running app. The fixture writes the
 * progress of three stories into the child, starts its day and waits until the chooser is there.
 * The tests then tap books or buttons and look at what is shown, which story counts as picked last
 * and which scene follows. Story 0 is the one picked last from the start.
 */
#include "../parents/menu_test.h"
#include "app/resources/resource.h"
#include "app/scenes/scene_loader.h"
#include "app/texts/texts.h"
#include "flow/start_kid_day.h"
#include "flow/story_manager.h"
#include "story/chooser/cutscene_selector.h"

namespace {

/// A child that has been through the first story stands before the books.
struct ChooserTest : MenuTest {
    // The three numbers are the story's id, how far the child is, and how often it has finished.
    // The first story is fixed at one finish; tests vary the other two.
    explicit ChooserTest(TobixStoryProgress second = {1, 1, 0}, TobixStoryProgress third = {2, 1, 0})
        : MenuTest(R"({"children": [{"name": "Mia"}]})") {
        Subuser& child = client().Subusers->Item(0);
        child.TobixStoryData.storyProgress = {{0, 16, 1}, second, third};
        // The progress must be in place before the day starts, and the day starts only when no
        // change of scene is under way.
        Until([] { return !TxSceneLoader::instance().IsInTransition(); });
        TxStartKidDay::StartKidDay(child);
        Until([] { return Scenes::ActiveName() == "TxCutsceneSelector"; });
        Run(5.5f);
    }

    Object& Part(int story, const std::string& path) { return *Find("story " + std::to_string(story)).Child(path); }
};

// Reads the title from the app's own tables, so the tests don't depend on the wording.
std::string TitleOf(int story) {
    return LocManTextManager::instance().GetStringForId(TxTobixStoryManager::stories[story].titleTranslationId);
}

}  // namespace

TEST_CASE("each book shows its title, how far the child is, its trophy, and whether it was picked last") {
    ChooserTest app({1, 1, 2}, {2, 5, 0});
    struct {
        float bar;
        // The trophy's number is one less than the finishes: 1 gives trophy_0, 2 gives trophy_1,
        // and 0 gives none.
        std::string trophy;
    } books[] = {{312.5f, "trophy_0"}, {0, "trophy_1"}, {500, "notrophy"}};
    for (int id = 0; id < 3; id++) {
        CAPTURE(id);
        CHECK(app.Part(id, "face/title").Need<Text>().Words() == TitleOf(id));
        for (const char* bar : {"face/bar/done", "face/bar/gloss"})
            CHECK(app.Part(id, bar).Need<Rectangle>().Size().x == doctest::Approx(books[id].bar));
        CHECK(app.Part(id, "face/trophy").Need<Sprite>().PictureName().find(books[id].trophy) != std::string::npos);
        CHECK(app.Part(id, "face/flag").IsShown() == (id == 0));
        CHECK_FALSE(app.Part(id, "face/lock").IsShown());
    }
    // Story 2 was never finished, so playing without a story isn't offered yet.
    CHECK_FALSE(app.Find("no story").IsShown());
    CHECK(app.Find("clouds").Children().size() == 2);  // only those that were copied from
}

// Story 0 starts without a question, at its progress of 16. After "no" the chooser stays and story
// 0 remains picked. After "yes" the scene depends on whether the introduction was finished before.
TEST_CASE("a book begins the day, another one than last time only after a yes") {
    struct {
        std::string touches;
        int introductions, picked;
        std::string scene;
    } cases[] = {
        // touches, how often the introduction was finished: the story picked, the scene that follows
        {"tap story 0", 0, 0, "CS_16_In"},
        {"tap story 2\ntap buttons/no", 0, 0, "TxCutsceneSelector"},
        {"tap story 2\ntap buttons/yes", 0, 2, "TxPanelCutscenes?e00_cs01_in"},
        {"tap story 2\ntap buttons/yes", 1, 2, "TxPanelCutscenes?e01_cs03_in"},
    };
    for (auto& each : cases) {
        CAPTURE(each.touches);
        ChooserTest app({1, 1, each.introductions}, {2, 3, 0});
        app.Do(each.touches);
        app.Run(2);
        CHECK(TxTobixStoryManager::GetLastPickedStoryId() == each.picked);
        CHECK(TxSceneLoader::instance().GetCurrentSceneName() == each.scene);
    }
}

TEST_CASE("the question shows the new story beside the old one") {
    ChooserTest app;
    app.Do("tap story 2\nwait page/new");
    app.Run(1);
    // "new" is the tapped book, "old" the one picked last; picture and name must belong to the
    // same story.
    for (auto [name, id] : {std::pair("new", 2), {"old", 0}}) {
        Object& cover = app.Find(name);
        CHECK(cover.Need<Sprite>().PictureName().find("msgb_story_" + std::to_string(id)) != std::string::npos);
        CHECK(cover.Child("name")->Need<Text>().Words() == TitleOf(id));
    }
}

TEST_CASE("who knows every story may play without one, and once the day has begun no tap changes it") {
    ChooserTest app({1, 1, 1}, {2, 1, 1});
    // Calls the selector directly, past the touch handling, with the last story and with another
    // one that would normally bring up the question.
    auto& chooser = app.Find<TxCutsceneSelector>("script");
    app.Do("tap no story");
    chooser.OnSelectEpisode(0);
    chooser.OnSelectEpisode(2);
    app.Run(0.4f);
    CHECK_FALSE(Scenes::Find("new"));  // the question
    app.Run(2);
    CHECK(TxGames::GetCurrentSceneGameDefinition());
    // A day without a story leaves the last pick as it was.
    CHECK(TxTobixStoryManager::GetLastPickedStoryId() == 0);
}
