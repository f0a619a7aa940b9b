/*
 * Finds what a pixel hits by testing what is drawn from front to back and stopping at the first
 * cover. Top asks TopOf for canvases and TopArea for press areas in the scene; both use ToOwn to
 * reach an object's own units before comparing. Nearest climbs from such a hit to an object that
 * wants the press. Nothing is kept between calls.
 */
#include "engine/input/hit.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"
#include "engine/input/input.h"
#include "engine/interface/canvas.h"
#include "engine/scene/scenes.h"
#include <algorithm>

static bool IsOnCanvas(const Object& object) { return object.Get<Rectangle>() != nullptr; }

namespace {

/// Turns a place into an object's own units; false when it has no extent.
bool ToOwn(const Object& object, Vec2& place) {
    const Matrix& world = object.World();
    // The determinant of the flat part: an object scaled to nothing has no inverse. `place` stays
    // untouched then.
    if (std::abs(world.x.x * world.y.y - world.x.y * world.y.x) < 1e-12f) return false;
    place = (world.Inverse() * Vec3(place, world.shift.z)).XY();
    return true;
}

bool Covers(const PressArea& area, Vec2 place) {
    return std::abs(place.x - area.centre.x) <= area.size.x / 2 && std::abs(place.y - area.centre.y) <= area.size.y / 2;
}

// `pixels` serves only the clip; `place`, in the canvas's units, serves the shape.
bool Covers(const Canvas::Element& element, Vec2 pixels, Vec2 place) {
    bool isFilled = element.drawable && element.drawable->IsOn() && element.drawable->takesPresses;
    if (!element.takesPresses || (!isFilled && !element.isHandler)) return false;
    if (element.clip && !element.clip->Contains(pixels)) return false;
    if (!ToOwn(*element.object, place)) return false;
    bool inside = element.object->Need<Rectangle>().Local().Contains(place);
    if (inside && isFilled) return true;
    for (Component* component : element.object->Components()) {
        if (!component->IsOn()) continue;
        // A press area counts even outside the rectangle, so it can reach further than what is
        // drawn; a handler counts only inside.
        if (auto* area = dynamic_cast<PressArea*>(component)) {
            if (Covers(*area, place)) return true;
        } else if (auto* handler = dynamic_cast<PressHandler*>(component);
                   handler && inside && handler->FillsRectangle()) {
            return true;
        }
    }
    return false;
}

Object* TopOf(const std::vector<Canvas*>& sheets, Vec2 pixels) {
    for (size_t i = sheets.size(); i--;) {
        auto& elements = sheets[i]->Elements();
        Vec2 place = Input::PlaceFor(sheets[i]->object(), pixels);
        for (size_t k = elements.size(); k--;)
            if (Covers(elements[k], pixels, place)) return elements[k].object;
    }
    return nullptr;
}

/// Whether a is drawn after b and so gets the press first.
bool LiesOver(const Object& a, const Object& b) {
    // Depth comes first: z 1 beats z 5 whatever the orders. At equal z the higher order wins, 0
    // without a drawable, and then the later one in the scene.
    if (a.Position().z != b.Position().z) return a.Position().z < b.Position().z;
    auto order = [](const Object& object) {
        auto* drawable = object.Get<Drawable>();
        return drawable ? drawable->order : 0;
    };
    if (order(a) != order(b)) return order(a) > order(b);
    return b.IsBefore(a);
}

Object* TopArea(const Camera& camera, Vec2 pixels) {
    Object* top = nullptr;
    for (PressArea* area : PressArea::All()) {
        Object& object = area->object();
        if (IsOnCanvas(object) || !camera.Draws(object) || (top && !LiesOver(object, *top))) continue;
        // The pixel is taken to the object's own depth, as a perspective camera shows another
        // place at each.
        Vec2 place = camera.ToWorld(pixels, object.Position().z).XY();
        if (ToOwn(object, place) && Covers(*area, place)) top = &object;
    }
    return top;
}

}  // namespace

Object* Hit::Top(Vec2 pixels) {
    if (Object* object = TopOf(Canvas::DrawnOver(nullptr), pixels)) return object;
    auto cameras = Camera::All();
    for (size_t i = cameras.size(); i--;) {
        if (Object* object = TopOf(Canvas::DrawnOver(cameras[i]), pixels)) return object;
        if (Object* object = TopArea(*cameras[i], pixels)) return object;
    }
    return nullptr;
}

std::vector<PressHandler*> Hit::HandlersOf(const Object& object) {
    std::vector<PressHandler*> handlers;
    for (Component* component : object.Components())
        if (auto* handler = dynamic_cast<PressHandler*>(component); handler && component->IsOn())
            handlers.push_back(handler);
    return handlers;
}

Object* Hit::Nearest(Object* object, bool (PressHandler::*takes)() const) {
    // In the scene the climb ends after one object. Null at the start gives null, and a
    // switched-off handler is passed over, so on a canvas the press can go to the parent.
    for (; object; object = IsOnCanvas(*object) ? object->Parent() : nullptr)
        for (PressHandler* handler : HandlersOf(*object))
            if ((handler->*takes)()) return object;
    return nullptr;
}

bool Hit::IsReached(const Object& object) {
    // One switched-on group that refuses presses is enough, however far up; a switched-off one is
    // ignored.
    for (Object* above = object.Parent(); above; above = above->Parent())
        if (auto* group = above->Get<CanvasGroup>(); group && group->IsOn() && !group->takesPresses) return false;
    return true;
}
