/*
 * Leaves each game's tutorial at its various marks, or hears it a second time, and checks that the
 * first task can still be solved. One EditionTest serves the listed games by having its scene name
 * replaced before each GoToMark, which opens the scene anew.
 */
#include "edition_test.h"
#include "framework/loops/math_game.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

static void SolveFirstTask(EditionTest<MathLoop>& child) {
    child.NextTask();
    child.Run(1);
    // The hand counts as gone once its middle has a negative y.
    CHECK(Hand::MiddleOf(TutorialHandCursor::instance->object()).y < 0);
    child.Find<Player>("Script").Begin(100);
    child.NextRow();
    CHECK(child.Cell("accurate") == "True");
}

TEST_CASE("after a tutorial that was skipped at any mark, or heard twice, the hand is gone and the first task can be "
          "solved") {
    struct {
        const char* scene;
        int marks;
    } games[] = {{"Game_21", 8}, {"Game_22", 8}, {"Game_23", 7}, {"Game_24", 6}, {"Game_26", 6}, {"Game_28", 4}};
    EditionTest<MathLoop> child("");
    for (auto& game : games) {
        child.scene = game.scene;
        CAPTURE(child.scene);
        for (int mark = 1; mark < game.marks; mark++) {
            CAPTURE(mark);
            child.GoToMark(mark, 0.3f);
            child.hud().HideHelp();
            SolveFirstTask(child);
        }
        child.GoToMark(game.marks, 0);
        child.Press("repeat");
        child.Run(1);
        child.Press("play");
        SolveFirstTask(child);
    }
}
