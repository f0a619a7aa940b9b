#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/interface/widgets.h"

class Subuser;

/// The child's day, after a warning where the device makes no sound, and the question below where that is open.
Task AskForClassAndStartDay(Ref<Subuser> child);

/// What the box "SipunaTrainingsplanSelect" holds: the class of a child whose reading training begins, and what it
/// should dwell on. Children that were made in this app have told their class to Mulli; others are asked here, once.
///
///     opening ────────────────────┬─ class ── focus, unless a school has decided that
///     without a child: which one? ┘
///
/// With nothing to ask it closes at once, unless it is shown with the parameter `true`.
class VelmorMessageBoxSipunaTrainingsplanSelect : public Component {
public:
    static bool IsAskingForClassNecessary();  // the selected child; false without one

    void ForwardFromWarningToAppropriatePanel();
    void OnShowNextPanel();
    void OnSaveSubuser();
    void OnSaveClassAndCloseMsgBox();

private:
    void Started() override;
    void EveryFrame() override;
    void SpawnKids();
    void ControlCloseButton();
    Subuser* GetSubuser() const;  // the one ticked in the list, or else the selected one
    int ChosenScore() const;
    void Show(const Ref<VelmorMessageboxPanel>& page) { Need<VelmorMessageboxCanvas>().ShowPanel(page.Get()); }

    Ref<VelmorMessageboxPanel> panelKids, panelGrade, panelFocus;
    Ref<ToggleGroup> grades, focus;  // their toggles in the order of `SipunaSettings`
    Ref<Toggle> toggleGradeVorschule, kidNameTogglePrefab;
    Ref<Button> buttonP2, buttonKidNameContinue;
    Ref<Object> closeButton;
    std::vector<std::pair<Ref<Toggle>, Ref<Subuser>>> kidNameToggles;

    SCENE_VALUES(VelmorMessageBoxSipunaTrainingsplanSelect, Component, panelKids, panelGrade, panelFocus, grades, focus,
                 toggleGradeVorschule, kidNameTogglePrefab, buttonP2, buttonKidNameContinue, closeButton,
                 ForwardFromWarningToAppropriatePanel, OnShowNextPanel, OnSaveSubuser, OnSaveClassAndCloseMsgBox)
};
