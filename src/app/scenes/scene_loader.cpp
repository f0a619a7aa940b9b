/*
 * Moves the app from scene to scene and plays music across them. SceneEnded starts Transition,
 * which passes through TransitionScene, takes its target from the queue and waits until
 * SceneLoaded raises levelWasActuallyLoaded. alreadyInTransition keeps a second transition from
 * starting, and wantsMenu carries a wish for the menu into one that is already running.
 * PopulateScenes has to come before SceneEnded, as an empty queue leads to the menu.
 */
#include "app/scenes/scene_loader.h"
#include "app/json_tarnuk.h"
#include "app/neighbours.h"
#include "app/resources/asset_bundle.h"
#include "app/scenes/loading_screen.h"
#include "app/settings/build_settings.h"
#include "app/settings/file_server.h"
#include "app/utility.h"
#include "engine/clock.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/sound/scene_sound.h"
#include "engine/tweens/tween.h"

COMPONENT(TxSceneLoader)

static constexpr int musicTween = 3729;

void TxSceneLoader::Began() {
    loadingScreen = object().GetBelow<TxLoadingScreen>(Hidden::Included);
    bgmSource = Get<SoundSource>();
    if (!bgmSource) bgmSource = &object().Add<SoundSource>();
    bgmSource->group = SoundSource::Group::Music;
    Scenes::Loaded.Add(this, &TxSceneLoader::SceneLoaded);
}

void TxSceneLoader::Started() { Start(GetReplacedScenesFromServer()); }

// ---- the way through the scenes

void TxSceneLoader::PopulateScenes(std::vector<std::string> scenesToPlay, bool disableReplacedScenes) {
    scenesQueue = std::move(scenesToPlay);
    scenesAlreadyPlayed.clear();
    disableReplcedScenes = disableReplacedScenes;
}

void TxSceneLoader::RemoveSceneFromQueue(const std::string& scene) {
    if (auto first = std::ranges::find(scenesQueue, scene); first != scenesQueue.end()) scenesQueue.erase(first);
}

void TxSceneLoader::SceneEnded() {
    if (std::exchange(alreadyInTransition, true)) return;
    Start(Transition());
}

void TxSceneLoader::FallSilent() { Sound::LeaveScene(bgmSource.Get()); }

void TxSceneLoader::CancelScenesAndGoBackToMainMenu() {
    Clock::LetGoAll();
    Sound::LetGoAll();
    TxUtility::SetTimeScaleAndAudioPitches(1);
    // The empty queue and wantsMenu must be set before SceneEnded: it returns at once when a
    // transition is running, and that one then finds the empty queue or, if its target is already
    // taken, wantsMenu.
    PopulateScenes({});
    wantsMenu = true;
    Sound::LeaveScene();
    SceneEnded();
}

std::string TxSceneLoader::MainMenu() { return neighbours.needsFirstChild() ? "ParentalInfoScene" : "TxMainMenu"; }
void TxSceneLoader::LoadMainMenu() { TxAssetBundle::LoadScene(MainMenu()); }

/// The queue's first scene or, at its end, the main menu, each as the file server wants it.
std::string TxSceneLoader::TakeNextScene() {
    // The menu isn't recorded as played, and it is replaced even where disableReplcedScenes is
    // set.
    if (scenesQueue.empty()) return CheckForReplacedScene(MainMenu());
    std::string scene = scenesQueue.front();
    scenesQueue.erase(scenesQueue.begin());
    scenesAlreadyPlayed.push_back(scene);
    return disableReplcedScenes ? scene : CheckForReplacedScene(scene);
}

/// Also while game time stands still: a frozen game has a way out, too.
static Task Wait(float seconds) {
    double end = Clock::MovingSeconds() + seconds - Clock::tolerance;
    while (Clock::MovingSeconds() < end) co_await NextFrame();
}

