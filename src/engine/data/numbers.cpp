/*
 * Turns numbers, flags and colours into text and reads numbers back. `from_chars`, `to_chars` and
 * `fmt` work with a point whatever locale the process has, so another decimal mark is swapped in
 * after writing or out before reading. The readers share one pattern: trim, drop a plus sign,
 * parse, and refuse the text unless the parser used it up. Only the lookup of the device's mark
 * asks a locale.
 */
#include "engine/data/numbers.h"
#include "engine/data/rounding.h"
#include "engine/data/text.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <langinfo.h>
#include <locale.h>

namespace {

/// Without blanks and without a plus sign, which from_chars does not take. Empty when another sign follows it.
std::string_view WithoutPlus(std::string_view text) {
    if (!text.starts_with('+')) return text;
    text.remove_prefix(1);
    // Without this, "+-5" would pass as -5; an empty view makes `from_chars` fail instead.
    return text.starts_with('-') ? std::string_view() : text;
}

template <class Number> std::optional<Number> ReadWhole(std::string_view text) {
    std::string trimmed = Trim(text);
    std::string_view digits = WithoutPlus(trimmed);
    Number number{};
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    // The parser stops at the first character it can't use, so "12a" gives no error but ends
    // early. A number too large for the type sets the error.
    if (error != std::errc() || end != digits.data() + digits.size()) return {};
    return number;
}

template <class Number> std::string Shortest(Number value, char decimalMark) {
    char text[64];
    double size = std::abs(value);
    // Sizes from 1e-5 up to but not including 1e15 are written plainly, others with an exponent:
    // 1e15 gives "1e+15". Zero is named apart because it lies below the lower limit.
    auto form = size == 0 || (size >= 1e-5 && size < 1e15) ? std::chars_format::fixed : std::chars_format::scientific;
    std::string number(text, std::to_chars(text, text + sizeof text, value, form).ptr);
    std::replace(number.begin(), number.end(), '.', decimalMark);
    return number == "-0" ? "0" : number;
}

}  // namespace

std::optional<float> ReadFloat(std::string_view text) {
    std::string trimmed = Trim(text);
    // A text with both marks, such as "1,234.5", now has two points and fails below, while "1,234"
    // reads as 1.234.
    std::replace(trimmed.begin(), trimmed.end(), ',', '.');
    std::string_view digits = WithoutPlus(trimmed);
    if (digits.find_first_not_of("0123456789.eE+-") != digits.npos) return {};  // "inf", "nan"
    // Read in double precision first: a number too small for a float, such as 1e-50, then becomes
    // 0 instead of an error, and 1e39 becomes infinite and is refused.
    double number = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (error != std::errc() || end != digits.data() + digits.size()) return {};
    auto value = float(number);
    if (std::isinf(value)) return {};
    return value;
}

std::optional<int> ReadInt(std::string_view text) { return ReadWhole<int>(text); }
std::optional<uint64_t> ReadUnsigned64(std::string_view text) { return ReadWhole<uint64_t>(text); }

std::string NumberText(float value, char decimalMark) { return Shortest(value, decimalMark); }
std::string NumberText(double value, char decimalMark) { return Shortest(value, decimalMark); }

std::string FixedText(double value, int decimals, char decimalMark) {
    std::string number = fmt::format("{:.{}f}", value, decimals);
    std::replace(number.begin(), number.end(), '.', decimalMark);
    return number;
}

std::string TwoDigits(int value) { return fmt::format("{:02}", value); }

std::string FlagText(bool value) { return value ? "True" : "False"; }

std::string ColourText(Colour colour) {
    // A channel of 0.5 gives 127.5, which rounds to the even 128 and is written as "80".
    auto byte = [](float channel) { return RoundToEven(std::clamp(channel, 0.0f, 1.0f) * 255); };
    return fmt::format("{:02X}{:02X}{:02X}", byte(colour.r), byte(colour.g), byte(colour.b));
}

char DeviceDecimalMark() {
    // Found out at the first call and kept, so a later change of the device's setting has no
    // effect while the program runs. The locale asked is a separate object; that of the process
    // stays untouched.
    static const char mark = [] {
        locale_t device = newlocale(LC_NUMERIC_MASK, "", nullptr);
        if (!device) return '.';
        char found = *nl_langinfo_l(RADIXCHAR, device);
        freelocale(device);
        return found == ',' ? ',' : '.';
    }();
    return mark;
}
