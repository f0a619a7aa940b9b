#pragma once
#include "app/services.h"

/// The end of the running story scene. After an outro the child's story goes on by one day: once, although the scene's own
/// end and the menu may both come before the next scene does.
class StoryScene : public TxSingleton<StoryScene> {
public:
    static constexpr ServicePolicy policy{.survives = false};

    enum How { Played, Skipped, Escaped };    // to its end; by the menu; by somebody who only wants out
    void End(How how);

private:
    bool dayIsCounted = false;

    SCENE_VALUES(StoryScene, Component)
};
