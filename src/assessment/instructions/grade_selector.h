#pragma once
#include "engine/interface/widgets.h"

/// What the box "GradeSelector" holds: the school grade of a child whose math assessment begins. Who begins it anew
/// finds its grade chosen.
class VelmorMessageBoxGradeSelector : public Component {
public:
    static constexpr const char* preference = "UserGradeForTest";  // "3-1"

    void SetGrade();  // the second, if none is chosen

private:
    void Created() override;
    void EveryFrame() override;

    Ref<ToggleGroup> toggleParentObject;  // its toggles have their grade in their names
    Ref<Button> ok;                       // works once one of them is chosen

    SCENE_VALUES(VelmorMessageBoxGradeSelector, Component, toggleParentObject, ok, SetGrade)
};
