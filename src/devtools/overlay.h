#pragma once
#include "app/services.h"
#include "devtools/swipes.h"
#include "engine/data/date_time.h"
#include "engine/drawing/text.h"
#include <deque>

class Subuser;

/// Lies over every scene for those who have a developer's account: the log, the account with its children, and buttons
/// that change both. A long swipe upward opens it, and so does every exception; one downward closes it.
class TxDeveloperMode : public TxSingleton<TxDeveloperMode> {
public:
    static constexpr ServicePolicy policy;

    static bool userIsDeveloper();
    void ShowDebugControl(bool show);
    void Close() { ShowDebugControl(false); }

    // ---- the app
    void OnClearLog();
    void OnReloadScene();
    void OnShowLastAutoPilotResult();
    void OnSaveLastGamesCsv() { LogNotYetImplemented(); }
    void OnDeleteCoachingTriggers();
    void OnClearPlayerPrefs();  // the login too; ends the app
    void OnTestTobixSerialization() { Start(TestTobixSerialization()); }

    // ---- the account
    void OnQuickLogin();  // shows or hides the logins of the build's settings
    void OnToggleTherapist();
    void OnToggleSipunaStudie();
    void OnSetAllKidsPlayable();

    // ---- the selected child
    void OnToggleKidDeveloper();
    void OnEnableAllBadges();
    void OnSetAllGamesToMax();
    void OnSetAllGamesTo1();
    void OnAdd100Coins();

private:
    struct LogMessage {
        enum Type { Message, Exception };
        DateTime dt;
        Type type;
        std::string message;
    };

    void Began() override;
    void LateFrame() override;
    void SwipeManager_OnSwipeDetected(Swipe direction, Vec2 velocity);
    void VelmorLogHandler_OnLogMessage(const std::string& message) { AddLog(message); }
    void VelmorLogHandler_OnException(const std::string& message);
    void AddLog(std::string message, LogMessage::Type type = LogMessage::Message);
    void RenderLog();
    void QuickLogin(const std::string& who);
    Task TestTobixSerialization();

    // Each gives what a button needs, or says in the log that it is missing.
    bool IsSignedIn();
    bool HasChildren();
    Subuser* SelectedChild();
    void LogNotLoggedIn();
    void LogNoKidSelected();
    void LogNotYetImplemented();

    Ref<Object> canvas, goQuickLoginButtons, quickButtonsTemplate;
    Ref<Text> textLog, textUserId;
    std::deque<LogMessage> logs;  // the oldest first
    bool hasNewLogs = false;      // since they were last drawn

    SCENE_VALUES(TxDeveloperMode, Component, canvas, goQuickLoginButtons, quickButtonsTemplate, textLog, textUserId,
                 Close, OnClearLog, OnReloadScene, OnShowLastAutoPilotResult, OnSaveLastGamesCsv,
                 OnDeleteCoachingTriggers, OnClearPlayerPrefs, OnTestTobixSerialization, OnQuickLogin,
                 OnToggleTherapist, OnToggleSipunaStudie, OnSetAllKidsPlayable, OnToggleKidDeveloper, OnEnableAllBadges,
                 OnSetAllGamesToMax, OnSetAllGamesTo1, OnAdd100Coins)
};
