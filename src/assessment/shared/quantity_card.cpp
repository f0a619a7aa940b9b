/*
 * Shows a numeral or dots on a card, each call replacing what was there. The nine dots are copied
 * once and from then on only moved, shown or hidden.
 */
#include "assessment/shared/quantity_card.h"
#include "assessment/shared/dot_patterns.h"

COMPONENT(QuantityCard)

void QuantityCard::ShowNumeral(int value) {
    // Show empties the numeral, so it has to come before the new text is set.
    Show({});
    numeral->Words(std::to_string(value));
}

void QuantityCard::ShowScattered(int count, int seed) {
    Show(assessment::dots::Scattered(count, seed, area, dot->Size().x));
}

void QuantityCard::ShowDomino(int count) { Show(assessment::dots::OfDomino(count, area.x / 2)); }

void QuantityCard::Show(const std::vector<Vec2>& places) {
    numeral->Words("");
    while (dots.size() < assessment::dots::most) dots.push_back(&Copy(dot->object(), &object()));
    for (size_t i = 0; i < dots.size(); i++) {
        dots[i]->Show(i < places.size());
        if (i < places.size()) dots[i]->LocalPosition(Vec3(places[i], -1));
    }
}
