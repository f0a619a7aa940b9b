#include "framework/numbers/place_values.h"
#include <doctest/doctest.h>

TEST_CASE("each digit gets the colour of its place") {
    struct {
        const char *text, *coloured;
    } cases[] = {
        {"7", "^27"},
        {"12 + 305", "^11^22 ^6+ ^03^10^25"},
        {"9876 - 54321", "^49^08^17^26 ^0- ^65^44^03^12^21"},
        {"123456", "^3123456"},
        {"x = 5", "^3x ^3= ^25"},
        {"-3", "^1-^23"},
        {" 4  2 ", "^24 ^3 ^22"},
        {"", ""},
    };
    for (auto& c : cases) CHECK(TextToInlineTobixGradient(c.text) == c.coloured);
}
