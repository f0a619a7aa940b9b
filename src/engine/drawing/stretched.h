#pragma once
#include "engine/drawing/texture.h"
#include <SDL_render.h>

/// A picture that stands upright, in another size than its texture, as the software painter draws it: line by line.
class Stretched {
public:
    /// `upperLeft` and `lowerRight` lie so on the screen; in the texture they may be the other way round.
    Stretched(const Pixels& source, const SDL_Vertex& upperLeft, const SDL_Vertex& lowerRight);

    void DrawLine(int y, int left, int count, uint32_t* to);

private:
    /// One way through the texture, in its pixels: where the middle of the screen's first one lies, counted between the
    /// middles of its own, how far a step goes, and which of them belong to the picture. Its neighbours there don't.
    struct Way {
        float begin, step;
        int first, last;
        Way(float from, float to, float textureFrom, float textureTo, int size);
    };

    const Pixels& source;
    Way across, down;
    std::vector<uint32_t> mixed;  // two lines of the texture
};
