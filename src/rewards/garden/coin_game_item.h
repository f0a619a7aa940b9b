#pragma once
#include "engine/animation/character.h"

/// Something for the garden: a plant, a wall or a roof. It stands beside its `Character`, whose parts named "color_…"
/// take colours: "color_basic" that of all walls, the others the item's own.
///
///     { "name": "Plant 301", "Character": { "figure": "tx/garden/plant_301" },
///       "CoinGameItem": { "itemName": "Plant 301", "itemType": "Plant", "cost": 60 } }
class CoinGameItem : public Component {
public:
    enum Type { Plant, Wall, Roof };

    std::string itemName;  // id of its text
    Type itemType = Plant;
    int cost = 0;  // coins

    Colour customColor;
    static inline Colour wallColor;

    /// The colour of all walls for an item that has no other, else its own.
    void SetColor(Colour col);
    void ColorizeBones() { Colorize(Need<Character>(), customColor); }

    /// How it looks in that colour: on a canvas, as large as the rectangle's width allows.
    void ShowOn(Character& picture, Colour own) const;

    /// One clip after the other; the first from a random place on, so that not everything sways alike.
    void SetAnimation(const std::vector<std::string>& clips, bool randomStart = false);
    void ResetItem();

private:
    void Created() override { ColorizeBones(); }
    std::vector<std::string> ColourParts() const;
    void Colorize(Character& figure, Colour own) const;

    SCENE_VALUES(CoinGameItem, Component, itemName, itemType, cost)
};
BOOST_DESCRIBE_ENUM(CoinGameItem::Type, Plant, Wall, Roof)
