/*
 * Reads bundles through PhysicsFS and hands out their assets by type and name. `UseFolder` opens
 * the bundles of a folder; opening one mounts it in a folder of its own, reads its `index.json`
 * and builds two lookup tables, without making an asset yet. A lookup finds the entry, then `Made`
 * calls the maker that an `AssetKind` registered for that type and keeps the result in the entry,
 * so later lookups share it until `Trim` lets go of it. The kinds have to be registered before the
 * first lookup, which their static objects see to.
 */
#include "engine/assets/assets.h"
#include "engine/assets/kinds.h"
#include "engine/data/json.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include <algorithm>
#include <filesystem>
#include <physfs.h>
#include <typeindex>
#include <unordered_map>

// ---- kinds

static std::unordered_map<std::type_index, AssetKind*>& Kinds() {
    // Inside a function, since kinds in several source files register during static
    // initialization, whose order across files isn't fixed. The first one to call creates the map.
    static std::unordered_map<std::type_index, AssetKind*> kinds;
    return kinds;
}

// Keeps the address of this object, so a kind has to stay where it is for as long as lookups run.
// A second kind for the same C++ type would replace the first.
AssetKind::AssetKind(const std::type_info& kind, std::string type, Make make) : type(std::move(type)), make(make) {
    Kinds()[kind] = this;
}

// Throws `std::out_of_range` for a type that no kind was registered for.
const AssetKind& AssetKind::Of(const std::type_info& kind) { return *Kinds().at(kind); }

static AssetKind sounds(typeid(SoundClip), "sound", [](const AssetEntry& entry) -> std::shared_ptr<const void> {
    return std::make_shared<SoundClip>(SoundClip{entry.OwnName(), entry.length, entry.file});
});
// Unlike a sound, whose file is merely named here, a text is read as it is made. When that throws,
// nothing is kept in the entry and the next lookup tries again.
static AssetKind texts(typeid(TextAsset), "text", [](const AssetEntry& entry) -> std::shared_ptr<const void> {
    return std::make_shared<TextAsset>(TextAsset{entry.OwnName(), Composed(Assets::Read(entry.file))});
});
static AssetKind
    templates(typeid(TemplateAsset), "template", [](const AssetEntry& entry) -> std::shared_ptr<const void> {
        return std::make_shared<TemplateAsset>(TemplateAsset{entry.OwnName(), Assets::Read(entry.file)});
    });

// ---- one bundle

struct Bundle::Contents {
    struct Item : AssetEntry {
        std::string lowerName;
        // Mutable because lookups pass entries around as const, while `Made` fills this and `Trim`
        // empties it.
        mutable std::shared_ptr<const void> asset;  // once loaded
    };
    std::string mounted;  // what the bundle was opened from
    // Both tables point into this vector: once they are built, it must not grow or be reordered.
    std::vector<Item> items;
    std::unordered_map<std::string, std::vector<const Item*>> byPath,
        byLastPart;                                           // "picture:" and the name, in lower case
    std::vector<std::pair<std::string, std::string>> scenes;  // name, file

    enum class By { WholePath, LastPart };
    const Item* Find(By by, const std::string& type, std::string_view path) const;
};

// Without a slash, `rfind` gives `npos`, and adding 1 wraps it to 0: "Fips" stays whole,
// "pigs/Fips" becomes "Fips".
static std::string_view LastPart(std::string_view path) { return path.substr(path.rfind('/') + 1); }

// The tables ignore case, so several entries may share a key. The one spelled exactly like the
// path wins, else the earliest in the index: with "pigs/Fips" and "pigs/fips", asking for
// "pigs/fips" gives the second, "PIGS/FIPS" the first. By last part, the folder in the path is
// dropped and doesn't matter.
const Bundle::Contents::Item* Bundle::Contents::Find(By by, const std::string& type, std::string_view path) const {
    auto& all = by == By::WholePath ? byPath : byLastPart;
    auto named = [by](const Item& item) { return by == By::WholePath ? item.name : std::string(LastPart(item.name)); };
    if (by == By::LastPart) path = LastPart(path);
    auto found = all.find(type + ':' + LowerCase(path));
    if (found == all.end()) return nullptr;
    for (auto* item : found->second)
        if (named(*item) == path) return item;
    return found->second.front();
}

