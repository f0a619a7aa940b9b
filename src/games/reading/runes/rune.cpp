/*
 * Takes one rune from its row to a slot or back again. OnClick enters it in the selection that the
 * runes share through ui, where waitingToSet keeps a second one from being picked up. A landing
 * starts from where the flight ended, and MoveBackToBottom undoes the pick-up of a wrong rune. A
 * small second component stretches an object with the width of another.
 */
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "games/reading/runes/runes_view.h"

COMPONENT(m4g18ClickableObjectBottom)
COMPONENT(ScaleSkeletonAnimationWithParent)

void Rune::InitLeft(const TaskItem& item, int idOfTheWord) {
    if (item.wordPrefix.empty()) return;
    wordId = idOfTheWord;
    text->Words(item.wordPrefix);
    object().Show();
}

void Rune::InitRight(const TaskItem& item, int idOfTheWord) {
    constexpr float margins = 50, height = 140;
    wordId = idOfTheWord;
    text->Words(Trim(item.syllables.at(1)));
    // Measured after the text is set: 200 wide text makes a rune of 250.
    Need<Rectangle>().Size({text->Natural().x + margins, height});
    object().Show();
}

void Rune::Reset() {
    Tweens::StopBelow(object());
    object().Hide();
    object().Scale(1);
    wordId = -1;
    isSetToField = false;
    text->Words("");
    SetGlow(false);
}

void Rune::OnClick() {
    m4g18UI::Selection& selection = ui->selection;
    Ref<WordSlot> word = selection.clickedTopItem;
    // With a word chosen, a rune whose kind is already placed there is refused before anything is
    // changed.
    if (word && (isConnectingWord ? word->middlePartWasSet : word->rightPartWasSet)) return Log("Fail 1");
    if (selection.waitingToSet) return Log("Fail 2");

    selection.lastClickedResponse.push_back(GetText());
    selection.clickedBottomItems.push_back(this);
    selection.waitingToSet = true;
    // MoveBackToBottom returns here, so this must be noted before the rune flies off.
    originalPosition = Need<Rectangle>().Anchored();
    SetGlow(true);
    Lift();
    ui->PlaySfx(m4g18UI::RunePickup, 0.3f);

    if (!word) return;
    // The word fills from left to right: while its middle part is missing, the rune is tried
    // there, whichever kind it is. After the "e" of "Pferdeschwanz", "Schwanz" goes to the right.
    if (word->middlePartWasSet) word->OnClickRight(true);
    else word->OnClickMiddle(true);
}

void Rune::Lift() {
    constexpr float zoomedScale = 1.5f;
    object().ToFront();
    Tween(ScaleTo(object(), zoomedScale), {.time = 0.3f, .ease = Ease::BackOut});
}

void Rune::SetGlow(bool on) {
    glowAnimation->object().Show(on);
    if (on) Tween(FadeTo(*glowAnimation, 1).From(0), {.time = 1.5f});
}

void Rune::MoveToAnchoredGameobject(const Object& target) {
    Lift();
    Tween(MoveTo(object(), target.Position()), {.time = 0.6f, .ease = Ease::BackInOut});
    ui->PlaySfx(m4g18UI::RuneMove, 0.7f);
}

/// It slides to the left end of the slot, so that the word reads as one.
void Rune::SetToAnchoredGameobject(const Object& target) {
    // The rune lies centred on the slot. In a slot of 400, a rune of 250 leaves 150, and a move of
    // 75 to the left brings the left edges together.
    float room = target.Need<Rectangle>().Size().x - Need<Rectangle>().Size().x;
    ui->PlaySfx(m4g18UI::RuneDrop, 0.5f);
    Sequence({{ScaleTo(object(), 1), {.time = 0.3f, .ease = Ease::BounceOut}},
              {AnchoredMoveBy(object(), {-room / 2, 0}), {.time = 0.3f, .ease = Ease::BounceOut}},
              [this] {
                  isSetToField = true;
                  SetGlow(false);
              }});
}

void Rune::Shake() {
    ui->PlaySfx(m4g18UI::RuneWrong, 0.7f);
    Tween(ShakePlace(object(), {50, 50, 0}, 7), {.time = 1});
}

void Rune::MoveBackToBottom() {
    ui->PlaySfx(m4g18UI::RuneMoveBack, 0.4f);
    SetGlow(false);
    Sequence({{AnchoredMoveTo(object(), originalPosition), {.time = 0.6f, .ease = Ease::BackOut}},
              {ScaleTo(object(), 1), {.time = 0.3f, .ease = Ease::BounceOut}},
              [this] {
                  // Runs after both tweens, so no other rune can be picked up during the way back.
                  // The text stays in lastClickedResponse, as this removes the rune alone.
                  std::erase_if(ui->selection.clickedBottomItems, [this](auto& held) { return held.Get() == this; });
                  ui->selection.waitingToSet = false;
              }});
}

void ScaleSkeletonAnimationWithParent::EveryFrame() {
    float factor = parent->Size().x / baseWidth;
    // With a base of 500, a change of up to 50 in width is ignored: from factor 1, a width of 540
    // does nothing and 560 scales to 1.12. Starting from 0 lets the first frame set the scale.
    if (std::abs(factor - lastFactor) <= 0.1f) return;
    lastFactor = factor;
    object().Scale({factor, object().Scale().y, object().Scale().z});
}
