/*
 * Reads a file in one go, and replaces one by filling a neighbour named `.new` and renaming it
 * over the old, which stays as it was until then.
 */
#include "files.h"
#include <fcntl.h>
#include <fmt/core.h>
#include <fstream>
#include <unistd.h>

using std::filesystem::path;

std::string ReadFile(const path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw std::runtime_error(fmt::format("{} can't be read", file.string()));
    return {std::istreambuf_iterator<char>(stream), {}};
}

void WriteFile(const path& file, std::string_view text) {
    path unfinished = file;
    unfinished += ".new";
    // O_TRUNC clears what an interrupted write left under this name.
    int handle = open(unfinished.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    bool written = handle >= 0 && write(handle, text.data(), text.size()) == static_cast<ssize_t>(text.size());
    if (handle >= 0) close(handle);
    if (!written) throw std::runtime_error(fmt::format("{} can't be written", file.string()));
    rename(unfinished, file);
}
