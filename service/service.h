#pragma once
#include "behaviour.h"
#include "clock.h"
#include "request_log.h"
#include "settings.h"
#include "store.h"

/// What the running program holds.
struct Service {
    std::filesystem::path folder;
    Store store;
    Keys keys = {};
    Addresses addresses = {};
    std::string accessCode = {};  // of the build settings
    ServiceClock clock = {};
    Behaviours behaviours = {};
    RequestLog log = {};
};
