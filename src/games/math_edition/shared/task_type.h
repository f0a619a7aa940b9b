#pragma once
#include <boost/describe.hpp>
#include <vector>

namespace math_edition {

BOOST_DEFINE_ENUM_CLASS(TaskType, Addition, Subtraction)

/// How many tasks of each kind one pass makes. A block is filled with whole passes.
struct Rules {
    int additions = 1, subtractions = 0;

    /// The kinds of a block's tasks. Throws when a pass makes none, or when they come to more than `most`.
    std::vector<TaskType> Fill(int blockSize, int most) const;
};

}  // namespace math_edition
