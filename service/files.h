#pragma once
#include <filesystem>
#include <string>
#include <string_view>

std::string ReadFile(const std::filesystem::path& file);  // throws when there is none

/// Whole or not at all. Only the user may read it.
void WriteFile(const std::filesystem::path& file, std::string_view text);
