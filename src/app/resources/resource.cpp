/*
 * Turns short names into full asset paths and loads them. Sounds and user icons go through Load,
 * which tries the names from NamesOf one after another in the bundles; item and badge pictures
 * come from plain files through GetSpriteFromImageInStreamingAssets. Either way a failed load is
 * logged and gives null.
 */
#include "app/resources/resource.h"
#include "app/neighbours.h"
#include "app/texts/texts.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include <filesystem>

// Find takes the first of these that loads, so an asset without a suffix hides its translations.
std::vector<std::string> TxResource::NamesOf(const std::string& name) {
    auto& texts = LocManTextManager::instance();
    return {name, name + "_" + LowerCase(texts.GetCurrentLanguagePrefix()),
            name + "_" + texts.fallbackLanguageShortPrefix()};
}

void TxResource::ReportMissing(const std::string& name, const std::type_info& kind, bool noLanguageSuffix) {
    LogError("RESOURCE UNAVAILABLE: {}({} / {})", name, ReadableName(kind), FlagText(noLanguageSuffix));
}

std::shared_ptr<const SoundClip> TxResource::LoadSipunaSfx(SipunaSoundType soundType, const std::string& fileName) {
    struct Place {
        const char *folder, *prefix;  // the prefix only where the name doesn't have it yet
    };
    static constexpr Place places[] = {
        {"ambient/", ""},      {"games/", ""},       {"items/", "item_"},       {"laute/", "laut_"},
        {"vokale/", "vokal_"}, {"zahlen/lega_", ""}, {"items/dummy/", "item_"}, {"sentences/", "sentence_"}};
    // soundType is the index, so the places must stand in the order of SipunaSoundType: zahlen is
    // 5 and gives "txs/sfx/zahlen/lega_" before the file name.
    auto& [folder, prefix] = places[soundType];
    // An empty prefix is found in every name, so nothing is added for it; "item_hut" stays as it
    // is, while "hut" becomes "item_hut".
    bool hasPrefix = fileName.find(prefix) != fileName.npos;
    return Load<SoundClip>(std::string("txs/sfx/") + folder + (hasPrefix ? "" : prefix) + fileName);
}

// ---- pictures

std::shared_ptr<const Picture> TxResource::GetSpriteFromImageInStreamingAssets(const std::string& path) {
    Assets::Trim();
    // Only the check of the ending ignores case; the file is opened with the path as it was given.
    std::string lower = LowerCase(path), file = Assets::Folder() + "/files/" + path;
    if (!lower.ends_with(".png") && !lower.ends_with(".jpg")) file += ".png";
    try {
        return Assets::PictureFromFile(file, path.find("txs/gfx/items/item_") != path.npos ? 1 : 100);
    } catch (const std::exception&) {
        LogError("StreamingAssets file missing:\n{}", path);
        return nullptr;
    }
}

std::string TxResource::EndingOf(const std::string& path) {
    std::filesystem::path file = Assets::Folder() + "/files/" + path;
    // The dot keeps "tx/badges/7" from matching "70.png": only names that begin with "7." count.
    std::string beginning = LowerCase(file.filename().string()) + ".";
    std::error_code noFolder;
    // With the error code, a missing folder gives an empty loop instead of an exception.
    for (auto& entry : std::filesystem::directory_iterator(file.parent_path(), noFolder)) {
        bool isIt = LowerCase(entry.path().filename().string()).starts_with(beginning);
        if (isIt && entry.path().extension() != ".txt") return entry.path().extension();
    }
    return "";
}

std::shared_ptr<const Picture> TxResource::LoadSipunaItemSprite(const std::string& itemName) {
    bool hasPrefix = itemName.find("item_") != itemName.npos;
    return GetSpriteFromImageInStreamingAssets("txs/gfx/items/" + std::string(hasPrefix ? "" : "item_") + itemName);
}
std::shared_ptr<const Picture> TxResource::LoadBadgeIconFromSA(const std::string& badgeName) {
    return GetSpriteFromImageInStreamingAssets("tx/badges/icons/" + badgeName);
}
std::shared_ptr<const Picture> TxResource::LoadBadgeCardFromSA(const std::string& badgeName) {
    return GetSpriteFromImageInStreamingAssets("tx/badges/" + badgeName);
}

std::shared_ptr<const Picture> TxResource::LoadCurrentUserIconSprite() {
    return LoadUserIconSprite(neighbours.childIcon().value_or(1));
}
std::shared_ptr<const Picture> TxResource::LoadUserIconSprite(int index) {
    // Load has already logged the missing icon when icon_none is tried.
    auto picture = Load<Picture>("tx/gfx/usericons/icon_" + TwoDigits(index));
    return picture ? picture : Load<Picture>("tx/gfx/usericons/icon_none");
}
