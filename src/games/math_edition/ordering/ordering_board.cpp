/*
 * Keeps four tiles in two rows of slots, and the animal that watches them. A tile changes place by
 * getting another slot as its parent and then gliding to the middle of it; the answer is read from
 * whichever tiles the bottom slots hold. At the start everything to play with is hidden and an
 * animal is drawn, and the game then shows the parts as it needs them. The number of that animal
 * picks its stop on the path, its character and its voices alike, so those lists must keep one
 * order.
 */
#include "games/math_edition/ordering/ordering_board.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/hud/beckons.h"
#include "framework/numbers/place_values.h"

COMPONENT(G26DragItem)
COMPONENT(G26GameControl)

using ScrollTargets = G26BackgroundScroller::ScrollTargets;

// ---- a tile

void G26DragItem::Show(int number, std::shared_ptr<const Picture> picture) {
    value = number;
    TxRichTextExtensions::SetColoredInt(*textNumber, number);
    background->Show(picture);
    // A tile is used again in every round and may still wear the frame of the last answer.
    FrameHide();
    object().Show();
}

void G26DragItem::FrameShow(bool correctPosition) {
    constexpr Colour colorCorrect{0.36f, 0.77f, 0.34f}, colorFalse{0.88f, 0.41f, 0.39f};
    frame->ColourOf(correctPosition ? colorCorrect : colorFalse);
    frame->object().Show();
}

// ---- the board

void G26GameControl::Created() {
    ItemsVisible(false);
    CanvasVisible(false);
    ButtonVisible(false);
}

void G26GameControl::EveryFrame() {
    // Asked anew in each frame, so taking a tile out of the bottom row locks the check mark again.
    bool isFull = std::ranges::all_of(slotsBottom, [](auto& slot) { return slot->item(); });
    buttonCheckmark->interactable = isFull;
    buttonCheckmark->Need<Beckons>().SwitchOn(isFull);
}

void G26GameControl::CanvasInteractable(bool interactable) {
    // This keeps out new presses; a drag already under way is ended for each tile below.
    canvasGroupGamePanel->interactable = canvasGroupGamePanel->takesPresses = interactable;
    if (!interactable)
        for (auto& item : items) item->Need<UiDragObject>().EndDrag();
}

void G26GameControl::PlaySfx(Sfx sound, float volume, float delay) {
    // The volume belongs to the source, so every call sets it anew; otherwise a quiet sound would
    // leave the next one quiet.
    sfxSource->volume = volume;
    sfxSource->Play(audioClips.at(size_t(sound)), delay);
}

// ---- the tiles

void G26GameControl::ItemsShow(Four numbers) {
    // One picture is drawn for all four tiles, so it gives no hint about their order.
    auto picture = itemBackgroundBoxes.at(Random().Index(int(itemBackgroundBoxes.size())));
    ItemsResetPosition();
    for (size_t i = 0; i < numbers.size(); i++) items[i]->Show(numbers[i], picture);
}

void G26GameControl::ItemsVisible(bool visible) {
    for (auto& item : items) item->object().Show(visible);
}

void G26GameControl::ItemsResetPosition() {
    for (size_t i = 0; i < items.size(); i++) {
        Object& tile = items[i]->object();
        // A glide still running would go on pulling the tile after it is put back.
        Tweens::Stop(tile);
        tile.Parent(&slotsTop[i]->object());
        tile.LocalPosition({});
    }
}

G26GameControl::Four G26GameControl::GetIntsOnBottomOrder() const {
    // An empty slot stays 0, which no drawn number equals, so an incomplete row is never judged
    // right.
    Four numbers{};
    for (size_t i = 0; i < numbers.size(); i++)
        if (Object* tile = slotsBottom[i]->item()) numbers[i] = tile->Need<G26DragItem>().Value();
    return numbers;
}

void G26GameControl::ItemFramesShow(std::array<bool, 4> bottomRowCorrectPositions) {
    for (size_t i = 0; i < items.size(); i++) {
        if (Object* tile = slotsTop[i]->item()) tile->Need<G26DragItem>().FrameShow(false);
        if (Object* tile = slotsBottom[i]->item()) tile->Need<G26DragItem>().FrameShow(bottomRowCorrectPositions[i]);
    }
}

void G26GameControl::GlideTo(int item, int bottomSlot, float delay) {
    // The parent comes first, because it is the goal of the glide that follows.
    items[item]->object().Parent(&slotsBottom[bottomSlot]->object());
    items[item]->Need<UiDragObject>().TweenToParent(delay);
}

