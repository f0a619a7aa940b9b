#pragma once
#include "engine/math.h"
#include "engine/scene/event.h"
#include <memory>
#include <string>

struct Picture;

/// The window as the scene sees it. Pixels have their origin at the lower left.
namespace Screen {
Vec2 Size();
float Ratio();
float DotsPerInch();                 // 0 when unknown
Rect SafeArea();
bool IsFull();
void Full(bool full);
void NeverSleep(float seconds);      // how long the device stays awake without a touch
extern Event<> Changed;              // size, shape or safe area
std::shared_ptr<const Picture> Capture();    // what was drawn last
void Save(const std::string& file);          // the same as PNG
} // namespace Screen
