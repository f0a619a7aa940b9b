#pragma once
#include "games/math_edition/shared/dots.h"
#include <boost/describe.hpp>
#include <deque>
#include <functional>

namespace math_edition {

BOOST_DEFINE_ENUM_CLASS(Field, Field25, Field50, Field100)  // 5 × 5, 5 × 10 and 10 × 10 dots

/// So many groups of so many dots. Dividing asks for the dots of a group, multiplying for all.
struct Groups {
    int count = 0, dotsEach = 0;

    int Dots() const { return count * dotsEach; }
    bool Fit(Field field) const;  // each beginning a row
    bool operator==(const Groups&) const = default;
};

/// What the levels of dividing and of multiplying have in common.
struct DotLevel {
    Field field = Field::Field50;
    int fieldsCovered = 0;  // tasks of a block
    int timeInSeconds = 0;
    float feedbackTime = 0;  // seconds
};

struct DotTask : DotLevel {
    Groups groups;
    bool coverField = false;
};

/// Makes one task after the other, none like the latest ones. A new level begins a new run of covered fields.
class DotTasks {
public:
    struct Rule {
        DotLevel level;
        std::function<Groups()> draw;
        size_t noDuplicateLookbackWindow = 10;
    };
    DotTask Next(int level, const Rule& rule, int blockSize);

private:
    int poolLevel = -1;
    CoverPool coveredFieldDistribution;
    std::deque<Groups> itemHistory;  // the oldest first
};

/// A number is complete when one more digit would pass the solution.
constexpr bool IsComplete(int typed, int solution) { return typed >= solution || typed * 10 > solution; }

}  // namespace math_edition
