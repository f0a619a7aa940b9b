#pragma once
#include <string>
#include <string_view>

// Digests and keys. A keyed digest gives its 32 bytes, all others lower-case hex digits.
std::string Hex(std::string_view bytes);
std::string Sha256(std::string_view bytes);
std::string Md5(std::string_view bytes);
std::string KeyedDigest(std::string_view bytes, std::string_view key);
std::string Base64(std::string_view bytes);

/// Letters and digits that nobody can guess.
std::string NewKey(int length);

/// What is kept of a password, and whether a typed one is the same.
std::string HidePassword(std::string_view password);
bool IsPassword(std::string_view typed, std::string_view hidden);
