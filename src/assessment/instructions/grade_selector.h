#pragma once
#include "engine/scene/component.h"

/// What the box "GradeSelector" holds: the school grade of a child whose math assessment begins. Who begins it anew
/// finds its grade chosen.
class VelmorMessageBoxGradeSelector : public Component {
public:
    static constexpr const char* preference = "UserGradeForTest";  // "3-1"

    void SetGrade();  // the second, if none is chosen

private:
    void Created() override;

    Ref<Object> toggleParentObject;  // its toggles have their grade in their names

    SCENE_VALUES(VelmorMessageBoxGradeSelector, Component, toggleParentObject, SetGrade)
};
