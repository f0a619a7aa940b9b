#pragma once
#include "engine/scene/component.h"

/// For those who make story scenes: ends its scene after two seconds, then tells with each scene which story scene
/// would come next.
class CS_Spooler : public Component {
public:
    std::string GetNextCutsceneName() const;  // none behind a scene of another kind

private:
    void Enabled() override;
    void Disabled() override;
    void Started() override;
    void SceneLoaded(const std::string& scene);

    std::string urlGame;  // the one that the app was opened for: what follows "?" in its address

    SCENE_VALUES(CS_Spooler, Component, urlGame)
};
