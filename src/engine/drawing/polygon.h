#pragma once
#include "engine/drawing/draw_list.h"

/// A quad that stands turned, or half of one whose sides are not parallel, as the software painter draws it: line by
/// line, with soft edges.
class Polygon {
public:
    /// One or two; none when nothing is to be seen of it.
    static std::vector<Polygon> Of(const Quad& quad);

    DrawList::Box Area() const { return area; }

    struct Span {
        int first, count;
    };
    /// Fills in the pixels of a line that are touched, and says where they lie.
    Span DrawLine(int y, const DrawList::Box& within, uint32_t* to) const;
    SDL_Color ColourAt(float x, float y) const;

private:
    Polygon(const Quad& quad, const Pixels* source, std::initializer_list<int> corners);
    void Fetch(int first, int count, int y, uint32_t* to) const;
    void Soften(int first, int from, int end, int y, uint32_t* to) const;

    /// A number that grows evenly over the screen.
    struct Plane {
        float origin = 0, byX = 0, byY = 0;
        float At(float x, float y) const { return origin + byX * x + byY * y; }
    };
    struct Edge {
        Plane distance;  // of a pixel from it, positive inside
        bool isSoft;
    };

    DrawList::Box area;
    Edge edges[4];
    int edgeCount = 0;
    const Pixels* source;
    Plane column, row;  // in the texture, counted between the middles of its pixels
    bool hasOneColour;
    SDL_Color colour;
    Plane red, green, blue, alpha;
};
