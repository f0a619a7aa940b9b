#pragma once
#include "engine/input/script.h"
#include <map>

namespace Scripts {

struct Kind {
    Maker maker;
    bool takesLong = false;
};

/// The steps that every script knows; see script.h.
std::map<std::string, Kind> UsualSteps();

}  // namespace Scripts
