/*
 * Runs the autopilot over a handful of small scenes and reads the list of results that it leaves.
 * The scenes are registered first, then the app opens, the bundles and the autopilot's own object
 * are loaded, and the client gets its product and children before the run starts. A listener on
 * scene loading records the order of play, which is checked together with the number of errors and
 * the newest entries.
 */
#include "../app/app_test.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "devtools/autopilot.h"
#include "devtools/autopilot_result.h"
#include "engine/data/text.h"
#include "engine/drawing/text.h"
#include "engine/storage/files.h"

namespace {

/// Goes wrong at its start.
class Broken : public Component {
    void Started() override { LogError("no {cards}"); }
    SCENE_VALUES(Broken, Component)
};

}  // namespace
COMPONENT(Broken)

TEST_CASE("a trial run gets through scenes that are broken or never end, and tells of them") {
    AppTest test;
    for (const char* scene : {"TxMainMenu", "TransitionScene"}) test.Scene("system", scene);
    test.Scene("ravolin", "Game_2_ZS3", R"({ "objects": [ { "name": "game", "Broken": {} } ] })");
    test.Scene("ravolin", "Game_3_MVA");
    test.Scene("ravolin", "Treasure", R"({ "objects": [ { "name": "stuck", "Player": {} } ] })");
    test.Scene("sipuna", "m4g01");
    test.Scene("reward", "BadgeBook");
    test.Open();
    for (const char* made : {"develop", "resourcestx"})
        Assets::Use(Bundle::Open(ProgramFolder() + ("content/" + std::string(made))));
    test.Load("start", R"({ "objects": [ { "template": "Autopilot", "TxAutopilot": {
        "excludedScenes": ["TxMainMenu", "TransitionScene", "Treasure"] } } ] })");  // only the first treasure goes
    TarnukAPI& client = TarnukAPI::Instance();
    client.Product = TarnukAPI::TxProduct::Ravolin;
    client.Subusers = &MakeObject("account").Add<Subusers>();

    std::string played;
    TxAutopilot& autopilot = TxAutopilot::instance();
    Scenes::Loaded.Add(&autopilot, [&](auto& scene) { played += scene + " "; });
    autopilot.autoPlaySpeed = 50;
    autopilot.StartAutopilot();
    test.Until([&] { return !autopilot.IsRunning(); });
    CHECK(Replace(played, "TransitionScene ", "") == "Game_2_ZS3 Game_3_MVA Treasure BadgeBook TxMainMenu ");
    // One is the message that Broken logs in Game_2_ZS3, the other the forced end of Treasure.
    CHECK(autopilot.Errors() == 2);

    auto& result = autopilot.Need<TxAutopilotResult>();
    // Looked up anew at each call, as the checks follow a change of selection.
    auto newest = [&] { return test.Find("entries").Child("content")->Child(0); };
    // The braces have to come through unchanged: a logged message is not a format pattern.
    CHECK(newest()->Child("words")->Need<Text>().PlainWords() == "[Error] (0s): no {cards}");
    CHECK(newest()->Child("picture")->IsShown());
    result.SceneSelect("Treasure");
    CHECK(newest()->Child("words")->Need<Text>().PlainWords() ==
          "[Error] (901s): Treasure forcefully ended via FailSafe");
    result.ShowResult({});
    CHECK(newest()->Child("words")->Need<Text>().PlainWords() == "No errors.");
}
