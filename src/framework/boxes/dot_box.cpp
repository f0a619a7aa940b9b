/*
 * Lays out the points of a card by its kind and draws them. Created computes a place for every
 * possible point once; Points then picks the first ones according to the value and decides on
 * their look, and DotPicture paints them with the free places below and the strokes on top.
 */
#include "framework/boxes/dot_box.h"
#include "engine/assets/assets.h"
#include "engine/drawing/pen.h"
#include <algorithm>

COMPONENT(DotBox)
COMPONENT(DotPicture)

/// How the points of a kind lie. They fill row after row, or in pairs column after column, and all of them together lie
/// in the middle of the card.
struct DotLayout {
    DotBox::Kind kind;
    const char* name;
    int maxValue, columns;
    float size;     // of a point; 0 = as its picture
    Vec2 spacing;   // between two points; below 0 they overlap
    Vec2 bar = {};  // more of it behind the fifth column and the fifth row
    enum Order { Rows, RowsUpwards, Pairs } order = Rows;
};

using enum DotBox::Kind;
// Every kind needs its row, since Created uses the row it finds without a check. Names repeat
// between kinds, so a row is looked up by kind; ShowNotificationCounter compares the names.
constexpr DotLayout layouts[] = {
    // kind, name, greatest value, columns, size, spacing, bar, order
    {box10, "10er", 10, 5, 17, {3, 2}},
    {box20, "20er", 20, 10, 17, {3, 2}, {7, 0}},
    {box100, "100er", 100, 10, 17, {3, 2}, {7, 7}},
    {box20_Quib, "20er", 20, 10, 17, {3, 2}, {7, 0}, DotLayout::Pairs},
    {box100bigger, "100er Bigger", 100, 10, 17, {3, 2}, {7, 7}},
    {box10HD, "10er", 10, 5, 28, {5, 6}},
    {box20HD, "20er", 20, 10, 28, {5, 6}, {8, 0}},
    {box100HD, "100er", 100, 10, 28, {5, 4.4f}, {9, 7}},
    {box10bigger, "10er Bigger", 10, 5, 28, {5, 5}},
    {box20bigger, "20er Bigger", 20, 10, 28, {5, 4}, {8, 0}},
    {box20_02bigger, "20er_02 Bigger", 20, 10, 28, {5, 4}, {7, 0}, DotLayout::Pairs},
    {field, "field", 9, 9, 44, {0, 0}},
    {children10, "children 10", 10, 5, 0, {-36, -54}, {}, DotLayout::RowsUpwards},
    {children10_alt, "children 10", 10, 5, 0, {-61, -54}, {}, DotLayout::RowsUpwards},
    {children20, "children 20", 20, 10, 0, {-36, 0}, {7, 0}, DotLayout::Pairs},
    {einer, "einer", 10, 3, 0, {10, 8}, {}, DotLayout::RowsUpwards},
    {zehner, "zehner", 10, 3, 0, {6, 10}, {}, DotLayout::RowsUpwards},
    {hunderter, "hunderter", 10, 3, 0, {10, 5}, {}, DotLayout::RowsUpwards},
    {tausender, "tausender", 10, 3, 0, {8, 5}, {}, DotLayout::RowsUpwards},
};

