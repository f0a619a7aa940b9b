/*
 * Turns shapes in a drawable's own units into quads in window pixels and appends them to the draw
 * list. `Hold` comes first: it sets the matrix and opacity that `ToPixels` and `Shown` use for
 * everything after it. Pictures, plain boxes and free shapes are dropped whole when they are
 * invisible or a corner can't be placed. Words go through the same steps letter by letter, in up
 * to three passes, with pictures from `Font`.
 */
#include "engine/drawing/pen.h"
#include "engine/drawing/font.h"
#include "engine/drawing/text_layout.h"
#include <algorithm>
#include <optional>

// The minus signs turn y up into y down. With 50 pixels a unit, no turn and no scale, `right` is
// (50, 0) and `up` is (0, -50); a shift of (2, 1) from a middle at (400, 300) puts `origin` at
// (500, 250).
void Pen::Hold(const Matrix& world, float newOpacity) {
    opacity = newOpacity;
    toEye = view.eye * world;
    right = {toEye.x.x * view.pixels, -toEye.x.y * view.pixels};
    up = {toEye.y.x * view.pixels, -toEye.y.y * view.pixels};
    origin = {view.middle.x + toEye.shift.x * view.pixels, view.middle.y - toEye.shift.y * view.pixels};
}

bool Pen::ToPixels(Vec2 own, SDL_FPoint& to) const {
    // A reach of 0 means a flat view, where depth doesn't change the size.
    if (view.reach == 0) {
        to = {origin.x + right.x * own.x + up.x * own.y, origin.y + right.y * own.x + up.y * own.y};
        return true;
    }
    Vec3 seen = toEye * Vec3(own);
    // Points behind the eye or almost in it have no usable place; this also keeps the division
    // below away from 0. At a depth of twice the reach a unit takes half of `view.pixels`.
    if (seen.z < view.reach / 1000) return false;
    float size = view.pixels * view.reach / seen.z;
    to = {view.middle.x + seen.x * size, view.middle.y - seen.y * size};
    return true;
}

