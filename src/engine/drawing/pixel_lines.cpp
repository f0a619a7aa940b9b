#include "engine/drawing/pixel_lines.h"
#include <algorithm>
#include <cstring>

// Four pixels at a time, or two, in the compiler's own vectors, which every processor that we know has registers for.
#pragma clang diagnostic ignored "-Wpsabi"  // no such value leaves this file

namespace {

using Bytes = uint8_t __attribute__((vector_size(16)));
using Words = uint16_t __attribute__((vector_size(32)));
using TwoPixelBytes = uint8_t __attribute__((vector_size(8)));
using TwoPixelWords = uint16_t __attribute__((vector_size(16)));

Words Widened(const uint32_t* pixels) {
    Bytes bytes;
    std::memcpy(&bytes, pixels, sizeof bytes);
    return __builtin_convertvector(bytes, Words);
}

void Store(uint32_t* to, Words words) {
    Bytes bytes = __builtin_convertvector(words, Bytes);
    std::memcpy(to, &bytes, sizeof bytes);
}

/// a × b ÷ 255, rounded, for parts from 0 to 255.
Words Times(Words a, Words b) {
    Words product = a * b + 128;
    return (product + (product >> 8)) >> 8;
}

Words Alphas(Words p) { return __builtin_shufflevector(p, p, 3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15); }

template <bool tinted> void LayFour(uint32_t* to, const uint32_t* from, Words tint) {
    Words source = Widened(from);
    if (tinted) source = Times(source, tint);
    Words sum = source + Times(Widened(to), 255 - Alphas(source));
    Store(to, __builtin_elementwise_min(sum, Words{} + 255));  // added light may be too much
}

template <bool tinted> void Lay(uint32_t* to, const uint32_t* from, int count, Words tint) {
    constexpr uint64_t opaque = 0xff000000'ff000000;
    int i = 0;
    for (; i + 4 <= count; i += 4) {
        uint64_t pairs[2];
        std::memcpy(pairs, from + i, sizeof pairs);
        if (!(pairs[0] | pairs[1])) continue;
        if (!tinted && (pairs[0] & pairs[1] & opaque) == opaque) std::memcpy(to + i, pairs, sizeof pairs);
        else LayFour<tinted>(to + i, from + i, tint);
    }
    if (i == count) return;
    uint32_t lastFrom[4]{}, lastTo[4]{};
    std::copy(from + i, from + count, lastFrom);
    std::copy(to + i, to + count, lastTo);
    LayFour<tinted>(lastTo, lastFrom, tint);
    std::copy_n(lastTo, count - i, to + i);
}

/// What two neighbours weigh when the right one has `part` of 256, for all parts: faster to read than to make.
const struct Weights {
    TwoPixelWords across[256], down[256];
    Weights() {
        for (int i = 0; i < 256; i++) {
            uint16_t part = uint16_t(i), rest = uint16_t(256 - i);
            across[i] = {rest, rest, rest, rest, part, part, part, part};
            down[i] = TwoPixelWords{} + part;
        }
    }
} weights;

TwoPixelWords Pair(const uint32_t* pixels) {
    TwoPixelBytes bytes;
    std::memcpy(&bytes, pixels, sizeof bytes);
    return __builtin_convertvector(bytes, TwoPixelWords);
}

uint32_t Mixed(TwoPixelWords pair, int part) {
    TwoPixelWords weighted = pair * weights.across[part];
    TwoPixelWords sum = (weighted + __builtin_shufflevector(weighted, weighted, 4, 5, 6, 7, 4, 5, 6, 7)) >> 8;
    TwoPixelBytes bytes = __builtin_convertvector(sum, TwoPixelBytes);
    uint32_t pixel;
    std::memcpy(&pixel, &bytes, 4);
    return pixel;
}

}  // namespace

void LayOver(uint32_t* to, const uint32_t* from, int count, SDL_Color tint) {
    bool white = (tint.r & tint.g & tint.b & tint.a) == 255;
    if (white) return Lay<false>(to, from, count, {});
    uint16_t b = tint.b, g = tint.g, r = tint.r, a = tint.a;
    Lay<true>(to, from, count, Words{b, g, r, a, b, g, r, a, b, g, r, a, b, g, r, a});
}

void MixLines(uint32_t* to, const uint32_t* upperLine, const uint32_t* lowerLine, int count, int lower) {
    uint16_t below = uint16_t(lower), above = uint16_t(256 - lower);
    int i = 0;
    for (; i + 4 <= count; i += 4)
        Store(to + i, (Widened(upperLine + i) * above + Widened(lowerLine + i) * below) >> 8);
    if (i == count) return;
    uint32_t lastAbove[4]{}, lastBelow[4]{}, last[4];
    std::copy(upperLine + i, upperLine + count, lastAbove);
    std::copy(lowerLine + i, lowerLine + count, lastBelow);
    Store(last, (Widened(lastAbove) * above + Widened(lastBelow) * below) >> 8);
    std::copy_n(last, count - i, to + i);
}

void StretchLine(uint32_t* to, int count, const uint32_t* from, int at, int step) {
    for (int i = 0; i < count; i++, at += step) to[i] = Mixed(Pair(from + (at >> 16)), at >> 8 & 255);
}

void CrossTexture(uint32_t* to, int count, const Pixels& from, int x, int y, int stepX, int stepY) {
    for (int i = 0; i < count; i++, x += stepX, y += stepY) {
        const uint32_t* upper = from.Line(y >> 16) + (x >> 16);
        TwoPixelWords below = weights.down[y >> 8 & 255];
        to[i] = Mixed((Pair(upper) * (256 - below) + Pair(upper + from.width) * below) >> 8, x >> 8 & 255);
    }
}

std::pair<int, int> StepsWithin(int64_t at, int64_t step, int count, int64_t least, int64_t most) {
    if (step < 0) return StepsWithin(-at, -step, count, -most, -least);
    if (step == 0) return at >= least && at <= most ? std::pair(0, count) : std::pair(0, 0);
    int64_t first = at >= least ? 0 : (least - at + step - 1) / step;
    int64_t end = at > most ? 0 : (most - at) / step + 1;
    first = std::clamp<int64_t>(first, 0, count);
    return {int(first), int(std::clamp<int64_t>(end, first, count))};
}
