#include "app/build_settings.h"
#include "app/scene_loader.h"
#include "backend/client.h"
#include "backend/subusers.h"
#include "engine/data/text.h"
#include "engine/input/script.h"
#include "engine/net/http.h"
#include "engine/storage/preferences.h"

// Steps for scripts against the local service:
//
//     account {"children": [{"name": "Mia", "gold": 100}]}
//                            the device begins with such an account ("PUT /test/account" in service/README.md); stands first
//     go Game_1_ZS1, Treasure
//                            the first child leaves the menu for these scenes
//     service {"path": "/prod_v5/user", "answer": "none"}
//                            how the service misbehaves from now on ("PUT /test/behaviour"); [] ends that

/// What the service answers to what a script wants of it.
static std::string Tell(const std::string& path, const std::string& body) {
    WebRequest request("PUT", VelmorSettings::instance()->webHost + path);
    request.body = body;
    request.Send();
    while (!request.IsDone()) Http::Poll(0.01);
    if (request.Status() != 200) throw std::runtime_error("the service refuses it: " + request.Text() + request.Failure());
    return request.Text();
}

static Scripts::Work BeginWithAccount(const std::string& account) {
    ParseJson(account);    // says now what makes no sense
    return [=]() -> std::string {
        auto made = ParseJson(Tell("/test/account", account));
        Preferences().Set("TarnukAPI_DeviceToken", boost::json::serialize(made.at("deviceToken")));
        return "";
    };
}

static Scripts::Work LetServiceMisbehave(const std::string& behaviour) {
    ParseJson(behaviour);
    return [=]() -> std::string {
        Tell("/test/behaviour", behaviour);
        return "";
    };
}

static Scripts::Work GoThrough(const std::string& words) {
    std::vector<std::string> scenes = Split(words, ',');
    for (std::string& scene : scenes) scene = Trim(scene);
    return [=, isOnItsWay = false]() mutable -> std::string {
        bool isAtMenu = Scenes::ActiveName() == "TxMainMenu";
        if (!isOnItsWay && !isAtMenu) return "the menu isn't there";
        auto& loader = TxSceneLoader::instance();    // the start scene has brought it by now
        if (loader.IsInTransition()) return "the scene is still to come";
        if (isOnItsWay) return "";
        TarnukAPI::Instance().Subusers->SelectActive(0);
        loader.PopulateScenes(scenes);
        loader.SceneEnded();
        isOnItsWay = true;
        return "the scene is still to come";
    };
}

[[maybe_unused]] static const bool taught =
    (Scripts::Teach("account", BeginWithAccount), Scripts::Teach("service", LetServiceMisbehave), Scripts::Teach("go", GoThrough), true);
