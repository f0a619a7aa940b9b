/*
 * Works out what each camera shows and converts between world and screen. `Lens` builds the
 * projection afresh at each call from the object's place, the window's size and the camera's
 * settings; `View`, `ToScreen` and `ToWorld` go through it. `Main` and `For` choose from the list
 * that `All` collects anew, the active cameras in drawing order.
 */
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/scene/scenes.h"
#include <algorithm>

COMPONENT(Camera)

void Camera::ShowLayer(std::string_view layer, bool shown) {
    // Taking the layer out first keeps it from being listed twice. When shown, it joins `layers`
    // only if that list has entries: an empty one means all, and one entry would limit the camera
    // to that layer.
    std::erase(leftOut, layer);
    if (!shown) leftOut.emplace_back(layer);
    else if (!layers.empty() && std::ranges::find(layers, layer) == layers.end()) layers.emplace_back(layer);
}

bool Camera::Draws(const Object& object) const {
    return (layers.empty() || std::ranges::count(layers, object.layer) > 0) && !LeavesOut(object);
}

bool Camera::LeavesOut(const Object& object) const { return std::ranges::count(leftOut, object.layer) > 0; }

Projection Camera::Lens() const {
    Vec2 screen = Screen::Size();
    const Matrix& stands = object().World();
    // Its scale is no zoom: only where it stands and looks counts.
    auto unit = [](Vec3 axis) { return axis * (1 / std::max(1e-6f, axis.Length())); };
    Projection view;
    view.eye = Matrix{unit(stands.x), unit(stands.y), unit(stands.z), stands.shift}.Inverse();
    view.middle = screen * 0.5f;
    // Pixels per unit. A window of 600 by 900 with a height of 900 gives 1; a `smallestWidth` of
    // 1200 lowers that to 0.5, and 1800 units of height become visible.
    view.pixels = screen.y / height;
    if (smallestWidth > 0) view.pixels = std::min(view.pixels, screen.x / smallestWidth);
    view.reach = kind == Kind::Perspective ? reach : 0;
    return view;
}

Rect Camera::View() const {
    Vec2 screen = Screen::Size();
    Projection view = Lens();
    // The projection counts pixels from the top, so pixel 0, 0 is the upper left corner, while y
    // grows upwards in the world.
    Vec3 upperLeft = view.ToWorld({0, 0}, 0), lowerRight = view.ToWorld(screen, 0);
    return {upperLeft.x, lowerRight.y, lowerRight.x - upperLeft.x, upperLeft.y - lowerRight.y};
}

Vec2 Camera::ToScreen(Vec3 world) const {
    Vec2 pixel;
    Lens().ToPixels(world, pixel);
    return {pixel.x, Screen::Size().y - pixel.y};
}

Vec3 Camera::ToWorld(Vec2 pixels, float z) const { return Lens().ToWorld({pixels.x, Screen::Size().y - pixels.y}, z); }

const std::vector<Camera*>& Camera::All() {
    // One list shared by all callers and refilled at each call. Don't call `All`, `Main` or `For`
    // while looping over it, since that changes the list under the loop.
    static std::vector<Camera*> all;
    all = Scenes::Standing<Camera>();
    std::erase_if(all, [](Camera* camera) { return !camera->IsActive(); });
    // Being stable, the sort leaves cameras of equal order as `Scenes::Standing` gave them.
    std::ranges::stable_sort(all, {}, &Camera::order);
    return all;
}

Camera* Camera::Main() {
    const auto& all = All();
    for (Camera* camera : all)
        if (camera->object().HasTag("MainCamera")) return camera;
    return all.empty() ? nullptr : all.front();
}

Camera* Camera::For(const Object& object) {
    const auto& all = All();
    // Searched from the back, because the camera drawn last lies on top.
    auto found = std::find_if(all.rbegin(), all.rend(), [&](Camera* camera) { return camera->Draws(object); });
    return found == all.rend() ? nullptr : *found;
}
