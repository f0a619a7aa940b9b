/*
 * Colours garden items by the names of their figures' parts. Placed items and their pictures in
 * the menu both pass through Colorize, so they look alike.
 */
#include "rewards/garden/coin_game_item.h"
#include "engine/interface/rectangle.h"
#include "engine/random.h"
#include "engine/scene/scenes.h"

COMPONENT(CoinGameItem)

static constexpr const char* wallPart = "color_basic";

std::vector<std::string> CoinGameItem::ColourParts() const {
    std::vector<std::string> names;
    for (auto& part : Need<Character>().Shown()->parts)
        if (part.name.starts_with("color_")) names.push_back(part.name);
    return names;
}

void CoinGameItem::Colorize(Character& figure, Colour own) const {
    for (const std::string& part : ColourParts()) figure.ColourPart(part, part == wallPart ? wallColor : own);
}

void CoinGameItem::ShowOn(Character& picture, Colour own) const {
    auto& figure = *Need<Character>().Shown();
    picture.Show(figure.name);
    Colorize(picture, own);
    constexpr float highest = 0.85f;  // for its width
    auto& place = picture.Need<Rectangle>();
    // The height follows the figure's proportions up to a limit: at width 200, a figure of 100 by
    // 300 gets 170, not 600.
    place.Size({place.Size().x, place.Size().x * std::min(highest, figure.size.y / figure.size.x)});
}

void CoinGameItem::SetColor(Colour col) {
    // An item whose sole colour part is "color_basic" passes the colour to all walls. One with
    // further parts, or with none, keeps it for itself.
    if (ColourParts() != std::vector<std::string>{wallPart}) {
        customColor = col;
        return ColorizeBones();
    }
    wallColor = col;
    // The colour is shared but the figures are not, so each item in the scene must be coloured
    // again.
    for (auto* item : Scenes::All<CoinGameItem>()) item->ColorizeBones();
}

void CoinGameItem::SetAnimation(const std::vector<std::string>& clips, bool randomStart) {
    auto& character = Need<Character>();
    character.Play(clips.at(0));
    if (randomStart) character.Place(Random().Float(0, character.Length(clips[0])));
    for (size_t i = 1; i < clips.size(); i++) character.Queue(clips[i]);
}

void CoinGameItem::ResetItem() {
    Need<Character>().Stop();
    ColorizeBones();
}
