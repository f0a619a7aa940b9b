#pragma once
#include "engine/animation/character.h"
#include "engine/sound/sound.h"

/// A forest elf: one figure, in one of ten colourings.
class Elf : public Component {
public:
    /// So many different numbers from 1 to 10, in any order.
    static std::vector<int> DrawNumbers(int count);
    void Dress(int number);
    void Play(std::string_view state) { Need<Character>().Play(state); }  // "neutral", "happy", "sad" or "pusten"

private:
    bool wearsStraw = false;  // a hat instead of the pointed cap

    SCENE_VALUES(Elf, Component, wearsStraw)
};

/// Two elves who come from both sides to celebrate.
class RewardElves : public Component {
public:
    Task ComeIn();
    void Dance();  // until they leave
    Task Leave();

private:
    void Created() override { object().Hide(); }
    void Jump(Elf& elf, const Object& to, float seconds);

    Ref<Elf> elf1, elf2;
    Ref<Object> leftStart, leftEnd, rightStart, rightEnd;
    std::shared_ptr<const SoundClip> giggle1, giggle2, fanfare;
    float leftTakes = 1, rightTakes = 1;  // seconds

    SCENE_VALUES(RewardElves, Component, elf1, elf2, leftStart, leftEnd, rightStart, rightEnd, giggle1, giggle2,
                 fanfare)
};
