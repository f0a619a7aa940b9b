#include "engine/drawing/software_painter.h"
#include "engine/drawing/pixel_lines.h"
#include "engine/drawing/polygon.h"
#include <algorithm>
#include <cmath>
#include <cstring>

static bool SameColour(const SDL_Vertex& a, const SDL_Vertex& b) { return !std::memcmp(&a.color, &b.color, sizeof a.color); }

static SDL_Color Between(SDL_Color a, SDL_Color b, float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    auto mix = [part](int a, int b) { return Uint8(a + (b - a) * part + 0.5f); };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

void SoftwarePainter::Paint(const DrawList& list, Box box, Target to) {
    target = to;
    line.resize(target.width + 8);
    for (const Quad& quad : list.quads) {
        Box part = list.boxes[quad.clip].Cut(box).Cut({0, 0, target.width, target.height});
        if (part.IsEmpty()) continue;
        const SDL_Vertex* c = quad.corners;
        bool upright = c[0].position.y == c[1].position.y && c[1].position.x == c[2].position.x &&
                       c[2].position.y == c[3].position.y && c[3].position.x == c[0].position.x &&
                       c[0].tex_coord.y == c[1].tex_coord.y && c[1].tex_coord.x == c[2].tex_coord.x;
        bool downwards = SameColour(c[0], c[1]) && SameColour(c[2], c[3]);
        if (upright && downwards) Upright(quad, part);
        else Turned(quad, part);
    }
}

// ---- upright ones

/// First pixel whose centre is not left of (or above) the edge.
static int FirstAfter(float edge) { return int(std::ceil(std::clamp(edge, -1e6f, 1e6f) - 0.5f)); }

void SoftwarePainter::Upright(const Quad& quad, Box box) {
    SDL_Vertex a = quad.corners[0], b = quad.corners[2];    // upper left and lower right, after this:
    if (a.position.x > b.position.x) std::swap(a.position.x, b.position.x), std::swap(a.tex_coord.x, b.tex_coord.x);
    if (a.position.y > b.position.y) {
        std::swap(a.position.y, b.position.y);
        std::swap(a.tex_coord.y, b.tex_coord.y);
        std::swap(a.color, b.color);
    }
    box = box.Cut({FirstAfter(a.position.x), FirstAfter(a.position.y), FirstAfter(b.position.x), FirstAfter(b.position.y)});
    if (box.IsEmpty()) return;
    int count = box.right - box.left;
    float width = b.position.x - a.position.x, height = b.position.y - a.position.y;
    bool oneColour = SameColour(a, b);
    auto lay = [&](int y, const uint32_t* from) {
        SDL_Color tint = oneColour ? a.color : Between(a.color, b.color, (y + 0.5f - a.position.y) / height);
        LayOver(target.Line(y) + box.left, from, count, tint);
    };

    if (!quad.texture) {
        std::fill_n(line.begin(), count, 0xffffffff);
        for (int y = box.top; y < box.bottom; y++) lay(y, line.data());
        return;
    }

    float textureWidth = std::abs(b.tex_coord.x - a.tex_coord.x), textureHeight = std::abs(b.tex_coord.y - a.tex_coord.y);
    const Pixels& source = quad.texture->At(std::max(width / std::max(1e-3f, textureWidth * quad.texture->Width()),
                                                     height / std::max(1e-3f, textureHeight * quad.texture->Height()))).InMemory();
    float stepX = (b.tex_coord.x - a.tex_coord.x) * source.width / width;
    float stepY = (b.tex_coord.y - a.tex_coord.y) * source.height / height;
    // Where the centres of the first pixel and line lie in the texture, counted between the centres of its pixels.
    float x = a.tex_coord.x * source.width + (box.left + 0.5f - a.position.x) * stepX - 0.5f;
    float y = a.tex_coord.y * source.height + (box.top + 0.5f - a.position.y) * stepY - 0.5f;

    bool asItIs = std::abs(stepX - 1) * count < 0.1f && std::abs(stepY - 1) * (box.bottom - box.top) < 0.1f;
    int left = int(std::lround(x)), top = int(std::lround(y));
    if (asItIs && left >= 0 && left + count <= source.width && top >= 0 && top + box.bottom - box.top <= source.height) {
        for (int row = box.top; row < box.bottom; row++) lay(row, source.Line(top++) + left);
        return;
    }

    // Only the part of the texture that belongs to the quad may be mixed in: pictures and glyphs have neighbours there.
    auto [lowX, highX] = std::minmax({a.tex_coord.x * source.width, b.tex_coord.x * source.width});
    auto [lowY, highY] = std::minmax({a.tex_coord.y * source.height, b.tex_coord.y * source.height});
    int first = std::clamp(int(lowX + 0.01f), 0, source.width - 1);
    int last = std::clamp(int(std::ceil(highX - 0.01f)) - 1, first, source.width - 1);
    int highest = std::clamp(int(lowY + 0.01f), 0, source.height - 1);
    int lowest = std::clamp(int(std::ceil(highY - 0.01f)) - 1, highest, source.height - 1);

    int step = int(std::lround(stepX * 65536)), begin = int(std::lround(x * 65536));
    auto [from, to] = StepsWithin(begin, step, count, first << 16, last << 16);
    int before = step > 0 ? first : last, behind = step > 0 ? last : first;    // what is seen beyond the rims
    auto column = [&](int i) { return std::clamp((begin + i * step) >> 16, first, last); };
    auto [low, high] = std::minmax({from > 0 ? before : column(from), to < count ? behind : column(to - 1)});
    high = std::min(high + 1, last);
    // One more at the end, for the neighbour of the last pixel.
    if (int(mixed.size()) < source.width + 1) mixed.resize(source.width + 1);
    for (int row = box.top; row < box.bottom; row++, y += stepY) {
        float at = std::clamp(y, float(highest), float(lowest));
        int upper = int(at), lower = std::min(upper + 1, lowest);
        MixLines(&mixed[low], source.Line(upper) + low, source.Line(lower) + low, high - low + 1, int((at - upper) * 256));
        mixed[high + 1] = mixed[high];
        std::fill_n(line.begin(), from, mixed[before]);
        StretchLine(&line[from], to - from, mixed.data(), begin + from * step, step);
        std::fill(line.begin() + to, line.begin() + count, mixed[behind]);
        lay(row, line.data());
    }
}

// ---- turned ones

void SoftwarePainter::Turned(const Quad& quad, Box box) {
    for (const Polygon& polygon : Polygon::Of(quad)) {
        Box area = polygon.Area().Cut(box);
        for (int y = area.top; y < area.bottom; y++) {
            auto [first, count] = polygon.DrawLine(y, area, line.data());
            if (count > 0) LayOver(target.Line(y) + first, line.data(), count, polygon.ColourAt(first + count * 0.5f, y + 0.5f));
        }
    }
}
