#pragma once
#include <string>
#include <string_view>
#include <vector>

// Word lists mark the letters that a game is about with [ ], and an ending with ( ): "ko[mm](t)".

namespace reading {

/// Turns the marks into colours, given like "#458292". Marks without a colour are taken out: `Marked(word)` is the
/// plain word.
std::string Marked(std::string_view word, std::string_view lettersColour = {}, std::string_view endingColour = {});

/// What stands in [ ], in reading order.
std::vector<std::string> GapsOf(std::string_view word);

}  // namespace reading
