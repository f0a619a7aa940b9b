/*
 * Two helpers for looking at scenes and animations. One stays alive across scenes, moves on from
 * its own scene after a short wait and logs each loaded scene with the name that would follow. The
 * other plays a dragon clip for a key that goes down.
 */
#include "story/workshop.h"
#include "engine/app.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include "flow/game_manager.h"

COMPONENT(CS_Spooler)
COMPONENT(grumlo_anim)

void CS_Spooler::Enabled() { Scenes::Loaded.Add(this, &CS_Spooler::SceneLoaded); }
void CS_Spooler::Disabled() { Scenes::Loaded.Remove(this, &CS_Spooler::SceneLoaded); }

void CS_Spooler::Started() {
    object().KeepAcrossScenes();
    // What follows the first '?' of the launch link takes the place of the computed name until the
    // timer below clears it.
    size_t question = App::LaunchLink().find('?');
    if (question != std::string::npos) urlGame = App::LaunchLink().substr(question + 1);
    After(2, [this] {
        urlGame.clear();
        TxGameManager::EndScene();
    });
}

std::string CS_Spooler::GetNextCutsceneName() const {
    const std::string& scene = Scenes::ActiveName();
    if (!urlGame.empty()) return urlGame;
    if (scene == "CS_Spooler") return "CS_01_IN";
    if (scene.find("_In") != scene.npos) return Replace(scene, "_In", "_Out");
    // Characters 3 and 4 are the day: "CS_03_Out" leads to "CS_04_In". A name too short or without
    // a number there gives an empty string.
    auto day = scene.size() >= 5 ? ReadInt(scene.substr(3, 2)) : std::nullopt;
    return day ? "CS_" + TwoDigits(*day + 1) + "_In" : "";
}

void CS_Spooler::SceneLoaded(const std::string& scene) {
    Log("Current level: {}    Next: {}", scene, GetNextCutsceneName());
    Log("Next name: {}", GetNextCutsceneName());
}

void grumlo_anim::EveryFrame() {
    constexpr struct { Key key; const char* clip; bool softly; } clips[] = {
        {Key::W, "dragon_sleep_idle", false},  {Key::Q, "dragon_sleep_amulett_idle", false},
        {Key::E, "dragon_angry_idle", true},   {Key::L, "dragon_fly_talk", true},
        {Key::K, "dragon_fly_idle", true},     {Key::P, "dragon_angry_scream2", true},
        {Key::O, "dragon_angry_scream", true}, {Key::I, "dragon_normal_idle", true},
        {Key::U, "dragon_angry_idle2", true},  {Key::Z, "dragon_angry_talk", true},
        {Key::T, "dragon_bow", true},          {Key::R, "dragon_bow_idle", true},
        {Key::J, "dragon_weak_idle", true},    {Key::H, "dragon_weak_talk", true},
    };
    for (auto& [key, clip, softly] : clips) {
        // Held keys do not start their clip again, as only the frame of the press counts.
        if (!Input::WentDown(key)) continue;
        if (softly) grumlo_Anim_Data->Fade(clip);
        else grumlo_Anim_Data->Play(clip);
    }
}
