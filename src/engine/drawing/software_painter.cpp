#include "engine/drawing/software_painter.h"
#include <algorithm>
#include <cmath>
#include <cstring>

// Four pixels at a time, in the compiler's own vectors, which every processor that we know has registers for.
#pragma clang diagnostic ignored "-Wpsabi"   // no such value leaves this file
using Bytes = uint8_t __attribute__((vector_size(16)));
using Words = uint16_t __attribute__((vector_size(32)));
using TwoPixelBytes = uint8_t __attribute__((vector_size(8)));
using TwoPixelWords = uint16_t __attribute__((vector_size(16)));

[[gnu::always_inline]] static inline Words Widened(const uint32_t* pixels) {
    Bytes bytes;
    std::memcpy(&bytes, pixels, sizeof bytes);
    return __builtin_convertvector(bytes, Words);
}

[[gnu::always_inline]] static inline void Store(uint32_t* to, Words words) {
    Bytes bytes = __builtin_convertvector(words, Bytes);
    std::memcpy(to, &bytes, sizeof bytes);
}

/// a × b ÷ 255, rounded, for parts from 0 to 255.
[[gnu::always_inline]] static inline Words Times(Words a, Words b) {
    Words product = a * b + 128;
    return (product + (product >> 8)) >> 8;
}

[[gnu::always_inline]] static inline Words Alphas(Words p) {
    return __builtin_shufflevector(p, p, 3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15);
}

[[gnu::always_inline]] static inline Words Tinting(SDL_Color tint) {
    uint16_t b = tint.b, g = tint.g, r = tint.r, a = tint.a;
    return Words{b, g, r, a, b, g, r, a, b, g, r, a, b, g, r, a};
}

template <bool tinted> [[gnu::always_inline]] static inline void LayFour(uint32_t* to, const uint32_t* from, Words tint) {
    Words source = Widened(from);
    if (tinted) source = Times(source, tint);
    Words sum = source + Times(Widened(to), 255 - Alphas(source));
    Store(to, __builtin_elementwise_min(sum, Words{} + 255));     // added light may be too much
}

template <bool tinted> [[gnu::always_inline]] static inline void LayLine(uint32_t* to, const uint32_t* from, int count, Words tint) {
    int i = 0;
    for (; i + 4 <= count; i += 4) {
        uint32_t any = from[i] | from[i + 1] | from[i + 2] | from[i + 3];
        if (!any) continue;
        uint32_t all = from[i] & from[i + 1] & from[i + 2] & from[i + 3];
        if (!tinted && all >= 0xff000000) std::memcpy(to + i, from + i, 16);
        else LayFour<tinted>(to + i, from + i, tint);
    }
    if (i == count) return;
    uint32_t lastFrom[4]{}, lastTo[4]{};
    std::copy(from + i, from + count, lastFrom);
    std::copy(to + i, to + count, lastTo);
    LayFour<tinted>(lastTo, lastFrom, tint);
    std::copy_n(lastTo, count - i, to + i);
}

void SoftwarePainter::Lay(uint32_t* to, const uint32_t* from, int count, SDL_Color tint) {
    bool white = (tint.r & tint.g & tint.b & tint.a) == 255;
    if (white) LayLine<false>(to, from, count, {});
    else LayLine<true>(to, from, count, Tinting(tint));
}

/// Lines `line` and the one below it, mixed by the fraction, for the pixels from `first` to `last`.
void SoftwarePainter::MixLines(const Pixels& source, float line, int first, int last) {
    float whole = std::floor(line);
    uint16_t lower = uint16_t((line - whole) * 256), upper = 256 - lower;
    const uint32_t* a = source.Line(std::clamp(int(whole), 0, source.height - 1));
    const uint32_t* b = source.Line(std::clamp(int(whole) + 1, 0, source.height - 1));
    // One more at the end, for the neighbour of the last pixel; four more, since four are written at a time.
    if (int(mixed.size()) < source.width + 8) mixed.resize(source.width + 8);
    if (!lower || a == b) {
        std::copy(a + first, a + last + 1, &mixed[first]);
    } else {
        int i = first;
        for (; i + 4 <= last + 1; i += 4) Store(&mixed[i], (Widened(a + i) * upper + Widened(b + i) * lower) >> 8);
        if (i <= last) {
            uint32_t lastA[4]{}, lastB[4]{};
            std::copy(a + i, a + last + 1, lastA);
            std::copy(b + i, b + last + 1, lastB);
            Store(&mixed[i], (Widened(lastA) * upper + Widened(lastB) * lower) >> 8);
        }
    }
    mixed[last + 1] = mixed[last];
}

