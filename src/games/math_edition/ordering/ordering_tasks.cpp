/*
 * Draws the numbers of the rounds and reads the levels that say how many rounds of each kind make
 * a block. Numbers within a round always differ, so there is just one right order. It is sorted
 * out of the round when asked for, while the round keeps the order shown.
 */
#include "games/math_edition/ordering/ordering_tasks.h"
#include "engine/data/json.h"
#include "engine/random.h"

namespace math_edition::ordering {

namespace {

struct Range {
    int least, most;
};

Four DrawDifferent(const std::array<Range, 4>& ranges) {
    Four numbers{};
    // Places not yet filled hold 0, which does no harm as long as every range starts above it.
    auto isThere = [&](int number) { return std::ranges::count(numbers, number) > 0; };
    for (size_t i = 0; i < numbers.size(); i++)
        numbers[i] = DrawAgainWhile(isThere, [&] { return Random().Inclusive(ranges[i].least, ranges[i].most); });
    // The mixed ranges rise from left to right, so without this the tiles would often lie nearly
    // in order already.
    Random().Shuffle(numbers);
    return numbers;
}

struct TxrGame26Levelling {
    std::vector<TxrGame26Level> levels;
};
BOOST_DESCRIBE_STRUCT(TxrGame26Levelling, (), (levels))

}  // namespace

Four GenerateItems(int numberOfNumbers) {
    // pow works in floating point, so the result is rounded, not cut off. Three digits give 100,
    // and a range from 100 to 999.
    int least = int(std::lround(std::pow(10, numberOfNumbers - 1)));
    Range range{least, least * 10 - 1};
    return DrawDifferent({range, range, range, range});
}

Four GenerateItemsGemischt() {
    constexpr std::array<Range, 4> mixtures[] = {
        // the range of each number
        {{{11, 99}, {101, 999}, {101, 999}, {1001, 9999}}},
        {{{11, 99}, {101, 999}, {1000, 9999}, {1000, 9999}}},
        {{{100, 999}, {100, 999}, {1000, 9999}, {1000, 9999}}},
    };
    return DrawDifferent(mixtures[Random().Index(std::size(mixtures))]);
}

Four G26GameRound::correctOrder() const {
    Four sorted = boxes;
    std::ranges::sort(sorted);
    return sorted;
}

std::deque<G26GameRound> TxrGame26Level::Block() const {
    std::deque<G26GameRound> block;
    for (int i = 0; i < zweistellig; i++) block.push_back({"Zweistellig", GenerateItems(2), zeit});
    for (int i = 0; i < dreistellig; i++) block.push_back({"Dreistellig", GenerateItems(3), zeit});
    for (int i = 0; i < vierstellig; i++) block.push_back({"Vierstellig", GenerateItems(4), zeit});
    for (int i = 0; i < gemischt; i++) block.push_back({"Gemischt", GenerateItemsGemischt(), zeit});
    return block;
}

void TxrGame26Level::Try(int) const {
    // The largest count is enough to find both a level without rounds and one with too many of a
    // kind.
    int most = std::max({zweistellig, dreistellig, vierstellig, gemischt});
    if (most < 1 || most > 1000) throw std::runtime_error(fmt::format("it asks for {} rounds", most));
    if (zeit < 1) throw std::runtime_error("it leaves no time");
}

LevelTable<TxrGame26Level> ReadLevels(std::string_view file, std::string_view json) {
    LevelTable<TxrGame26Level> table({.zweistellig = 10, .zeit = 45});
    // Ten rounds with two digits and 45 seconds each, for when the file yields no usable level.
    try {
        auto levelling = FromJson<TxrGame26Levelling>(json).value_or(TxrGame26Levelling());
        // An empty list is treated like unreadable text: it is logged and the level above remains.
        if (levelling.levels.empty()) throw JsonError("there are no levels");
        for (const TxrGame26Level& level : levelling.levels)
            table.Add([&] { return level; }, 0, fmt::format("{}, level {}", file, table.Count() + 1));
    } catch (const JsonError& error) {
        LogError("{}: {}", file, error.what());
    }
    return table;
}

}  // namespace math_edition::ordering
