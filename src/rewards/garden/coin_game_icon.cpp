#include "rewards/garden/coin_game_icon.h"
#include "framework/numbers/place_values.h"

COMPONENT(CoinGameIcon)

void CoinGameIcon::Created() {
    Need<Button>().clicked.Add(this, [this] { MouseDown.Raise(*this); });
}

void CoinGameIcon::DragBegan(const Press& press) {
    Need<Button>().Cancelled();
    Vec2 way = press.place - press.begin;
    if (std::abs(way.x) > std::abs(way.y)) {
        scrolled = object().GetAbove<ScrollView>();
        static_cast<PressHandler&>(*scrolled).DragBegan(press);
    } else {
        carried = &Copy(picture ? picture->object() : icon->object(), &object().GetAbove<Canvas>()->object());
        carried->Scale(1.5f);
    }
}

void CoinGameIcon::Dragged(const Press& press) {
    if (scrolled) static_cast<PressHandler&>(*scrolled).Dragged(press);
    if (carried) carried->Position(Vec3(press.place, carried->Position().z));
}

void CoinGameIcon::LetGo() {
    if (scrolled) static_cast<PressHandler&>(*std::exchange(scrolled, nullptr)).DragEnded({});
    if (carried) Destroy(std::exchange(carried, nullptr).Get());
}

void CoinGameIcon::Scrolled(const Press& press, Vec2 notches) {
    static_cast<PressHandler&>(*object().GetAbove<ScrollView>()).Scrolled(press, notches);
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
