/*
 * Scales an upright picture line by line. The constructor works out one `Way` for each direction;
 * `DrawLine` mixes two neighbouring texture lines by height, then steps across the mixture. That
 * buffer is overwritten by every call, and the source is only referred to, so it must outlive the
 * object.
 */
#include "engine/drawing/stretched.h"
#include "engine/drawing/pixel_lines.h"
#include <algorithm>
#include <cmath>

Stretched::Way::Way(float from, float to, float textureFrom, float textureTo, int size) {
    step = (textureTo - textureFrom) * size / (to - from);
    // Counts from pixel middle to pixel middle. Four texture pixels on eight screen pixels from 0
    // give a step of 0.5 and a begin of -0.25.
    begin = textureFrom * size + (0.5f - from) * step - 0.5f;
    auto [low, high] = std::minmax({textureFrom * size, textureTo * size});
    first = std::clamp(int(low + 0.01f), 0, size - 1);
    last = std::clamp(int(std::ceil(high - 0.01f)) - 1, first, size - 1);
}

Stretched::Stretched(const Pixels& source, const SDL_Vertex& a, const SDL_Vertex& b)
    : source(source), across(a.position.x, b.position.x, a.tex_coord.x, b.tex_coord.x, source.width),
      down(a.position.y, b.position.y, a.tex_coord.y, b.tex_coord.y, source.height), mixed(source.width + 1) {}

void Stretched::DrawLine(int y, int left, int count, uint32_t* to) {
    auto [first, last] = std::pair(across.first, across.last);
    // Positions become whole numbers with 16 bits of fraction.
    int step = int(std::lround(across.step * 65536)),
        begin = int(std::lround((across.begin + left * across.step) * 65536));
    auto [from, end] = StepsWithin(begin, step, count, first << 16, last << 16);
    int before = step > 0 ? first : last, behind = step > 0 ? last : first;  // what is seen beyond the rims
    auto column = [&, first = first, last = last](int i) { return std::clamp((begin + i * step) >> 16, first, last); };
    // Only the columns this stretch of the line can show are mixed, plus one as the right
    // neighbour.
    auto [low, high] = std::minmax({from > 0 ? before : column(from), end < count ? behind : column(end - 1)});
    high = std::min(high + 1, last);

    float at = std::clamp(down.begin + y * down.step, float(down.first), float(down.last));
    int upper = int(at), lower = std::min(upper + 1, down.last);
    MixLines(&mixed[low], source.Line(upper) + low, source.Line(lower) + low, high - low + 1, int((at - upper) * 256));
    mixed[high + 1] = mixed[high];  // the last one has no neighbour
    std::fill_n(to, from, mixed[before]);
    StretchLine(to + from, end - from, mixed.data(), begin + from * step, step);
    std::fill(to + end, to + count, mixed[behind]);
}
