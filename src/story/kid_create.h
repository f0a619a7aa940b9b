#pragma once
#include "engine/interface/widgets.h"
#include "framework/player.h"
#include "story/cutscene_tools.h"

/// The book into which Mulli writes a new child. The steps of the scene open and close it; meanwhile the child, or who
/// helps it, goes on with the check mark:
///
///     name ── girl or boy ── class, where reading is trained ── the child is made
///
/// When that fails, the book says so and keeps what was written; the check mark tries again.
class CS_KidCreate : public Component {
public:
    // ---- for the steps
    void OpenBook();  // for a child that is there already, it only shows the name
    void CloseBook();
    void StartFirstDay();

    // ---- for buttons
    void CreateSubuserRoutine();  // the check mark
    void BackToMenu();            // instead of another try

    enum Page { Name, Gender, Class, Creating };
    Page createStep = Name;
    bool IsOpen() const { return createKidCanvas->interactable; }

private:
    void Created() override;
    void EveryFrame() override;
    void Fade(CanvasGroup& group, bool in);
    void TurnTo(Page page);
    void Ask(const std::string& clip, float after);
    Task CreateSubuser();
    void GiveClass();

    Ref<CS_Tools> csTools;
    Ref<CanvasGroup> createKidCanvas, nameCanvas, genderCanvas, classCanvas;
    Ref<InputField> nameInput;
    Ref<ToggleGroup> genderToggle, classToggle;
    Ref<Toggle> male;
    std::vector<Ref<Toggle>> classes;  // pre-school, then 1 to 4
    Ref<Button> inputOk;
    Ref<Object> trouble;

    SCENE_VALUES(CS_KidCreate, Component, csTools, createKidCanvas, nameCanvas, genderCanvas, classCanvas, nameInput,
                 genderToggle, classToggle, male, classes, inputOk, trouble, OpenBook, CloseBook, StartFirstDay,
                 CreateSubuserRoutine, BackToMenu)
};

/// Writes a name into the book and goes through its pages.
class KidCreatePlayer : public Player {
    Task Play() override;

    SCENE_VALUES(KidCreatePlayer, Player)
};
