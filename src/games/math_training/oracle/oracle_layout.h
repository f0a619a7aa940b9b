#pragma once
#include "engine/drawing/text.h"

namespace math_training::oracle {

/// Two blanks behind every character; a run of underscores stays in one piece.
std::string FakeSpacing(std::string_view text);

/// The field's spaced text with six blanks between its words, and a line feed before each word that would not fit.
/// The field's own wrapping would break at any of the blanks within a word.
std::string BreakLinesCorrectly(const Text& field);

/// Writes a question with a long gap, its letters spaced and its words whole.
void WriteQuestion(Text& field, std::string_view question);

/// Gives all fields the widest letter spacing, up to 10, at which each stays in one line.
void SpaceAlike(const std::vector<Text*>& fields);

}  // namespace math_training::oracle
