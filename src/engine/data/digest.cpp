/*
 * Wraps OpenSSL's digests and encodings in functions from bytes to strings. Sha256Hex and Md5Hex
 * pass the raw bytes from Digest on to Hex, while HmacSha256 returns its raw bytes.
 */
#include "engine/data/digest.h"
#include <openssl/evp.h>
#include <openssl/hmac.h>

namespace {

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string Digest(std::string_view bytes, const EVP_MD* kind) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &length, kind, nullptr);
    // The length is passed along because a digest can contain zero bytes.
    return {reinterpret_cast<char*>(digest), length};
}

}  // namespace

std::string Hex(std::string_view bytes) {
    std::string hex;
    // Unsigned, as a signed char from 0x80 on would give a negative index. 0x0A becomes "0a", with
    // its zero.
    for (unsigned char byte : bytes) {
        hex += "0123456789abcdef"[byte >> 4];
        hex += "0123456789abcdef"[byte & 15];
    }
    return hex;
}

std::string Sha256Hex(std::string_view bytes) { return Hex(Digest(bytes, EVP_sha256())); }

std::string Md5Hex(std::string_view bytes) { return Hex(Digest(bytes, EVP_md5())); }

std::string HmacSha256(std::string_view bytes, std::string_view key) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    HMAC(EVP_sha256(), key.data(), int(key.size()), Bytes(bytes), bytes.size(), digest, &length);
    return {reinterpret_cast<char*>(digest), length};
}

std::string Base64(std::string_view bytes) {
    // Each group of 3 bytes, even a partial one, takes 4 characters: 4 bytes give 6 / 3 * 4 = 8,
    // padding included.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    // Writes a zero behind the text, where a std::string has room for one.
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), Bytes(bytes), int(bytes.size()));
    return text;
}
