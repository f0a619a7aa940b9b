#include "framework/player.h"
#include "games/reading/runes/runes.h"

class m4g18_Player : public Player {
    Task Play() override {
        auto& game = Need<m4g18>();
        const m4g18UI& view = game.View();
        if (!game.IsAwaitingAnswer() || !view.WaitsForChild()) co_return;
        co_await Seconds(1);
        std::vector<Ref<WordSlot>> words = view.OpenWords();
        if (words.empty()) co_return;

        Ref<WordSlot> word = view.selection.clickedTopItem;  // somebody has begun it
        if (!word) {
            word = words.front();
            bool right = words.size() == 1 || AnswersRight();
            if (words.size() == 1) AnswersAsItComes();
            co_await Tap(&view.SecondPartOf(right ? *word : *words.back())->object());
            co_await Tap(word->Right().Parent());
            co_await Until([word] { return word->rightPartWasSet; });
        }
        if (Rune* letter = view.ConnectingLetterOf(*word)) co_await Tap(&letter->object());
        co_await Until([&game] { return !game.IsAwaitingAnswer(); });
    }
    SCENE_VALUES(m4g18_Player, Player)
};
COMPONENT(m4g18_Player)
