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

    static bool IsThere();                       // a card that draws; some only show what was drawn
    bool IsPlayed() const;                       // by a program, as where a virtual machine's card can't draw
    static inline std::optional<bool> isWanted;  // --painter; none: where a card is there

private:
    SDL_Texture* OnCard(const Texture& texture);
    void Flush();
    void Refused();

    SDL_Renderer* renderer;
    SDL_BlendMode over;
    std::vector<SDL_Vertex> corners;
    std::vector<int> triangles;
    const Texture* texture = nullptr;
    int largest;              // pixels that a texture may be wide or high
    bool wasRefused = false;  // something, since the card was opened
};
