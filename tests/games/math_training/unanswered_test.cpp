/*
 * Leaves training games unanswered and checks that the clock alone moves them on. In the first
 * case the tutorial is heard twice, the game runs until its scene is left, and the stored summary
 * is then compared with a table of row endings and task counts. The second case shortens the game
 * time so that a little of it remains once a result has been shown, and expects a further task.
 */
#include "framework/loops/training_game.h"
#include "framework/player.h"
#include "training_test.h"

TEST_CASE("a child hears the tutorial twice and then only watches: each task runs out, and the service has them all") {
    struct {
        const char *scene, *rowEnd;
        size_t tasks;  // in ten minutes
    } games[] = {
        // scene, from the responses on, tasks
        {"Game_2_ZS3", "-1 -1 -1 30000 False False False False", 18},
        {"Game_4_COR", "-1 -1 -1 -1 -1 -1 -1 -1 15000 False False False False False False False False False", 22},
        {"Game_5_NB1", "False 15000 False", 20},
        {"Game_6_NB2", "-1 -1 -1 10000 False False False False", 27},
        {"Game_7_MVE", "0 10000 False", 29},
        {"Game_8_BLI", "-1 10000 False", 28},
        {"Game_9_ZFR", "0 15000 False", 23},
        {"Game_10_TGE", "0 0 0 15000 False", 25},
        {"Game_11_FME", "-1 -1 -1 False False False 15000 False", 19},
        {"Game_17", "-1 0 -1 -1 90000 False", 7},
        {"Game_18_FME2", "0 0 0 False False False 15000 False", 21},
        {"Game_19", "  90000 False", 7},
    };
    for (auto [scene, rowEnd, tasks] : games) {
        INFO(std::string(scene));
        TrainingTest child;
        child.Open(scene);
        child.UntilTutorialEnds();
        child.Press("repeat");
        child.Run(3);
        child.UntilTutorialEnds();

        child.Find("Script").Add<Player>().Begin(0);  // of no game: it only taps what leads on
        std::string columns;
        // The column names have to be taken while the scene still runs, because another one is
        // active after the loop.
        while (Scenes::ActiveName() == scene) {
            if (columns.empty() && !child.Rows().empty()) columns = child.OwnColumns();
            child.Frame();
        }

        auto stored = child.Stored();
        std::string data(stored.at("summaries").at(0).at("data").as_string());
        // With semicolons turned into spaces, an empty cell leaves two spaces in a row:
        // "x;;90000;False" becomes "x  90000 False", which is why the ending for Game_19 starts
        // with two.
        auto lines = Lines(Replace(Replace(data, "\"", ""), ";", " "));
        // Blank lines would spoil the count below, which expects one heading line and then a line
        // for each task.
        std::erase(lines, "");
        CHECK(lines.size() == 1 + tasks);
        CHECK(lines[0].ends_with(columns));
        for (size_t i = 1; i < lines.size(); i++) CHECK_MESSAGE(lines[i].ends_with(rowEnd), lines[i]);
        CHECK(stored.at("gold") == 0);
    }
}

TEST_CASE("whoever has time left when a task's result was shown gets another task") {
    struct {
        const char* scene;
        float result;  // seconds from the row on
    } games[] = {{"Game_3_MVA", 1.2f}, {"Game_7_MVE", 4}};
    for (auto [scene, result] : games) {
        INFO(std::string(scene));
        TrainingTest child;
        child.OpenAndSkip(scene);
        child.UntilRow();
        // Leaves 0.2 seconds beyond the showing of the result, so 1.4 seconds for Game_3_MVA.
        child.Find<TrainingGame>("Script").GameTimeLeft(result + 0.2f);
        child.UntilRow();
        CHECK(Scenes::ActiveName() == scene);
    }
}
