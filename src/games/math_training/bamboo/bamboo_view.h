#pragma once
#include "engine/animation/character.h"
#include "engine/scene/pool.h"
#include "engine/sound/sound.h"
#include "framework/numbers/number_words.h"

/// The panda behind the hedge, and the bamboo that it gets.
class BambooView : public Component {
public:
    void ShowPanda();
    void HidePanda();  // but for its face

    void ThrowStick() { Start(FlyStick()); }  // behind the hedge, in a second
    /// Lays a piece onto the heap, and says how many there are now.
    void AddPiece();
    /// The panda comes up, eats the heap and goes down again, in six seconds at most.
    void FeedPanda() { Start(Eat()); }

    static constexpr int mostPieces = 10;

private:
    void MovePanda(float height);
    Task FlyStick();
    Task Eat();

    std::vector<Loan> heap;
    Ref<Character> TarnukAnimation;  // the panda
    Ref<NumToStringAndAudioNew> counting;
    std::shared_ptr<const SoundClip> bambooWoosh, tarnukEat;

    SCENE_VALUES(BambooView, Component, TarnukAnimation, counting, bambooWoosh, tarnukEat)
};
