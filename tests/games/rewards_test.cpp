/*
 * Lets a scripted child play four games until the reward shows, and checks by the number of rows
 * that it came after the expected number of tasks.
 */
#include "../framework/game_test.h"
#include "games/reading/shelves/shelves_view.h"

TEST_CASE("every game has something for the child after so many tasks") {
    auto there = [](const char* object) { return [=] { return Scenes::Find(object) != nullptr; }; };
    // The view is looked up only once the buffer holds more than one entry.
    auto repairs = [] {
        return TxGameManager::instance().txDataSave.currentGameDataBuffer.size() > 1 &&
               Scenes::First<m4g01g02_ui>()->shelfesHidden;
    };
    struct {
        const char* scene;
        int percent;
        std::function<bool()> reward;
        size_t tasks;
    } cases[] = {
        {"Game_1_ZS1", 100, there("Hearts(Clone)"), 8},
        {"Game_12", 60, there("BambooPiece(Clone)"), 10},
        {"Game_20", 30, there("hearts"), 10},
        {"m4g01", 70, repairs, 12},
    };
    for (auto& each : cases) {
        CAPTURE(each.scene);
        GameTest child(each.scene[0] == 'm' ? TarnukAPI::TxProduct::Sipuna : TarnukAPI::TxProduct::Ravolin);
        child.Open(each.scene);
        Scripts::Begin("play " + std::to_string(each.percent) + " 400");
        while (Scripts::IsRunning() && !each.reward()) child.Frame();
        // There is one row more than tasks: 8 tasks in Game_1_ZS1 make 9 rows.
        CHECK(child.Rows().size() == 1 + each.tasks);
    }
}
