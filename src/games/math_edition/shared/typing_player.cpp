/*
 * Types the asked number key by key on the first equation display found.
 */
#include "games/math_edition/shared/typing_player.h"
#include "engine/scene/scenes.h"

Task TypingPlayer::Play() {
    std::optional<int> solution = Solution();
    if (!solution) co_return;
    // A wrong answer is one too high: 13 for 12.
    int number = AnswersRight() ? *solution : *solution + 1;
    co_await Seconds(1.5f);
    for (char digit : std::to_string(number)) {
        co_await Tap(&Scenes::First<EquationDisplay>()->Keyboard().KeyOf(digit - '0').object());
        co_await Seconds(0.4f);
    }
}
