/*
 * Plays the number line test by dragging the marker to a place near the number asked for.
 */
#include "assessment/number_line/number_line.h"
#include "assessment/shared/test_player.h"
#include "engine/scene/scenes.h"

class NumberLineTestPlayer : public TestPlayer {
    Task Answer(bool right) override {
        const Test_ZS& test = Need<Test_ZS>();
        // An error of 2 is within the test's tolerance of 5, and 20 is not. It points towards the
        // middle to stay on the line: for 72 the wrong place is 52, for 2 it is 22.
        int number = test.CurrentItem().correct.As<int>(), error = right ? 2 : 20;
        co_await Drag(Scenes::Find("marker"), test.PlaceOf(number < 50 ? number + error : number - error));
    }

    SCENE_VALUES(NumberLineTestPlayer, TestPlayer)
};
COMPONENT(NumberLineTestPlayer)
