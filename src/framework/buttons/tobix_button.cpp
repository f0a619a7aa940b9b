/*
 * Shows the pressed picture and raises the click at once; the same flag refuses further presses
 * until the picture changes back.
 */
#include "framework/buttons/tobix_button.h"
#include "engine/drawing/drawable.h"
#include "engine/tweens/tween.h"

COMPONENT(tobixButton)

void tobixButton::Enabled(bool buttonEnabled) {
    m_canBeClicked = buttonEnabled;
    for (Drawable* part : object().AllBelow<Drawable>(Hidden::Included)) {
        // Otherwise quick switching would leave two fades pulling at one part.
        Tweens::Stop(*part);
        Tween(FadeTo(*part, buttonEnabled ? 1 : 0.5f), {.time = 0.5f});
    }
}

void tobixButton::Pressed(const Press&) {
    if (!TakesClick()) return;
    ShowPressed(true);
    Button_Click.Raise();
    After(0.5f, [this] { ShowPressed(false); });
}

void tobixButton::ShowPressed(bool pressed) {
    m_clicked = pressed;
    Need<Drawable>().drawn = !pressed;
    p_sprite_MouseDown->Show(pressed);
}
