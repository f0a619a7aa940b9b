/*
 * Blends, mixes and resamples lines of 32-bit pixels, four at a time. The loops widen bytes to 16
 * bits, reckon there and narrow them again in Store; what is left at a line's end goes through a
 * small buffer, so that nothing past `count` is written. Run picks the code for the processor, and
 * StepsWithin finds beforehand which steps lie between given bounds.
 */
#include "engine/drawing/pixel_lines.h"
#include <algorithm>
#include <cstring>

// Four pixels at a time, in the compiler's own vectors, which every processor that we know has registers for.
#pragma clang diagnostic ignored "-Wpsabi"  // no such value leaves this file

namespace {

using Bytes = uint8_t __attribute__((vector_size(16)));
using Words = uint16_t __attribute__((vector_size(32)));
using Four = int32_t __attribute__((vector_size(16)));
using FourWords = uint16_t __attribute__((vector_size(8)));

[[gnu::always_inline]] inline Words Widened(const uint32_t* pixels) {
    Bytes bytes;
    std::memcpy(&bytes, pixels, sizeof bytes);
    return __builtin_convertvector(bytes, Words);
}

[[gnu::always_inline]] inline void Store(uint32_t* to, Words words) {
    Bytes bytes = __builtin_convertvector(words, Bytes);
    std::memcpy(to, &bytes, sizeof bytes);
}

/// a × b ÷ 255, rounded, for parts from 0 to 255.
[[gnu::always_inline]] inline Words Times(Words a, Words b) {
    // The largest product, 255 × 255 + 128 = 65153, and its sum with its own upper byte, 65407,
    // still fit 16 bits; 65407 >> 8 is 255, so full times full stays full.
    Words product = a * b + 128;
    return (product + (product >> 8)) >> 8;
}

[[gnu::always_inline]] inline Words Alphas(Words p) {
    return __builtin_shufflevector(p, p, 3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15);
}

template <bool tinted> [[gnu::always_inline]] inline void LayFour(uint32_t* to, const uint32_t* from, Words tint) {
    Words source = Widened(from);
    if (tinted) source = Times(source, tint);
    // Colours are already multiplied by alpha, so the source is added as it is and just the ground
    // is dimmed: alpha 255 leaves nothing of it, alpha 0 all.
    Words sum = source + Times(Widened(to), 255 - Alphas(source));
    Store(to, __builtin_elementwise_min(sum, Words{} + 255));  // added light may be too much
}

template <bool tinted>
[[gnu::always_inline]] inline void Lay(uint32_t* to, const uint32_t* from, int count, Words tint) {
    constexpr uint64_t opaque = 0xff000000'ff000000;
    int i = 0;
    for (; i + 4 <= count; i += 4) {
        uint64_t pairs[2];
        std::memcpy(pairs, from + i, sizeof pairs);
        // All bits are tested, not just alpha, because colour with alpha 0 still adds light.
        if (!(pairs[0] | pairs[1])) continue;
        if (!tinted && (pairs[0] & pairs[1] & opaque) == opaque) std::memcpy(to + i, pairs, sizeof pairs);
        else LayFour<tinted>(to + i, from + i, tint);
    }
    if (i == count) return;
    // One to three pixels are left. Padded with zeros, they take the same step without touching
    // memory past the line.
    uint32_t lastFrom[4]{}, lastTo[4]{};
    std::copy(from + i, from + count, lastFrom);
    std::copy(to + i, to + count, lastTo);
    LayFour<tinted>(lastTo, lastFrom, tint);
    std::copy_n(lastTo, count - i, to + i);
}

/// The four pixels at these places, and those to their right.
struct Pairs {
    Words left, right;
};
[[gnu::always_inline]] inline Pairs Neighbours(const uint32_t* from, Four at) {
    // Reads a pixel and its right neighbour in one go, so `place + 1` must lie in the texture's
    // memory too.
    auto pair = [from](int place) {
        uint64_t both;
        std::memcpy(&both, from + place, sizeof both);
        return both;
    };
    using TwoPairs = uint64_t __attribute__((vector_size(16)));
    Four first = Four(TwoPairs{pair(at[0]), pair(at[1])}), second = Four(TwoPairs{pair(at[2]), pair(at[3])});
    return {__builtin_convertvector(Bytes(__builtin_shufflevector(first, second, 0, 2, 4, 6)), Words),
            __builtin_convertvector(Bytes(__builtin_shufflevector(first, second, 1, 3, 5, 7)), Words)};
}

/// Between two pixels each, as far as the fractions of the places say.
[[gnu::always_inline]] inline Words Mixed(Words first, Words second, Four places) {
    // The upper eight bits of the fraction are the second pixel's weight: place 0x18000, one and a
    // half, gives 128, half of each. Both weights add up to 256, so the sum is at most 65280 and
    // fits 16 bits.
    FourWords parts = __builtin_convertvector(places >> 8 & 255, FourWords);
    Words part = __builtin_shufflevector(parts, parts, 0, 0, 0, 0, 1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3);
    return (first * (256 - part) + second * part) >> 8;
}

/// Fills a line with what `mix` makes of four numbers of steps; it is asked for none beyond the line.
[[gnu::always_inline]] inline void InFours(uint32_t* to, int count, auto mix) {
    constexpr Four counted{0, 1, 2, 3};
    int i = 0;
    for (; i + 4 <= count; i += 4) Store(to + i, mix(counted + i));
    if (i >= count) return;
    uint32_t last[4];
    // Steps past the end repeat the last one, so that no place outside is read: with a count of 6
    // they are 4, 5, 5, 5, and two pixels are copied.
    Store(last, mix(__builtin_elementwise_min(counted + i, Four{} + (count - 1))));
    std::copy_n(last, count - i, to + i);
}

// Processors with wider registers get code of their own, into which all of the above is put.
#ifdef __x86_64__
[[gnu::target("avx2"), gnu::flatten]] void RunWide(auto work) { work(); }
void Run(auto work) { __builtin_cpu_supports("avx2") ? RunWide(work) : work(); }
#else
void Run(auto work) { work(); }
#endif

}  // namespace