/// What two neighbours weigh when the right one has `part` of 256, for all parts: faster to read than to make.
static const struct Weights {
    TwoPixelWords across[256], down[256];
    Weights() {
        for (int i = 0; i < 256; i++) {
            uint16_t part = uint16_t(i), rest = uint16_t(256 - i);
            across[i] = {rest, rest, rest, rest, part, part, part, part};
            down[i] = TwoPixelWords{} + part;
        }
    }
} weights;

[[gnu::always_inline]] static inline uint32_t Mixed(TwoPixelWords pair, int part) {
    TwoPixelWords weighted = pair * weights.across[part];
    TwoPixelWords sum = (weighted + __builtin_shufflevector(weighted, weighted, 4, 5, 6, 7, 4, 5, 6, 7)) >> 8;
    TwoPixelBytes bytes = __builtin_convertvector(sum, TwoPixelBytes);
    uint32_t pixel;
    std::memcpy(&pixel, &bytes, 4);
    return pixel;
}

[[gnu::always_inline]] static inline TwoPixelWords Pair(const uint32_t* pixels) {
    TwoPixelBytes bytes;
    std::memcpy(&bytes, pixels, sizeof bytes);
    return __builtin_convertvector(bytes, TwoPixelWords);
}

// ---- quads

static bool OneColour(const Quad& quad) {
    return !std::memcmp(&quad.corners[0].color, &quad.corners[1].color, 4) &&
           !std::memcmp(&quad.corners[0].color, &quad.corners[2].color, 4) &&
           !std::memcmp(&quad.corners[0].color, &quad.corners[3].color, 4);
}

static SDL_Color Between(SDL_Color a, SDL_Color b, float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    auto mix = [part](int a, int b) { return Uint8(a + (b - a) * part + 0.5f); };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

/// First pixel whose centre is not left of (or above) the edge.
static int FirstAfter(float edge) { return int(std::ceil(edge - 0.5f)); }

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
        bool downwards = !std::memcmp(&c[0].color, &c[1].color, 4) && !std::memcmp(&c[2].color, &c[3].color, 4);
        if (upright && downwards) Upright(quad, part);
        else Turned(quad, part);
    }
}

/// Of `count` steps that begin at `at`, those that lie between two bounds: the first one, and the one after the last.
static std::pair<int, int> Within(int64_t at, int64_t step, int count, int64_t least, int64_t most) {
    if (step < 0) return Within(-at, -step, count, -most, -least);
    if (step == 0) return at >= least && at <= most ? std::pair(0, count) : std::pair(0, 0);
    int64_t first = at >= least ? 0 : (least - at + step - 1) / step;
    int64_t end = at > most ? 0 : (most - at) / step + 1;
    first = std::clamp<int64_t>(first, 0, count);
    return {int(first), int(std::clamp<int64_t>(end, first, count))};
}

