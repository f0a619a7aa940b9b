#pragma once
#include "games/math_edition/shared/level_table.h"
#include <boost/describe.hpp>

namespace math_edition::ordering {

using Four = std::array<int, 4>;  // from left to right; 0 is an empty slot

/// Four different numbers of so many digits, in any order.
Four GenerateItems(int numberOfNumbers);
/// Likewise, of two to four digits.
Four GenerateItemsGemischt();

struct G26GameRound {
    std::string type;  // "Zweistellig", "Dreistellig", "Vierstellig" or "Gemischt"
    Four boxes{};
    int timeToAnswer = 0;  // seconds

    Four correctOrder() const;
};

/// One level: the rounds of each kind in a block, which come in this order.
struct TxrGame26Level {
    int zweistellig = 0, dreistellig = 0, vierstellig = 0, gemischt = 0;
    int zeit = 0;  // seconds

    std::deque<G26GameRound> Block() const;
    void Try(int blockSize) const;
};
BOOST_DESCRIBE_STRUCT(TxrGame26Level, (), (zweistellig, dreistellig, vierstellig, gemischt, zeit))

/// From `{ "levels": [ … ] }`. Where the first level, or the whole text, is of no use, an easy level stands in.
LevelTable<TxrGame26Level> ReadLevels(std::string_view file, std::string_view json);

}  // namespace math_edition::ordering
