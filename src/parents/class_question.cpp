/*
 * Asks for a child's class, and in the reading edition for its training focus, and stores the
 * answers in the child's settings before its day begins. AskForClassAndStartDay shows the box only
 * if IsAskingForClassNecessary says so, then starts the day. Inside the box, GetSubuser decides at
 * each step whom the answers concern, so the list of children, the class panel and the saving
 * agree on one child. The answers themselves stay in the toggles and are read only when saving.
 */
#include "parents/class_question.h"
#include "app/settings/build_settings.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/drawing/text.h"
#include "engine/log.h"
#include "engine/sound/sound_device.h"
#include "flow/start_kid_day.h"
#include "parents/main_menu.h"
#include <algorithm>

COMPONENT(VelmorMessageBoxSipunaTrainingsplanSelect)

static bool IsReading() { return TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Sipuna; }
static bool IsAtSchool(const Subuser* child) {
    return TxSchool::userIsSchoolAccount() || TxSchool::subuserIsSchoolManaged(child);
}

Task AskForClassAndStartDay(Ref<Subuser> child) {
    if (SoundDevice::isMuted) co_await VelmorMsgBox::Show(VelmorMsgBox::MuteSwitchWarning);
    // The Ref is tested after the warning and again before the day starts, because the child may
    // be gone once a box has been waited for.
    if (!child) co_return;
    TarnukAPI::Instance().Subusers->SelectActive(*child);  // whom the question means
    if (VelmorMessageBoxSipunaTrainingsplanSelect::IsAskingForClassNecessary())
        co_await VelmorMsgBox::Show(VelmorMsgBox::SipunaTrainingsplanSelect);
    if (auto* logo = Scenes::First<TxLogoAnimator>()) logo->MoveBack();
    if (child) TxStartKidDay::StartKidDay(*child);
}

bool VelmorMessageBoxSipunaTrainingsplanSelect::IsAskingForClassNecessary() {
    Subuser* child = Subusers::ActiveChild();
    // All four must hold: the reading edition, no finished training game, no TobixD data and a
    // score of 0. Any other score means that the question has been answered.
    return child && IsReading() && child->StatisticsCompletedTrainingGames() == 0 && child->Data.TobixD.data.empty() &&
           child->Settings.Sipuna().dynamicTrainingScore == 0;
}

void VelmorMessageBoxSipunaTrainingsplanSelect::Started() {
    auto& box = Need<VelmorMessageboxCanvas>();
    const MixedRow& parameters = box.parametersFromMessageboxShow;
    // A missing parameter, or one that isn't a bool, counts as false; the type is tested before As
    // is used.
    bool staysOpen = !parameters.empty() && parameters[0].Is<bool>() && parameters[0].As<bool>();
    closeButton->Hide();
    // Without a child, the reading edition goes to the list of children, and so does the parameter
    // `true`. With a child who still has to be asked, neither branch runs and the box stays as it
    // opened.
    if (!Subusers::ActiveChild() && (IsReading() || staysOpen)) ForwardFromWarningToAppropriatePanel();
    else if (!staysOpen && !IsAskingForClassNecessary()) box.OnEndMessageBoxInstant();
}

void VelmorMessageBoxSipunaTrainingsplanSelect::EveryFrame() {
    // Both buttons follow the toggles frame by frame, so no toggle has to report its change.
    buttonP2->interactable = grades->Active() != nullptr;
    buttonKidNameContinue->interactable = GetSubuser() != nullptr;
}

void VelmorMessageBoxSipunaTrainingsplanSelect::ForwardFromWarningToAppropriatePanel() {
    ControlCloseButton();
    if (Subuser* child = GetSubuser()) {
        // Pre-school can't be chosen at school. The toggle is only hidden and keeps its place in
        // the order, which Chosen relies on.
        toggleGradeVorschule->object().Show(!IsAtSchool(child));
        Show(panelGrade);
    } else {
        SpawnKids();
        Show(panelKids);
    }
}