void SoftwarePainter::Upright(const Quad& quad, Box box) {
    SDL_Vertex a = quad.corners[0], b = quad.corners[2];   // upper left and lower right, after this:
    if (a.position.x > b.position.x) std::swap(a.position.x, b.position.x), std::swap(a.tex_coord.x, b.tex_coord.x);
    if (a.position.y > b.position.y) {
        std::swap(a.position.y, b.position.y);
        std::swap(a.tex_coord.y, b.tex_coord.y);
        std::swap(a.color, b.color);
    }
    int left = std::max(box.left, FirstAfter(std::max(a.position.x, -1e6f)));
    int right = std::min(box.right, FirstAfter(std::min(b.position.x, 1e6f)));
    int top = std::max(box.top, FirstAfter(std::max(a.position.y, -1e6f)));
    int bottom = std::min(box.bottom, FirstAfter(std::min(b.position.y, 1e6f)));
    if (left >= right || top >= bottom) return;
    float width = b.position.x - a.position.x, height = b.position.y - a.position.y;
    bool oneColour = OneColour(quad);
    auto colourAt = [&](int y) { return oneColour ? a.color : Between(a.color, b.color, (y + 0.5f - a.position.y) / height); };

    if (!quad.texture) {
        std::fill_n(line.begin(), right - left, 0xffffffff);
        for (int y = top; y < bottom; y++) {
            Lay(target.pixels + size_t(y) * target.lineLength + left, line.data(), right - left, colourAt(y));
        }
        return;
    }

    const Texture& texture = quad.texture->At(std::max(
        width / std::max(1e-3f, std::abs(b.tex_coord.x - a.tex_coord.x) * quad.texture->Width()),
        height / std::max(1e-3f, std::abs(b.tex_coord.y - a.tex_coord.y) * quad.texture->Height())));
    const Pixels& source = texture.InMemory();
    float stepX = (b.tex_coord.x - a.tex_coord.x) * source.width / width;
    float stepY = (b.tex_coord.y - a.tex_coord.y) * source.height / height;
    // Where the centres of the first pixel and line lie in the texture, counted between the centres of its pixels.
    float x = a.tex_coord.x * source.width + (left + 0.5f - a.position.x) * stepX - 0.5f;
    float y = a.tex_coord.y * source.height + (top + 0.5f - a.position.y) * stepY - 0.5f;
    int count = right - left;

    bool asItIs = std::abs(stepX - 1) * count < 0.1f && std::abs(stepY - 1) * (bottom - top) < 0.1f;
    if (asItIs) {
        int firstX = int(std::lround(x)), firstY = int(std::lround(y));
        if (firstX >= 0 && firstX + count <= source.width && firstY >= 0 && firstY + bottom - top <= source.height) {
            for (int i = 0; i < bottom - top; i++) {
                Lay(target.pixels + size_t(top + i) * target.lineLength + left, source.Line(firstY + i) + firstX, count,
                    colourAt(top + i));
            }
            return;
        }
    }

    // Only the part of the texture that belongs to the quad may be mixed in: pictures and glyphs have neighbours there.
    auto [lowX, highX] = std::minmax({a.tex_coord.x * source.width, b.tex_coord.x * source.width});
    auto [lowY, highY] = std::minmax({a.tex_coord.y * source.height, b.tex_coord.y * source.height});
    int first = std::clamp(int(lowX + 0.01f), 0, source.width - 1);
    int last = std::clamp(int(std::ceil(highX - 0.01f)) - 1, first, source.width - 1);
    int step = int(std::lround(stepX * 65536)), begin = int(std::lround(x * 65536));
    auto [from, to] = Within(begin, step, count, first << 16, last << 16);
    for (int row = top; row < bottom; row++, y += stepY) {
        MixLines(source, std::clamp(y, std::floor(lowY + 0.01f), std::max(lowY, std::ceil(highY - 0.01f) - 1)), first, last);
        std::fill_n(line.begin(), from, mixed[step > 0 ? first : last]);
        int at = begin + from * step;
        for (int i = from; i < to; i++, at += step) line[i] = Mixed(Pair(&mixed[at >> 16]), at >> 8 & 255);
        std::fill(line.begin() + to, line.begin() + count, mixed[step > 0 ? last : first]);
        Lay(target.pixels + size_t(row) * target.lineLength + left, line.data(), count, colourAt(row));
    }
}

// ---- turned ones

/// A corner list with the plane that gives the texture's place at each pixel.
struct SoftwarePainter::Polygon {
    int count = 0;
    SDL_FPoint at[4];
    bool soft[4];                              // the edge that begins at this corner
    const Pixels* source = nullptr;
    float u, ux, uy, v, vx, vy;                // in the texture's pixels
    SDL_Color first;
    float red, redX, redY, green, greenX, greenY, blue, blueX, blueY, alpha, alphaX, alphaY;
    bool oneColour;
};

/// The plane through three corners: value at (0, 0), growth by x, growth by y.
static void Plane(const SDL_Vertex* const c[3], const float values[3], float& value, float& byX, float& byY) {
    float x1 = c[1]->position.x - c[0]->position.x, y1 = c[1]->position.y - c[0]->position.y;
    float x2 = c[2]->position.x - c[0]->position.x, y2 = c[2]->position.y - c[0]->position.y;
    float area = x1 * y2 - x2 * y1, a = values[1] - values[0], b = values[2] - values[0];
    byX = (a * y2 - b * y1) / area;
    byY = (b * x1 - a * x2) / area;
    value = values[0] - byX * c[0]->position.x - byY * c[0]->position.y;
}

