#pragma once
#include "backend/account/account_records.h"
#include "backend/transport/gaps.h"
#include "backend/waiting/autosave.h"

/// The signed-in account. It ends with the next sign-in, and whatever it still does ends with it.
///
/// Who changes its settings calls `SaveAndWaitForSaveToFinish` and tells how it went: a change that the backend doesn't
/// take is taken back.
class User : public Autosave {
public:
    User() : Autosave("user") {}

    std::uint64_t id = 0;  // 0 until it is loaded
    AccountSettings accountSettings;
    NotificationSettings notificationSettings;
    SchoolSettings schoolSettings;
    bool acceptedTermsAndPrivacy = false;
    std::vector<std::string> customTerms;  // identifiers in small letters

    TaskOf<bool> Load();
    bool IsWhole() const { return gaps.WasWhole(); }  // else the backend has never told all
    TaskOf<bool> Delete();                            // signs this device out, too

    // Each asks the backend only for what isn't accepted yet.
    TaskOf<bool> AcceptTermsAndPrivacy();
    TaskOf<bool> AcceptCustomTerms(std::string termIdentifier);
    bool HasAcceptedCustomTerms(const std::string& termIdentifier) const;

private:
    TaskOf<BaseResponse> SaveInternal() override;
    bool IsWorthAnotherTry(const BaseResponse& answer) const override { return answer.errorId.empty(); }
    void GaveUp() override { TakeSaved(); }
    void TakeSaved();
    void Meet(const UserLoadResponse& theirs);

    std::optional<AccountSettings> savedAccount;  // as the backend has them; none: it has never told
    std::optional<NotificationSettings> savedNotification;
    std::vector<UserSaveRequest> unheard;  // the last saves, as long as nobody knows whether the backend has taken them
    std::optional<UserSaveRequest> replaced;  // by the last save
    Gaps gaps;

    SCENE_VALUES(User, Autosave)
};
