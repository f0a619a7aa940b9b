#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

class Subuser;

/// "SchoolMainMenuPin": the door to a school's device. Every child begins its day here, and comes back here.
///
///     earned ── PIN ─┬─ a child's: name and coins ── its day
///                    ├─ nobody's ── back
///                    ├─ the access code: any game, for the demo child
///                    ├─ language
///                    └─ the teacher's password closes the box
class VelmorMessageBoxSchoolPin : public Component {
public:
    /// Until the choice of games is left, the main menu leads on to it.
    static inline bool lastPinWasAccessCode = false;
    static void OpenChoiceOfGames();

    // What is asked for happens in the next frame, one thing at a time.
    void OnButtonPinLogin() { clickedPinLogin = true; }
    void OnButtonPasswordLogin() { clickedPasswordLogin = true; }
    void OnButtonStartDay() { clickedStartDay = true; }
    void OnClickLosGehts() { OnButtonStartDay(); }

    void OnDigit(int digit);
    void OnErase();
    void OnSetLanguage(int languageId);
    void OnLanguageChosen();  // the box comes again, in that language

private:
    void Started() override;
    void ShowWhatWasEarned();
    Task Serve();
    void ReadKeys();
    Task LogInByPin(std::string pin);
    void Welcome(Subuser& child);
    Task LogInByPassword();
    void Show(const Ref<VelmorMessageboxPanel>& page) { Need<VelmorMessageboxCanvas>().ShowPanel(page.Get()); }

    // who left the box for a day, and with how many coins
    static inline Ref<Subuser> afterTrainingStartedUser;
    static inline int afterTrainingGoldBefore = -1;

    Ref<VelmorMessageboxPanel> panelEnterPin, panelPinWrong, panelNoConnection, panelPreStartKidInfo,
        panelPostGameKidInfo;
    Ref<InputField> inputPin, inputPassword;
    Ref<Button> buttonPinLogin, buttonPasswordLogin;
    Ref<Sprite> preStartKidIcon;
    Ref<Text> textPreStartKidName, textPreStartGold, textPostGoldEarned, textPostGoldTotal;
    Ref<Text> textUserIdHint, textUserIdHint2, textVersion, textLangDesc, textPasswordHint;
    std::string kidGoldTextPlaceholder;
    bool clickedPinLogin = false, clickedPasswordLogin = false, clickedStartDay = false;

    SCENE_VALUES(VelmorMessageBoxSchoolPin, Component, panelEnterPin, panelPinWrong, panelNoConnection,
                 panelPreStartKidInfo, panelPostGameKidInfo, inputPin, inputPassword, buttonPinLogin,
                 buttonPasswordLogin, preStartKidIcon, textPreStartKidName, textPreStartGold, textPostGoldEarned,
                 textPostGoldTotal, textUserIdHint, textUserIdHint2, textVersion, textLangDesc, textPasswordHint,
                 OnButtonPinLogin, OnButtonPasswordLogin, OnButtonStartDay, OnClickLosGehts, OnDigit, OnErase,
                 OnSetLanguage, OnLanguageChosen)
};
