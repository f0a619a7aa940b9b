/*
 * Generates the tasks of a block from a row of the level table. `GenerateCardsets` turns the
 * counts of the row into triples of card types, some of them mixed, and shuffles them;
 * `GenerateNumbersets` draws three numbers for each triple. `GenerateRounds` joins the two and
 * adds the text of each card.
 */
#include "games/math_training/three_cards/three_cards_tasks.h"
#include "engine/random.h"
#include "framework/levels/level_row.h"
#include "games/math_training/shared/line_tasks.h"
#include <algorithm>

namespace math_training::three_cards {

namespace {

// The first four columns count cards and add up to 30 in each row, which makes ten tasks of three
// cards. `mixed` counts tasks among these ten, not extra ones.
constexpr Level levels[] = {
    // numbers, quantities, additions, subtractions, mixed, seconds, tolerance, line
    {6, 24, 0, 0, 0, 30, 3, 20},     // level 1
    {6, 24, 0, 0, 0, 30, 3, 20},     // 2
    {15, 15, 0, 0, 0, 30, 2, 20},    // 3
    {15, 15, 0, 0, 2, 30, 2, 20},    // 4
    {15, 15, 0, 0, 4, 30, 2, 20},    // 5
    {12, 15, 3, 0, 3, 30, 2, 20},    // 6
    {6, 24, 0, 0, 0, 30, 8, 100},    // 7
    {12, 18, 0, 0, 0, 30, 5, 100},   // 8
    {14, 16, 0, 0, 0, 30, 5, 100},   // 9
    {12, 15, 3, 0, 0, 30, 5, 100},   // 10
    {12, 12, 6, 0, 6, 30, 5, 100},   // 11
    {15, 12, 3, 0, 6, 30, 4, 100},   // 12
    {15, 12, 0, 3, 6, 30, 3, 100},   // 13
    {30, 0, 0, 0, 0, 30, 40, 1000},  // 14
    {30, 0, 0, 0, 0, 30, 30, 1000},  // 15
    {30, 0, 0, 0, 0, 30, 30, 1000},  // 16
};

using enum CardType;
using Types = std::array<CardType, 3>;

/// Takes out tasks of changing types, in whole passes over the list, and lets each give a card to the one before.
std::vector<Types> TakeMixed(std::vector<Types>& tasks, size_t count) {
    std::vector<Types> mixed;
    // A pass skips tasks that begin with the type the last taken one ended with. They wait for the
    // next pass, and the limit on passes ends the loop if only such tasks remain. A whole pass can
    // take more than `count`: level 12 asks for 6 and gets 3 + 2 + 2 = 7.
    for (size_t pass = 0; pass < count && mixed.size() < count; pass++) {
        std::vector<Types> left;
        for (const Types& task : tasks) {
            bool isAsBefore = !mixed.empty() && task.front() == mixed.back().back();
            (isAsBefore ? left : mixed).push_back(task);
        }
        tasks = left;
    }
    // Neighbours of types AAA and BBB become BAA and BAB. A third task CCC then swaps with the
    // second, which gives CAB and CBC. Tasks beyond `count` keep their cards.
    for (size_t i = 1; i < std::min(count, mixed.size()); i++) std::swap(mixed[i][1], mixed[i - 1][0]);
    return mixed;
}

std::vector<Types> GenerateCardsets(const Level& level) {
    std::vector<CardType> cards(level.numbers, boxText);
    cards.insert(cards.end(), level.quantities, level.line == 20 ? box20 : box100);
    cards.insert(cards.end(), level.additions, boxTextAddition);
    cards.insert(cards.end(), level.subtractions, boxTextSubtraction);

    std::vector<Types> tasks;
    // The cards lie sorted by type, so most tasks have a single type. With 14 numbers, as in level
    // 9, the fifth task gets two numbers and a quantity.
    for (size_t i = 0; i + 2 < cards.size(); i += 3) tasks.push_back({cards[i], cards[i + 1], cards[i + 2]});
    std::vector<Types> mixed = TakeMixed(tasks, level.mixed);
    tasks.insert(tasks.end(), mixed.begin(), mixed.end());
    Random().Shuffle(tasks);
    return tasks;
}

/// None is written below the line, or is one of the two before it; on the longer lines, not next to them either.
std::vector<int> GenerateNumbersets(int line, size_t count) {
    // On the line to 20 only equal numbers are too close; after 30 and 52 on the line to 100, 29
    // to 31 and 51 to 53 are barred. Looking back two numbers keeps the three of a task different.
    int tooClose = line == 20 ? 0 : 1;
    std::vector<int> numbers;
    auto isUnwanted = [&](int drawn) {
        auto isClose = [&](int former) { return std::abs(drawn - former) <= tooClose; };
        return drawn == line / 2 ||
               std::any_of(numbers.end() - std::min<size_t>(numbers.size(), 2), numbers.end(), isClose);
    };
    while (numbers.size() < count)
        numbers.push_back(DrawAgainWhile(isUnwanted, [&] { return Random().Exclusive(1, line); }));
    return numbers;
}

std::string TextOf(CardType type, int value) {
    switch (type) {
    case boxTextAddition: return shared::AdditionWithinTen(value);
    case boxTextSubtraction: return shared::SubtractionWithinTen(value);
    default: return std::to_string(value);
    }
}

}  // namespace

const Level& LevelAt(int level) { return RowOf(levels, level); }

const char* Card::Template() const {
    switch (type) {
    case box20: return "box20";
    case box100: return "box100";
    default: return "boxText";
    }
}

std::deque<Triple> GenerateRounds(const Level& level) {
    std::vector<Types> types = GenerateCardsets(level);
    std::vector<int> numbers = GenerateNumbersets(level.line, 3 * types.size());
    std::deque<Triple> block(types.size());
    for (size_t i = 0; i < numbers.size(); i++) {
        // Number 7 belongs to task 2, card 1, both counted from 0.
        CardType type = types[i / 3][i % 3];
        block[i / 3][i % 3] = {type, numbers[i], TextOf(type, numbers[i])};
    }
    return block;
}

}  // namespace math_training::three_cards
