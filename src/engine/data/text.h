#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

/// Work on UTF-8 texts. In texts of composed form, as `Composed` makes them, "ä" is one character.

// ---- parts of a text

enum class EmptyParts { Keep, Drop };
std::vector<std::string> Split(std::string_view text, char separator, EmptyParts empty = EmptyParts::Keep);
/// Lines end at every CR or LF; empty ones are dropped.
std::vector<std::string> Lines(std::string_view text);
std::string Join(const std::vector<std::string>& parts, std::string_view between);
/// Without white space at both ends.
std::string Trim(std::string_view text);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

/// Puts `with` in the place of every tag, the shortest match from "<" to ">" within a line.
std::string RemoveTags(std::string_view text, std::string_view with = "");
/// Splits around bracketed parts and keeps them: "So[nn]e" gives "So", "[nn]", "e". Blank parts are dropped.
std::vector<std::string> SplitAtBrackets(std::string_view text);

/// Puts the values in the places of "{0}", "{1}" and so on. Places without a value stay, values without a place
/// are ignored.
std::string Fill(std::string_view text, std::initializer_list<std::string_view> values);

// ---- characters

/// The text's characters one by one, and back.
std::u32string Characters(std::string_view text);
std::string Utf8(std::u32string_view characters);
std::string Utf8(char32_t character);
int Length(std::string_view text);

/// Composed form, without a byte-order mark: how texts from files and from the keyboard are kept.
std::string Composed(std::string_view text);

std::string LowerCase(std::string_view text);
std::string UpperCase(std::string_view text);  // "ß" stays
std::string FirstUpper(std::string_view text);
std::string FirstLower(std::string_view text);
/// Every word begins with a capital, the rest is small; words wholly in capitals stay.
std::string TitleCase(std::string_view text);

// ---- comparing

bool EqualIgnoringCase(std::string_view left, std::string_view right);
/// The order of a German dictionary: "ä" beside "a", "ß" beside "ss", small and capital letters together.
bool AlphabetLess(std::string_view left, std::string_view right);