Task TxSceneLoader::Transition() {
    if (loadingScreen) loadingScreen->Show();
    co_await Wait(0.5f);
    TxAssetBundle::LoadScene("TransitionScene");
    co_await Wait(0.1f);
    Assets::Trim();
    co_await Wait(0.1f);

    // A wish for the menu up to now has emptied the queue, so TakeNextScene fulfils it; only one
    // that comes later needs a second transition.
    wantsMenu = false;
    bool leadsToMenu = scenesQueue.empty();
    std::string target = TakeNextScene();
    // A replacement can bring the '?' as well, so the check comes after TakeNextScene: "A?b" hands
    // "b" to neighbours and loads "A".
    if (IsPanelCutScene(target)) {
        std::vector<std::string> parts = Split(target, '?');
        neighbours.panelCutscene(parts[1]);
        target = parts[0];
    }
    // TransitionScene may have raised this flag, so it is lowered before the target is asked for.
    levelWasActuallyLoaded = false;
    if (loadingScreen) loadingScreen->SetProgessBarProgress(0.33f);
    TxAssetBundle::LoadScene(target);
    if (loadingScreen) loadingScreen->SetProgessBarProgress(1);
    for (double begun = Clock::MovingSeconds(); !levelWasActuallyLoaded && Clock::MovingSeconds() - begun < 5;)
        co_await NextFrame();

    // Has to be cleared first: SceneEnded does nothing while it is set, and both ways back to the
    // menu below go through it.
    alreadyInTransition = false;
    if (std::exchange(wantsMenu, false) && !leadsToMenu) {
        FallSilent();
        co_return SceneEnded();
    }
    if (Scenes::ActiveName() == target) co_return;
    LogError("SCENE COULD NOT BE LOADED -> {}", target);
    // Without this, a rule that leads to the failing scene, say "TxMainMenu" => "X", would choose
    // X for the menu again and again.
    std::erase_if(replacedScenes, [&](auto& rule) { return Split(rule.second, '?')[0] == target; });  // the menu's, too
    CancelScenesAndGoBackToMainMenu();
}

void TxSceneLoader::SceneLoaded(const std::string&) {
    levelWasActuallyLoaded = true;
    Sound::EnterScene();
    if (wantsMenu) bgmSource->Stop();  // it fell silent with the scene
    if (bgmSource->IsPlaying()) FadeMusic(0, 1);
}

// ---- what was played

static std::string FromTheEnd(const std::vector<std::string>& scenes, size_t place) {
    // With A and B played, place 1 gives B, place 2 gives A and place 3 "Not Found".
    return scenes.size() < place ? "Not Found" : scenes[scenes.size() - place];
}
std::string TxSceneLoader::GetCurrentSceneName() const { return FromTheEnd(scenesAlreadyPlayed, 1); }
std::string TxSceneLoader::GetPreviousSceneName() const { return FromTheEnd(scenesAlreadyPlayed, 2); }

// ---- replaced scenes

std::string TxSceneLoader::CheckForReplacedScene(const std::string& scene) const {
    auto rule = replacedScenes.find(scene);
    return rule == replacedScenes.end() ? scene : rule->second;
}

Task TxSceneLoader::GetReplacedScenesFromServer() {
    Stopwatch watch;
    watch.Start();
    auto text = co_await FileServer::ReadFromStorage("app/replaced_scenes/replacedscenes.json");
    auto read = JsonTarnuk::FromJson<ReplacedScenes>(text.value_or(""));
    const VelmorSettings* settings = VelmorSettings::instance();
    // A failed read leaves the rules as they are; until an answer comes there are none, and scenes
    // load under their own names.
    if (!read || !read->replacedScenes || !settings) co_return;
    replacedScenes.clear();
    std::string status;
    for (const ReplacedScene& rule : *read->replacedScenes) {
        // Both ends of the range count, and a rule that lacks either version is skipped.
        bool applies = rule.minVersion && rule.maxVersion && *rule.minVersion <= settings->version() &&
                       settings->version() <= *rule.maxVersion;
        // emplace keeps the first rule that applies to a scene; later ones for it are ignored.
        if (applies && replacedScenes.emplace(rule.sceneToReplace, rule.sceneToUseInstead).second)
            status += rule.sceneToReplace + " => " + rule.sceneToUseInstead + " , ";
    }
    Log("GetReplacedScenesFromServer -> {}ms", Clock::Milliseconds(watch.Seconds()));
    if (!replacedScenes.empty()) Log("Replaced Scenes: {}", status);
}

// ---- music

void TxSceneLoader::PlayMusic(std::shared_ptr<const SoundClip> track, bool Loop, float Volume) {
    // Of two calls within half a second only the later track begins; without a track the waiting
    // one is dropped and the playing one goes on.
    StopTask<&TxSceneLoader::BeginMusic>();
    if (track) Start(BeginMusic(std::move(track), Loop, Volume));
}

/// The music before it has half a second to fade.
Task TxSceneLoader::BeginMusic(std::shared_ptr<const SoundClip> track, bool loop, float volume) {
    co_await Seconds(0.5f);
    bgmSource->volume = 0;
    bgmSource->loop = loop;
    bgmSource->Play(track);
    FadeMusic(volume, 3);
}

void TxSceneLoader::FadeMusic(float volume, float time) {
    // The shared id ends a fade that is still running, such as the one from SceneLoaded; otherwise
    // both would set the volume.
    Tweens::Stop(musicTween);
    Tween(ValueTo(
              *this, [this] { return bgmSource->volume; }, [this](float now) { bgmSource->volume = now; }, volume),
          {.time = time, .id = musicTween});
}

void TxSceneLoader::PauseMusic(bool pause) { pause ? bgmSource->Pause() : bgmSource->Resume(); }
