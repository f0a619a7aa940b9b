/*
 * Loads a scene of a given name with nothing but the spooler in it, and checks that an intro leads
 * to its outro, an outro to the next intro, and other scenes nowhere.
 */
#include "../app/app_test.h"
#include "story/spooler.h"

TEST_CASE("which story scene comes next") {
    struct {
        std::string scene, next;
    } cases[] = {
        {"CS_Spooler", "CS_01_IN"},
        {"CS_12_In", "CS_12_Out"},
        {"CS_12_Out", "CS_13_In"},
        {"Game_1_ZS1", ""},
        {"End", ""},
    };
    for (auto& each : cases) {
        CAPTURE(each.scene);
        AppTest test;
        test.Load(each.scene, R"({ "objects": [ { "name": "spooler", "CS_Spooler": {} } ] })");
        CHECK(test.Find<CS_Spooler>("spooler").GetNextCutsceneName() == each.next);
    }
}
