#pragma once
#include "app/resources/asset_bundle.h"
#include <vector>

/// Everything that is loaded by name while the app runs: sounds, pictures, texts, in the child's language where there
/// is one.
struct TxResource {
    /// "tx/sfx/hello", else "tx/sfx/hello_de" in German, else "tx/sfx/hello_en". A missing one is logged as an error.
    template <class Asset>
    static std::shared_ptr<const Asset> Load(const std::string& name, bool noLanguageSuffix = false) {
        auto asset = Find<Asset>(name);
        if (!asset) ReportMissing(name, typeid(Asset), noLanguageSuffix);
        return asset;
    }
    /// The same where none is a normal answer: series that are counted up to their first gap, sounds that few things
    /// have.
    template <class Asset> static std::shared_ptr<const Asset> Find(const std::string& name) {
        for (const std::string& each : NamesOf(name))
            if (auto asset = TxAssetBundle::LoadResource<Asset>(each)) return asset;
        return nullptr;
    }

    enum SipunaSoundType { ambient, gametutorial, items, laute, vokale, zahlen, dummyitems, senctences };
    /// A sound of the reading edition: `LoadSipunaSfx(TxResource::items, "hut")` is "txs/sfx/items/item_hut".
    static std::shared_ptr<const SoundClip> LoadSipunaSfx(SipunaSoundType soundType, const std::string& fileName);

    // ---- pictures that lie as plain files in the content's folder `files`: "tx/badges/7" or "tx/badges/7.png"
    static std::shared_ptr<const Picture> GetSpriteFromImageInStreamingAssets(const std::string& path);
    static std::shared_ptr<const Picture> LoadSipunaItemSprite(const std::string& itemName);
    static std::shared_ptr<const Picture> LoadBadgeIconFromSA(const std::string& badgeName);
    static std::shared_ptr<const Picture> LoadBadgeCardFromSA(const std::string& badgeName);
    /// How the file goes on: ".png" for "tx/badges/7"; empty when there is none.
    static std::string EndingOf(const std::string& path);

    /// The animal that the child has chosen.
    static std::shared_ptr<const Picture> LoadCurrentUserIconSprite();
    static std::shared_ptr<const Picture> LoadUserIconSprite(int index);

private:
    static std::vector<std::string> NamesOf(const std::string& name);
    static void ReportMissing(const std::string& name, const std::type_info& kind, bool noLanguageSuffix);
};
