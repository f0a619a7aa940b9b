#pragma once
#include "engine/scene/component.h"

/// Shows the app's version as the words of its object. A tap tells the build, too: for whoever is asked for help while
/// nobody can sign in.
class tobixVersion : public Component {
public:
    static std::string GetVersionString(bool full);
    void OnClick();

private:
    void Started() override;

    bool showFullVersionString = false;

    SCENE_VALUES(tobixVersion, Component, showFullVersionString, OnClick)
};
