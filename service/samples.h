#pragma once
#include "call.h"

// Accounts for a person who tries the app: a parent with a past, a school, a therapist, a developer, a store's review.

constexpr const char* samplePassword = "lantern";  // of them all

/// Makes those that aren't there, and gives the links that sign in with each.
QuickLogins MakeSamples(Service& service, const std::string& storeReviewEmail);
