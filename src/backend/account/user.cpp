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
    if (reply->account) {
        savedAccount = reply->account;
        Preferences().Set(schoolKey, int(reply->account->school));
    }
    if (reply->notification) savedNotification = reply->notification;
    if (!needToSave) TakeSaved();
    schoolSettings = reply->school;
    acceptedTermsAndPrivacy = reply->acceptedTermsAndPrivacy;
    customTerms = reply->customTerms;
    co_return true;
}

template <class Value> static bool IsBlank(const Value&) { return false; }
/// As an empty field gives it.
static bool IsBlank(const std::vector<std::string>& list) { return std::ranges::all_of(list, &std::string::empty); }

/// Fills in what this device has nothing of: an earlier answer may have lacked it. A switch is never empty.
template <class Record>
static void Complete(Record& ours, std::optional<Record>& saved, const std::optional<Record>& there) {
    if (!there) return;
    const bool isNew = !saved;
    const Record before = saved.value_or(Record()), empty;
    saved = before;
    boost::mp11::mp_for_each<boost::describe::describe_members<Record, boost::describe::mod_public>>([&](auto member) {
        auto value = member.pointer;
        if (!isNew && std::is_same_v<std::decay_t<decltype(ours.*value)>, bool>) return;
        if (before.*value != empty.*value || *there.*value == empty.*value) return;
        saved.value().*value = *there.*value;
        if (ours.*value == before.*value || IsBlank(ours.*value)) ours.*value = *there.*value;
    });
}

TaskOf<BaseResponse> User::SaveInternal() {
    TarnukAPI& client = TarnukAPI::Instance();
    // All of it is sent, so what was never read must not go out empty.
    auto request = RequestTarnuk::UserLoad();
    request.takesLonger = true;  // as the save does
    auto look = co_await client.Call(request);
    if (!look) co_return look.answer;
    Complete(accountSettings, savedAccount, look->account);
    Complete(notificationSettings, savedNotification, look->notification);
    accountSettings.AfterReading();
    if (!savedAccount || !savedNotification) {
        client.SetError("The backend has never told all of the account");
        co_return client.Error;
    }
    using enum TarnukAPI::TxProduct;
    UserSaveRequest sent{accountSettings, notificationSettings, client.Product == Partner || client.Product == BRELT};
    auto reply = co_await client.Call(RequestTarnuk::UserSave(sent));
    std::string staying = reply->payload.empty() ? savedNotification->email : reply->payload;  // which may be lacking
    if (reply->HasError(ErrorTarnuk::userDuplicateEmail)) savedNotification->email = staying;
    if (sent.verifyEmail && !reply->payload2.empty()) {
        // The former address stays until somebody opens the link in the mail to the new one.
        TarnukAPI::verification.Begin(reply->payload2, sent.notificationSettings.email);
        notificationSettings.email = sent.notificationSettings.email = staying;
    }
    if (reply) {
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
    if (!co_await client.Call(RequestTarnuk::UserDelete())) co_return false;
    for (int i = 0; i < client.Subusers->Count(); i++) TobixMathDataStore::DeleteLocalData(client.Subusers->Item(i).id);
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
