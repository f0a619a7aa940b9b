#include "engine/drawing/screen.h"
#include "engine/assets/assets.h"
#include "engine/drawing/card_painter.h"
#include "engine/drawing/scene_drawing.h"
#include "engine/drawing/software_painter.h"
#include "engine/drawing/watched.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include <SDL.h>
#include <SDL_image.h>
#include <chrono>
#include <optional>

namespace Screen {

Event<> Changed;

static SDL_Window* window = nullptr;
static std::optional<CardPainter> card;  // none: our own painter fills the window
static SoftwarePainter painter;
static Pixels shown;  // what it has drawn, for a window with another kind of pixels
static DrawList list, before;
static int width = 1280, height = 720;
static float pretendedInset = 0, pretendedDots = 0;
static bool drawAnew = true;
static float awake = 300;
static std::chrono::steady_clock::time_point lastTouch;

Vec2 Size() { return {float(width), float(height)}; }
float Ratio() { return float(width) / float(height); }
Rect SafeArea() { return {pretendedInset, 0, float(width) - pretendedInset, float(height)}; }

float DotsPerInch() {
    float dots = pretendedDots;
    if (window) SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &dots, nullptr, nullptr);
    return dots;
}

bool IsFull() { return window && SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN; }
void ResizeWindow(Vec2 pixels) {
    if (window) SDL_SetWindowSize(window, int(pixels.x), int(pixels.y));
}
void Full(bool full) {
    if (window) SDL_SetWindowFullscreen(window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void NeverSleep(float seconds) { awake = seconds; }

/// With the graphics card where there is one; otherwise our own painter fills the window.
static void OpenCard() {
    card.reset();
    if (!CardPainter::isWanted.value_or(CardPainter::IsThere())) return;
    try {
        card.emplace(window);
        if (!CardPainter::isWanted && card->IsPlayed()) card.reset();
    } catch (const std::exception& error) {
        LogWarning("Drawing without the graphics card: {}", error.what());
    }
}

/// Only the card draws finer than in the window's points.
static void FollowWindow() {
    int newWidth, newHeight;
    (card ? SDL_GetWindowSizeInPixels : SDL_GetWindowSize)(window, &newWidth, &newHeight);
    Resize(newWidth, newHeight);
}

/// Where a window is whole on a display, task bar and the window's frame left out: smaller if need be, in the same
/// shape.
static SDL_Rect Fitting(int display, SDL_Point size, int left = 0, int top = 0, int right = 0, int bottom = 0) {
    SDL_Rect room{};
    if (SDL_GetDisplayUsableBounds(display, &room) || SDL_RectEmpty(&room)) SDL_GetDisplayBounds(display, &room);
    room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
    if (SDL_RectEmpty(&room)) return {0, 0, size.x, size.y};
    float part = std::min({1.0f, float(room.w) / size.x, float(room.h) / size.y});
    size = {std::max(1, int(size.x * part + 0.01f)), std::max(1, int(size.y * part + 0.01f))};
    return {room.x + (room.w - size.x) / 2, room.y + (room.h - size.y) / 2, size.x, size.y};
}

/// The frame around a window is known only once it stands.
static void FitWithFrame() {
    SDL_PumpEvents();
    int left = 0, top = 0, right = 0, bottom = 0;
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    SDL_Point now;
    SDL_GetWindowSize(window, &now.x, &now.y);
    SDL_Rect fitting = Fitting(SDL_GetWindowDisplayIndex(window), now, left, top, right, bottom);
    if (fitting.w == now.x && fitting.h == now.y) return;
    SDL_SetWindowSize(window, fitting.w, fitting.h);
    SDL_SetWindowPosition(window, fitting.x, fitting.y);
}

void Open(const std::string& title, int newWidth, int newHeight, bool headless) {
    width = newWidth;
    height = newHeight;
    drawAnew = true;
    if (headless) return;
    // Task switchers name a window after its class, which would be that of the program.
    for (const char* system : {"SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"})
        SDL_setenv(system, title.c_str(), 0);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO))
        throw std::runtime_error(std::string("there is no display: ") + SDL_GetError());
    // An X11 window's own pixels are plain memory, which SDL would bring to the screen through OpenGL. Other systems,
    // such as Wayland, know no other way.
    bool isPlain = SDL_GetCurrentVideoDriver() == std::string_view("x11");
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, isPlain ? "0" : nullptr);
    SDL_Rect place = Fitting(0, {width, height});
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, place.w, place.h,
                              SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) throw std::runtime_error(std::string("the window can't be opened: ") + SDL_GetError());
    lastTouch = std::chrono::steady_clock::now();
    OpenCard();
    FitWithFrame();
    FollowWindow();
}

