#pragma once
#include "app/services.h"
#include "app/settings/version.h"
#include "engine/sound/sound.h"
#include <map>
#include <optional>
#include <string>
#include <vector>

class TxLoadingScreen;

/// Takes the child from scene to scene: a queue of scenes, with the loading screen and the empty "TransitionScene" in
/// between, and the main menu at the end. Also plays the music, which fades with every new scene.
///
///     SceneEnded ─ loading screen appears ─ TransitionScene ─ next scene of the queue ─ loading screen goes
class TxSceneLoader : public TxSingleton<TxSceneLoader> {
public:
    static constexpr ServicePolicy policy{.object = "GlobalManager"};

    // ---- the way through the scenes
    void PopulateScenes(std::vector<std::string> scenesToPlay, bool disableReplacedScenes = false);
    void RemoveSceneFromQueue(const std::string& scene);  // the first of that name
    void SceneEnded();                                    // goes on to the next one; repeats change nothing
    void FallSilent();  // all but the music, until the next scene comes: somebody leaves this one

    /// Back to the menu from wherever the app is, also out of a frozen game.
    void CancelScenesAndGoBackToMainMenu();
    /// The same at once, without the loading screen, where no game is running.
    static void LoadMainMenu();
    /// "TxMainMenu" or, as long as the account has no child, "ParentalInfoScene".
    static std::string MainMenu();

    std::string GetCurrentSceneName() const;  // as they were queued; "Not Found" when there is none
    std::string GetPreviousSceneName() const;
    const std::vector<std::string>& GetScenesAlreadyPlayed() const { return scenesAlreadyPlayed; }
    bool IsInTransition() const { return alreadyInTransition; }

    /// What the file server wants to be shown in place of a scene, or the scene itself.
    std::string CheckForReplacedScene(const std::string& scene) const;
    static bool IsPanelCutScene(const std::string& scene) { return scene.find('?') != scene.npos; }

    // ---- music
    void PlayMusic(std::shared_ptr<const SoundClip> track, bool Loop, float Volume);
    void PauseMusic(bool pause);

    struct ReplacedScene {
        std::optional<TxSemanticVersion> minVersion, maxVersion;
        std::string sceneToReplace, sceneToUseInstead;
    };
    struct ReplacedScenes {
        std::optional<std::vector<ReplacedScene>> replacedScenes;
    };

private:
    void Began() override;
    void Started() override;
    void SceneLoaded(const std::string&);
    std::string TakeNextScene();
    Task Transition();
    Task GetReplacedScenesFromServer();
    Task BeginMusic(std::shared_ptr<const SoundClip> track, bool loop, float volume);
    void FadeMusic(float volume, float time);

    std::vector<std::string> scenesQueue, scenesAlreadyPlayed;  // the next first; the oldest first
    bool disableReplcedScenes = false;
    bool alreadyInTransition = false, levelWasActuallyLoaded = false;
    bool wantsMenu = false;  // since the transition has taken its scene
    std::map<std::string, std::string> replacedScenes;
    Ref<SoundSource> bgmSource;
    Ref<TxLoadingScreen> loadingScreen;  // none in tests of scenes

    SCENE_VALUES(TxSceneLoader, Component)
};
BOOST_DESCRIBE_STRUCT(TxSceneLoader::ReplacedScene, (), (minVersion, maxVersion, sceneToReplace, sceneToUseInstead))
BOOST_DESCRIBE_STRUCT(TxSceneLoader::ReplacedScenes, (), (replacedScenes))
