/*
 * Turns a version into text and reads it back from the same form.
 */
#include "app/settings/version.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include <fmt/format.h>

std::optional<TxSemanticVersion> TxSemanticVersion::StringToVersion(std::string_view text) {
    std::vector<std::string> parts = Split(text, '.');
    if (parts.size() != 3) return {};
    std::optional<int> major = ReadInt(parts[0]), minor = ReadInt(parts[1]), patch = ReadInt(parts[2]);
    if (!major || !minor || !patch) return {};
    return TxSemanticVersion{*major, *minor, *patch};
}

std::string TxSemanticVersion::ToString() const { return fmt::format("{}.{}.{}", major, minor, patch); }
