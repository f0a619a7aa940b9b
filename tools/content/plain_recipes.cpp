/// Recipes for files that stay nearly as they were written.
#include "recipes.h"

#include <fmt/format.h>

namespace {

// The bytes are read already and travel inside the item, so making it only writes them. The digest
// covers just these bytes. An empty `asset` means that the file is written but listed in no index.
Item Copy(const Source& source, std::string ending, std::string bytes, json::object asset) {
    std::string file = source.name + ending;
    if (!asset.empty()) asset["name"] = source.name, asset["file"] = file;
    return {source.bundle + "/" + file, Digest(bytes), [=](const fs::path& made) {
                WriteFile(made / source.bundle / file, bytes);
                Product product{{source.bundle + "/" + file}, {}};
                if (!asset.empty()) product.assets.push_back(asset);
                return product;
            }};
}

}  // namespace

Items TextAsset(const Source& source, const Content&) {
    return {Copy(source, source.ending, ReadFile(source.file), {{"type", "text"}})};
}

Items Template(const Source& source, const Content&) {
    // The digest is taken of what PlainJson returns, so an edit that doesn't change this result
    // makes nothing anew.
    return {Copy(source, source.ending, PlainJson(ReadFile(source.file), source.file), {{"type", "template"}})};
}

Items Scene(const Source& source, const Content&) {
    return {Copy(source, source.ending, PlainJson(ReadFile(source.file), source.file), {{"type", "scene"}})};
}

Items Font(const Source& source, const Content&) {
    // Only the name of the source counts: "gfx/Sans.font" looks for Sans.ttf in all folders of
    // installed fonts and takes the first one found. As the digest is that of the installed font,
    // an update of it is noticed.
    std::string name = fs::path(source.name).filename().string() + ".ttf";
    for (auto& entry : fs::recursive_directory_iterator("/usr/share/fonts"))
        if (entry.path().filename() == name) return {Copy(source, ".ttf", ReadFile(entry.path()), {{"type", "font"}})};
    throw Fault(source.file, 0, fmt::format("the font {} isn't installed", name));
}

Items AsItIs(const Source& source, const Content&) { return {Copy(source, source.ending, ReadFile(source.file), {})}; }
