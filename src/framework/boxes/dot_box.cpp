#include "framework/boxes/dot_box.h"
#include "engine/assets/assets.h"
#include "engine/drawing/pen.h"
#include <algorithm>

COMPONENT(DotBox)
COMPONENT(DotPicture)

/// How the points of a kind lie. They fill row after row, or in pairs column after column, and all of them together lie in
/// the middle of the card.
struct DotLayout {
    DotBox::Kind kind;
    const char* name;
    int maxValue, columns;
    Vec2 spacing;                 // between two points; below 0 they overlap
    Vec2 bar = {};                // more of it behind the fifth column and the fifth row
    bool inPairs = false;
    bool upwards = false;         // each row stands behind the one before
    bool centred = true;          // the box's place is the middle of its card
};

using enum DotBox::Kind;
constexpr DotLayout layouts[] = {
    {box10,          "10er",            10,  5, {3, 2},        {},     false, false, false},
    {box20,          "20er",            20, 10, {3, 2},        {3, 0}, false, false, false},
    {box100,         "100er",          100, 10, {3, 2},        {3, 3}, false, false, false},
    {box20_Quib,     "20er",            20, 10, {3, 2},        {3, 0}, true,  false, false},
    {box100bigger,   "100er Bigger",   100, 10, {3, 2},        {3, 3}, false, false, false},
    {box10HD,        "10er",            10,  5, {5, 6}},
    {box20HD,        "20er",            20, 10, {5, 6},        {8, 0}},
    {box100HD,       "100er",          100, 10, {5, 4.4f},     {9, 7}},
    {box10bigger,    "10er Bigger",     10,  5, {5, 6}},
    {box20bigger,    "20er Bigger",     20, 10, {5, 6},        {8, 0}},
    {box20_02bigger, "20er_02 Bigger",  20, 10, {5, 6},        {8, 0}, true},
    {children10,     "children 10",     10,  5, {-40, -80},    {},     false, true},
    {children10_alt, "children 10",     10,  5, {-65, -80},    {},     false, true},
    {children20,     "children 20",     20, 10, {-40, 0},      {7, 0}, true},
    {einer,          "einer",           10,  3, {10, 20},      {},     false, true},
    {zehner,         "zehner",          10,  3, {20, 40},      {},     false, true},
    {hunderter,      "hunderter",       10,  3, {20, 25},      {},     false, true},
    {tausender,      "tausender",       10,  3, {20, 25},      {},     false, true},
};

void DotBox::Created() {
    layout = std::ranges::find(layouts, kind, &DotLayout::kind);
    m_boxName = layout->name;
    m_maxValue = layout->maxValue;
    hdMode = layout->centred;

    places.clear();
    Vec2 point = one ? one->size : Vec2{};
    for (int i = 0; i < m_maxValue; i++) {
        int column = layout->inPairs ? i / 2 : i % layout->columns;
        int row = layout->inPairs ? i % 2 : i / layout->columns;
        Vec2 place{column * (point.x + layout->spacing.x) + (column >= 5 ? layout->bar.x : 0),
                   row * (point.y + layout->spacing.y) + (row >= 5 ? layout->bar.y : 0)};
        if (!layout->upwards) place.y = -place.y;
        places.push_back(place);
    }
    Vec2 last{std::ranges::max(places, {}, &Vec2::x).x, places.back().y};
    for (Vec2& place : places) place = place - last * 0.5f;
    boxClass::Created();
}

void DotBox::p_value_Update() { m_value = std::clamp(m_value, 0, m_maxValue); }

std::vector<DotBox::Point> DotBox::Points() const {
    std::vector<Point> points;
    for (int i = 0; i < m_value; i++) {
        bool pale = i >= m_value - p_transparentPoints || i >= transparentPos;
        points.push_back({places[i], i < m_value / 10 * 10, pale ? 0.5f : 1});
    }
    if (layout->upwards) std::ranges::reverse(points);
    return points;
}

// ---- drawing

Rect DotPicture::Local() const {
    const DotBox& box = *object().GetAbove<DotBox>();
    Vec2 half{std::abs(box.places.front().x) + box.one->size.x, std::abs(box.places.front().y) + box.one->size.y};
    return {-half.x, -half.y, 2 * half.x, 2 * half.y};
}

void DotPicture::Draw(Pen& pen) const {
    const DotBox& box = *object().GetAbove<DotBox>();
    auto put = [&](const Picture& picture, Vec2 middle, float alpha) {
        Vec2 corner = middle - picture.size * 0.5f;
        pen.Picture({corner.x, corner.y, picture.size.x, picture.size.y}, *picture.texture, {},
                    ColourOf().WithAlpha(Alpha() * alpha));
    };
    for (const DotBox::Point& point : box.Points()) put(point.inTen ? *box.ten : *box.one, point.middle, point.alpha);
    if (int behind = box.p_TrennStrich; behind >= 0 && behind < box.p_maxValue()) {
        Vec2 gap{(box.one->size.x + box.layout->spacing.x) / 2, 0};
        put(*box.stroke, box.places[behind] + gap, 1);
    }
}
