/*
 * Places a picture in a rectangle and hands it to the pen, whole or in pieces. `Local` finds the
 * place, from the canvas rectangle or from size and pivot, and `Draw` adapts it to the picture's
 * ratio if asked. A plain picture without rim or offset is then one quad and a partly filled
 * radial one a fan; for the others `Pieces` divides each direction by itself, and every piece
 * across is combined with every piece upwards.
 */
#include "engine/drawing/sprite.h"
#include "engine/assets/assets.h"
#include "engine/drawing/pen.h"
#include "engine/interface/rectangle.h"
#include "engine/log.h"

COMPONENT(Sprite)

void Read(const SceneValue& value, std::shared_ptr<const Picture>& to) {
    std::string name = value.Text();
    to = name.empty() ? nullptr : Assets::Find<Picture>(name);
    if (!to && !name.empty()) LogError("There is no picture '{}'", name);
}

void Sprite::Show(std::string_view name) {
    picture = name.empty() ? nullptr : Assets::Find<Picture>(name);
    if (!picture && !name.empty()) LogWarning("There is no picture '{}' for '{}'", name, object().name);
}

const std::string& Sprite::PictureName() const {
    // The result is a reference, so the empty name has to outlive the call.
    static const std::string none;
    return Shown() ? Shown()->name : none;
}

Vec2 Sprite::Size() const {
    if (auto* rectangle = OnCanvas()) return rectangle->Size();
    return Natural();
}

Vec2 Sprite::Natural() const {
    // Only a size of zero both ways counts as unset.
    if (size != Vec2()) return size;
    return Shown() ? Shown()->size : Vec2();
}

void Sprite::Size(Vec2 to) {
    if (auto* rectangle = Get<Rectangle>()) rectangle->Size(to);
    else size = to;
}

Rect Sprite::Local() const {
    if (auto* rectangle = OnCanvas()) return rectangle->Local();
    Vec2 all = Size();
    // With a size of 100 × 40 and the pivot {0.5, 0}, the rectangle reaches from -50 to 50 across
    // and from 0 to 40 upwards.
    return {-all.x * pivot.x, -all.y * pivot.y, all.x, all.y};
}

std::vector<Sprite::Piece> Sprite::Pieces(float length, float natural, float rimFirst, float rimLast, Mode mode,
                                          float offset) {
    if (natural <= 0 || length <= 0) return {};
    // Keeps the fraction, for negative ones too: -0.25 becomes 0.75.
    offset -= std::floor(offset);
    if (mode == Mode::Plain && rimFirst + rimLast == 0) {
        if (offset == 0) return {{0, length, 0, 1}};
        // An offset of 0.25 over 200 units puts the seam at 150: before it lies 0.25–1 of the
        // picture, behind it 0–0.25.
        float seam = (1 - offset) * length;
        return {{0, seam, offset, 1}, {seam, length, 0, offset}};
    }
    // Rims that don't fit share the room.
    float rims = rimFirst + rimLast, fit = rims > length ? length / rims : 1;
    // Rims of 20 and 30 on a length of 25 shrink to 10 and 15. Their fractions of the picture
    // stay, so they are squeezed, not cut.
    float first = rimFirst * fit, last = length - rimLast * fit, begin = rimFirst / natural,
          end = 1 - rimLast / natural;
    std::vector<Piece> pieces;
    if (first > 0) pieces.push_back({0, first, 0, begin});
    // The offset plays no part in a stretched middle. A tiled picture that is all rim has nothing
    // to repeat, and its middle stays blank.
    if (mode != Mode::Tiled) {
        if (last > first) pieces.push_back({first, last, begin, end});
    } else if (float tile = natural - rims; tile > 0) {
        // The first tile begins before the rim's end by the offset and is cut there. Tiles of 100
        // over 250 units with offset 0.5 begin at -50, 50 and 150. The small margin keeps rounding
        // from adding a sliver at the end.
        for (float at = first - offset * tile; at < last - 0.001f; at += tile) {
            float from = std::max(at, first), to = std::min(at + tile, last);
            auto within = [&](float place) { return begin + (place - at) / tile * (end - begin); };
            if (to > from) pieces.push_back({from, to, within(from), within(to)});
        }
    }
    if (last < length) pieces.push_back({last, length, end, 1});
    return pieces;
}

