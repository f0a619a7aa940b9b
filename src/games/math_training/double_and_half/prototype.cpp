/*
 * Plays doubling and halving in an endless loop on the same camp as Game_13, but with questions
 * drawn by its own rules. A round deals the cards, opens them for one click and then waits for the
 * handler to close the flag both share. The handler marks the top card and counts at the click
 * itself, while the round marks the answers a moment later. After two rounds the count becomes
 * logs and the rest of the block is thrown away.
 */
#include "games/math_training/double_and_half/prototype.h"
#include "engine/log.h"
#include "engine/random.h"
#include <algorithm>
#include <functional>

COMPONENT(Testgame_2)

using math_training::double_and_half::Question;

// A block starts with 10, so 8 are left after the second task. Clearing the list then makes the
// next round draw a new block.
constexpr size_t blockSize = 10, leftAtReward = 8;

// Seconds.
constexpr float step = 1, showsResult = 4, cardsLeave = 3, showsWood = 12, spiritPasses = 10;

Task Testgame_2::Play() {
    p_script_uicontrol->TutorialActive = false;
    for (;; co_await Seconds(step)) {
        co_await Round();
        if (Liste.size() == leftAtReward) {
            camp->ShowWood(std::exchange(playerCorrect, 0), spiritPasses);
            Liste.clear();
            co_await Seconds(showsWood);
        } else {
            co_await Seconds(step);
        }
        camp->Clear();
    }
}

// ---- the questions

/// Puts the right answer anywhere, and draws the others from 2 to `greatest`.
static Question WithAnswers(Question question, int greatest, const std::function<bool(int, int)>& isBarredAt) {
    // 0 stands for a free place. It can't be mistaken for an answer, as the right one is at least
    // 2 and the others are drawn from 2 up.
    auto& answers = question.answers = {0, 0, 0};
    answers[Random().Index(3)] = question.Right();
    for (int place = 0; place < 3; place++) {
        auto isUnwanted = [&](int drawn) {
            // The right answer is already in the list, so the count bars it together with the
            // wrong ones drawn before.
            return drawn == question.BoxTop || std::ranges::count(answers, drawn) > 0 || isBarredAt(place, drawn);
        };
        if (answers[place] == 0)
            answers[place] = DrawAgainWhile(isUnwanted, [&] { return Random().Inclusive(2, greatest); });
    }
    return question;
}

static Question zahlenMulti() {
    int n = Random().Inclusive(2, 10);
    // Also bars the double of the double: for n = 3 the right answer is 6, and neither 3 nor 12
    // may appear.
    return WithAnswers({n, false, {}}, 20, [n](int, int drawn) { return drawn == 4 * n; });
}

static Question zahlenDiv() {
    int n = Random().Inclusive(2, 10);
    // The top card shows 4 to 20, always even, so the half is whole and lies within the 10 that
    // limits the answers.
    return WithAnswers({2 * n, true, {}}, 10, [n](int place, int drawn) { return place == 0 && drawn == n / 2; });
}

void Testgame_2::generateBlock() {
    while (Liste.size() < blockSize) Liste.push_back(Random().Index(2) ? zahlenDiv() : zahlenMulti());
}

// ---- a task

Task Testgame_2::Round() {
    Log("{}", Liste.size());
    if (Liste.empty()) generateBlock();
    task = Liste.front();
    Liste.pop_front();
    Log("{}, {}", fmt::join(task.answers, ", "), task.BoxTop);
    // The numbers 0 to 2 become the three card sets, so this must change with the enum. Unlike in
    // Game_13, the pairs may lie on either side of either kind of task.
    camp->Deal(task, SpiritCamp::CardSet(Random().Index(3)));
    camp->ShowSpirits(task.divide);
    co_await Seconds(step);
    // The answers start to rise only after 3 seconds, yet clicks count from 1 second on.
    camp->BringCards({1, 3.2f}, {3, 3.2f});
    co_await Seconds(step);

    // Opened before the cards become clickable, since the handler ignores a click while it is
    // false.
    userMayClick = true;
    for (auto& card : camp->Answers()) {
        card->p_clickable = true;
        card->UserClicked.Add(this, &Testgame_2::HandleUserClicked);
    }
    co_await Until([this] { return !userMayClick; });
    for (auto& card : camp->Answers()) {
        card->p_clickable = false;
        // The cards go back to Cards and may be dealt again; a handler left on them would then be
        // called more than once.
        card->UserClicked.RemoveAll(this);
    }
    co_await Seconds(step);

    camp->MarkAnswers(task.Right());
    co_await Seconds(showsResult);
    camp->TakeCardsAway({0.5f, 1}, {0.5f, 2});
    co_await Seconds(cardsLeave);
}

void Testgame_2::HandleUserClicked(boxClass& card, const MyEventArgs&) {
    // Takes the first click and closes the flag at once, so a second one before the round wakes up
    // adds no coin and no log.
    if (!std::exchange(userMayClick, false)) return;
    bool right = card.p_value() == task.Right();
    camp->ShowCounters();
    camp->MarkTop(right);
    p_script_uicontrol->SetFaces(right, 3);
    if (!right) return;
    p_script_uicontrol->p_coins(p_script_uicontrol->p_coins() + 1);
    playerCorrect++;
    camp->Cheer();
}
