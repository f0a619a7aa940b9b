#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"
#include "rewards/garden/coin_game_item.h"

/// A picture in the garden's menu: an item with its price, or a colour.
class CoinGameIcon : public Component {
public:
    Event<CoinGameIcon&> MouseDown;  // it was tapped

    void Show(CoinGameItem& item, Colour colour);
    void Show(Colour colour);
    /// Without enough coins it keeps its colours, so that a child can look forward to it, and a lock hangs on it.
    void Lock(bool on);
    bool IsLocked() const { return lock && lock->IsShown(); }

    Ref<CoinGameItem> itemToSpawnFromHere;  // none: it is a colour
    Colour colorizer;                       // that an item will have, or gets

private:
    void Created() override;

    Ref<Sprite> icon;        // of a colour
    Ref<Character> picture;  // of an item
    Ref<Text> txtCost;       // a colour has none
    Ref<Object> lock;

    SCENE_VALUES(CoinGameIcon, Component, icon, picture, txtCost, lock)
};
