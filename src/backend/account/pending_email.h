#pragma once
#include "backend/transport/answers.h"

/// A mail was sent whose link somebody has to open. Until then the backend is asked whether it was; the request's id
/// and the address wait in the preferences, also when the app ends meanwhile.
struct PendingEmail {
    const char* key;  // in the preferences
    int expired;      // the error id that ends it

    bool Exists() const;
    std::string Request() const;
    std::string Address() const;
    void Begin(const std::string& request, const std::string& address) const;
    void End() const;
    /// Ends it when the backend says that the link was opened, or that it is too late for that. By then another one may
    /// have begun.
    void Answered(const std::string& request, const BaseResponse& answer) const;
};
