#pragma once
#include "engine/drawing/draw_list.h"

/// Draws without a graphics card: into memory for screenshots, or into a window's own pixels. SDL's software renderer
/// takes the nearest pixel in turned or scaled pictures, which shows in every character; this one mixes neighbours and
/// softens edges, at a third of the time.
///
///     quad ── upright? ── 1 : 1 ──── lines of the texture as they are ──┐
///                    └─── scaled ─── two lines mixed, then neighbours ──┼── tinted, laid over the target
///          └─ turned ──── polygons, four neighbours a pixel ────────────┘
class SoftwarePainter {
public:
    struct Target {
        uint32_t* pixels;
        int width, height, lineLength;         // in pixels
        uint32_t* Line(int y) const { return pixels + size_t(y) * lineLength; }
    };

    /// Draws what the list shows within `box`, over what is there.
    void Paint(const DrawList& list, DrawList::Box box, Target target);

private:
    using Box = DrawList::Box;
    void Upright(const Quad& quad, Box box);
    void Turned(const Quad& quad, Box box);

    Target target{};
    std::vector<uint32_t> mixed, line;         // of the texture's width; of the target's width
};
