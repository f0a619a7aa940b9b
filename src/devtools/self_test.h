#pragma once
#include "engine/tasks/task.h"

/// Tries the way of a math assessment's result: makes up a large one, writes it, reads it again, and sends it for the
/// account's first child. That child's training follows the made-up scores from then on.
struct TxDeveloperModeTobixErrorTest {
    static inline bool error = false;  // a result could not be read again, in this or an earlier try

    /// Tells whether the backend has taken it.
    static TaskOf<bool> GenerateRandomTobixTestAndSerializeAndDeserialize();
};
