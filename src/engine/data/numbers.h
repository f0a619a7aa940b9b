#pragma once
#include "engine/math.h"
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Numbers as text and back, the same on every device unless a decimal mark is given.

/// "." or "," as decimal mark; blanks around it, a sign and an exponent are allowed, grouping is not.
std::optional<float> ReadFloat(std::string_view text);
/// Blanks around it and a sign are allowed. None for anything else, also when the number does not fit.
std::optional<int> ReadInt(std::string_view text);
std::optional<uint64_t> ReadUnsigned64(std::string_view text);

/// The shortest text that reads back as the same number: "1.25", "66.66667", "3".
std::string NumberText(float value, char decimalMark = '.');
std::string NumberText(double value, char decimalMark = '.');
/// With a fixed number of decimals: 2.5 and 2 give "2.50".
std::string FixedText(double value, int decimals, char decimalMark = '.');
/// At least two digits: 7 gives "07".
std::string TwoDigits(int value);
/// "True" or "False".
std::string FlagText(bool value);
/// "RRGGBB" in capitals.
std::string ColourText(Colour colour);

/// The decimal mark of the language that the device is set to.
char DeviceDecimalMark();
