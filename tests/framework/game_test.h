#pragma once
#include "../backend/backend_test.h"
#include "app/scenes/scene_loader.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "engine/assets/assets.h"
#include "engine/data/text.h"
#include "engine/input/script.h"
#include "engine/interface/widgets.h"
#include "engine/storage/files.h"
#include "flow/game_manager.h"

/// What "12", "3 + 2" or "9 - 4" gives.
inline int Value(const std::string& text) {
    auto parts = Split(text, ' ');
    int first = std::stoi(parts[0]);
    if (parts.size() == 1) return first;
    return parts[1] == "+" ? first + std::stoi(parts[2]) : first - std::stoi(parts[2]);
}

/// A child, signed in to a service of its own, that plays games with the app's content. Speaks German.
///
///     GameTest child;
///     child.Open("Game_1_ZS1");          the scene of the content, or one of a few objects with the HUD
///     child.Play(80);                    right in 80 of 100 tasks
///     CHECK(child.Stored().at("gold") == 32);
struct GameTest : BackendTest {
    explicit GameTest(TarnukAPI::TxProduct edition = TarnukAPI::TxProduct::Ravolin)
        : BackendTest(edition == TarnukAPI::TxProduct::Ravolin ? "math" : "reading") {
        Assets::UseFolder(ProgramFolder() + "content");
        LocManTextManager::instance().currentLanguageIndex = 1;
        client().Product = edition;
        account = SignIn(R"({ "children": [ { "name": "Mia" } ] })");
        REQUIRE(Wait(TarnukApiExtensions::LoadSubusersAndAllData()));
        client().Subusers->SelectActive(0);
    }

    void Open(const std::string& scene) {
        WaitForMenu();
        client().Subusers->SelectActive(0);
        Scenes::Load(scene);
        Until([&] { return Scenes::ActiveName() == scene; });
        log.clear();
        Frame(2);
    }
    void Open(const std::string& scene, const std::string& objects) {
        WaitForMenu();
        Load(scene, R"({ "cameras": [ { "name": "Main Camera", "at": [600, 450, -1000], "height": 900 } ], "objects": [
            { "template": "UI_CONTROL" }, { "template": "TutorialBox", "active": false }, )" +
                        objects + "] }");
    }
    /// From the game before.
    void WaitForMenu() {
        Until([] { return !TxSceneLoader::instance().IsInTransition(); });
    }
    void Press(const std::string& button) {
        Until([&] { return Scenes::Find(button); });
        Scenes::Find(button)->Need<Button>().Click();
    }
    /// To the end of the scene. Gives the rows that it wrote, the names of the columns first.
    std::vector<MixedRow> Play(int percent) {
        std::vector<MixedRow> rows;
        Scripts::Begin("play " + std::to_string(percent));
        for (; Scripts::IsRunning(); Frame())
            if (Rows().size() > rows.size()) rows = Rows();
        return rows;
    }

    Subuser& Child() { return *Subusers::ActiveChild(); }
    const std::vector<MixedRow>& Rows() { return TxGameManager::instance().txDataSave.currentGameDataBuffer; }
    /// A row's cells, for a look at all of them: "Android … 1 7 True". Dates are left out.
    std::string Row(int number) {
        std::string text;
        for (const MixedValue& value : Rows().at(number))
            if (!value.Is<DateTime>()) text += (text.empty() ? "" : " ") + value.Text();
        return text;
    }
    /// How often the running game has told the coaching of that mistake.
    int Mistakes(const std::string& trigger) {
        int count = 0;
        for (const std::string& line : Lines(log)) count += line == "Got trigger: " + trigger;
        return count;
    }
    /// What the service has of the child now.
    boost::json::value Stored() {
        Until([&] { return !client().Subusers->HasQueue(); });
        Run(1);
        return BackendTest::Stored(account, 0);
    }

    boost::json::value account;
};
