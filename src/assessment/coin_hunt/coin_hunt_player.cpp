/*
 * Plays the hunt by itself: when a task is open it pauses, decides whether to be right, and taps
 * the matching buttons.
 */
#include "assessment/coin_hunt/coin_hunt.h"
#include "framework/player.h"
#include <algorithm>

class LerntestPlayer : public Player {
    Task Play() override {
        if (!Need<LerntestNeu>().IsWaitingForAnswer()) co_return;
        co_await Seconds(2.5f);
        bool isRight = AnswersRight();
        auto tasks = Need<LerntestNeu>().Tasks();
        auto& view = Need<LerntestUiController>();
        if (!tasks.enableNumericInput) {
            // To be wrong about an ascending row it says no, about any other yes.
            bool saysYes = isRight == std::ranges::is_sorted(tasks.output);
            co_await Tap(view.panelButtonYesNo->Child(saysYes ? "yes" : "no"));
            co_return;
        }
        int result = tasks.output.back();
        // Flipping the lowest bit turns 12 into 13 and 13 into 12.
        std::string digits = std::to_string(isRight ? result : result ^ 1);  // its neighbour, which is as long
        for (char digit : digits) co_await Tap(view.panelButtonNumbers->Child(std::string{digit}));
    }

    SCENE_VALUES(LerntestPlayer, Player)
};
COMPONENT(LerntestPlayer)
