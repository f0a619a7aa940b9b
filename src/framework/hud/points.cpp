/*
 * Keeps the two counts, writes them as text and lets the matching picture sparkle with a
 * short-lived effect.
 */
#include "framework/hud/points.h"
#include "engine/input/input.h"
#include "engine/sound/sound.h"
#include "engine/tweens/tween.h"

COMPONENT(Points)

void Points::Celebrate(Object& picture) {
    Object& effect = CopyTemplate(m_CoinEffect, &object());
    effect.Position(picture.Position());
    DestroyAfter(&effect, 2);
    // A punch still running is finished first, so that the new one does not start from a swollen
    // size.
    Tweens::Complete(picture);
    Tween(PunchScale(picture, {0.35f, 0.35f}, 4), {.time = 0.6f});
}

void Points::m_coinValue(int coins) {
    _coin = coins;
    m_text_coin->Words(std::to_string(coins));
    if (coins > 0) Celebrate(m_coin->object());
}

void Points::m_gemValue(int gems) {
    // Going from 2 to 3 celebrates; staying at 3 or going back to 0 only rewrites the text.
    if (gems > _check) {
        Sound::PlayOnce("tx/sfx/gem");
        Celebrate(m_check->object());
    }
    _check = gems;
    m_text_check->Words(std::to_string(gems));
}

Vec3 Points::CoinPlaceFor(const Object& flying) const {
    const Object& coin = m_coin->object();
    return Vec3(Input::PlaceFor(flying, Input::PixelsOf(coin, coin.Position().XY())), flying.Position().z);
}

void Points::HideGems() {
    m_check->object().Hide();
    m_text_check->object().Hide();
}
