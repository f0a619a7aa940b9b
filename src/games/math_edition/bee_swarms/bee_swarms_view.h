#pragma once
#include "engine/animation/character.h"
#include "engine/sound/sound.h"
#include "engine/tweens/ease.h"
#include "games/math_edition/bee_swarms/bee_swarms_tasks.h"

/// The hive with the two swarms, the two honeycombs to choose from, and the bear who waits for honey.
class TxrGame24_ui : public Component {
public:
    using TaskItem = math_edition::bee_swarms::TxrGame24TaskItem;
    enum class Sfx { SharedClick, Interaction, Lick, Bee, Sad, Drip, Win };
    enum class BearMode { Happy, Eat, Sad, Idle };

    Event<> onInputFinished;
    int answerGiven = -1;  // the bees of the option that was tapped
    Ref<Object> answerLeft, answerRight;

    void SetTask(const TaskItem& task);  // all bees wait out of sight
    void MoveFirstSwarm();
    void MoveSecondSwarm();
    void RemoveBees();

    void ShowKeyboard(bool visible);  // the options
    void EnableInput(bool enabled);
    void OnInput(int option);  // 0 is the left one
    void MarkSolution();

    void DripHoney();
    void ResetHoney() { honey->Hide(); }
    void BringFeast();  // a pot of honey for the bear
    void ClearFeast();
    void ControlBear(BearMode mode);
    void PlaySfx(Sfx sound) { Sound::PlayOnce(audioClips.at(size_t(sound))); }

private:
    void Created() override;
    void SpawnBees(Object& target, int count, bool mirrored);
    void Fly(Object& swarm, float toX, float delay, Ease ease);

    Ref<Object> swarmLeft, swarmRight, keyboard, honey, feast;
    Ref<Character> bearAnimation;
    std::string beePrefab;
    std::vector<std::shared_ptr<const SoundClip>> audioClips;  // in the order of `Sfx`

    TaskItem currentItem;
    bool inputEnabled = false;

    SCENE_VALUES(TxrGame24_ui, Component, answerLeft, answerRight, swarmLeft, swarmRight, keyboard, honey, feast,
                 bearAnimation, beePrefab, audioClips)
};
