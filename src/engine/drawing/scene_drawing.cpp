/*
 * Fills a draw list with what the cameras and canvases show, from back to front. DrawScene first
 * brings the shared list of drawables up to date, then goes through it once for each camera, with
 * a Pen that carries the camera's projection and is given each object's place before it draws.
 * Canvases are skipped in that list and draw their own elements through DrawCanvas, after the
 * things of their camera or, without one, at the very end.
 */
#include "engine/drawing/scene_drawing.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"
#include "engine/drawing/pen.h"
#include "engine/drawing/screen.h"
#include "engine/interface/canvas.h"
#include "engine/scene/scenes.h"
#include <algorithm>

/// A drawable of the scene with its turn. The list is kept in drawing order from frame to frame; mostly nothing
/// changes.
struct SceneItem {
    Drawable* drawable;
    float depth;  // smaller is nearer
    int order, inTree;

    bool operator<(const SceneItem& b) const {
        if (depth != b.depth) return depth > b.depth;
        // The place in the tree settles what is left equal, so that things at the same depth keep
        // a fixed order although std::sort is not stable.
        return order != b.order ? order < b.order : inTree < b.inTree;
    }
};

// Holds plain pointers, so the number from Scenes::Changes must move before a drawable in it is
// gone.
static std::vector<SceneItem> items;

static void Collect(Object& object, int& count) {
    for (Component* component : object.Components()) {
        if (dynamic_cast<Canvas*>(component)) return;  // draws what is below it itself
        if (auto* drawable = dynamic_cast<Drawable*>(component)) items.push_back({drawable, 0, 0, count++});
    }
    for (Object* child : object.Children())
        if (child->IsActive()) Collect(*child, count);
}

static void UpdateItems() {
    static uint64_t since = 0;
    // The tree is walked again only when that number has moved; depth and order may change without
    // it and are read anew each time.
    if (since != Scenes::Changes()) {
        since = Scenes::Changes();
        items.clear();
        int count = 0;
        for (Object* root : Scenes::Roots())
            if (root->IsActive()) Collect(*root, count);
    }
    for (auto& item : items) {
        item.depth = item.drawable->object().World().shift.z;
        item.order = item.drawable->order;
    }
    if (!std::is_sorted(items.begin(), items.end())) std::sort(items.begin(), items.end());
}

static SDL_Color Multiplied(Colour colour) {
    // Clamped before the cast and rounded by the added half: red 1 with alpha 0.5 gives 127.5 +
    // 0.5 = 128.
    auto part = [](float value) { return Uint8(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    return {part(colour.r * colour.a), part(colour.g * colour.a), part(colour.b * colour.a), part(colour.a)};
}

static void DrawCanvas(DrawList& list, Canvas& canvas, const Projection& view) {
    Pen pen(list, view);
    const Camera* camera = Canvas::Of(canvas.object())->DrawnBy();
    // The camera serves here just to leave elements out; if there is no main one either, none are
    // left out for that reason.
    if (!camera) camera = Camera::Main();
    for (auto& element : canvas.Elements()) {
        if (!element.drawable || !element.drawable->drawn || !element.drawable->IsActive() || element.opacity <= 0)
            continue;
        if (camera && camera->LeavesOut(*element.object)) continue;
        // Clips have their origin at the lower left, lists at the upper left.
        if (const Rect* clip = element.clip) {
            // With a height of 720, a clip from 600 up to 700 becomes 20 to 120. The skips above
            // come before this, so each BeginClip meets its EndClip.
            list.BeginClip({int(std::lround(clip->left)), int(std::lround(list.height - clip->Top())),
                            int(std::lround(clip->Right())), int(std::lround(list.height - clip->bottom))});
        }
        pen.Hold(element.object->World(), element.opacity);
        element.drawable->Draw(pen);
        if (element.clip) list.EndClip();
    }
}

/// Of a canvas over everything: its own units, with their origin in the middle of the screen.
static Projection ViewOf(const Canvas& canvas, const DrawList& list) {
    Projection view;
    view.eye = Canvas::Of(canvas.object())->object().World().Inverse();  // it may lie on another one
    view.middle = {list.width / 2.0f, list.height / 2.0f};
    // Half a unit per pixel makes two pixels a unit. `reach` stays 0, so the view is flat.
    view.pixels = 1 / canvas.UnitsPerPixel();
    return view;
}

void DrawScene(DrawList& list) {
    UpdateItems();
    for (Camera* camera : Camera::All()) {
        Projection view = camera->Lens();
        Pen pen(list, view);
        // A background without alpha adds no quad, so what earlier cameras drew stays visible.
        if (camera->background.a > 0) {
            Quad quad;
            float width = float(list.width), height = float(list.height);
            SDL_Color colour = Multiplied(camera->background);
            quad.corners[0] = {{0, 0}, colour, {}};
            quad.corners[1] = {{width, 0}, colour, {}};
            quad.corners[2] = {{width, height}, colour, {}};
            quad.corners[3] = {{0, height}, colour, {}};
            list.Add(quad);
        }
        for (auto& item : items) {
            // Collect looks at whether objects are active, not drawables, so that is asked here.
            if (!item.drawable->drawn || !item.drawable->IsActive() || !camera->Draws(item.drawable->object()))
                continue;
            pen.Hold(item.drawable->object().World(), 1);
            item.drawable->Draw(pen);
        }
        // Added before the next camera's turn, so a later camera's things cover these canvases
        // too.
        for (Canvas* canvas : Canvas::DrawnOver(camera)) DrawCanvas(list, *canvas, view);
    }
    for (Canvas* canvas : Canvas::DrawnOver(nullptr)) DrawCanvas(list, *canvas, ViewOf(*canvas, list));
}
