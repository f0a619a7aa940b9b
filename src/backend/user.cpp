/*
 * Loads the account by one request and copies the answer into the members; when the call fails, it
 * returns before touching them, so earlier values stay.
 */
#include "backend/user.h"
#include "backend/client.h"

COMPONENT(User)

TaskOf<bool> User::Load() {
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::UserLoad());
    if (!reply) co_return false;
    id = reply->id;
    accountSettings = reply->account;
    notificationSettings = reply->notification;
    schoolSettings = reply->school;
    acceptedTermsAndPrivacy = reply->acceptedTermsAndPrivacy;
    customTerms = reply->customTerms;
    co_return true;
}