void SoftwarePainter::Turned(const Quad& quad, Box box) {
    const SDL_Vertex* c = quad.corners;
    auto edge = [&](int a, int b) { return SDL_FPoint{c[b].position.x - c[a].position.x, c[b].position.y - c[a].position.y}; };
    auto area = [&](int a, int b, int d) {
        SDL_FPoint p = edge(a, b), q = edge(a, d);
        return p.x * q.y - p.y * q.x;
    };
    SDL_FPoint upper = edge(0, 1), lower = edge(3, 2);
    bool parallel = std::abs(upper.x - lower.x) < 0.01f && std::abs(upper.y - lower.y) < 0.01f;

    const Pixels* source = nullptr;
    if (quad.texture) {
        float pixels = std::abs((c[1].tex_coord.x - c[0].tex_coord.x) * (c[3].tex_coord.y - c[0].tex_coord.y) -
                                (c[3].tex_coord.x - c[0].tex_coord.x) * (c[1].tex_coord.y - c[0].tex_coord.y)) *
                       quad.texture->Width() * quad.texture->Height();
        float covered = (std::abs(area(0, 1, 2)) + std::abs(area(0, 2, 3))) / 2;
        source = &quad.texture->At(pixels > 0 ? std::sqrt(covered / pixels) : 1).InMemory();
    }
    auto fill = [&](int a, int b, int d, int corners, std::initializer_list<bool> soft) {
        if (std::abs(area(a, b, d)) < 1e-3f) return;
        Polygon p;
        p.count = corners;
        const SDL_Vertex* three[3] = {&c[a], &c[b], &c[d]};
        auto plane = [&](auto value, float& at, float& byX, float& byY) {
            float values[3] = {float(value(*three[0])), float(value(*three[1])), float(value(*three[2]))};
            Plane(three, values, at, byX, byY);
        };
        if (corners == 4) for (int i = 0; i < 4; i++) p.at[i] = c[i].position;
        else for (int i = 0; i < 3; i++) p.at[i] = three[i]->position;
        std::copy(soft.begin(), soft.end(), p.soft);
        p.source = source;
        if (source) {
            plane([&](auto& v) { return v.tex_coord.x * source->width - 0.5f; }, p.u, p.ux, p.uy);
            plane([&](auto& v) { return v.tex_coord.y * source->height - 0.5f; }, p.v, p.vx, p.vy);
        }
        p.first = c[a].color;
        p.oneColour = OneColour(quad);
        if (!p.oneColour) {
            plane([](auto& v) { return v.color.r; }, p.red, p.redX, p.redY);
            plane([](auto& v) { return v.color.g; }, p.green, p.greenX, p.greenY);
            plane([](auto& v) { return v.color.b; }, p.blue, p.blueX, p.blueY);
            plane([](auto& v) { return v.color.a; }, p.alpha, p.alphaX, p.alphaY);
        }
        Fill(p, box);
    };
    auto soft = [&](int edge) { return bool(quad.soft >> edge & 1); };
    if (parallel) {
        fill(0, 1, 2, 4, {soft(0), soft(1), soft(2), soft(3)});
    } else {
        fill(0, 1, 2, 3, {soft(0), soft(1), false});
        fill(0, 2, 3, 3, {false, soft(2), soft(3)});
    }
}

