/*
 * Links the toggles of a grade box to a stored preference by the digits in their names. Created
 * preselects the grade of an earlier run, EveryFrame keeps the button locked until a toggle is
 * active, and SetGrade saves the choice.
 */
#include "assessment/instructions/grade_selector.h"
#include "assessment/shared/result_manager.h"
#include "engine/storage/preferences.h"
#include <algorithm>

COMPONENT(VelmorMessageBoxGradeSelector)

static std::string FirstDigitsIn(const std::string& name) {
    // "Grade3b4" gives "3", as only the first group of digits counts. A name without digits gives
    // an empty text, which matches no grade.
    auto first = std::ranges::find_if(name, isdigit);
    return {first, std::find_if_not(first, name.end(), isdigit)};
}

void VelmorMessageBoxGradeSelector::Created() {
    const ResultManager& results = ResultManager::Instance();
    if (!results.HasRun()) return;
    for (Toggle* each : toggleParentObject->object().AllBelow<Toggle>(Hidden::Included))
        if (FirstDigitsIn(each->object().name) == std::to_string(results.GradeInt())) each->Set(true);
}

void VelmorMessageBoxGradeSelector::EveryFrame() { ok->interactable = toggleParentObject->Active() != nullptr; }

void VelmorMessageBoxGradeSelector::SetGrade() {
    Toggle* chosen = toggleParentObject->Active();
    // The stored form is the grade with "-1" behind it: a toggle with 3 in its name gives "3-1",
    // no toggle "2-1".
    Preferences().Set(preference, (chosen ? FirstDigitsIn(chosen->object().name) : "2") + "-1");
    Preferences().Save();
}
