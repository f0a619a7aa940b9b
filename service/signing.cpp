/*
 * Takes the signature header apart, computes signatures and undoes the escapes of addresses.
 * ReadCredential only checks the header's form; whether the signature fits takes Sign with the
 * device's secret. ReadQuery gives plain names and values and Sign escapes them anew, so the
 * spelling of an escape on the way doesn't matter.
 */
#include "signing.h"
#include "digest.h"
#include <fmt/core.h>

// Stands in the header and in the signed text. The names must keep the order in which Sign writes
// the three header lines.
constexpr std::string_view signedHeaders = "host;x-api-key;x-tx-date";

std::optional<Credential> ReadCredential(std::string_view header) {
    Credential credential;
    // Cuts a piece off the front of the header. On a mismatch nothing is cut, so the checks can
    // wait until all pieces were tried.
    auto take = [&](std::string_view before, std::size_t length) -> std::optional<std::string> {
        if (!header.starts_with(before) || header.size() < before.size() + length) return {};
        std::string value(header.substr(before.size(), length));
        header.remove_prefix(before.size() + length);
        return value;
    };
    constexpr std::string_view beginning = "Credential=";
    std::size_t slash = header.find('/');
    // "Credential=" has 11 characters; a slash at 11 or before would leave no token.
    if (slash == header.npos || slash <= beginning.size()) return {};
    auto token = take(beginning, slash - beginning.size());
    auto day = take("/", 8);
    auto names = take(", SignedHeaders=", signedHeaders.size());
    auto signature = take(", Signature=", 64);
    if (!token || !day || names != signedHeaders || !signature || !header.empty()) return {};
    return Credential{*token, *day, *signature};
}

// Of the printable marks only - . _ ~ * ( ) stay as they are.
constexpr std::string_view escapedMarks = "@&;:<>=?\"'/\\!#%+$,{}|^[]`";

static std::string Escape(std::string_view text) {
    std::string escaped;
    for (unsigned char character : text) {
        bool plain = character > 0x20 && character < 0x7F && escapedMarks.find(character) == escapedMarks.npos;
        if (plain) escaped += static_cast<char>(character);
        else escaped += fmt::format("%{:02X}", character);
    }
    return escaped;
}

std::string Sign(const SignedRequest& request, std::string_view secret, std::string_view scope) {
    std::string query;
    // The map is sorted by name, so the order of the pairs in the address has no influence.
    for (auto& [name, value] : request.query) query += (query.empty() ? "" : "&") + Escape(name) + "=" + Escape(value);
    std::string headers =
        fmt::format("host:{}\nx-api-key:{}\nx-tx-date:{}\n", request.host, request.apiKey, request.date);
    // An absent body is signed as "{}". `headers` ends with a line break of its own, which makes
    // an empty line before the names.
    std::string canonical = fmt::format("{}\n{}\n{}\n{}\n{}\n{}\n", request.method, request.path, query, headers,
                                        signedHeaders, Sha256(request.body.empty() ? "{}" : request.body));
    // The key is derived from secret, day and scope, so it differs from day to day.
    std::string key = KeyedDigest(scope, KeyedDigest(request.date.substr(0, 8), secret));
    return Hex(KeyedDigest(request.date + "\n" + Sha256(canonical) + "\n", key));
}

// "a%2Bb+c" becomes "a+b c". A percent sign without two hex digits after it stays, as in "100%".
std::string Unescape(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); i++) {
        if (text[i] == '%' && i + 2 < text.size() && isxdigit(text[i + 1]) && isxdigit(text[i + 2])) {
            plain += static_cast<char>(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

// "a=1&b&c=x=y" gives a "1", b an empty text and c "x=y". Of a repeated name the last value stays.
std::map<std::string, std::string> ReadQuery(std::string_view query) {
    std::map<std::string, std::string> values;
    while (!query.empty()) {
        std::string_view pair = query.substr(0, query.find('&'));
        query.remove_prefix(std::min(query.size(), pair.size() + 1));
        std::size_t equals = std::min(pair.size(), pair.find('='));
        values[Unescape(pair.substr(0, equals))] = Unescape(pair.substr(std::min(pair.size(), equals + 1)));
    }
    return values;
}
