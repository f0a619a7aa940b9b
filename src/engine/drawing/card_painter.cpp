#include "engine/drawing/card_painter.h"
#include <SDL.h>
#include <filesystem>
#include <stdexcept>

bool CardPainter::IsThere() {
#if defined(__linux__) && !defined(__ANDROID__)
    // Without one, the system's OpenGL is slower than our own painter and takes a hundred megabytes.
    return std::filesystem::exists("/dev/dri") || std::filesystem::exists("/dev/nvidia0");
#else
    return true;
#endif
}

CardPainter::CardPainter(SDL_Window* window) {
    renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    if (!renderer) throw std::runtime_error(SDL_GetError());
    over = SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    if (SDL_SetRenderDrawBlendMode(renderer, over)) {
        SDL_DestroyRenderer(renderer);
        throw std::runtime_error(SDL_GetError());
    }
    static uint32_t count = 0;
    Texture::rendererNow = ++count;
}

CardPainter::~CardPainter() {
    Texture::rendererNow = 0;
    SDL_DestroyRenderer(renderer);
}

SDL_Texture* CardPainter::OnCard(const Texture& from) {
    bool isThere = from.card && from.renderer == Texture::rendererNow;
    if (isThere && !from.changed) return from.card;
    const Pixels& pixels = from.InMemory();
    if (!isThere) {
        from.card = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, pixels.width,
                                      pixels.height);
        if (!from.card) return nullptr;
        from.renderer = Texture::rendererNow;
        SDL_SetTextureBlendMode(from.card, over);
        SDL_SetTextureScaleMode(from.card, SDL_ScaleModeLinear);
    }
    SDL_UpdateTexture(from.card, nullptr, pixels.data.data(), pixels.width * 4);
    from.changed = false;
    from.FreeMemory();
    return from.card;
}

void CardPainter::Flush() {
    if (corners.empty()) return;
    SDL_RenderGeometry(renderer, texture ? OnCard(*texture) : nullptr, corners.data(), int(corners.size()),
                       triangles.data(), int(corners.size() / 4 * 6));
    corners.clear();
}

void CardPainter::Paint(const DrawList& list) {
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    SDL_RenderSetClipRect(renderer, nullptr);
    SDL_RenderClear(renderer);
    uint16_t clip = 0;
    for (const Quad& quad : list.quads) {
        if (list.BoxOf(quad).IsEmpty()) continue;  // its picture need not come to the card
        // As in Texture::At: how large its pixels come out.
        const Texture* wanted = quad.texture;
        if (wanted) {
            const SDL_Vertex *a = quad.corners, *b = quad.corners + 2;
            float across = std::hypot(b->position.x - a->position.x, b->position.y - a->position.y);
            float inTexture = std::hypot((b->tex_coord.x - a->tex_coord.x) * wanted->Width(),
                                         (b->tex_coord.y - a->tex_coord.y) * wanted->Height());
            wanted = &wanted->At(inTexture > 0 ? across / inTexture : 1);
        }
        if (wanted != texture || quad.clip != clip) Flush();
        if (quad.clip != clip) {
            clip = quad.clip;
            const DrawList::Box& box = list.boxes[clip];
            SDL_Rect rect{box.left, box.top, box.right - box.left, box.bottom - box.top};
            SDL_RenderSetClipRect(renderer, clip ? &rect : nullptr);
        }
        texture = wanted;
        corners.insert(corners.end(), quad.corners, quad.corners + 4);
        for (int first = int(triangles.size() / 6 * 4); triangles.size() < corners.size() / 4 * 6; first += 4) {
            triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
    }
    Flush();
}

void CardPainter::Show() { SDL_RenderPresent(renderer); }
