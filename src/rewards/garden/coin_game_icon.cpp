/*
 * Dresses a menu icon as an item with its price or as a plain colour, and hands a tap on through
 * MouseDown with itself as the argument, leaving the lock to its listener.
 */
#include "rewards/garden/coin_game_icon.h"
#include "framework/numbers/place_values.h"

COMPONENT(CoinGameIcon)

void CoinGameIcon::Created() {
    Need<Button>().clicked.Add(this, [this] { MouseDown.Raise(*this); });
}

void CoinGameIcon::Show(CoinGameItem& item, Colour colour) {
    object().name = "offer " + item.object().name;
    itemToSpawnFromHere = &item;
    colorizer = colour;
    item.ShowOn(*picture, colour);
    txtCost->Words(TextToInlineTobixGradient(std::to_string(item.cost)));
}

void CoinGameIcon::Show(Colour colour) {
    colorizer = colour;
    icon->ColourOf(colour);
}

void CoinGameIcon::Lock(bool on) { lock->Show(on); }
