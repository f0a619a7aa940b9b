#include "engine/drawing/texture.h"
#include <SDL_render.h>
#include <algorithm>

Pixels Halved(const Pixels& source) {
    Pixels half(std::max(1, source.width / 2), std::max(1, source.height / 2));
    for (int y = 0; y < half.height; y++) {
        const uint32_t* upper = source.Line(std::min(2 * y, source.height - 1));
        const uint32_t* lower = source.Line(std::min(2 * y + 1, source.height - 1));
        for (int x = 0; x < half.width; x++) {
            int a = std::min(2 * x, source.width - 1), b = std::min(2 * x + 1, source.width - 1);
            uint32_t mean = 0;
            for (int shift = 0; shift < 32; shift += 8) {
                auto part = [shift](uint32_t pixel) { return pixel >> shift & 255; };
                mean |= (part(upper[a]) + part(upper[b]) + part(lower[a]) + part(lower[b]) + 2) / 4 << shift;
            }
            half.Line(y)[x] = mean;
        }
    }
    return half;
}

static uint32_t NextNumber() {
    static uint32_t last = 0;
    return ++last;
}

Texture::Texture(Pixels pixels)
    : width(pixels.width), height(pixels.height), number(NextNumber()), pixels(std::move(pixels)) {}

Texture::Texture(std::function<Pixels()> read) : number(NextNumber()), read(std::move(read)) {}

Texture::~Texture() {
    if (card && renderer == rendererNow) SDL_DestroyTexture(card);
}

const Pixels& Texture::InMemory() const {
    if (pixels.IsEmpty() && read) {
        pixels = read();
        width = pixels.width;
        height = pixels.height;
    }
    return pixels;
}

void Texture::FreeMemory() const {
    if (read) pixels = {};
}

const Texture& Texture::At(float scale) const {
    if (scale > 0.55f || Width() < 8 || Height() < 8) return *this;
    if (!half) half = std::make_unique<Texture>([this] { return Halved(InMemory()); });
    return half->At(scale * 2);
}

void Texture::Write(int x, int y, const Pixels& part) {
    for (int line = 0; line < part.height; line++) {
        std::copy_n(part.Line(line), part.width, pixels.Line(y + line) + x);
    }
    changed = true;
    half = nullptr;
}
