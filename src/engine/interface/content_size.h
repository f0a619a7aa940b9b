#pragma once
#include "engine/math.h"

class Object;

/// How large an object's own layout, words or picture want to be.
Vec2 ContentSize(const Object& object);
