/*
 * Draws a `DrawList` through SDL's accelerated renderer. `Paint` gathers the corners of successive
 * quads and hands them over in one call by `Flush` whenever texture or clip changes, and once at
 * the end; `Show` then presents the picture. `OnCard` brings a texture to the card when it is
 * first needed or has changed. Whether a texture's card copy belongs to the present renderer is
 * told by a number kept in `Texture::rendererNow`, which the constructor and destructor set.
 */
#include "engine/drawing/card_painter.h"
#include "engine/log.h"
#include <SDL.h>
#include <SDL_opengl.h>
#include <algorithm>
#include <array>
#include <cstring>
#include <filesystem>
#include <stdexcept>

bool CardPainter::IsThere() {
#if defined(__linux__) && !defined(__ANDROID__)
    // Without one, the system's OpenGL is slower than our own painter and takes a hundred megabytes.
    std::error_code none;
    // A "renderD" entry is the kernel's render node of a graphics device. With the error code
    // given, a missing directory makes an empty loop instead of an exception. NVIDIA's own driver
    // is looked for by its device file.
    for (auto& device : std::filesystem::directory_iterator("/dev/dri", none))
        if (device.path().filename().string().starts_with("renderD")) return true;
    return std::filesystem::exists("/dev/nvidia0");
#else
    return true;
#endif
}

// Tells whether OpenGL is only emulated by the processor, judged by the renderer's name. The
// function is fetched through SDL, and without a current context, function or name the answer is
// false.
bool CardPainter::IsPlayed() const {
    auto text = SDL_GL_GetCurrentContext() ? decltype(&glGetString)(SDL_GL_GetProcAddress("glGetString")) : nullptr;
    auto* name = text ? reinterpret_cast<const char*>(text(GL_RENDERER)) : nullptr;
    return name && std::ranges::any_of(std::array{"llvmpipe", "softpipe", "Software Rasterizer"},
                                       [&](auto* program) { return std::strstr(name, program); });
}

CardPainter::CardPainter(SDL_Window* window) {
    renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    if (!renderer) throw std::runtime_error(SDL_GetError());
    // The source colour has the factor one, so colours are expected to be multiplied by their
    // alpha already.
    over = SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    if (SDL_SetRenderDrawBlendMode(renderer, over)) {
        // A constructor that throws gets no destructor call, so the renderer must be destroyed
        // here.
        SDL_DestroyRenderer(renderer);
        throw std::runtime_error(SDL_GetError());
    }
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    largest = std::min(info.max_texture_width, info.max_texture_height);
    if (largest <= 0) largest = INT_MAX;  // it doesn't say
    static uint32_t count = 0;
    // Counting starts at 1, as 0 stands for no renderer. A new number makes textures of an earlier
    // renderer count as not on the card.
    Texture::rendererNow = ++count;
}

CardPainter::~CardPainter() {
    // SDL destroys a renderer's textures along with it, so from here on no texture may take its
    // old pointer for valid.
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
        // Stays set until the upload has succeeded, so after a failure the existing card texture
        // is filled at the next use.
        from.changed = true;
        SDL_SetTextureBlendMode(from.card, over);
        SDL_SetTextureScaleMode(from.card, SDL_ScaleModeLinear);
    }
    // Four bytes per pixel make the length of a row. SDL returns nonzero on failure.
    if (SDL_UpdateTexture(from.card, nullptr, pixels.data.data(), pixels.width * 4)) return nullptr;
    from.changed = false;
    // Comes after the upload, which still reads the pixels.
    from.FreeMemory();
    return from.card;
}

void CardPainter::Flush() {
    if (corners.empty()) return;
    SDL_Texture* picture = texture ? OnCard(*texture) : nullptr;
    bool isMissing = texture && !picture;  // nothing is better than a white area
    // Each quad has four corners and six indices. The count is taken from the corners, because
    // `triangles` may still hold more from a larger batch.
    if (isMissing || SDL_RenderGeometry(renderer, picture, corners.data(), int(corners.size()), triangles.data(),
                                        int(corners.size() / 4 * 6)))
        Refused();
    corners.clear();
}

/// Tells it once: otherwise a line would come in each frame.
void CardPainter::Refused() {
    if (!std::exchange(wasRefused, true)) LogWarning("The graphics card doesn't draw all: {}", SDL_GetError());
}

void CardPainter::Paint(const DrawList& list) {
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    // Lifts the clip that the last frame may have left, so that the renderer agrees with `clip`
    // being 0, which means unclipped.
    SDL_RenderSetClipRect(renderer, nullptr);
    SDL_RenderClear(renderer);
    uint16_t clip = 0;
    for (const Quad& quad : list.quads) {
        if (list.BoxOf(quad).IsEmpty()) continue;  // its picture need not come to the card
        // As in Texture::At: how large its pixels come out.
        const Texture* wanted = quad.texture;
        if (wanted) {
            // Corners 0 and 2 lie diagonally opposite. If their distance is 64 pixels on the
            // screen and 128 in the texture, `At` is asked for a scale of 0.5. Where both have the
            // same texture coordinates, 1 avoids a division by zero.
            const SDL_Vertex *a = quad.corners, *b = quad.corners + 2;
            float across = std::hypot(b->position.x - a->position.x, b->position.y - a->position.y);
            float inTexture = std::hypot((b->tex_coord.x - a->tex_coord.x) * wanted->Width(),
                                         (b->tex_coord.y - a->tex_coord.y) * wanted->Height());
            wanted = &wanted->At(inTexture > 0 ? across / inTexture : 1, largest);
        }
        // The corners gathered so far belong to the old texture and clip, so they must be drawn
        // before either changes.
        if (wanted != texture || quad.clip != clip) Flush();
        if (quad.clip != clip) {
            clip = quad.clip;
            const DrawList::Box& box = list.boxes[clip];
            SDL_Rect rect{box.left, box.top, box.right - box.left, box.bottom - box.top};
            SDL_RenderSetClipRect(renderer, clip ? &rect : nullptr);
        }
        texture = wanted;
        for (SDL_Vertex corner : quad.corners) {
            // A moving tile may reach out of its texture by a rounding, for which the whole call would be refused.
            corner.tex_coord = {std::clamp(corner.tex_coord.x, 0.0f, 1.0f), std::clamp(corner.tex_coord.y, 0.0f, 1.0f)};
            corners.push_back(corner);
        }
        // The indices are the same for every batch, so the list only grows. With 12 present, two
        // quads are covered and the next starts at corner 8: 8, 9, 10 and 8, 10, 11.
        for (int first = int(triangles.size() / 6 * 4); triangles.size() < corners.size() / 4 * 6; first += 4) {
            triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
    }
    // The last batch has no following quad to set it off.
    Flush();
}

void CardPainter::Show() { SDL_RenderPresent(renderer); }
