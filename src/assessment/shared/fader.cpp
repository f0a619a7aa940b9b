/*
 * Places the happy or sad picture beneath the normal one and fades the normal one out; going back
 * only fades it in.
 */
#include "assessment/shared/fader.h"

COMPONENT(Fader)

void Fader::Started() {
    happy->object().Hide();
    sad->object().Hide();
}

void Fader::Reveal(Sprite& face, Sprite& other) {
    face.object().Show();
    other.object().Hide();
    FadeNormalTo(0);
}

void Fader::FadeNormalTo(float alpha) {
    _tween.Complete();
    _tween = Tween(ColourTo(*normal, Colour::white.WithAlpha(alpha)), {.time = fadeTime});
}
