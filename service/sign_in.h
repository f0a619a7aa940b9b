#pragma once
#include "call.h"

// Ways to an account. Each gives a device token pair, {"token", "secret"}.

std::string Login(Call& call);  // with the device's own token, or as a new device with a new account
std::string LoginWithPassword(Call& call);
std::string LoginByEmail(Call& call);  // sends a mail; signed in once its link was opened
std::string EmailLoginStatus(Call& call);
std::string AccountType(Call& call);
std::string LoginElsewhere(Call& call);  // by a printed code or a login at another service
std::string ConnectLoginElsewhere(Call& call);

std::string VerifyEmail(Call& call);  // sends a mail; the account has the new address once its link was opened
std::string EmailVerificationStatus(Call& call);

/// Starts the verification of an account's new address and gives its id.
std::string SendVerification(Call& call, const std::string& email);

/// Whether it is too late to open the mail's link. An app that still waits for it is told the same.
bool HasExpired(Call& call, const std::string& mail);

/// Makes a device token pair for the account: {"token", "secret"}.
std::string NewDevice(Call& call, std::int64_t account);
