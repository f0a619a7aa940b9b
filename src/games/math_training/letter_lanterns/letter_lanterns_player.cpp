#include "framework/player.h"
#include "games/math_training/letter_lanterns/letter_lanterns.h"

/// Taps the tile of the glowing lantern. In a task that is to be wrong, its last answer is the neighbour's letter.
class Game_6_Player : public Player {
    Task Play() override {
        const auto& game = Need<Game_6_NB2>();
        if (!game.IsWaitingForAnswer()) co_return;
        const auto& quiz = game.CurrentQuiz();
        size_t question = quiz.answers.size(), lantern = quiz.asked[question];
        if (question + 1 == quiz.asked.size() && !AnswersRight()) lantern = (lantern + 1) % quiz.sequence.size();
        Ref<Object> tile = &game.Tile(quiz.sequence[lantern]).object();
        co_await Seconds(1.2f);
        co_await Tap(tile);
    }

    SCENE_VALUES(Game_6_Player, Player)
};
COMPONENT(Game_6_Player)
