#pragma once
#include "engine/math.h"
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

class Texture;

/// Pixels with their size in scene units.
struct Picture {
    std::string name;                                // after its file, language ending included
    Vec2 size;                                       // units
    float left = 0, bottom = 0, right = 0, top = 0;  // the rim that is not stretched
    std::shared_ptr<Texture> texture;                // its pixels are read when first drawn
};

struct SoundClip {
    std::string name;
    float length = 0;  // seconds, known without playing
    std::string file;  // decoded when first played: `Assets::Read(file)`
};

struct TextAsset {
    std::string name, text;  // UTF-8, composed form
};

struct FontAsset {
    std::string name, file;
};

/// An object with everything below it, written like one in a scene.
struct TemplateAsset {
    std::string name, text;  // JSON
};

/// A bundle is a folder or a zip file with scenes and assets, listed in its `index.json`.
class Bundle {
public:
    static std::shared_ptr<Bundle> Open(const std::string& file);  // once for each file; throws with the reason
    ~Bundle();

    const std::string& Name() const { return name; }
    /// Lookup by type and whole path; only when nothing has it, by the last part; both ignoring case, an exact match
    /// first. A missing asset is none, without a log line.
    template <class Asset> std::shared_ptr<const Asset> Load(std::string_view path) const {
        return std::static_pointer_cast<const Asset>(Load(typeid(Asset), path));
    }

    std::vector<std::string> Scenes() const;
    std::optional<std::string> SceneText(std::string_view scene) const;  // exactly that name

    struct Contents;
    const Contents& Index() const { return *contents; }

private:
    std::shared_ptr<const void> Load(const std::type_info& kind, std::string_view path) const;

    std::string name;
    std::unique_ptr<Contents> contents;
};

namespace Assets {

/// Opens every bundle in a folder; what can't be read is logged and left out.
void UseFolder(const std::string& folder);
const std::string& Folder();  // the one in use: plain files lie there, too
void Use(std::shared_ptr<Bundle> bundle);
const std::vector<std::shared_ptr<Bundle>>& Bundles();
void CloseAll();

/// Searches all bundles in use: what scene files and the engine's own calls by name do. A name without "/" may be
/// the last part of a path; where it is that of two, the error is logged and nothing is found.
std::shared_ptr<const void> Find(const std::type_info& kind, std::string_view path);
template <class Asset> std::shared_ptr<const Asset> Find(std::string_view path) {
    return std::static_pointer_cast<const Asset>(Find(typeid(Asset), path));
}
std::optional<std::string> SceneText(std::string_view scene);

/// The bytes of a file that an asset names. Throws when it can't be read.
std::string Read(const std::string& file);

/// Frees what nothing refers to.
void Trim();

/// A picture from a plain file, such as a badge. Throws when it can't be read.
std::shared_ptr<const Picture> PictureFromFile(const std::string& file, float pixelsPerUnit);

}  // namespace Assets
