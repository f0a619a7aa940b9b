#pragma once
#include "engine/animation/character.h"
#include <map>

/// Flags and triggers by name that decide which clip a character plays.
class StateMachine : public Component {
public:
    void Set(std::string_view flag, bool on);
    bool IsSet(std::string_view flag) const;
    void Trigger(std::string_view name);
};
