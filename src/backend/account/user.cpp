#include "backend/account/user.h"
#include "app/settings/device.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"

COMPONENT(User)

TaskOf<bool> User::Load() {
    TarnukAPI& client = TarnukAPI::Instance();
    auto reply = co_await client.Call(RequestTarnuk::UserLoad());
    if (!reply) co_return false;
    if (!gaps.MayBeTaken(reply->id && reply->account && reply->notification)) {
        client.SetError("The answer holds no account");
        co_return false;
    }
    if (reply->id) id = reply->id;
    if (reply->account) savedAccount = reply->account;
    if (reply->notification) savedNotification = reply->notification;
    TakeSaved();
    schoolSettings = reply->school;
    acceptedTermsAndPrivacy = reply->acceptedTermsAndPrivacy;
    customTerms = reply->customTerms;
    co_return true;
}

TaskOf<BaseResponse> User::SaveInternal() {
    TarnukAPI& client = TarnukAPI::Instance();
    if (!savedAccount || !savedNotification) {  // a save sends them whole, and would empty what was never read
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
    accountSettings = savedAccount.value_or(AccountSettings());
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
