/*
 * Taps all cards in two scenes until the clock starts, then checks that it still runs two seconds
 * later and no row exists, since a tap taken as an answer would have been logged.
 */
#include "../../framework/game_test.h"
#include "framework/boxes/number_box.h"
#include "framework/hud/ui_control.h"

TEST_CASE("cards take no tap before the clock runs") {
    GameTest child;
    for (const char* scene : {"Game_3_MVA", "Game_12"}) {
        CAPTURE(scene);
        child.Open(scene);
        auto& hud = child.Find<UIControl>("UI_CONTROL");
        hud.HideHelp();  // skips the tutorial
        child.Until([&] {
            if (hud.p_script_clock->m_active) return true;
            for (boxClass* card : Scenes::All<boxClass>()) card->Pressed({});
            return false;
        });
        child.Run(2);
        CHECK(hud.p_script_clock->m_active);
        CHECK(child.Rows().empty());
    }
}
