#pragma once
#include "engine/clock.h"

/// What an answer lacks may be lost for a moment, or never be sent at all. Who can't go on without it asks again and
/// again, and takes the answer as it is when it has lacked something each time for a while.
class Gaps {
public:
    /// Hears of each answer. Whether it can be taken.
    bool MayBeTaken(bool isWhole) {
        constexpr double patience = 20;
        constexpr int fewest = 3;  // a device may sleep between two damaged ones
        if (isWhole) answers = 0;
        else if (answers++ == 0) since = Clock::RealSeconds();
        return isWhole || (answers >= fewest && Clock::RealSeconds() - since >= patience);
    }

private:
    int answers = 0;  // in a row that lacked something
    double since = 0;
};
