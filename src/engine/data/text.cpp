/*
 * Splits, joins, searches and recases UTF-8 texts. Splitting, trimming and tag search work on
 * bytes, which is sound because their separators are ASCII and never occur inside a longer UTF-8
 * sequence. What concerns letters goes through `Characters` into code points, is changed one by
 * one and comes back through `Utf8`. Composing and the sort key are left to utf8proc as a whole,
 * through `Mapped`.
 */
#include "engine/data/text.h"
#include <algorithm>
#include <cstdlib>
#include <utf8proc.h>

namespace {

constexpr std::string_view white = " \t\r\n\v\f";

bool IsLetter(char32_t character) {
    auto category = utf8proc_category(static_cast<utf8proc_int32_t>(character));
    // Relies on utf8proc numbering its five letter categories in a row, from LU to LO.
    return category >= UTF8PROC_CATEGORY_LU && category <= UTF8PROC_CATEGORY_LO;
}

char32_t Lower(char32_t character) { return char32_t(utf8proc_tolower(static_cast<utf8proc_int32_t>(character))); }

char32_t Upper(char32_t character) {
    // Since "ß" counts as its own capital, `TitleCase` takes "STRAßE" for a word wholly in
    // capitals and leaves it alone.
    if (character == U'ß') return character;
    return char32_t(utf8proc_toupper(static_cast<utf8proc_int32_t>(character)));
}

/// Applies the library's transformation; a text that is no UTF-8 stays as it is.
std::string Mapped(std::string_view text, int options) {
    utf8proc_uint8_t* mapped = nullptr;
    auto length =
        utf8proc_map(reinterpret_cast<const utf8proc_uint8_t*>(text.data()), static_cast<utf8proc_ssize_t>(text.size()),
                     &mapped, static_cast<utf8proc_option_t>(options));
    // A negative length is an error code, and there is then no buffer to free. Otherwise utf8proc
    // has allocated the buffer with malloc and the caller must free it.
    if (length < 0) return std::string(text);
    std::string result(reinterpret_cast<char*>(mapped), size_t(length));
    std::free(mapped);
    return result;
}

/// Finds the next shortest match of `open`, anything within the line, `close`.
bool FindTag(std::string_view text, char open, char close, size_t from, size_t& begin, size_t& end) {
    // On success `begin` is at the opening sign and `end` just behind the closing one. The match
    // starts at the first opening sign that is closed within its line: "<a <b>" is one tag, but in
    // "<a\n<b>" the line feed ends the first try and "<b>" is found.
    for (begin = text.find(open, from); begin != text.npos; begin = text.find(open, begin + 1)) {
        end = text.find_first_of(std::string{close, '\n'}, begin + 1);
        // With neither a closing sign nor a line feed ahead, no later opening sign can match
        // either.
        if (end == text.npos) return false;
        if (text[end++] == close) return true;
    }
    return false;
}

}  // namespace

std::vector<std::string> Split(std::string_view text, char separator, EmptyParts empty) {
    std::vector<std::string> parts;
    // The "<=" gives a last, empty part after a closing separator: "a;" is split into "a" and "",
    // and an empty text into one empty part. Where `find` meets no separator, `min` turns its npos
    // into the end of the text.
    for (size_t begin = 0; begin <= text.size();) {
        size_t end = std::min(text.find(separator, begin), text.size());
        if (end > begin || empty == EmptyParts::Keep) parts.emplace_back(text.substr(begin, end - begin));
        begin = end + 1;
    }
    return parts;
}

std::vector<std::string> Lines(std::string_view text) {
    std::string lines(text);
    // CR LF becomes two line feeds; the empty line between them is dropped by the split.
    std::replace(lines.begin(), lines.end(), '\r', '\n');
    return Split(lines, '\n', EmptyParts::Drop);
}

std::string Join(const std::vector<std::string>& parts, std::string_view between) {
    std::string text;
    for (auto& part : parts) {
        // Compares addresses, not contents, so a later part with the same text as the first still
        // gets its separator.
        if (&part != &parts.front()) text += between;
        text += part;
    }
    return text;
}

std::string Trim(std::string_view text) {
    size_t begin = text.find_first_not_of(white);
    if (begin == text.npos) return {};
    return std::string(text.substr(begin, text.find_last_not_of(white) + 1 - begin));
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    std::string result;
    size_t from = 0;
    // An empty `what` would be found at the same place for ever, so the text is then returned
    // unchanged. The search goes on behind each match in the source, so inserted text is never
    // replaced again: "aa" by "a" turns "aaa" into "aa".
    for (size_t found; !what.empty() && (found = text.find(what, from)) != text.npos; from = found + what.size())
        result.append(text.substr(from, found - from)).append(with);
    return result.append(text.substr(from));
}

std::string RemoveTags(std::string_view text, std::string_view with) {
    std::string result;
    size_t from = 0, begin, end;
    for (; FindTag(text, '<', '>', from, begin, end); from = end)
        result.append(text.substr(from, begin - from)).append(with);
    return result.append(text.substr(from));
}

