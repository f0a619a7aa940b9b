#pragma once
#include <string>
#include <string_view>

/// What a child can be called: "Anna-Lena", "Weiß", "Đức", "Оля", "O'Neill 2".
namespace ChildName {

/// While it is typed: without all that belongs to no name. A hyphen, apostrophe or blank may still stand at its end.
std::string Typed(std::string_view text);
/// Without those at its end.
std::string Finished(std::string_view text);

}  // namespace ChildName
