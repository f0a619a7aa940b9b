/*
 * Lays out words when somebody asks and keeps the result until words or style differ. `Draw`,
 * `Local`, `CharacterBox` and `LinkAt` all go through `Layout`, whose places are relative to the
 * point the words hang from; `HeldAt` adds that point on a canvas.
 */
#include "engine/drawing/text.h"
#include "engine/drawing/pen.h"
#include "engine/interface/rectangle.h"

COMPONENT(Text)

void Text::Created() {
    if (hasId && text.size() > 1 && text.starts_with('#')) hasId(*this);
}

TextStyle Text::Style() const {
    const Rectangle* rectangle = OnCanvas();
    float room = rectangle ? rectangle->Size().x : width;
    return {size, wraps ? room : 0, letterSpacing, lineSpacing, align, alignUp, rich, bold, greatestLength, colour};
}

const TextLayout& Text::Layout() const {
    TextStyle style = Style();
    // The fields can be changed directly, so the last style and words are compared instead of
    // waiting for a notice.
    if (isLaidOut && style == laidStyle && text == laidWords) return laidOut;
    laidStyle = style;
    laidWords = text;
    isLaidOut = true;
    laidOut = LayOut(text, style);
    const Rectangle* rectangle = OnCanvas();
    Vec2 room = rectangle ? rectangle->Size() : Vec2{width, INFINITY};
    if (!shrink || room.x <= 0) return laidOut;
    // Half a unit over is forgiven.
    auto fits = [&] { return laidOut.size.x <= room.x + 0.5f && laidOut.size.y <= room.y + 0.5f; };
    if (fits()) return laidOut;
    // Wrapping makes the height jump, so the size is found by halving.
    float least = 0.2f, most = 1;
    auto layOut = [&](float part) {
        style.size = size * part;
        laidOut = LayOut(text, style);
    };
    // Six halvings narrow the range from 0.8 to 0.0125, beginning with 0.6 of the size.
    for (int i = 0; i < 6; i++) {
        float part = (least + most) / 2;
        layOut(part);
        (fits() ? least : most) = part;
    }
    // The last try may have been too large, so the best fitting one is laid out again. If none
    // fitted, that is 0.2.
    layOut(least);
    return laidOut;
}

// Has its own memory, so asking for it doesn't drop the laid out words. A width of 0 turns
// wrapping off.
Vec2 Text::Natural() const {
    TextStyle style{size, 0, letterSpacing, lineSpacing, align, alignUp, rich, bold, greatestLength, colour};
    if (!(style == naturalStyle) || text != naturalWords) {
        naturalStyle = style;
        naturalWords = text;
        natural = LayOut(text, style).size;
    }
    return natural;
}

Vec2 Text::HeldAt() const {
    const Rectangle* rectangle = OnCanvas();
    if (!rectangle) return {};
    Rect local = rectangle->Local();
    return {align == Align::Left    ? local.left
            : align == Align::Right ? local.Right()
                                    : local.Centre().x,
            alignUp == AlignUp::Top      ? local.Top()
            : alignUp == AlignUp::Bottom ? local.bottom
                                         : local.Centre().y};
}

Rect Text::CharacterBox(int index) const {
    Rect box = Layout().Box(index);
    Vec2 at = HeldAt();
    return {box.left + at.x, box.bottom + at.y, box.width, box.height};
}

std::string Text::LinkAt(Vec2 own) const {
    const TextLayout& layout = Layout();
    Vec2 place = own - HeldAt();
    for (int i = 0; i < int(layout.letters.size()); i++) {
        // The boxes are as high as their line, so a touch above a small letter counts too.
        if (layout.letters[i].link >= 0 && layout.Box(i).Contains(place)) return layout.links[layout.letters[i].link];
    }
    return {};
}

Rect Text::Local() const {
    if (auto* rectangle = OnCanvas()) return rectangle->Local();
    return Layout().Bounds();
}

void Text::Draw(Pen& pen) const {
    if (text.empty()) return;
    // Compares the object's `Moved` value with the one at the last drawing, so it has to be read
    // before it is stored.
    bool still = drawnAt == object().Moved();
    drawnAt = object().Moved();
    pen.Words(Layout(), HeldAt(), {still, outline, outlineColour, shadow, shadowColour});
}