/// A child that has yet to begin can't leave without an answer.
void VelmorMessageBoxSipunaTrainingsplanSelect::ControlCloseButton() {
    Subuser* child = GetSubuser();
    // Hidden only in the reading edition, for a child without a finished game. As long as no child
    // is known, the box can be left.
    closeButton->Show(!child || !IsReading() || child->StatisticsCompletedTrainingGames() > 0);
}

// ---- which child?

void VelmorMessageBoxSipunaTrainingsplanSelect::SpawnKids() {
    // Only the first six children of the account are listed.
    constexpr int room = 6;
    Subusers* children = TarnukAPI::Instance().Subusers.Get();
    for (int i = 0; children && i < std::min(children->Count(), room); i++) {
        Subuser& child = children->Item(i);
        Object& entry = Copy(kidNameTogglePrefab->object(), kidNameTogglePrefab->object().Parent());
        entry.name = std::to_string(child.id);
        entry.Show();

        std::string_view reason;
        if (TxSchool::subuserIsSchoolManaged(&child)) reason = "kid_unavailable_reason_school";
        else if (!child.Data.TobixD.data.empty()) reason = "kid_unavailable_reason_tobixd";
        // Tags in the child's own name are turned into words first, so that only the grey added
        // below works as markup.
        std::string label = TagsAsWords(child.name);
        if (!reason.empty()) label += " <color=grey>" + TextOf(reason);
        entry.GetBelow<Text>()->Words(label);
        // A child that can't be chosen stays in the list with its reason, but its toggle can't be
        // ticked.
        entry.Need<Toggle>().interactable = reason.empty();
        kidNameToggles.emplace_back(&entry.Need<Toggle>(), &child);
    }
}

Subuser* VelmorMessageBoxSipunaTrainingsplanSelect::GetSubuser() const {
    // A ticked entry goes before the active child, but only while its child still exists.
    for (auto& [entry, child] : kidNameToggles)
        if (entry->IsSet() && child) return child.Get();
    return Subusers::ActiveChild();
}

// ---- the answers

static int Chosen(const ToggleGroup& group) {
    int index = 0;
    // Hidden toggles are counted too. With pre-school hidden, the second toggle must still give 1,
    // or each class would get the score of the one before it.
    for (Toggle* toggle : group.object().AllBelow<Toggle>(Hidden::Included)) {
        if (toggle->IsSet()) return index;
        index++;
    }
    // No tick gives the same 0 as the first toggle, so ChosenScore treats both as no answer.
    return 0;
}

/// Pre-school counts as no answer: the child is asked again until it has played.
int VelmorMessageBoxSipunaTrainingsplanSelect::ChosenScore() const {
    int grade = Chosen(*grades);
    return grade == 0 ? 0 : SipunaSettings::scoreOfClass[grade];
}

void VelmorMessageBoxSipunaTrainingsplanSelect::OnShowNextPanel() {
    Subuser* child = GetSubuser();
    if (child && IsReading() && !TxSchool::subuserIsSchoolManaged(child)) Show(panelFocus);
    else OnSaveSubuser();
}

void VelmorMessageBoxSipunaTrainingsplanSelect::OnSaveSubuser() {
    if (Subuser* child = GetSubuser()) {
        SipunaSettings& settings = child->Settings.Sipuna();
        settings.dynamicTrainingScore = ChosenScore();
        if (!IsAtSchool(child)) {
            Log("Saving Testplan Settings for {} ({})", child->name, child->id);
            // The position of the toggle becomes the enum value, so the order in the scene and in
            // TrainingMode must match.
            if (IsReading()) settings.trainingMode = SipunaSettings::TrainingMode(Chosen(*focus));
        }
        child->Save();
    }
    Need<VelmorMessageboxCanvas>().OnEndMessageBox();
}

void VelmorMessageBoxSipunaTrainingsplanSelect::OnSaveClassAndCloseMsgBox() {
    // Unlike OnSaveSubuser, this writes to the active child whatever is ticked in the list, and it
    // leaves the focus alone.
    if (Subuser* child = Subusers::ActiveChild()) {
        child->Settings.Sipuna().dynamicTrainingScore = ChosenScore();
        Log("Saving user class as StartCore ... {}", ChosenScore());
        child->Save();
    }
    Need<VelmorMessageboxCanvas>().OnEndMessageBox();
}