void DotBox::Created() {
    const DotLayout& layout = *std::ranges::find(layouts, kind, &DotLayout::kind);
    m_boxName = layout.name;
    m_maxValue = layout.maxValue;
    // Kinds without a size of their own take that of their picture, so the spacing counts from its
    // edges.
    pointSize = layout.size ? Vec2{layout.size, layout.size} : one ? one->size : Vec2{};
    hindmostFirst = layout.order == DotLayout::RowsUpwards;

    places.clear();
    bool inPairs = layout.order == DotLayout::Pairs;
    for (int i = 0; i < m_maxValue; i++) {
        // In pairs, point 5 lies in column 2, row 1; in rows of ten, point 13 lies in column 3,
        // row 1.
        int column = inPairs ? i / 2 : i % layout.columns, row = inPairs ? i % 2 : i / layout.columns;
        float y = row * (pointSize.y + layout.spacing.y) + (row >= 5 ? layout.bar.y : 0);
        places.push_back(
            {column * (pointSize.x + layout.spacing.x) + (column >= 5 ? layout.bar.x : 0), hindmostFirst ? y : -y});
    }
    // The first point is at 0, so half of the farthest distance is the middle. The last row may be
    // short, as with ten points in three columns, so the greatest x is searched for. For box10
    // this is {80, -19}, and all points move by {-40, 9.5}.
    Vec2 last{std::ranges::max(places, {}, &Vec2::x).x, places.back().y};
    for (Vec2& place : places) place = place - last * 0.5f;
    // Comes last, because it sets the value to 0 and so calls p_value_Update, which needs the
    // greatest value, and in boxCircleField the point size too.
    boxClass::Created();
}

void DotBox::p_value_Update() { m_value = std::clamp(m_value, 0, m_maxValue); }

std::vector<DotBox::Point> DotBox::Points() const {
    std::vector<Point> points;
    for (int i = 0; i < m_value; i++) {
        // With a value of 8 and 3 transparent points, points 5 to 7 are pale. firstIsOpaque lifts
        // only the rule of transparentPos, not this one.
        bool pale = i >= m_value - p_transparentPoints || (i >= transparentPos && !(i == 0 && firstIsOpaque));
        // The integer division cuts to whole tens: 13 gives 10, so points 0 to 9 belong to a ten.
        points.push_back({places[i], i < m_value / 10 * 10, pale ? 0.5f : 1});
    }
    // In these kinds the later rows lie higher up; painted first, they are covered by the rows in
    // front where they overlap.
    if (hindmostFirst) std::ranges::reverse(points);
    return points;
}

int DotBox::SeparatorIndex() const {
    if (!p_showSeperator) return -1;
    // A position of 4 gives index 3 here and 4 for the other kinds; 0 gives -1, no mark.
    if (kind == box20_02bigger) return seperatorPos - 1;
    return kind == box10bigger || kind == box20bigger ? seperatorPos : -1;
}

// ---- drawing

Rect DotPicture::Local() const { return object().GetAbove<DotBox>()->p_sprite_background->Local(); }

void DotPicture::Draw(Pen& pen) const {
    const DotBox& box = *object().GetAbove<DotBox>();
    auto put = [&](const Picture& picture, Vec2 middle, Vec2 size, float alpha = 1) {
        Vec2 corner = middle - size * 0.5f;
        pen.Picture({corner.x, corner.y, size.x, size.y}, *picture.texture, {}, ColourOf().WithAlpha(Alpha() * alpha));
    };
    if (box.none)
        for (size_t i = box.p_value(); i < box.places.size(); i++) put(*box.none, box.places[i], box.pointSize);
    for (const DotBox::Point& point : box.Points())
        put(point.inTen ? *box.ten : *box.one, point.middle, box.pointSize, point.alpha);
    for (int behind : {box.p_TrennStrich, box.SeparatorIndex()}) {
        if (behind < 0 || behind >= box.p_maxValue()) continue;
        Vec2 at = box.places[behind];
        // Places in a row are stored from left to right, so the first hit is the nearest
        // neighbour.
        auto isNext = [&](Vec2 place) { return place.y == at.y && place.x > at.x; };
        auto next = std::ranges::find_if(box.places, isNext);
        // Halfway to the neighbour, including any wider gap: behind point 4 of box20 that is 13.5
        // further right. At the end of a row it is 0.6 of a point's width.
        at.x = next != box.places.end() ? (at.x + next->x) / 2 : at.x + box.pointSize.x * 0.6f;
        put(*box.stroke, at, {box.pointSize.x / 4, box.pointSize.y * 1.3f});
    }
}
