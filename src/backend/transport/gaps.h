#pragma once
#include "engine/clock.h"

/// What an answer lacks was lost for a moment, or is never sent. Who needs it asks again and again, and takes the
/// answer as it is when nothing else has come for a while. After a whole one only whole ones count.
class Gaps {
public:
    /// Hears of each answer. Whether it can be taken.
    bool MayBeTaken(bool isWhole) {
        constexpr double patience = 20;  // without the time that the device sleeps
        constexpr int fewest = 3;
        if (isWhole) wasWhole = true;
        else if (answers++ == 0) since = Clock::MovingSeconds();
        return wasWhole ? isWhole : answers >= fewest && Clock::MovingSeconds() - since >= patience;
    }
    bool WasWhole() const { return wasWhole; }

private:
    bool wasWhole = false;
    int answers = 0;  // that lacked something
    double since = 0;
};
