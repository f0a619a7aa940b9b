#pragma once
#include "engine/drawing/sprite.h"
#include "engine/interface/rectangle.h"
#include "engine/sound/sound.h"

class TxChildPage;

/// The main menu, in which every child's day begins. It opens with the cards of the children, or a school's PIN
/// box; nobody plays meanwhile.
class TxMainMenu : public Component {
private:
    void Started() override;
    void ShowChildren();

    Ref<TxChildPage> childPage;
    Ref<SoundSource> harpSound;  // as the cards appear

    SCENE_VALUES(TxMainMenu, Component, childPage, harpSound)
};

/// Lets the land glide by for ever, one picture a minute.
///
///     ┌─ view ──┐
///     │ left    │ right     the strip moves to the left by one picture; then it jumps back unseen, as the left picture
///     └─────────┘           becomes the one that was on the right
class TxMenuBackgroundCycler : public Component {
private:
    void Started() override;
    void EveryFrame() override;
    void IncrementSprites();
    void AnimationLoop();

    Ref<Object> strip;
    Ref<Sprite> imageLeft, imageRight;
    std::vector<std::shared_ptr<const Picture>> sprites;
    int spriteIndex = 0;  // the one on the right

    SCENE_VALUES(TxMenuBackgroundCycler, Component, strip, imageLeft, imageRight, sprites)
};

/// The name of the app, which flies from the middle, where the start picture has it, into its corner. Therapists have a
/// sign of their own.
class TxLogoAnimator : public Component {
public:
    void MoveBack();  // to the middle: a day begins

private:
    void Started() override;
    void MoveToCorner();

    Ref<Object> logoRavolin, logoSipuna, logoPartner, logoDefault;
    Ref<Object> targetTransform;
    Vec3 fromPosition, fromScale;

    SCENE_VALUES(TxLogoAnimator, Component, logoRavolin, logoSipuna, logoPartner, logoDefault, targetTransform,
                 MoveBack)
};
