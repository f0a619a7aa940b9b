#pragma once
#include "app/services.h"
#include "engine/assets/assets.h"
#include <map>

/// The nine content bundles, and which of them holds which scene.
class TxAssetBundle : public TxSingleton<TxAssetBundle> {
public:
    static constexpr ServicePolicy policy{.second = ServicePolicy::ItGoes};

    /// Asks for a scene, which comes in the next frame. An unknown one is logged, and the running scene goes on.
    static void LoadScene(const std::string& name);

    /// An asset of the bundle that the path's beginning selects ("txr/", "txs/", otherwise the shared one), or none.
    /// Usually `TxResource::Load` is meant, which also looks for one in the child's language.
    template <class Asset> static std::shared_ptr<const Asset> LoadResource(std::string_view path) {
        const Bundle* bundle = instance().BundleFor(path);
        return bundle ? bundle->Load<Asset>(path) : nullptr;
    }

    static bool assetBundlesFinishedLoaded() { return IfThere(); }

    std::shared_ptr<Bundle> abSystem, abReward, abCutscene, abRavolin, abSipuna, abDevelop;
    std::shared_ptr<Bundle> abResourcesTx, abResourcesTxr, abResourcesTxs;

private:
    void Began() override;
    const Bundle* BundleFor(std::string_view path) const;

    std::map<std::string, std::shared_ptr<Bundle>, std::less<>> map;    // by scene

    SCENE_VALUES(TxAssetBundle, Component)
};
