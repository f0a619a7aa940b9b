#include "framework/tutorial/tutorial_hand_cursor.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "framework/keyboards/letter_keyboard.h"

COMPONENT(TutorialHandCursor)

static constexpr int tweenId = 664;
static constexpr Vec3 pressed{35, 15, 0};

void TutorialHandCursor::Created() {
    instance = this;
    defaultPosition = Need<Rectangle>().Anchored();
    Tweens::ReplaceBelow(object());  // it may be sent elsewhere on its way
}

// ---- moving

void TutorialHandCursor::MoveToTransform(Object& target, float moveTime, int xOffset, int yOffset) {
    Vec3 offset = Vec3(1, 0) * xOffset + Vec3(0, 1) * yOffset;
    Vec3 aim = target.Position() + (target.Parent() ? target.Parent()->World().Turned(offset) : offset);
    Vec2 place = Input::PlaceFor(object(), Input::PixelsOf(target, aim.XY()));
    Tween(MoveTo(object(), Vec3(place)), {.time = moveTime});
}

Task TutorialHandCursor::MoveToTransformAndStartClickLoopEnum(Ref<Object> target, float moveTime, int xOffset,
                                                              int yOffset, bool loop) {
    MoveToTransform(*target, moveTime, xOffset, yOffset);
    co_await Seconds(moveTime);
    ClickAnimation(true, loop);
}
void TutorialHandCursor::MoveToTransformAndStartClickLoop(Object& target, float moveTime, int xOffset, int yOffset,
                                                          bool loop) {
    Start(MoveToTransformAndStartClickLoopEnum(&target, moveTime, xOffset, yOffset, loop));
}

void TutorialHandCursor::MoveToKeyboardletter(std::string_view key) {
    if (!QaKeyboard::instance) return LogWarning("QaKeyboard not found");
    if (Object* found = QaKeyboard::instance->GetKeyByText(key)) MoveToTransform(*found, 1, 0, -50);
    else LogWarning("QaKeyboard -> Letter {} not found", key);
}

void TutorialHandCursor::MoveToCenterAndStartClickLoop() { MoveToTransformAndStartClickLoop(*object().Parent(), 1); }

void TutorialHandCursor::HideCursorToBottomOfScreen() {
    StopTasks();
    ClickAnimation(false);
    Tween(AnchoredMoveTo(object(), defaultPosition), {.time = 1});
}

// ---- tapping

void TutorialHandCursor::ClickAnimation(bool active, bool loop) {
    Tweens::Stop(tweenId);
    curImage->LocalAngles({});
    if (!active) return;
    TweenOptions tap{.time = 0.5f, .loops = loop ? -1 : 2, .id = tweenId};
    if (!loop) tap.onEnd = [this] { PlayClickSound(); };
    Tween(TurnTo(*curImage, pressed), tap);
}

void TutorialHandCursor::ClickAndHoldAnimation(bool state) {
    Tweens::Stop(tweenId);
    Tween(TurnTo(*curImage, state ? pressed : Vec3()), {.time = 0.5f, .id = tweenId});
    if (state) PlayClickSound();
}

void TutorialHandCursor::PlayClickSound() {
    Sound::PlayOnce(optionalGameSpecificClickSound ? optionalGameSpecificClickSound : sharedClick);
}
