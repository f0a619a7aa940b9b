#pragma once
#include "devtools/autopilot.h"
#include "engine/drawing/sprite.h"

/// Shows what a trial run has kept: the scenes at the left, what was logged in the chosen one beside them, the newest
/// first. A touch makes a picture as large as the screen.
class TxAutopilotResult : public Component {
public:
    using SceneLogs = std::vector<TxAutopilot::SceneLog>;

    void ShowResult(SceneLogs result);
    void ShowAgain() { canvas->Show(); }
    void SceneSelect(const std::string& scene);
    void Close() { canvas->Hide(); }
    void ClosePicture() { fullScreen->object().Hide(); }

private:
    void Created() override;

    Ref<Object> canvas, scenesContent, exceptionsContent;
    Ref<Sprite> fullScreen;
    SceneLogs autopilotResult;

    SCENE_VALUES(TxAutopilotResult, Component, canvas, scenesContent, exceptionsContent, fullScreen, Close,
                 ClosePicture)
};
