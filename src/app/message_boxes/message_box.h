#pragma once
#include "app/services.h"
#include "engine/data/mixed_value.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/canvas.h"
#include <functional>

class VelmorMessageboxCanvas;
class VelmorMessageboxPanel;

/// Shows a message box over whatever scene is open:
///
///     co_await VelmorMsgBox::Show(VelmorMsgBox::GradeSelector);
///     if (VelmorMessagebox::response == VelmorMessagebox::Ok) ...
struct VelmorMsgBox {
    /// Each is a template below "tx/boxes/".
    enum TobixMessageboxes {
        Introslides,
        IntroSwitchKid,
        PostTrainingTobixInfo,
        PostTrainingKidRating,
        IntroSwitchParent,
        AfterParentTestDayInfo,
        PreKidEmailResults,
        InfoMainPage,
        CancelTrainingSurvey,
        GiveToKid,
        EmailNotificationSettings,
        Migration,
        VersionNumberNotValid,
        ServerMaintenance,
        KidDashboard,
        FbConnect,
        GradeSelector,
        GradeSelectorTraining,
        VolumeControl,
        MuteSwitchWarning,
        AcceptAgbs,
        SchoolMainMenuPin,
        SchoolCatchNewUsers,
        SwitchEpisodeNotification,
        WaitForProcessToFinish,
        IntroNoSlides,
        AddChild,
        LanguageSelector,
        Systeminfo,
        RateUs,
        SipunaTrainingsplanSelect,
        DeleteAccount,
        InternetConnectionCheck,
        DeepLinkPopup
    };

    /// The condition closes the box from outside, the parameters are for its content. The wait ends when the box is
    /// gone.
    static TaskHandle Show(TobixMessageboxes box, std::function<bool()> additionalCancelCondition = {},
                           MixedRow forwardedParameters = {});
};
BOOST_DESCRIBE_ENUM(VelmorMsgBox::TobixMessageboxes, Introslides, IntroSwitchKid, PostTrainingTobixInfo,
                    PostTrainingKidRating, IntroSwitchParent, AfterParentTestDayInfo, PreKidEmailResults, InfoMainPage,
                    CancelTrainingSurvey, GiveToKid, EmailNotificationSettings, Migration, VersionNumberNotValid,
                    ServerMaintenance, KidDashboard, FbConnect, GradeSelector, GradeSelectorTraining, VolumeControl,
                    MuteSwitchWarning, AcceptAgbs, SchoolMainMenuPin, SchoolCatchNewUsers, SwitchEpisodeNotification,
                    WaitForProcessToFinish, IntroNoSlides, AddChild, LanguageSelector, Systeminfo, RateUs,
                    SipunaTrainingsplanSelect, DeleteAccount, InternetConnectionCheck, DeepLinkPopup)

/// Waits for the boxes, and so outlives their scenes.
class VelmorMessagebox : public TxSingleton<VelmorMessagebox> {
public:
    static constexpr ServicePolicy policy{.object = "(singleton dontdestroy) VelmorMessageBox"};

    enum ResponseType { None, Ok, Cancel };
    static inline ResponseType response = None;  // of the box that was closed last
    static constexpr int baseSortingOrder = 10;  // from a box to the one above it
    static inline std::vector<Ref<VelmorMessageboxCanvas>> activeMessageboxes;
    static inline Ref<VelmorMessageboxCanvas> lastSpawnedMessageboxGameobject;
    static inline Event<const std::string&> OnShowMessagebox;  // the box's name

    /// Shows a copy of a template that is no box of the list.
    static TaskHandle Show(const std::string& templateName, std::function<bool()> additionalCancelCondition = {},
                           MixedRow forwardedParameters = {});

private:
    void Began() override { object().RunWithoutTimeScale(); }
    Task WaitForMessageBoxToComplete(Ref<VelmorMessageboxCanvas> box, std::function<bool()> condition);

    SCENE_VALUES(VelmorMessagebox, Component)
};

/// The root of every box, beside a `Canvas`. Its buttons answer, close the box, or turn to another page:
///
///     "Button": { "click": ["box/VelmorMessageboxCanvas.OnResponseOkYes",
///     "box/VelmorMessageboxCanvas.OnEndMessageBox"] }
class VelmorMessageboxCanvas : public Component {
public:
    using ResponseType = VelmorMessagebox::ResponseType;

    // for buttons; an answer alone does not close the box
    void OnResponseOkYes() { Answer(ResponseType::Ok); }
    void OnResponseNoCancel() { Answer(ResponseType::Cancel); }
    void OnEndMessageBox() { EndMessageBox(0.5f); }
    void OnEndMessageBoxInstant() { EndMessageBox(0); }
    void OnShowPanel(VelmorMessageboxPanel& page) { ShowPanel(&page); }

    void EndMessageBox(float timerToDestruction);
    void ShowPanel(VelmorMessageboxPanel* page,
                   bool isForstDefaultPage = false);  // a box that isn't seen yet begins with it

    MixedRow parametersFromMessageboxShow;
    ResponseType response = ResponseType::None;
    std::vector<VelmorMessageboxPanel*> Panels() const;  // in tree order
    Canvas& MyCanvas() const { return Need<Canvas>(); }

    static inline Event<const std::string&> OnSwitchPanel;      // the page's name
    static inline Event<const std::string&> OnCloseMessagebox;  // the box's name

private:
    void Enabled() override;
    void Started() override;
    void Disabled() override;
    void Answer(ResponseType answer);
    void Created() override;  // nothing is seen until it starts
    void FindWhatStandsBeside();

    Ref<VelmorMessageboxPanel> startingPanel;
    Ref<Sprite> fadeOutBg;  // dims and blocks what lies below
    bool doFadeBg = true;
    std::vector<Ref<CanvasGroup>> besidePages;  // comes and goes with the box, whatever page is open
    bool hasStarted = false, closes = false;
    float dimness = 0;  // of the background, as its template has it

    SCENE_VALUES(VelmorMessageboxCanvas, Component, startingPanel, fadeOutBg, doFadeBg, OnResponseOkYes,
                 OnResponseNoCancel, OnEndMessageBox, OnEndMessageBoxInstant, OnShowPanel)
};

/// One page of a box: only the one that is turned to can be seen and pressed.
class VelmorMessageboxPanel : public Component {
public:
    CanvasGroup& Group() const { return Need<CanvasGroup>(); }

    SCENE_VALUES(VelmorMessageboxPanel, Component)
};
