#pragma once
#include <optional>
#include <string>
#include <string_view>

/// What the rows of one test of the math assessment tell, without the practice and without any comparison.
struct Measured {
    int right = 0, items = 0;             // those that were left open are among the items
    std::optional<double> medianSeconds;  // of all answers
    std::string language;
};
Measured Measure(std::string_view table);
