/*
 * Plays the rune game by itself by tapping runes and slots as a child would. Each turn starts from
 * what `view.selection` already holds, so a word somebody has begun is finished first. After the
 * taps it waits until the game has left the answering phase.
 */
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
        if (Rune* held = view.selection.Held(true); held && !word) {
            word = WordFor(held->GetText(), words);
            co_await Tap(word->Middle().Parent());
            co_await Until([word] { return word->middlePartWasSet; });
        } else if (!word) {
            word = words.front();
            bool right = words.size() == 1 || AnswersRight();
            if (words.size() == 1) AnswersAsItComes();
            // A wrong answer taps the second part of the last open word and puts it on the first
            // one, so it needs at least two open words.
            co_await Tap(&view.SecondPartOf(right ? *word : *words.back())->object());
            co_await Tap(word->Right().Parent());
            // A wrong part ends this wait too: the solution marks both parts as set, and the two
            // taps below then find nothing to do.
            co_await Until([word] { return word->rightPartWasSet; });
        }
        if (!word->rightPartWasSet) co_await Tap(&view.SecondPartOf(*word)->object());
        if (Rune* letter = view.ConnectingLetterOf(*word)) co_await Tap(&letter->object());
        co_await Until([&game] { return !game.IsAwaitingAnswer(); });
    }
    static Ref<WordSlot> WordFor(const std::string& letter, const std::vector<Ref<WordSlot>>& words) {
        return *std::ranges::find_if(
            words, [&](auto& word) { return !word->middlePartWasSet && word->currentItem.wordPrefix == letter; });
    }
    SCENE_VALUES(m4g18_Player, Player)
};
COMPONENT(m4g18_Player)
