/*
 * Checks how the child's story moves through its days, first in the manager's own data and then as
 * the service has stored it. The fixture signs in with one child and makes it active, since the
 * progress belongs to the active child. The second test ends story scenes in various ways, lets
 * the client send its changes and reads the result back from the account.
 */
#include "../backend/backend_test.h"
#include "app/scenes/scene_loader.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "flow/story_manager.h"
#include "story/story_scene.h"

namespace {

/// An account with a new child, which plays.
struct ProgressTest : BackendTest {
    ProgressTest() {
        account = SignIn(R"({"children": [{"name": "Mia"}]})");
        REQUIRE(Wait(client().Subusers->Load()));
        client().Subusers->SelectActive(0);
    }
    // Needs an active child, as the pointer is followed unasked.
    TobixStoryData& Data() { return Subusers::ActiveChild()->TobixStoryData; }
    /// The first story's day and how often it was finished, as the service has them: "2, 0"
    std::string Kept() {
        // Changes go out through a queue; until it is empty the service may still have the old
        // state.
        Until([&] { return !client().Subusers->HasQueue(); });
        // The progress is stored as JSON text within the account's JSON, so it is parsed a second
        // time. Text that can't be read counts as fresh data.
        auto data =
            FromJson<TobixStoryData>(Stored(account, 0).at("tobixStoryData").as_string()).value_or(TobixStoryData());
        auto& story = data.GetStoryProgressById(0);
        return fmt::format("{}, {}", story.currentDay, story.finishedCount);
    }

    boost::json::value account;
};

}  // namespace

TEST_CASE("the child's story decides which scenes frame the day, and how it goes on") {
    ProgressTest test;
    // Story 0 has 30 days and story 2 has 5; finishing the last day goes back to day 1 and adds
    // one to the finished count. While the introduction, story 1, was not finished, it comes
    // before story 2 and is what moves on. Picks that name no story, -1 and 7, are treated as
    // story 0.
    struct {
        int picked, story, day, introductions;
        std::string in, out;
        int next, finished;
    } cases[] = {
        {0, 0, 1, 0, "CS_01_In", "CS_01_Out", 2, 0},
        {0, 0, 9, 0, "CS_09_In", "CS_09_Out", 10, 0},
        {0, 0, 30, 0, "CS_30_In", "CS_30_Out", 1, 1},
        {2, 1, 1, 0, "TxPanelCutscenes?e00_cs01_in", "TxPanelCutscenes?e00_cs01_out", 1, 1},  // first its introduction
        {2, 2, 3, 1, "TxPanelCutscenes?e01_cs03_in", "TxPanelCutscenes?e01_cs03_out", 4, 0},
        {2, 2, 5, 1, "TxPanelCutscenes?e01_cs05_in", "TxPanelCutscenes?e01_cs05_out", 1, 1},
        {1, 1, 1, 4, "TxPanelCutscenes?e00_cs01_in", "TxPanelCutscenes?e00_cs01_out", 1, 5},
        {-1, 0, 4, 0, "CS_04_In", "CS_04_Out", 5, 0},  // from old profiles
        {7, 0, 4, 0, "CS_04_In", "CS_04_Out", 5, 0},
    };
    for (auto& each : cases) {
        CAPTURE(each.in);
        // Fresh data for each case, otherwise days and counts of the last one would remain.
        test.Data() = {};
        test.Data().lastPickedStoryId = each.picked;
        test.Data().GetStoryProgressById(1).finishedCount = each.introductions;
        test.Data().GetStoryProgressById(each.story).currentDay = each.day;
        CHECK(TxTobixStoryManager::GetBothCutscenesForActiveForToday() == std::pair(each.in, each.out));
        TxTobixStoryManager::SetStoryDayFinished();
        CHECK(test.Data().GetStoryProgressById(each.story).currentDay == each.next);
        CHECK(test.Data().GetStoryProgressById(each.story).finishedCount == each.finished);
    }
}

// Played or skipped, one or both in either order, gives day 2 and not 3. Escaping, the parents'
// demo and an intro leave day 1.
TEST_CASE("an outro leads the story on by one day, whoever ends it and however often") {
    struct {
        std::string scene;
        std::vector<StoryScene::How> ends;
        bool parents;
        std::string kept;
    } cases[] = {
        {"CS_01_Out", {StoryScene::Played}, false, "2, 0"},
        {"CS_01_Out", {StoryScene::Skipped}, false, "2, 0"},
        {"CS_01_Out", {StoryScene::Played, StoryScene::Skipped}, false, "2, 0"},
        {"CS_01_Out", {StoryScene::Skipped, StoryScene::Played}, false, "2, 0"},
        {"CS_01_Out", {StoryScene::Escaped}, false, "1, 0"},
        {"CS_01_Out", {StoryScene::Played}, true, "1, 0"},
        {"CS_01_In", {StoryScene::Played, StoryScene::Skipped}, false, "1, 0"},
    };
    for (auto& each : cases) {
        CAPTURE(each.scene);
        ProgressTest test;
        TarnukAPI::Instance().isParentDemo = each.parents;
        test.Load(each.scene, R"({ "objects": [] })");
        // Both ends reach the same scene without a frame between them, as when somebody skips just
        // as it finishes.
        for (auto how : each.ends) StoryScene::instance().End(how);
        // Starting the scene again is offered just where the day did not count.
        CHECK(SceneRestart::IsOffered() == (each.kept == "1, 0"));  // no day counts twice
        // Time for the change of scene to run before the stored state is read.
        test.Run(3);
        CHECK(test.Kept() == each.kept);
        // The flag belongs to a shared instance and would turn the cases after it into demos.
        TarnukAPI::Instance().isParentDemo = false;
    }

    ProgressTest test;
    test.client().Subusers->UnselectActive();
    test.Load("CS_01_Out", R"({ "objects": [] })");
    // Without an active child there is no progress to write, but the scene still has to be left.
    StoryScene::instance().End(StoryScene::Skipped);  // nobody's story goes on
    CHECK(TxSceneLoader::instance().IsInTransition());
}
