#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"

/// A card of the tests that shows 0 to 9, as a numeral or as dots of one size.
class QuantityCard : public Component {
public:
    void ShowNumeral(int value);
    void ShowScattered(int count, int seed);
    void ShowDomino(int count);

private:
    void Show(const std::vector<Vec2>& places);

    Ref<Text> numeral;
    Ref<Sprite> dot;  // hidden; the others are its copies
    Vec2 area;        // within which the middles of the dots lie
    std::vector<Ref<Object>> dots;

    SCENE_VALUES(QuantityCard, Component, numeral, dot, area)
};
