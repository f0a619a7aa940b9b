/*
 * Compares whether the picture of each listed component lies in some camera's view with the answer
 * of the call before, and calls OutOfView where seen has turned to unseen. Whatever is Watched
 * must also be a Component, since the result of the cast is used as it comes.
 */
#include "engine/drawing/watched.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"
#include "engine/drawing/screen.h"
#include "engine/scene/guard.h"

/// Whether some part of the box around a picture lies on the screen.
static bool IsSeen(const Drawable& drawable) {
    const Matrix& world = drawable.object().World();
    Vec2 screen = Screen::Size();
    for (Camera* camera : Camera::All()) {
        if (!camera->Draws(drawable.object())) continue;
        Projection view = camera->Lens();
        Vec2 pixels[4];
        size_t inFront = 0;
        // A corner that ToPixels refuses leaves its slot to the next one, so the first `inFront`
        // places are filled without gaps.
        for (Vec2 corner : drawable.Local().Corners()) inFront += view.ToPixels(world * Vec3(corner), pixels[inFront]);
        if (!inFront) continue;
        Rect box = Rect::Around({pixels, inFront});
        if (box.Right() > 0 && box.left < screen.x && box.Top() > 0 && box.bottom < screen.y) return true;
    }
    return false;
}

void TellOutOfView() {
    for (size_t i = 0, count = Watched::Count(); i < count; i++) {
        Watched& each = Watched::At(i);
        auto* component = dynamic_cast<Component*>(&each);
        auto* picture = component->IsActive() ? component->Get<Drawable>() : nullptr;
        // Without an active picture this becomes false and nobody is told; OutOfView then needs a
        // new sighting first.
        bool seen = picture && IsSeen(*picture), wasSeen = std::exchange(each.seen, seen);
        if (picture && wasSeen && !seen) Guarded(component, [&] { each.OutOfView(); });
    }
}
