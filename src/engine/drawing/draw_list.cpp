#include "engine/drawing/draw_list.h"
#include <algorithm>
#include <cmath>
#include <cstring>

using Box = DrawList::Box;

Box Box::Joined(const Box& b) const {
    if (IsEmpty()) return b;
    if (b.IsEmpty()) return *this;
    return {std::min(left, b.left), std::min(top, b.top), std::max(right, b.right), std::max(bottom, b.bottom)};
}

Box Box::Cut(const Box& b) const {
    return {std::max(left, b.left), std::max(top, b.top), std::min(right, b.right), std::min(bottom, b.bottom)};
}

void DrawList::Clear(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
    quads.clear();
    boxes.assign(1, {0, 0, width, height});
    clips.assign(1, 0);
}

void DrawList::Add(const Quad& quad) {
    for (const SDL_Vertex& corner : quad.corners) {
        // Somebody divided by 0: such a shape has no place, and no painter can follow it through its texture.
        float all = corner.position.x + corner.position.y + corner.tex_coord.x + corner.tex_coord.y;
        if (!std::isfinite(all)) return;
    }
    quads.push_back(quad);
}

void DrawList::BeginClip(Box box) {
    box = box.Cut(boxes[clips.back()]);
    if (box.IsEmpty()) box = {};
    clips.push_back(uint16_t(boxes.size()));
    boxes.push_back(box);
}

void DrawList::EndClip() { clips.pop_back(); }

Box DrawList::BoxOf(const Quad& quad) const {
    auto [left, right] = std::minmax({quad.corners[0].position.x, quad.corners[1].position.x,
                                      quad.corners[2].position.x, quad.corners[3].position.x});
    auto [top, bottom] = std::minmax({quad.corners[0].position.y, quad.corners[1].position.y,
                                      quad.corners[2].position.y, quad.corners[3].position.y});
    const Box& clip = boxes[quad.clip];
    if (!(right > clip.left && left < clip.right && bottom > clip.top && top < clip.bottom)) return {};
    // One pixel more on each side: softened edges reach over the corners.
    return Box{int(std::max(left, -1.0f)) - 1, int(std::max(top, -1.0f)) - 1, int(std::min(right, width + 1.0f)) + 2,
               int(std::min(bottom, height + 1.0f)) + 2}
        .Cut(clip);
}

static bool Same(const DrawList& a, const Quad& quadA, const DrawList& b, const Quad& quadB) {
    return quadA.textureNumber == quadB.textureNumber && a.boxes[quadA.clip] == b.boxes[quadB.clip] &&
           quadA.soft == quadB.soft && !std::memcmp(quadA.corners, quadB.corners, sizeof quadA.corners);
}

/// Adds a box to the areas, joined with those that it overlaps or nearly touches. The more there are, the sooner they
/// are joined: each costs a walk through the list.
static void Include(std::vector<Box>& areas, Box box) {
    if (box.IsEmpty()) return;
    for (size_t i = 0; i < areas.size();) {
        Box joined = areas[i].Joined(box);
        int spare = 1000 * int(areas.size());
        if (joined.Pixels() > areas[i].Pixels() + box.Pixels() + spare) {
            i++;
        } else {
            box = joined;
            areas.erase(areas.begin() + i);
            i = 0;  // it may reach others now
        }
    }
    areas.push_back(box);
}

std::vector<Box> DrawList::Difference(const DrawList& before) const {
    if (width != before.width || height != before.height) return {{0, 0, width, height}};
    auto same = [&](size_t i, size_t j) {
        return i < quads.size() && j < before.quads.size() && Same(*this, quads[i], before, before.quads[j]);
    };
    // Where some came or went, the lists agree again a little farther on.
    size_t reach = quads.size() == before.quads.size() ? 0 : 50;
    std::vector<Box> areas;
    for (size_t i = 0, j = 0; i < quads.size() || j < before.quads.size();) {
        size_t way = 0;
        while (way <= reach && !same(i + way, j) && !same(i, j + way)) way++;
        if (way == 0) {
            i++, j++;
            continue;
        }
        size_t came = 0, went = 0;
        if (way > reach) came = went = 1;  // changed in its place
        else (same(i + way, j) ? came : went) = way;
        for (; came && i < quads.size(); came--) Include(areas, BoxOf(quads[i++]));
        for (; went && j < before.quads.size(); went--) Include(areas, before.BoxOf(before.quads[j++]));
    }
    return areas;
}
