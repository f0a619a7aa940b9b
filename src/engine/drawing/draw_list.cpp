#include "engine/drawing/draw_list.h"
#include <algorithm>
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

Box DrawList::Difference(const DrawList& before) const {
    if (width != before.width || height != before.height) return {0, 0, width, height};
    size_t count = std::min(quads.size(), before.quads.size()), first = 0, last = 0;
    auto same = [&](size_t i, size_t j) { return Same(*this, quads[i], before, before.quads[j]); };
    while (first < count && same(first, first)) first++;
    while (last < count - first && same(quads.size() - 1 - last, before.quads.size() - 1 - last)) last++;
    Box changed;
    size_t end = quads.size() - last, endBefore = before.quads.size() - last;
    bool pairs = end == endBefore;   // nothing came or went: what stayed the same in between counts as unchanged
    for (size_t i = first; i < std::max(end, endBefore); i++) {
        if (pairs && same(i, i)) continue;
        if (i < end) changed = changed.Joined(BoxOf(quads[i]));
        if (i < endBefore) changed = changed.Joined(before.BoxOf(before.quads[i]));
    }
    return changed.IsEmpty() ? Box{} : changed;
}
