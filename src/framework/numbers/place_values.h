#pragma once
#include <optional>
#include <string>
#include <string_view>

class Text;

/// Colours each digit of the numbers in a text by its place: "12 + 305" becomes "^11^22 ^6+ ^03^10^25". Children learn
/// the places by these colours, so every number of a game goes through here.
std::string TextToInlineTobixGradient(std::string_view text);
/// Anything in the colour of one place, counted from 0, the units.
std::string InColourOf(int place, std::string_view text);

namespace TxRichTextExtensions {
/// Writes one number, or none, in the same colours, up to the thousands.
void SetColoredInt(Text& text, std::optional<int> value);
}  // namespace TxRichTextExtensions
