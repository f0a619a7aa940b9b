/*
 * Turns a quad into one or two shapes and draws them line by line. The constructor reduces a shape
 * to planes, numbers linear in x and y, for the distance from its edges, the place in the texture
 * and the colour. DrawLine cuts a line by the distances, has Fetch fill the span from the texture
 * and Soften dim the pixels partly covered; the colour is left out there and comes from ColourAt.
 * The source pixels are just pointed to, so they must outlive the polygon.
 */
#include "engine/drawing/polygon.h"
#include "engine/drawing/pixel_lines.h"
#include <algorithm>
#include <cmath>
#include <cstring>

static SDL_FPoint Way(const SDL_Vertex& a, const SDL_Vertex& b) {
    return {b.position.x - a.position.x, b.position.y - a.position.y};
}

/// Twice the area of a triangle; below 0 when it is turned over.
static float Twice(const SDL_Vertex& a, const SDL_Vertex& b, const SDL_Vertex& c) {
    SDL_FPoint p = Way(a, b), q = Way(a, c);
    return p.x * q.y - p.y * q.x;
}

std::vector<Polygon> Polygon::Of(const Quad& quad) {
    const SDL_Vertex* c = quad.corners;
    float first = Twice(c[0], c[1], c[2]), second = Twice(c[0], c[2], c[3]);
    const Pixels* source = nullptr;
    if (quad.texture) {
        SDL_FPoint across{c[1].tex_coord.x - c[0].tex_coord.x, c[1].tex_coord.y - c[0].tex_coord.y};
        SDL_FPoint down{c[3].tex_coord.x - c[0].tex_coord.x, c[3].tex_coord.y - c[0].tex_coord.y};
        float pixels = std::abs(across.x * down.y - down.x * across.y) * quad.texture->Width() * quad.texture->Height();
        float covered = (std::abs(first) + std::abs(second)) / 2;
        // The scale asked for is screen pixels per texture pixel along a side: 400 texture pixels
        // over an area of 100 give √(100 / 400) = 0.5.
        source = &quad.texture->At(pixels > 0 ? std::sqrt(covered / pixels) : 1).InMemory();
    }
    std::vector<Polygon> polygons;
    SDL_FPoint upper = Way(c[0], c[1]), lower = Way(c[3], c[2]);
    // Equal upper and lower sides make a parallelogram, which is drawn whole; other quads are
    // halved from corner 0 to corner 2. Shapes with hardly any area are dropped, since the planes
    // divide by it.
    bool isParallel = std::abs(upper.x - lower.x) < 0.01f && std::abs(upper.y - lower.y) < 0.01f;
    if (isParallel && std::abs(first) >= 1e-3f) polygons.push_back(Polygon(quad, source, {0, 1, 2, 3}));
    if (!isParallel && std::abs(first) >= 1e-3f) polygons.push_back(Polygon(quad, source, {0, 1, 2}));
    if (!isParallel && std::abs(second) >= 1e-3f) polygons.push_back(Polygon(quad, source, {0, 2, 3}));
    return polygons;
}

Polygon::Polygon(const Quad& quad, const Pixels* source, std::initializer_list<int> corners) : source(source) {
    const SDL_Vertex* c[4];
    int count = 0;
    for (int corner : corners) c[count++] = &quad.corners[corner];

    auto [left, right] = std::minmax({c[0]->position.x, c[1]->position.x, c[2]->position.x, c[count - 1]->position.x});
    auto [top, bottom] = std::minmax({c[0]->position.y, c[1]->position.y, c[2]->position.y, c[count - 1]->position.y});
    auto whole = [](float place) { return int(std::floor(std::clamp(place, -1e6f, 1e6f))); };
    // One pixel more on each side, as soft edges reach half a pixel outwards. Right and bottom are
    // exclusive: 3.2 to 7.8 becomes 2 to 9.
    area = {whole(left) - 1, whole(top) - 1, whole(right) + 2, whole(bottom) + 2};

    bool isTurnedOver = Twice(*c[0], *c[1], *c[2]) < 0;
    for (int i = 0; i < count; i++) {
        const SDL_Vertex &a = *c[i], &b = *c[(i + 1) % count];
        SDL_FPoint way = Way(a, b);
        // A negative length turns the signs of the whole plane, so that distances stay positive
        // inside a quad that is turned over.
        float length = std::hypot(way.x, way.y) * (isTurnedOver ? -1 : 1);
        if (std::abs(length) < 1e-4f) continue;
        // The edge behind corner i of the quad is its bit i; the one that halves the quad has none.
        int from = int(&a - quad.corners), to = int(&b - quad.corners);
        bool isSoft = to == (from + 1) % 4 && quad.soft >> from & 1;
        edges[edgeCount++] = {{(way.y * a.position.x - way.x * a.position.y) / length, -way.y / length, way.x / length},
                              isSoft};
    }

    SDL_FPoint p = Way(*c[0], *c[1]), q = Way(*c[0], *c[2]);
    auto plane = [&](auto value) {
        float origin = float(value(*c[0])), a = value(*c[1]) - origin, b = value(*c[2]) - origin,
              twice = p.x * q.y - q.x * p.y;
        // Solves for the slopes that give `a` along p and `b` along q; the origin is then set so
        // that corner 0 gets its own value.
        Plane plane{0, (a * q.y - b * p.y) / twice, (b * p.x - a * q.x) / twice};
        plane.origin = origin - plane.At(c[0]->position.x, c[0]->position.y);
        return plane;
    };
    if (source) {
        // Half a pixel is taken off so that whole numbers are middles of pixels: with a width of
        // 4, coordinate 0.125 gives 0, the first pixel.
        column = plane([&](auto& corner) { return corner.tex_coord.x * source->width - 0.5f; });
        row = plane([&](auto& corner) { return corner.tex_coord.y * source->height - 0.5f; });
    }
    colour = quad.corners[0].color;
    hasOneColour = std::all_of(quad.corners, quad.corners + 4,
                               [&](auto& corner) { return !std::memcmp(&corner.color, &colour, sizeof colour); });
    if (hasOneColour) return;
    red = plane([](auto& corner) { return corner.color.r; });
    green = plane([](auto& corner) { return corner.color.g; });
    blue = plane([](auto& corner) { return corner.color.b; });
    alpha = plane([](auto& corner) { return corner.color.a; });
}