std::vector<std::string> SplitAtBrackets(std::string_view text) {
    std::vector<std::string> parts;
    auto add = [&](std::string_view part) {
        if (part.find_first_not_of(white) != part.npos) parts.emplace_back(part);
    };
    size_t from = 0, begin, end;
    for (; FindTag(text, '[', ']', from, begin, end); from = end) {
        add(text.substr(from, begin - from));
        add(text.substr(begin, end - begin));
    }
    add(text.substr(from));
    return parts;
}

std::string Fill(std::string_view text, std::initializer_list<std::string_view> values) {
    std::string result;
    for (size_t i = 0; i < text.size(); i++) {
        // A character below "0" wraps round to a huge number and so fails the comparison with the
        // count of values. Only one digit is read, so "{10}" stays as it is.
        size_t place = i + 1 < text.size() ? size_t(text[i + 1] - '0') : values.size();
        if (text[i] == '{' && place < values.size() && i + 2 < text.size() && text[i + 2] == '}') {
            result += values.begin()[place];
            // Skips the digit and the closing brace. The inserted value is not looked at again, so
            // a "{1}" inside it stays.
            i += 2;
        } else {
            result += text[i];
        }
    }
    return result;
}

std::u32string Characters(std::string_view text) {
    std::u32string characters;
    auto bytes = reinterpret_cast<const utf8proc_uint8_t*>(text.data());
    for (size_t i = 0; i < text.size();) {
        utf8proc_int32_t character;
        auto length = utf8proc_iterate(bytes + i, static_cast<utf8proc_ssize_t>(text.size() - i), &character);
        // A byte that starts no valid sequence becomes one replacement character and is passed
        // over alone, so the loop moves on even in broken text.
        characters += length > 0 ? char32_t(character) : U'\uFFFD';
        i += length > 0 ? size_t(length) : 1;
    }
    return characters;
}

std::string Utf8(std::u32string_view characters) {
    std::string text;
    for (char32_t character : characters) text += Utf8(character);
    return text;
}

std::string Utf8(char32_t character) {
    utf8proc_uint8_t bytes[4];
    auto length = utf8proc_encode_char(static_cast<utf8proc_int32_t>(character), bytes);
    return {reinterpret_cast<char*>(bytes), size_t(length)};
}

// Counts code points: a decomposed "ä" counts as two, a composed one as one.
int Length(std::string_view text) { return int(Characters(text).size()); }

std::string Composed(std::string_view text) {
    // The byte-order mark is three bytes long in UTF-8.
    if (text.starts_with("\uFEFF")) text.remove_prefix(3);
    return Mapped(text, UTF8PROC_COMPOSE);
}

std::string LowerCase(std::string_view text) {
    auto characters = Characters(text);
    std::transform(characters.begin(), characters.end(), characters.begin(), Lower);
    return Utf8(characters);
}

std::string UpperCase(std::string_view text) {
    auto characters = Characters(text);
    std::transform(characters.begin(), characters.end(), characters.begin(), Upper);
    return Utf8(characters);
}

std::string FirstUpper(std::string_view text) {
    auto characters = Characters(text);
    if (!characters.empty()) characters[0] = Upper(characters[0]);
    return Utf8(characters);
}

std::string FirstLower(std::string_view text) {
    auto characters = Characters(text);
    if (!characters.empty()) characters[0] = Lower(characters[0]);
    return Utf8(characters);
}

std::string TitleCase(std::string_view text) {
    auto characters = Characters(text);
    for (auto word = characters.begin(); word != characters.end();) {
        word = std::find_if(word, characters.end(), IsLetter);
        // An apostrophe belongs to the word, so "don't" becomes "Don't"; any other non-letter ends
        // it, so "e-mail" becomes "E-Mail".
        auto end = std::find_if_not(word, characters.end(), [](char32_t c) { return IsLetter(c) || c == U'\''; });
        // An apostrophe equals its own capital and doesn't spoil the test: "DON'T" stays.
        bool inCapitals = end - word > 1 && std::all_of(word, end, [](char32_t c) { return c == Upper(c); });
        if (!inCapitals) std::transform(word, end, word, Lower);
        // When no letter is left, `word` and `end` are both the end of the text and must not be
        // read.
        if (word != end) *word = Upper(*word);
        word = end;
    }
    return Utf8(characters);
}

bool EqualIgnoringCase(std::string_view left, std::string_view right) { return LowerCase(left) == LowerCase(right); }

bool AlphabetLess(std::string_view left, std::string_view right) {
    auto key = [](std::string_view text) {
        // Taking letters apart, dropping their marks and folding case turns "Ä" into "a" and "ß"
        // into "ss". Texts with the same key, such as "Bar" and "bär", are neither less than the
        // other, so a sort treats them as equal.
        return Mapped(text, UTF8PROC_STABLE | UTF8PROC_DECOMPOSE | UTF8PROC_STRIPMARK | UTF8PROC_CASEFOLD);
    };
    return key(left) < key(right);
}
