#pragma once
#include "engine/drawing/texture.h"
#include "engine/math.h"

/// The letters of Andika, a typeface for beginning readers: their measures, and their pictures in an atlas that grows
/// with what is shown.
///
/// All measures are parts of the font size. Capitals and digits are 0.71 high, so that they stand in the middle of a
/// line.
namespace Font {

constexpr float above = 0.98f, below = 0.27f;  // what a line takes above and below its base line
constexpr float lineHeight = above + below;

/// From one letter to the next; 0 for a letter that the font lacks.
float Advance(char32_t letter, bool bold);

/// A letter in the atlas. Places are whole pixels from the beginning of its base line, y down.
struct Letter {
    const Texture* texture = nullptr;  // none for a blank
    int left = 0, top = 0, width = 0, height = 0;
    float u = 0, v = 0, uEnd = 0, vEnd = 0;  // in the texture
};

/// `outline` is how much fatter the letter is, in pixels.
const Letter& Drawn(char32_t letter, bool bold, int pixels, int outline = 0);

/// The size in pixels at which letters are kept for this one: the same for small ones, a little larger for big ones.
int KeptSize(float pixels);

}  // namespace Font
