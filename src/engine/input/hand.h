#pragma once
#include "engine/input/keys.h"
#include "engine/scene/object.h"
#include <functional>
#include <string>
#include <vector>

/// What a person does with a finger and with keys, for scripts and for players. All of it goes through the queue of the
/// input, like a real hand, and takes several frames.
namespace Hand {

/// Asked every frame: says what it still waits for, or nothing once it is done.
using Work = std::function<std::string()>;
/// Asked every frame until the finger can go down: says why it can't yet, or nothing; then `pixels` is the place.
using Aim = std::function<std::string(Vec2& pixels)>;

/// Why a person could not press an object now, or nothing; then `pixels` is its middle on the screen.
std::string WhyNot(const Object& object, Vec2& pixels);
Vec2 MiddleOf(const Object& object);

Work Tap(Aim at);
Work Hold(Aim at);  // for about a second
/// `to` is asked when the finger is down, and gives pixels.
Work Drag(Aim from, std::function<Vec2()> to);
/// Without lifting the finger, from one to the next.
Work DragAlong(Aim from, std::vector<std::function<Vec2()>> stops);
Work Press(Key key);
Work Type(const std::string& text);

}  // namespace Hand
