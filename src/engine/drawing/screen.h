#pragma once
#include "engine/math.h"
#include "engine/scene/event.h"
#include <memory>
#include <string>

struct Picture;
union SDL_Event;

/// The window as the scene sees it. Pixels have their origin at the lower left.
namespace Screen {
Vec2 Size();
float Ratio();
float DotsPerInch();  // 0 when unknown
Rect SafeArea();
bool IsFull();
void Full(bool full);
void ResizeWindow(Vec2 pixels);
void NeverSleep(float seconds);  // how long the device stays awake without a touch
extern Event<> Changed;          // size, shape or safe area

std::shared_ptr<const Picture> Capture();  // what is to be seen now, a pixel a unit
void Save(const std::string& file);        // the same as PNG, or as JPEG by its ending

// ---- for the frame loop
/// Opens the window; without one, pictures are only drawn for `Capture`.
void Open(const std::string& title, int width, int height, bool headless);
void Icon(const std::string& file);  // of the window
void Close();
/// The drawing step of a frame. A screen that stays the same is not drawn again.
void Draw();
/// What the window's system said about size, cover and screen; input has its own ear.
void Hear(const SDL_Event& event);
/// In a test or another headless run: as if the window had that size.
void Resize(int width, int height);
/// Likewise: as if a notch took so many pixels of the left edge, on a screen of that density.
void Pretend(float inset, float dotsPerInch);
}  // namespace Screen
