#pragma once
#include <string>
#include <string_view>

/// Colours each digit of the numbers in a text by its place: "12 + 305" becomes "^11^22 ^6+ ^03^10^25". Children learn
/// the places by these colours, so every number of a game goes through here.
std::string TextToInlineTobixGradient(std::string_view text);
