#pragma once
#include <string>
#include <string_view>

/// Texts inside web addresses. Each escape works on UTF-8 bytes and writes "%" with two hex digits.

/// For queries: letters, digits and "-_.~*()" stay, a space becomes "+".
std::string UrlEscape(std::string_view text);
/// The same with "%20" for a space.
std::string UrlEscapeSpaces(std::string_view text);
/// The same with "%20" and hex digits in capitals, as signatures want it.
std::string UrlEscapeForSignature(std::string_view text);
/// For header values: letters, digits, spaces and "_-'" stay.
std::string FullUrlEscape(std::string_view text);
