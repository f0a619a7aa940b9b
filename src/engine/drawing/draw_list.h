#pragma once
#include "engine/drawing/texture.h"
#include "engine/math.h"
#include <SDL_render.h>

/// One shape to draw: four corners in a ring. Places are pixels from the upper left of the window, colours are
/// multiplied by their alpha (alpha 0 with a colour adds light), places in the texture go from 0 to 1. Without texture:
/// plain.
struct Quad {
    SDL_Vertex corners[4];
    const Texture* texture = nullptr;
    uint32_t textureNumber = 0;
    uint16_t clip = 0;  // which of the list's clips
    uint8_t soft = 0;   // edges of a turned picture that get no steps: the one behind corner i is bit i
};

/// Everything on the screen at one moment, the hindmost first.
class DrawList {
public:
    struct Box {
        int left = 0, top = 0, right = 0, bottom = 0;
        bool IsEmpty() const { return left >= right || top >= bottom; }
        int Pixels() const { return (right - left) * (bottom - top); }
        Box Joined(const Box& b) const;
        Box Cut(const Box& b) const;
        bool operator==(const Box&) const = default;
    };

    void Clear(int width, int height);
    void Add(const Quad& quad);
    /// What is added from now on shows only there; clips nest.
    void BeginClip(Box box);
    void EndClip();
    uint16_t Clip() const { return clips.back(); }

    int width = 0, height = 0;
    bool isPicture = false;  // kept as it is: nothing in it counts as moving
    std::vector<Quad> quads;
    std::vector<Box> boxes;  // all clips; the first is the whole window

    /// What must be drawn anew when this list follows another one; nothing when the picture stays the same.
    std::vector<Box> Difference(const DrawList& before) const;
    Box BoxOf(const Quad& quad) const;  // what it may cover; empty when it lies out of view

private:
    std::vector<uint16_t> clips{0};
};
