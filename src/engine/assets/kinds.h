#pragma once
#include "engine/assets/assets.h"
#include <array>

/// One line of a bundle's index.
struct AssetEntry {
    std::string type, name, file;  // the file as `Assets::Read` takes it
    Vec2 size;
    std::array<float, 4> border{};
    float length = 0;

    /// The last part of the path, language ending included.
    std::string OwnName() const { return name.substr(name.rfind('/') + 1); }
};

/// How an asset is made of its entry; stands once for each kind, beside its code:
///
///     static AssetKind texts(typeid(TextAsset), "text", [](const AssetEntry& entry) { … });
struct AssetKind {
    using Make = std::shared_ptr<const void> (*)(const AssetEntry& entry);

    AssetKind(const std::type_info& kind, std::string type, Make make);
    static const AssetKind& Of(const std::type_info& kind);

    std::string type;  // as the index names it
    Make make;
};
