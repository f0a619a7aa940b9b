#pragma once
#include "engine/drawing/draw_list.h"
#include "engine/drawing/projection.h"

struct TextLayout;

/// Puts the shapes of one drawable where its object stands on the screen. Places are in the drawable's own units, y up.
class Pen {
public:
    Pen(DrawList& list, const Projection& view) : list(list), view(view) {}

    /// From now on draws for something that stands there; its colours are faded by `opacity`.
    void Hold(const Matrix& world, float opacity);
    /// The same for a piece of that thing, which stands elsewhere in the world.
    void HoldPart(const Matrix& world) { Hold(world, opacity); }

    /// A part of a texture as fractions of it, y down as in the file: the whole one is {0, 0, 1, 1}.
    struct Part {
        float left = 0, top = 0, right = 1, bottom = 1;
    };
    /// Edges that are the picture's own, not seams between its pieces: they are softened when it stands turned.
    enum Edges : uint8_t { Top = 1, Right = 2, Bottom = 4, Left = 8, AllEdges = 15 };
    void Picture(Rect place, const Texture& texture, Part part, Colour colour, int edges = AllEdges);
    void Plain(Rect place, Colour colour);
    /// Four corners in a ring (a triangle repeats its last one), with their places in the texture.
    void Shape(const Vec2 (&corners)[4], const Texture* texture, const Vec2 (&inTexture)[4], Colour colour,
               bool glows = false);

    /// Words; `at` is the point where they are held. Letters that stand upright and still lie on whole pixels.
    struct Letters {
        bool still = true;
        float outline = 0;
        Colour outlineColour;
        Vec2 shadow;
        Colour shadowColour = Colour::clear;
    };
    void Words(const TextLayout& words, Vec2 at, const Letters& letters);

private:
    bool ToPixels(Vec2 own, SDL_FPoint& to) const;
    void Add(const SDL_FPoint (&corners)[4], const Texture* texture, Part part, SDL_Color upper, SDL_Color lower,
             int edges);
    SDL_Color Shown(Colour colour) const;  // faded, and multiplied by its alpha
    struct Pass;
    void Words(const TextLayout& words, Vec2 at, const Pass& pass);

    DrawList& list;
    const Projection& view;
    Matrix toEye;            // from own units to the camera's axes
    Vec2 right, up, origin;  // flat views: of own units in pixels
    float opacity = 1;
};
