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

void CoinGameIcon::Lock(bool on) {
    constexpr Colour dusk{0.93f, 0.89f, 0.95f};
    lock->Show(on);
    background->ColourOf(on ? dusk : Colour{});
    txtCost->Alpha(on ? 0.6f : 1);
}
