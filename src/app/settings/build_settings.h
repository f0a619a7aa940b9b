#pragma once
#include "app/settings/version.h"
#include "engine/scene/component.h"
#include <string>
#include <vector>

/// What is said of a build: edition, version, and the addresses and keys of the services it talks to. It comes from the
/// file that `--settings` names; `service/README.md` tells what each member is for.
struct VelmorSettings {
    enum class GameModule { None, Ravolin, Sipuna, SipunaScreenerPilot };  // Ravolin is math, Sipuna reading

    /// Read on first use; none without a file that can be read.
    static const VelmorSettings* instance();
    /// Reads them from another file from now on.
    static void Use(const std::string& file);

    const TxSemanticVersion& version() const { return _version; }
    /// The app's page in the store.
    static std::string GetStoreUrl();
    static bool IsDebugBuild() { return instance() && instance()->isDebugBuild; }

    TxSemanticVersion _version;
    std::string gitHash, buildDate;
    GameModule gameModule = GameModule::None;
    bool isDebugBuild = false;
    bool madeUpNorms = false;  // the backend compares test results with invented values: parents must be told

    std::string backendHost, backendApiKey, backendScope, qrLoginKey, trustedCertificate;
    std::string fileServerAddress, fileStorageAddress, onlineCheckWord;
    std::string pdfServiceAddress;
    std::string trackingAddress, trackingApiKey;
    std::vector<std::string> staffDomains;

    struct QuickLogin {
        std::string label, link;
    };
    std::string accessCode;
    std::vector<QuickLogin> quickLogins;

    std::string helpdeskHost, helpdeskEmail, helpdeskToken;
    std::string webHost, helpAddress, emailArticleAddress;
    std::string storeReviewEmail;
};
BOOST_DESCRIBE_ENUM(VelmorSettings::GameModule, None, Ravolin, Sipuna, SipunaScreenerPilot)
BOOST_DESCRIBE_STRUCT(VelmorSettings::QuickLogin, (), (label, link))
BOOST_DESCRIBE_STRUCT(VelmorSettings, (),
                      (_version, gitHash, buildDate, gameModule, isDebugBuild, madeUpNorms, backendHost, backendApiKey,
                       backendScope, qrLoginKey, trustedCertificate, fileServerAddress, fileStorageAddress,
                       onlineCheckWord, pdfServiceAddress, trackingAddress, trackingApiKey, staffDomains, accessCode,
                       quickLogins, helpdeskHost, helpdeskEmail, helpdeskToken, webHost, helpAddress,
                       emailArticleAddress, storeReviewEmail))

/// Which edition runs.
struct TxGameModuleManager {
    static VelmorSettings::GameModule gameModule();
    static void gameModule(VelmorSettings::GameModule edition);
    static std::string Name();              // as parents and children read it
    static std::string gameModulePrefix();  // "txr" for math, otherwise "txs"
};

/// Its object is there in one edition only.
class TxModuleDependentActivate : public Component {
    void Created() override { object().Show(TxGameModuleManager::gameModule() == gameModule); }

    VelmorSettings::GameModule gameModule = VelmorSettings::GameModule::None;

    SCENE_VALUES(TxModuleDependentActivate, Component, gameModule)
};
