#include "framework/hud/points.h"
#include "engine/input/input.h"
#include "engine/tweens/tween.h"

COMPONENT(Points)

static void Hop(Object& object) {
    Tweens::Complete(object);
    Tween(PunchScale(object, {0.35f, 0.35f}, 4), {.time = 0.6f});
}

void Points::m_coinValue(int coins) {
    _coin = coins;
    m_text_coin->Words(std::to_string(coins));
    if (coins <= 0) return;
    Object& effect = CopyTemplate(m_CoinEffect, &object());
    effect.Position(m_coin->object().Position());
    DestroyAfter(&effect, 2);
    Hop(m_coin->object());
}

void Points::m_gemValue(int gems) {
    if (gems > _check) Hop(m_check->object());
    _check = gems;
    m_text_check->Words(std::to_string(gems));
}

Vec3 Points::CoinPlaceFor(const Object& flying) const {
    const Object& coin = m_coin->object();
    return Vec3(Input::PlaceFor(flying, Input::PixelsOf(coin, coin.Position().XY())), flying.Position().z);
}
