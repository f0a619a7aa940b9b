#pragma once
#include "engine/drawing/watched.h"
#include "engine/scene/component.h"

/// Drifts to the right, and is gone once nobody sees it any more.
class CoinGameCloud : public Component, public Watched {
private:
    void EveryFrame() override;
    void OutOfView() override { Destroy(&object()); }

    float speed = 20;  // units a second

    SCENE_VALUES(CoinGameCloud, Component, speed)
};

/// Lets a few clouds come in from the left, now and then another one.
class CloudSpawner : public Component {
private:
    void Started() override { Start(Spawn()); }
    Task Spawn();

    std::vector<std::string> cloudTemplates;

    SCENE_VALUES(CloudSpawner, Component, cloudTemplates)
};
