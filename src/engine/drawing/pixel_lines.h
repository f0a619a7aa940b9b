#pragma once
#include "engine/drawing/texture.h"
#include <SDL_pixels.h>
#include <utility>

// What the software painter does with lines of pixels, as fast as the processor can. Places in a texture are counted
// between the middles of its pixels, in parts of 65536.

/// Lays pixels over others. `tint` is a colour multiplied by its alpha.
void LayOver(uint32_t* to, const uint32_t* from, int count, SDL_Color tint);

/// Two lines mixed, by 256 parts of which `lower` has so many.
void MixLines(uint32_t* to, const uint32_t* upperLine, const uint32_t* lowerLine, int count, int lower);

/// Pixels out of a line, each mixed of two neighbours.
void StretchLine(uint32_t* to, int count, const uint32_t* from, int at, int step);

/// Pixels out of a texture, each mixed of four neighbours; all places must have such.
void CrossTexture(uint32_t* to, int count, const Pixels& from, int x, int y, int stepX, int stepY);

/// Of `count` steps that begin at `at`, those that lie between two bounds: the first one, and the one after the last.
std::pair<int, int> StepsWithin(int64_t at, int64_t step, int count, int64_t least, int64_t most);
