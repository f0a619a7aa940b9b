/*
 * Paints textured, tinted quads into memory, with one scratch line as wide as the target. The
 * public `Paint` must run first: it sets the target, sizes that line and advances the count by
 * which kept pictures age. It then goes area by area: black first, then the quads in list order,
 * later ones over earlier ones. Quads with straight edges whose colour changes at most from top to
 * bottom take `Upright`, which copies, scales or reuses a kept scaling; the rest are cut into
 * polygons by `Turned`.
 */
#include "engine/drawing/software_painter.h"
#include "engine/drawing/pixel_lines.h"
#include "engine/drawing/polygon.h"
#include "engine/drawing/stretched.h"
#include <algorithm>
#include <cmath>
#include <cstring>

static bool SameColour(const SDL_Vertex& a, const SDL_Vertex& b) {
    return !std::memcmp(&a.color, &b.color, sizeof a.color);
}

// The added half rounds to the nearest value: halfway from 0 to 255 gives 128. Clamping keeps a
// place just outside the edges from leaving the range of a byte.
static SDL_Color Between(SDL_Color a, SDL_Color b, float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    auto mix = [part](int a, int b) { return Uint8(a + (b - a) * part + 0.5f); };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

void SoftwarePainter::Paint(const DrawList& list, const std::vector<Box>& areas, Target to) {
    target = to;
    line.resize(target.width);
    painting++;
    // An entry without pixels goes after 8 paintings unseen, one with pixels after 100. Last seen
    // in painting 10, an empty one is dropped in painting 19.
    std::erase_if(still,
                  [&](auto& each) { return each.second.seenIn + (each.second.pixels.IsEmpty() ? 8 : 100) < painting; });
    // Cutting to the target here keeps every later write within its memory, as the boxes below
    // only get smaller.
    for (const Box& area : areas) Paint(list, area.Cut({0, 0, target.width, target.height}));
}

void SoftwarePainter::Paint(const DrawList& list, Box area) {
    for (int y = area.top; y < area.bottom; y++)
        std::fill_n(target.Line(y) + area.left, area.right - area.left, 0xff000000);
    for (const Quad& quad : list.quads) {
        Box part = list.boxes[quad.clip].Cut(area);
        if (part.IsEmpty()) continue;
        const SDL_Vertex* c = quad.corners;
        // Corners run clockwise from the upper left. The texture must lie straight as well, so a
        // picture turned by a quarter within a straight frame is not upright.
        bool upright = c[0].position.y == c[1].position.y && c[1].position.x == c[2].position.x &&
                       c[2].position.y == c[3].position.y && c[3].position.x == c[0].position.x &&
                       c[0].tex_coord.y == c[1].tex_coord.y && c[1].tex_coord.x == c[2].tex_coord.x;
        bool downwards = SameColour(c[0], c[1]) && SameColour(c[2], c[3]);
        if (upright && downwards) Upright(quad, part);
        else Turned(quad, part);
    }
}

// ---- upright ones

/// The pixels whose centres lie between two corners.
static DrawList::Box Between(const SDL_Vertex& upperLeft, const SDL_Vertex& lowerRight) {
    // A pixel belongs to the quad if its centre does: edges at 2.5 and 5.5 give the pixels 2 to 4.
    // Quads that share an edge thus neither overlap nor leave a gap. The clamp keeps huge values
    // within the range of an int.
    auto first = [](float edge) { return int(std::ceil(std::clamp(edge, -1e6f, 1e6f) - 0.5f)); };
    return {first(upperLeft.position.x), first(upperLeft.position.y), first(lowerRight.position.x),
            first(lowerRight.position.y)};
}

void SoftwarePainter::Upright(const Quad& quad, Box box) {
    SDL_Vertex a = quad.corners[0], b = quad.corners[2];  // upper left and lower right, after this:
    // Texture coordinates change places along with the positions, so a mirrored picture stays
    // mirrored. Colours differ only from top to bottom and are therefore swapped only there.
    if (a.position.x > b.position.x) std::swap(a.position.x, b.position.x), std::swap(a.tex_coord.x, b.tex_coord.x);
    if (a.position.y > b.position.y) {
        std::swap(a.position.y, b.position.y);
        std::swap(a.tex_coord.y, b.tex_coord.y);
        std::swap(a.color, b.color);
    }
    box = box.Cut(Between(a, b));
    // This also ends quads without width or height, so the divisions below have no zero under
    // them.
    if (box.IsEmpty()) return;
    int count = box.right - box.left;
    float width = b.position.x - a.position.x, height = b.position.y - a.position.y;
    bool oneColour = SameColour(a, b);
    auto lay = [&](int y, const uint32_t* from) {
        LayOver(target.Line(y) + box.left, from, count,
                oneColour ? a.color : Between(a.color, b.color, (y + 0.5f - a.position.y) / height));
    };

    if (!quad.texture) {
        std::fill_n(line.begin(), count, 0xffffffff);
        for (int y = box.top; y < box.bottom; y++) lay(y, line.data());
        return;
    }

    // Screen pixels for one texture pixel: 100 pixels showing half of a texture 400 wide give 0.5.
    // The larger of both directions chooses the source, whose own size then counts for the steps.
    auto scale = [](float size, float part, int pixels) { return size / std::max(1e-3f, std::abs(part) * pixels); };
    const Pixels& source = quad.texture
                               ->At(std::max(scale(width, b.tex_coord.x - a.tex_coord.x, quad.texture->Width()),
                                             scale(height, b.tex_coord.y - a.tex_coord.y, quad.texture->Height())))
                               .InMemory();
    float stepX = (b.tex_coord.x - a.tex_coord.x) * source.width / width;
    float stepY = (b.tex_coord.y - a.tex_coord.y) * source.height / height;
    // Copying is allowed if the steps drift less than a tenth of a pixel over the whole box:
    // 1.0005 passes for 150 pixels, not for 300. A mirrored picture has a negative step and fails.
    bool asItIs = std::abs(stepX - 1) * count < 0.1f && std::abs(stepY - 1) * (box.bottom - box.top) < 0.1f;
    int left = int(std::lround(a.tex_coord.x * source.width + box.left - a.position.x));
    int top = int(std::lround(a.tex_coord.y * source.height + box.top - a.position.y));
    if (asItIs && left >= 0 && left + count <= source.width && top >= 0 &&
        top + box.bottom - box.top <= source.height) {
        for (int y = box.top; y < box.bottom; y++) lay(y, source.Line(top++) + left);
        return;
    }

    Stretched picture(source, a, b);
    // The whole quad is handed over, not the cut box, because the areas to paint may differ next
    // time.
    if (const Still* kept = KeepIfStill(quad, picture, Between(a, b))) {
        for (int y = box.top; y < box.bottom; y++)
            lay(y, kept->pixels.Line(y - kept->area.top) + box.left - kept->area.left);
        return;
    }
    for (int y = box.top; y < box.bottom; y++) {
        picture.DrawLine(y, box.left, count, line.data());
        lay(y, line.data());
    }
}

// A picture that moved in painting 10 is scaled afresh until 13 and kept from 14 on.
constexpr uint64_t restsBeforeKept = 4;  // paintings
constexpr size_t mostKept = 5'000'000;   // pixels

/// None for a picture that is small, is fading, or has just moved.
const SoftwarePainter::Still* SoftwarePainter::KeepIfStill(const Quad& quad, Stretched& picture, Box area) {
    area = area.Cut({0, 0, target.width, target.height});
    if (area.Pixels() < 20'000 || quad.corners[0].color.a < 255) return nullptr;
    Still& kept = still[{quad.textureNumber, area.left, area.top}];  // the tiles of a strip share their texture
    bool moved =
        !std::equal(quad.corners, quad.corners + 4, kept.corners, [](const SDL_Vertex& a, const SDL_Vertex& b) {
            return !std::memcmp(&a.position, &b.position, sizeof a.position) &&
                   !std::memcmp(&a.tex_coord, &b.tex_coord, sizeof a.tex_coord);
        });
    // Colours are not compared: the tint is added when the lines are laid, so a new one leaves the
    // kept pixels valid. A move throws them away and starts the count again.
    if (moved || kept.area != area) {
        kept = {.area = area, .movedIn = painting};
        std::copy_n(quad.corners, 4, kept.corners);
    }
    kept.seenIn = painting;
    if (painting < kept.movedIn + restsBeforeKept) return nullptr;
    if (kept.pixels.IsEmpty()) {
        // The limit holds for all kept pictures together: two of 1920 × 1080 fit, a third is
        // scaled anew in each painting.
        size_t all = area.Pixels();
        for (auto& [texture, other] : still) all += other.pixels.data.size();
        if (all > mostKept) return nullptr;
        kept.pixels = Pixels(area.right - area.left, area.bottom - area.top);
        for (int y = area.top; y < area.bottom; y++)
            picture.DrawLine(y, area.left, area.right - area.left, kept.pixels.Line(y - area.top));
    }
    // Points into the map, whose entries stay where they are until the next `Paint` clears out old
    // ones.
    return &kept;
}

// ---- turned ones

void SoftwarePainter::Turned(const Quad& quad, Box box) {
    for (const Polygon& polygon : Polygon::Of(quad)) {
        Box area = box.Cut(polygon.Area());
        for (int y = area.top; y < area.bottom; y++) {
            // Each run gets a single colour, that at its middle.
            auto [first, count] = polygon.DrawLine(y, area, line.data());
            if (count > 0)
                LayOver(target.Line(y) + first, line.data(), count, polygon.ColourAt(first + count * 0.5f, y + 0.5f));
        }
    }
}
