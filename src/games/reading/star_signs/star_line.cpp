/*
 * Keeps a list of points whose last entry is the loose end: AddPosition fixes points, LateFrame
 * moves that end to the finger, and Draw fills a four-cornered strip between neighbours.
 */
#include "games/reading/star_signs/star_line.h"
#include "engine/drawing/pen.h"

COMPONENT(m4g19_line)

void m4g19_line::AddPosition(Vec2 position) {
    // Adding A gives A, A; adding B then gives A, B, B.
    if (positionList.size() >= 2) positionList.pop_back();
    positionList.insert(positionList.end(), 2, position);
}

void m4g19_line::AddChildren() {
    for (Object* child : object().Children()) AddPosition(child->Place().XY());
}

void m4g19_line::LateFrame() {
    if (auto pixels = uiController->DragPixels(); pixels && positionList.size() >= 2)
        positionList.back() = Need<Rectangle>().FromScreen(*pixels);
}

void m4g19_line::Draw(Pen& pen) const {
    for (size_t i = 1; i < positionList.size(); i++) {
        Vec2 from = positionList[i - 1], to = positionList[i], way = to - from;
        // A zero length would be a divisor below.
        if (way == Vec2{}) continue;
        Vec2 aside = Vec2{-way.y, way.x} * (width / 2 / way.Length());
        pen.Shape({from + aside, to + aside, to - aside, from - aside}, nullptr, {}, colour);
    }
}