void SoftwarePainter::Fill(const Polygon& p, Box box) {
    // The distance of a pixel to each edge, positive inside: e + ex × x + ey × y.
    struct Edge { float e, ex, ey; bool soft; } edges[4];
    float turn = 0, top = 1e9f, bottom = -1e9f;
    for (int i = 0; i < p.count; i++) {
        SDL_FPoint a = p.at[i], b = p.at[(i + 1) % p.count];
        turn += a.x * b.y - b.x * a.y;
        top = std::min(top, a.y);
        bottom = std::max(bottom, a.y);
    }
    int count = 0;
    for (int i = 0; i < p.count; i++) {
        SDL_FPoint a = p.at[i], b = p.at[(i + 1) % p.count];
        float dx = b.x - a.x, dy = b.y - a.y, length = std::hypot(dx, dy);
        if (length < 1e-4f) continue;
        float sign = (turn > 0 ? 1 : -1) / length;
        edges[count++] = {(dy * a.x - dx * a.y) * sign, -dy * sign, dx * sign, p.soft[i]};
    }
    int firstLine = std::max(box.top, int(std::floor(std::max(top, -1e6f))) - 1);
    int lastLine = std::min(box.bottom, int(std::ceil(std::min(bottom, 1e6f))) + 1);
    for (int y = firstLine; y < lastLine; y++) {
        // Pixels from `left` to `right` are touched, those from `fullLeft` to `fullRight` are covered whole.
        float left = box.left, right = box.right, fullLeft = left, fullRight = right;
        for (int i = 0; i < count; i++) {
            const Edge& edge = edges[i];
            float atLeft = edge.e + edge.ey * (y + 0.5f);          // distance at x = 0
            float reach = edge.soft ? 0.5f : 0;
            auto cut = [&](float reach, float& left, float& right) {
                if (std::abs(edge.ex) < 1e-6f) {
                    if (atLeft + reach < 0 || (atLeft + reach == 0 && edge.ey < 0)) right = left;
                } else {
                    float x = (-reach - atLeft) / edge.ex;
                    if (edge.ex > 0) left = std::max(left, float(std::ceil(x - 0.5f)));
                    else right = std::min(right, float(std::ceil(x - 0.5f)));
                }
            };
            cut(reach, left, right);
            cut(-reach, fullLeft, fullRight);
        }
        int first = int(left), count2 = int(right) - first;
        if (count2 <= 0) continue;
        float x = first + 0.5f, middle = first + count2 * 0.5f, lineY = y + 0.5f;

        if (!p.source) {
            std::fill_n(line.begin(), count2, 0xffffffff);
        } else {
            const Pixels& source = *p.source;
            int u = int((p.u + p.ux * x + p.uy * lineY) * 65536), stepU = int(p.ux * 65536);
            int v = int((p.v + p.vx * x + p.vy * lineY) * 65536), stepV = int(p.vx * 65536);
            int mostU = (source.width - 1) << 16, mostV = (source.height - 1) << 16;
            const uint32_t* pixels = source.data.data();
            // At the rim of the texture there is no neighbour.
            auto atRim = [&](int from, int to) {
                for (int i = from; i < to; i++) {
                    int column = (std::clamp(u + i * stepU, 0, mostU) + 0x8000) >> 16;
                    int row = (std::clamp(v + i * stepV, 0, mostV) + 0x8000) >> 16;
                    line[i] = pixels[row * source.width + column];
                }
            };
            auto [fromU, toU] = Within(u, stepU, count2, 0, mostU - 1);
            auto [fromV, toV] = Within(v, stepV, count2, 0, mostV - 1);
            int from = std::max(fromU, fromV), to = std::max(from, std::min(toU, toV));
            atRim(0, from);
            int atU = u + from * stepU, atV = v + from * stepV;
            for (int i = from; i < to; i++, atU += stepU, atV += stepV) {
                const uint32_t* upper = pixels + (atV >> 16) * source.width + (atU >> 16);
                TwoPixelWords above = Pair(upper), part = weights.down[atV >> 8 & 255];
                line[i] = Mixed((above * (256 - part) + Pair(upper + source.width) * part) >> 8, atU >> 8 & 255);
            }
            atRim(to, count2);
        }
        // Soft edges: less of the pixels that are only partly covered.
        auto soften = [&](int from, int to) {
            for (int i = from; i < to; i++) {
                float covered = 1;
                for (int k = 0; k < count; k++) {
                    if (!edges[k].soft) continue;
                    float distance = edges[k].e + edges[k].ex * (first + i + 0.5f) + edges[k].ey * lineY;
                    covered *= std::clamp(distance + 0.5f, 0.0f, 1.0f);
                }
                uint32_t part = uint32_t(covered * 256), pixel = line[i];
                line[i] = ((pixel & 0xff00ff) * part >> 8 & 0xff00ff) | ((pixel >> 8 & 0xff00ff) * part & 0xff00ff00);
            }
        };
        int fullFirst = std::clamp(int(fullLeft) - first, 0, count2);
        int fullLast = std::clamp(int(fullRight) - first, fullFirst, count2);
        soften(0, fullFirst);
        soften(fullLast, count2);

        SDL_Color tint = p.first;
        if (!p.oneColour) {
            auto part = [&](float value, float byX, float byY) {
                return Uint8(std::clamp(value + byX * middle + byY * lineY + 0.5f, 0.0f, 255.0f));
            };
            tint = {part(p.red, p.redX, p.redY), part(p.green, p.greenX, p.greenY), part(p.blue, p.blueX, p.blueY),
                    part(p.alpha, p.alphaX, p.alphaY)};
        }
        Lay(target.pixels + size_t(y) * target.lineLength + first, line.data(), count2, tint);
    }
}