// Colours are multiplied by the faded alpha, as the draw list expects: red 1 with alpha 0.5 at
// opacity 0.5 gives 64 for both red and alpha.
SDL_Color Pen::Shown(Colour colour) const {
    float alpha = std::clamp(colour.a * opacity, 0.0f, 1.0f);
    auto part = [](float value) { return Uint8(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    return {part(colour.r * alpha), part(colour.g * alpha), part(colour.b * alpha), part(alpha)};
}

// The corners must run from the upper left by way of the upper right, because the colours, the
// texture places and the bits of `Edges` all count on that order: bit 0 is the edge from corner 0
// to corner 1.
void Pen::Add(const SDL_FPoint (&corners)[4], const Texture* texture, Part part, SDL_Color upper, SDL_Color lower,
              int edges) {
    Quad quad;
    quad.corners[0] = {corners[0], upper, {part.left, part.top}};
    quad.corners[1] = {corners[1], upper, {part.right, part.top}};
    quad.corners[2] = {corners[2], lower, {part.right, part.bottom}};
    quad.corners[3] = {corners[3], lower, {part.left, part.bottom}};
    quad.texture = texture;
    quad.textureNumber = texture ? texture->Number() : 0;
    quad.soft = uint8_t(edges);
    quad.clip = list.Clip();
    list.Add(quad);
}

void Pen::Picture(Rect place, const Texture& texture, Part part, Colour colour, int edges) {
    SDL_Color shown = Shown(colour);
    if (!shown.a) return;
    SDL_FPoint corners[4];
    if (!ToPixels({place.left, place.Top()}, corners[0]) || !ToPixels({place.Right(), place.Top()}, corners[1]) ||
        !ToPixels({place.Right(), place.bottom}, corners[2]) || !ToPixels({place.left, place.bottom}, corners[3]))
        return;
    Add(corners, &texture, part, shown, shown, edges);
}

void Pen::Plain(Rect place, Colour colour) {
    SDL_Color shown = Shown(colour);
    if (!shown.a) return;
    SDL_FPoint corners[4];
    if (!ToPixels({place.left, place.Top()}, corners[0]) || !ToPixels({place.Right(), place.Top()}, corners[1]) ||
        !ToPixels({place.Right(), place.bottom}, corners[2]) || !ToPixels({place.left, place.bottom}, corners[3]))
        return;
    Add(corners, nullptr, {}, shown, shown, AllEdges);
}

void Pen::Shape(const Vec2 (&corners)[4], const Texture* texture, const Vec2 (&inTexture)[4], Colour colour,
                bool glows) {
    Quad quad;
    SDL_Color shown = Shown(colour);
    // Must be asked before the alpha is set to 0 for glowing, or no glowing shape would be drawn.
    if (!shown.a) return;
    if (glows) shown.a = 0;  // covers nothing, only adds
    for (int i = 0; i < 4; i++) {
        quad.corners[i].color = shown;
        quad.corners[i].tex_coord = {inTexture[i].x, inTexture[i].y};
        if (!ToPixels(corners[i], quad.corners[i].position)) return;
    }
    quad.texture = texture;
    quad.textureNumber = texture ? texture->Number() : 0;
    quad.clip = list.Clip();
    list.Add(quad);
}

// ---- words

/// The letters are drawn up to three times: shadow, outline, themselves.
struct Pen::Pass {
    bool upright, whole;  // not turned; on whole pixels
    float pixels;         // a unit
    float outline;        // units
    std::optional<Colour> colour;
};

void Pen::Words(const TextLayout& words, Vec2 at, const Letters& letters) {
    Pass pass{};
    // Holds only for a flat view with the text neither turned nor mirrored; `up.y` is negative
    // there because pixels count downwards.
    pass.upright = view.reach == 0 && right.y == 0 && up.x == 0 && right.x > 0 && up.y < 0;
    // Both directions must also agree in scale to within a hundredth, since whole letters are
    // sized by one factor: 50 and -50.4 pass, 50 and -51 don't.
    pass.whole = pass.upright && (letters.still || list.isPicture) && std::abs(right.x + up.y) < 0.01f * right.x;
    pass.pixels = up.Length();
    // One size serves the whole text, taken at the depth of the object's origin. The lower limit
    // keeps an origin near or behind the eye from giving an endless or negative size.
    if (view.reach > 0) pass.pixels *= view.reach / std::max(toEye.shift.z, view.reach / 100);
    if (pass.pixels <= 0) return;
    // The list is drawn from the back, so the shadow goes in first and the letters last. The
    // shadow is as fat as the outline, to match the outlined letter.
    if (letters.shadowColour.a > 0) {
        pass.colour = letters.shadowColour;
        pass.outline = letters.outline;
        Words(words, at + letters.shadow, pass);
    }
    if (letters.outline > 0) {
        pass.colour = letters.outlineColour;
        pass.outline = letters.outline;
        Words(words, at, pass);
    }
    pass.colour.reset();
    pass.outline = 0;
    Words(words, at, pass);
}

void Pen::Words(const TextLayout& words, Vec2 at, const Pass& pass) {
    SDL_FPoint held;
    if (!ToPixels(at, held)) return;
    // The start and each letter's distance from it are rounded apart, so the gaps between letters
    // stay the same wherever the text begins.
    SDL_FPoint start{std::round(held.x), std::round(held.y)};
    // A thin outline still gets one pixel: 0.3 becomes 1.
    int outline = pass.outline > 0 ? std::max(1, int(std::lround(pass.outline * pass.pixels))) : 0;
    float lastSize = -1, size = 0, kept = 1;
    Colour lastUpper, lastLower;
    SDL_Color upper{}, lower{};
    bool first = true;
    for (auto& letter : words.letters) {
        if (letter.letter == U' ') continue;
        // Size and colours are worked out again only where they change from one letter to the
        // next.
        if (letter.size != lastSize) {
            lastSize = letter.size;
            size = letter.size * pass.pixels;
            if (size < 2) return;
            kept = float(Font::KeptSize(size));
        }
        const Font::Letter& drawn = Font::Drawn(letter.letter, letter.bold, int(kept), outline);
        if (!drawn.texture) continue;
        if (first || letter.upper != lastUpper || letter.lower != lastLower) {
            lastUpper = letter.upper;
            lastLower = letter.lower;
            // An outline fades with its letter.
            upper = Shown(pass.colour ? pass.colour->WithAlpha(pass.colour->a * letter.upper.a) : letter.upper);
            lower = Shown(pass.colour ? pass.colour->WithAlpha(pass.colour->a * letter.lower.a) : letter.lower);
            first = false;
        }
        // A letter that fades out towards one end is still drawn.
        if (!upper.a && !lower.a) continue;
        Part part{drawn.u, drawn.v, drawn.uEnd, drawn.vEnd};
        if (pass.whole) {
            // Small letters are kept at their very size; large ones a little larger.
            float shrink = kept <= 40 ? 1 : size / kept;
            float x = start.x + std::round(letter.at.x * pass.pixels),
                  y = start.y - std::round(letter.at.y * pass.pixels);
            float left = x + drawn.left * shrink, top = y + drawn.top * shrink;
            float end = left + drawn.width * shrink, bottom = top + drawn.height * shrink;
            // No edges to soften: the letter's picture brings its own smooth outline in its alpha.
            Add({{left, top}, {end, top}, {end, bottom}, {left, bottom}}, drawn.texture, part, upper, lower, 0);
        } else {
            float unit = letter.size / kept;  // a pixel of the kept letter
            // `top` counts pixels downwards and own units go up, hence the minus. A letter of size
            // 0.5 kept at 32 has 1/64 unit a pixel, so a `top` of -24 lies 0.375 above the base
            // line.
            Vec2 corner = at + letter.at + Vec2{drawn.left * unit, -drawn.top * unit};
            float width = drawn.width * unit, height = drawn.height * unit;
            SDL_FPoint corners[4];
            if (!ToPixels(corner, corners[0]) || !ToPixels({corner.x + width, corner.y}, corners[1]) ||
                !ToPixels({corner.x + width, corner.y - height}, corners[2]) ||
                !ToPixels({corner.x, corner.y - height}, corners[3]))
                return;
            Add(corners, drawn.texture, part, upper, lower, 0);
        }
    }
    // Underlines go through each pass as well, so they get the shadow's shift and colour too. The
    // place is copied because the layout is shared by the passes.
    for (auto& line : words.underlines) {
        Rect place = line.place;
        place.left += at.x;
        place.bottom += at.y;
        Plain(place, pass.colour ? pass.colour->WithAlpha(pass.colour->a * line.colour.a) : line.colour);
    }
}
