#pragma once
#include "app/message_boxes/message_box.h"
#include "backend/account/account_records.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

/// "EmailNotificationSettings": which mails the account gets, where, in which language, and who gets a copy.
///
///     form ─┬─ with copies: consent ─┬─ declined: the box closes
///           └────────────────────────┴─ busy ─┬─ saved
///                                             └─ failed ── back to the form
class VelmorMessageBoxEmailNotificationSettings : public Component {
public:
    void OnEnteredEmailChanged() { saveButton->interactable = CheckMailSettings(); }
    void SaveEmailSettings();
    void OnExitBccDisclaimer(bool userAcceptedDisclaimer) { userAcceptedBccDisclaimer = userAcceptedDisclaimer; }
    bool CheckMailSettings() const;

private:
    void Started() override;
    void EveryFrame() override;
    Task Save();
    TaskOf<bool> AskForConsent();
    void WriteInto(NotificationSettings& settings) const;
    void TakeOver(NotificationSettings& settings) const;
    void ShowError(std::string_view text);
    void Show(const Ref<VelmorMessageboxPanel>& page) { Need<VelmorMessageboxCanvas>().ShowPanel(page.Get()); }

    Ref<Toggle> news, training, progressTest, screener;
    Ref<Toggle> emailUserLanguageGerman, emailUserLanguageEnglish;
    Ref<InputField> emailUser, emailTeacher;  // the second takes several, with ";" between them
    Ref<Button> saveButton;
    Ref<Text> errorMessage, bccDisclaimer;
    Ref<VelmorMessageboxPanel> successMessageboxPanel, errorMessageboxPanel, busyMessageboxPanel, bccEmailAlertPanel;
    std::optional<bool> userAcceptedBccDisclaimer;  // none: not answered yet
    NotificationSettings before, shown;             // when the box was filled: the account's, and what its fields say
    TaskHandle saving;

    SCENE_VALUES(VelmorMessageBoxEmailNotificationSettings, Component, news, training, progressTest, screener,
                 emailUserLanguageGerman, emailUserLanguageEnglish, emailUser, emailTeacher, saveButton, errorMessage,
                 bccDisclaimer, successMessageboxPanel, errorMessageboxPanel, busyMessageboxPanel, bccEmailAlertPanel,
                 OnEnteredEmailChanged, SaveEmailSettings, OnExitBccDisclaimer)
};
