/// Looks whether everything that scenes and templates call by name is there.
#pragma once

#include "content.h"

/// One line for each name that stands for nothing, with the place where it's written: assets ("txr/gfx/sea"), templates
/// and text ids ("#412").
std::vector<std::string> MissingNames(const fs::path& madeFolder, const fs::path& sourceFolder,
                                      const std::vector<Product>& products);
