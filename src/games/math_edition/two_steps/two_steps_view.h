#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "framework/keyboards/stone_keyboard.h"
#include "games/math_edition/two_steps/two_steps_rabbit.h"
#include "games/math_edition/two_steps/two_steps_tasks.h"

/// A stone in the brook with a sign and a number on it. Those that are typed on have a frame.
class SteppingStone : public Component {
public:
    void Write(std::string_view sign, std::optional<int> number);
    void ShowWriting(bool visible) { writing->Show(visible); }
    void Sink(bool sunk) { Need<Sprite>().Alpha(sunk ? 0.6f : 1); }  // it isn't due: the water covers it
    void Frame(Colour colour) { frame->ColourOf(colour); }

private:
    Ref<Object> writing;
    Ref<Text> signText, numberText;
    Ref<Sprite> frame;

    SCENE_VALUES(SteppingStone, Component, writing, signText, numberText, frame)
};

/// The brook. The task stands in a cloud, its two steps on the stones; they can change places until the first is done.
///
///     (29)  (+ 10)  [= 39]  (+ 7)  [= 46]
///     start  stone    box   stone   box
class TxrGame23_ui : public Component {
public:
    using TaskItem = math_edition::two_steps::TxrGame23TaskItem;
    using Answer = math_edition::two_steps::TxrGame23Answer;
    enum class Sfx { Interaction, Woosh, Giggle, Win, ChildrenLaugh };

    Event<> onInputFinished;
    Event<bool> onInputEnabled;  // not while the rabbit hops
    bool isRetry = false;
    Ref<HoppingRabbit> rabbit;
    Ref<StoneKeyboard> keyboard;

    void SetTask(const TaskItem& task);
    void ClearTask();
    void ShowCloud(bool visible) { cloudWithEquoation->Show(visible); }
    void ShowStones(bool visible) { stones->Show(visible); }
    void ShowKeyboard(bool visible);
    void ShowBottomCharacters(bool visible);
    void ShowEinerStep(bool visible) { steps[Answer::One]->ShowWriting(visible); }
    void ShowStepSolution(Answer::Box box, bool visible);

    void EnableInput(bool enabled);
    bool TakesDigits() const { return inputEnabled; }
    const Answer& GetInputs() const { return answer; }
    void OnInput(int digit);
    void ToggleInputs() { ToggleTo(Answer::Other(answer.Current())); }
    void ToggleToTen() { ToggleTo(Answer::Ten); }
    void ToggleToOne() { ToggleTo(Answer::One); }
    void SwapInputs(Answer::Box first);

    void MarkErrors();
    void ShowSolution(bool timeIsUp);
    void ShowRewardCarrots();
    void PlaySfx(Sfx sound) { Sound::PlayOnce(audioClips.at(size_t(sound))); }

private:
    void Created() override;
    void Started() override;
    void ToggleTo(Answer::Box first);
    void SwitchInputColors();
    Task HopToSecondStep();

    Ref<Object> cloudWithEquoation, stones, carrotCloud;
    std::vector<Ref<Text>> charsTop;  // first number, sign, second number, "=", result
    Ref<SteppingStone> start;
    std::vector<Ref<SteppingStone>> steps, boxes;              // of the tens, then of the units
    std::vector<std::shared_ptr<const SoundClip>> audioClips;  // in the order of `Sfx`

    std::array<Vec3, 2> stonePositions, inputPositions;  // of the first step and of the second
    TaskItem currentItem;
    Answer answer;
    bool inputEnabled = false;
    TaskHandle hopping;

    SCENE_VALUES(TxrGame23_ui, Component, rabbit, keyboard, cloudWithEquoation, stones, carrotCloud, charsTop, start,
                 steps, boxes, audioClips, ToggleInputs, ToggleToTen, ToggleToOne)
};
