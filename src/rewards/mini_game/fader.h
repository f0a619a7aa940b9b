#pragma once
#include "app/services.h"
#include "engine/sound/sound.h"

/// Times the mini game's ways in and out, and its pause. Despite its name nothing fades on the screen.
class ScreenFaderSingleton : public TxSingleton<ScreenFaderSingleton> {
public:
    static constexpr ServicePolicy policy;
    static constexpr const char* miniGame = "CS_Credits_En";

    void FadeAndLoadLevel() { LoadLevelAfter(3); }
    void FadeAndLoadLevelFaster() { LoadLevelAfter(1); }
    void FadeAndReloadLevel();
    void FadeAndLoadPreviousLevel();
    void FadeAndGoBack();  // to the credits
    void FadeAndQuitApplication();

    bool isPaused = false;
    void TogglePause();
    void PauseGame();  // as `isPaused` says
    void ZeroOutPlayerScore();

private:
    void Began() override;
    void EveryFrame() override;
    void LateFrame() override;
    void LoadLevelAfter(float seconds);
    void WhileInGame(float after, std::function<void()> step);

    SCENE_VALUES(ScreenFaderSingleton, Component)
};

/// Makes sure that the fader is there, and takes the pause buttons' presses to it.
class FaderCaller : public Component {
public:
    void TogglePause() { ScreenFaderSingleton::instance().TogglePause(); }
    void GoBack() { ScreenFaderSingleton::instance().FadeAndGoBack(); }

private:
    void Started() override { ScreenFaderSingleton::instance(); }

    SCENE_VALUES(FaderCaller, Component, TogglePause, GoBack)
};

/// For a button that opens the mini game.
class LoadGameLevel : public Component {
public:
    void PlayGameButton() { ScreenFaderSingleton::instance().FadeAndLoadLevelFaster(); }

    SCENE_VALUES(LoadGameLevel, Component, PlayGameButton)
};

/// Its object goes on from run to run, and ends with the mini game.
class ShakeIt : public TxSingleton<ShakeIt> {
public:
    static constexpr ServicePolicy policy;

private:
    void Began() override;

    SCENE_VALUES(ShakeIt, Component)
};

/// The mini game's music and its pause menu. It stands beside a `SoundSource` and a `ShakeIt`.
class BackGroundMenuAndMusic : public Component {
public:
    static inline Ref<BackGroundMenuAndMusic> BGMusic;
    Ref<Object> menuCanvas;
    void MuteAudio();

private:
    void Started() override;
    void ApplyMute();

    bool muteAudio = false;
    Ref<Object> mutedSign;

    SCENE_VALUES(BackGroundMenuAndMusic, Component, menuCanvas, mutedSign, MuteAudio)
};