static std::string PhysicsFsError() { return PHYSFS_getErrorByCode(PHYSFS_getLastErrorCode()); }

std::shared_ptr<Bundle> Bundle::Open(const std::string& file) {
    if (!PHYSFS_isInit() && !PHYSFS_init(nullptr))
        throw std::runtime_error("no access to bundles: " + PhysicsFsError());
    // Weak, so that this table doesn't keep a bundle mounted. The key is the path as written, and
    // a bundle that failed to open leaves no usable entry, so it can be tried again.
    static std::unordered_map<std::string, std::weak_ptr<Bundle>> opened;
    if (auto there = opened[file].lock()) return there;
    auto bundle = std::make_shared<Bundle>();
    bundle->name = std::filesystem::path(file).stem().string();
    // Each has a folder of its own in the common tree, since two bundles may hold a file of the same name.
    static int count = 0;
    std::string folder = "/" + std::to_string(++count) + "/";
    if (!PHYSFS_mount(file.c_str(), folder.c_str(), 1)) {
        throw std::runtime_error("can't open the bundle " + file + ": " + PhysicsFsError());
    }
    // Set only after mounting has worked: the destructor takes existing contents as the sign that
    // there is something to unmount. From here on, a throw also unmounts the bundle.
    bundle->contents = std::make_unique<Contents>();
    auto& contents = *bundle->contents;
    contents.mounted = file;
    try {
        auto index = ParseJson(Assets::Read(folder + "index.json"));
        for (auto& [scene, path] : index.at("scenes").as_object()) {
            contents.scenes.emplace_back(scene, folder + std::string(path.as_string()));
        }
        // Type, name and file are required, and a missing one fails the whole bundle; size, border
        // and length may be left out and then stay zero.
        for (auto& value : index.at("assets").as_array()) {
            auto& fields = value.as_object();
            auto& item = contents.items.emplace_back();
            item.type = fields.at("type").as_string();
            item.name = fields.at("name").as_string();
            item.file = folder + std::string(fields.at("file").as_string());
            if (auto* size = fields.if_contains("size"))
                ReadJsonValue(size->at(0), item.size.x), ReadJsonValue(size->at(1), item.size.y);
            if (auto* border = fields.if_contains("border"))
                for (int i = 0; i < 4; i++) ReadJsonValue(border->at(i), item.border[i]);
            if (auto* length = fields.if_contains("length")) ReadJsonValue(*length, item.length);
        }
    } catch (const std::exception& error) {
        throw std::runtime_error("the index of the bundle " + file + " can't be read: " + error.what());
    }
    // A pass of its own, since adding to `items` may move the earlier entries and leave pointers
    // to them dangling.
    for (auto& item : contents.items) {
        std::string name = LowerCase(item.name);
        contents.byPath[item.type + ':' + name].push_back(&item);
        contents.byLastPart[item.type + ':' + std::string(LastPart(name))].push_back(&item);
    }
    opened[file] = bundle;
    return bundle;
}

// Paths handed out in assets, such as `SoundClip::file`, can be read only while the bundle is
// mounted.
Bundle::~Bundle() {
    if (contents) PHYSFS_unmount(contents->mounted.c_str());
}

static std::shared_ptr<const void> Made(const AssetKind& kind, const Bundle::Contents::Item* item) {
    if (!item) return nullptr;
    if (!item->asset) item->asset = kind.make(*item);
    return item->asset;
}

// More lenient than `Assets::Find`: even a path with a folder falls back to its last part, so
// "old/Fips" may find "pigs/Fips", and of several the first is taken without an error.
std::shared_ptr<const void> Bundle::Load(const std::type_info& type, std::string_view path) const {
    auto& kind = AssetKind::Of(type);
    auto* item = contents->Find(Contents::By::WholePath, kind.type, path);
    return Made(kind, item ? item : contents->Find(Contents::By::LastPart, kind.type, path));
}

std::vector<std::string> Bundle::Scenes() const {
    std::vector<std::string> names;
    for (auto& [scene, file] : contents->scenes) names.push_back(scene);
    return names;
}

