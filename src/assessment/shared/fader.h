#pragma once
#include "engine/drawing/sprite.h"
#include "engine/tweens/tween.h"

/// A guide of three pictures: the usual face lies over the two others and fades away for them.
class Fader : public Component {
public:
    void ToHappy() { Reveal(*happy, *sad); }
    void ToSad() { Reveal(*sad, *happy); }
    void ToNormal() { FadeNormalTo(1); }
    void StopTalking() { ToNormal(); }

private:
    void Started() override;
    void Reveal(Sprite& face, Sprite& other);
    void FadeNormalTo(float alpha);

    float fadeTime = 0.15f;
    Ref<Sprite> normal, happy, sad;
    TweenHandle _tween;

    SCENE_VALUES(Fader, Component, fadeTime, normal, happy, sad, ToHappy, ToSad, ToNormal, StopTalking)
};
