/*
 * Checks number parsing, number formatting and rounding against tables of cases. Readers return an
 * empty optional for text that isn't wholly a number, so zero remains a real result.
 */
#include "engine/data/numbers.h"
#include "engine/data/rounding.h"

#include <climits>
#include <cmath>
#include <doctest/doctest.h>

TEST_CASE("reading numbers") {
    struct {
        const char* text;
        std::optional<float> number;
    } floats[] = {
        {"1.5", 1.5f},   {"1,5", 1.5f},   {" \n-2.25\t", -2.25f}, {"+3", 3.0f}, {"1,2E-3", 0.0012f}, {".5", 0.5f},
        {"1e-60", 0.0f}, {"1,234.5", {}}, {"1.5x", {}},           {"", {}},     {"nan", {}},         {"inf", {}},
        {"1e99", {}},    {"+-1", {}},     {"1 000", {}},          {"0x10", {}},
    };
    // Point and comma both serve as the decimal sign, but only one may occur, so "1,234.5" is
    // none. A number too small for a float becomes 0, one too large is none.
    for (auto& c : floats) {
        CAPTURE(c.text);
        CHECK(ReadFloat(c.text) == c.number);
    }
    struct {
        const char* text;
        std::optional<int> number;
    } whole[] = {
        {"42", 42}, {" +7 ", 7}, {"-3", -3}, {"3.0", {}}, {"3 4", {}}, {"", {}}, {"2147483648", {}}, {"+-1", {}},
    };
    // 2147483648 is one more than the largest int.
    for (auto& c : whole) {
        CAPTURE(c.text);
        CHECK(ReadInt(c.text) == c.number);
    }
    CHECK(ReadUnsigned64("18446744073709551615") == UINT64_MAX);
    CHECK_FALSE(ReadUnsigned64("-1"));
}

TEST_CASE("writing numbers") {
    struct {
        float number;
        const char* text;
    } cases[] = {
        {1.25f, "1.25"},    {200.0f / 3, "66.666664"}, {66.66667f, "66.66667"}, {3, "3"},
        {100000, "100000"}, {0.001f, "0.001"},         {-0.1f, "-0.1"},         {-0.0f, "0"},
        {1e20f, "1e+20"},
    };
    // The text is as short as it can be and still read back as the same float: 66.666664 and
    // 66.66667 are different floats. Negative zero loses its sign.
    for (auto& c : cases) CHECK(NumberText(c.number) == c.text);
    CHECK(NumberText(0.1 + 0.2) == "0.30000000000000004");
    CHECK(NumberText(2.5f, ',') == "2,5");
    CHECK(FixedText(12.345, 1, ',') == "12,3");
    CHECK(FixedText(2, 2) == "2.00");
    CHECK(TwoDigits(7) + TwoDigits(12) == "0712");
    // 0.5 of 255 is 127.5, rounded to 128 or 80 in hex; 0.04 gives 10.2, thus 0A.
    CHECK(ColourText({1, 0.5f, 0.04f}) == "FF800A");
}

TEST_CASE("whole numbers out of fractions") {
    struct {
        double value;
        int rounded;
    } cases[] = {{0.5, 0}, {1.5, 2}, {2.5, 2}, {-1.5, -2}, {-2.9, -3}, {1e30, INT_MAX}, {NAN, 0}};
    // Halves go to the even neighbour, so 0.5 becomes 0 and 1.5 becomes 2. Too large a value stops
    // at INT_MAX.
    for (auto& c : cases) {
        CAPTURE(c.value);
        CHECK(RoundToEven(c.value) == c.rounded);
    }
    CHECK(NearlyEqual(1, 0.9999995f));
    CHECK_FALSE(NearlyEqual(1, 0.99999f));
}
