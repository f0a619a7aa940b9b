// Pictures: read from PNG and JPEG files when they are first drawn.
#include "engine/assets/pictures.h"
#include "engine/assets/kinds.h"
#include "engine/drawing/texture.h"
#include "engine/log.h"
#include <SDL_image.h>
#include <filesystem>
#include <tuple>

/// a × b ÷ 255 for two parts of a pixel at once.
static uint32_t Times(uint32_t parts, uint32_t alpha) {
    uint32_t product = (parts & 0xff00ff) * alpha + 0x800080;
    return (product + (product >> 8 & 0xff00ff)) >> 8 & 0xff00ff;
}

static Pixels FromSurface(SDL_Surface* read) {
    SDL_Surface* surface = read ? SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_ARGB8888, 0) : nullptr;
    SDL_FreeSurface(read);
    if (!surface) throw std::runtime_error(SDL_GetError());
    Pixels pixels(surface->w, surface->h);
    for (int y = 0; y < pixels.height; y++) {
        auto* from = reinterpret_cast<uint32_t*>(static_cast<uint8_t*>(surface->pixels) + size_t(y) * surface->pitch);
        uint32_t* to = pixels.Line(y);
        for (int x = 0; x < pixels.width; x++) {
            uint32_t pixel = from[x], alpha = pixel >> 24;
            if (alpha == 255) to[x] = pixel;
            else if (alpha) to[x] = alpha << 24 | Times(pixel, alpha) | (Times(pixel >> 8 & 0xff, alpha) << 8);
        }
    }
    SDL_FreeSurface(surface);
    return pixels;
}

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

static AssetKind pictures(typeid(Picture), "picture", [](const AssetEntry& entry) -> std::shared_ptr<const void> {
    auto picture = std::make_shared<Picture>();
    picture->name = entry.OwnName();
    picture->size = entry.size;
    std::tie(picture->left, picture->bottom, picture->right, picture->top) = std::tuple_cat(entry.border);
    picture->texture = TextureFromBundle(entry.file);
    return picture;
});

std::shared_ptr<const Picture> Assets::PictureFromFile(const std::string& file, float pixelsPerUnit) {
    try {
        SDL_Surface* surface = IMG_Load(file.c_str());
        if (!surface) throw std::runtime_error(SDL_GetError());
        auto picture = std::make_shared<Picture>();
        std::string name = std::filesystem::path(file).filename().string();
        picture->name = name.substr(0, name.find('.'));
        picture->size = Vec2{float(surface->w), float(surface->h)} * (1 / pixelsPerUnit);
        picture->texture = std::make_shared<Texture>(FromSurface(surface));
        return picture;
    } catch (const std::exception& error) {
        LogError("Can't read the picture {}: {}", file, error.what());
        return nullptr;
    }
}
