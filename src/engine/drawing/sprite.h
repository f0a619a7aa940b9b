#pragma once
#include "engine/drawing/drawable.h"
#include <memory>

struct Picture;   // from the assets: pixels, size in units, rim, pivot

/// A picture in the scene or on a canvas: plain, sliced, tiled, clipped or filled radially.
class Sprite : public Drawable {
public:
    /// By asset name, or none. `Override` shows another picture until it is none again.
    void Show(std::string_view name);
    void Show(std::shared_ptr<const Picture> picture);
    void Override(std::shared_ptr<const Picture> picture);
    const std::string& PictureName() const;

    Vec2 Size() const;                  // in units, before the object's scale
    void Size(Vec2 size);               // stretches a sliced or tiled picture

    enum class Mode { Plain, Sliced, Tiled, Clipped, Radial };
    void ModeOf(Mode mode);
    float Fill() const;                 // clipped and radial: 0 to 1
    void Fill(float part);
    Vec2 Offset() const;                // of the picture within its frame, in picture widths; wraps
    void Offset(Vec2 offset);

    Rect Bounds() const override;

    bool keepRatio = false;
    Vec2 pivot{0.5f, 0.5f};
};
