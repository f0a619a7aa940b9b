/*
 * Moves a character through named states. Flags stay until changed, and triggers wait in a list
 * until a step uses them; either of these, or the end of a clip, makes `Follow` look for an open
 * step and `Enter` fade to the new state's clip. While inactive, changes are just stored, and
 * `Enabled` works through them from `start`.
 */
#include "engine/animation/state_machine.h"
#include <algorithm>

COMPONENT(StateMachine)

void StateMachine::Enabled() {
    auto& character = Need<Character>();
    // This runs at each showing, so the old listener goes first; otherwise one ended clip would be
    // reported twice.
    character.Ended.RemoveAll(this);
    character.Ended.Add(this, &StateMachine::ClipEnded);
    // Shown again, it begins anew with the flags as they are.
    Enter(start, 0);
    Follow(false);
}

void StateMachine::Set(std::string_view flag, bool on) {
    flags.insert_or_assign(std::string(flag), on);
    if (IsActive()) Follow(false);
}

bool StateMachine::IsSet(std::string_view flag) const {
    auto found = flags.find(flag);
    return found != flags.end() && found->second;
}

void StateMachine::Trigger(std::string_view name) {
    triggers.emplace_back(name);
    if (IsActive()) Follow(false);
}

void StateMachine::Clip(std::string_view of, std::string_view clip) {
    clips[std::string(of)] = clip;
    if (state == of && IsActive()) Enter(state, 0.2f);
}

void StateMachine::ClipEnded(const std::string&) { Follow(true); }

void StateMachine::Enter(const std::string& next, float fade) {
    state = next;
    auto named = clips.find(state);
    const std::string& clip = named == clips.end() ? state : named->second;
    if (!clip.empty()) Need<Character>().Fade(clip, fade);
}

/// Takes steps as long as one is open; never more than there are, so that a ring of open steps comes to an end.
void StateMachine::Follow(bool clipEnded) {
    for (size_t taken = 0; taken < steps.size(); taken++) {
        // The first open step in the list wins. One without `from` that leads to the present state
        // needs a waiting trigger, since a flag that stays set would enter it again and again.
        auto open = std::ranges::find_if(steps, [&](const StateStep& step) {
            if (!step.from.empty() ? step.from != state
                                   : step.to == state && std::ranges::find(triggers, step.when) == triggers.end())
                return false;
            if (step.when.empty()) return clipEnded;
            if (step.when[0] == '!') return !IsSet(std::string_view(step.when).substr(1));
            return IsSet(step.when) || std::ranges::find(triggers, step.when) != triggers.end();
        });
        if (open == steps.end()) return;
        // One trigger pays for one step; equal ones behind it stay.
        if (auto used = std::ranges::find(triggers, open->when); used != triggers.end()) triggers.erase(used);
        clipEnded = false;
        Enter(open->to, open->fade);
    }
}
