#include "engine/interface/layout.h"
#include "engine/drawing/text.h"
#include "engine/interface/canvas.h"
#include "engine/interface/content_size.h"
#include "engine/scene/scenes.h"
#include <algorithm>
#include <cmath>

COMPONENT(Layout)
COMPONENT(LayoutElement)
COMPONENT(FitToContent)

namespace {

float& Axis(Vec2& v, int axis) { return axis ? v.y : v.x; }

/// A child that takes part, and what it wants.
struct Item {
    Rectangle* rectangle;
    Vec2 size, least, flexible{1, 1};
};

std::vector<Item> ItemsOf(const Layout& layout) {
    std::vector<Item> items;
    for (Object* child : layout.object().Children()) {
        auto* rectangle = child->Get<Rectangle>();
        auto* wish = child->Get<LayoutElement>();
        if (!child->IsShown() || !rectangle || (wish && wish->ignored)) continue;
        Item item{rectangle, rectangle->Size(), {}};
        bool inLine = layout.kind == Layout::Kind::Row || layout.kind == Layout::Kind::Column;
        bool fills[] = {inLine && layout.fillWidth, inLine && layout.fillHeight};
        // A picture is stretched; words and inner layouts need their room.
        Vec2 content =
            (fills[0] || fills[1]) && (child->Get<Text>() || child->Get<Layout>()) ? ContentSize(*child) : Vec2{};
        for (int axis : {0, 1}) {
            if (fills[axis]) Axis(item.size, axis) = Axis(content, axis);
            if (!wish) continue;
            if (float least = Axis(wish->least, axis); least >= 0) {
                Axis(item.least, axis) = least;
                Axis(item.size, axis) = std::max(Axis(item.size, axis), least);
            }
            if (float preferred = Axis(wish->preferred, axis); preferred >= 0) Axis(item.size, axis) = preferred;
            if (float flexible = Axis(wish->flexible, axis); flexible >= 0) Axis(item.flexible, axis) = flexible;
        }
        items.push_back(item);
    }
    return items;
}

/// Shares out what is left of `room` by the flexible parts; when it is too small, all shrink towards their least size.
void Fill(std::vector<Item>& items, int axis, float room) {
    float wanted = 0, parts = 0, spare = 0;
    for (auto& item : items) {
        wanted += Axis(item.size, axis);
        parts += Axis(item.flexible, axis);
        spare += std::max(0.0f, Axis(item.size, axis) - Axis(item.least, axis));
    }
    float left = room - wanted;
    for (auto& item : items) {
        float& size = Axis(item.size, axis);
        if (left > 0 && parts > 0) size += left * Axis(item.flexible, axis) / parts;
        if (left < 0 && spare > 0)
            size += std::max(left, -spare) * std::max(0.0f, size - Axis(item.least, axis)) / spare;
    }
}

/// Puts a child's rectangle with its lower left corner at a place counted from the parent's lower left corner.
void Put(const Item& item, const Rect& parent, Vec2 corner) {
    Rectangle& rectangle = *item.rectangle;
    if (rectangle.Size() != item.size) rectangle.Size(item.size);
    Vec2 pivot = rectangle.Pivot();
    Object& object = rectangle.object();
    Vec3 place{parent.left + corner.x + pivot.x * item.size.x, parent.bottom + corner.y + pivot.y * item.size.y,
               object.LocalPosition().z};
    if (object.LocalPosition() != place) object.LocalPosition(place);
}

/// Items in lines from the upper left, each line as high as its highest item. Rows, columns, grids and flows are all
/// that.
struct Line {
    size_t begin, end;
    Vec2 size;
};

std::vector<Line> LinesOf(const Layout& layout, const std::vector<Item>& items, float width) {
    std::vector<Line> lines;
    size_t count = items.size(), perLine = layout.kind == Layout::Kind::Column ? 1 : count;
    if (layout.kind == Layout::Kind::Grid) {
        perLine = layout.columns;
        if (!perLine)
            perLine = size_t(std::max(1.0f, (width + layout.spacing.x + 0.01f) / (layout.cell.x + layout.spacing.x)));
    }
    for (size_t i = 0; i < count; i++) {
        Vec2 size = items[i].size;
        bool full = lines.empty() || i - lines.back().begin >= perLine;
        if (layout.kind == Layout::Kind::Flow && !full)
            full = lines.back().size.x + layout.spacing.x + size.x > width + 0.01f;
        if (full) lines.push_back({i, i + 1, size});
        else {
            Line& line = lines.back();
            line.end = i + 1;
            line.size = {line.size.x + layout.spacing.x + size.x, std::max(line.size.y, size.y)};
        }
    }
    return lines;
}

Vec2 SizeOf(const Layout& layout, const std::vector<Line>& lines) {
    Vec2 size{0, lines.empty() ? 0 : layout.spacing.y * float(lines.size() - 1)};
    for (auto& line : lines) size = {std::max(size.x, line.size.x), size.y + line.size.y};
    return size;
}

}  // namespace

