#include "backend/account/user.h"
#include "app/settings/device.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "engine/storage/preferences.h"

COMPONENT(User)

constexpr auto schoolKey = "TarnukAPI_IsSchool";  // whose children need their PINs, whatever an answer lacks

TaskOf<bool> User::Load() {
    TarnukAPI& client = TarnukAPI::Instance();
    auto reply = co_await client.Call(RequestTarnuk::UserLoad());
    if (!reply) co_return false;
    if (!gaps.MayBeTaken(reply->id && reply->account && reply->notification)) {
        client.SetError("The answer holds no account");
        co_return false;
    }
    if (reply->id) id = reply->id;
    if (!needToSave) {  // nothing of this device is on its way: all is taken as it comes
        unheard.clear();
        if (reply->account) savedAccount.reset();
        if (reply->notification) savedNotification.reset();
    }
    Meet(reply.answer);
    if (reply->account) Preferences().Set(schoolKey, int(savedAccount->school));
    if (!needToSave) TakeSaved();
    schoolSettings = reply->school;
    acceptedTermsAndPrivacy = reply->acceptedTermsAndPrivacy;
    customTerms = reply->customTerms;
    co_return true;
}

template <class Value> static bool AreSame(const Value& one, const Value& other) { return one == other; }
/// An empty field gives one empty address.
static bool AreSame(const std::vector<std::string>& one, const std::vector<std::string>& other) {
    return Join(one, ";") == Join(other, ";");
}

/// That record, with all that the answer tells.
static UserSaveRequest Over(UserSaveRequest there, const UserLoadResponse& answer) {
    if (answer.account) ReadMembers(*answer.account, there.accountSettings);
    if (answer.notification) ReadMembers(*answer.notification, there.notificationSettings);
    return there;
}

/// What was changed here stays, and goes out with the next save; all else becomes as the backend has it now. What this
/// device has sent last is no change of others, nor is what an answer lacks.
void User::Meet(const UserLoadResponse& theirs) {
    auto meet = [this](auto& ours, auto& saved, const auto& there, auto sent) {
        if (!saved) saved.emplace();
        boost::mp11::mp_for_each<MembersOf<std::decay_t<decltype(ours)>>>([&](auto member) {
            auto value = member.pointer;
            auto isIt = [&](auto& save) { return AreSame(save.*sent.*value, there.*value); };
            if (std::ranges::any_of(unheard, isIt)) return;
            if (AreSame(ours.*value, (*saved).*value)) ours.*value = there.*value;
            (*saved).*value = there.*value;
        });
    };
    UserSaveRequest there =
        Over({savedAccount.value_or(AccountSettings()), savedNotification.value_or(NotificationSettings())}, theirs);
    accountSettings.BeforeWriting();
    if (savedAccount) savedAccount->BeforeWriting();
    if (theirs.account) meet(accountSettings, savedAccount, there.accountSettings, &UserSaveRequest::accountSettings);
    if (theirs.notification)
        meet(notificationSettings, savedNotification, there.notificationSettings,
             &UserSaveRequest::notificationSettings);
    accountSettings.AfterReading();
    if (savedAccount) savedAccount->AfterReading();
}

TaskOf<BaseResponse> User::SaveInternal() {
    TarnukAPI& client = TarnukAPI::Instance();
    // All of it is sent, so what others have changed, or was never read, must be in it.
    auto request = RequestTarnuk::UserLoad();
    request.takesLonger = true;  // as the save does
    auto look = co_await client.Call(request);
    // What was there before the last save may come from a copy that lags behind. If it stays, somebody has set it back.
    auto tellsOnly = [&](const UserSaveRequest& known) { return ToJson(Over(known, look.answer)) == ToJson(known); };
    auto isReplaced = [&] {
        return look && replaced && tellsOnly(*replaced) && !tellsOnly({*savedAccount, *savedNotification});
    };
    for (int looks = 1; looks < 3 && isReplaced(); looks++) {
        co_await Seconds(1);
        look = co_await client.Call(request);
    }
    if (!look) co_return look.answer;
    Meet(look.answer);
    if (!savedAccount || !savedNotification) {
        client.SetError("The backend has never told all of the account");
        co_return client.Error;
    }
    using enum TarnukAPI::TxProduct;
    UserSaveRequest sent{accountSettings, notificationSettings, client.Product == Partner || client.Product == BRELT};
    unheard.push_back(sent);
    // A new address that waits for its confirmation isn't the account's by this.
    if (sent.verifyEmail) unheard.back().notificationSettings.email = savedNotification->email;
    auto reply = co_await client.Call(RequestTarnuk::UserSave(sent));
    if (reply || reply.refused) unheard.clear();
    std::string staying = reply->payload.empty() ? savedNotification->email : reply->payload;  // which may be lacking
    if (reply->HasError(ErrorTarnuk::userDuplicateEmail)) savedNotification->email = staying;
    if (sent.verifyEmail && !reply->payload2.empty()) {
        // The former address stays until somebody opens the link in the mail to the new one.
        TarnukAPI::verification.Begin(reply->payload2, sent.notificationSettings.email);
        notificationSettings.email = sent.notificationSettings.email = staying;
    }
    if (reply) {
        replaced = {*savedAccount, *savedNotification};
        savedAccount = sent.accountSettings;
        savedNotification = sent.notificationSettings;
    }
    co_return reply.answer;
}

void User::TakeSaved() {
    accountSettings = savedAccount.value_or(AccountSettings{.school = Preferences().Int(schoolKey) == 1});
    notificationSettings = savedNotification.value_or(NotificationSettings());
}

TaskOf<bool> User::Delete() {
    TarnukAPI& client = TarnukAPI::Instance();
    auto reply = co_await client.Call(RequestTarnuk::UserDelete());
    bool wasGone = reply->HasError(ErrorTarnuk::userNotFound);  // the answer to an earlier try was lost
    if (!reply && !wasGone) co_return false;
    client.ClearError();
    for (Subuser* child : client.Subusers->object().AllBelow<Subuser>()) TobixMathDataStore::DeleteLocalData(child->id);
    for (auto& file : WaitingFile::All())
        if (file.account == id) file.Delete();
    Subusers::ForgetLastKnown();
    client.Logout();
    client.RemoveAccountFromDevice();
    client.CancelMigration();
    co_return true;
}

static std::string DeviceText() { return ThisDevice::Name() + " - " + ThisDevice::Model(); }

TaskOf<bool> User::AcceptTermsAndPrivacy() {
    if (!acceptedTermsAndPrivacy)
        acceptedTermsAndPrivacy =
            bool(co_await TarnukAPI::Instance().Call(RequestTarnuk::UserAcceptTermsAndPrivacy({DeviceText()})));
    co_return acceptedTermsAndPrivacy;
}

TaskOf<bool> User::AcceptCustomTerms(std::string termIdentifier) {
    std::string term = LowerCase(termIdentifier);
    if (HasAcceptedCustomTerms(term)) co_return true;
    if (!co_await TarnukAPI::Instance().Call(RequestTarnuk::UserAcceptCustomTerm({DeviceText(), term})))
        co_return false;
    customTerms.push_back(term);
    co_return true;
}

bool User::HasAcceptedCustomTerms(const std::string& termIdentifier) const {
    return std::ranges::count(customTerms, LowerCase(termIdentifier)) > 0;
}
