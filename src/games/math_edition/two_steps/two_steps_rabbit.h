#pragma once
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/sound/sound.h"

/// The rabbit that hops over the brook, from the start stone to the stone of each step, and the carrot that it finds at
/// both. It crouches for a second before each hop.
class HoppingRabbit : public Component {
public:
    bool IsAway() const { return currentRabbitPosition == -1 || currentRabbitPosition == 2; }
    void Hide();
    void PlaceOnStart();
    void MoveIn();
    Task Move();  // to the next stone, until it has taken a bite there
    void MoveOut();
    void RewardMove();

    void Idle() { Play("rabbit_base"); }
    void Happy() { Play("rabbit_happy"); }
    void Sad();
    void Burp();

    void GrowCarrots();
    void HideCarrots();

private:
    void Created() override;
    void Play(std::string_view clip, float speed = 1.2f);
    void Jump(float toX, float delay, float seconds, std::function<void()> arrived = {});

    Ref<Particles> rabbitCloud;  // dust
    std::vector<Ref<Object>> carrots;
    std::shared_ptr<const SoundClip> pop, eat, jump, burp, giggle, sad;
    float ground = 0;
    int currentRabbitPosition = -1;  // hidden; 0 is the start stone

    SCENE_VALUES(HoppingRabbit, Component, rabbitCloud, carrots, pop, eat, jump, burp, giggle, sad)
};
