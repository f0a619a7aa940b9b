#include "framework/numbers/place_values.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"

static std::string Coloured(const std::string& word) {
    constexpr std::string_view rows = "64012";  // ten-thousands, thousands, hundreds, tens, units
    if (word == "+") return "^6+";
    if (word == "-") return "^0-";
    if (!ReadInt(word) || word.size() > rows.size()) return "^3" + word;
    std::string coloured;
    for (size_t i = 0; i < word.size(); i++) coloured += {'^', rows[rows.size() - word.size() + i], word[i]};
    return coloured;
}

std::string TextToInlineTobixGradient(std::string_view text) {
    if (text.empty()) return {};
    std::vector<std::string> words = Split(Trim(text), ' ');
    for (std::string& word : words) word = Coloured(word);
    return Join(words, " ");
}
