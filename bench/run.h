#pragma once
#include "engine/app.h"
#include "engine/assets/assets.h"
#include "engine/clock.h"
#include "engine/scene/scene_file.h"
#include "engine/scene/scenes.h"
#include "engine/storage/files.h"

/// A run with the simulated clock, from the first frame of its scene on. With a window, changes are drawn into memory.
struct Run {
    static std::string Content() { return ProgramFolder() + "content"; }

    Run(const std::string& scene, const std::string& text = {}, bool hasWindow = false) {
        if (!text.empty()) SceneFile::GiveScene(scene, text);
        Clock::Simulate(Clock::Now());
        App::Begin({.scene = scene, .content = Content(), .headless = !hasWindow});
        App::Frame();
        App::Frame();
    }
    ~Run() { App::End(); }
};

/// Adds a benchmark "scene/NAME" for each scene of the content.
void FindScenes();
/// The one that holds most memory at its beginning.
std::string HeaviestScene();