void G26GameControl::ItemsMoveToTutorialPositionOne() {
    // With 2, 4, 3, 1 on the tiles the bottom row becomes 1, 2, 4, 3: nearly right, with the last
    // two mixed up.
    GlideTo(0, 1);
    GlideTo(1, 2, 0.5f);
    GlideTo(2, 3, 1);
    GlideTo(3, 0, 1.5f);
}

void G26GameControl::ItemsMoveToTutorialPositionTwo() {
    // The tiles 4 and 3 change places, which leaves 1, 2, 3, 4.
    GlideTo(1, 3);
    GlideTo(2, 2);
}

void G26GameControl::ItemsMoveToSolution(Four playerOrder, Four correctOrder) {
    constexpr float apart = 0.3f;  // seconds from one tile to the next
    std::vector<std::pair<Object*, Object*>> moves;
    for (auto& item : items) {
        item->FrameHide();
        // Each value must occur exactly once in correctOrder: a missing one would give place 4,
        // past the last slot. For the answer 12, 34, 25, 60 only 34 and 25 are moved, to places 2
        // and 1. A tile left in the top row moves too, as its place holds 0.
        size_t place = std::ranges::find(correctOrder, item->Value()) - correctOrder.begin();
        if (playerOrder[place] != item->Value()) moves.emplace_back(&item->object(), &slotsBottom[place]->object());
    }
    for (size_t i = 0; i < moves.size(); i++)
        MoveToSolution(*moves[i].first, *moves[i].second, apart * (i + 1), apart * moves.size());
}

/// To the height of the slot, across to it, and into it.
void G26GameControl::MoveToSolution(Object& tile, Object& slot, float firstDelay, float delay) {
    // The longer second delay lets every tile finish its first move before one starts the next.
    // With two tiles the first rises from 0.3 to 0.8 s and the second from 0.6 to 1.1 s; they go
    // across from 1.4 and 1.7 s.
    auto stage = [this](float after) {
        return TweenOptions{
            .time = 0.5f, .delay = after, .ease = Ease::SineInOut, .onStart = [this] { PlaySfx(Sfx::Swoosh); }};
    };
    tile.Parent(aboveSlots.Get());
    Sequence({{LocalMoveYTo(tile, slot.LocalPosition().y), stage(firstDelay)},
              {LocalMoveTo(tile, slot.LocalPosition()), stage(delay)},
              [&tile, &slot, settles = stage(delay)] {
                  tile.Parent(&slot);
                  Tween(LocalMoveTo(tile, {}), settles);
              }});
}

// ---- the animals

void G26GameControl::AnimalActivateRandomAnimal() {
    // In the order of animals, which differs from that of ScrollTargets, so the index can't simply
    // be cast.
    constexpr ScrollTargets homes[] = {ScrollTargets::bear, ScrollTargets::rabbit, ScrollTargets::frog};
    Log("Random animal ...");
    // The start value -1 lets the first draw be any animal. Later ones must differ from the last,
    // so at least two animals are needed.
    currentAnimal = DrawAgainWhile([this](int animal) { return animal == currentAnimal; },
                                   [this] { return Random().Index(int(animals.size())); });
    backgroundScroller->ScrollTo(homes[currentAnimal]);
    AnimalAnimation(AnimalAnimations::Idle);
}

void G26GameControl::AnimalAnimation(AnimalAnimations anim) {
    constexpr struct {
        Sfx happy;
        float happyDelay;
        Sfx sad;
        float sadVolume;
    } voices[] = {
        // happy, so many seconds late, sad, so loud
        {Sfx::HappyBear, 0, Sfx::SadBear, 0.5f},
        {Sfx::HappyRabbit, 0, Sfx::SadRabbit, 1},
        {Sfx::HappyFrog, 0.5f, Sfx::SadFrog, 1},
    };
    auto& voice = voices[currentAnimal];
    animals[currentAnimal]->SetAnimation(anim);
    if (anim == AnimalAnimations::Happy) PlaySfx(voice.happy, 1, voice.happyDelay);
    if (anim == AnimalAnimations::Sad) PlaySfx(voice.sad, voice.sadVolume);
}

Task G26GameControl::ShowRewardScenery() {
    CanvasVisible(false);
    backgroundScroller->ScrollTo(ScrollTargets::reward);
    PlaySfx(Sfx::Win);
    co_await Seconds(2);
    PlaySfx(Sfx::Reward);
    co_await Seconds(7);
    sfxSource->Stop();
    // The scroll to the new animal takes 3 s, so the tiles come back only after the land has
    // stopped.
    AnimalActivateRandomAnimal();
    co_await Seconds(4);
    CanvasVisible(true);
}
