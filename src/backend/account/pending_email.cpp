/*
 * Keeps a request and its address in the preferences under two keys, the second made from the
 * first, so both are written and deleted together. The object itself never changes, hence the
 * const methods.
 */
#include "backend/account/pending_email.h"
#include "engine/storage/preferences.h"

static std::string AddressKey(const PendingEmail& pending) { return std::string(pending.key) + "_Email"; }

bool PendingEmail::Exists() const { return Preferences().Has(key); }
std::string PendingEmail::Request() const { return Preferences().Text(key); }
std::string PendingEmail::Address() const { return Preferences().Text(AddressKey(*this)); }

void PendingEmail::Begin(const std::string& request, const std::string& address) const {
    Preferences().Set(key, request);
    Preferences().Set(AddressKey(*this), address);
    Preferences().Save();
}

void PendingEmail::End() const {
    Preferences().Delete(key);
    Preferences().Delete(AddressKey(*this));
    Preferences().Save();
}

void PendingEmail::Answered(const std::string& request, const BaseResponse& answer) const {
    // Begin may have stored another request while the call ran, and End would delete that one.
    // After any other error the request stays and can be asked about again.
    if (request == Request() && (answer.success || answer.HasError(expired))) End();
}
