#pragma once
#include "engine/drawing/sprite.h"
#include "engine/interface/rectangle.h"
#include "engine/sound/sound.h"

/// The hand that shows the child where to tap. It rests below the lower edge of the screen.
///
///     { "template": "TutorialHandCursor" }
class TutorialHandCursor : public Component {
public:
    static inline Ref<TutorialHandCursor> instance;  // of the running scene

    /// Its fingertip goes to the target, shifted by so much in the units of the target's own place.
    void MoveToTransform(Object& target, float moveTime, int xOffset = 0, int yOffset = 0);
    void MoveToTransformAndStartClickLoop(Object& target, float moveTime, int xOffset = 0, int yOffset = 0,
                                          bool loop = true);
    Task MoveToTransformAndStartClickLoopEnum(Ref<Object> target, float moveTime, int xOffset = 0, int yOffset = 0,
                                              bool loop = true);
    void MoveToKeyboardletter(std::string_view key);  // below the letter on that key; "enter" and "delete" as well
    void MoveToCenterAndStartClickLoop();
    void HideCursorToBottomOfScreen();

    void ClickAnimation(bool active, bool loop = false);  // without a loop it taps once, and one hears it
    void ClickAndHoldAnimation(bool state);
    void PlayClickSound();

private:
    void Created() override;
    void GoTo(Object& target, Vec3 offset, float angle, float time);
    void ScreenChanged();
    Task PointAgain();

    Ref<Object> pointedAt;  // none: it rests
    Vec3 fromTarget;
    float turn = 0;
    Ref<Object> curImage;  // is turned for clicks
    std::shared_ptr<const SoundClip> sharedClick, optionalGameSpecificClickSound;
    Vec2 defaultPosition;

    SCENE_VALUES(TutorialHandCursor, Component, curImage, sharedClick, optionalGameSpecificClickSound)
};
