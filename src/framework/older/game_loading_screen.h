#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/tweens/tween.h"

/// Lies over a game while it loads, and at its end: the spark ball, a turning trail, and how far it is. Between two
/// scenes there is `TxLoadingScreen`.
class LoadingScreen : public Component {
public:
    void ShowScreen();
    void HideScreen();
    void ShowGameEnd();
    void progressPercent(int percent);  // nothing is shown of 0

private:
    void Started() override;
    void EveryFrame() override;
    void PlaceBeforeCamera(float distance);
    std::array<Ref<Sprite>, 4> Pictures() const {
        return {spriteBackground, spriteSphereFront, spriteSphereBack, spriteRavolin};
    }
    void Interrupt();
    Task Bob();
    Task FadeAway();

    Ref<Sprite> spriteBackground, spriteSphereFront, spriteSphereBack, spriteRavolin;
    Ref<Object> trail;
    std::vector<Ref<Text>> textPercent;  // the first one bobs
    Vec3 textPlace;
    bool show = false;
    float currentRotation = 0;

    SCENE_VALUES(LoadingScreen, Component, spriteBackground, spriteSphereFront, spriteSphereBack, spriteRavolin, trail,
                 textPercent, ShowScreen, HideScreen, ShowGameEnd, progressPercent)
};