Vec2 Layout::Preferred() const {
    auto items = ItemsOf(*this);
    Vec2 pads{padLeft + padRight, padBottom + padTop};
    if (kind == Kind::Grid)
        for (auto& item : items) item.size = cell;
    if (kind == Kind::Radial) return Vec2{2 * radius, 2 * radius} + pads;
    // What wraps does so at the present width; where that follows from here, it stays in one line.
    auto& rectangle = Need<Rectangle>();
    float width = rectangle.FollowsContent() ? 1e6f : rectangle.Size().x - pads.x;
    return SizeOf(*this, LinesOf(*this, items, width)) + pads;
}

void Layout::Place() {
    auto items = ItemsOf(*this);
    Rect own = Need<Rectangle>().Local();
    Vec2 inner{own.width - padLeft - padRight, own.height - padBottom - padTop};

    if (kind == Kind::Radial) {
        float steps = std::abs(sweep) < 360 ? std::max<float>(1, items.size() - 1) : std::max<float>(1, items.size());
        for (size_t i = 0; i < items.size(); i++) {
            float angle = (firstAngle + sweep * i / steps) * float(M_PI) / 180;
            Vec2 middle{padLeft + inner.x / 2 + radius * std::cos(angle),
                        padBottom + inner.y / 2 + radius * std::sin(angle)};
            Put(items[i], own, middle - items[i].size * 0.5f);
        }
        return;
    }
    if (kind == Kind::Grid)
        for (auto& item : items) item.size = cell;

    float gaps = std::max<float>(0, float(items.size()) - 1);
    if (kind == Kind::Row && fillWidth) Fill(items, 0, inner.x - gaps * spacing.x);
    if (kind == Kind::Column && fillHeight) Fill(items, 1, inner.y - gaps * spacing.y);
    for (auto& item : items) {
        if (kind == Kind::Row && fillHeight) item.size.y = inner.y;
        if (kind == Kind::Column && fillWidth) item.size.x = inner.x;
    }

    auto lines = LinesOf(*this, items, inner.x);
    Vec2 all = SizeOf(*this, lines);
    float top = padBottom + all.y + (inner.y - all.y) * align.y;
    for (auto& line : lines) {
        // A grid stays a block; elsewhere each line is aligned for itself.
        float x = padLeft + (inner.x - (kind == Kind::Grid ? all.x : line.size.x)) * align.x;
        for (size_t i = line.begin; i < line.end; i++) {
            Put(items[i], own, {x, top - line.size.y + (line.size.y - items[i].size.y) * align.y});
            x += items[i].size.x + spacing.x;
        }
        top -= line.size.y + spacing.y;
    }
}

// ---- when it is done

/// Sizes follow from each other both ways: what fits its content does so from the inside out, layouts place from the
/// outside in. That settles in two rounds, or three with words that wrap.
static void LayOutAll(const std::vector<Layout*>& all, const std::vector<FitToContent*>& fitting) {
    bool changed = true;
    for (int round = 0; changed && round < 4; round++) {
        changed = false;
        for (size_t i = fitting.size(); i--;) changed |= fitting[i]->Fit();
        for (Layout* layout : all) changed |= layout->PlaceIfChanged();
    }
}

void Layout::LayOutNow() {
    laidOut = 0;
    LayOutAll(object().AllBelow<Layout>(Hidden::Included), object().AllBelow<FitToContent>(Hidden::Included));
}

void Interface::LayOut() {
    Canvas::FollowViews();
    LayOutAll(Scenes::Standing<Layout>(), Scenes::Standing<FitToContent>());
}

bool Layout::PlaceIfChanged() {
    if (!IsOn() || State() == laidOut) return false;
    Place();
    laidOut = State();
    return true;
}

/// A number for everything that the places of the children follow from.
uint64_t Layout::State() const {
    uint64_t state = 1469598103934665603u;
    auto add = [&](auto... values) {
        ((state = (state ^ std::bit_cast<uint32_t>(float(values))) * 1099511628211u), ...);
    };
    Vec2 own = Need<Rectangle>().Size();
    add(object().ChildrenChanged(), own.x, own.y, int(kind), spacing.x, spacing.y, padLeft, padBottom, padRight, padTop,
        align.x, align.y, fillWidth, fillHeight, cell.x, cell.y, columns, radius, firstAngle, sweep);
    for (auto& item : ItemsOf(*this)) {
        Vec2 size = item.rectangle->Size();
        add(size.x, size.y, item.size.x, item.size.y, item.least.x, item.least.y, item.flexible.x, item.flexible.y);
    }
    return state;
}

bool FitToContent::Fit() {
    auto& rectangle = Need<Rectangle>();
    Vec2 before = rectangle.Size();
    if (!IsOn()) return false;
    if (width) rectangle.Width(ContentSize(object()).x);
    auto* text = Get<Text>();
    if (height) rectangle.Height(text ? text->Measure().y : ContentSize(object()).y);
    return rectangle.Size() != before;
}
