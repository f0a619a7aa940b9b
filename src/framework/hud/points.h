#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"

/// Counts the coins and gems of a game.
class Points : public Component {
public:
    int m_coinValue() const { return _coin; }
    void m_coinValue(int coins);  // above 0 the coin sparkles
    int m_gemValue() const { return _check; }
    void m_gemValue(int gems);  // a new one sparkles, too
    void HideGems();            // where there are none to be won

    /// Where the coin lies, in the units in which the other object's `Position` is told: for things that fly there.
    Vec3 CoinPlaceFor(const Object& flying) const;

    Ref<Sprite> m_coin, m_check;  // the pictures of coin and gem

private:
    void Celebrate(Object& picture);

    Ref<Text> m_text_coin, m_text_check;
    std::string m_CoinEffect;  // a template
    int _coin = 0, _check = 0;

    SCENE_VALUES(Points, Component, m_coin, m_check, m_text_coin, m_text_check, m_CoinEffect)
};