SDL_Color Polygon::ColourAt(float x, float y) const {
    if (hasOneColour) return colour;
    auto part = [&](const Plane& plane) { return Uint8(std::clamp(plane.At(x, y) + 0.5f, 0.0f, 255.0f)); };
    return {part(red), part(green), part(blue), part(alpha)};
}

// `to` begins with the pixel at the returned `first`, not with x = 0, and needs room for the width
// of `within`.
Polygon::Span Polygon::DrawLine(int y, const DrawList::Box& within, uint32_t* to) const {
    // Pixels from `left` to `right` are touched, those from `fullLeft` to `fullRight` are covered whole.
    float left = within.left, right = within.right, fullLeft = left, fullRight = right;
    for (int i = 0; i < edgeCount; i++) {
        const Plane& distance = edges[i].distance;
        float atLeft = distance.At(0, y + 0.5f);
        auto cut = [&](float reach, float& left, float& right) {
            if (std::abs(distance.byX) < 1e-6f) {
                // The line runs along the edge, so it is wholly in or out. Exactly on a hard edge
                // the direction decides, so that two halves don't both draw it.
                if (atLeft + reach < 0 || (atLeft + reach == 0 && distance.byY < 0)) right = left;
                return;
            }
            // The first pixel whose middle is at or past the crossing: 3.2 gives ceil(2.7) = 3,
            // with its middle at 3.5. It starts the span on one side and is the excluded end on
            // the other, so the halves of a quad don't overlap.
            float first = std::ceil((-reach - atLeft) / distance.byX - 0.5f);
            if (distance.byX > 0) left = std::max(left, first);
            else right = std::min(right, first);
        };
        float reach = edges[i].isSoft ? 0.5f : 0;
        cut(reach, left, right);
        cut(-reach, fullLeft, fullRight);
    }
    int first = int(left), count = int(right) - first;
    if (count <= 0) return {first, 0};
    if (source) Fetch(first, count, y, to);
    else std::fill_n(to, count, 0xffffffff);
    // The end is held at or after the first, so that the two calls of Soften don't dim a pixel
    // twice, even when none is covered whole.
    int fullFirst = std::clamp(int(fullLeft) - first, 0, count),
        fullEnd = std::clamp(int(fullRight) - first, fullFirst, count);
    Soften(first, 0, fullFirst, y, to);
    Soften(first, fullEnd, count, y, to);
    return {first, count};
}

void Polygon::Fetch(int first, int count, int y, uint32_t* to) const {
    // A step may lead far out of the texture where the picture stands nearly edge-on.
    auto parts = [](float pixels) { return int64_t(std::clamp(pixels, -1e9f, 1e9f) * 65536); };
    int64_t x = parts(column.At(first + 0.5f, y + 0.5f)), stepX = parts(column.byX), mostX = (source->width - 1) << 16;
    int64_t line = parts(row.At(first + 0.5f, y + 0.5f)), stepY = parts(row.byX), mostY = (source->height - 1) << 16;
    // At the rim of the texture there is no neighbour.
    auto nearest = [](int64_t at, int64_t most) { return int((std::clamp<int64_t>(at, 0, most) + 0x8000) >> 16); };
    auto atRim = [&](int from, int end) {
        for (int i = from; i < end; i++)
            to[i] = source->Line(nearest(line + i * stepY, mostY))[nearest(x + i * stepX, mostX)];
    };
    // Places stop just short of the last pixel's middle, because CrossTexture also reads the
    // pixels to the right and below. A texture one pixel wide has no such place and is drawn by
    // atRim alone.
    auto [fromX, endX] = StepsWithin(x, stepX, count, 0, mostX - 1);
    auto [fromY, endY] = StepsWithin(line, stepY, count, 0, mostY - 1);
    int from = std::max(fromX, fromY), end = std::max(from, std::min(endX, endY));
    atRim(0, from);
    CrossTexture(to + from, end - from, *source, int(x + from * stepX), int(line + from * stepY), int(stepX),
                 int(stepY));
    atRim(end, count);
}

/// Less of the pixels that are only partly covered.
void Polygon::Soften(int first, int from, int end, int y, uint32_t* to) const {
    for (int i = from; i < end; i++) {
        // Distance 0 counts as half covered. Shares of several soft edges are multiplied, so a
        // corner lying on two of them gets a quarter.
        float covered = 1;
        for (int k = 0; k < edgeCount; k++)
            if (edges[k].isSoft)
                covered *= std::clamp(edges[k].distance.At(first + i + 0.5f, y + 0.5f) + 0.5f, 0.0f, 1.0f);
        uint32_t part = uint32_t(covered * 256), pixel = to[i];
        // Two channels at a time, with eight free bits above each for the product. Alpha shrinks
        // along with the colours, and a part of 256 changes nothing.
        to[i] = ((pixel & 0xff00ff) * part >> 8 & 0xff00ff) | ((pixel >> 8 & 0xff00ff) * part & 0xff00ff00);
    }
}
