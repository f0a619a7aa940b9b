/*
 * Moves the hand with the puzzle piece, the word box and the boxes through a task and its
 * feedback. SetCorrectBox stores the word that the feedback later shows, speaks and drops into a
 * box. The feedback tasks are chains of tweens and waits of matching length, built from LocalMove,
 * FadeWordBox, Shake and DropIntoSelectedBox. Where the piece lands depends on which box is
 * selected at that moment. Both kinds of feedback end in SetPositionOffScreen, from where
 * ShowTrollHandAndPuzzlePiece brings hand and piece back.
 */
#include "games/reading/word_families/word_families_view.h"
#include "app/utility.h"
#include "engine/tweens/tween.h"
#include "framework/reading/sounds.h"

COMPONENT(Pimbo)
COMPONENT(m4g03_view)

using namespace reading;

namespace {

constexpr float timeToMoveToTarget = 0.6f, timeToMoveToBox = 0.6f, timeToMoveToCorrectBox = 1.1f;
constexpr float timeToDropPuzzleIntoBox = 0.5f, timeToMoveOffScreen = 0.5f;
constexpr float initialFeedbackDelay = 1, delayAfterShowWord = 0.5f, delayAfterNegativeFeedbackRepeatsWord = 0.2f;
constexpr float delayAfterItemWasAdded = 0.8f, delayAfterFeedback = 0.5f;
constexpr float delayForBoxesToDisappear = 1, delayAfterBoxesWereCreated = 0.5f;
constexpr float shakeMultiplier = 25, handSinks = 200;  // units

}  // namespace

// ---- the boxes

void m4g03_view::EnableInput(bool enabled) { boxes->BoxInputEnabled = enabled; }

// Takes the group by value, as the task still reads it after its first wait, when the caller has
// long gone on.
Task m4g03_view::CreateBoxes(WordGroup group) {
    // Boxes of an earlier block get time to disappear before they are relabelled. Where none
    // stand, there is no wait.
    if (boxes->Active()) {
        boxes->HideBoxes();
        co_await Seconds(delayForBoxesToDisappear);
    }
    ResetView();
    boxes->SetWordFamilies(group.families);
    boxes->ShowBoxes();
    co_await Seconds(delayAfterBoxesWereCreated);
}

void m4g03_view::SetCorrectBox(const Word& asked) {
    word = asked;
    boxes->SetSelectedBox(word.family);
    wordField->Words(word.fullWord);
}

void m4g03_view::ResetTaskView() {
    EnableInput(false);
    ShowEar(false);
    Tween(FadeTo(puzzlePiece->Need<Sprite>(), 1), {.time = 0.1f});
}

void m4g03_view::ResetView() {
    ResetTaskView();
    boxes->HideBoxes();
    boxes->RemoveOldBoxContent();
}

void m4g03_view::ShowReward(Signal complete) {
    ResetView();
    rewardSequence->PlayRewardSequence(complete);
}

// ---- hand and piece

Vec2 m4g03_view::PlaceOf(const Object& marker) const {
    // Goes by way of the screen, because the marker may have another parent. The result is in the
    // coordinates of the piece's parent, and the hand is sent to the same numbers.
    return puzzlePiece->Parent()->Need<Rectangle>().FromScreen(marker.Need<Rectangle>().ToScreen({}));
}

void m4g03_view::StopMoving() {
    Tweens::Stop(*iceTrollHand);
    Tweens::Stop(*puzzlePiece);
}

void m4g03_view::SetPositionOffScreen() {
    // Tweens still running would pull hand and piece away from the place set next.
    StopMoving();
    for (auto& each : {iceTrollHand, puzzlePiece}) each->Need<Rectangle>().Anchored(topPosition);
    Tweens::Stop(*wordBox);
    wordBox->Opacity(0);
    boxes->DeselectBox();
    pimbo->Neutral();
}

void m4g03_view::ShowTrollHandAndPuzzlePiece() {
    auto& picture = puzzlePiece->Need<Sprite>();
    // A new picture is chosen only after the last piece was dropped into a box; a piece that is
    // merely shown again keeps its own.
    if (std::exchange(hasPuzzlePieceBeenUsed, false)) picture.Show(AnyOf(puzzlePieceSprites));
    // Not awaited: the caller goes on while the hand is still coming in.
    Start(LocalMove(PlaceOf(*centerTransform), timeToMoveToTarget));
    Tween(FadeTo(picture, 1), {.time = 0.1f});
}

