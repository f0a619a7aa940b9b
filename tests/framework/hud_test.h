#pragma once
#include "../engine/interface/touch_test.h"
#include "app/texts/texts.h"
#include "engine/assets/assets.h"
#include "engine/storage/files.h"
#include "framework/hud/ui_control.h"

/// The scene "Game" with the HUD and the app's own content, on a screen of 1280 × 720 pixels. Speaks German.
struct HudTest : TouchTest {
    explicit HudTest(const std::string& objects = "") : TouchTest(R"({ "objects": [] })") {
        Assets::UseFolder(ProgramFolder() + "content");
        LocManTextManager::instance().currentLanguageIndex = 1;
        Load("Game", R"({ "cameras": [ { "name": "Main Camera", "at": [600, 450, -1000], "height": 900 } ],
                          "objects": [ )" +
                         objects + R"( { "template": "UI_CONTROL" } ] })");
        Frame();
    }
    UIControl& Hud() { return Find<UIControl>("UI_CONTROL"); }
    bool IsShown(std::string_view name) { return Scenes::Find(name) != nullptr; }
};
