/*
 * Lays one card at set places over a number line and checks the number read there, the verdict
 * within a tolerance, and how long the marks for it stay.
 */
#include "../../framework/hud_test.h"
#include "engine/scene/pool.h"
#include "games/math_training/shared/line.h"

TEST_CASE("the number line: where a card lies, and whether it is right there") {
    // from 100 to 1100
    HudTest test(R"({ "template": "txr/shared/line/Zahlenstrahl", "name": "line", "at": [600, 130, 100] },)");
    // The line is 1000 units long and runs to 20, so 50 units are one number: a middle of 700
    // reads as (700 - 100) / 50 = 12. Both ends count as off the line and give -1.
    auto& line = test.Find<Zahlenstrahl>("line");
    boxClass& card = Pool::Take("boxText")->Need<boxClass>();
    card.p_value(12);
    CHECK(line.AllBoxesHaveValidPositions());  // as there are none
    line.p_trackedBoxes = {&card};

    struct {
        float middle;
        int tolerance;
        float number;
        bool right;
    } cases[] = {
        {700, 0, 12, true}, {600, 2, 10, true},   {800, 2, 14, true},    {805, 2, 14.1f, false},
        {700, 2, 12, true}, {100, 20, -1, false}, {1100, 20, -1, false},
    };
    for (auto& each : cases) {
        CAPTURE(each.middle);
        card.Middle({each.middle, 400});
        CHECK(line.GetBoxPositions()[0] == doctest::Approx(each.number));
        CHECK(line.ShowCorrectPositions(3, each.tolerance)[0] == each.right);
        CHECK(line.AllBoxesHaveValidPositions() == (each.number >= 0));
    }

    card.Middle({800, 400});
    // These marks would end after 9 seconds. The second call comes after 8 and asks for 3 more, so
    // at 10 seconds they must still be there, and at 11.1 be gone.
    line.ShowCorrectPositions(9, 1);
    test.Run(8);
    line.ShowCorrectPositions(3, 1);
    test.Run(2);
    CHECK(Scenes::Find("bad"));  // the end of the first ones does not take it away
    test.Run(1.1f);
    CHECK_FALSE(Scenes::Find("bad"));
    CHECK(Scenes::Find("marker(Clone)"));
    card.object().Hide();
    test.Frame();
    CHECK_FALSE(Scenes::Find("marker(Clone)"));

    line.p_maxValue(1000);
    CHECK(test.Find<Text>("center").PlainWords() == "500");
}
