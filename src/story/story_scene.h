#pragma once
#include "app/scenes/scene_restart.h"
#include "app/services.h"

/// The end of the running story scene. After an outro the child's story goes on by one day: once, although the scene's
/// own end and the menu may both come before the next scene does. Who has watched it is then asked for the parents'
/// address, as long as the account has none.
class StoryScene : public TxSingleton<StoryScene>, public SceneRestart {
public:
    static constexpr ServicePolicy policy{.survives = false};

    enum How { Played, Skipped, Escaped };  // to its end; by the menu; by somebody who only wants out
    void End(How how);
    void CountDay();  // for a panel outro, which asks nothing

private:
    bool MayRestart() const override { return !dayIsCounted; }
    Task AskForEmail();

    bool dayIsCounted = false;

    SCENE_VALUES(StoryScene, Component)
};
