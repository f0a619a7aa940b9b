/*
 * Moves the tutorial's hand to objects and keys and lets it tap there. The ways to send it
 * somewhere end in `GoTo`, which remembers target, offset and angle so that `ScreenChanged` can
 * aim again. Travelling moves the object itself while tapping turns `curImage`, so the two don't
 * disturb each other. `HideCursorToBottomOfScreen` ends both and forgets the target.
 */
#include "framework/tutorial/tutorial_hand_cursor.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "framework/keyboards/letter_keyboard.h"

COMPONENT(TutorialHandCursor)

static constexpr int tweenId = 664;
static constexpr Vec3 pressed{35, 15, 0};

void TutorialHandCursor::Created() {
    instance = this;
    // Where the scene places the hand is where it hides later, so it has to be read before the
    // first move.
    defaultPosition = Need<Rectangle>().Anchored();
    Tweens::ReplaceBelow(object());  // it may be sent elsewhere on its way
    Screen::Changed.Add(this, &TutorialHandCursor::ScreenChanged);
}

// ---- moving

void TutorialHandCursor::GoTo(Object& target, Vec3 offset, float angle, float time) {
    pointedAt = &target;
    fromTarget = offset;
    turn = angle;
    // The offset is turned with the target's parent, so "below" stays below in a rotated group.
    // The aim then goes through screen pixels, because hand and target may lie in different
    // spaces.
    Vec3 aim = target.Position() + (target.Parent() ? target.Parent()->World().Turned(offset) : offset);
    Vec2 place = Input::PlaceFor(object(), Input::PixelsOf(target, aim.XY()));
    Tween({MoveTo(object(), Vec3(place)), TurnTo(object(), angle)}, {.time = time});
}

void TutorialHandCursor::ScreenChanged() {
    if (pointedAt) Start(PointAgain());
}

Task TutorialHandCursor::PointAgain() {
    co_await NextFrame();  // until the scene has found its new places
    // Checked once more, as a frame has passed. Time 0 makes it jump: the target hasn't moved for
    // the child.
    if (pointedAt) GoTo(*pointedAt, fromTarget, turn, 0);
}

void TutorialHandCursor::MoveToTransform(Object& target, float moveTime, int xOffset, int yOffset) {
    // Without a rectangle the target's pixels can be found only through a main camera.
    bool isSeen = target.Get<Rectangle>() || Camera::Main();
    if (!isSeen) return LogError("Transform is not a rect transform. Oh my...");
    GoTo(target, Vec3(xOffset, yOffset), 0, moveTime);
}

Task TutorialHandCursor::MoveToTransformAndStartClickLoopEnum(Ref<Object> target, float moveTime, int xOffset,
                                                              int yOffset, bool loop) {
    MoveToTransform(*target, moveTime, xOffset, yOffset);
    // The tapping must not begin before the hand has arrived, so this waits as long as the move
    // takes.
    co_await Seconds(moveTime);
    ClickAnimation(true, loop);
}
void TutorialHandCursor::MoveToTransformAndStartClickLoop(Object& target, float moveTime, int xOffset, int yOffset,
                                                          bool loop) {
    Start(MoveToTransformAndStartClickLoopEnum(&target, moveTime, xOffset, yOffset, loop));
}

void TutorialHandCursor::MoveToKeyboardletter(std::string_view key) {
    if (!QaKeyboard::instance) return LogWarning("QaKeyboard not found");
    Object* found = QaKeyboard::instance->GetKeyByText(key);
    if (!found) return LogWarning("QaKeyboard -> Letter {} not found", key);
    // Below the lowest row only its fingertip would be seen: there it comes from the side.
    constexpr float lowestRow = 0.1f, fromTheRight = 100;
    // Pixels count from the bottom: on a screen 1000 high, a key at 80 is low and one at 120 is
    // not.
    bool isLow = Input::PixelsOf(*found, found->Position().XY()).y < lowestRow * Screen::Size().y;
    GoTo(*found, {0, -50, 0}, isLow ? fromTheRight : 0, 1);
}

void TutorialHandCursor::MoveToCenterAndStartClickLoop() { MoveToTransformAndStartClickLoop(*object().Parent(), 1); }

void TutorialHandCursor::HideCursorToBottomOfScreen() {
    // First of all, or a task still waiting for the hand to arrive would start its tapping after
    // it has left.
    StopTasks();
    // Otherwise a change of the screen would fetch the hand back.
    pointedAt = nullptr;
    ClickAnimation(false);
    Tween(AnchoredMoveTo(object(), defaultPosition), {.time = 1});
}

// ---- tapping

void TutorialHandCursor::ClickAnimation(bool active, bool loop) {
    Tweens::Stop(tweenId);
    // A stopped tween leaves the image half turned; the next tap has to start upright.
    curImage->LocalAngles({});
    if (!active) return;
    // -1 repeats without end, so only the limited tap reaches `onEnd` and makes a sound.
    TweenOptions tap{.time = 0.5f, .loops = loop ? -1 : 2, .id = tweenId};
    if (!loop) tap.onEnd = [this] { PlayClickSound(); };
    Tween(TurnTo(*curImage, pressed), tap);
}

void TutorialHandCursor::ClickAndHoldAnimation(bool state) {
    // The same id as the tap: holding replaces a running tap. The angle is not reset, so the hand
    // turns on from where it is.
    Tweens::Stop(tweenId);
    Tween(TurnTo(*curImage, state ? pressed : Vec3()), {.time = 0.5f, .id = tweenId});
    // Sounds as the press begins, unlike the tap, and letting go is silent.
    if (state) PlayClickSound();
}

void TutorialHandCursor::PlayClickSound() {
    // A game's own click goes before the shared one.
    Sound::PlayOnce(optionalGameSpecificClickSound ? optionalGameSpecificClickSound : sharedClick);
}