void LayOver(uint32_t* to, const uint32_t* from, int count, SDL_Color tint) {
    constexpr int worthTheDetour = 128;  // pixels; a small picture's line is laid before the wide code is reached
    uint16_t b = tint.b, g = tint.g, r = tint.r, a = tint.a;
    // The parts' common bits are 255 just when each part is 255, and such a tint changes nothing.
    if ((r & g & b & a) != 255)
        Run([=] { Lay<true>(to, from, count, Words{b, g, r, a, b, g, r, a, b, g, r, a, b, g, r, a}); });
    else if (count < worthTheDetour) Lay<false>(to, from, count, {});
    else Run([=] { Lay<false>(to, from, count, {}); });
}

void MixLines(uint32_t* to, const uint32_t* upperLine, const uint32_t* lowerLine, int count, int lower) {
    Run([=] {
        // `lower` goes from 0 to 256; at 256 the upper line weighs nothing and the lower one comes
        // out unchanged.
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
    });
}

void StretchLine(uint32_t* to, int count, const uint32_t* from, int at, int step) {
    Run([=] {
        InFours(
            to, count, [=](Four steps) __attribute__((always_inline)) {
                // Places are 32-bit, so the last one must fit, and each needs a right neighbour in
                // `from`.
                Four places = at + steps * step;
                auto [left, right] = Neighbours(from, places >> 16);
                return Mixed(left, right, places);
            });
    });
}

void CrossTexture(uint32_t* to, int count, const Pixels& from, int x, int y, int stepX, int stepY) {
    Run([=, upper = from.Line(0), width = from.width] {
        InFours(
            to, count, [=](Four steps) __attribute__((always_inline)) {
                // One index serves both lines, since the lower neighbour lies exactly `width`
                // pixels further on; this needs lines stored without gaps.
                Four xs = x + steps * stepX, ys = y + steps * stepY, at = (ys >> 16) * width + (xs >> 16);
                auto [upperLeft, upperRight] = Neighbours(upper, at);
                auto [lowerLeft, lowerRight] = Neighbours(upper + width, at);
                return Mixed(Mixed(upperLeft, lowerLeft, ys), Mixed(upperRight, lowerRight, ys), xs);
            });
    });
}

std::pair<int, int> StepsWithin(int64_t at, int64_t step, int count, int64_t least, int64_t most) {
    // Mirrored, the steps rise, and the bounds change places.
    if (step < 0) return StepsWithin(-at, -step, count, -most, -least);
    if (step == 0) return at >= least && at <= most ? std::pair(0, count) : std::pair(0, 0);
    // Rounded up: from -5 by 2, between 0 and 6, it is (0 + 5 + 1) / 2 = 3, at place 1.
    int64_t first = at >= least ? 0 : (least - at + step - 1) / step;
    // Rounded down, plus one: there (6 + 5) / 2 + 1 = 6, after place 5. A start beyond `most` is
    // caught first, since division rounds towards zero and could let step 0 in.
    int64_t end = at > most ? 0 : (most - at) / step + 1;
    first = std::clamp<int64_t>(first, 0, count);
    return {int(first), int(std::clamp<int64_t>(end, first, count))};
}
