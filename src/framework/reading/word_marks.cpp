/*
 * Reads the bracket marks of the word lists, either to colour them or to cut out the marked
 * letters.
 */
#include "framework/reading/word_marks.h"
#include "engine/data/text.h"
#include <fmt/core.h>

namespace reading {

std::string Marked(std::string_view word, std::string_view lettersColour, std::string_view endingColour) {
    std::string shown;
    // With only `lettersColour` "#458292", "ko[mm](t)" becomes "ko<color=#458292>mm</color>t".
    // Going byte by byte is enough: no part of a longer UTF-8 letter equals a bracket.
    for (char each : word) {
        bool opens = each == '[' || each == '(', closes = each == ']' || each == ')';
        std::string_view colour = each == '[' || each == ']' ? lettersColour : endingColour;
        if (!opens && !closes) shown += each;
        else if (!colour.empty()) shown += opens ? fmt::format("<color={}>", colour) : "</color>";
    }
    return shown;
}

std::vector<std::string> GapsOf(std::string_view word) {
    std::vector<std::string> gaps;
    // The pieces still carry their brackets: "ko[mm](t)" gives "mm", and "(t)" is passed over.
    for (const std::string& piece : SplitAtBrackets(word))
        if (piece.starts_with('[') && piece.ends_with(']')) gaps.push_back(piece.substr(1, piece.size() - 2));
    return gaps;
}

}  // namespace reading
