/*
 * Keeps a picture as a chain of sizes, each half of the one before and made only when a drawing
 * asks for it. At walks down the chain to the size that fits and marks what was drawn with a
 * shared frame counter. GiveBackUnseen moves that counter on and uses the marks to free what can
 * be read again. Width and height outlast the pixels, so asking for them later reads nothing.
 */
#include "engine/drawing/texture.h"
#include <SDL_render.h>
#include <algorithm>
#include <unordered_set>

// Each channel is averaged by itself and rounded: 255, 255, 255 and 254 give 1021 / 4 = 255, so
// nothing spills into the next channel. An odd last column is left out (5 wide gives 2), while a
// side of 1 stays 1.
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

/// Those that were drawn and may be given back. Never taken down, since statics may hold textures.
static std::unordered_set<const Texture*>& large = *new std::unordered_set<const Texture*>;

Texture::Texture(Pixels pixels)
    : width(pixels.width), height(pixels.height), number(NextNumber()), pixels(std::move(pixels)) {}

Texture::Texture(std::function<Pixels()> read) : number(NextNumber()), read(std::move(read)) {}

Texture::~Texture() {
    large.erase(this);
    GiveBack();
}

const Pixels& Texture::InMemory() const {
    if (pixels.IsEmpty()) {
        if (read) pixels = read();
        if (pixels.IsEmpty()) pixels = Pixels(1, 1);  // nothing to be seen, but painters find a pixel
        width = pixels.width;
        height = pixels.height;
    }
    return pixels;
}

void Texture::FreeMemory() const {
    if (read) pixels = Pixels();
}

const Texture& Texture::At(float scale, int most) const {
    constexpr int worthGivingBack = 50'000;  // pixels
    if (read && Width() * Height() >= worthGivingBack) large.insert(this);
    const Texture& fitting = Halving(scale, most);
    fitting.drawnAt = inViewAt = frame;
    return fitting;
}

// Each halving doubles the scale, so 0.2 goes by 0.4 to 0.8 and ends two sizes down. Below 8
// pixels only `most` still forces a halving.
const Texture& Texture::Halving(float scale, int most) const {
    bool isSmooth = scale > 0.55f || Width() < 8 || Height() < 8;
    if (isSmooth && Width() <= most && Height() <= most) return *this;
    if (!half)
        half = std::make_unique<Texture>([this] {
            constexpr int soonReadAgain = 300'000;  // pixels
            Pixels halved = Halved(InMemory());
            if (drawnAt == 0 && Width() * Height() < soonReadAgain) FreeMemory();  // a figure that is only seen small
            return halved;
        });
    return half->Halving(scale * 2, most);
}

void Texture::GiveBack() const {
    FreeMemory();
    // A texture of an earlier renderer went with it, and destroying it here would free it twice.
    if (card && renderer == rendererNow) SDL_DestroyTexture(card);
    card = nullptr;
}

void Texture::GiveBackUnseen(bool atOnce) {
    constexpr uint64_t patience = 120;  // frames; what blinks or pulses isn't read again and again
    if (++frame % 30 != 0 && !atOnce) return;
    std::erase_if(large, [atOnce](const Texture* texture) {
        // Last in view at frame 10, a texture counts as unseen from frame 131 and goes at the next
        // check, 150. With `atOnce` one frame is still allowed, because the counter has just moved
        // past what was drawn before this call.
        bool isUnseen = texture->inViewAt + (atOnce ? 1 : patience) < frame;
        // A still screen isn't drawn, so the size that was drawn last stays however long ago that was.
        const Texture* latest = texture;
        for (auto* size = texture; size; size = size->half.get())
            if (size->drawnAt > latest->drawnAt) latest = size;
        for (auto* size = texture; size; size = size->half.get())
            if (isUnseen || (size != latest && size->drawnAt + patience < frame)) size->GiveBack();
        return isUnseen;
    });
}

// The part must fit within pixels that are in memory. The smaller sizes still show the old
// picture, so they are dropped, and references to them that came from At end here.
void Texture::Write(int x, int y, const Pixels& part) {
    for (int line = 0; line < part.height; line++) {
        std::copy_n(part.Line(line), part.width, pixels.Line(y + line) + x);
    }
    changed = true;
    half = nullptr;
}
