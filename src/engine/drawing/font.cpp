/*
 * Turns letters into measures and into pictures packed on texture pages. `Advance` reads widths
 * from a font opened at one big size, while `Drawn` has `Draw` render with a second font, trim the
 * result and put it into the atlas. Both keep their answers in maps, so each letter is worked out
 * once for its weight, size and outline. `Draw` sets size and outline on the shared font at every
 * call, so nothing may count on what an earlier call left there.
 */
#include "engine/drawing/font.h"
#include "engine/assets/assets.h"
#include "engine/assets/kinds.h"
#include "engine/log.h"
#include <SDL_ttf.h>
#include <array>
#include <filesystem>
#include <optional>
#include <unordered_map>

static AssetKind fonts(typeid(FontAsset), "font", [](const AssetEntry& entry) -> std::shared_ptr<const void> {
    return std::make_shared<FontAsset>(FontAsset{entry.OwnName(), entry.file});
});

namespace Font {

constexpr int measured = 1000;  // measures are taken at this size, so they are exact to a thousandth

/// One of the two weights, opened twice: to measure, and to draw at changing sizes.
struct Face {
    std::string file;  // the whole font; SDL_ttf reads on in it
    TTF_Font* measures = nullptr;
    TTF_Font* pictures = nullptr;
    std::unordered_map<char32_t, float> advances;

    explicit Face(const char* name) {
        if (!TTF_WasInit() && TTF_Init()) throw std::runtime_error(TTF_GetError());
        if (auto asset = Assets::Find<FontAsset>(std::string("tx/fonts/") + name)) {
            file = Assets::Read(asset->file);
            // The stream points into `file` without copying it, so `file` must stay unchanged
            // while the fonts are open. The 1 lets the font close its stream.
            measures = TTF_OpenFontRW(SDL_RWFromConstMem(file.data(), int(file.size())), 1, measured);
            pictures = TTF_OpenFontRW(SDL_RWFromConstMem(file.data(), int(file.size())), 1, 32);
        } else {
            // Without content, as in small tests: the desktop's own copy.
            std::string installed = std::string("/usr/share/fonts/truetype/andika/") + name + ".ttf";
            measures = TTF_OpenFont(installed.c_str(), measured);
            pictures = TTF_OpenFont(installed.c_str(), 32);
        }
        if (!measures || !pictures)
            throw std::runtime_error(std::string("the font ") + name + " can't be read: " + TTF_GetError());
        TTF_SetFontHinting(pictures, TTF_HINTING_LIGHT);
    }
};

// Each weight is opened when it is first asked for. If that throws, the static stays unset and the
// next call tries again.
static Face& FaceOf(bool bold) {
    static Face regular("Andika-Regular");
    if (!bold) return regular;
    static Face heavy("Andika-Bold");
    return heavy;
}

float Advance(char32_t letter, bool bold) {
    Face& face = FaceOf(bold);
    // One step both looks and inserts. A letter that the font lacks keeps its 0 and isn't asked
    // for again; an advance of 560 at size 1000 becomes 0.56.
    auto [known, isNew] = face.advances.try_emplace(letter, 0.0f);
    if (isNew) {
        int advance = 0;
        if (TTF_GlyphIsProvided32(face.measures, letter)) {
            TTF_GlyphMetrics32(face.measures, letter, nullptr, nullptr, nullptr, nullptr, &advance);
        }
        known->second = advance / float(measured);
    }
    return known->second;
}

// Sizes go up in steps, so that growing text doesn't fill the atlas with a picture for every
// pixel: 42 gives 44, 81 gives 90, 170 gives 175. The 0.01 keeps a size that is a hair over a
// step, such as 44.005, at 44.
int KeptSize(float pixels) {
    if (pixels <= 40) return std::max(6, int(std::lround(pixels)));
    if (pixels >= 300) return 300;
    int step = pixels <= 80 ? 4 : pixels <= 160 ? 10 : 25;
    return int(std::ceil((pixels - 0.01f) / step)) * step;
}

/// Pages that fill line by line. A letter stays where it was put.
class Atlas {
public:
    Letter Put(const Pixels& picture) {
        // A picture too big for a usual page gets a page of its own size with a rim of one pixel:
        // 600 wide makes 602.
        int needed = std::max(pageSize, std::max(picture.width, picture.height) + 2);
        // `Fits` may move on to the next line even when it then says no; the new page resets the
        // place anyway. Earlier pages aren't filled further.
        if (pages.empty() || !Fits(picture)) {
            pages.push_back(std::make_unique<Texture>(Pixels(needed, needed)));
            x = y = 1;
            lineHeight = 0;
        }
        Texture& page = *pages.back();
        page.Write(x, y, picture);
        float size = float(page.Width());
        Letter letter{&page,
                      0,
                      0,
                      picture.width,
                      picture.height,
                      x / size,
                      y / size,
                      (x + picture.width) / size,
                      (y + picture.height) / size};
        x += picture.width + 1;
        lineHeight = std::max(lineHeight, picture.height);
        return letter;
    }

private:
    static constexpr int pageSize = 512;

