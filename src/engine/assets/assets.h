#pragma once
#include "engine/math.h"
#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// Pixels with their size in scene units.
struct Picture {
    std::string name;                      // after its file, language ending included
    Vec2 size;                             // units
    float left = 0, bottom = 0, right = 0, top = 0;    // the rim that is not stretched
    struct Texture* texture = nullptr;     // made when first drawn
};

struct SoundClip {
    std::string name;
    float length = 0;                      // seconds, known without playing
    std::string file;                      // decoded when first played
};

struct TextAsset {
    std::string name, text;                // UTF-8, composed form
};

/// A bundle is a folder or a zip file with scenes and assets. Lookup by type and whole path; only when nothing has it,
/// by the last part; both ignoring case, an exact match first. A missing asset is none, without a log line.
class Bundle {
public:
    static std::shared_ptr<Bundle> Open(const std::string& file);    // throws with the reason
    const std::string& Name() const;

    template <class Asset> std::shared_ptr<const Asset> Load(std::string_view path) const;
    std::vector<std::string> Scenes() const;
    std::string SceneText(std::string_view scene) const;
};

namespace Assets {
/// Searches all opened bundles: what scene files and the engine's own calls by name use.
template <class Asset> std::shared_ptr<const Asset> Find(std::string_view path);
void Use(std::shared_ptr<Bundle> bundle);
/// Frees what nothing refers to.
void Trim();
/// A picture from a plain file, such as a badge: `unitsPerPixel` as its users need it.
std::shared_ptr<const Picture> PictureFromFile(const std::string& file, float pixelsPerUnit);
} // namespace Assets