Task m4g03_view::LocalMove(Vec2 target, float time) {
    Vec2 way = target - iceTrollHand->Place().XY();
    // Ways of 10 units or less are silent, so a hand that is already there makes no noise.
    if (std::hypot(way.x, way.y) > 10) Sound::PlayOnce(moveAudioClip);
    StopMoving();
    Tween({AnchoredMoveTo(*iceTrollHand, target), AnchoredMoveTo(*puzzlePiece, target)},
          {.time = time, .ease = {Ease::ElasticOut, 0.001f, 0.9f}});
    co_await Seconds(time);
}

Task m4g03_view::Shake() {
    Sound::PlayOnce(shakeAudioClip);
    for (auto& each : {iceTrollHand, puzzlePiece})
        Tween(PunchPlace(*each, {shakeMultiplier, 0, 0}, 6), {.time = shakeAudioClip->length});
    co_await Seconds(shakeAudioClip->length);
}

Task m4g03_view::FadeWordBox(bool fadeIn) {
    Tweens::Stop(*wordBox);
    Tween(FadeTo(*wordBox, fadeIn ? 1 : 0), {.time = 1});
    co_await Seconds(1);
}

/// The word joins the box, for good or for a moment, and the hand leaves.
Task m4g03_view::DropIntoSelectedBox(bool stays) {
    // Holds on to the box chosen now, for the waits below.
    Ref<Box> box = &boxes->Selected();
    StopMoving();
    Tween({AnchoredMoveYTo(*iceTrollHand, iceTrollHand->Place().y - handSinks).Whole(),
           AnchoredMoveYTo(*puzzlePiece, PlaceOf(*box->puzzleTargetTransform).y),
           FadeTo(puzzlePiece->Need<Sprite>(), 0)},
          {.time = timeToDropPuzzleIntoBox});
    PlaySharedAudioClip(Clips::shared_sfx_swipeup);
    co_await Seconds(timeToDropPuzzleIntoBox);

    Start(FadeWordBox(false));  // takes less time than the box
    Task adding = stays ? box->AddWord(word) : box->AddWordTemporary(word);
    co_await adding;
    co_await Seconds(delayAfterItemWasAdded);

    Tween(AnchoredMoveTo(*iceTrollHand, topPosition), {.time = timeToMoveOffScreen});
    Sound::PlayOnce(moveAudioClip);
    co_await Seconds(timeToMoveOffScreen + delayAfterFeedback);
    // Tells the next ShowTrollHandAndPuzzlePiece to choose a new picture.
    hasPuzzlePieceBeenUsed = true;
}

// ---- feedback

Task m4g03_view::PositiveFeedback() {
    boxes->SelectBox();
    co_await Seconds(initialFeedbackDelay);
    pimbo->Positive();
    // pimboSounds needs at least seven clips: 4 to 6 go with a right answer, 0 to 3 with a wrong
    // one.
    TxUtility::PlayClipSafe(pimboSounds.at(Random().Inclusive(4, 6)));
    co_await MoveToSelectedBox(timeToMoveToBox);
    co_await FadeWordBox(true);
    co_await Seconds(delayAfterShowWord);
    co_await DropIntoSelectedBox(true);
    SetPositionOffScreen();
}

Task m4g03_view::NegativeFeedback(bool isTimeUp) {
    // When time is up there is no tapped box, so the way to it, the shaking and the first showing
    // of the word are left out.
    if (!isTimeUp) boxes->SelectBox();
    co_await Seconds(initialFeedbackDelay);
    if (!isTimeUp) {
        co_await MoveToSelectedBox(timeToMoveToBox);
        co_await FadeWordBox(true);
        co_await Seconds(delayAfterShowWord);
        co_await Shake();
        // Until here the moves went to the box selected before; from here on Selected is the right
        // one, to which the piece moves and into which it drops.
        boxes->SetSelectedBox(word.family);
    }
    pimbo->Negative();
    TxUtility::PlayClipSafe(pimboSounds.at(Random().Inclusive(0, 3)));
    // After a wrong tap the word is already visible; only when time is up does it still have to
    // appear.
    if (isTimeUp) co_await FadeWordBox(true);

    boxes->SelectBox();
    co_await MoveToSelectedBox(timeToMoveToCorrectBox);
    co_await Say(WordClip(word.itemName), delayAfterNegativeFeedbackRepeatsWord);
    // The word joins the right box only for a moment, as the child didn't place it there.
    co_await DropIntoSelectedBox(false);
    co_await Seconds(delayAfterFeedback);
    SetPositionOffScreen();
}