void Icon(const std::string& file) {
    SDL_Surface* icon = window ? IMG_Load(file.c_str()) : nullptr;
    if (icon) SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
}

void Close() {
    card.reset();
    if (!window) return;
    SDL_DestroyWindow(window);
    window = nullptr;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Resize(int newWidth, int newHeight) {
    if (newWidth == width && newHeight == height) return;
    width = std::max(1, newWidth);
    height = std::max(1, newHeight);
    Changed.Raise();
}

void Pretend(float inset, float dotsPerInch) {
    pretendedInset = inset;
    pretendedDots = dotsPerInch;
    Changed.Raise();
}

void Hear(const SDL_Event& event) {
    if (event.type == SDL_WINDOWEVENT) {
        drawAnew = true;  // what it covers may have been lost
        FollowWindow();
    } else if (event.type == SDL_RENDER_TARGETS_RESET) {
        drawAnew = true;
    } else if (event.type == SDL_RENDER_DEVICE_RESET && window) {
        drawAnew = true;
        OpenCard();  // the former one has lost its textures
        FollowWindow();
    } else if (event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN || event.type == SDL_KEYDOWN) {
        lastTouch = std::chrono::steady_clock::now();
    }
}

/// The window's system may put the screen to sleep only some time after the last touch.
static void KeepAwake() {
    bool stays = std::chrono::steady_clock::now() - lastTouch < std::chrono::duration<float>(awake);
    if (stays == bool(SDL_IsScreenSaverEnabled())) stays ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

/// With our own painter. False when the window's system fails.
static bool PaintWindow(const std::vector<DrawList::Box>& changed) {
    SDL_Surface* surface = SDL_GetWindowSurface(window);
    if (!surface) return false;
    std::vector<SDL_Rect> parts;
    for (auto& box : changed) parts.push_back({box.left, box.top, box.right - box.left, box.bottom - box.top});

    if (surface->format->format == SDL_PIXELFORMAT_RGB888) {
        painter.Paint(list, changed,
                      {static_cast<uint32_t*>(surface->pixels), surface->w, surface->h, surface->pitch / 4});
    } else {
        if (shown.width != width || shown.height != height) shown = Pixels(width, height);
        painter.Paint(list, changed, {shown.data.data(), width, height, width});
        SDL_Surface* drawn =
            SDL_CreateRGBSurfaceWithFormatFrom(shown.data.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGB888);
        if (!drawn) return false;
        for (SDL_Rect part : parts) SDL_BlitSurface(drawn, &part, surface, &part);
        SDL_FreeSurface(drawn);
    }
    return SDL_UpdateWindowSurfaceRects(window, parts.data(), int(parts.size())) == 0;
}

/// The pictures of a scene that has gone make room before those of the new one are read.
static void GiveBackUnseen() {
    static std::string scene;
    bool isNewScene = std::exchange(scene, Scenes::ActiveName()) != Scenes::ActiveName();
    for (const Quad& quad : list.quads)
        if (quad.texture && !list.BoxOf(quad).IsEmpty()) quad.texture->InView();
    Texture::GiveBackUnseen(isNewScene);
    if (isNewScene) painter = {};  // with what it has kept
}

void Draw() {
    TellOutOfView();
    if (!window) return;
    KeepAwake();
    std::swap(list, before);
    list.Clear(width, height);
    DrawScene(list);
    GiveBackUnseen();
    std::vector<DrawList::Box> changed{{0, 0, width, height}};
    if (!std::exchange(drawAnew, false)) changed = list.Difference(before);
    if (changed.empty()) return;
    if (card) {
        card->Paint(list);
        return card->Show();
    }
    if (!PaintWindow(changed)) LogError("The window can't be drawn: {}", SDL_GetError());
}

// ---- pictures of the screen

static Pixels Now() {
    DrawList picture;
    picture.isPicture = true;
    picture.Clear(width, height);
    DrawScene(picture);
    Pixels pixels(width, height);
    painter.Paint(picture, {{0, 0, width, height}}, {pixels.data.data(), width, height, width});
    return pixels;
}

std::shared_ptr<const Picture> Capture() {
    auto picture = std::make_shared<Picture>();
    picture->name = "screen";
    picture->size = Size();
    picture->texture = std::make_shared<Texture>(Now());
    return picture;
}

void Save(const std::string& file) {
    Pixels pixels = Now();
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGB888);
    constexpr int quality = 82;
    int failed = !surface || (file.ends_with(".jpg") ? IMG_SaveJPG(surface, file.c_str(), quality)
                                                     : IMG_SavePNG(surface, file.c_str()));
    SDL_FreeSurface(surface);
    if (failed) throw std::runtime_error("can't save the picture " + file + ": " + SDL_GetError());
}

}  // namespace Screen
