/*
 * Checks two ways to colour digits by their place: short caret codes for a line of text, and
 * colour tags for one number set into a `Text`.
 */
#include "engine/drawing/text.h"
#include "framework/numbers/place_values.h"
#include <doctest/doctest.h>

TEST_CASE("each digit gets the colour of its place") {
    // Places count from the right: ones ^2, tens ^1, hundreds ^0, thousands ^4, ten thousands ^6.
    // So 305 becomes ^03^10^25, while six digits share a single ^3.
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

TEST_CASE("a single number gets colour tags, up to the thousands") {
    // No value gives an empty text, and the fifth digit from the right stays without a tag.
    struct {
        std::optional<int> value;
        const char* words;
    } cases[] = {
        {{}, ""},
        {40, "<color=#697BF0FF>4</color><color=#5C9A10FF>0</color>"},
        {54321, "5<color=#AD52A8FF>4</color><color=#F44000FF>3</color><color=#697BF0FF>2</color>"
                "<color=#5C9A10FF>1</color>"},
    };
    for (auto& c : cases) {
        Text text;
        TxRichTextExtensions::SetColoredInt(text, c.value);
        CHECK(text.Words() == c.words);
    }
}
