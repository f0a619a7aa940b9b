#include "parents/class_question.h"
#include "app/settings/build_settings.h"
#include "backend/children/child_rules.h"
#include "engine/log.h"
#include "parents/input_check.h"
#include <algorithm>

COMPONENT(VelmorMessageBoxSipunaTrainingsplanSelect)

bool VelmorMessageBoxSipunaTrainingsplanSelect::IsAskingForClassNecessary() {
    Subuser* child = Subusers::ActiveChild();
    return child && TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Sipuna &&
           child->StatisticsCompletedTrainingGames() == 0 && child->Data.TobixD.data.empty() &&
           child->Settings.Sipuna().dynamicTrainingScore == 0;
}

void VelmorMessageBoxSipunaTrainingsplanSelect::EveryFrame() {
    buttonP2->interactable = UUIValidator::Validate(grades->Toggles());
}

void VelmorMessageBoxSipunaTrainingsplanSelect::OnShowNextPanel() {
    if (TxSchool::subuserIsSchoolManaged(Subusers::ActiveChild())) OnSaveSubuser();
    else Need<VelmorMessageboxCanvas>().ShowPanel(panelFocus.Get());
}

static int Chosen(const ToggleGroup& group) {
    auto toggles = group.Toggles();
    return int(std::ranges::find_if(toggles, &Toggle::IsSet) - toggles.begin());
}

void VelmorMessageBoxSipunaTrainingsplanSelect::OnSaveSubuser() {
    if (Subuser* child = Subusers::ActiveChild()) SaveFor(*child);
    Need<VelmorMessageboxCanvas>().OnEndMessageBox();
}

void VelmorMessageBoxSipunaTrainingsplanSelect::SaveFor(Subuser& child) {
    SipunaSettings& settings = child.Settings.Sipuna();
    settings.dynamicTrainingScore = SipunaSettings::scoreOfClass[Chosen(*grades) + 1];  // pre-school has no games yet
    if (!TxSchool::subuserIsSchoolManaged(&child)) settings.trainingMode = SipunaSettings::TrainingMode(Chosen(*focus));
    Log("Saving Testplan Settings for {} ({})", child.name, child.id);
    child.Save();
}
