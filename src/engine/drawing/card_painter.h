#pragma once
#include "engine/drawing/draw_list.h"
#include <optional>

struct SDL_Window;

/// Draws with the graphics card, through SDL's renderer: neighbouring shapes of one texture go in one call.
class CardPainter {
public:
    explicit CardPainter(SDL_Window* window);  // throws when the card can't be used
    ~CardPainter();
    CardPainter(const CardPainter&) = delete;

    void Paint(const DrawList& list);
    void Show();  // what was painted

    static bool IsThere();                       // a card, not a program that plays one
    static inline std::optional<bool> isWanted;  // --painter; none: where a card is there

private:
    SDL_Texture* OnCard(const Texture& texture);
    void Flush();

    SDL_Renderer* renderer;
    SDL_BlendMode over;
    std::vector<SDL_Vertex> corners;
    std::vector<int> triangles;
    const Texture* texture = nullptr;
};
