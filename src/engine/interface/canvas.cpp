/*
 * Fits canvases to the view of their camera or to the screen, and lists what lies on each sheet.
 * The topmost canvas sets size and scale; a canvas inside it is a sheet of its own if it has an
 * order, else its content belongs to the sheet around it. Elements flattens the objects of a
 * sheet, keeps that list until the scene or an order changes, and works out opacity, presses and
 * clips anew in each call.
 */
#include "engine/interface/canvas.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"
#include "engine/drawing/screen.h"
#include "engine/interface/press.h"
#include "engine/scene/scenes.h"
#include <algorithm>
#include <cmath>

COMPONENT(Canvas)
COMPONENT(CanvasGroup)
COMPONENT(Clip)

static std::vector<Canvas*> active;  // switched on and visible, in no order

// ---- size and place

Vec2 Canvas::SizeAtTop() const {
    Vec2 view = camera ? camera->View().Size() : Screen::Size();
    // A view without area would lead to a division by zero below.
    if (view.x <= 0 || view.y <= 0) return reference;
    float byWidth = reference.x / view.x, byHeight = reference.y / view.y;
    // The larger factor lets the whole reference fit in: for a reference of 2048x1536 and a view
    // of 1024x512 the factors are 2 and 3, so the canvas becomes 3072x1536.
    if (matchHeight < 0) return view * std::max(byWidth, byHeight);
    // Blends the logarithms, so that doubling and halving weigh the same: halfway between the
    // factors 1 and 4 lies 2, not 2.5.
    return view * std::exp2(std::lerp(std::log2(byWidth), std::log2(byHeight), matchHeight));
}

float Canvas::UnitsPerPixel() const { return Of(object())->SizeAtTop().y / Screen::Size().y; }

void Canvas::FollowView() {
    // A canvas inside another gets its scale and place from the topmost one.
    if (Of(object()) != this) return;
    Rect view = camera ? camera->View() : Rect{};
    Vec2 size = SizeAtTop();
    // Nothing is touched while view and size stay the same, so this can be called often. A new
    // reference shows up in the size.
    if (view == lastView && size == lastSize) return;
    lastView = view;
    lastSize = size;
    object().Scale(camera ? view.height / size.y : 1);
    object().Position(Vec3(view.Centre(), object().Position().z));
    object().OriginMoved();
}

void Canvas::FollowViews() {
    for (Canvas* canvas : active) canvas->FollowView();
}

void Canvas::DrawnBy(Camera* by) {
    camera = by;
    FollowView();
}
void Canvas::Reference(Vec2 size) {
    reference = size;
    FollowView();
}
void Canvas::MatchHeight(float part) {
    matchHeight = part;
    FollowView();
}

// ---- which there are

void Canvas::Order(int number) {
    order = number;
    ordersChanged++;  // with an order or without, other things belong to a sheet
}

void Canvas::Enabled() {
    active.push_back(this);
    FollowView();
}
void Canvas::Disabled() { std::erase(active, this); }

// Climbs to the root without stopping, so the outermost canvas wins. Null if there is none; for a
// canvas's own object there is at least that canvas.
Canvas* Canvas::Of(const Object& object) {
    Canvas* found = nullptr;
    for (const Object* each = &object; each; each = each->Parent())
        if (auto* canvas = each->Get<Canvas>()) found = canvas;
    return found;
}

std::vector<Canvas*> Canvas::DrawnOver(const Camera* camera) {
    std::vector<Canvas*> sheets;
    for (Canvas* canvas : active) {
        Canvas* top = Of(canvas->object());
        // A topmost canvas is listed whatever its order, an inner one only with an order of its
        // own; otherwise its parts would appear twice.
        if (top->DrawnBy() == camera && (canvas == top || canvas->order != 0)) sheets.push_back(canvas);
    }
    std::ranges::sort(sheets, [](Canvas* a, Canvas* b) {
        return a->order != b->order ? a->order < b->order : a->object().IsBefore(b->object());
    });
    return sheets;
}

// ---- what lies on a sheet