void Sprite::Draw(Pen& pen) const {
    const Picture* shown = Shown().get();
    Rect place = Local();
    if (!shown) {
        // On a canvas, a picture without picture is a plain field.
        if (OnCanvas()) pen.Plain(place, colour);
        return;
    }
    // A picture of 200 × 100 in a place of 100 × 100 becomes 100 × 50 with `keepRatio` and stays
    // 200 × 100 with `covers`, which wins if both are set.
    if ((keepRatio || covers) && shown->size.x > 0 && shown->size.y > 0) {
        float across = place.width / shown->size.x, upwards = place.height / shown->size.y;
        float scale = covers ? std::max(across, upwards) : std::min(across, upwards);
        Vec2 fitted = shown->size * scale, centre = place.Centre();
        place = {centre.x - fitted.x / 2, centre.y - fitted.y / 2, fitted.x, fitted.y};
    }
    const Texture& texture = *shown->texture;
    // From a fill of 1 on, a radial picture is drawn like a stretched one, with its rim.
    if (mode == Mode::Radial && fill < 1) return DrawRadial(pen, place);
    float part = mode == Mode::Clipped ? std::clamp(fill, 0.0f, 1.0f) : 1;
    bool hasRim = shown->left + shown->right + shown->bottom + shown->top > 0;
    if (mode == Mode::Plain && !hasRim && offset == Vec2()) return pen.Picture(place, texture, {}, colour);

    auto across = Pieces(place.width, shown->size.x, shown->left, shown->right, mode, offset.x);
    auto upwards = Pieces(place.height, shown->size.y, shown->bottom, shown->top, mode, offset.y);
    // Shortens the shown part along with the piece, so the picture is cut off and not squeezed:
    // 20–270 showing 0.2–0.7, cut at 145, shows 0.2–0.45. Pieces wholly beyond lose their length
    // and are skipped below.
    auto cut = [](std::vector<Piece>& pieces, float most) {
        for (Piece& piece : pieces) {
            if (piece.to <= most) continue;
            float kept = std::max(0.0f, (most - piece.from) / (piece.to - piece.from));
            piece.end = piece.begin + (piece.end - piece.begin) * kept;
            piece.to = std::max(piece.from, most);
        }
    };
    if (part < 1) fromBelow ? cut(upwards, place.height * part) : cut(across, place.width * part);
    for (const Piece& y : upwards) {
        for (const Piece& x : across) {
            if (x.to <= x.from || y.to <= y.from) continue;
            // Only the outermost pieces name an edge; where pieces meet inside the picture, none
            // is given.
            int edges = (&y == &upwards.back() ? Pen::Top : 0) | (&x == &across.back() ? Pen::Right : 0) |
                        (&y == &upwards.front() ? Pen::Bottom : 0) | (&x == &across.front() ? Pen::Left : 0);
            // Units run upwards and the texture downwards: the lowest fifth, 0–0.2, is read from
            // 0.8–1.
            pen.Picture({place.left + x.from, place.bottom + y.from, x.to - x.from, y.to - y.from}, texture,
                        {x.begin, 1 - y.end, x.end, 1 - y.begin}, colour, edges);
        }
    }
}

/// A fan of triangles around the middle, from the top clockwise; its rim runs along the edges of the place.
void Sprite::DrawRadial(Pen& pen, Rect place) const {
    if (fill <= 0) return;
    const Texture& texture = *Shown()->texture;
    // Fractions of the place, with y up: the ray at an angle meets the rim here.
    auto onRim = [](float turns) {
        // Sine for x and cosine for y make 0 point up and turn clockwise. The longer part is
        // stretched to a half: 0.125 turns meet the upper right corner, 0.25 the middle of the
        // right edge.
        float angle = turns * 6.2831853f, x = std::sin(angle), y = std::cos(angle);
        float reach = 0.5f / std::max(std::abs(x), std::abs(y));
        return Vec2{0.5f + x * reach, 0.5f + y * reach};
    };
    auto draw = [&](Vec2 a, Vec2 b) {
        Vec2 middle{0.5f, 0.5f}, corners[4], inTexture[4];
        // A shape has four corners; the last one doubled makes it a triangle.
        Vec2 points[4] = {middle, a, b, b};
        for (int i = 0; i < 4; i++) {
            corners[i] = {place.left + points[i].x * place.width, place.bottom + points[i].y * place.height};
            inTexture[i] = {points[i].x, 1 - points[i].y};
        }
        pen.Shape(corners, &texture, inTexture, colour);
    };
    Vec2 last = onRim(0);
    // Stopping at the corners keeps each outer side on one straight edge. A fill of 0.5 draws up
    // to 0.125, 0.375 and 0.5, then ends.
    for (float corner : {0.125f, 0.375f, 0.625f, 0.875f, 1.0f}) {
        Vec2 next = onRim(std::min(corner, fill));
        draw(last, next);
        last = next;
        if (fill <= corner) break;
    }
}
