#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/press.h"

/// A card in the book, on an object that is named by its number. Tapped, it hides, and a copy of it comes up to the
/// middle of the view; the next touch sends the copy back.
class TxBadge : public Component, public PressHandler {
public:
    Ref<Sprite> bgFade;  // dims the book behind the copy, which becomes its sibling; its first child is an ornament

    void SetActive(bool earned);

private:
    void Created() override;
    void Enabled() override;
    void EveryFrame() override;

    bool FillsRectangle() const override { return enabled && !origin; }
    void Pressed(const Press& press) override { pressedAt = press.pixels; }
    void Clicked(const Press& press) override;

    void ShowFace(bool shown);
    Task TweenBig();
    Task TweenSmall();

    Ref<Text> cardText;
    Ref<TxBadge> origin;   // of a copy
    bool enabled = false;  // earned
    Vec2 pressedAt;
    TaskHandle moving;

    SCENE_VALUES(TxBadge, Component)
};
