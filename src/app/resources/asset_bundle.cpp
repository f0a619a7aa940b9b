/*
 * Assigns the opened content bundles to their fields and builds the map from scene names to
 * bundles. `Began` must have filled both before scenes or assets are asked for. `LoadScene` looks
 * a name up there and either loads the scene or logs which part was missing. `AskBundle` picks a
 * bundle by the path's beginning and lets a callback read from it.
 */
#include "app/resources/asset_bundle.h"
#include "app/settings/build_settings.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/scene/scene_file.h"

COMPONENT(TxAssetBundle)

namespace {

struct BundleEntry {
    const char *field, *name;
    // A pointer to the member, through which one loop can fill all the bundle fields.
    std::shared_ptr<Bundle> TxAssetBundle::*bundle;
    const char* scenes;  // known even without the bundle, beside whatever it holds; "m2g01-06" is m2g01 to m2g06
};
// A scene named by two entries ends up with the later one, as each entry overwrites the map.
constexpr BundleEntry bundles[] = {
    {"abSystem", "system", &TxAssetBundle::abSystem,
     "ParentalInfoScene,TxMainMenu,TxDevMenu,TherapistMenu,TransitionScene,CS_Credits,CS_Credits_En,Coaching Testscene,"
     "TxPanelCutscenes,TxCutsceneSelector"},
    {"abReward", "reward", &TxAssetBundle::abReward, "BadgeBook,CoinGame"},
    {"abCutscene", "cutscenes", &TxAssetBundle::abCutscene, "CS_KidCreate,CS_01-30_In,CS_01-30_Out"},
    {"abSipuna", "sipuna", &TxAssetBundle::abSipuna,
     "m1g01-05,m1g07,m1g09,m1g11-12,m2g01-06,m3g01-07,m4g01-08,m4g12-13,m4g15,m4g18-19,lega_treasure,"
     "Test 00 Instruktionen,Test 01 Reaktionskontrolle,Test 02 Silbenzaehlen,Test 03 Lautidentifikation,"
     "Test 04 Vokallaengen,Test 05 PGK,Test 06 Wortlesen,Test 08 Rechtschreiben,TXS_Testend"},
    {"abRavolin", "ravolin", &TxAssetBundle::abRavolin,
     "Game_1_ZS1,Game_2_ZS3,Game_3_MVA,Game_4_COR,Game_5_NB1,Game_6_NB2,Game_7_MVE,Game_8_BLI,Game_9_ZFR,Game_10_TGE,"
     "Game_11_FME,Game_12-17,Game_18_FME2,Game_19-24,Game_26,Game_28,Treasure,Instructions,Test_FZ,Test_MS,Test_MV,"
     "Test_RE,Test_RZ,Test_ZA,Test_ZS,Test_ZT,Test_ZV,End,Lerntest2"},
    {"abResourcesTx", "resourcestx", &TxAssetBundle::abResourcesTx, ""},
    {"abResourcesTxr", "resourcestxr", &TxAssetBundle::abResourcesTxr, ""},
    {"abResourcesTxs", "resourcestxs", &TxAssetBundle::abResourcesTxs, ""},
    {"abDevelop", "develop", &TxAssetBundle::abDevelop, ""},
};

/// One name, or all that a name like "CS_01-30_In" stands for.
std::vector<std::string> ScenesNamed(const std::string& name) {
    // A dash marks a range and needs two digits on either side. In "CS_01-30_In" it stands at
    // index 5, which leaves "CS_" before the numbers and "_In" behind them.
    size_t dash = name.find('-');
    if (dash == name.npos) return {name};
    std::string before = name.substr(0, dash - 2), behind = name.substr(dash + 3);
    std::vector<std::string> names;
    // `stoi` stops at the first character that is no digit: "01-30_In" gives 1 and "30_In" gives
    // 30, so the names run from "CS_01_In" to "CS_30_In", both ends included.
    for (int number = std::stoi(name.substr(dash - 2)); number <= std::stoi(name.substr(dash + 1)); number++)
        names.push_back(before + TwoDigits(number) + behind);
    return names;
}

}  // namespace

/// The engine has opened what it found; here it gets its place.
void TxAssetBundle::Began() {
    std::string status = "Asset Bundles:";
    for (const BundleEntry& entry : bundles) {
        // A reference to the field itself, so the assignment below fills it. It stays null if no
        // opened bundle has the entry's name.
        auto& bundle = this->*entry.bundle;
        for (auto& opened : Assets::Bundles())
            if (opened->Name() == entry.name) bundle = opened;
        status += fmt::format("\n{} = {}", entry.field, bundle ? "ok" : "null");
        // The listed scenes are entered even with a null bundle. That lets `LoadScene` tell a
        // scene whose bundle is absent from a name nobody knows.
        for (const std::string& name : Split(entry.scenes, ',', EmptyParts::Drop))
            for (const std::string& scene : ScenesNamed(name)) map[scene] = bundle;
        // The bundle's own list adds scenes that the table doesn't name.
        if (bundle)
            for (const std::string& scene : bundle->Scenes()) map[scene] = bundle;
    }
    map[""] = abDevelop;
    if (!Assets::Bundles().empty()) Log(status);
    Log("UnloadUnusedAssetsRegularly Started!");
    Repeat(30, 30, Assets::Trim);
}

void TxAssetBundle::LoadScene(const std::string& name) {
    const auto& map = instance().map;
    auto found = map.find(name);
    // "TxStartup" counts as known without a map entry, so `found` may still be the end and is
    // checked before each use below.
    bool isKnown = name == "TxStartup" || found != map.end();  // the first scene belongs to the app itself
    // Being known is not enough: the scene's file must be there too, or one of the errors below is
    // logged and nothing is loaded.
    if (isKnown && SceneFile::HasScene(name)) {
        if (VelmorSettings::IsDebugBuild() && found != map.end() && found->second)
            Log("Found scene({}) in AB({})", name, found->second->Name());
        return Scenes::Load(name);
    }
    if (!isKnown) LogError("Scene ({}) not found in asset bundle map", name);
    else if (found == map.end() || !found->second) LogError("Scene ({}) found in map but asset bundle is NULL", name);
    else {
        // Here the bundle is there but the scene's file is not, so the log lists what the bundle
        // does hold.
        Log("ALL SCENEPATHS:\n{}", Join(found->second->Scenes(), "\n"));
        LogError("Scene ({}) missing in bundle({})", name, found->second->Name());
    }
}

// Returns nothing itself: `question` has to keep what it finds. It isn't called when there is no
// bundle to ask.
void TxAssetBundle::AskBundle(std::string_view path, const std::function<void(const Bundle&)>& question) const {
    const Bundle* bundle = path.starts_with("txr/")   ? abResourcesTxr.get()
                           : path.starts_with("txs/") ? abResourcesTxs.get()
                                                      : nullptr;
    // Other paths use the shared bundle, and so does a "txr/" or "txs/" path whose own bundle is
    // absent. The path is passed over whole, with its prefix.
    if (!bundle) bundle = abResourcesTx.get();
    if (!bundle) return;
    if (VelmorSettings::IsDebugBuild())
        Log("Loading Resource from AB({}): {} (filename: {})", bundle->Name(), path, path.substr(path.rfind('/') + 1));
    // An exception from the callback is logged and ends here, so the caller goes on with whatever
    // the callback had stored by then.
    try {
        question(*bundle);
    } catch (const std::exception& error) {
        LogError("Loading Resource from AB({}) failed! Error:\n{}", bundle->Name(), error.what());
    }
}
