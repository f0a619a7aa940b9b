/*
 * Spaces out a question's letters by adding blanks, then breaks its lines by measuring the text in
 * its field, and finds one letter spacing that suits several fields. WriteQuestion has to put the
 * spaced text into the field first, because BreakLinesCorrectly reads it from there.
 */
#include "games/math_training/oracle/oracle_layout.h"
#include "engine/data/text.h"

namespace math_training::oracle {

std::string FakeSpacing(std::string_view text) {
    std::u32string characters = Characters(text), spaced;
    for (size_t i = 0; i < characters.size(); i++) {
        spaced += characters[i];
        if (characters.compare(i, 2, U"__") != 0) spaced += U"  ";
    }
    spaced.erase(spaced.find_last_not_of(U' ') + 1);
    return Utf8(spaced);
}

std::string BreakLinesCorrectly(const Text& field) {
    constexpr float anotherLine = 10;  // more height than this
    auto height = [&](const std::string& text) { return field.Measure(text.empty() ? " " : text).y; };
    std::string text;
    // A blank between words has grown to five, as in "a b", while letters of a word are two apart;
    // so three in a row mark the end of a word.
    for (const std::string& piece : Split(Replace(field.Words(), "   ", "\n"), '\n')) {
        std::string word = Trim(piece);
        float before = height(text);
        if (!text.empty()) {
            text += "      ";
            if (height(text + word) > before + anotherLine) text.replace(text.size() - 3, 3, "\n");
        }
        text += word;
    }
    return text;
}

void WriteQuestion(Text& field, std::string_view question) {
    field.Words(FakeSpacing(Replace(question, "___", "________")));
    field.Words(BreakLinesCorrectly(field));
}

void SpaceAlike(const std::vector<Text*>& fields) {
    int widest = 10;
    for (Text* field : fields) {
        auto fits = [&](int spacing) {
            field->letterSpacing = spacing;
            return field->Layout().lines.size() <= 1;
        };
        int spacing = 0;
        while (spacing < widest && fits(spacing + 1)) spacing++;
        // Each field starts from the result of those before: if they could take 10, 6 and 8, this
        // goes 10, 6, 6.
        widest = spacing;
    }
    for (Text* field : fields) field->letterSpacing = widest;
}

}  // namespace math_training::oracle
