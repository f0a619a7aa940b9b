#pragma once
#include "engine/animation/character.h"
#include <map>

/// Flags and triggers by name that decide which clip the character on the same object plays.
///
///     "StateMachine": { "start": "idle", "steps": [
///         { "from": "idle", "when": "talking", "to": "talk" },
///         { "from": "talk", "when": "!talking", "to": "idle" },
///         { "when": "happy", "to": "happy" },                        from any state
///         { "from": "happy", "to": "idle" } ] }                      when its clip has ended
class StateMachine : public Component {
public:
    void Set(std::string_view flag, bool on = true);
    bool IsSet(std::string_view flag) const;
    /// Taken by the next step that waits for it; until then it stays.
    void Trigger(std::string_view name);

    const std::string& State() const { return state; }
    /// Lets a state play another clip than the one of its name.
    void Clip(std::string_view state, std::string_view clip);

    struct StateStep {
        std::string from, when, to;
        float fade = 0.2f;
    };

private:
    void Enabled() override;
    void ClipEnded(const std::string& clip);
    void Follow(bool clipEnded);
    void Enter(const std::string& next, float fade);

    std::string start, state;
    std::vector<StateStep> steps;
    std::map<std::string, std::string> clips;  // by state, where the names differ
    std::map<std::string, bool, std::less<>> flags;
    std::vector<std::string> triggers;

    SCENE_VALUES(StateMachine, Component, start, steps, clips)
};
BOOST_DESCRIBE_STRUCT(StateMachine::StateStep, (), (from, when, to, fade))
