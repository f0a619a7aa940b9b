#pragma once
#include "engine/drawing/draw_list.h"
#include <map>

/// Draws without a graphics card: into memory for screenshots, or into a window's own pixels. SDL's software renderer
/// takes the nearest pixel in turned or scaled pictures, which shows in every character; this one mixes neighbours and
/// softens edges, at a third of the time.
///
///     quad ── upright? ── 1 : 1 ──── lines of the texture as they are ──┐
///                    └─── scaled ─── `Stretched`, or as it was kept ────┼── tinted, laid over the target
///          └─ turned ──── `Polygon` ────────────────────────────────────┘
class SoftwarePainter {
public:
    struct Target {
        uint32_t* pixels;
        int width, height, lineLength;  // in pixels
        uint32_t* Line(int y) const { return pixels + size_t(y) * lineLength; }
    };

    /// Draws what the list shows within the areas, over black.
    void Paint(const DrawList& list, const std::vector<DrawList::Box>& areas, Target target);

private:
    using Box = DrawList::Box;
    void Paint(const DrawList& list, Box area);
    void Upright(const Quad& quad, Box box);
    void Turned(const Quad& quad, Box box);

    /// A large picture that stands still is kept as it was scaled: most of a background is drawn again only because
    /// something moves before it.
    struct Still {
        SDL_Vertex corners[4]{};
        Box area;
        Pixels pixels;
        uint64_t movedIn = 0, seenIn = 0;  // paintings
    };
    const Still* KeepIfStill(const Quad& quad, class Stretched& picture, Box area);

    Target target{};
    std::vector<uint32_t> line;                             // of the target's width
    std::map<std::tuple<uint32_t, int, int>, Still> still;  // by the texture's number and the place
    uint64_t painting = 0;
};
