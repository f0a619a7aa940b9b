#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/scroll_view.h"
#include "engine/interface/widgets.h"
#include "rewards/garden/coin_game_item.h"

/// A picture in the garden's menu: an item with its price, or a colour. It can be tapped, or drawn to a place in the
/// garden; drawn sideways it takes the whole menu along.
class CoinGameIcon : public Component, public PressHandler {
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
    void Disabled() override { LetGo(); }

    bool TakesDrag() const override { return true; }
    void DragBegan(const Press& press) override;
    void Dragged(const Press& press) override;
    void DragEnded(const Press&) override { LetGo(); }
    void Scrolled(const Press& press, Vec2 notches) override;
    void LetGo();

    Ref<Object> carried;       // follows the finger into the garden
    Ref<ScrollView> scrolled;  // or that does

    Ref<Sprite> icon;        // of a colour
    Ref<Character> picture;  // of an item
    Ref<Text> txtCost;       // a colour has none
    Ref<Object> lock;

    SCENE_VALUES(CoinGameIcon, Component, icon, picture, txtCost, lock)
};
