/*
 * Reads the build settings on first use or when Use names a file, and derives the running edition
 * from them. instance gives null where nothing could be read, and gameModule then answers None
 * unless an edition was set by hand. Such an edition goes before that of the settings until the
 * next Use.
 */
#include "app/settings/build_settings.h"
#include "engine/app.h"
#include "engine/data/json.h"
#include "engine/log.h"
#include "engine/net/http.h"
#include "engine/storage/files.h"

using GameModule = VelmorSettings::GameModule;

COMPONENT(TxModuleDependentActivate)

static std::optional<VelmorSettings> settings;
// Also true after a failed read, so instance doesn't try the file again at each call.
static bool haveLooked = false;
static std::optional<GameModule> runningEdition;

static std::optional<VelmorSettings> ReadSettings(const std::string& file) {
    if (file.empty()) return {};
    try {
        auto read = FromJson<VelmorSettings>(ReadFile(file).value_or(""));
        if (!read) LogError("There are no build settings in {}", file);
        return read;
    } catch (const std::runtime_error& error) {
        LogError("The build settings in {} can't be read: {}", file, error.what());
        return {};
    }
}

const VelmorSettings* VelmorSettings::instance() {
    if (!haveLooked) Use(App::Started().settings);
    return settings ? &*settings : nullptr;
}

void VelmorSettings::Use(const std::string& file) {
    haveLooked = true;
    settings = ReadSettings(file);
    runningEdition.reset();
    Http::TrustAlso(settings ? settings->trustedCertificate : "");
}

std::string VelmorSettings::GetStoreUrl() {
    bool isMath = TxGameModuleManager::gameModule() == GameModule::Ravolin;
    return std::string("market://details?id=") + (isMath ? "app.training.math" : "app.training.reading");
}

GameModule TxGameModuleManager::gameModule() {
    // Nothing is kept while there are no settings, so a later call looks again.
    if (!runningEdition)
        if (auto* build = VelmorSettings::instance()) runningEdition = build->gameModule;
    return runningEdition.value_or(GameModule::None);
}
void TxGameModuleManager::gameModule(GameModule edition) {
    // Left to a later call, that first look would run Use and reset the edition set here.
    VelmorSettings::instance();  // the first look at them sets it, too
    runningEdition = edition;
}

std::string TxGameModuleManager::Name() { return gameModule() == GameModule::Sipuna ? "Sipuna" : "Ravolin"; }
std::string TxGameModuleManager::gameModulePrefix() { return gameModule() == GameModule::Ravolin ? "txr" : "txs"; }
