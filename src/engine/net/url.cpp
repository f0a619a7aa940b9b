/*
 * Escapes texts byte by byte: the four public functions differ in the marks that stay, in what a
 * space turns into and in the case of the hex digits that they pass to Escape.
 */
#include "engine/net/url.h"

namespace {

std::string Escape(std::string_view text, std::string_view staying, std::string_view space, const char* digits) {
    std::string escaped;
    // Unsigned, since a negative char would index outside the digits.
    for (unsigned char byte : text) {
        bool isPlain = (byte >= '0' && byte <= '9') || (byte >= 'A' && byte <= 'Z') || (byte >= 'a' && byte <= 'z') ||
                       staying.find(char(byte)) != staying.npos;
        if (isPlain) escaped += char(byte);
        else if (byte == ' ') escaped += space;
        else escaped.append({'%', digits[byte >> 4], digits[byte & 15]});
    }
    return escaped;
}

constexpr auto inQueries = "-_.~*()", inHeaders = "_-'";
constexpr auto small = "0123456789abcdef", capital = "0123456789ABCDEF";

}  // namespace

std::string UrlEscape(std::string_view text) { return Escape(text, inQueries, "+", small); }
std::string UrlEscapeSpaces(std::string_view text) { return Escape(text, inQueries, "%20", small); }
std::string UrlEscapeForSignature(std::string_view text) { return Escape(text, inQueries, "%20", capital); }
std::string FullUrlEscape(std::string_view text) { return Escape(text, inHeaders, " ", small); }
