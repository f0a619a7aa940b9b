#pragma once
#include "engine/tasks/task.h"

/// What came of sending something that waits.
enum class Outcome {
    Taken,     // the backend has it
    HeldBack,  // the backend refuses it, or there is nothing to send now: others may go on, and no round comes for it
    Unclear,   // nobody knows yet whether the backend has it: others may go on, and another round comes
    Failed,    // the backend can't just now, or nobody answers: others would fail, too
};

inline Outcome OutcomeOf(const auto& reply) {
    return reply.succeeded ? Outcome::Taken : reply.refused ? Outcome::HeldBack : Outcome::Failed;
}

inline TaskOf<bool> IsTaken(TaskOf<Outcome> sending) { co_return co_await sending == Outcome::Taken; }
