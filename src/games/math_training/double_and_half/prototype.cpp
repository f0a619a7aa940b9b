#include "games/math_training/double_and_half/prototype.h"
#include "engine/log.h"
#include "engine/random.h"

COMPONENT(Testgame_2)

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

void Testgame_2::generateBlock() {
    while (Liste.size() < blockSize) Liste.push_back(math_training::double_and_half::DrawAnyQuestion());
}

Task Testgame_2::Round() {
    Log("{}", Liste.size());
    if (Liste.empty()) generateBlock();
    task = Liste.front();
    Liste.pop_front();
    Log("{}, {}", fmt::join(task.answers, ", "), task.BoxTop);
    camp->Deal(task, SpiritCamp::CardSet(Random().Index(3)));
    camp->ShowSpirits(task.divide);
    co_await Seconds(step);
    camp->BringCards({1, 3.2f}, {3, 3.2f});
    co_await Seconds(step);

    userMayClick = true;
    for (auto& card : camp->Answers()) {
        card->p_clickable = true;
        card->UserClicked.Add(this, &Testgame_2::HandleUserClicked);
    }
    co_await Until([this] { return !userMayClick; });
    for (auto& card : camp->Answers()) {
        card->p_clickable = false;
        card->UserClicked.RemoveAll(this);
    }
    co_await Seconds(step);

    camp->MarkAnswers(task.Right());
    co_await Seconds(showsResult);
    camp->TakeCardsAway({0.5f, 1}, {0.5f, 2});
    co_await Seconds(cardsLeave);
}

void Testgame_2::HandleUserClicked(boxClass& card, const MyEventArgs&) {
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
