#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"
#include "framework/exercises/drag_and_drop.h"
#include "games/math_edition/ordering/ordering_land.h"
#include "games/math_edition/ordering/ordering_tasks.h"

/// A tile with a number; it stands beside its `UiDragObject`.
class G26DragItem : public Component {
public:
    void Show(int number, std::shared_ptr<const Picture> picture);
    int Value() const { return value; }
    void FrameShow(bool correctPosition);
    void FrameHide() { frame->object().Hide(); }

private:
    Ref<Sprite> background, frame;
    Ref<Text> textNumber;
    int value = 0;

    SCENE_VALUES(G26DragItem, Component, background, frame, textNumber)
};

/// All that the child sees and touches: two rows of slots with four tiles, the check mark, and the animals behind them.
class G26GameControl : public Component {
public:
    using Four = math_edition::ordering::Four;
    using AnimalAnimations = G26AnimalAnimationController::AnimalAnimations;
    enum class Sfx { Interaction, Win, Reward, HappyFrog, SadFrog, HappyRabbit, SadRabbit, HappyBear, SadBear, Swoosh };

    std::vector<Ref<UiDragSlot>> slotsTop, slotsBottom;
    std::vector<Ref<G26DragItem>> items;
    Ref<Button> buttonCheckmark;

    void CanvasVisible(bool visible) { canvasGroupGamePanel->Opacity(visible ? 1 : 0); }
    void CanvasInteractable(bool interactable);  // a tile that is still in the hand goes back
    void ButtonVisible(bool visible) { buttonCheckmark->object().Show(visible); }

    void ItemsShow(Four numbers);  // in the top row
    void ItemsVisible(bool visible);
    void ItemsResetPosition();
    Four GetIntsOnBottomOrder() const;
    void ItemFramesShow(std::array<bool, 4> bottomRowCorrectPositions);  // a tile in the top row is wrong
    void ItemsMoveToTutorialPositionOne();
    void ItemsMoveToTutorialPositionTwo();
    void ItemsMoveToSolution(Four playerOrder, Four correctOrder);

    void AnimalAnimation(AnimalAnimations anim);
    Task ShowRewardScenery();
    void PlaySfx(Sfx sound, float volume = 1, float delay = 0);  // in place of the one before

private:
    void Created() override;
    void Started() override { AnimalActivateRandomAnimal(); }
    void EveryFrame() override;
    void AnimalActivateRandomAnimal();
    void GlideTo(int item, int bottomSlot, float delay = 0);
    void MoveToSolution(Object& tile, Object& slot, float firstDelay, float delay);

    Ref<G26BackgroundScroller> backgroundScroller;
    Ref<CanvasGroup> canvasGroupGamePanel;
    Ref<Object> aboveSlots;  // carries the tiles that move; its origin is that of the slots' parent
    std::vector<std::shared_ptr<const Picture>> itemBackgroundBoxes;
    std::vector<Ref<G26AnimalAnimationController>> animals;  // bear, rabbit, frog
    Ref<SoundSource> sfxSource;
    std::vector<std::shared_ptr<const SoundClip>> audioClips;  // in the order of `Sfx`
    int currentAnimal = -1;

    SCENE_VALUES(G26GameControl, Component, slotsTop, slotsBottom, items, buttonCheckmark, backgroundScroller,
                 canvasGroupGamePanel, aboveSlots, itemBackgroundBoxes, animals, sfxSource, audioClips)
};
