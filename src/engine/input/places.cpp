#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/input/input.h"
#include "engine/interface/canvas.h"

// Pixels and units. An object is shown by a canvas over everything, whose units begin in the middle of the screen, or
// by a camera.

static Camera* CameraOf(const Object& object, const Canvas* canvas) {
    Camera* camera = canvas ? canvas->DrawnBy() : Camera::For(object);
    return camera ? camera : Camera::Main();
}

Vec2 Input::PlaceFor(const Object& object, Vec2 pixels) {
    Canvas* canvas = Canvas::Of(object);
    if (canvas && !canvas->DrawnBy()) return (pixels - Screen::Size() * 0.5f) * canvas->UnitsPerPixel();
    Camera* camera = CameraOf(object, canvas);
    return camera ? camera->ToWorld(pixels, object.Position().z).XY() : pixels;
}

Vec2 Input::PixelsOf(const Object& object, Vec2 place) {
    Canvas* canvas = Canvas::Of(object);
    if (canvas && !canvas->DrawnBy()) return place * (1 / canvas->UnitsPerPixel()) + Screen::Size() * 0.5f;
    Camera* camera = CameraOf(object, canvas);
    return camera ? camera->ToScreen(Vec3(place, object.Position().z)) : place;
}
