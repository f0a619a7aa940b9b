/*
 * Moves an object's origin along with a relative point of the main camera's view, reporting only
 * real changes.
 */
#include "engine/drawing/camera_anchor.h"
#include "engine/drawing/camera.h"

COMPONENT(CameraAnchor)

void CameraAnchor::Follow() {
    Camera* camera = Camera::Main();
    if (!camera) return;
    Rect view = camera->View();
    Vec3 there{view.left + view.width * point.x, view.bottom + view.height * point.y};
    // Under a parent, the origin counts in the parent's coordinates.
    if (Object* parent = object().Parent()) there = parent->World().Inverse() * there;
    if (there.XY() == origin) return;
    origin = there.XY();
    object().OriginMoved();
}
