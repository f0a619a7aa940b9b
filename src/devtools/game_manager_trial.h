#pragma once
#include "engine/scene/component.h"

/// Two buttons with which developers try a chain of scenes.
class TxGameManagerTestscript : public Component {
public:
    void OnButtonStart();  // the running scene, twice
    void OnButtonSceneEnd();

    SCENE_VALUES(TxGameManagerTestscript, Component, OnButtonStart, OnButtonSceneEnd)
};
