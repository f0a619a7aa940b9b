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
        std::shared_ptr<const Asset> asset;
        instance().AskBundle(path, [&](const Bundle& bundle) { asset = bundle.Load<Asset>(path); });
        return asset;
    }

    std::shared_ptr<Bundle> abSystem, abReward, abCutscene, abRavolin, abSipuna, abDevelop;
    std::shared_ptr<Bundle> abResourcesTx, abResourcesTxr, abResourcesTxs;  // none when it is missing

private:
    void Began() override;
    void AskBundle(std::string_view path, const std::function<void(const Bundle&)>& question) const;

    std::map<std::string, std::shared_ptr<Bundle>> map;  // by scene

    SCENE_VALUES(TxAssetBundle, Component)
};
