/*
 * Moves the rabbit with delayed tweens and keeps its place in currentRabbitPosition: MoveIn acts
 * only while IsAway holds, Move picks the next stone and carrot from it, and Hide sets it back.
 * Hops go through Jump, which returns at once; Move alone waits for the landing.
 */
#include "games/math_edition/two_steps/two_steps_rabbit.h"
#include "engine/tweens/tween.h"

COMPONENT(HoppingRabbit)

static constexpr float stones[] = {-810, -100, 710};  // where it sits at the start, and after each step
static constexpr float away = 2200, rewardPlace = -110, jumpHeight = 325;

void HoppingRabbit::Created() {
    ground = object().LocalPosition().y;
    Hide();
    HideCarrots();
}

void HoppingRabbit::Play(std::string_view clip, float speed) {
    Need<Character>().speed = speed;
    Need<Character>().Fade(clip, 0.15f);
}

void HoppingRabbit::Sad() {
    Play("rabbit_sad");
    Sound::PlayOnce(sad);
}

void HoppingRabbit::Burp() {
    Play("rabbit_burp");
    Sound::PlayOnce(burp);
}

// ---- hopping

void HoppingRabbit::Hide() {
    CancelCalls();
    Tweens::Stop(object());
    object().LocalPosition({-away, ground});
    currentRabbitPosition = -1;
}

void HoppingRabbit::PlaceOnStart() {
    Hide();
    object().LocalPosition({stones[0], ground});
    currentRabbitPosition = 0;
}

void HoppingRabbit::Jump(float toX, float delay, float seconds, std::function<void()> arrived) {
    constexpr float crouches = 1;  // seconds
    Play("rabbit_jump");
    After(crouches, [this] {
        rabbitCloud->object().Show();
        rabbitCloud->Restart();
        Sound::PlayOnce(jump, 0.4f);
    });
    Tween(LocalMoveYTo(object(), ground + jumpHeight), {.time = 0.3f, .delay = crouches, .loops = 2});
    // Callers pass a delay of 1 or 1.2 seconds, no shorter than the crouch, so the rabbit doesn't
    // slide before it leaves the ground.
    Tween(LocalMoveXTo(object(), toX), {.time = seconds, .delay = delay, .onEnd = std::move(arrived)});
}

void HoppingRabbit::MoveIn() {
    if (!IsAway()) return;
    currentRabbitPosition = 0;
    Jump(stones[0], 1.2f, 0.5f);
}

Task HoppingRabbit::Move() {
    // From -1 or 0 it takes stones[1] and carrots[0], from 1 or 2 stones[2] and carrots[1];
    // neither index can run over.
    int step = std::clamp(currentRabbitPosition, 0, 1);
    Jump(stones[step + 1], 1, 0.7f);
    // Delay and flight of the hop, 1 + 0.7 seconds, so the position changes only on landing.
    co_await Seconds(1.7f);
    currentRabbitPosition = step + 1;
    Play("rabbit_eat", 0.7f);
    Sound::PlayOnce(eat);
    co_await Tween(ScaleYTo(*carrots[step], 200 / 340.f), {.time = 0.3f, .delay = 0.4f, .ease = Ease::SineIn});
    Tween(ScaleYTo(*carrots[step], 0), {.time = 0.6f, .ease = Ease::BackIn});
}

void HoppingRabbit::MoveOut() {
    Sound::PlayOnce(giggle);
    Jump(away, 1.2f, 1, [this] { Hide(); });
}

void HoppingRabbit::RewardMove() {
    // The position stays -1 during the reward, so IsAway holds and a later MoveIn still works.
    Hide();
    Jump(rewardPlace, 1, 0.9f);
}

// ---- the carrots

void HoppingRabbit::GrowCarrots() {
    for (size_t i = 0; i < carrots.size(); i++)
        if (carrots[i]->Scale().y != 1)
            Tween(ScaleYTo(*carrots[i], 1),
                  {.time = 0.7f, .delay = 0.3f * i, .ease = {Ease::ElasticOut, 2.7f, 0.4f}, .onStart = [this] {
                       Sound::PlayOnce(pop);
                   }});
}

void HoppingRabbit::HideCarrots() {
    for (auto& carrot : carrots) {
        Tweens::Stop(*carrot);
        carrot->Scale({1, 0, 1});
    }
}
