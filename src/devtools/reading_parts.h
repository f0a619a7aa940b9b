#pragma once
#include "engine/scene/component.h"

/// The developers' scene "ReadingParts": what the reading games can do beside what they ask of a child. A game has its
/// page as soon as there is a template "reading_parts/SCENE" in the bundle `develop`.
class ReadingParts : public Component {
private:
    void Created() override;
    void ShowPage(const std::string& name);

    Ref<Object> tabs;
    Ref<Object> page;

    SCENE_VALUES(ReadingParts, Component, tabs)
};