std::optional<std::string> Bundle::SceneText(std::string_view wanted) const {
    for (auto& [scene, file] : contents->scenes)
        if (scene == wanted) return Assets::Read(file);
    return {};
}

// ---- all bundles

namespace Assets {

static std::vector<std::shared_ptr<Bundle>> bundles;
static std::string folderInUse;

void UseFolder(const std::string& folder) {
    folderInUse = folder;
    std::vector<std::filesystem::path> files;
    // With this, a folder that can't be opened gives an empty list and the warning below instead
    // of an exception.
    std::error_code unreadable;
    for (auto& entry : std::filesystem::directory_iterator(folder, unreadable)) {
        if (entry.path().extension() == ".zip" || std::filesystem::exists(entry.path() / "index.json"))
            files.push_back(entry);
    }
    if (files.empty()) LogWarning("There are no bundles in {}", folder);
    // Directories are listed in no certain order. Sorting fixes which bundle is searched first,
    // and so which wins when two have the same path.
    std::ranges::sort(files);
    for (auto& file : files) {
        try {
            Use(Bundle::Open(file.string()));
        } catch (const std::exception& error) {
            LogError("AssetBundle Load Error in Bundle '{}' ({}): {}", file.stem().string(), file.string(),
                     error.what());
        }
    }
}

const std::string& Folder() { return folderInUse; }
void Use(std::shared_ptr<Bundle> bundle) { bundles.push_back(std::move(bundle)); }
const std::vector<std::shared_ptr<Bundle>>& Bundles() { return bundles; }
// Drops only this list's hold: a bundle that somebody else still refers to stays mounted.
void CloseAll() { bundles.clear(); }

// Whole paths are tried in all bundles before last parts, so a full match in a late bundle beats a
// partial one in an early bundle. Last parts are then counted across all bundles, ignoring case:
// if "pigs/Fips" and "zoo/fips" exist, "fips" gives null.
std::shared_ptr<const void> Find(const std::type_info& type, std::string_view path) {
    auto& kind = AssetKind::Of(type);
    for (auto& bundle : bundles)
        if (auto* item = bundle->Index().Find(Bundle::Contents::By::WholePath, kind.type, path))
            return Made(kind, item);
    if (path.find('/') != path.npos) return nullptr;

    std::vector<const Bundle::Contents::Item*> named;
    for (auto& bundle : bundles) {
        auto& byLastPart = bundle->Index().byLastPart;
        if (auto found = byLastPart.find(kind.type + ':' + LowerCase(path)); found != byLastPart.end())
            named.insert(named.end(), found->second.begin(), found->second.end());
    }
    if (named.size() > 1) LogError("'{}' may be {} or {}: use the whole path", path, named[0]->name, named[1]->name);
    return named.size() == 1 ? Made(kind, named[0]) : nullptr;
}

std::optional<std::string> SceneText(std::string_view scene) {
    for (auto& bundle : bundles)
        if (auto text = bundle->SceneText(scene)) return text;
    return {};
}

std::string Read(const std::string& file) {
    auto* opened = PHYSFS_openRead(file.c_str());
    if (!opened) throw std::runtime_error("can't read " + file + ": " + PhysicsFsError());
    // PhysicsFS reports an unknown length as -1, which would turn into a huge size if it weren't
    // raised to 0.
    std::string bytes(size_t(std::max<PHYSFS_sint64>(0, PHYSFS_fileLength(opened))), 0);
    auto length = PHYSFS_readBytes(opened, bytes.data(), bytes.size());
    PHYSFS_close(opened);
    // A failed read gives -1 and a broken one fewer bytes; both differ from the size. The file is
    // closed before this, so throwing leaves no handle open.
    if (length != PHYSFS_sint64(bytes.size()))
        throw std::runtime_error("can't read all of " + file + ": " + PhysicsFsError());
    return bytes;
}

void Trim() {
    for (auto& bundle : bundles) {
        // A count of 1 means that the entry alone holds the asset. It is made anew at the next
        // lookup; entries without one count 0 and are passed over.
        for (auto& item : bundle->Index().items)
            if (item.asset.use_count() == 1) item.asset.reset();
    }
}

}  // namespace Assets
