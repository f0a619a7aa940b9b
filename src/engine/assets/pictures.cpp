// Pictures: read from PNG and JPEG files when they are first drawn.
#include "engine/assets/pictures.h"
#include "engine/assets/kinds.h"
#include "engine/drawing/texture.h"
#include "engine/log.h"
#include <SDL_image.h>
#include <filesystem>
#include <tuple>
#include <utility>

/// a × b ÷ 255 for two parts of a pixel at once.
static uint32_t Times(uint32_t parts, uint32_t alpha) {
    // Each part has 16 bits to itself, and 255 × 255 + 128 = 65153 still fits, so nothing spills
    // into its neighbour. Adding 128 rounds: 200 at alpha 128 gives 25728, plus its own upper byte
    // 100 is 25828, and shifted down 100.
    uint32_t product = (parts & 0xff00ff) * alpha + 0x800080;
    return (product + (product >> 8 & 0xff00ff)) >> 8 & 0xff00ff;
}

// Takes over the surface and frees it. Null is allowed and throws with SDL's reason.
static Pixels FromSurface(SDL_Surface* read) {
    // `SDL_ConvertPixels` gets neither palette nor colour key, so such surfaces first become plain
    // ARGB.
    if (read && (read->format->palette || SDL_HasColorKey(read))) {
        SDL_Surface* unusual = std::exchange(read, SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_ARGB8888, 0));
        SDL_FreeSurface(unusual);
    }
    if (!read) throw std::runtime_error(SDL_GetError());
    Pixels pixels(read->w, read->h);
    SDL_ConvertPixels(read->w, read->h, read->format->format, read->pixels, read->pitch, SDL_PIXELFORMAT_ARGB8888,
                      pixels.data.data(), pixels.width * 4);
    SDL_FreeSurface(read);
    // Multiplies the colours by alpha: 0x80ff0000 becomes 0x80800000. Green is shifted down to be
    // multiplied alone, then back up.
    for (uint32_t& pixel : pixels.data)
        if (uint32_t alpha = pixel >> 24; alpha < 255)
            pixel = alpha << 24 | Times(pixel, alpha) | (Times(pixel >> 8 & 0xff, alpha) << 8);
    return pixels;
}

// The final 1 lets SDL_image close the stream, even when decoding fails.
Pixels DecodePicture(const std::string& bytes) {
    return FromSurface(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1));
}

std::shared_ptr<Texture> TextureFromBundle(const std::string& file) {
    return std::make_shared<Texture>([file] {
        try {
            return DecodePicture(Assets::Read(file));
        } catch (const std::exception& error) {
            LogError("The picture {} can't be drawn: {}", file, error.what());
            return Pixels(1, 1);
        }
    });
}

// Size and rim come from the index, so they are known before the file is decoded. The four border
// numbers stand in the order left, bottom, right, top.
static AssetKind pictures(typeid(Picture), "picture", [](const AssetEntry& entry) -> std::shared_ptr<const void> {
    auto picture = std::make_shared<Picture>();
    picture->name = entry.OwnName();
    picture->size = entry.size;
    std::tie(picture->left, picture->bottom, picture->right, picture->top) = std::tuple_cat(entry.border);
    picture->texture = TextureFromBundle(entry.file);
    return picture;
});

std::shared_ptr<const Picture> Assets::PictureFromFile(const std::string& file, float pixelsPerUnit) {
    SDL_Surface* surface = IMG_Load(file.c_str());
    if (!surface) throw std::runtime_error(SDL_GetError());
    auto picture = std::make_shared<Picture>();
    std::string name = std::filesystem::path(file).filename().string();
    picture->name = name.substr(0, name.find('.'));
    // Has to come before `FromSurface`, which frees the surface. 200 pixels at 100 per unit are 2
    // units.
    picture->size = Vec2{float(surface->w), float(surface->h)} * (1 / pixelsPerUnit);
    picture->texture = std::make_shared<Texture>(FromSurface(surface));
    return picture;
}
