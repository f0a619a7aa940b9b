#pragma once
#include <string>
#include <string_view>

/// Digests and encodings of texts and bytes.

std::string Hex(std::string_view bytes);        // lower-case
std::string Sha256Hex(std::string_view bytes);  // 64 digits
std::string Md5Hex(std::string_view bytes);     // 32 digits

/// The 32 bytes of the keyed digest; `Hex` makes them readable.
std::string HmacSha256(std::string_view bytes, std::string_view key);

std::string Base64(std::string_view bytes);
