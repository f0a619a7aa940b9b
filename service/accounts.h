/*
 * Accounts as requests see them, and below, the helpers for code that creates accounts or looks
 * them up by address.
 */
#pragma once
#include "call.h"

std::string LoadAccount(Call& call);
std::string SaveAccount(Call& call);
std::string DeleteAccount(Call& call);
std::string AcceptTerms(Call& call);
std::string AcceptFurtherTerm(Call& call);

std::int64_t NewAccount(Call& call);
/// 0 when nobody has the address.
std::int64_t AccountWithEmail(Call& call, std::string_view email);
void SetEmail(Call& call, std::int64_t account, std::string_view email);
