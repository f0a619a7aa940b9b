/*
 * Turns UTF-8 text into single bytes of Windows-1252. InLatinLetters cuts off one letter at a
 * time, by the length that its first byte tells: ASCII stays, the letters of Latin-1 are computed,
 * and the others are looked up through SpellingOf in two constant tables. A letter may become
 * several bytes, or none if neither table has it.
 */
#include "latin_letters.h"

struct Spelling {
    std::string_view letters, latin;
};
constexpr Spelling marked[] = {
    // These the fonts have, in other places than Unicode; the rest goes without its marks.
    {"Š", "\x8A"},
    {"š", "\x9A"},
    {"Ž", "\x8E"},
    {"ž", "\x9E"},
    {"Œ", "\x8C"},
    {"œ", "\x9C"},
    {"Ÿ", "\x9F"},
    {"’", "\x92"},
    {"–", "\x96"},
    {"ĀĂĄǍẠẢẤẦẨẪẬẮẰẲẴẶ", "A"},
    {"āăąǎạảấầẩẫậắằẳẵặ", "a"},
    {"ĆĈĊČ", "C"},
    {"ćĉċč", "c"},
    {"ĎĐ", "D"},
    {"ďđ", "d"},
    {"ĒĔĖĘĚƏẸẺẼẾỀỂỄỆ", "E"},
    {"ēĕėęěəẹẻẽếềểễệ", "e"},
    {"ĜĞĠĢǦ", "G"},
    {"ĝğġģǧ", "g"},
    {"ĤĦ", "H"},
    {"ĥħ", "h"},
    {"ĨĪĬĮİǏỈỊ", "I"},
    {"ĩīĭįıǐỉị", "i"},
    {"Ĵ", "J"},
    {"ĵ", "j"},
    {"ĶǨ", "K"},
    {"ķǩ", "k"},
    {"ĹĻĽĿŁ", "L"},
    {"ĺļľŀł", "l"},
    {"ŃŅŇŊǸ", "N"},
    {"ńņňŋǹ", "n"},
    {"ŌŎŐƠǑỌỎỐỒỔỖỘỚỜỞỠỢ", "O"},
    {"ōŏőơǒọỏốồổỗộớờởỡợ", "o"},
    {"ŔŖŘ", "R"},
    {"ŕŗř", "r"},
    {"ŚŜŞȘ", "S"},
    {"śŝşș", "s"},
    {"ŢŤŦȚ", "T"},
    {"ţťŧț", "t"},
    {"ŨŪŬŮŰŲƯǓỤỦỨỪỬỮỰ", "U"},
    {"ũūŭůűųưǔụủứừửữự", "u"},
    {"ŴẀẂẄ", "W"},
    {"ŵẁẃẅ", "w"},
    {"ŶỲỴỶỸ", "Y"},
    {"ŷỳỵỷỹ", "y"},
    {"ŹŻ", "Z"},
    {"źż", "z"},
};
/// As in Ukrainian passports: a capital begins the name.
constexpr Spelling cyrillic[] = {
    {"А", "A"},    {"а", "a"},    {"Б", "B"},  {"б", "b"},  {"В", "V"},   {"в", "v"},   {"Г", "H"},  {"г", "h"},
    {"Ґ", "G"},    {"ґ", "g"},    {"Д", "D"},  {"д", "d"},  {"ЕЁЭ", "E"}, {"еёэ", "e"}, {"Є", "Ye"}, {"є", "ie"},
    {"Ж", "Zh"},   {"ж", "zh"},   {"З", "Z"},  {"з", "z"},  {"ИЙЫ", "Y"}, {"иы", "y"},  {"І", "I"},  {"йі", "i"},
    {"Ї", "Yi"},   {"ї", "i"},    {"К", "K"},  {"к", "k"},  {"Л", "L"},   {"л", "l"},   {"М", "M"},  {"м", "m"},
    {"Н", "N"},    {"н", "n"},    {"О", "O"},  {"о", "o"},  {"П", "P"},   {"п", "p"},   {"Р", "R"},  {"р", "r"},
    {"С", "S"},    {"с", "s"},    {"Т", "T"},  {"т", "t"},  {"У", "U"},   {"у", "u"},   {"Ф", "F"},  {"ф", "f"},
    {"Х", "Kh"},   {"х", "kh"},   {"Ц", "Ts"}, {"ц", "ts"}, {"Ч", "Ch"},  {"ч", "ch"},  {"Ш", "Sh"}, {"ш", "sh"},
    {"Щ", "Shch"}, {"щ", "shch"}, {"Ю", "Yu"}, {"ю", "iu"}, {"Я", "Ya"},  {"я", "ia"}};

// Looks in `marked` before `cyrillic`. An empty result means "not found", so no row may have an
// empty `latin`.
static std::string_view SpellingOf(std::string_view letter) {
    auto find = [&](auto& table) {
        // A row serves several letters. Searching by bytes is exact, since no UTF-8 letter begins
        // inside another: "ş" is found in "śŝşș" and gives "s".
        for (auto& [letters, latin] : table)
            if (letters.find(letter) != letters.npos) return latin;
        return std::string_view();
    };
    std::string_view latin = find(marked);
    return latin.empty() ? find(cyrillic) : latin;
}

std::string InLatinLetters(std::string_view text) {
    std::string latin;
    while (!text.empty()) {
        unsigned char first = text[0];
        // substr ends with the text, so a letter cut off there isn't read past the end, and each
        // round takes at least one byte.
        std::string_view letter = text.substr(0, first < 0x80 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4);
        text.remove_prefix(letter.size());
        // The second branch relies on the cast to drop the high bits: for "ë", 0xC3 0xAB, the
        // shift gives 0x30C0, with 0x2B it is 0x30EB, and the byte 0xEB remains.
        if (letter.size() == 1) latin += letter;
        else if (first == 0xC2 || first == 0xC3) latin += static_cast<char>(first << 6 | (letter[1] & 0x3F));
        else latin += SpellingOf(letter);
    }
    return latin;
}
