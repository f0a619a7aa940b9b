/*
 * Colours the digits of numbers by their place, either with caret codes inside a string or with
 * colour tags written straight into a Text. Both ways count the place from the right and look it
 * up in one table, so the rows there must stay in order from the units upwards.
 */
#include "framework/numbers/place_values.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/drawing/text.h"

static constexpr struct {
    char row;
    std::string_view colorCode;
} places[] = {
    // its row among the colours of texts, and that as one colour
    {'2', "5C9A10FF"},  // units
    {'1', "697BF0FF"},  // tens
    {'0', "F44000FF"},  // hundreds
    {'4', "AD52A8FF"},  // thousands
    {'6', ""},          // ten-thousands
};

std::string InColourOf(int place, std::string_view text) { return fmt::format("^{}{}", places[place].row, text); }

static std::string Coloured(const std::string& word) {
    if (word == "+") return "^6+";
    if (word == "-") return "^0-";
    // The length check also keeps the place inside the table: a number of six digits would begin
    // at place 5, so it gets one colour as a whole.
    if (!ReadInt(word) || word.size() > std::size(places)) return "^3" + word;
    std::string coloured;
    for (size_t i = 0; i < word.size(); i++) coloured += InColourOf(int(word.size() - 1 - i), word.substr(i, 1));
    return coloured;
}

std::string TextToInlineTobixGradient(std::string_view text) {
    if (text.empty()) return {};
    std::vector<std::string> words = Split(Trim(text), ' ');
    for (std::string& word : words) word = Coloured(word);
    return Join(words, " ");
}

void TxRichTextExtensions::SetColoredInt(Text& text, std::optional<int> value) {
    std::string digits = value ? std::to_string(*value) : "", words;
    for (size_t i = 0; i < digits.size(); i++) {
        size_t place = digits.size() - 1 - i;
        // Places without a code stay untagged: 12345 begins with a plain 1, and the other four
        // digits get their colours.
        std::string_view code = place < std::size(places) ? places[place].colorCode : "";
        words += code.empty() ? digits.substr(i, 1) : fmt::format("<color=#{}>{}</color>", code, digits[i]);
    }
    text.rich = true;
    text.Words(words);
}