void Canvas::FindParts(Object& from) const {
    if (&from != &object())
        if (auto* other = from.Get<Canvas>(); other && (!other->IsOn() || other->order != 0)) return;
    Part part{&from, {}, from.Get<CanvasGroup>(), from.Get<Clip>(), from.Get<PressHandler>() != nullptr, 0};
    for (Component* component : from.Components())
        if (auto* drawable = dynamic_cast<Drawable*>(component)) part.drawables.push_back(drawable);
    // An index, not a reference, since the calls for the children may move the vector's memory.
    size_t own = parts.size();
    parts.push_back(std::move(part));
    for (Object* child : from.Children())
        if (child->IsShown()) FindParts(*child);
    // One past the last descendant. A root with children A and B, where A has a child C, is stored
    // as root, A, C, B with the ends 4, 3, 3, 4.
    parts[own].end = parts.size();
}

static Rect Common(const Rect& a, const Rect& b) {
    float left = std::max(a.left, b.left), bottom = std::max(a.bottom, b.bottom);
    // Rectangles that don't meet give a size of 0, never a negative one.
    return {left, bottom, std::max(0.0f, std::min(a.Right(), b.Right()) - left),
            std::max(0.0f, std::min(a.Top(), b.Top()) - bottom)};
}

static Rect OnScreen(const Rectangle& rectangle) {
    Rect own = rectangle.Local();
    Vec2 a = rectangle.ToScreen({own.left, own.bottom}), b = rectangle.ToScreen({own.Right(), own.Top()});
    // The corners may change sides on the screen, by a negative scale for instance, so the smaller
    // coordinates are sought anew.
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

const std::vector<Canvas::Element>& Canvas::Elements() const {
    if (partsSince != Scenes::Changes() + ordersChanged) {
        partsSince = Scenes::Changes() + ordersChanged;
        parts.clear();
        FindParts(object());
    }
    // What groups and clips hand down to the parts before `end`. They are stacked with the
    // innermost last; the lowest ends at parts.size() and so is never popped.
    struct Above {
        size_t end;
        float opacity;
        bool takesPresses;
        const Rect* clip;
    };
    std::vector<Above> above{{parts.size(), 1, takesPointer, nullptr}};
    auto apply = [](Above& state, const CanvasGroup* group) {
        if (!group || !group->IsOn()) return;
        state.opacity *= group->Opacity();
        state.takesPresses &= group->takesPresses;
    };
    // An inner sheet is listed apart from its parents, so the groups above it have to be counted
    // in here.
    for (Object* parent = object().Parent(); parent; parent = parent->Parent())
        apply(above[0], parent->Get<CanvasGroup>());

    // Elements point into `clips`, so both are emptied together, and the result of an earlier call
    // doesn't outlast this one.
    elements.clear();
    clips.clear();
    for (size_t i = 0; i < parts.size(); i++) {
        const Part& part = parts[i];
        while (above.back().end <= i) above.pop_back();
        if (part.group || part.clip) {
            Above state = above.back();
            state.end = part.end;
            apply(state, part.group);
            if (part.clip && part.clip->IsOn()) {
                Rect own = OnScreen(part.object->Need<Rectangle>());
                state.clip = &clips.emplace_back(state.clip ? Common(*state.clip, own) : own);
            }
            above.push_back(state);
        }
        auto& [end, opacity, takesPresses, clip] = above.back();
        for (Drawable* drawable : part.drawables)
            elements.push_back({part.object, drawable, opacity, part.isHandler, takesPresses, clip});
        // A handler with nothing to draw still gets an element, with a null drawable, so that it
        // can be found for a press.
        if (part.drawables.empty() && part.isHandler)
            elements.push_back({part.object, nullptr, opacity, true, takesPresses, clip});
    }
    return elements;
}

// One group that is on and not interactable, at any height above the object or on it, is enough to
// refuse; without groups the answer is true.
bool CanvasGroup::Interactable(const Object& object) {
    for (const Object* each = &object; each; each = each->Parent())
        if (auto* group = each->Get<CanvasGroup>(); group && group->IsOn() && !group->interactable) return false;
    return true;
}
