/*
 * Checks RandomNumbers for its bounds, its fixed sequences, the spread of its fractions and its
 * work on lists. Each test seeds a generator of its own, so the statistical checks meet the same
 * draws in each run and don't fail now and then.
 */
#include "engine/random.h"

#include <climits>
#include <doctest/doctest.h>
#include <set>

TEST_CASE("bounds of whole numbers") {
    RandomNumbers random(1);
    // A bound that isn't above first, as in 5 and 2, gives first itself from both calls. With at
    // most four possible values, 500 draws practically can't miss one, so whole sets can be
    // compared.
    struct {
        int first, bound;
        std::set<int> exclusive, inclusive;
    } cases[] = {
        {4, 7, {4, 5, 6}, {4, 5, 6, 7}},
        {-2, 0, {-2, -1}, {-2, -1, 0}},
        {3, 3, {3}, {3}},
        {5, 2, {5}, {5}},
    };
    for (auto& c : cases) {
        CAPTURE(c.first);
        std::set<int> exclusive, inclusive;
        for (int i = 0; i < 500; ++i) {
            exclusive.insert(random.Exclusive(c.first, c.bound));
            inclusive.insert(random.Inclusive(c.first, c.bound));
        }
        CHECK(exclusive == c.exclusive);
        CHECK(inclusive == c.inclusive);
    }
    bool small = false, large = false;
    for (int i = 0; i < 100; ++i) {
        // The span of this range doesn't fit into an int; numbers far out on both sides show that
        // it wasn't cut short.
        int number = random.Inclusive(INT_MIN, INT_MAX);
        small |= number < -1000000000;
        large |= number > 1000000000;
    }
    CHECK((small && large));
}

TEST_CASE("a seed gives this sequence for ever") {
    // Children's training plans are drawn from it: these numbers must never change.
    struct {
        int seed;
        std::vector<int> numbers;
    } cases[] = {
        {0, {88, 43, 2, 97, 10, 32, 17, 77}},
        {1337, {71, 79, 20, 46, 22, 66, 36, 9}},
        {-5, {8, 55, 88, 84, 68, 13, 4, 45}},
    };
    for (auto& c : cases) {
        CAPTURE(c.seed);
        RandomNumbers random(c.seed);
        std::vector<int> numbers;
        for (int i = 0; i < 8; ++i) numbers.push_back(random.Index(100));
        CHECK(numbers == c.numbers);
    }
}

TEST_CASE("fractions lie evenly within their bounds") {
    RandomNumbers random(2);
    double sum = 0;
    for (int i = 0; i < 10000; ++i) {
        float value = random.Float(0.7f, 1.3f);
        REQUIRE((value >= 0.7f && value <= 1.3f));
        sum += value;
        REQUIRE(random.InsideUnitSphere().Length() <= 1);
    }
    // The middle of 0.7 and 1.3 is 1.0; an average of 10000 draws strays from it by about 0.002.
    CHECK(sum / 10000 == doctest::Approx(1.0).epsilon(0.01));
}

TEST_CASE("lists: shuffled, taken from, drawn from again") {
    RandomNumbers random(3);
    std::vector<int> cards = {1, 2, 3, 4};
    std::set<std::vector<int>> orders;
    for (int i = 0; i < 1000; ++i) {
        random.Shuffle(cards);
        orders.insert(cards);
    }
    // Four cards have 4! = 24 orders, and each must turn up.
    CHECK(orders.size() == 24);

    int first = random.Take(cards), second = random.Take(cards);
    CHECK(cards.size() == 2);
    // The sum is still 1 + 2 + 3 + 4, so Take removed just the cards it returned.
    CHECK(first + second + cards[0] + cards[1] == 10);

    CHECK(DrawAgainWhile([](int n) { return n != 7; }, [&] { return random.Index(10); }) == 7);
    CHECK(DrawAgainWhile([](int) { return true; }, [&] { return 4; }) == 4);  // can't be met: goes on
}
