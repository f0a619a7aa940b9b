#pragma once
#include "engine/drawing/drawable.h"
#include <memory>

struct Picture;  // from the assets: pixels, size in units, rim

/// In scene data a picture is its asset's name. A missing one is logged, and nothing is shown.
void Read(const SceneValue& value, std::shared_ptr<const Picture>& to);

/// A picture in the scene or on a canvas.
///
///     "Sprite": { "picture": "txr/gfx/sea" }
///     "Sprite": { "picture": "tx/gfx/ui/panel", "size": [800, 300] }                     its rim keeps its size
///     "Sprite": { "picture": "txr/gfx/ruler", "mode": "Tiled", "size": [340, 24] }       whole pictures side by side
///     "Sprite": { "picture": "tx/gfx/ui/bar_fill", "mode": "Clipped", "fill": 0.4 }
class Sprite : public Drawable {
public:
    /// By asset name, or none. `Override` shows another picture until it is none again.
    void Show(std::string_view name);
    void Show(std::shared_ptr<const Picture> shown) { picture = std::move(shown); }
    void Override(std::shared_ptr<const Picture> shown) { replaced = std::move(shown); }
    const std::shared_ptr<const Picture>& Shown() const { return replaced ? replaced : picture; }
    const std::string& PictureName() const;  // empty for none

    Vec2 Size() const;     // in units, before the object's scale
    Vec2 Natural() const;  // where no rectangle tells another one
    void Size(Vec2 size);  // another one than the picture's own; {} gives that back

    /// Plain: stretched, apart from the picture's rim. Tiled: repeated between the rims. Clipped: only a part, from the
    /// left (or from below). Radial: a part, clockwise from above.
    enum class Mode { Plain, Tiled, Clipped, Radial };
    Mode ModeOf() const { return mode; }
    void ModeOf(Mode to) { mode = to; }
    float Fill() const { return fill; }  // clipped and radial: 0 to 1
    void Fill(float part) { fill = part; }
    Vec2 Offset() const { return offset; }  // of the picture within its frame, in picture widths; wraps
    void Offset(Vec2 pictures) { offset = pictures; }

    bool fromBelow = false;
    bool keepRatio = false;  // within its size
    bool covers = false;     // keeps its ratio, too, but fills its whole size and reaches beyond: backgrounds
    Vec2 pivot{0.5f, 0.5f};  // the point that lies at the object's place

    Rect Local() const override;
    void Draw(Pen& pen) const override;

private:
    /// One piece of the way across a picture: from where to where, in units and in the picture.
    struct Piece {
        float from, to, begin, end;
    };
    static std::vector<Piece> Pieces(float length, float natural, float rimFirst, float rimLast, Mode mode,
                                     float offset);
    void DrawRadial(Pen& pen, Rect place) const;

    std::shared_ptr<const Picture> picture, replaced;
    Vec2 size;  // 0 = the picture's own
    Mode mode = Mode::Plain;
    float fill = 1;
    Vec2 offset;

    SCENE_VALUES(Sprite, Drawable, picture, size, mode, fill, fromBelow, offset, keepRatio, covers, pivot)
};
BOOST_DESCRIBE_ENUM(Sprite::Mode, Plain, Tiled, Clipped, Radial)
