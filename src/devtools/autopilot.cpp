/*
 * Plays the app's scenes one after another without a child, gathers their results and errors, and
 * shows them at the end. `StartAutopilot` queues the scenes; from then on each loaded scene drives
 * the run through `SceneLoaded`, which either plays it or, when it isn't queued, ends the run.
 * Meanwhile `KeepWatch` sets the speed in each frame and takes the pictures that errors have asked
 * for. The script step at the end starts a run from the menu and fails if errors were logged.
 */
#include "devtools/autopilot.h"
#include "app/resources/asset_bundle.h"
#include "app/scenes/scene_loader.h"
#include "app/utility.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "devtools/autopilot_result.h"
#include "engine/data/numbers.h"
#include "engine/drawing/screen.h"
#include "engine/input/script.h"
#include "flow/game_catalogue.h"
#include "flow/game_manager.h"
#include "flow/story_manager.h"
#include <algorithm>

COMPONENT(TxAutopilot)

/// Hears of every error, and hands on whatever comes.
struct TxAutopilot::ErrorLog : LogHandler {
    explicit ErrorLog(TxAutopilot& autopilot) : autopilot(autopilot) { Install(); }

    void LogFormat(LogKind kind, std::string_view context, const std::string& text) override {
        if (kind == LogKind::Error) autopilot.AddError("Error", context, text);
        LogHandler::LogFormat(kind, context, text);
    }
    void LogException(const std::string& message, const std::string& stack, std::string_view context) override {
        autopilot.AddError("Exception", context, message + "\n" + stack);
        LogHandler::LogException(message, stack, context);
    }

    TxAutopilot& autopilot;
};

void TxAutopilot::Began() {
    Scenes::Loaded.Add(this, &TxAutopilot::SceneLoaded);
    // Needs no `this`: `AddLogData` looks for the autopilot itself, and drops what is reported
    // outside a run.
    Player::Reported.Add(this, [](const std::string& scene, const std::string& result) { AddLogData(scene, result); });
}

// ---- the run

/// In the order in which children meet them.
std::vector<std::string> TxAutopilot::ScenesToPlay() const {
    const TxAssetBundle& bundles = TxAssetBundle::instance();
    std::vector<std::string> there;
    for (auto& bundle : {bundles.abCutscene, TarnukAPI::IsMathEdition() ? bundles.abRavolin : bundles.abSipuna,
                         bundles.abReward, bundles.abSystem})
        if (bundle) std::ranges::copy(bundle->Scenes(), std::back_inserter(there));

    auto isExcluded = [this](const std::string& scene) { return std::ranges::count(excludedScenes, scene) > 0; };
    std::vector<std::string> all;
    // Queues a scene only if a bundle has it. What follows a "?" is left out of that question but
    // stays in the queue: "Game?x" is looked up as "Game". The answer tells the games below
    // whether a treasure has to follow.
    auto add = [&](const std::string& scene) {
        bool isThere = std::ranges::count(there, scene.substr(0, scene.find('?'))) > 0;
        if (isThere) all.push_back(scene);
        return isThere;
    };
    // Has to be the first, as `SceneLoaded` looks for it only at `scenes[0]`.
    add("CS_KidCreate");
    for (const TobixStory& story : TxTobixStoryManager::stories)
        for (int day = 1; day <= story.maxDay; day++) {
            auto [before, behind] = story.GetSceneNamesForDayForThisStory(day);
            add(before);
            add(behind);
        }
    // The order of the conditions matters: an excluded or absent game brings no treasure either.
    for (auto& game : TxGames::GamesOfEdition())
        if (!isExcluded(game.sceneName) && add(game.sceneName))
            add(TarnukAPI::IsMathEdition() ? "Treasure" : "lega_treasure");
    for (auto* rows :
         {&TxGames::txrTobixTest, &TxGames::txrProgressTest, &TxGames::txsScreenerTests, &TxGames::txrCoingame})
        for (auto& row : *rows) add(row.sceneName);
    // "Treasure" comes again and again; only the first one goes.
    for (auto& excluded : excludedScenes)
        if (auto first = std::ranges::find(all, excluded); first != all.end()) all.erase(first);
    // What no list has named comes last. Queued names may go on with a "?", hence the comparison
    // of beginnings.
    for (auto& scene : there)
        if (!isExcluded(scene) && std::ranges::none_of(all, [&](auto& other) { return other.starts_with(scene); }))
            all.push_back(scene);
    return all;
}

void TxAutopilot::StartAutopilot() {
    Need<TxAutopilotResult>().Close();
    log = std::make_shared<ErrorLog>(*this);
    sceneLogs.clear();
    errors = 0;
    scenes = ScenesToPlay();
    // Without an active child the first one plays, if there is any.
    Subusers& children = *TarnukAPI::Instance().Subusers;
    if (!children.Active() && children.Count() > 0) children.SelectActive(0);
    Start(KeepWatch());
    TxGameManager::StartGame(scenes, true);
}

void TxAutopilot::SceneLoaded(const std::string& scene) {
    // The scene between two others is no step of the run, and leaves the task of the one before
    // alone.
    if (!IsRunning() || scene == "TransitionScene") return;
    // A scene without a player waits for minutes before it calls `EndScene`. If that task lived
    // on, it would end the scene that has just begun.
    StopTask<&TxAutopilot::PlayScene>();
    bool isQueued = std::ranges::any_of(scenes, [&](auto& queued) { return queued.starts_with(scene); });
    // The menu ends the run even if it is queued.
    if (!isQueued || scene == TxSceneLoader::MainMenu()) {
        Start(ShowResult());
        return;
    }
    // There a child's first day has taken the place of all that was to come.
    if (scenes[0] == "CS_KidCreate" && scene != scenes[0]) {
        // From [CS_KidCreate, A, B, C], with A just loaded, [A, B, C] remains, and the loader gets
        // [B, C], since A is already running. As the first name is gone then, this happens once in
        // a run. The queue can't be empty here: nothing would have been found in it above.
        scenes.erase(scenes.begin());
        TxSceneLoader::instance().PopulateScenes({scenes.begin() + 1, scenes.end()}, true);
    }
    Start(PlayScene());
}

