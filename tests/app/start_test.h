#pragma once
#include "../backend/backend_test.h"
#include "engine/assets/assets.h"
#include "engine/storage/files.h"

/// The whole app from its first scene on, with the content that was made beside the tests.
struct StartTest : BackendTest {
    explicit StartTest(const std::string& edition = "math") : BackendTest(edition) {
        UseContent();
        REQUIRE_MESSAGE(SceneFile::HasScene("TxStartup"), "the content was not made");
    }

    void UseContent() { Assets::UseFolder(ProgramFolder() + "content"); }
    void Start() {
        Scenes::Load("TxStartup");
        Frame();
    }
    bool IsAtMenu() { return Scenes::ActiveName() == "ParentalInfoScene" || Scenes::ActiveName() == "TxMainMenu"; }
};
