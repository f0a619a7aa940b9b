/*
 * Plays the matrix span test by itself: it taps yes or no when a question is asked, and otherwise
 * the marked cells, then "next".
 */
#include "assessment/matrix_span/matrix_span.h"
#include "assessment/shared/test_player.h"
#include "engine/scene/scenes.h"

class MatrixSpanPlayer : public TestPlayer {
    Task Answer(bool right) override {
        const Test_MS& test = Need<Test_MS>();
        if (test.AsksQuestion()) {
            // Where yes is correct, a wrong answer taps "no", and the reverse.
            bool isYes = test.CurrentItem().correct == MixedValue("Area includes Dot");
            co_await Tap(Scenes::Find(isYes == right ? "yes" : "no"));
            co_return;
        }
        std::string pattern = test.CurrentItem().stim;
        // A wrong answer skips the first marked cell: "0110" is tapped as "0010".
        if (!right) pattern[pattern.find('1')] = '0';
        for (size_t cell = 0; cell < test.Cells(); cell++)  // there are none once the time is up
            if (pattern[cell] == '1') co_await Tap(&test.Cell(cell));
        co_await Tap(Scenes::Find("next"));
    }

    SCENE_VALUES(MatrixSpanPlayer, TestPlayer)
};
COMPONENT(MatrixSpanPlayer)