Task TxAutopilot::PlayScene() {
    constexpr float withoutPlayer = 300;
    for (int frame = 0; frame < 3; frame++) co_await EndOfFrame();
    // Kept as a member, because `KeepWatch` and `AddError` ask it, too. Empty when the scene has
    // none.
    player = Scenes::First<Player>();
    Log("Autopilot -> {}{}", Scenes::ActiveName(), player ? "" : ", which has no player");
    // With a player this task is over here, and doesn't call `EndScene` itself.
    if (player) co_return player->AutoPlay(correctAnswerPercentage);
    co_await Seconds(withoutPlayer);
    TxGameManager::EndScene();
}

/// New sounds begin at the usual speed, and every scene's end goes back to it.
Task TxAutopilot::KeepWatch() {
    for (; IsRunning(); co_await EndOfFrame()) {
        // With 20 wanted and a player that bears 8, it is 8; without a player it is 20.
        float speed = player ? std::min(autoPlaySpeed, player->GreatestSpeed()) : autoPlaySpeed;
        if (!TxSceneLoader::instance().IsInTransition()) TxUtility::SetTimeScaleAndAudioPitches(speed);
        if (wantsPicture) TakePicture();
    }
}

Task TxAutopilot::ShowResult() {
    // What is logged in this second still gets into the result, as `log` goes only afterwards.
    co_await Seconds(1);
    log = nullptr;
    Need<TxAutopilotResult>().ShowResult(sceneLogs);
}

// ---- what is kept

void TxAutopilot::AddEntry(const std::string& name, Entry entry) {
    // The first entry of a scene opens its log, so the scenes stand in the order in which they
    // first had something to tell.
    auto scene = std::ranges::find(sceneLogs, name, &SceneLog::scene);
    if (scene == sceneLogs.end()) scene = sceneLogs.insert(scene, {name, {}});
    // Adds to a wish that is still open, so that an entry without a picture doesn't cancel an
    // earlier one's.
    wantsPicture |= entry.wantsPicture;
    scene->entries.push_back(std::move(entry));
}

void TxAutopilot::AddError(const char* kind, std::string_view context, const std::string& text) {
    errors++;
    // The `true` only asks for a picture; `KeepWatch` takes it when its turn comes in the frame.
    AddEntry(
        player ? player->GetSceneName() : Scenes::ActiveName(),
        {fmt::format("[{}]{}{} ({}s): {}", kind, context.empty() ? "" : " ", context, int(Scenes::Seconds()), text),
         true});
}

// All entries that wait for a picture share this one. Each wish is cleared as it is met, so later
// pictures don't replace it.
void TxAutopilot::TakePicture() {
    wantsPicture = false;
    auto picture = Screen::Capture();
    for (auto& scene : sceneLogs)
        for (auto& entry : scene.entries)
            if (std::exchange(entry.wantsPicture, false)) entry.picture = picture;
}

void TxAutopilot::AddLogData(const std::string& scene, const std::string& logData) {
    TxAutopilot* autopilot = IfThere();
    if (autopilot && autopilot->IsRunning())
        autopilot->AddEntry(scene, {"<b><color=green>[Result]</color></b>\n" + logData});
}

// ---- "autopilot 8" or "autopilot 8 20": a run at that speed, right in 80 or 20 of 100 tasks, without any error

static Hand::Work FlyThrough(const std::string& words) {
    // "8 20" gives speed 8 and 20 percent; "8" alone has no blank, so the whole is the speed and
    // the share falls back to 80. Reading happens here and not in the step below, so that a wrong
    // speed is told before anything runs.
    size_t blank = words.find(' ');
    auto speed = ReadFloat(words.substr(0, blank)),
         percent = blank == words.npos ? std::nullopt : ReadFloat(words.substr(blank + 1));
    if (!speed || *speed < 1 || *speed > 100) throw std::invalid_argument("how fast, 1 to 100?");
    // Is called again until it returns an empty text; any other tells what it is waiting for.
    // `begun` lasts from call to call, so the run starts only once.
    return [=, begun = false]() mutable -> std::string {
        auto& autopilot = TxAutopilot::instance();
        if (!begun) {
            bool isAtMenu =
                Scenes::ActiveName() == TxSceneLoader::MainMenu() && !TxSceneLoader::instance().IsInTransition();
            if (!isAtMenu) return "the menu isn't there";
            begun = true;
            autopilot.autoPlaySpeed = *speed;
            autopilot.correctAnswerPercentage = int(percent.value_or(80));
            autopilot.StartAutopilot();
        }
        if (autopilot.IsRunning()) return "it flies";
        // Asked only after the run, so one error doesn't keep the remaining scenes from being
        // played.
        if (autopilot.Errors() > 0) throw std::runtime_error(fmt::format("{} errors were logged", autopilot.Errors()));
        return "";
    };
}

// Setting this constant at the program's start is what teaches the word; nothing reads its value.
[[maybe_unused]] static const bool taught = (Scripts::Teach("autopilot", FlyThrough, true), true);
