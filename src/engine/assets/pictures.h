#pragma once
#include "engine/assets/assets.h"
#include "engine/drawing/texture.h"

/// The pixels of a PNG or JPEG file. Throws with the reason.
Pixels DecodePicture(const std::string& bytes);

/// A texture that reads its file when it is first drawn.
std::shared_ptr<Texture> TextureFromBundle(const std::string& file);
