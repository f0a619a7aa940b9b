/*
 * Filters what is typed as a child's name, character by character on UTF-32 rather than on UTF-8
 * bytes, and removes a joining sign left at the end.
 */
#include "backend/children/child_name.h"
#include "engine/data/text.h"

/// Latin letters with all their marks, Cyrillic ones, and digits.
static bool IsLetter(char32_t each) {
    // 0xD7 and 0xF7 are the signs × and ÷, which lie amid the accented letters.
    return (each >= 'a' && each <= 'z') || (each >= 'A' && each <= 'Z') || (each >= '0' && each <= '9') ||
           (each >= 0xC0 && each <= 0x24F && each != 0xD7 && each != 0xF7) || (each >= 0x1E00 && each <= 0x1EFF) ||
           (each >= 0x400 && each <= 0x4FF);
}
static bool Joins(char32_t each) { return each == '-' || each == '\'' || each == 0x2019 || each == ' '; }

std::string ChildName::Typed(std::string_view text) {
    std::u32string name;
    for (char32_t each : Characters(text)) {
        // A joining sign needs a letter or digit right before it: "-Anna--Lena" becomes
        // "Anna-Lena".
        bool behindLetter = !name.empty() && IsLetter(name.back());
        if (IsLetter(each) || (Joins(each) && behindLetter)) name += each;
    }
    return Utf8(name);
}

std::string ChildName::Finished(std::string_view text) {
    std::u32string name = Characters(Typed(text));
    // Removing one is enough, as Typed never leaves two in a row.
    if (!name.empty() && Joins(name.back())) name.pop_back();
    return Utf8(name);
}