    bool Fits(const Pixels& picture) {
        int size = pages.back()->Width();
        if (x + picture.width + 1 > size) {
            x = 1;
            y += lineHeight + 1;
            lineHeight = 0;
        }
        return x + picture.width + 1 <= size && y + picture.height + 1 <= size;
    }

    // Letters hold pointers to these textures, so the pages must stay where they are when the
    // vector grows.
    std::vector<std::unique_ptr<Texture>> pages;
    int x = 1, y = 1, lineHeight = 0;
};

static Letter Draw(char32_t letter, bool bold, int pixels, int outline) {
    static Atlas atlas;
    TTF_Font* font = FaceOf(bold).pictures;
    if (TTF_SetFontSize(font, pixels)) return {};
    if (TTF_GetFontOutline(font) != outline) TTF_SetFontOutline(font, outline);
    int left = 0, highest = 0;
    if (!TTF_GlyphIsProvided32(font, letter)) return {};
    TTF_GlyphMetrics32(font, letter, &left, nullptr, nullptr, &highest, nullptr);
    // Gives 32-bit pixels, white with the coverage in the top byte, which `alpha` below relies on.
    SDL_Surface* surface = TTF_RenderGlyph32_Blended(font, letter, {255, 255, 255, 255});
    if (!surface) return {};

    // Only what is seen of it goes into the atlas.
    auto alpha = [&](int x, int y) {
        return reinterpret_cast<uint32_t*>(static_cast<uint8_t*>(surface->pixels) + size_t(y) * surface->pitch)[x] >>
               24;
    };
    // The bounds start inside out: if no pixel is seen, `last` stays -1 and the letter goes back
    // without texture.
    int first = surface->w, last = -1, top = surface->h, bottom = -1;
    for (int y = 0; y < surface->h; y++) {
        for (int x = 0; x < surface->w; x++) {
            if (!alpha(x, y)) continue;
            first = std::min(first, x), last = std::max(last, x);
            top = std::min(top, y), bottom = std::max(bottom, y);
        }
    }
    Letter drawn;
    if (last >= 0) {
        Pixels picture(last - first + 1, bottom - top + 1);
        for (int y = top; y <= bottom; y++) {
            // Copies the alpha into all four bytes, which is white multiplied by its alpha: 0x80
            // becomes 0x80808080.
            for (int x = first; x <= last; x++) picture.Line(y - top)[x - first] = alpha(x, y) * 0x01010101;
        }
        drawn = atlas.Put(picture);
        // The surface begins at the letter's place, or left of it where the letter reaches out; likewise above.
        int ascent = TTF_FontAscent(font);
        // Without outline, a letter that starts 3 pixels in has `first` 3 and `left` 3; one that
        // reaches out by 2 has `first` 0 and gets -2.
        drawn.left = first + std::min(0, left) - outline;
        drawn.top = top - ascent - std::max(0, highest - ascent) + outline;  // the ascent has grown by two outlines
    }
    SDL_FreeSurface(surface);
    return drawn;
}

const Letter& Drawn(char32_t letter, bool bold, int pixels, int outline) {
    static std::unordered_map<uint64_t, Letter> letters;
    // The letter takes bits 0 to 23, the size 24 to 39, the outline 40 to 55 and the weight 56.
    // Size and outline must be at least 0 and below 65536, or keys would run into each other.
    uint64_t key = uint64_t(letter) | uint64_t(pixels) << 24 | uint64_t(outline) << 40 | uint64_t(bold) << 56;
    auto known = letters.find(key);
    // Failures are kept as empty letters too. References handed out earlier stay valid when the
    // map grows.
    if (known == letters.end()) known = letters.emplace(key, Draw(letter, bold, pixels, outline)).first;
    return known->second;
}

}  // namespace Font
