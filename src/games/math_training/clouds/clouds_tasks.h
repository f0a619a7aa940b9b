#pragma once
#include <vector>

namespace math_training::clouds {

/// The clouds that flash, one after the other, by their numbers. A flash is a target when its cloud is the one of `n`
/// flashes before; for the first ones of a block, those lie in the block before.
///
///     … 3 0 │ 3 1 4 1 4 2 …      n = 2
///             ▲     ▲ ▲
using Block = std::vector<int>;

Block DrawAnyBlock(int size, int clouds);
/// As long as the one before, and half of it targets.
Block DrawBlock(const Block& before, int n, int clouds);

}  // namespace math_training::clouds
