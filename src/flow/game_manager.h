#pragma once
#include "app/services.h"
#include "engine/sound/sound.h"
#include "flow/data_save.h"

/// Runs chains of scenes. Every scene of a chain hands back through `EndScene`, every game through `SaveData` first.
class TxGameManager : public TxSingleton<TxGameManager> {
public:
    static constexpr ServicePolicy policy{.object = "GlobalManager"};

    static void StartGame(std::vector<std::string> scenes, bool disableReplacedScenes = false);
    static void EndScene();    // the next one of the chain, or the main menu
    static void LeaveScene();  // likewise, but because somebody wants to: nothing is heard to its end
    static void GeheZumHauptmenuGeheNichtUberLosZieheKeine4000Euros();

    static void SaveData(int coins);
    static inline int coinsEarnedLastGame = 0;  // for the treasure behind it

    /// Fades in, instead of whatever plays.
    static void PlayMusic(std::shared_ptr<const SoundClip> track, bool Loop, float Volume);
    static void PauseMusic(bool paused);

    TxDataSave txDataSave;  // of the running scene

private:
    void Began() override;

    SCENE_VALUES(TxGameManager, Component)
};
