/*
 * Scatters as many circles as the value says over a grid on the card. A new value is first limited
 * by DotBox, then Scatter replaces the places that DotBox draws from.
 */
#include "framework/boxes/circle_field.h"
#include "engine/random.h"
#include <algorithm>

COMPONENT(boxCircleField)

constexpr int rim = 18;              // of the card, stays free
constexpr float leastDistance = 45;  // from middle to middle

void boxCircleField::p_value_Update() {
    DotBox::p_value_Update();
    // A new text also leads here; comparing the counts keeps the circles where they are when the
    // number is the same.
    if (int(places.size()) != m_value) Scatter();
}

void boxCircleField::Scatter() {
    Vec2 card = p_sprite_background->Size();
    int columns = int((card.x - 2 * rim) / pointSize.x), rows = int((card.y - 2 * rim) / pointSize.y);
    std::vector<int> ofRow(rows), ofColumn(columns);  // their shifts
    if (!p_symmetricPoints) {
        // One row and one column fewer leave room for the shifts, which stay below the size of a
        // point.
        columns--, rows--;
        for (int& shift : ofRow) shift = Random().Index(int(pointSize.x));
        for (int& shift : ofColumn) shift = Random().Index(int(pointSize.y));
    }
    auto placeOf = [&](int cell) {
        int column = cell % columns, row = cell / columns;
        Vec2 corner{rim + column * pointSize.x + ofRow[row], rim + row * pointSize.y + ofColumn[column]};
        // Turns a corner measured from the card's upper left into a point's middle measured from
        // the card's middle, with y upwards. On a card 168 wide, a point of 44 at corner 18 gets x
        // = 18 - 62 = -44.
        return Vec2{corner.x + (pointSize.x - card.x) / 2, (card.y - pointSize.y) / 2 - corner.y};
    };
    auto isTooClose = [&](int cell) {
        return std::ranges::any_of(places,
                                   [&](Vec2 place) { return (place - placeOf(cell)).Length() < leastDistance; });
    };

    std::vector<int> free;
    for (int cell = 0; cell < columns * rows; cell++) free.push_back(cell);
    places.clear();
    while (int(places.size()) < m_value && !free.empty()) {
        int cell = DrawAgainWhile(isTooClose, [&] { return free[Random().Index(int(free.size()))]; });
        std::erase(free, cell);
        places.push_back(placeOf(cell));
    }
}
