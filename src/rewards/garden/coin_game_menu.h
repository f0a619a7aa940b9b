#pragma once
#include "engine/interface/scroll_view.h"
#include "rewards/garden/coin_game_icon.h"
#include <map>

/// The bar at the lower edge of the garden: plants to buy, parts of a house, or colours.
class CoinGameMenu : public Component {
public:
    enum menus { None, Plant, House, Color };

    /// For items that cost more than `gold`, a tap only says so. Nothing happens for the menu that is shown.
    void Show(menus menu, int gold);
    int Cheapest(menus menu) const;  // coins

    Event<CoinGameIcon&> IconClicked;  // one that can be had
    Colour AnyColour() const;          // a bright one of those that the child can choose

    /// To the left below 0. Shows almost all new ones.
    void Scroll(int direction);

    Ref<Object> items;  // below it the templates, in the order in which they are offered

private:
    void EveryFrame() override;
    std::vector<CoinGameItem*> Offered(menus menu) const;
    void FitCards();
    CoinGameIcon& AddIcon(const char* templateName);
    void Click(CoinGameIcon& icon);

    menus shown = None;
    float places[4] = {};                          // how far each menu was scrolled
    std::map<const CoinGameItem*, Colour> offers;  // the colours, the same as long as the child is here
    Ref<ScrollView> mScrollableArea;
    Ref<Object> menuContent;
    Ref<Object> mSpritePlant, mSpriteHammer, mSpriteBrush;  // tell which menu it is
    Ref<Rectangle> shelf;                                   // all that can be scrolled
    Ref<Object> purse;                                      // tells how many coins are left
    Ref<Object> toBegin, toEnd;                             // to scroll, as far as there is more
    std::vector<Colour> menuitemsColors;

    SCENE_VALUES(CoinGameMenu, Component, Scroll, items, mScrollableArea, menuContent, mSpritePlant, mSpriteHammer,
                 mSpriteBrush, shelf, purse, toBegin, toEnd, menuitemsColors)
};
